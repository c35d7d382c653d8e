// TowerProduceInfo holds the core that works in the signal tower, and its countdown.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/depot/DepotInfo.h"

namespace game {

struct TowerCoreNet {
  ItemNet item{};
  int leftTime = 0;  // seconds
  FIELDS(TowerCoreNet, item, leftTime)
};

class TowerProduceInfo : public Hookable {
 public:
  TowerProduceInfo();

  bool HasCore() const;
  void UpdateCoreLeftTime(int seconds);
  void ClearFields();

  std::optional<TowerCoreNet> currCore;
  DepotDataBase currSelectCore;  // the player's last choice in the list of cores
  bool recordTime = false;       // the countdown runs

  FIELDS(TowerProduceInfo, currCore, currSelectCore, recordTime)

 private:
  void SecondUpdate();

  TimerActions timers_;
};

}  // namespace game
