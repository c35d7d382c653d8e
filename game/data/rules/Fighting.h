// What a hero is worth in a fight. Windows show the hero's attributes in points, most of which have 100 as their common
// value; a fight uses shares, metres and seconds.
#pragma once

#include <cmath>

#include "game/data/depot/ArmRecords.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"

namespace game::rules {

// The ids are HeroPROP values.
using Attributes = std::vector<PropNet>;

float PointsIn(const Attributes& attributes, HeroPROP attribute);
void Raise(Attributes& attributes, HeroPROP attribute, float points);

// BornWith returns the attributes of a hero who has not trained yet, from the bio level and the hero's gifts. Robots
// have the same.
Attributes BornWith(const BioLevelFix& level, const RoleFix& role);

// MayCarry says whether a hero may take an arm along.
inline Refusal MayCarry(const ArmCommonFix& arm, int bioLevel) {
  return bioLevel < int(arm.Level) ? Refusal::ArmTooHeavy : Refusal::None;
}

// WholePoints returns an arm's ability: `percent` of the count in its row, rounded to whole points in the windows as in
// a fight.
inline float WholePoints(int count, int percent) {
  return std::round(float(count * percent) / 100);
}

// RaisedBy returns the attributes that an arm's ability raises. SrcAndHel raises two.
std::vector<HeroPROP> RaisedBy(ArmAbilityType ability);

// AbilitiesOf returns what an arm adds to its bearer. The ids are ArmAbilityType values. Arms of the lowest quality
// lack the second ability.
std::vector<PropNet> AbilitiesOf(const ArmCommonFix& row, const WeaponNet& arm);
void PutOn(Attributes& attributes, const std::vector<PropNet>& abilities);

// HealthLeft returns the health that radiation, in percent, leaves.
constexpr float HealthLeft(float health, int radiation) {
  return health * float(100 - radiation) / 100;
}

// InAFight returns the attributes as matches and stops use them. The ids are Prop_PVP values.
std::vector<PropNet> InAFight(const Attributes& attributes, int radiation);

}  // namespace game::rules
