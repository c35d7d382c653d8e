// Draws what a camera sees: the sun's shadow map, then the solids (one call per mesh, however often it stands in the
// scene), then what is seen through. Graphics owns it; it needs a context.
#pragma once

#include "engine/render/QuadPass.h"
#include "engine/render/Quality.h"
#include "engine/render/SampledTarget.h"
#include "engine/render/ShadowMap.h"

namespace engine {

class Camera;

class SceneRenderer {
 public:
  explicit SceneRenderer(Quality quality);

  void Draw(const SceneList& list, const Camera& camera, RenderTarget& target);
  QuadPass& Quads() { return quads_; }

 private:
  void DrawBatches(const gl::Program& program, const std::vector<SceneList::MeshBatch>& batches) const;
  void BeginPicture(const RenderTarget& target, Rect area, Color background);

  Quality quality_;
  gl::Program solids_;
  gl::Program shadows_;
  gl::Buffer frameValues_;
  gl::Buffer instanceBuffer_;
  std::vector<SceneList::Instance> instances_;
  ShadowMap shadowMap_;
  QuadPass quads_;
  std::unique_ptr<SampledTarget> samples_;
};

}  // namespace engine
