/*
 * GLSL text for drawing on a processor, in pairs of vertex and fragment shaders. The vertex
 * shaders work out light, mist and, with `shown`, the finished screen colour; the fragment shaders
 * mostly blend those values and look into one picture at most. The outputs of one shader must
 * match the inputs of its partner in name and type. `LAND`, `SHADOW_SIDE` and `FIRE` choose the
 * variants, so both shaders of a pair must be built with the same settings.
 */
#pragma once

// The shaders of scenes where a processor draws. It works out every branch for every pixel, and one look into
// a picture costs as much as all the rest. So light, mist and the finish are worked out at the corners, and a
// pixel looks into one picture at most. They follow `AirCommon`.
namespace engine::shaders {

// With `grade` at 0 the colour from `toScreen` passes unchanged; with 1 it gets the whole finish.
// That takes away a little saturation, tints dark colours cool and bright ones warm, and bends
// contrast with an S-curve at 28%. The tint is fully cool up to a grey of 0.05 and fully warm from
// 0.65. Vertex shaders call this, so what is blended across a triangle are screen colours, no
// longer light.
constexpr char PlainCommon[] = R"(
uniform float grade;   // 1: no later step gives the picture its finish
vec3 shown(vec3 light) {
    vec3 c = toScreen(light);
    float grey = dot(c, vec3(0.3, 0.59, 0.11));
    vec3 s = mix(vec3(grey), c, 0.92) * mix(vec3(0.84, 0.97, 1.16), vec3(1.03, 1.0, 0.95), smoothstep(0.05, 0.65, grey));
    return mix(c, mix(s, s * s * (3.0 - 2.0 * s), 0.28) * 0.96, grade);
}
)";

// Land takes its shadows pixel by pixel, things corner by corner.
constexpr char PlainThingVertex[] = R"(
uniform mat4 toScreenPlace, toShadow;
out vec4 vColor;
#ifdef LAND
out vec3 vShaded, vShadow;
#endif
void main() {
    int i = thing();
    vec4 x, y, z, tint = number(i), surface = number(i + 1), p = vec4(at, 1);
    partAt(i, x, y, z);
    vec3 q = vec3(dot(x, p), dot(y, p), dot(z, p));
    vec3 n = normalize(vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz)));
    vec3 base = colorAndPart.rgb * colorAndPart.rgb * tint.rgb;
    if (material.w > 0.0 && material.w < 0.45)
        base *= 0.5 + 1.2 * abs(fract(material.w * 2.55 + surface.z) * 2.0 - 1.0);
    float rim = 1.0 - max(dot(n, normalize(eye - q)), 0.0), behind = max(dot(n, back), 0.0);
    vec3 light = mix(shade, skyLight, n.y * 0.5 + 0.5) * 1.25 + backLight * behind * sqrt(behind) * (0.35 + 0.65 * rim);
    float glow = max(material.z, surface.x), own = min(glow * 4.0, 1.0);
    vec3 shaded = mix(base * light + (base + 0.015) * lampsOn(q, n) + glimmerOn(base, q, surface.w), base * 5.0 * glow * glow, own);
    vec3 sunny = base * sunLight * max(dot(n, sun), 0.0) * (1.0 - own);
    vec3 inShadow = (toShadow * vec4(q + n * 0.05, 1)).xyz * 0.5 + vec3(0.5, 0.5, 0.4992);
#ifdef LAND
    vShaded = shown(misted(shaded, q));
    vShadow = inShadow;
#elif SHADOW_SIDE > 0
    if (all(lessThan(abs(inShadow - 0.5), vec3(0.497)))) sunny *= texture(shadows, vec4(inShadow.xy, 0, inShadow.z));
#endif
    float warmth = surface.w > 1.5 ? surface.w - 2.0 : surface.w;
    vColor = vec4(shown(inAir(shaded + sunny, q, surface.w)), 1.0 - 0.5 * warmth * (1.0 - grade)) * tint.a;
    gl_Position = toScreenPlace * vec4(q, 1);
}
)";

// On land `vColor` holds the colour in full sun and `vShaded` the one without, so one look at the
// shadows picks the mix between them. Other things had their shadow applied at the corners and
// just pass through. The vertex shader moves the place looked up 0.05 along the normal and
// slightly nearer in depth, which keeps a surface from shadowing itself.
constexpr char PlainThingFragment[] = R"(
in vec4 vColor;
out vec4 result;
#if defined(LAND) && SHADOW_SIDE > 0
in vec3 vShaded, vShadow;
void main() {
    float lit = texture(shadows, shadowPlace(vShadow));
    result = vec4(mix(vShaded, vColor.rgb, lit), vColor.a);
}
#else
void main() { result = vColor; }
#endif
)";

// A net of `SkyCells` over the screen, one strip of triangles for each copy.
constexpr int SkyCells[] = {48, 27};
// No corner data is read: the vertex number gives the column and which edge of the strip, the copy
// gives the row. Vertex 5 of copy 3 is column 2, row 4, which on 48 by 27 cells lands at (-0.917,
// -0.704). A depth of 0.99999 puts the sky behind things but still inside the far plane.
// `textureLod` is needed because a vertex shader has no derivatives to choose a level by. Adding
// 0.16 keeps the division finite at the horizon, where the clouds fade out.
constexpr char PlainSkyVertex[] = R"(
uniform mat4 fromScreen;
uniform vec2 cells;
out vec3 vColor, vFromSun;
void main() {
    vec2 place = vec2(gl_VertexID >> 1, gl_InstanceID + (gl_VertexID & 1)) / cells * 2.0 - 1.0;
    vec4 far = fromScreen * vec4(place, 1, 1);
    vec3 d = normalize(far.xyz / far.w - eye);
    float s = max(dot(d, skySun), 0.0);
    vec2 u = d.xz / (max(d.y, 0.0) + 0.16);
    float cloud = textureLod(noise, u * 0.045 + 0.13 + time * 0.0004, 1.0).r * 0.62 + textureLod(noise, u * vec2(0.09, 0.20) + 0.4, 3.0).r * 0.38;
    cloud = smoothstep(0.47, 0.74, cloud);
    vec3 lit = zenith * 0.7 + horizon * 0.28 + halo * (s * s * s * s * 0.8 + 0.08) * (1.3 - cloud);
    vColor = shown(mix(skyColor(d), lit, cloud * clouds * smoothstep(0.02, 0.22, d.y)));
    vFromSun = fromSun(d, fromScreen);
    gl_Position = vec4(place, 0.99999, 1);
}
)";

// The disc is worked out for each pixel because it would be lost between the corners of the net.
// It is full while the squared length of `vFromSun` is at most 0.00044 and gone at 0.00084, which
// gives a soft edge. Its colour is a screen colour already and does not go through `shown`.
constexpr char PlainSkyFragment[] = R"(
in vec3 vColor, vFromSun;
out vec4 result;
uniform float sunDisc;
void main() {
    float disc = clamp((0.00084 - dot(vFromSun, vFromSun)) * 2500.0, 0.0, 1.0) * min(sunDisc, 1.0);
    result = vec4(mix(vColor, vec3(0.97, 0.94, 0.88), disc), 1);
}
)";

// Ends `SeaVertex`: the water as it looks on a ripple's near and far side.
constexpr char PlainSeaCorner[] = R"(
out vec4 vNear, vFar;   // with how much foam, how deep
out vec4 vFoam;         // with how much of the sun's road
out vec2 vPart;
vec3 water(vec3 v, vec3 n, float deep) {
    float rim = 1.0 - max(dot(n, v), 0.0), mirrored = min(0.03 + 0.97 * rim * rim * rim * rim * rim, 0.66);
    vec3 r = reflect(-v, n);
    r.y = abs(r.y) + 0.02;
    vec3 bed = mix(shallows, deeps, 1.0 - exp(-deep * 0.95)) * (0.4 + 2.0 * length(skyLight));
    return mix(bed, skyColor(normalize(r)) * vec3(0.70, 0.92, 1.08), mirrored);
}
void corner(vec3 q, float crest, float deep) {
    vec3 v = normalize(eye - q), tilt = normalize(vec3(v.x, 0, v.z)) * 0.16, up = vec3(0, 1, 0);
    float d = max(deep, 0.0) + max(q.y, 0.0);
    float road = max(dot(normalize(-v.xz), normalize(skySun.xz)), 0.0);
    vec3 sparks = halo * (pow(road, 320.0) * 1.5 + pow(road, 40.0) * 0.7) * length(sunLight) * 0.36;
    float shore = 1.0 - smoothstep(0.0, 1.0, d / (0.42 + 0.22 * sin(q.x * 0.2 + time)));
    float draws = (1.0 - smoothstep(0.1, 0.75, abs(d - 0.85) / 0.55)) * 0.55;
    vNear = vec4(shown(misted(water(v, normalize(up + tilt), d), q)), shore * 0.75 + crest * 0.9 + draws * 0.38 + 0.2);
    vFar = vec4(shown(misted(water(v, up, d) + sparks, q)), (deep + max(q.y, 0.0)) * 20.0);
    vFoam = vec4(shown(misted(skyLight * 0.9 + sunLight * 0.10, q)), 0);
    vPart = q.xz * vec2(0.11, 0.19) + vec2(0, 0.02) * time;
}
)";

// One look at the noise serves twice. Red picks the side of the ripple: near up to 1/3, far from
// 2/3. Alpha is held against the amount of foam in `vNear.a`, and foam starts once that is about
// 0.03 above the noise. `vFar.a` is the depth times 20, so water fades in over the first 0.05 of
// depth; it scales colour and alpha alike, as premultiplied blending expects.
constexpr char PlainSeaFragment[] = R"(
in vec4 vNear, vFar, vFoam;
in vec2 vPart;
out vec4 result;
void main() {
    vec4 n = texture(noise, vPart);
    vec3 c = mix(vNear.rgb, vFar.rgb, clamp(n.r * 3.0 - 1.0, 0.0, 1.0));
    c = mix(c, vFoam.rgb, clamp((vNear.a - n.a) * 3.1 - 0.1, 0.0, 0.92));
    result = vec4(c, 1) * clamp(vFar.a, 0.0, 1.0);
}
)";

// Smoke and fire from a picture of ready puffs: red is how dense, green how hot.
constexpr char PuffVertex[] = R"(
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 look;   // kind, age, seed, heat
uniform mat4 toScreenPlace;
uniform vec3 right, up, forward;
out vec2 vPart;
out vec4 vColor;
void main() {
    float which = floor(look.z * 15.99), age = look.y, near = clamp(length(eye - at) * 0.14 - 0.18, 0.0, 1.0);
    vPart = (vec2(mod(which, 4.0), floor(which / 4.0)) + part * 0.5 + 0.5) / 4.0;
#ifdef FIRE
    vColor = vec4((1.0 - age * 0.85) * (1.0 - 0.55 * age) * 1.55, (1.0 - age * age) * 5.0, 0, color.a * near);
#else
    vec3 own = color.rgb * color.rgb, outwards = normalize(right * part.x + up * part.y - forward);
    float lit = dot(outwards, sun) * 0.5 + 0.5, through = max(dot(normalize(at - eye), sun), 0.0), milk = dot(own, vec3(0.33));
    through *= through;
    vec3 c = skyLight * (1.0 + milk) + sunLight * (milk * 0.25 + 0.38 * lit * lit + through * through * 0.1 * (0.12 + milk));
    vColor = vec4(shown(misted(own * (c + vec3(3.2, 1.1, 0.25) * look.w), at)), 1) * near * color.a * (1.0 - age * age);
#endif
    gl_Position = toScreenPlace * vec4(at, 1);
}
)";

// The picture holds 4 by 4 puffs, and the seed picks one: 0.5 gives number 7, in column 3 of row
// 1. For fire `vColor` is no colour: red scales the heat, green the density, alpha the strength.
// Green falls from 5 to 0 with age, so the threshold of 0.1 eats the flame from its thin edges
// inwards. Smoke arrives lit and premultiplied and is only scaled by its density.
constexpr char PuffFragment[] = R"(
in vec2 vPart;
in vec4 vColor;
out vec4 result;
uniform sampler2D puffs;
void main() {
    vec2 puff = texture(puffs, vPart).rg;
#ifdef FIRE
    float heat = puff.g * vColor.r;
    vec3 c = clamp(vec3(heat * 3.0 - 0.05, heat * 1.45 - 0.1, heat * 1.5 - 0.55), vec3(0.22, 0.10, 0.06), vec3(1.0, 0.96, 0.84));
    result = vec4(c, 1) * clamp(puff.r * vColor.g - 0.1, 0.0, 1.0) * vColor.a;
#else
    result = vColor * puff.r;
#endif
}
)";

}
