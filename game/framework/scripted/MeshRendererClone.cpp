/*
 * Five parallel lists hold the settings, and entry i of each belongs to the i-th model found.
 * CloneMeshRenderer fills them from the Lightmap components, and RevertMeshRenderer writes them
 * back by position.
 */
#include "game/framework/scripted/MeshRendererClone.h"

#include "engine/render/Model.h"

namespace game {

void MeshRendererClone::CloneMeshRenderer() {
  HOOK(&MeshRendererClone::CloneMeshRenderer, this);
  const std::vector<Model*> models = Owner().GetAllBelow<Model>();
  // Without models the lists keep what they held before.
  if (models.empty()) return;
  const auto capture = [&](auto& list, auto setting) {
    list.clear();
    // A model without a Lightmap gets one with default values, such as index -1, so no list skips
    // a model and the positions stay aligned.
    for (const Model* model : models) list.push_back(model->Owner().GetOrAdd<Lightmap>().*setting);
  };
  capture(lightmapIndex, &Lightmap::index);
  capture(lightmapScaleOffset, &Lightmap::scaleOffset);
  capture(realtimeLightmapIndex, &Lightmap::realtimeIndex);
  capture(realtimeLightmapScaleOffset, &Lightmap::realtimeScaleOffset);
  capture(additionalVertexStreams, &Lightmap::vertexStream);
}

void MeshRendererClone::RevertMeshRenderer() {
  HOOK(&MeshRendererClone::RevertMeshRenderer, this);
  const std::vector<Model*> models = Owner().GetAllBelow<Model>();
  // All sizes are checked before the first write, so the loop below stays in range and settings
  // are never half restored. Lists of 3 entries with 2 models left change nothing.
  for (const size_t size : {lightmapIndex.size(), lightmapScaleOffset.size(), realtimeLightmapIndex.size(),
                            realtimeLightmapScaleOffset.size(), additionalVertexStreams.size()})
    if (size != models.size()) return;
  for (size_t i = 0; i < models.size(); ++i) {
    auto& settings = models[i]->Owner().GetOrAdd<Lightmap>();
    settings.index = lightmapIndex[i];
    settings.scaleOffset = lightmapScaleOffset[i];
    settings.realtimeIndex = realtimeLightmapIndex[i];
    settings.realtimeScaleOffset = realtimeLightmapScaleOffset[i];
    settings.vertexStream = additionalVertexStreams[i];
  }
}

TYPES(Lightmap, MeshRendererClone);

}  // namespace game
