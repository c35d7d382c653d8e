// What a hero is worth in a fight. The windows show his attributes in points, a hundred being the common measure of
// most; a fight counts in shares, metres and seconds.
#pragma once

#include <cmath>

#include "game/data/depot/ArmRecords.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"

namespace game::rules {

// By HeroPROP.
using Attributes = std::vector<PropNet>;

float PointsIn(const Attributes& attributes, HeroPROP attribute);
void Raise(Attributes& attributes, HeroPROP attribute, float points);

// What his level and his own gifts make of a hero who has learnt nothing yet. Robots are made of it too.
Attributes BornWith(const BioLevelFix& level, const RoleFix& role);

// Whether a hero may take an arm along.
inline Refusal MayCarry(const ArmCommonFix& arm, int bioLevel) {
  return bioLevel < int(arm.Level) ? Refusal::ArmTooHeavy : Refusal::None;
}

// An arm has so many percent of what its row says. That makes whole points, in the windows as in a fight.
inline float WholePoints(int count, int percent) {
  return std::round(float(count * percent) / 100);
}

// What an arm's ability raises. Searching and healing are one ability, and two attributes.
std::vector<HeroPROP> RaisedBy(ArmAbilityType ability);

// What the arm adds to its bearer, by ArmAbilityType. Only the better qualities bring out the second ability.
std::vector<PropNet> AbilitiesOf(const ArmCommonFix& row, const WeaponNet& arm);
void PutOn(Attributes& attributes, const std::vector<PropNet>& abilities);

// Radiation is in percent of the health.
constexpr float HealthLeft(float health, int radiation) {
  return health * float(100 - radiation) / 100;
}

// As matches and stops take them, by Prop_PVP.
std::vector<PropNet> InAFight(const Attributes& attributes, int radiation);

}  // namespace game::rules
