// MeshRendererClone keeps the light-map settings of the models at and below its object, and gives them back when the
// object starts. The renderer lights everything live, so the settings are stored but have no effect.
#pragma once

#include <string>
#include <vector>

#include "game/Common.h"

namespace game {

// Lightmap holds a model's settings, on the model's own object.
class Lightmap : public Component {
 public:
  int index = -1;
  Vec4 scaleOffset{1, 1, 0, 0};
  int realtimeIndex = -1;
  Vec4 realtimeScaleOffset{1, 1, 0, 0};
  std::string vertexStream;
  FIELDS(Lightmap, index, scaleOffset, realtimeIndex, realtimeScaleOffset, vertexStream)
};

class MeshRendererClone : public Component {
 public:
  // These have one entry for each active model, in hierarchy order.
  std::vector<int> lightmapIndex;
  std::vector<Vec4> lightmapScaleOffset;
  std::vector<int> realtimeLightmapIndex;
  std::vector<Vec4> realtimeLightmapScaleOffset;
  std::vector<std::string> additionalVertexStreams;
  FIELDS(MeshRendererClone, lightmapIndex, lightmapScaleOffset, realtimeLightmapIndex, realtimeLightmapScaleOffset,
         additionalVertexStreams)

  void CloneMeshRenderer();
  void OnStarted() override { RevertMeshRenderer(); }

 private:
  void RevertMeshRenderer();  // does nothing if the number of models has changed
};

}  // namespace game
