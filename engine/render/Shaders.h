// Shaders.h has the shaders of the scene. Colours come in and go out as sRGB; light is added up in linear values
// between.
#pragma once

#include <string>
#include <string_view>

namespace engine::shaders {

inline std::string Join(std::initializer_list<std::string_view> pieces) {
  std::string source;
  for (const std::string_view piece : pieces) source += piece;
  return source;
}

// kFrame is what every pass knows of the frame. FrameValues in SceneRenderer.cpp has the same layout.
inline constexpr std::string_view kFrame = R"(
layout(std140) uniform Frame {
  mat4 worldToClip;
  mat4 worldToShadow;
  vec4 eye;
  vec4 toSun;      // w: the width of a shadow texel in metres, 0 without shadows
  vec4 sunLight;   // w: how far windows and bulbs are lit, 0 to 1
  vec4 skyLight;
  vec4 groundLight;  // w: grey-scale
  vec4 fogColour;  // w: 1 or 0, on or off
  vec4 clearing;   // the rectangle without fog: middle and half size in x and z
  vec4 fogRange;   // start in metres outside the clearing, and 1 / the length to its end
};

vec3 ToLinear(vec3 c) { return mix(c / 12.92, pow((c + 0.055) / 1.055, vec3(2.4)), step(0.04045, c)); }
// Within one step in 255, and without pow, which is slow where the processor draws.
vec3 ToSrgb(vec3 c) {
  vec3 a = sqrt(c), b = sqrt(a);
  return min(c * 12.92, max(0.662002687 * a + 0.684122060 * b - 0.323583601 * sqrt(b) - 0.0225411470 * c, 0.04));
}
vec3 Greyed(vec3 c) { return mix(c, vec3(dot(c, vec3(0.2126, 0.7152, 0.0722))), groundLight.w); }

float Fog(vec3 place) {
  float outside = length(max(abs(place.xz - clearing.xy) - clearing.zw, 0.0));
  float clear = 1.0 - clamp((outside - fogRange.x) * fogRange.y, 0.0, 1.0);
  return (1.0 - clear * clear) * fogColour.w;
}
)";

inline constexpr std::string_view kSolidInputs = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 dayColour;    // a: glows
layout(location = 3) in vec4 nightColour;
layout(location = 4) in vec4 rowX;         // the instance's matrix
layout(location = 5) in vec4 rowY;
layout(location = 6) in vec4 rowZ;
layout(location = 7) in vec4 tint;         // the less a, the more it outshines the solid's own colour

vec4 Place() { return vec4(vec4(position, 1.0) * mat3x4(rowX, rowY, rowZ), 1.0); }
)";

// The solids' shaders need LAMPS, FOG and SMOOTH_SHADOWS defined. LAMPS is a constant, because a loop of a fixed length
// is unrolled. The light of sky and sun is the same all over a flat face, so the vertices work out how the face looks
// in the shade and in the sun, and a pixel only finds its place between the two. Without lamps and fog both are sRGB
// already.
inline constexpr std::string_view kSolidVertex = R"(
out vec3 inShadowMap;
out vec3 shaded;
out vec3 sunny;
#if LAMPS || FOG
out vec3 place;
flat out vec4 surface;
#else
vec4 surface;
#endif
#if LAMPS
out vec3 facing;
#endif

vec3 Lit(vec3 light) {
  vec3 colour = surface.rgb * mix(light, vec3(1.0), surface.a);
#if LAMPS || FOG
  return colour;
#else
  return Greyed(ToSrgb(min(colour, 1.0)));
#endif
}

void main() {
  vec4 colour = mix(dayColour, nightColour, sunLight.w);
  surface = vec4(ToLinear(mix(tint.rgb, colour.rgb * tint.rgb, tint.a)), max(colour.a, 1.0 - tint.a));
  // The cofactors keep normals upright under uneven scale.
  vec3 n = normalize(normal * mat3(cross(rowY.xyz, rowZ.xyz), cross(rowZ.xyz, rowX.xyz), cross(rowX.xyz, rowY.xyz)));
  vec3 sky = mix(groundLight.rgb, skyLight.rgb, n.y * 0.5 + 0.5);
  shaded = Lit(sky);
  sunny = Lit(sky + sunLight.rgb * max(dot(n, toSun.xyz), 0.0));
  vec4 at = Place();
#if LAMPS || FOG
  place = at.xyz;
#endif
#if LAMPS
  facing = n;
#endif
  // Looking up a little off the surface keeps it from shading itself.
  inShadowMap = (worldToShadow * vec4(at.xyz + (n * 1.9 + toSun.xyz * 0.6) * toSun.w, 1.0)).xyz * 0.5 + 0.5;
  gl_Position = worldToClip * at;
}
)";

inline constexpr std::string_view kSolidFragment = R"(
uniform sampler2DShadow shadowMap;
in vec3 inShadowMap;
in vec3 shaded;
in vec3 sunny;
#if LAMPS || FOG
in vec3 place;
flat in vec4 surface;
#endif
out vec4 pixel;

float Tap(vec2 offset) { return textureLod(shadowMap, inShadowMap + vec3(offset, 0.0), 0.0); }

// Each tap is filtered; four of them give a hard edge without stairs.
float Sunlit() {
  if (toSun.w == 0.0 || any(greaterThan(abs(inShadowMap - 0.5), vec3(0.5)))) return 1.0;
#if SMOOTH_SHADOWS
  vec2 d = 0.5 / vec2(textureSize(shadowMap, 0));
  return 0.25 * (Tap(d) + Tap(-d) + Tap(vec2(d.x, -d.y)) + Tap(vec2(-d.x, d.y)));
#else
  return Tap(vec2(0.0));
#endif
}

#if LAMPS
in vec3 facing;
uniform vec4 lamps[2 * LAMPS];  // place and 1 / radius; light

vec3 Lamplight(vec3 n) {
  vec3 light = vec3(0.0);
  for (int i = 0; i < LAMPS; ++i) {
    vec3 toLamp = lamps[2 * i].xyz - place;
    float squared = dot(toLamp, toLamp) + 0.0001;
    float perMetre = inversesqrt(squared);
    float reach = max(1.0 - squared * perMetre * lamps[2 * i].w, 0.0);
    light += lamps[2 * i + 1].rgb * (reach * reach * (0.25 + 0.75 * max(dot(n, toLamp) * perMetre, 0.0)));
  }
  return light;
}
#endif

void main() {
#if LAMPS || FOG
  vec3 colour = mix(shaded, sunny, Sunlit());
#if LAMPS
  colour += surface.rgb * (1.0 - surface.a) * Lamplight(normalize(facing));
#endif
#if FOG
  colour = mix(colour, fogColour.rgb, Fog(place) * mix(1.0, 0.55, surface.a));
#endif
  pixel = vec4(Greyed(ToSrgb(min(colour, 1.0))), 1.0);
#else
  float sun = Sunlit();
  sun += 0.27 * sun * (1.0 - sun);  // about what mixing the light itself gives on the edge of a shadow
  pixel = vec4(mix(shaded, sunny, sun), 1.0);
#endif
}
)";

// The silhouette is drawn where something lies in front of it. It is moved a little towards the eye, so that it does
// not show through the ground or the grass that the figure stands in. Moved farther, it would show only in shreds when
// the figure stands close behind a hut.
inline constexpr std::string_view kSilhouetteVertex = R"(
flat out vec3 colour;

void main() {
  // Shaded, and with its eyes aglow: a crowd in one flat colour would be a blot.
  float up = normalize(normal * mat3(rowX.xyz, rowY.xyz, rowZ.xyz)).y;
  colour = Greyed(mix(tint.rgb * (0.72 + 0.28 * up), dayColour.rgb, dayColour.a));
  gl_Position = worldToClip * (Place() + vec4(normalize(eye.xyz - Place().xyz) * 0.4, 0.0));
}
)";

inline constexpr std::string_view kSilhouetteFragment = R"(
flat in vec3 colour;
out vec4 pixel;

void main() { pixel = vec4(colour, 1.0); }
)";

inline constexpr std::string_view kShadowVertex = "void main() { gl_Position = worldToShadow * Place(); }";
inline constexpr std::string_view kShadowFragment = "void main() {}";

inline constexpr std::string_view kQuadVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 cornerColour;
out vec3 place;
out vec2 uv;
out vec4 colour;

void main() {
  place = position;
  uv = corner;
  colour = cornerColour;
  gl_Position = worldToClip * vec4(position, 1.0);
}
)";

// A material's shader, which defines vec4 Shade(), stands between kMaterialInputs and one of the two endings below.
inline constexpr std::string_view kMaterialInputs = R"(
uniform sampler2D mainTexture;
in vec3 place;
in vec2 uv;
in vec4 colour;
out vec4 pixel;
)";

inline constexpr std::string_view kPlainMaterial = "vec4 Shade() { return texture(mainTexture, uv) * colour; }";
inline constexpr std::string_view kMaskMaterial =
    "vec4 Shade() { return vec4(colour.rgb, colour.a * texture(mainTexture, uv).r); }";

inline constexpr std::string_view kQuadEnding = R"(
void main() {
  vec4 shade = Shade();
  pixel = vec4(Greyed(shade.rgb), shade.a * (1.0 - 0.55 * Fog(place)));
}
)";

inline constexpr std::string_view kPassEnding = "\nvoid main() { pixel = Shade(); }";

// kPassVertex draws one triangle over the whole target.
inline constexpr std::string_view kPassVertex = R"(
uniform vec4 materialColour;
out vec3 place;
out vec2 uv;
out vec4 colour;

void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  place = vec3(0.0);
  colour = materialColour;
  gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
)";

}  // namespace engine::shaders
