// StillCasters finds what has stood still for a while: its shadows need not be drawn for every picture.
#pragma once

#include "engine/render/SceneList.h"

namespace engine {

class StillCasters {
 public:
  using Batches = std::vector<SceneList::MeshBatch>;

  // Part is called once for each picture. It returns true if other things stand still now than in the last one.
  bool Part(const Batches& casters, std::span<const SceneList::Instance> instances, Batches& still, Batches& moving);

 private:
  struct Caster {
    uint32_t mesh = 0;
    size_t placement = 0;  // a hash of all its instances
    int pictures = 0;      // for how many it has not moved
  };

  int PicturesAtRest(const Caster& caster) const;

  std::vector<Caster> last_, now_;  // in the order of the meshes' serial numbers
  size_t still_ = 0;                // a hash of all that stands still
};

}  // namespace engine
