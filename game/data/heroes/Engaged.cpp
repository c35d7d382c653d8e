#include "game/data/heroes/Engaged.h"

#include <algorithm>
#include <vector>

#include "engine/scene/World.h"
#include "game/Common.h"

namespace game::heroes {
namespace {

struct EngagedHeroes {
  std::vector<std::weak_ptr<const int>> ids;
};

}  // namespace

std::shared_ptr<const void> Engage(int heroId) {
  const auto handle = std::make_shared<const int>(heroId);
  auto& ids = PerWorld<EngagedHeroes>().ids;
  std::erase_if(ids, [](const auto& earlier) { return earlier.expired(); });
  ids.push_back(handle);
  return handle;
}

bool IsEngaged(int heroId) {
  return std::ranges::any_of(PerWorld<EngagedHeroes>().ids, [heroId](const auto& held) {
    const auto id = held.lock();
    return id && *id == heroId;
  });
}

}  // namespace game::heroes
