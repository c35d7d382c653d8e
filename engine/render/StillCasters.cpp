#include "engine/render/StillCasters.h"

#include <string_view>

namespace engine {
namespace {

constexpr int kPatience = 10;  // pictures; somebody who walks on at once has not stood still

size_t HashOf(std::span<const SceneList::Instance> instances) {
  return std::hash<std::string_view>()({reinterpret_cast<const char*>(instances.data()), instances.size_bytes()});
}

}  // namespace

bool StillCasters::Part(const Batches& casters, std::span<const SceneList::Instance> instances, Batches& still,
                        Batches& moving) {
  still.clear();
  moving.clear();
  now_.clear();
  size_t all = 0;
  for (const SceneList::MeshBatch& batch : casters) {
    Caster caster{batch.mesh->Serial(), HashOf(instances.subspan(batch.first, batch.count))};
    caster.pictures = PicturesAtRest(caster);
    now_.push_back(caster);
    const bool isStill = caster.pictures >= kPatience;
    (isStill ? still : moving).push_back(batch);
    if (isStill) all = all * 31 + (caster.placement ^ caster.mesh);
  }
  std::ranges::sort(now_, {}, &Caster::mesh);
  std::swap(now_, last_);
  return std::exchange(still_, all) != all;
}

int StillCasters::PicturesAtRest(const Caster& caster) const {
  const auto found = std::ranges::lower_bound(last_, caster.mesh, {}, &Caster::mesh);
  const bool hasMoved = found == last_.end() || found->mesh != caster.mesh || found->placement != caster.placement;
  return hasMoved ? 0 : std::min(found->pictures + 1, kPatience);
}

}  // namespace engine
