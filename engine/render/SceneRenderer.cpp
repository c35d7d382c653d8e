#include "engine/render/SceneRenderer.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Lighting.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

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
};

Vec4 With(Vec3 v, float w) {
  return {v.x, v.y, v.z, w};
}

// FocusOf returns the point where the camera's axis meets the ground.
Vec3 FocusOf(const Mat4& eye) {
  const Ray axis{eye.Column(3), eye.Column(2)};
  return axis.At(axis.origin.y / std::max(-axis.direction.y, 0.2f));
}

FrameValues ValuesOf(const Camera& camera, const Mat4& worldToClip, const ShadowView& shadow) {
  const Lighting& lighting = PerWorld<Lighting>();
  const Sky& sky = lighting.sky;
  const Clearing& clearing = lighting.clearing;

  return {.worldToClip = worldToClip,
          .worldToShadow = shadow.worldToShadow,
          .eye = With(camera.Owner().Position(), 1),
          .toSun = With(sky.toSun.Normalized(), lighting.shadows ? shadow.texelSize : 0),
          .sunLight = With(sky.sun.Linear(), InverseLerp(kWindowsLightUp.x, kWindowsLightUp.y, sky.lamps)),
          .skyLight = With(sky.above.Linear(), 0),
          .groundLight = With(sky.below.Linear(), Clamp01(camera.greyScale)),
          .fogColour = With(Glow{sky.fog}.Linear(), lighting.fog),
          .clearing = {clearing.middle.x, clearing.middle.y, clearing.size.x / 2, clearing.size.y / 2},
          .fogRange = {clearing.fogStart, 1 / (clearing.fogEnd - clearing.fogStart)}};
}

Color Background(const Camera& camera) {
  const Color fog = PerWorld<Lighting>().sky.fog;
  const float grey = 0.2126f * fog.r + 0.7152f * fog.g + 0.0722f * fog.b;
  return Lerp(fog, Color{grey, grey, grey}, camera.greyScale);
}

// Inputs is what a shader reads of the instances. A mesh keeps the inputs that it had.
enum class Inputs { AsBefore, Places, PlacesAndTints };

// DrawBatch needs the buffer of instances bound.
void DrawBatch(const SceneList::MeshBatch& batch, Inputs inputs) {
  using Instance = SceneList::Instance;
  batch.mesh->Bind();
  const size_t start = batch.first * sizeof(Instance);
  for (GLuint row = 0; row < 3 && inputs != Inputs::AsBefore; ++row)
    gl::Repoint(4 + row, 4, GL_FLOAT, sizeof(Instance), start + row * sizeof(Vec4));
  if (inputs == Inputs::PlacesAndTints)
    gl::Repoint(7, 4, GL_UNSIGNED_BYTE, sizeof(Instance), start + offsetof(Instance, tint));
  glDrawElementsInstanced(GL_TRIANGLES, GLsizei(batch.mesh->Indices().size()), GL_UNSIGNED_INT, nullptr,
                          GLsizei(batch.count));
}

using namespace shaders;

}  // namespace

SceneRenderer::SceneRenderer(Quality quality, bool inSoftware)
    : quality_(quality),
      solids_(quality),
      shadows_(Join({kFrame, kSolidInputs, kShadowVertex}), kShadowFragment),
      silhouettes_(Join({kFrame, kSolidInputs, kSilhouetteVertex}), kSilhouetteFragment),
      shadowMap_(quality.shadowResolution) {
  if (inSoftware) stillMap_ = std::make_unique<ShadowMap>(quality.shadowResolution);
}

void SceneRenderer::Draw(const SceneList& list, const Camera& camera, RenderTarget& target) {
  const Rect area = camera.PixelRect({float(target.Width()), float(target.Height())});
  Prepare(list, camera, camera.WorldToClip(area.width / area.height));

  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  if (PerWorld<Lighting>().shadows) DrawShadows();
  BeginPicture(target, area, Background(camera));
  shadowMap_.Bind(0);
  DrawSolids();
  DrawSilhouettes();
  glDisable(GL_CULL_FACE);
  quads_.Draw(list.Quads());
  glDisable(GL_DEPTH_TEST);
  glBindVertexArray(0);
  samples_->ResolveInto(target);
  HandOver();
}

// Prepare decides what each pass draws, and sends it to the graphics card in two uploads.
void SceneRenderer::Prepare(const SceneList& list, const Camera& camera, const Mat4& worldToClip) {
  using Pass = SceneList::Pass;
  const Lighting& lighting = PerWorld<Lighting>();
  const Frustum view(worldToClip);
  instances_.clear();
  list.Cull(view, Pass::Colour, instances_, seen_);
  list.Cull(view, Pass::Silhouette, instances_, showingThrough_);
  if (lighting.shadows) ChooseCasters(list, worldToClip);
  list.ChooseLamps(FocusOf(list.Eye()), lighting.sky.lamps > 0 ? SolidShaders::kMostLamps : 0, lamps_);

  instanceBuffer_.Fill(GL_ARRAY_BUFFER, instances_);
  frameValues_.Fill(GL_UNIFORM_BUFFER, std::array{ValuesOf(camera, worldToClip, shadowView_)});
  frameValues_.BindAsUniforms();
}

// ChooseCasters keeps the last view of the shadow map in software, as long as it will do, and with it the map of what
// stands still.
void SceneRenderer::ChooseCasters(const SceneList& list, const Mat4& worldToClip) {
  const Vec3 toSun = PerWorld<Lighting>().sky.toSun;
  const ShadowView fitted = FitShadows(worldToClip, toSun, shadowMap_.Resolution(), shadowView_.anchor);
  const bool keepsView =
      stillMap_ && shadowView_.texelSize == fitted.texelSize && StillFits(shadowView_, worldToClip, toSun);
  if (!keepsView) shadowView_ = fitted;
  list.Cull(Frustum(shadowView_.worldToShadow), SceneList::Pass::Shadow, instances_, casters_);
  if (stillMap_) stillMapIsOld_ = stillCasters_.Part(casters_, instances_, still_, moving_) || !keepsView;
}

void SceneRenderer::DrawShadows() const {
  if (!stillMap_) {
    shadowMap_.Begin();
    return DrawCasters(casters_);
  }
  if (stillMapIsOld_) {
    stillMap_->Begin();
    DrawCasters(still_);
  }
  shadowMap_.BeginWith(*stillMap_);
  DrawCasters(moving_);
}

// BeginPicture paints black around the camera's area and the background inside it. A pixel that the area covers in part
// belongs to the area, so that a screen of nearly the same shape gets no black line.
void SceneRenderer::BeginPicture(RenderTarget& target, Rect area, Color background) {
  if (!samples_ || !samples_->Fits(target))
    samples_ = std::make_unique<SampledTarget>(target.Width(), target.Height(), quality_.samples);
  samples_->Begin(target);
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
  silhouettes_.Use();
  instanceBuffer_.Bind(GL_ARRAY_BUFFER);
  for (const SceneList::MeshBatch& batch : showingThrough_) DrawBatch(batch, Inputs::PlacesAndTints);

  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glStencilFunc(GL_EQUAL, 0, 1);
  glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
  glDepthFunc(GL_GREATER);
  for (const SceneList::MeshBatch& batch : showingThrough_) DrawBatch(batch, Inputs::AsBefore);
  glDepthFunc(GL_LESS);
  glDisable(GL_STENCIL_TEST);
  glDepthMask(GL_TRUE);
}

void SceneRenderer::DrawSolids() {
  constexpr size_t kShares = 4;  // at the end of each, all cores wait for one another
  solids_.Begin(lamps_);
  instanceBuffer_.Bind(GL_ARRAY_BUFFER);
  for (size_t i = 0; i < seen_.size(); ++i) {
    solids_.UseFor(seen_[i].box);
    DrawBatch(seen_[i], Inputs::PlacesAndTints);
    const bool endsShare = (i + 1) * kShares % seen_.size() < kShares;
    if (endsShare) HandOver();
  }
}

// HandOver lets the other cores draw what has been prepared so far. In software this one works out all vertices, and
// the others would wait for the last of them. With several samples a pixel they have too much to do for that to matter.
void SceneRenderer::HandOver() const {
  if (stillMap_ && quality_.samples == 0) glFlush();
}

void SceneRenderer::DrawCasters(const Batches& casters) const {
  shadows_.Use();
  instanceBuffer_.Bind(GL_ARRAY_BUFFER);
  for (const SceneList::MeshBatch& batch : casters) DrawBatch(batch, Inputs::Places);
}

}  // namespace engine
