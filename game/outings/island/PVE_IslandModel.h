// The requests of the island, from the choice on the board until the hero is home.
#pragma once

#include "game/framework/ui/UIView.h"
#include "game/net/requests/OutingRequests.h"

namespace game {

class PVE_IslandModel : public UIModel {
 public:
  int heroLevel = 0;  // the monsters are of the same level
  HeartbeatRequest heart;
  PVE_IslandStartRequest start;
  PVE_IslandFinishRequest finish;
  FIELDS(PVE_IslandModel, heroLevel, heart, start, finish)

  void OnRegister() override;
  void HeartbeatRadiation(int radiation);
  void SetFinish(int method);
  // KeepFinds keeps on disk the report that would be due if the game were closed now.
  void KeepFinds(int method, int radiation, const std::vector<ItemNet>& finds) const;
  // `allItem` lists kind, id and count, one after the other.
  void FinishRequest(int radiation, int food, int water, int fuel, const std::vector<int>& allItem, int pb, int renown);
};

}  // namespace game
