// Fighter is what a hero brings into a fight, worked out here for matches and all other outings alike.
#pragma once

#include "game/data/depot/ArmRecords.h"
#include "services/motel/Heroes.h"
#include "services/production/Armoury.h"

namespace services {

// The lists set up RelayRoleNet and DungeonHeroNet, in their order.
struct Fighter {
  std::string heroGUID{};
  int heroID = 0, bioLevel = 0;
  std::vector<game::PropNet> props{};         // by Prop_PVP, in the units of a fight
  std::vector<game::WeaponPvpNet> weapons{};  // worn; `props` includes their effect
  std::vector<game::TrainItemNet> trains{};   // the emblems
  FIELDS(Fighter, heroGUID, heroID, bioLevel, props, weapons, trains)
};

// FighterOf leaves out arms that the player does not own, that another hero has taken along or that are beyond this
// hero's level, and the second one for a slot. `refusal` gets the last reason, for callers that can still refuse the
// player. For an unknown hero, the fighter's heroID is 0.
Fighter FighterOf(const Player& player, const std::string& heroGUID, const std::vector<std::string>& armGUIDs,
                  Code* refusal = nullptr);

// WearOut wears the arms that an outing took along, by one use each. It returns those that are used up and gone, and
// pushes the change.
std::vector<OwnedArm> WearOut(Player& player, const std::vector<std::string>& armGUIDs);

}  // namespace services
