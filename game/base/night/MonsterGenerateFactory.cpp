#include "game/base/night/MonsterGenerateFactory.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/base/night/MonsterUnit.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Defence.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr const char* kMonsterFolder = "Character/Monster/";
constexpr int kGeneratePoints = 6;
constexpr float kSizeOfBigOnes = 1.35f;

bool IsWaitingMonster(const Object& partOfLair) {
  return !partOfLair.name.ends_with("_n");
}

// ThinOut leaves only as many monsters at the lair as will come, because the player counts those who still wait.
void ThinOut(const Object& lair, int coming) {
  for (Object* child : lair.Children())
    if (IsWaitingMonster(*child) && --coming < 0) Destroy(child);
}

}  // namespace

void MonsterHideProcessCtrl::AddMonstersMember(Object* root) {
  HOOK(&MonsterHideProcessCtrl::AddMonstersMember, this, root);
  for (Object* child : root->Children()) {
    if (IsWaitingMonster(*child)) monsters.Add(child->name, child);
  }
}

void MonsterHideProcessCtrl::HideMonster() {
  HOOK(&MonsterHideProcessCtrl::HideMonster, this);
  if (monsters.Empty()) return;
  const auto [name, figure] = *monsters.begin();
  if (figure) figure->SetActive(false);
  monsters.Remove(name);
}

void MonsterHideProcessCtrl::HideCar() {
  HOOK(&MonsterHideProcessCtrl::HideCar, this);
  Destroy(&Owner());
}

void MonsterGenerateFactory::OnCreated() {
  path = SetMonsterPath("01");
  path_m = SetMonsterPath("04");
  path_b = SetMonsterPath("05");
  monsterCavePath = SetMonsterCavePath();
  SetGeneratePoint();
  monsterMaxCount = ConfigExtensions::Value<int>(Config::MonsterMaxCount);
  LoadDefenseModleMonsterFixData();
}

std::string MonsterGenerateFactory::SetMonsterPath(const std::string& kind) {
  HOOK(&MonsterGenerateFactory::SetMonsterPath, kind);
  return fmt::format("{}DiXiaRen{}", kMonsterFolder, kind);
}

std::string MonsterGenerateFactory::SetMonsterCavePath() {
  HOOK(&MonsterGenerateFactory::SetMonsterCavePath);
  return fmt::format("{}MonsterCave", kMonsterFolder);
}

void MonsterGenerateFactory::SetGeneratePoint() {
  HOOK(&MonsterGenerateFactory::SetGeneratePoint, this);
  generatePoint.clear();
  for (int i = 1; i <= kGeneratePoints && i < Owner().ChildCount(); ++i) generatePoint.push_back(&Owner().Child(i));
  if (generatePoint.empty()) generatePoint.push_back(&Owner());
}

void MonsterGenerateFactory::LoadDefenseModleMonsterFixData() {
  HOOK(&MonsterGenerateFactory::LoadDefenseModleMonsterFixData, this);
  sumTimer = float(ConfigExtensions::Value<int>(Config::NightStayingTime));
  const MonsterWavesFix* waves = night::Waves();
  if (!waves) return;
  monsterCount = waves->GroupNum;
  wavesCount = waves->WaveNum;
  wavesTimeInterval = float(waves->WaveSpace / 100);
  timeInterval = float(waves->GroupSpace) / 100;
}

void MonsterGenerateFactory::GenerateMonsterCtrl() {
  HOOK(&MonsterGenerateFactory::GenerateMonsterCtrl, this);
  UnitManager::Instance()->generateMonsterModelState = true;
  night::OpenTheField(true);
  if (const Object* cave = Resources::LoadGO(monsterCavePath)) {
    ThinOut(*cave, wavesCount * monsterCount);
    monsterHideCtrl = cave->Get<MonsterHideProcessCtrl>();
  }
  finishGenerateMonster = false;
  currentTime = 0;
  startGenerateMonster = true;
  Run(GenerateMonster(path_m, path_b));
}

Routine MonsterGenerateFactory::GenerateMonster(std::string firstKind, std::string secondKind) {
  using Form = Routine(std::string, std::string);
  HOOK_ROUTINE(script::overload<Form>(&MonsterGenerateFactory::GenerateMonster), this, firstKind, secondKind);
  while (currentWaveCount < wavesCount) {
    ++currentWaveCount;
    AudioController::Instance().SoundPlay("Sound/wave_start");
    AWAIT(EachWaveGenerate(firstKind, secondKind, currentWaveCount));
    AWAIT(Seconds(wavesTimeInterval));
  }
  finishGenerateMonster = true;
}

// A wave waits while there are too many monsters, and also ends only when there are few enough.
Routine MonsterGenerateFactory::EachWaveGenerate(std::string firstKind, std::string secondKind, int wave) {
  using Form = Routine(std::string, std::string, int);
  HOOK_ROUTINE(script::overload<Form>(&MonsterGenerateFactory::EachWaveGenerate), this, firstKind, secondKind, wave);
  for (int born = 0;; ++born) {
    while (!canGenerateMonster) AWAIT(NextFrame());
    if (born >= monsterCount) break;
    const bool second = ++currentBornMonsterCount % std::max(1, bornOtherMonsterNode) == 0;
    AWAIT(Seconds(timeInterval));
    if (monsterHideCtrl) monsterHideCtrl->HideMonster();
    Spawn(second ? secondKind : firstKind, *generatePoint[born % generatePoint.size()], wave, born + 1);
    AWAIT(NextFrame());
    JudgmentMaxMonsterNum();
  }
}

// The monster's name is its key in the registry. Without the second underscore, monster 11 of wave 1 and monster 1 of
// wave 11 would have the same name.
void MonsterGenerateFactory::Spawn(const std::string& kind, const Object& point, int wave, int number) {
  const Object* look = Resources::Load(kind);
  if (!look) return;
  Object& monster = Copy(*look, point.Position(), point.Rotation());
  monster.name = fmt::format("{}_{}_{}", look->name, wave, number);
  while (UnitManager::Instance()->monsterUnit.Contains(monster.name)) monster.name += '+';
  const MonsterWavesFix* night = night::Waves();
  if (night && rules::AreBig(*night)) monster.SetLocalScale(Vec3::One() * kSizeOfBigOnes);
  monster.Add<PathFollower>();
  monster.Add<MonsterUnit>();
}

void MonsterGenerateFactory::OnFrame() {
  if (!startGenerateMonster && !endGenerateMonsterModel) return;
  MonsterGenerateCountDown();
  JudgmentAllMonsterIsDistroy();
  JudgmentAllBuildingIsDistroy();
  JudgmentMaxMonsterNum();
  EndGenerateMonsterModel();
  DefenseDoorDestroyedJudgment();
  DefenseDoorDestroyedDispose();
}

void MonsterGenerateFactory::MonsterGenerateCountDown() {
  HOOK(&MonsterGenerateFactory::MonsterGenerateCountDown, this);
  if (startGenerateMonster) currentTime += Clock::Delta();
  if (currentTime > sumTimer) endGenerateMonsterModel = true;
}

void MonsterGenerateFactory::JudgmentAllMonsterIsDistroy() {
  HOOK(&MonsterGenerateFactory::JudgmentAllMonsterIsDistroy, this);
  if (!finishGenerateMonster || !UnitManager::Instance()->monsterUnit.Empty()) return;
  endGenerateMonsterModel = true;
  finishGenerateMonster = false;
}

void MonsterGenerateFactory::JudgmentAllBuildingIsDistroy() {
  HOOK(&MonsterGenerateFactory::JudgmentAllBuildingIsDistroy, this);
  for (const auto& [name, building] : UnitManager::Instance()->allBuildingUnit) {
    if (!building->HasFallen()) return;
  }
  endGenerateMonsterModel = true;
}

void MonsterGenerateFactory::JudgmentMaxMonsterNum() {
  HOOK(&MonsterGenerateFactory::JudgmentMaxMonsterNum, this);
  canGenerateMonster = int(UnitManager::Instance()->monsterUnit.Size()) < monsterMaxCount;
}

void MonsterGenerateFactory::EndGenerateMonsterModel() {
  HOOK(&MonsterGenerateFactory::EndGenerateMonsterModel, this);
  if (!endGenerateMonsterModel) return;
  UnitManager::Instance()->generateMonsterModelState = false;
  model::Player().endDefenceModule = true;
  DistoryAllMonsterCtrl();
  endGenerateMonsterModel = false;
}

void MonsterGenerateFactory::DefenseDoorDestroyedJudgment() {
  HOOK(&MonsterGenerateFactory::DefenseDoorDestroyedJudgment, this);
  defenseDoorDestroyed = defenseDoorDestroyed || !UnitManager::Instance()->Standing(BuildType::DefenseDoor);
}

void MonsterGenerateFactory::DefenseDoorDestroyedDispose() {
  HOOK(&MonsterGenerateFactory::DefenseDoorDestroyedDispose, this);
  if (!defenseDoorDestroyed || !std::exchange(firstEnterDoorDestroyedDispose, false)) return;
  monsterMaxCount = ConfigExtensions::Value<int>(Config::MonsterMaxCount);
}

void MonsterGenerateFactory::DistoryAllMonsterCtrl() {
  HOOK(&MonsterGenerateFactory::DistoryAllMonsterCtrl, this);
  startGenerateMonster = false;
  endGenerateMonsterModel = true;
  currentTime = 0;
  StopRoutines();
  DistoryAllMonster();
  if (monsterHideCtrl) monsterHideCtrl->HideCar();
}

// DistoryAllMonster looks for the monsters in the scene, because a monster that was made in this frame is not in the
// registry yet.
void MonsterGenerateFactory::DistoryAllMonster() {
  HOOK(&MonsterGenerateFactory::DistoryAllMonster, this);
  for (MonsterUnit* monster : World::Current().FindAllByType<MonsterUnit>()) monster->health = 0;
}

Routine MonsterGenerateFactory::GenerateMonster(std::string kind) {
  HOOK_ROUTINE(script::overload<Routine(std::string)>(&MonsterGenerateFactory::GenerateMonster), this, kind);
  while (currentWaveCount < wavesCount) {
    AWAIT(EachWaveGenerate(kind, ++currentWaveCount));
    AWAIT(Seconds(wavesTimeInterval));
  }
  finishGenerateMonster = true;
}

Routine MonsterGenerateFactory::EachWaveGenerate(std::string kind, int wave) {
  HOOK_ROUTINE(script::overload<Routine(std::string, int)>(&MonsterGenerateFactory::EachWaveGenerate), this, kind,
               wave);
  for (int number = 1; number <= monsterCount; ++number) {
    while (!canGenerateMonster) AWAIT(NextFrame());
    AWAIT(Seconds(timeInterval));
    Spawn(kind, Owner(), wave, number);
    AWAIT(NextFrame());
  }
}

Routine MonsterGenerateFactory::GenerateMonster(std::string kind, Object* place, int waves, float interval) {
  using Form = Routine(std::string, Object*, int, float);
  HOOK_ROUTINE(script::overload<Form>(&MonsterGenerateFactory::GenerateMonster), this, kind, place, waves, interval);
  AWAIT(GenerateMonsterAll(waves, kind, interval));
}

Object* MonsterGenerateFactory::GenerateMonster(std::string kind, Object* place) {
  HOOK(script::overload<Object*(std::string, Object*)>(&MonsterGenerateFactory::GenerateMonster), this, kind, place);
  const Object* look = Resources::Load(kind);
  return look && place ? &Copy(*look, place->Position(), place->Rotation()) : nullptr;
}

Routine MonsterGenerateFactory::GenerateMonsterAll(int waves, std::string kind, float interval) {
  HOOK_ROUTINE(&MonsterGenerateFactory::GenerateMonsterAll, this, waves, kind, interval);
  for (int wave = 1; wave <= waves; ++wave) {
    AWAIT(EachWaveMonsterAll(monsterCount, kind, wave));
    AWAIT(Seconds(interval));
  }
}

Routine MonsterGenerateFactory::EachWaveMonsterAll(int count, std::string kind, int wave) {
  HOOK_ROUTINE(&MonsterGenerateFactory::EachWaveMonsterAll, this, count, kind, wave);
  for (int number = 1; number <= count; ++number) {
    AWAIT(Seconds(timeInterval));
    Spawn(kind, Owner(), wave, number);
  }
}

Routine MonsterGenerateFactory::Task05() {
  HOOK_ROUTINE(&MonsterGenerateFactory::Task05, this);
  while (sum <= 5) {
    if (canGenerateMonster) Spawn(path, Owner(), 0, ++sum);
    AWAIT(Seconds(5));
  }
}

Object* MonsterGenerateFactory::LoadShowUI(const std::string& templatePath, float delay, Object* parent) {
  HOOK(&MonsterGenerateFactory::LoadShowUI, templatePath, delay, parent);
  Object* shown = CopyTemplate(templatePath, parent);
  Destroy(shown, delay);
  return shown;
}

TYPES(MonsterKind, MonsterGenerateFactory, MonsterHideProcessCtrl);
LIVE_FIELDS(MonsterHideProcessCtrl, monsters);
LIVE_FIELDS(MonsterGenerateFactory, firstEnterDoorDestroyedDispose);

}  // namespace game
