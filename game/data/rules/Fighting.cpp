#include "game/data/rules/Fighting.h"

#include <algorithm>

namespace game::rules {
namespace {

constexpr float kCommonMeasure = 100;
constexpr float kMetresPerSecond = 3.5f;    // at the common measure
constexpr float kIrradiationPerSecond = 8;  // without any resistance
// kFlinch is the hurt value that all heroes have. A match uses it as the seconds that a hit costs, a stop as the speed
// of recovery. This value suits both.
constexpr float kFlinch = 0.6f;

// In ShareOf each point is worth a little less than the one before, so that no hero becomes invulnerable.
float ShareOf(float points) {
  return points / (kCommonMeasure + points);
}

// Gifted applies a hero's gift to a level's value. A gift of `common` points leaves the value as it is; for building
// work that is 100.
int Gifted(int value, int points, int common = 10) {
  return (value * points + common / 2) / common;
}

}  // namespace

float PointsIn(const Attributes& attributes, HeroPROP attribute) {
  const auto found = std::ranges::find(attributes, int(attribute), &PropNet::id);
  return found == attributes.end() ? 0 : found->val;
}

void Raise(Attributes& attributes, HeroPROP attribute, float points) {
  const auto known = std::ranges::find(attributes, int(attribute), &PropNet::id);
  known == attributes.end() ? attributes.push_back({int(attribute), points}) : void(known->val += points);
}

Attributes BornWith(const BioLevelFix& level, const RoleFix& role) {
  const std::pair<HeroPROP, float> attributes[] = {
      {HeroPROP::HP, Gifted(level.Vit, role.physiquePoint)},
      {HeroPROP::ENERGY, Gifted(level.Pow, role.staminaPoint)},
      {HeroPROP::MOVE_SPEED, level.Spd + 3 * (role.speedPoint - 10)},  // a third more would outrun everything
      {HeroPROP::ATTACK, Gifted(level.Atk, role.powerPonint)},
      {HeroPROP::ATTACK_SPPED, level.Satk},
      {HeroPROP::CRITICAL, Gifted(level.Crt, role.fightArtPoint)},
      {HeroPROP::DEFENCE, Gifted(level.Def, role.defineAbilityPoint)},
      {HeroPROP::EXPLORE, Gifted(level.Srch, role.searchAbilityPoint)},
      {HeroPROP::TREAT, Gifted(level.Heal, role.healAtrPoint)},
      {HeroPROP::WORK, Gifted(level.Wrk, role.makeAbilityPoint)},
      {HeroPROP::ENERGY_RECOVER, level.PowerRecover},
      {HeroPROP::ENERGY_MULTIPLE, level.PowerConsume},
      {HeroPROP::WATER_CONSUME, level.WaterConsume},
      {HeroPROP::FOOD_CONSUME, level.FoodConsume},
      {HeroPROP::RADIATION_DEFENCE, level.RadioationResist},
      {HeroPROP::LOAD, role.maxWeight},
      {HeroPROP::WORK_VAL, Gifted(level.Wrk, role.buildPoint, 100)},
  };
  Attributes records;
  for (const auto& [id, points] : attributes) records.push_back({int(id), points});
  return records;
}

std::vector<HeroPROP> RaisedBy(ArmAbilityType ability) {
  using enum ArmAbilityType;
  constexpr std::pair<ArmAbilityType, HeroPROP> kRaises[] = {
      {AtkDmg, HeroPROP::ATTACK},     {AtkSpd, HeroPROP::ATTACK_SPPED}, {MovSpd, HeroPROP::MOVE_SPEED},
      {VitMax, HeroPROP::ENERGY},     {Def, HeroPROP::DEFENCE},         {HpMax, HeroPROP::HP},
      {SrcAndHel, HeroPROP::EXPLORE}, {SrcAndHel, HeroPROP::TREAT},     {Ctritical, HeroPROP::CRITICAL}};
  std::vector<HeroPROP> raised;
  for (const auto& [by, attribute] : kRaises)
    if (by == ability) raised.push_back(attribute);
  return raised;
}

std::vector<PropNet> AbilitiesOf(const ArmCommonFix& row, const WeaponNet& arm) {
  std::vector<PropNet> abilities{{int(row.AbilityType1), WholePoints(row.AbilityCount1, arm.value1Percent)}};
  if (ArmRareType(arm.quality) != ArmRareType::White)
    abilities.push_back({int(row.AbilityType2), WholePoints(row.AbilityCount2, arm.value2Percent)});
  return abilities;
}

void PutOn(Attributes& attributes, const std::vector<PropNet>& abilities) {
  for (const PropNet& ability : abilities)
    for (HeroPROP raised : RaisedBy(ArmAbilityType(ability.id))) Raise(attributes, raised, ability.val);
}

std::vector<PropNet> InAFight(const Attributes& attributes, int radiation) {
  const auto points = [&](HeroPROP attribute) { return PointsIn(attributes, attribute); };
  const auto measured = [&](HeroPROP attribute) { return points(attribute) / kCommonMeasure; };
  constexpr int kHurt = 16;  // no attribute of heroes, so it is not in HeroPROP
  return {{int(HeroPROP::HP), points(HeroPROP::HP)},
          {int(HeroPROP::ENERGY), points(HeroPROP::ENERGY)},
          {int(HeroPROP::MOVE_SPEED), measured(HeroPROP::MOVE_SPEED) * kMetresPerSecond},
          {int(HeroPROP::ATTACK), points(HeroPROP::ATTACK)},
          {int(HeroPROP::ATTACK_SPPED), measured(HeroPROP::ATTACK_SPPED)},
          {int(HeroPROP::CRITICAL), ShareOf(points(HeroPROP::CRITICAL))},
          {int(HeroPROP::DEFENCE), ShareOf(points(HeroPROP::DEFENCE))},
          {int(HeroPROP::EXPLORE), measured(HeroPROP::EXPLORE)},
          {int(HeroPROP::TREAT), measured(HeroPROP::TREAT)},
          {int(HeroPROP::ENERGY_RECOVER), points(HeroPROP::ENERGY_RECOVER)},
          {int(HeroPROP::ENERGY_MULTIPLE), points(HeroPROP::ENERGY_MULTIPLE) / 10},
          {int(HeroPROP::RADIATION_DEFENCE), kIrradiationPerSecond * (1 - points(HeroPROP::RADIATION_DEFENCE))},
          {kHurt, kFlinch},
          {int(HeroPROP::LOAD), points(HeroPROP::LOAD)},
          {int(HeroPROP::RADIATION), float(radiation)}};
}

}  // namespace game::rules
