#include "engine/render/ShadowMap.h"

#include "engine/render/Gl.h"

namespace engine {
namespace {

constexpr float kLowestGround = -0.5f;
constexpr float kHighestRoof = 10;
constexpr float kFarthestShadow = 130;  // metres from the camera
constexpr float kLongestShadow = 80;    // metres towards the sun, from where things still cast a shadow

Vec3 Unproject(const Mat4& clipToWorld, Vec3 clip) {
  const Vec4 point = clipToWorld * Vec4{clip.x, clip.y, clip.z, 1};
  return Vec3{point.x, point.y, point.z} / point.w;
}

// Receivers returns the corners of all that can receive a shadow in the picture: where the rays through the picture's
// corners pass between the roofs and the ground.
std::array<Vec3, 8> Receivers(const Mat4& worldToClip) {
  const Mat4 clipToWorld = worldToClip.Inverse();
  std::array<Vec3, 8> corners;
  size_t count = 0;
  for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{1, 1}, Vec2{-1, 1}}) {
    const Vec3 start = Unproject(clipToWorld, {corner.x, corner.y, -1});
    const Ray ray{start, (Unproject(clipToWorld, {corner.x, corner.y, 0.99f}) - start).Normalized()};
    const auto distanceTo = [&](float height) {
      if (start.y <= height) return 0.0f;
      return ray.direction.y < 0 ? std::min((height - start.y) / ray.direction.y, kFarthestShadow) : kFarthestShadow;
    };
    for (const float height : {kHighestRoof, kLowestGround}) corners[count++] = ray.At(distanceTo(height));
  }
  return corners;
}

}  // namespace

ShadowView FitShadows(const Mat4& worldToClip, Vec3 toSun, int resolution, Vec3 anchor) {
  const Quat worldToSun = Quat::LookRotation(-toSun).Inverse();
  const std::array<Vec3, 8> receivers = Receivers(worldToClip);
  Bounds box{worldToSun * receivers[0], worldToSun * receivers[0]};
  for (const Vec3 corner : receivers) box.Include(worldToSun * corner);
  const auto inSteps = [](float length) { return 4 * std::ceil(length / 4 + 0.25f); };
  const Vec3 size{inSteps(box.Size().x), inSteps(box.Size().y), inSteps(box.Size().z) + kLongestShadow};
  const Vec2 texel = Vec2{size.x, size.y} / float(resolution);
  const Vec3 from = worldToSun * anchor, way = box.Center() - from;
  const Vec3 pinned = from + Vec3{std::round(way.x / texel.x) * texel.x, std::round(way.y / texel.y) * texel.y, way.z};
  const Vec3 middle = pinned - Vec3{0, 0, kLongestShadow / 2};
  const Vec3 scale{2 / size.x, 2 / size.y, 2 / size.z};
  return {Mat4::Trs(-middle * scale, {}, scale) * Mat4::Trs({}, worldToSun, Vec3::One()), std::max(texel.x, texel.y),
          worldToSun.Inverse() * pinned, toSun};
}

bool StillFits(const ShadowView& view, const Mat4& worldToClip, Vec3 toSun) {
  constexpr float kTurn = 0.001f;  // moves the shadow of a roof by a third of a texel
  if (Distance(view.toSun, toSun) > kTurn) return false;
  return std::ranges::all_of(Receivers(worldToClip), [&](Vec3 corner) {
    const Vec3 at = view.worldToShadow.TransformPoint(corner);
    return std::max({std::abs(at.x), std::abs(at.y), std::abs(at.z)}) < 1;
  });
}

ShadowMap::ShadowMap(int wantedResolution) {
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &resolution_);
  resolution_ = std::min(resolution_, wantedResolution);
  glGenTextures(1, &texture_);
  Bind(0);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, resolution_, resolution_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glBindTexture(GL_TEXTURE_2D, 0);
  glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture_, 0);
}

ShadowMap::~ShadowMap() {
  glDeleteFramebuffers(1, &framebuffer_);
  glDeleteTextures(1, &texture_);
}

void ShadowMap::Begin() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glViewport(0, 0, resolution_, resolution_);
  glClear(GL_DEPTH_BUFFER_BIT);
}

void ShadowMap::BeginWith(const ShadowMap& other) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, other.framebuffer_);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer_);
  glBlitFramebuffer(0, 0, resolution_, resolution_, 0, 0, resolution_, resolution_, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glViewport(0, 0, resolution_, resolution_);
}

void ShadowMap::Bind(int unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, texture_);
}

}  // namespace engine
