#include "game/battle/rules/RandomService.h"

#include "game/data/outings/RelayInfo.h"

namespace game {

void RandomService::DoInit(const ServiceTable& table) {
  HOOK(&RandomService::DoInit, this, table);
  auto seed = uint32_t(table.relayInfo->randomSeed);
  for (RandomStream* stream : {&goods, &hero, &monster, &robot, &operate}) *stream = RandomStream(int(seed++));
}

void RandomService::Hash(StateHash& hash) const {
  hash.Section("random streams");
  hash.Add(goods.draws, hero.draws, monster.draws, robot.draws);
}

}  // namespace game
