/*
 * Builds a match record for one player and a number of robots from fixed sample values.
 * PrepareSampleMatch first has PrepareLocalMatch initialise the shared record, then appends one
 * role for each slot and sets the clocks last. The roles and clocks must come after that call,
 * since Initialize works on the same record.
 */
#include "game/battle/LocalMatch.h"

#include "engine/core/Format.h"
#include "game/core/GlobalConfig.h"
#include "game/data/rules/Matches.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"

namespace game {
namespace {

constexpr int kFirstHero = 1001, kHeroCount = 4;
constexpr int kRobotWeapon = 1005;
constexpr int kUsualFuelTime = 420;

// Robots have the player's attack but a hundredth of the health: 300 against 30000.
struct SampleValue {
  Prop_PVP prop;
  float player, robot;
};
constexpr SampleValue kSampleValues[] = {
    {Prop_PVP::HP, 30000, 300},
    {Prop_PVP::ATTACK, 60, 60},
    {Prop_PVP::DEFENCE, 0.95f, 0.15f},
    {Prop_PVP::ENERGY, 1500, 15000},
    {Prop_PVP::ENERGY_RECOVER, 3000, 3000},
    {Prop_PVP::MOVE_SPEED, 9, 3},
    {Prop_PVP::ATTACK_SPPED, 1.2f, 1.2f},
    {Prop_PVP::CRITICAL, 0.18f, 0.18f},
    {Prop_PVP::TREAT, 1, 1},
    {Prop_PVP::EXPLORE, 1, 1},
    {Prop_PVP::ENERGY_MULTIPLE, 1, 1},
    {Prop_PVP::LOAD, 150000, 150000},
    {Prop_PVP::RADIATION, 0, 0},
    {Prop_PVP::RADIATION_DEFENCE, 0.1f, 1},
    {Prop_PVP::HURT, 0.5f, 0.5f},
};

// A place not named here gets 1, which is the player alone without a robot.
int SampleRolesOf(GameSceneID place) {
  using enum GameSceneID;
  if (place == PVP_Plumbum_Pak) return 2;
  if (place == PVP_Pharos_Wsl) return 16;
  return place == PVP_Pharos_Tns || place == PVP_Fuel_Hsp || place == PVP_Fuel_Gbg || place == PVP_Fuel_Smk ? 4 : 1;
}

// Slot 0 is the player, with actor number 1. Higher slots are robots, numbered from kRobotActors +
// 1 upwards.
std::shared_ptr<RelayRoleNet> SampleRole(int slot) {
  const bool robot = slot > 0;
  auto role = std::make_shared<RelayRoleNet>();
  role->posIndex = role->index = slot;
  role->actorNr = robot ? kRobotActors + slot : 1;
  role->NickName = robot ? Format("SampleAI{0}{1}", slot, kRobotActors) : "Sample";
  role->RoleId = kFirstHero + Random::Range(0, kHeroCount);

  std::vector<PropNet> props;
  for (const SampleValue& each : kSampleValues) props.push_back({int(each.prop), robot ? each.robot : each.player});
  role->InitAttribute(props, robot ? RoleControl::Robot : RoleControl::Manual);
  if (robot)
    role->InitEquipAI({{.weaponID = kRobotWeapon,
                        .weaponType = int(ArmWeaponType::Weapon),
                        .quality = int(ArmRareType::Blue),
                        .leftTime = 2}});
  else
    role->InitEquip({});
  return role;
}

// A fuel place whose mission has no row gets 420, and a place that fits none of the cases gets 0.
int MatchSeconds(GameSceneID place) {
  const GlobalConfig& config = GlobalConfig::Current();
  if (place == GameSceneID::PVP_Pharos_Wsl) return config.GameTime;
  if (place == GameSceneID::PVP_Pharos_Tns) return config.FourGameTime;
  if (place == GameSceneID::PVP_Pharos_Sgl) return config.SingleGameTime;
  if (!IDExtensions::IsFuelPVP(place)) return 0;
  const MarchMissionFix* mission = StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(place));
  return mission ? mission->CastTime : kUsualFuelTime;
}

}  // namespace

void SetMatchClocks(RelayInfo& match, GameSceneID place) {
  match.elapsedTime = 0;
  match.limitedTime = match.surplusTime = MatchSeconds(place);
  match.currBatteryNum = GlobalConfig::Current().BatteryNum;
}

void PrepareSampleMatch(GameSceneID place, int roles) {
  // Negative counts fall back to the sample's size too.
  if (roles < 1) roles = SampleRolesOf(place);
  PrepareLocalMatch(roles);
  RelayInfo& match = model::Relay();
  // This must equal the actor number that SampleRole gives to slot 0, or the record would not
  // point at the player's own role.
  match.actorNr = 1;
  for (int slot = 0; slot < roles; ++slot) match.roleNets.push_back(SampleRole(slot));
  SetMatchClocks(match, place);
}

}  // namespace game
