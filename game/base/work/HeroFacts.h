// Facts about heroes that several windows look up, and texts that they write in the same way.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Node.h"

namespace game::heroes {

// Record and Role throw if the Role table lacks the id.
HeroAttribute& Record(int heroId);
const RoleFix& Role(int heroId);

std::vector<int> Recruited();  // in the order of the table
int FoodForSupper();
bool IsFree(int heroId);
float Attribute(int heroId, HeroPROP attribute);
float LoadOf(int heroId);  // grams that the hero can carry on an outing, with what the emblem adds
int EmblemPercent(int heroId, EmblemType craft);  // how much better the hero is at the craft; 0 without an emblem
// The percentage of an order's cost that the hero who knows the craft best saves.
int SavedBy(EmblemType craft);
// The `count` heroes with the highest values, the highest first; of equal heroes, the earlier one first.
std::vector<int> Best(std::vector<int> heroIds, int count, const std::function<float(int)>& valueOf);

rules::PillEffect EffectOf(const Item_Fix& pill);
rules::Dose DoseFor(const HeroAttribute& hero, const Item_Fix& pill);
bool CanAnybodyTake(const Item_Fix& pill);  // now

std::string NeedsBioLevel(int bioLevel);  // for a hero who has not reached it: also says what raises it
// BearerOf says which heroes can carry an arm of that level. The text is red if a hero of `bioLevel` cannot, or,
// without `bioLevel`, if no hero can.
std::string BearerOf(int armLevel, std::optional<int> bioLevel = {});

// NameOf is empty for an attribute that is not one of the ten that the player sees.
std::string NameOf(HeroPROP attribute);
std::string IconOf(HeroPROP attribute);
std::string NameOf(EmblemType workEmblem);
std::string AttributeText(int heroId, HeroPROP attribute);

void ShowFace(kit::Node image, int heroId);
void ShowStanding(kit::Node image, int heroId);  // from head to foot; nothing if `heroId` is 0
void ShowHealth(kit::Node text, int heroId);     // "Healthy", or the radiation
void ShowSlot(kit::Node slot, int heroId);       // fills a UIPanel/Heroes/Slot
// ShowTabs shows the tabs of all heroes. A tab's name is `prefix` followed by the hero's id.
void ShowTabs(kit::Node window, const std::string& prefix, int chosen, const Action<int>& choose);
// ShowFinishTime shows the time of day at which work of `seconds` would be done, or a warning that it would not be done
// before dark.
void ShowFinishTime(kit::Node text, float seconds);

}  // namespace game::heroes
