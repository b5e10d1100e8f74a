/*
 * Holds GLSL text in pieces that must be joined into programs: the shaders call functions and read
 * uniforms that the common pieces declare, so those have to come first. SHADOW_SIDE and KIND must
 * be defined ahead of the shaders that read them, while FINE, LAND, MIRRORED and UNLIT switch
 * parts in or out. The shaders of things, sea and smoke gather light, lay mist over it and turn it
 * into screen colours last, since sums and mixes hold only for amounts of light. Colours leave
 * already weighted by their opacity, so blending must not multiply them by it again.
 */
#pragma once

// The shaders of scenes. Colours are amounts of light until `toScreen`; squares and roots stand for the
// screen's curve, since they cost little where a processor draws.
namespace engine::shaders {

// Light and air for whatever is joined with it. Mist grows with distance to the power of 1.5:
// where distance times fog is 0.25 it covers about 12%, where it is 1 about 63%. A lamp's w is its
// reach; at half of that 0.5 / 3.25, or 15%, of its light is left, and beyond it none. The 0.3 in
// lampsOn lets surfaces that lie edge on still get some. The arrays hold eight lamps, so a larger
// count would read past them. When the sun lies behind the view, fromSun returns a distance so
// large that no disc is drawn.
constexpr char AirCommon[] = R"(
uniform vec3 eye, sun, sunLight, back, backLight, shade, skyLight, mist, sunMist, outline, glimmer, horizon, zenith, halo, skySun, shallows, deeps;
uniform float fog, brightness, time, clouds;
uniform sampler2D noise;   // cloud, its slope in two directions, lace
uniform vec4 lampAt[8], lampLight[8];
uniform int lamps;

vec3 skyColor(vec3 d) {
    float s = max(dot(d, skySun), 0.0), s4 = s * s * s * s, s8 = s4 * s4, s64 = s8 * s8 * s8 * s8 * s8 * s8 * s8 * s8;
    return mix(horizon, zenith, pow(min(max(d.y, 0.0) * 2.0, 1.0), 0.6)) + halo * (s8 * 0.30 + s64 * 0.42);
}
// From the middle of the sun or moon, as the picture lies before the eye: its disc stays round at the edge, too.
vec3 fromSun(vec3 d, mat4 fromScreen) {
    vec4 middle = fromScreen * vec4(0, 0, 1, 1);
    vec3 ahead = normalize(middle.xyz / middle.w - eye);
    float along = dot(skySun, ahead);
    return along > 0.01 ? d / dot(d, ahead) - skySun / along : vec3(9);
}
vec3 misted(vec3 c, vec3 at) {
    vec3 way = at - eye;
    float far = length(way), x = far * fog, s = max(dot(way, skySun) / far, 0.0);
    return mix(c, mix(mist, sunMist, s * s * s * s * s), 1.0 - exp(-x * sqrt(x)));
}
// What flies does not sink into the mist: it becomes an outline before the sky. `kind` is 2 more for it than its warmth.
vec3 inAir(vec3 c, vec3 at, float kind) {
    float far = length(at - eye) * 0.0077;
    return kind > 1.5 ? mix(c, outline, 0.75 - 0.75 * exp(-far * far)) : misted(c, at);
}
// The more of it the further away. Even black cloth gets some.
vec3 glimmerOn(vec3 base, vec3 at, float kind) {
    float far = min(length(at - eye) * 0.028, 1.0);
    return kind > 0.0 ? (base + 0.05) * glimmer * far * far : vec3(0);
}
vec3 toScreen(vec3 c) {
    c *= brightness;
    return sqrt(clamp((c * (2.51 * c + 0.03)) / (c * (2.43 * c + 0.59) + 0.14), 0.0, 1.0));
}
vec3 lampsOn(vec3 at, vec3 n) {
    vec3 sum = vec3(0);
#ifndef UNLIT   // processors that draw go through a loop once even if it is over at once
    for (int i = 0; i < lamps; ++i) {
        vec3 way = lampAt[i].xyz - at;
        float r = length(way) / lampAt[i].w;
        sum += lampLight[i].rgb * max(dot(n, way) / max(length(way), 0.001) * 0.7 + 0.3, 0.0) * max(1.0 - r, 0.0) /
               (1.0 + 9.0 * r * r);
    }
#endif
    return sum;
}
)";

// The near shadows are layer 0, the scenery's far ones layer 1. `at` is a place in the near ones.
constexpr char ShadowCommon[] = R"(
uniform sampler2DArrayShadow shadows;
uniform float shadowStep;
uniform vec3 farScale, farPlace;
vec4 shadowPlace(vec3 at) {
    bool isNear = all(lessThan(abs(at - 0.5), vec3(0.497)));
    vec3 far = clamp(at * farScale + farPlace, vec3(shadowStep), vec3(1.0 - shadowStep));
    return isNear ? vec4(at.xy, 0, at.z) : vec4(far.xy, 1, far.z);
}
)";

// Each copy of a mesh finds its colours and the places of its parts in one picture of numbers.
constexpr char ThingVertexCommon[] = R"(
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 colorAndPart;
layout(location = 3) in vec4 material;
uniform sampler2D things;
uniform int firstThing;
vec4 number(int i) { return texelFetch(things, ivec2(i & 1023, i >> 10), 0); }
int thing() { return int(number(firstThing + gl_InstanceID).x); }
void partAt(int thing, out vec4 x, out vec4 y, out vec4 z) {
    int part = thing + 2 + 3 * int(colorAndPart.a * 255.0 + 0.5);
    x = number(part);
    y = number(part + 1);
    z = number(part + 2);
}
)";

// A thing's numbers begin with its tint and surface, then come three rows of a matrix for each
// part, so part 2 starts at thing + 8. Normals go through the same rows, which suits turning and
// even scaling only. The shadow place is moved 0.05 along the normal to keep a surface from
// shading itself, and is not divided by w, so toShadow must be a parallel projection. Since fract
// drops whole units, surface.z moves the pattern of both chains apart: 250.5 shifts one side by
// 0.5 and the other by 0.2505.
constexpr char ThingVertex[] = R"(
uniform mat4 toScreenPlace, toShadow;
out vec3 vAt, vNormal, vShadow;
out vec2 vGrain;
out float vWarmth;
out vec4 vColor, vMaterial;
void main() {
    int i = thing();
    vec4 x, y, z, tint = number(i), surface = number(i + 1), p = vec4(at, 1);
    partAt(i, x, y, z);
    vAt = vec3(dot(x, p), dot(y, p), dot(z, p));
    vWarmth = surface.w;
    vNormal = normalize(vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz)));
    // Looked at along a slanting line, no side of a box lies edge on.
    vGrain = vec2(at.x + at.y * 0.43 - at.z * 0.19, at.z + at.y * 0.71 + at.x * 0.23) * surface.y;
    vColor = vec4(colorAndPart.rgb * colorAndPart.rgb * tint.rgb, tint.a);
    // The links of a chain show a pattern that runs along it.
    if (material.w > 0.0 && material.w < 0.45)
        vColor.rgb *= 0.5 + 1.2 * abs(fract(material.w * 2.55 + (at.x < 0.0 ? surface.z * 0.001 : surface.z)) * 2.0 - 1.0);
    vMaterial = vec4(material.xy, max(material.z, surface.x), material.w);
    vShadow = (toShadow * vec4(vAt + vNormal * 0.05, 1)).xyz * 0.5 + 0.5;
    gl_Position = toScreenPlace * vec4(vAt, 1);
}
)";

constexpr char ThingFragment[] = R"(
in vec3 vAt, vNormal, vShadow;
in vec2 vGrain;
in float vWarmth;   // rides on the opacity of what is solid; above 1.5 for what flies
in vec4 vColor, vMaterial;
out vec4 result;

float lit() {
#if SHADOW_SIDE == 0
    return 1.0;
#else
    // A square of samples, each of them smooth over its neighbours
    float sum = 0.0;
    vec4 place = shadowPlace(vShadow);
    for (int x = 0; x < SHADOW_SIDE; ++x)
        for (int y = 0; y < SHADOW_SIDE; ++y) {
            vec2 off = vec2(x, y) - float(SHADOW_SIDE - 1) * 0.5;
            sum += texture(shadows, place + vec4(off * shadowStep, 0, -0.0008));
        }
    return sum / float(SHADOW_SIDE * SHADOW_SIDE);
#endif
}

void main() {
#ifdef MIRRORED
    if (vAt.y < 0.02) discard;
#endif
    vec3 n = normalize(vNormal), v = normalize(eye - vAt), base = vColor.rgb;
    float metal = vMaterial.x, gloss = vMaterial.y;
#ifdef FINE
    vec4 wide = texture(noise, vGrain * 0.21), fine = texture(noise, vGrain * 1.3);
    float uneven = wide.r * 0.5 + fine.a * 0.5;
    base *= 0.80 + 0.40 * uneven;
    gloss *= 0.86 + 0.28 * fine.r;
    float spots = wide.r * 0.8 + wide.a * 0.2;
    if (vMaterial.w > 0.5) base *= spots > 0.56 ? 0.42 : spots < 0.36 ? 1.5 : 1.0;
#ifdef LAND
    vec2 ripples = (wide.gb - 0.5) * 0.5 + (fine.gb - 0.5) * 0.4;
    n = normalize(n + vec3(ripples.x, 0, ripples.y) * 0.75 * (1.0 - gloss));
    // Tufts, stones and trodden earth, more of them here than there
    float many = 0.1 * sin(vAt.x * 0.31 + 2.0 * sin(vAt.z * 0.23 + 1.0)), rough = (1.0 - 0.7 * gloss) * clamp(1.4 - length(eye - vAt) * 0.013, 0.0, 1.0);
    base *= 1.0 + rough * (0.1 - 0.32 * smoothstep(0.44, 0.62, wide.r * 0.62 + fine.r * 0.38 + many));
    base *= 1.0 + rough * 0.5 * smoothstep(0.66, 0.80, fine.a * 0.7 + wide.a * 0.3 - many);
#endif
#endif
    float s = lit(), high = n.y * 0.5 + 0.5, toward = max(dot(n, v), 0.0), rim = 1.0 - toward;
    vec3 light = mix(shade, skyLight, high) * 1.25 + sunLight * max(dot(n, sun), 0.0) * s;
    light += backLight * pow(max(dot(n, back), 0.0), 1.5) * (0.35 + 0.65 * rim);
    vec3 c = base * light;
#ifdef FINE
    // What the surface mirrors: the sky, the sun and the light from behind as soft spots.
    vec3 r = reflect(-v, n), seen = mix(shade, skyLight, smoothstep(-0.25, 0.7, r.y));
    float g2 = gloss * gloss, narrow = mix(3.0, 70.0, g2), strong = mix(0.5, 4.0, g2);
    seen += sunLight * pow(max(dot(r, sun), 0.0), narrow) * strong * 0.75 * s;
    seen += backLight * pow(max(dot(r, back), 0.0), narrow * 0.7) * strong * 0.6;
    vec3 facing = mix(vec3(0.04), base * 2.2 + 0.05, metal);
    float rim2 = rim * rim;
    vec3 mirrored = facing + (max(vec3(gloss), facing) - facing) * rim2 * rim2 * rim * 0.8;
    c = c * (1.0 - metal * 0.75) + seen * mirrored * (0.45 + 0.55 * s);
#endif
    c += (base + 0.015) * lampsOn(vAt, n) + glimmerOn(base, vAt, vWarmth);
    c = mix(c, base * 5.0 * vMaterial.z * vMaterial.z, min(vMaterial.z * 4.0, 1.0));
    float warmth = vWarmth > 1.5 ? vWarmth - 2.0 : vWarmth;
    result = vec4(toScreen(inAir(c, vAt, vWarmth)), 1.0 - 0.5 * warmth) * vColor.a;
}
)";

// Takes its corners through the same thing() and partAt() as ThingVertex, so it needs
// ThingVertexCommon ahead of it and the same firstThing, or shadows would come from other places
// than the things that cast them. The two must change together: a corner moved in one only would
// part from its shadow. The shift along the normal belongs to the reading side and is left out
// here.
constexpr char ShadowVertex[] = R"(
uniform mat4 toShadow;
void main() {
    vec4 x, y, z, p = vec4(at, 1);
    partAt(thing(), x, y, z);
    gl_Position = toShadow * vec4(dot(x, p), dot(y, p), dot(z, p), 1);
}
)";
// Depth is written without any help from a fragment shader, so this is enough where only depth is
// wanted. It reads nothing, so it goes with any vertex shader, but it must not be used with colour
// writes on, since the colour would be undefined.
constexpr char NothingFragment[] = "void main() {}";

// Needs no buffers, just three vertices: numbers 0, 1 and 2 give (0,0), (2,0) and (0,2), which lie
// at (-1,-1), (3,-1) and (-1,3). That one triangle covers the whole picture, and what sticks out
// is clipped, so the visible part of screen runs from 0 to 1. The depth is a hair before the far
// plane: it passes a test against a depth cleared to 1, yet stays behind whatever has been drawn
// nearer.
constexpr char ScreenVertex[] = R"(
out vec2 screen;   // 0 to 1
void main() {
    screen = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(screen * 2.0 - 1.0, 0.99999, 1);
}
)";

// Each pixel is carried back to the far plane by fromScreen, which must undo the same view that
// eye belongs to; the way there from the eye picks the colour. The disc fades out between about
// 0.021 and 0.029 from its middle, the roots of the two limits. Clouds lie on a flat layer:
// straight up u is 0, at the horizon its length is 1 / 0.16 = 6.25, and without the 0.16 it would
// grow without end. They fade in above the horizon, where the noise is stretched most, and are
// mixed in after the disc so that they can cover it.
constexpr char SkyFragment[] = R"(
in vec2 screen;
out vec4 result;
uniform mat4 fromScreen;
uniform float sunDisc;
void main() {
    vec4 far = fromScreen * vec4(screen * 2.0 - 1.0, 1, 1);
    vec3 d = normalize(far.xyz / far.w - eye), c = skyColor(d);
    float s = max(dot(d, skySun), 0.0);
    vec3 off = fromSun(d, fromScreen);
    c += vec3(1.0, 0.86, 0.62) * (1.0 - smoothstep(0.00044, 0.00084, dot(off, off))) * 3.0 * sunDisc;
    vec2 u = d.xz / (max(d.y, 0.0) + 0.16);
    float cloud = texture(noise, u * 0.045 + 0.13 + time * 0.0004).r * 0.62 + texture(noise, u * vec2(0.09, 0.20) + 0.4).r * 0.38;
    cloud = smoothstep(0.47, 0.74, cloud);
    vec3 lit = zenith * 0.7 + horizon * 0.28 + halo * (s * s * s * s * 0.8 + 0.08) * (1.3 - cloud);
    c = mix(c, lit, cloud * clouds * smoothstep(0.02, 0.22, d.y));
    result = vec4(toScreen(c), 1);
}
)";

// Corners hold the height of the ground below them; waves stand up where it gets shallow and run ashore.
constexpr char SeaVertex[] = R"(
uniform mat4 toScreenPlace;
void main() {
    vec4 x, y, z, p = vec4(at.x, 0, at.z, 1);
    partAt(thing(), x, y, z);
    vec3 q = vec3(dot(x, p), dot(y, p), dot(z, p));
    float d = -at.y, bent = 2.6 * sin(q.x * 0.051 + 1.0) + 1.3 * sin(q.x * 0.13 + 0.4);
    float phase = (q.z + bent * 0.8 + 1.6 * sin(q.x * 0.06 + time * 0.2)) * 0.58 + time * 1.1;
    float s = 0.5 + 0.5 * sin(phase + 0.7 * sin(phase)), steep = s * s * s * s;
    float lump = 0.55 + 0.45 * sin(q.x * 0.21 + q.z * 0.05 + 2.0 * sin(q.z * 0.13));
    float high = 0.62 * smoothstep(0.05, 1.0, d) * (1.0 - 0.72 * smoothstep(1.5, 6.0, d)) * lump;
    q.y += high * steep + 0.07 * sin(q.x * 0.35 + q.z * 0.22 + time) * smoothstep(0.3, 3.0, d);
    corner(q, steep * smoothstep(0.1, 0.5, d) * (1.0 - smoothstep(1.2, 3.2, d)) * lump, d);
    gl_Position = toScreenPlace * vec4(q, 1);
}
)";

// SeaVertex calls corner() without defining it, so this has to stand before it in the joined text.
// Whatever takes its place must accept the same three values: the place with its wave already
// added, the strength of the crest, and the depth of the ground below still water. That depth is
// negative where the ground rises above the sea. It is passed on unclamped so that it crosses zero
// at the true shoreline between corners; SeaFragment does the clamping for each pixel.
constexpr char SeaCorner[] = R"(
out vec3 vAt;
out float vCrest, vDeep;
void corner(vec3 q, float crest, float deep) {
    vAt = q;
    vCrest = crest;
    vDeep = deep;
}
)";

// The slope of the waves comes from how vAt changes between neighbouring pixels; it is turned
// upwards, and given up for a level one where it is steeper than 60 degrees. Waves flatten with
// distance, calm being half at about 91. Seen from straight above, the sea mirrors 3%, and never
// more than 66%. Size must be that of the picture being drawn, since it turns pixels into places
// in the reflections. Those are squared to undo the screen's curve, and their opacity also hides
// the sun's road behind mirrored things. The last factor fades colour and opacity together over
// the final 0.05 of depth.
constexpr char SeaFragment[] = R"(
in vec3 vAt;
in float vCrest, vDeep;
out vec4 result;
uniform sampler2D reflections;
uniform vec2 size;
void main() {
    vec3 v = eye - vAt;
    float far = length(v), calm = 1.0 / (1.0 + far * 0.011);
    v /= far;
    vec3 plane = normalize(cross(dFdx(vAt), dFdy(vAt)));
    if (plane.y < 0.0) plane = -plane;
    if (plane.y < 0.5) plane = vec3(0, 1, 0);
    vec2 w = vAt.xz;
    vec2 g = (texture(noise, w * vec2(0.13, 0.17) - vec2(0.02, 0.012) * time).gb - 0.5) * 0.9;
#ifdef FINE
    g += (texture(noise, w * 0.045 + vec2(0.010, 0.013) * time).gb - 0.5) * 1.1 +
         (texture(noise, w * 0.47 + vec2(0.03, -0.02) * time).gb - 0.5) * 0.55;
#endif
    vec3 n = normalize(mix(vec3(0, 1, 0), plane, calm) + vec3(g.x, 0, g.y) * 0.62 * (0.35 + 0.65 * calm));
    float d = max(vDeep, 0.0) + max(vAt.y, 0.0);

    float rim = 1.0 - max(dot(n, v), 0.0), mirrored = min(0.03 + 0.97 * rim * rim * rim * rim * rim, 0.66);
    vec3 r = reflect(-v, n);
    r.y = abs(r.y) + 0.02;
    r = normalize(r);
    vec3 seen = skyColor(r) * vec3(0.70, 0.92, 1.08);
    float unhidden = 1.0;
#ifdef FINE
    vec4 things = texture(reflections, gl_FragCoord.xy / size + vec2(n.x, n.z * 0.6) * 0.055);
    seen = mix(seen, things.rgb * things.rgb * 0.7, things.a * 0.92);
    unhidden -= things.a;
#endif
    vec3 bed = mix(shallows, deeps, 1.0 - exp(-d * 0.95)) * (0.4 + 2.0 * length(skyLight));
    vec3 c = mix(bed, seen, mirrored);

    // The sun's road, broken into sparks
    float power = length(sunLight) * 0.18;
    float road = max(dot(normalize(-v.xz), normalize(skySun.xz)), 0.0), road8 = pow(road, 40.0);
    float spark = texture(noise, w * vec2(0.31, 0.62) + vec2(0.02, 0.05) * time).r;
    float lace = texture(noise, w * vec2(0.11, 0.19) + vec2(0, 0.02) * time).a;
#ifdef FINE
    spark = spark * 0.6 + texture(noise, w * vec2(0.9, 1.7)).r * 0.4;
    lace = lace * 0.6 + texture(noise, w * 0.42 + 0.3).a * 0.4;
#endif
    c += halo * (pow(road, 320.0) * 1.5 + road8 * 0.7) * smoothstep(0.44, 0.64, spark + 0.1 * road8) * power * 2.0 * unhidden;
    c += lampsOn(vAt, n) * 0.05 * (1.0 + 8.0 * mirrored);

    // Foam on crests, along the shore and where a wave draws back
    float shore = smoothstep(1.0, 0.0, d / (0.42 + 0.22 * sin(w.x * 0.2 + time)));
    float draws = smoothstep(0.75, 0.1, abs(d - 0.85) / 0.55) * 0.55;
    float foam = smoothstep(0.62, 0.30, lace + 0.42 - shore * 0.75 - vCrest * 0.9 - draws * 0.38);
    c = mix(c, skyLight * 0.9 + sunLight * 0.10, clamp(foam, 0.0, 1.0) * 0.92);
    float edge = smoothstep(0.0, 0.05, d);
    result = vec4(toScreen(misted(c, vAt)), 1) * edge;
}
)";

// Corners arrive already placed in the world, and part tells where in the particle each lies, so
// that its length is the distance from the middle. Look is flat, taken from one corner, so all
// corners of a particle must carry the same. ParticleFragment reads its y as age from 0 to 1: at
// 0.5 smoke keeps 1 - 0.25 = 75% of its cover. It takes the kind from KIND, not from look.
// BandFragment reads y as added light and takes the root of the colour squared here. An opacity of
// 0, as for glows and streaks, only adds light.
constexpr char ParticleVertex[] = R"(
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 look;   // kind, age, seed, heat
uniform mat4 toScreenPlace;
out vec3 vAt;
out vec2 vPart;
out vec4 vColor;
flat out vec4 vLook;
void main() {
    vAt = at;
    vPart = part;
    vColor = vec4(color.rgb * color.rgb, color.a);
    vLook = look;
    gl_Position = toScreenPlace * vec4(at, 1);
}
)";

// One program for each KIND: processors that draw would work out all of them for every pixel.
constexpr char ParticleFragment[] = R"(
in vec3 vAt;
in vec2 vPart;
in vec4 vColor;
flat in vec4 vLook;
out vec4 result;
uniform vec3 right, up, forward;
void main() {
    const float kind = float(KIND);
    float age = vLook.y, seed = vLook.z, r = length(vPart);
    vec3 color = vColor.rgb;
    if (r > 1.0 && kind != 3.0) discard;
    if (kind < 1.5) {   // smoke and fire: a ball eaten away by noise
        vec2 q = vPart * 0.21 + vec2(seed * 7.0, seed * 3.0);
        float n = texture(noise, q).r * 0.62 + texture(noise, q * 2.9 + age * 0.15).r * 0.38, inside = 1.0 - r;
        float dense = smoothstep(0.0, 0.62, inside * 1.15 + (n - 0.62) * (0.75 + 0.5 * age)) * smoothstep(0.0, 0.22, inside);
        float near = clamp(length(eye - vAt) * 0.14 - 0.18, 0.0, 1.0);   // a blast at the turret blinds nobody
        if (kind < 0.5) {
            vec3 outwards = normalize(right * (vPart.x + (n - 0.5) * 1.5) + up * (vPart.y + (n - 0.5) * 1.5) - forward * sqrt(max(1.0 - r * r, 0.05)));
            float lit = dot(outwards, sun) * 0.5 + 0.5, through = max(dot(normalize(vAt - eye), sun), 0.0), milk = dot(color, vec3(0.33));
            through *= through;
            through *= through;
            vec3 c = color * (skyLight * (1.0 + milk) + sunLight * (milk * 0.25 + 0.42 * (lit * lit * 0.9 + through * dense * (1.0 - dense) * 1.7 * (0.12 + milk))));
            c += color * vec3(3.2, 1.1, 0.25) * vLook.w;
            float cover = dense * near * vColor.a * (1.0 - age * age);
            result = vec4(toScreen(misted(c, vAt)), 1) * cover;
        } else {
            float heat = dense * (1.0 - age * 0.85) * (0.45 + 1.1 * n) * (1.0 - 0.55 * age);
            vec3 c = mix(vec3(0.085, 0.022, 0.010), vec3(0.85, 0.13, 0.015), smoothstep(0.08, 0.30, heat));
            c = mix(c, vec3(2.1, 0.62, 0.07), smoothstep(0.28, 0.52, heat));
            c = mix(c, vec3(4.6, 2.7, 0.95), smoothstep(0.55, 0.90, heat));
            result = vec4(toScreen(c), 1) * smoothstep(0.02, 0.22, dense * (1.0 - age * age)) * near * vColor.a;
        }
    } else if (kind < 2.5) {   // a glow, added to what lies behind
        float g = max(1.0 - r, 0.0);
        g *= g;
        float rays = max(0.0, 1.0 - abs(vPart.x * vPart.y) * 26.0) * g;
        result = vec4(toScreen(color * (g * 1.6 + rays * 1.5) * vColor.a * (1.0 - age)), 0);
    } else if (kind < 3.5) {   // a streak with a white heart
        float g = max(1.0 - abs(vPart.x), 0.0), along = vPart.y * 0.5 + 0.5;
        vec3 c = color * g * g * 0.9 + vec3(1.0, 0.92, 0.75) * smoothstep(0.62, 1.0, g) * 1.6;
        result = vec4(toScreen(c * vColor.a) * smoothstep(0.0, 0.45, along) * smoothstep(1.0, 0.93, along), 0);
    } else if (kind < 4.5) {   // a clod or a splinter: what four slanting edges leave, with two sides
        vec2 q = vPart * 1.3;
        float edge = max(max(q.x + q.y * (seed - 0.3), q.y * 0.4 - q.x * (1.0 + seed)),
                         max(q.y * 1.3 + q.x * (seed - 0.7), -q.x * 0.3 - q.y * (1.8 - seed)));
        float lit = step(q.x * (seed - 0.5), q.y + 0.1) * 0.7 + 0.3;
        result = vec4(toScreen(misted(color * (skyLight * 2.2 + sunLight * 0.5) * lit, vAt)), 1) * step(edge, 0.8) * vColor.a;
    } else if (kind > 5.5) {   // a drop
        float cover = step(r, 0.5 + texture(noise, vPart * 0.1 + seed * 5.0).r * 0.6) * vColor.a;
        result = vec4(toScreen(misted(color * (skyLight * 1.6 + sunLight * 0.4 * max(vPart.y, 0.0)), vAt)), 1) * cover;
    } else {   // foam
        float lace = texture(noise, vAt.xz * 0.23 + seed).a * 0.55 + texture(noise, vAt.xz * 0.7).a * 0.45, inside = 1.0 - r;
        float cover = smoothstep(0.50, 0.18, lace - inside * 0.55 + 0.12) * smoothstep(0.0, 0.25, inside) * vColor.a;
        result = vec4(toScreen(misted(color * skyLight * 3.0, vAt)), 1) * cover;
    }
}
)";

// Lines, trails and pictures that stand in the scene.
constexpr char BandFragment[] = R"(
in vec3 vAt;
in vec2 vPart;
in vec4 vColor;
flat in vec4 vLook;   // y: light that is added; z: has a picture
out vec4 result;
uniform sampler2D picture;
void main() {
    vec4 c = vec4(sqrt(vColor.rgb), 1) * vColor.a;
    if (vLook.z > 0.5) c *= texture(picture, vPart);
    else c *= smoothstep(1.0, 0.7, abs(vPart.x));
    result = vec4(c.rgb, c.a * (1.0 - vLook.y));
}
)";

}
