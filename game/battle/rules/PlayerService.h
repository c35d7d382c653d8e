// PlayerService turns the participants of the match into players, and lists them for all other rules. The dead stay in
// the list.
#pragma once

#include "game/battle/entities/Contexts.h"
#include "game/battle/world/Services.h"

namespace game {

class PlayerService : public ServiceHolder {
 public:
  void Hash(StateHash& hash) const override;

  void CreatePlayer(PlayerContext& context);
  // GetPlayerPositionTS returns the start of a slot of the place, cut down to whole metres.
  static FPVec3 GetPlayerPositionTS(int index);

  const std::vector<PlayerEntity*>& allPlayers() const;
  bool PlayerAlive(PlayerEntity* player = nullptr) const;  // null means the local player
  void CreateMeat(PlayerEntity& player);                   // lays a bait a few steps ahead
  MonsterEntity* CreateMonsterTest(FPVec3 endPoint, FPVec3 forward);
  void OPStateChange(PlayerEntity& player);  // hides the bar of a search that a hit has broken off

  Ref<PlayerEntity> mainPlayer;  // null on a client that only watches
  FIELDS(PlayerService, mainPlayer)

 private:
  void MakeLocal(PlayerEntity& player);

  std::vector<Ref<MonsterEntity>> baits_;
};

// AllPlayers is in the order of the match's roles.
inline const std::vector<PlayerEntity*>& AllPlayers() {
  return Contexts::sharedInstance().player.GetEntities();
}

}  // namespace game
