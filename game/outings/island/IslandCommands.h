// The facade's commands for the island.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/framework/Commands.h"

namespace game {

// The server's answer that begins the crossing.
struct PVE_IslandStartNet {
  std::string islandGUID{};
  HeroNet hero{};
  std::vector<WeaponPvpNet> weapons{};
  std::vector<TrainItemNet> trains{};
  std::optional<MissionCountNet> missionCount{};
  FIELDS(PVE_IslandStartNet, islandGUID, hero, weapons, trains, missionCount)
};

class PVE_Island_Start : public SingleCmd {
 public:
  FIELDS(PVE_Island_Start)
  void Execute(INotice& notice) override;
};

class PVE_Island_Finish : public SingleCmd {
 public:
  FIELDS(PVE_Island_Finish)
  void Execute(INotice& notice) override;
};

}  // namespace game
