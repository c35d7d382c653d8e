#include "engine/render/SceneRenderer.h"

#include <fmt/format.h>

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Lighting.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

constexpr size_t kMostLamps = 8;
// Lit windows fade in between these shares of the lamps' full strength.
constexpr Vec2 kWindowsLightUp{0.1f, 0.16f};

// FrameValues has the layout of the block "Frame" in Shaders.h, which explains the fourth components.
struct FrameValues {
  Mat4 worldToClip{};
  Mat4 worldToShadow{};
  Vec4 eye{};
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

// FocusOf returns the point where the camera's axis meets the ground.
Vec3 FocusOf(const Mat4& eye) {
  const Ray axis{eye.Column(3), eye.Column(2)};
  return axis.At(axis.origin.y / std::max(-axis.direction.y, 0.2f));
}

float Flickering(const SceneList::Lamp& lamp) {
  const double time = Clock::PreciseTime();
  return lamp.strength * (1 + lamp.flicker * float(0.6 * std::sin(time * 11) + 0.4 * std::sin(time * 17.3)));
}

FrameValues ValuesOf(const Camera& camera, const Mat4& worldToClip, const ShadowView& shadow,
                     std::span<const SceneList::Lamp> lamps) {
  const Lighting& lighting = PerWorld<Lighting>();
  const Sky& sky = lighting.sky;
  const Clearing& clearing = lighting.clearing;

  FrameValues values{.worldToClip = worldToClip,
                     .worldToShadow = shadow.worldToShadow,
                     .eye = With(camera.Owner().Position(), 1),
                     .toSun = With(sky.toSun.Normalized(), lighting.shadows ? shadow.texelSize : 0),
                     .sunLight = With(sky.sun.Linear(), InverseLerp(kWindowsLightUp.x, kWindowsLightUp.y, sky.lamps)),
                     .skyLight = With(sky.above.Linear(), 0),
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

using namespace shaders;

gl::Program SolidsProgram(size_t lamps, Quality quality) {
  const std::string switches =
      fmt::format("#define LAMPS {}\n#define SMOOTH_SHADOWS {:d}\n", lamps, quality.smoothShadows);
  return {Join({switches, kFrame, kSolidInputs, kSolidVertex}), Join({switches, kFrame, kSolidFragment})};
}

}  // namespace

SceneRenderer::SceneRenderer(Quality quality)
    : quality_(quality),
      solidsByDay_(SolidsProgram(0, quality)),
      solidsWithLamps_(SolidsProgram(kMostLamps, quality)),
      shadows_(Join({kFrame, kSolidInputs, kShadowVertex}), kShadowFragment),
      silhouettes_(Join({kFrame, kSolidInputs, kSilhouetteVertex}), kSilhouetteFragment),
      shadowMap_(quality.shadowResolution) {}

void SceneRenderer::Draw(const SceneList& list, const Camera& camera, RenderTarget& target) {
  const Rect area = camera.PixelRect({float(target.Width()), float(target.Height())});
  Prepare(list, camera, camera.WorldToClip(area.width / area.height));

  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  if (PerWorld<Lighting>().shadows) {
    shadowMap_.Begin();
    DrawBatches(shadows_, casters_);
  }
  BeginPicture(target, area, Background(camera));
  shadowMap_.Bind(0);
  DrawBatches(lamps_.empty() ? solidsByDay_ : solidsWithLamps_, seen_);
  DrawSilhouettes();
  glDisable(GL_CULL_FACE);
  quads_.Draw(list.Quads());
  glDisable(GL_DEPTH_TEST);
  glBindVertexArray(0);
  samples_->ResolveInto(target);
}

// Prepare decides what each pass draws, and sends it to the graphics card in two uploads.
void SceneRenderer::Prepare(const SceneList& list, const Camera& camera, const Mat4& worldToClip) {
  using Pass = SceneList::Pass;
  const Lighting& lighting = PerWorld<Lighting>();
  const Frustum view(worldToClip);
  instances_.clear();
  list.Cull(view, Pass::Colour, instances_, seen_);
  list.Cull(view, Pass::Silhouette, instances_, showingThrough_);
  if (lighting.shadows) {
    shadowView_ = FitShadows(worldToClip, lighting.sky.toSun, shadowMap_.Resolution(), shadowView_.anchor);
    list.Cull(Frustum(shadowView_.worldToShadow), Pass::Shadow, instances_, casters_);
  }
  list.ChooseLamps(FocusOf(list.Eye()), lighting.sky.lamps > 0 ? kMostLamps : 0, lamps_);

  instanceBuffer_.Fill(GL_ARRAY_BUFFER, instances_);
  frameValues_.Fill(GL_UNIFORM_BUFFER, std::array{ValuesOf(camera, worldToClip, shadowView_, lamps_)});
  frameValues_.BindAsUniforms();
}

// BeginPicture paints black around the camera's area and the background inside it. A pixel that the area covers in part
// belongs to the area, so that a screen of nearly the same shape gets no black line.
void SceneRenderer::BeginPicture(const RenderTarget& target, Rect area, Color background) {
  if (!samples_ || !samples_->Fits(target))
    samples_ = std::make_unique<SampledTarget>(target.Width(), target.Height(), quality_.samples);
  samples_->Begin();
  constexpr float kWhole = 0.01f;  // an edge this near to a pixel's counts as being on it
  const int x = int(std::floor(area.x + kWhole)), y = int(std::floor(area.y + kWhole));
  const int width = int(std::ceil(area.Max().x - kWhole)) - x, height = int(std::ceil(area.Max().y - kWhole)) - y;
  if (width < target.Width() || height < target.Height()) {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glScissor(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
  }
  glViewport(x, y, width, height);
  glClearColor(background.r, background.g, background.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

// Silhouettes show through things, but not through one another. So the first pass marks the pixels where a figure
// itself can be seen, and the second one leaves them out.
void SceneRenderer::DrawSilhouettes() const {
  if (showingThrough_.empty()) return;
  glDepthMask(GL_FALSE);
  glEnable(GL_STENCIL_TEST);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  glStencilFunc(GL_ALWAYS, 1, 1);
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  DrawBatches(silhouettes_, showingThrough_);

  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glStencilFunc(GL_EQUAL, 0, 1);
  glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
  glDepthFunc(GL_GREATER);
  DrawBatches(silhouettes_, showingThrough_);
  glDepthFunc(GL_LESS);
  glDisable(GL_STENCIL_TEST);
  glDepthMask(GL_TRUE);
}

void SceneRenderer::DrawBatches(const gl::Program& program, const Batches& batches) const {
  using Instance = SceneList::Instance;
  program.Use();
  instanceBuffer_.Bind(GL_ARRAY_BUFFER);
  for (const SceneList::MeshBatch& batch : batches) {
    batch.mesh->Bind();
    const size_t start = batch.first * sizeof(Instance);
    for (GLuint row = 0; row < 3; ++row)
      gl::Repoint(4 + row, 4, GL_FLOAT, sizeof(Instance), start + row * sizeof(Vec4));
    gl::Repoint(7, 4, GL_UNSIGNED_BYTE, sizeof(Instance), start + offsetof(Instance, tint));
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(batch.mesh->Indices().size()), GL_UNSIGNED_INT, nullptr,
                            GLsizei(batch.count));
  }
}

}  // namespace engine
