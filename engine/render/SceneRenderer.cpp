#include "engine/render/SceneRenderer.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Lighting.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

constexpr size_t kMostLamps = 8;
constexpr float kWindowsLightUpAt = 0.15f;  // of the lamps' full strength

// The twin of the block "Frame" in Shaders.h, which explains the fourth components.
struct FrameValues {
  Mat4 worldToClip{};
  Mat4 worldToShadow{};
  Vec4 toSun{};
  Vec4 sunLight{};
  Vec4 skyLight{};
  Vec4 groundLight{};
  Vec4 fogColour{};
  Vec4 clearing{};
  Vec4 fogRange{};
  Vec4 lampPlace[kMostLamps] = {};
  Vec4 lampLight[kMostLamps] = {};
};

Vec4 With(Vec3 v, float w) {
  return {v.x, v.y, v.z, w};
}

// Where the camera's axis meets the ground.
Vec3 FocusOf(const Mat4& eye) {
  const Ray axis{eye.Column(3), eye.Column(2)};
  return axis.At(axis.origin.y / std::max(-axis.direction.y, 0.2f));
}

float Flickering(const SceneList::Lamp& lamp) {
  const double time = Clock::PreciseTime();
  return lamp.strength * (1 + lamp.flicker * float(0.6 * std::sin(time * 11) + 0.4 * std::sin(time * 17.3)));
}

FrameValues ValuesOf(const SceneList& list, const Camera& camera, const Mat4& worldToClip, const ShadowView& shadow) {
  const Lighting& lighting = PerWorld<Lighting>();
  const Sky& sky = lighting.sky;
  const Clearing& clearing = lighting.clearing;
  const auto lamps = list.ChooseLamps(Frustum(worldToClip), FocusOf(list.Eye()), sky.lamps > 0 ? kMostLamps : 0);

  FrameValues values{.worldToClip = worldToClip,
                     .worldToShadow = shadow.worldToShadow,
                     .toSun = With(sky.toSun.Normalized(), shadow.texelSize),
                     .sunLight = With(sky.sun.Linear(), sky.lamps > kWindowsLightUpAt),
                     .skyLight = With(sky.above.Linear(), float(lamps.size())),
                     .groundLight = With(sky.below.Linear(), Clamp01(camera.greyScale)),
                     .fogColour = With(Glow{sky.fog}.Linear(), lighting.fog),
                     .clearing = {clearing.middle.x, clearing.middle.y, clearing.size.x / 2, clearing.size.y / 2},
                     .fogRange = {clearing.fogStart, clearing.fogEnd}};
  for (size_t i = 0; i < lamps.size(); ++i) {
    values.lampPlace[i] = With(lamps[i].position, 1 / lamps[i].radius);
    values.lampLight[i] = With(Glow{lamps[i].colour, Flickering(lamps[i]) * sky.lamps}.Linear(), 0);
  }
  return values;
}

Color Background(const Camera& camera) {
  const Color fog = PerWorld<Lighting>().sky.fog;
  const float grey = 0.2126f * fog.r + 0.7152f * fog.g + 0.0722f * fog.b;
  return Lerp(fog, Color{grey, grey, grey}, camera.greyScale);
}

}  // namespace

using namespace shaders;

SceneRenderer::SceneRenderer(Quality quality)
    : quality_(quality),
      solids_(Join({kFrame, kSolidInputs, kSolidVertex}), Join({kFrame, kSolidFragment})),
      shadows_(Join({kFrame, kSolidInputs, kShadowVertex}), kShadowFragment),
      shadowMap_(quality.shadowResolution) {}

void SceneRenderer::Draw(const SceneList& list, const Camera& camera, RenderTarget& target) {
  const Rect area = camera.PixelRect({float(target.Width()), float(target.Height())});
  const Mat4 worldToClip = camera.WorldToClip(area.width / area.height);
  const Lighting& lighting = PerWorld<Lighting>();
  ShadowView shadow;
  if (lighting.shadows) shadow = FitShadows(worldToClip, lighting.sky.toSun, shadowMap_.Resolution());

  instances_.clear();
  const auto seen = list.Cull(Frustum(worldToClip), SceneList::Pass::Colour, instances_);
  std::vector<SceneList::MeshBatch> casters;
  if (lighting.shadows) casters = list.Cull(Frustum(shadow.worldToShadow), SceneList::Pass::Shadow, instances_);
  instanceBuffer_.Fill(GL_ARRAY_BUFFER, instances_);
  frameValues_.Fill(GL_UNIFORM_BUFFER, std::array{ValuesOf(list, camera, worldToClip, shadow)});
  frameValues_.BindAsUniforms();

  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  if (lighting.shadows) {
    shadowMap_.Begin();
    DrawBatches(shadows_, casters);
  }
  BeginPicture(target, area, Background(camera));
  shadowMap_.Bind(0);
  DrawBatches(solids_, seen);
  glDisable(GL_CULL_FACE);
  quads_.Draw(list.Quads());
  glDisable(GL_DEPTH_TEST);
  glBindVertexArray(0);
  samples_->ResolveInto(target);
}

void SceneRenderer::DrawBatches(const gl::Program& program, const std::vector<SceneList::MeshBatch>& batches) const {
  using Instance = SceneList::Instance;
  program.Use();
  for (const SceneList::MeshBatch& batch : batches) {
    batch.mesh->Bind();
    instanceBuffer_.Bind(GL_ARRAY_BUFFER);
    const size_t start = batch.first * sizeof(Instance);
    for (GLuint row = 0; row < 3; ++row)
      gl::Attribute(4 + row, 4, GL_FLOAT, sizeof(Instance), start + row * sizeof(Vec4), true);
    gl::Attribute(7, 4, GL_UNSIGNED_BYTE, sizeof(Instance), start + offsetof(Instance, tint), true);
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(batch.mesh->Indices().size()), GL_UNSIGNED_INT, nullptr,
                            GLsizei(batch.count));
  }
}

// Black around the camera's area, the background inside it.
void SceneRenderer::BeginPicture(const RenderTarget& target, Rect area, Color background) {
  if (!samples_ || !samples_->Fits(target))
    samples_ = std::make_unique<SampledTarget>(target.Width(), target.Height(), quality_.samples);
  samples_->Begin();
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);

  const int x = RoundToInt(area.x), y = RoundToInt(area.y);
  const int width = RoundToInt(area.width), height = RoundToInt(area.height);
  glViewport(x, y, width, height);
  glScissor(x, y, width, height);
  glEnable(GL_SCISSOR_TEST);
  glClearColor(background.r, background.g, background.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
