#pragma once

// The shaders of Painter. `local` runs in pixels from the middle of a rectangle; colours carry their opacity.
namespace engine::shaders {

constexpr char FlatVertex[] = R"(
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 local;
layout(location = 2) in vec2 part;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 outline;
layout(location = 5) in vec4 look;
uniform vec2 size;
out vec2 vLocal, vPart;
out vec4 vColor;
flat out vec4 vOutline, vLook;
void main() {
    vLocal = local;
    vPart = part;
    vColor = vec4(color.rgb * color.a, color.a);
    vOutline = outline;
    vLook = look;
    gl_Position = vec4(at / size * 2.0 - 1.0, 0, 1);
}
)";

constexpr char FlatInputs[] = R"(
in vec2 vLocal, vPart;
in vec4 vColor;
flat in vec4 vOutline, vLook;
out vec4 result;
const float Turn = 6.2831853;
// 1 within the part of a full turn that is shown, clockwise from the top; negative: the other way
float turned(vec2 p, float part) {
    if (abs(part) >= 1.0) return 1.0;
    return step(fract(atan(part < 0.0 ? -p.x : p.x, p.y) / Turn), abs(part));
}
)";

// Rectangles with round or cut corners, filled, as a line, or soft; and letters. Those with a PICTURE, or
// filled for part of a TURN, are few, and a program of their own spares all others the work.
constexpr char SurfaceFragment[] = R"(
uniform sampler2D letters, picture;
float distanceOutside(vec2 p, vec2 halfSize, float corner, float form) {
    vec2 a = abs(p) - halfSize;
    if (form < 0.5) {
        vec2 q = a + corner;
        return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - corner;
    }
    float uncut = max(a.x, a.y);
    bool cut = form < 1.5 || p.x * p.y < 0.0;
    return cut ? max(uncut, (a.x + a.y + corner) * 0.70710678) : uncut;
}
void main() {
    vec4 c = vColor;
#ifdef PICTURE
    if (vLook.w > 1.5) c *= texture(picture, vPart);
#else
    if (vLook.w > 0.5) {
        result = c * texture(letters, vPart).r;
        return;
    }
#endif
    float d = distanceOutside(vLocal, vOutline.xy, vOutline.z, vLook.x);
    float soft = vLook.y;
    float cover = soft > 0.0 ? smoothstep(soft, -soft, d) : clamp(0.5 - d, 0.0, 1.0);
    if (vOutline.w > 0.0) cover *= clamp(0.5 + d + vOutline.w, 0.0, 1.0);
#ifdef TURN
    cover *= turned(vLocal, vLook.z);
#endif
    result = c * cover;
}
)";

// Draws the inside of surfaces, where their outline is far away.
constexpr char MiddleFragment[] = R"(
in vec2 vPart;
in vec4 vColor;
out vec4 result;
#ifdef PICTURE
uniform sampler2D picture;
void main() { result = vColor * texture(picture, vPart); }
#else
void main() { result = vColor; }
#endif
)";

// The rarer forms: light, rays, bands, dark corners, rings, ticks, a hole. Each is a program of its own, with
// FORM from Style::Form: processors that draw would work out all of them for every pixel.
constexpr char MarkFragment[] = R"(
void main() {
    vec2 p = vLocal, halfSize = vOutline.xy, n = p / halfSize;
    float d = length(n), cover;
#if FORM == 3
    cover = max(1.0 - d, 0.0);
    cover *= cover * (3.0 - 2.0 * cover);
#elif FORM == 4
    // Two sets of rays; whole numbers of them, or there would be a seam
    float turn = atan(n.y, n.x) / Turn;
    float wide = abs(fract(turn * vOutline.z) - 0.5) * 2.0;
    float narrow = abs(fract(turn * floor(vOutline.z * 0.618 + 0.5) + 0.3) - 0.5) * 2.0;
    cover = (smoothstep(0.35, 0.75, wide) * 0.65 + smoothstep(0.5, 0.9, narrow) * 0.5) *
            pow(max(1.0 - d, 0.0), 1.3) * smoothstep(0.0, 0.16, d);
#elif FORM == 5
    float band = abs(fract((p.x + p.y) / vOutline.z) - 0.5) * vOutline.z - vOutline.z * 0.25;
    cover = clamp(0.5 + band * 0.7071, 0.0, 1.0) * step(max(abs(n.x), abs(n.y)), 1.0);
#elif FORM == 6
    cover = smoothstep(0.35, 1.35, d);
#elif FORM == 7
    // outline: radius, width; middle and half length of the arc
    float angle = atan(p.x, p.y) - vOutline.z;
    angle = abs(angle - Turn * floor(angle / Turn + 0.5));
    float r = length(p);
    float away = max(abs(r - vOutline.x + vOutline.y * 0.5) - vOutline.y * 0.5, (angle - vOutline.w) * r);
    cover = clamp(0.5 - away, 0.0, 1.0) * mix(1.0, smoothstep(vOutline.w, 0.0, angle), vLook.y);
#elif FORM == 8
    // outline: from, to, width
    vec2 q = abs(p);
    if (q.y > q.x) q = q.yx;
    cover = clamp(0.5 - max(max(vOutline.x - q.x, q.x - vOutline.y), q.y - vOutline.z * 0.5), 0.0, 1.0);
#else
    // outline: radius, softness
    cover = smoothstep(vOutline.x - vOutline.y, vOutline.x, length(p));
#endif
    result = vColor * cover;
}
)";

}
