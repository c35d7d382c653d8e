// SceneRenderer draws what a camera sees: the sun's shadow map, then the solids (one call per mesh, however often it
// stands in the scene), the silhouettes of hidden figures, and what is seen through. Graphics owns it; it needs a
// context.
#pragma once

#include "engine/render/QuadPass.h"
#include "engine/render/Quality.h"
#include "engine/render/SampledTarget.h"
#include "engine/render/ShadowMap.h"
#include "engine/render/SolidShaders.h"
#include "engine/render/StillCasters.h"

namespace engine {

class Camera;

class SceneRenderer {
 public:
  SceneRenderer(Quality quality, bool inSoftware);

  void Draw(const SceneList& list, const Camera& camera, RenderTarget& target);
  QuadPass& Quads() { return quads_; }

 private:
  using Batches = std::vector<SceneList::MeshBatch>;

  void Prepare(const SceneList& list, const Camera& camera, const Mat4& worldToClip);
  void BeginPicture(RenderTarget& target, Rect area, Color background);
  void ChooseCasters(const SceneList& list, const Mat4& worldToClip);
  void DrawShadows() const;
  void DrawSolids();
  void HandOver() const;
  void DrawSilhouettes() const;
  void DrawCasters(const Batches& casters) const;

  Quality quality_;
  SolidShaders solids_;
  gl::Program shadows_;
  gl::Program silhouettes_;
  gl::Buffer frameValues_;
  gl::Buffer instanceBuffer_;
  ShadowMap shadowMap_;
  std::unique_ptr<ShadowMap> stillMap_;  // in software: the shadows of what stands still
  StillCasters stillCasters_;
  bool stillMapIsOld_ = true;
  ShadowView shadowView_;
  QuadPass quads_;
  std::unique_ptr<SampledTarget> samples_;

  // These lists are of this frame only. They are members so that no frame allocates.
  std::vector<SceneList::Instance> instances_;
  Batches seen_, casters_, still_, moving_, showingThrough_;
  std::vector<SceneList::Lamp> lamps_;
};

}  // namespace engine
