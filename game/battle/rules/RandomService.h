// RandomService draws all chance of a battle from the match's seed. It has several streams, so that the draws of one
// rule never shift those of another. Only the truth pass may draw, except from `operate`, which belongs to the local
// player's own tree.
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
