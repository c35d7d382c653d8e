#include "game/tutorial/TeachCommands.h"

#include "game/battle/LocalMatch.h"
#include "game/core/GlobalConfig.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/Configs.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr int kSupermarketMission = 7002;
constexpr int kFirstHeroOfLessons = 1001, kHeroesOfLessons = 4;
constexpr float kHurt = 0.5f;

struct LessonProp {
  Prop_PVP prop{};
  float TeachPVERoleData::*value = nullptr;
};
constexpr LessonProp kLessonProps[] = {{Prop_PVP::HP, &TeachPVERoleData::HP},
                                       {Prop_PVP::ATTACK, &TeachPVERoleData::ATTACK},
                                       {Prop_PVP::DEFENCE, &TeachPVERoleData::DEFENCE},
                                       {Prop_PVP::ENERGY, &TeachPVERoleData::ENERGY},
                                       {Prop_PVP::ENERGY_RECOVER, &TeachPVERoleData::ENERGY_RECOVER},
                                       {Prop_PVP::MOVE_SPEED, &TeachPVERoleData::MOVE_SPEED},
                                       {Prop_PVP::ATTACK_SPPED, &TeachPVERoleData::ATTACK_SPPED},
                                       {Prop_PVP::CRITICAL, &TeachPVERoleData::CRITICAL},
                                       {Prop_PVP::TREAT, &TeachPVERoleData::TREAT},
                                       {Prop_PVP::EXPLORE, &TeachPVERoleData::EXPLORE},
                                       {Prop_PVP::ENERGY_MULTIPLE, &TeachPVERoleData::ENERGY_MULTIPLE},
                                       {Prop_PVP::LOAD, &TeachPVERoleData::LOAD},
                                       {Prop_PVP::RADIATION, &TeachPVERoleData::RADIATION},
                                       {Prop_PVP::RADIATION_DEFENCE, &TeachPVERoleData::RADIATION_DEFENCE}};

std::shared_ptr<RelayRoleNet> AddRole(const std::string& name, int heroId, RoleControl control,
                                      const TeachPVERoleData& values) {
  RelayInfo& match = model::Relay();
  const int slot = int(match.roleNets.size());
  auto role = std::make_shared<RelayRoleNet>();
  role->posIndex = role->index = slot;
  role->actorNr = slot + 1;
  role->NickName = name;
  role->RoleId = heroId;
  std::vector<PropNet> props;
  for (const LessonProp& each : kLessonProps) props.push_back({int(each.prop), values.*each.value});
  props.push_back({int(Prop_PVP::HURT), kHurt});
  role->InitAttribute(props, control);
  match.roleNets.push_back(role);
  return role;
}

// ValuesOf returns the usual values if the role has no asset of its own.
TeachPVERoleData ValuesOf(const std::string& asset) {
  const auto values = Configs::Manager().GetData<TeachPVERoleData>(asset);
  return values ? *values : TeachPVERoleData();
}

// PrepareLessonMatch prepares a match for the player's hero, whom the mission board has noted in Teach_PveModel. It
// returns null without that model.
std::shared_ptr<RelayRoleNet> PrepareLessonMatch(int participants, TeachPVERoleData& values) {
  const auto* lesson = Face::facade().RetrieveModel<Teach_PveModel>();
  if (!lesson) return nullptr;
  PrepareLocalMatch(participants);
  RelayInfo& match = model::Relay();
  match.actorNr = 1;
  match.elapsedTime = 0;
  values = ValuesOf(fmt::format("Role_{}_Data", lesson->selectRoleId));
  return AddRole(model::Player().nickName, lesson->selectRoleId, RoleControl::Manual, values);
}

}  // namespace

void PVE_Teach_Start::Execute(INotice& notice) {
  HOOK(&PVE_Teach_Start::Execute, this, notice);
  TeachPVERoleData values;
  const std::shared_ptr<RelayRoleNet> hero = PrepareLessonMatch(1, values);
  if (!hero) return;
  model::Relay().surplusTime = GlobalConfig::Current().TeachPVE_Tns;
  model::Relay().currBatteryNum = GlobalConfig::Current().BatteryNum_PVE;
  hero->InitEquip({});
  hero->InitEmblemList({});
}

void PVE_SMK_Start::Execute(INotice& notice) {
  HOOK(&PVE_SMK_Start::Execute, this, notice);
  TeachPVERoleData values;
  const std::shared_ptr<RelayRoleNet> hero = PrepareLessonMatch(2, values);
  if (!hero) return;
  RelayInfo& match = model::Relay();
  const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(kSupermarketMission);
  match.surplusTime = match.limitedTime = mission ? mission->CastTime : GlobalConfig::Current().TeachPVE_Tns;
  match.currBatteryNum = GlobalConfig::Current().BatteryNum;
  hero->InitEquip_Teach(values.WeaponId);
  hero->InitEmblemList({});

  const TeachPVERoleData robot = ValuesOf("Rlole_Ai_Data");
  const int anyHero = kFirstHeroOfLessons + Random::Range(0, kHeroesOfLessons);
  const std::shared_ptr<RelayRoleNet> rival = AddRole("Robot1", anyHero, RoleControl::Robot, robot);
  rival->InitEquipAI_Teach(robot.WeaponId);
  rival->InitEmblemList({});
}

void PVE_Teach_Finish::Execute(INotice& notice) {
  HOOK(&PVE_Teach_Finish::Execute, this, notice);
  if (GameScene* scene = GameScene::scene()) scene->ToScene(GameSceneID::Main_Motel);
}

TYPES(Teach_PveModel, TeachPVERoleData);

}  // namespace game
