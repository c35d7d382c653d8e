// OfflineHistoryNet tells what happened at the motel while the player was away.
#pragma once

#include "game/data/heroes/HeroRecords.h"

namespace game {

struct HistoryWork {
  int level = 0, exp = 0;
  FIELDS(HistoryWork, level, exp)
};

struct HistoryHero {
  std::string heroGUID{};
  std::vector<PropNet> props{};  // gains
  std::optional<HistoryWork> work{};
  FIELDS(HistoryHero, heroGUID, props, work)
};

struct HistoryPump {
  int water = 0;
  FIELDS(HistoryPump, water)
};

struct HistoryTower {
  int fuel = 0;
  FIELDS(HistoryTower, fuel)
};

struct HistoryOem {
  int score = 0;
  FIELDS(HistoryOem, score)
};

struct HistoryGuest {
  int pb = 0;
  FIELDS(HistoryGuest, pb)
};

struct HistoryDefense {
  int hp = 0;  // lost by the defence door
  FIELDS(HistoryDefense, hp)
};

struct OfflineHistoryNet {
  std::vector<HistoryHero> heros{};
  std::optional<HistoryPump> pump{};
  std::optional<HistoryTower> tower{};
  std::optional<HistoryOem> oem{};
  std::optional<HistoryGuest> guest{};
  std::optional<HistoryDefense> defense{};
  int time = 0;  // seconds away
  FIELDS(OfflineHistoryNet, heros, pump, tower, oem, guest, defense, time)
};

}  // namespace game
