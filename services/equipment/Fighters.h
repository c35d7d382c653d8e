// What a hero brings into a fight: the one place where that is worked out, for matches and expeditions alike.
#pragma once

#include "game/data/depot/ArmRecords.h"
#include "services/motel/Heroes.h"
#include "services/production/Armoury.h"

namespace services {

// The lists are what RelayRoleNet and DungeonHeroNet are set up from, in their order.
struct Fighter {
  std::string heroGUID{};
  int heroID = 0, bioLevel = 0;
  std::vector<game::PropNet> props{};         // by Prop_PVP, in the units of a fight
  std::vector<game::WeaponPvpNet> weapons{};  // he wears them, and `props` counts them in
  std::vector<game::TrainItemNet> trains{};   // his emblems
  FIELDS(Fighter, heroGUID, heroID, bioLevel, props, weapons, trains)
};

// Who may refuse a player passes `refusal` on; whoever no longer can takes the fighter as he is. Arms that the player
// does not own, that another hero has taken along or that are beyond this one's level stay at home, and so does the
// second one for a slot. Without such a hero there is no fighter, and his id is 0.
Fighter FighterOf(const Player& player, const std::string& heroGUID, const std::vector<std::string>& armGUIDs,
                  Code* refusal = nullptr);

// An outing wears the arms that were taken along, and what is used up is gone: the result. The game hears of it.
std::vector<OwnedArm> WearOut(Player& player, const std::vector<std::string>& armGUIDs);

}  // namespace services
