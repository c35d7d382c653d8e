// All chance of a battle, from the match's seed. The streams are apart so that one rule's draws never shift another's.
// Only the truth pass may draw, except from `operate`, which is the local tree's own.
#pragma once

#include "game/battle/geometry/RandomStream.h"
#include "game/battle/world/Services.h"

namespace game {

class RandomService : public ServiceHolder {
 public:
  using Random = RandomStream;

  void DoInit(const ServiceTable& table) override;
  void Hash(StateHash& hash) const override;

  RandomStream goods, hero, monster, robot, operate;
  FIELDS(RandomService, goods, hero, monster, robot, operate)
};

}  // namespace game
