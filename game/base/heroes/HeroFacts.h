// What the windows about heroes all look up and write in the same way.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Node.h"

namespace game::heroes {

// Both throw for an id that the Role table lacks.
HeroAttribute& Record(int heroId);
const RoleFix& Role(int heroId);

std::vector<int> Recruited();  // in the table's order
bool IsFree(int heroId);
float Attribute(int heroId, HeroPROP attribute);
int EmblemPercent(int heroId, EmblemType craft);  // by which he is better at it; 0 without an emblem
// In percent of what an order takes, by whoever knows the craft best.
int SavedBy(EmblemType craft);
// The `count` with the highest values, the highest first; of equals, the earlier.
std::vector<int> Best(std::vector<int> heroIds, int count, const std::function<float(int)>& valueOf);

std::string BioLevelOrHigher(int bioLevel);
// Who can carry an arm of that level: in red if the hero cannot, or if no hero is named and nobody can.
std::string BearerOf(int armLevel, std::optional<int> bioLevel = {});

// Empty for what is not one of the ten attributes that players see.
std::string NameOf(HeroPROP attribute);
std::string IconOf(HeroPROP attribute);
std::string NameOf(EmblemType workEmblem);
std::string AttributeText(int heroId, HeroPROP attribute);

void ShowFace(kit::Node image, int heroId);
void ShowHealth(kit::Node text, int heroId);  // "Healthy", or the radiation
void ShowSlot(kit::Node slot, int heroId);    // fills a UIPanel/Heroes/Slot
// The tabs of all heroes, whose names are the prefix and the hero's id.
void ShowTabs(kit::Node window, const std::string& prefix, int chosen, const Action<int>& choose);
// The day's clock when work of that length would be done, or a warning that it would not be before dark.
void ShowFinishTime(kit::Node text, float seconds);

}  // namespace game::heroes
