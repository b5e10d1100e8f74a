/*
 * Fragment shader texts for passes over a whole picture, each reading textures at `screen` and
 * writing `result`. None has a #version line, so one must be put in front, followed by a define of
 * SMOOTH if ShowFragment is to smooth edges. CreaseFragment writes 1 for no crease and 0 for no
 * edge, and CreaseMixFragment averages these over 5 by 5 pixels, where a neighbour 1% nearer or
 * farther counts a fifth. The distance formula gives range.x at depth 0 and range.y at depth 1. In
 * ShowFragment `thermal` works only while `graded` is above 0, and reads warmth from opacity
 * before setting that to 1.
 */
#pragma once

// What is done to a picture of a scene before it is shown.
namespace engine::shaders {

// Dark creases where surfaces meet (red) and lighter edges where they part (green), found from depth alone.
constexpr char CreaseFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D depth;
uniform mat4 fromEye;        // from the screen to the eye's space
uniform vec2 pixel;
uniform float reach, zoom;   // in metres; half the picture's height at 1 m
vec3 placeAt(vec2 p) {
    p = (floor(p / pixel) + 0.5) * pixel;
    vec4 q = fromEye * vec4(p * 2.0 - 1.0, texture(depth, p).r * 2.0 - 1.0, 1);
    return q.xyz / q.w;
}
void main() {
    if (texture(depth, screen).r >= 1.0) {
        result = vec4(1, 0, 0, 1);
        return;
    }
    vec3 p = placeAt(screen), right = placeAt(screen + vec2(pixel.x, 0)) - p, left = p - placeAt(screen - vec2(pixel.x, 0));
    vec3 above = placeAt(screen + vec2(0, pixel.y)) - p, below = p - placeAt(screen - vec2(0, pixel.y));
    vec3 n = normalize(cross(abs(right.z) < abs(left.z) ? right : left, abs(above.z) < abs(below.z) ? above : below));
    if (dot(n, p) > 0.0) n = -n;
    float dark = 0.0, edge = 0.0, start = 6.283 * fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    const int Samples = 14;
    for (int i = 0; i < Samples; ++i) {
        float t = (float(i) + 0.5) / float(Samples), angle = start + float(i) * 2.39996;
        vec2 at = screen + vec2(cos(angle) * pixel.x / pixel.y, sin(angle)) * t * min(reach * zoom / p.z, 0.12);
        vec3 way = placeAt(at) - p;
        float far = length(way) + 1e-5, rise = dot(n, way) / far;
        dark += max(rise - 0.08, 0.0) * smoothstep(1.3 * reach, 0.2 * reach, far);
        if (i < 5) edge += max(-rise - 0.06, 0.0) * smoothstep(0.6 * reach, 0.1 * reach, far);
    }
    result = vec4(clamp(1.0 - dark / float(Samples) * 2.0, 0.0, 1.0), clamp(edge / 5.0 * 1.6, 0.0, 1.0), 0, 1);
}
)";

// Puts the creases onto the picture, smoothed over neighbours at the same distance.
constexpr char CreaseMixFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture, depth, creases;
uniform vec2 pixel, range;   // nearest and farthest
uniform float edges, fade;   // how light edges get; the distance at which creases are gone
float distanceAt(vec2 p) { return range.x * range.y / (range.y - texture(depth, p).r * (range.y - range.x)); }
void main() {
    vec4 c = texture(picture, screen);
    float z = distanceAt(screen), weight = 0.0;
    vec2 sum = vec2(0);
    for (int x = -2; x <= 2; ++x)
        for (int y = -2; y <= 2; ++y) {
            vec2 at = screen + vec2(x, y) * pixel;
            float k = 1.0 / (1.0 + 400.0 * abs(distanceAt(at) - z) / z);
            sum += texture(creases, at).rg * k;
            weight += k;
        }
    sum /= weight;
    float strong = 1.0 - smoothstep(fade * 0.4, fade, z), edge = smoothstep(0.03, 0.5, sum.y) * edges * strong;
    result = vec4(c.rgb * mix(1.0, mix(sum.x, 1.0, 0.06), strong) * (1.0 + 0.5 * edge) + vec3(0.10, 0.09, 0.075) * edge * c.a, c.a);
}
)";

// Far and near things out of focus.
constexpr char FocusFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture, depth;
uniform vec2 pixel, range;
uniform float focus, softness;
float distanceAt(vec2 p) { return range.x * range.y / (range.y - texture(depth, p).r * (range.y - range.x)); }
float softAt(float z) { return clamp(abs(z - focus) / max(z, 0.01) - 0.22, 0.0, 1.0) * softness; }
void main() {
    float z = distanceAt(screen), own = softAt(z), weight = 1.0;
    vec4 sum = textureLod(picture, screen, 0.0);
    const int Samples = 48;
    for (int i = 1; i < Samples; ++i) {
        float t = sqrt(float(i) / float(Samples)), angle = float(i) * 2.39996;
        vec2 way = vec2(cos(angle), sin(angle)) * t * vec2(pixel.x / pixel.y, 1.0);
        float other = distanceAt(screen + way * own), soft = softAt(other);
        float k = smoothstep(0.0, 1.0, min(soft, own + 0.0001) / max(own * t, 1e-4));
        if (other < z - 0.3 && soft < own * 0.5) k = 0.0;   // sharp things keep their colour to themselves
        sum += textureLod(picture, screen + way * own, own > 0.003 ? 1.0 : 0.0) * k;
        weight += k;
    }
    result = sum / weight;
}
)";

// Leaves the bright parts and turns the rest black. The strongest channel decides, so full red
// counts as much as white, and all three are scaled alike, which keeps the hue. Up to 0.8 nothing
// is left, from 1 on the colour is unchanged; a grey of 0.9 lies halfway, gets the factor 0.5 and
// comes out as 0.45. The ramp between the limits keeps a pixel that wavers around one value from
// jumping between black and bright. Opacity is written as 1, whatever the picture had.
constexpr char BrightFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture;
void main() {
    vec3 c = texture(picture, screen).rgb;
    result = vec4(c * smoothstep(0.80, 1.0, max(c.r, max(c.g, c.b))), 1);
}
)";

// Blurs along one line, whose direction and step are `reach`, in parts of the picture. The weights
// add up to 1, 0.20 + 2 * (0.17 + 0.12 + 0.07 + 0.04), so brightness is kept; whoever changes one
// must balance the others. A run across and then one down over its result blur both ways with 9 +
// 9 reads a pixel instead of 81. With a reach of one pixel the farthest reads lie 8.5 pixels away
// on either side. The target must be another texture than `picture`, as neighbours are read while
// it is being written.
constexpr char SoftenFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture;
uniform vec2 reach;
void main() {
    vec4 c = texture(picture, screen) * 0.20;
    c += (texture(picture, screen + reach * 1.4) + texture(picture, screen - reach * 1.4)) * 0.17;
    c += (texture(picture, screen + reach * 3.4) + texture(picture, screen - reach * 3.4)) * 0.12;
    c += (texture(picture, screen + reach * 5.6) + texture(picture, screen - reach * 5.6)) * 0.07;
    c += (texture(picture, screen + reach * 8.5) + texture(picture, screen - reach * 8.5)) * 0.04;
    result = c;
}
)";

// Everything smeared away from one point.
constexpr char RushFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture;
uniform vec2 from;
uniform float rush;
void main() {
    vec4 sum = vec4(0);
    const int Samples = 12;
    float start = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));   // or steps show
    for (int i = 0; i < Samples; ++i)
        sum += texture(picture, from + (screen - from) * (1.0 - rush * (float(i) + start) / float(Samples)));
    result = sum / float(Samples);
}
)";

// Copies the picture with its opacity, at whatever size the target has. `screen` spans the
// picture, not its pixels, so a picture 960 wide drawn 1920 wide gives each of its pixels two in
// the target. Whether these blend or show as blocks is up to the filter set on the texture.
constexpr char StretchFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture;
void main() { result = texture(picture, screen); }
)";

// The last step: glow, cooler shadows and warmer lights, darker corners.
constexpr char ShowFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform sampler2D picture, glow;
uniform float glowing, graded, flash, thermal;
#ifdef SMOOTH
uniform vec2 pixel;
float light(vec4 c) { return dot(c.rgb, vec3(0.3, 0.59, 0.11)); }
// Where light changes sharply, mixes along the edge: the steps of slanting lines vanish, surfaces stay sharp.
vec4 seen(vec2 p) {
    vec4 middle = texture(picture, p);
    float m = light(middle), a = light(texture(picture, p + vec2(-0.5, 0.5) * pixel)), b = light(texture(picture, p + 0.5 * pixel));
    float c = light(texture(picture, p - 0.5 * pixel)), d = light(texture(picture, p + vec2(0.5, -0.5) * pixel));
    float low = min(m, min(min(a, b), min(c, d))), high = max(m, max(max(a, b), max(c, d)));
    if (high - low < max(0.04, high * 0.12)) return middle;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along *= 1.0 / (min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.008);
    along = clamp(along, -6.0, 6.0) * pixel;
    vec4 near = 0.5 * (texture(picture, p - along / 6.0) + texture(picture, p + along / 6.0));
    vec4 far = 0.5 * near + 0.25 * (texture(picture, p - along * 0.5) + texture(picture, p + along * 0.5));
    float l = light(far);
    return l < low || l > high ? near : far;
}
#else
vec4 seen(vec2 p) { return texture(picture, p); }
#endif
void main() {
    vec4 c = seen(screen);
    if (glowing > 0.0) c.rgb += texture(glow, screen).rgb * glowing * (1.0 - c.rgb);
    if (graded > 0.0) {
        vec2 off = screen - 0.5;
        vec3 s = c.rgb * (1.0 - 0.55 * graded * dot(off, off));
        float light = dot(s, vec3(0.3, 0.59, 0.11));
        s = mix(vec3(light), s, 0.92) * mix(vec3(0.84, 0.97, 1.16), vec3(1.03, 1.0, 0.95), smoothstep(0.05, 0.65, light));
        s = mix(s, s * s * (3.0 - 2.0 * s), 0.28);
        c.rgb = mix(c.rgb, s, graded);
        if (thermal > 0.0) {   // warmth has ridden on the opacity
            float warm = clamp((1.0 - c.a) * 2.0, 0.0, 1.0), grey = dot(c.rgb, vec3(0.3, 0.59, 0.11));
            c.rgb = mix(grey * vec3(0.20, 0.27, 0.36), vec3(1.0, 0.80, 0.52) * (0.75 + 0.45 * grey), warm);
        }
        c.a = 1.0;
    }
    c.rgb = mix(c.rgb, vec3(c.a), flash);
    result = c;
}
)";

}
