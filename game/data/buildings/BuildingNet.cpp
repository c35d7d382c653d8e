#include "game/data/buildings/BuildingNet.h"

#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

// ForemostJobOf returns the job to show for a hero: the running one, or else a paused one. A hero who has paused a job
// may have taken up another.
std::shared_ptr<BuildingProcessNet> ForemostJobOf(const std::string& heroGUID) {
  std::shared_ptr<BuildingProcessNet> foremost;
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    for (const auto& [id, job] : building->progressDict) {
      if (std::ranges::count(job->heroIdList, heroGUID) == 0) continue;
      if (job->status == BuildingProcessNet::kRunning) return job;
      if (job->status == BuildingProcessNet::kPaused) foremost = job;
    }
  }
  return foremost;
}

// Scripts get the client's own fields through these functions, because FIELDS lists only what the server sends.
Dictionary<int, std::shared_ptr<BuildingProcessNet>> GetProgressDict(const BuildingNet& building) {
  return building.progressDict;
}

bool GetInTaskWork(const BuildingNet& building) {
  return building.inTaskWork;
}

const bool kBuildingNetExposed = script::Expose<&GetProgressDict, &GetInTaskWork>("BuildingNet");

}  // namespace

IBuildingFigure* BuildingNet::BuildGO() const {
  HOOK_AS("BuildingNet.get_BuildGO", &BuildingNet::BuildGO, this);
  const auto scene = static_cast<GameSceneID>(LevelScene::id());
  return scene == GameSceneID::Main_Motel || IDExtensions::IsTeachMainBuild(scene) ? buildGO.Get() : nullptr;
}

void BuildingNet::TakePlaceOf(const BuildingNet& moved) {
  posX = moved.posX;
  posZ = moved.posZ;
  orientation = moved.orientation;
}

const BuildingLvFix* BuildingNet::Level() const {
  return GameData::Static().StaticFix<BuildingLvFix>(buildingLvID);
}

int BuildingNet::MaxHP() const {
  HOOK_AS("BuildingNet.get_MaxHP", &BuildingNet::MaxHP, this);
  const BuildingLvFix* level = Level();
  return level ? level->HP : 0;
}

bool BuildingNet::IsSound() const {
  HOOK(&BuildingNet::IsSound, this);
  return Level() && rules::IsSound(curHp, *Level());
}

int BuildingNet::CurrHpPercent() const {
  HOOK_AS("BuildingNet.get_currHpPercent", &BuildingNet::CurrHpPercent, this);
  int full = MaxHP();
  return full > 0 ? static_cast<int>(static_cast<float>(curHp) / static_cast<float>(full) * 100) : 0;
}

int BuildingNet::BuildingLv() const {
  HOOK_AS("BuildingNet.get_buildingLv", &BuildingNet::BuildingLv, this);
  const BuildingLvFix* level = Level();
  return level ? level->BuildingLv : 0;
}

int BuildingNet::BuuildingPoint() const {
  HOOK_AS("BuildingNet.get_BuuildingPoint", &BuildingNet::BuuildingPoint, this);
  const BuildingLvFix* level = Level();
  return level ? level->BuildingPoint(GameData::Static().AllStaticFix<BuildingLvFix>()) : 0;
}

int BuildingNet::AgentState() const {
  HOOK_AS("BuildingNet.get_AgentState", &BuildingNet::AgentState, this);
  return progressDict.Empty() ? 0 : progressDict.begin()->second->status;
}

BuildingProcessNet* BuildingNet::FindProgress(int processID) const {
  const auto* job = progressDict.Find(processID);
  return job ? job->get() : nullptr;
}

void BuildingNet::UpdateProgress(const BuildingProcessNet& job) {
  HOOK(&BuildingNet::UpdateProgress, this, job);
  auto stored = std::make_shared<BuildingProcessNet>(job);
  progressDict.Set(stored->processID, stored);
  for (const std::string& guid : stored->heroIdList) {
    HeroAttribute* hero = model::Heroes().FindByGUID(guid);
    if (!hero) continue;
    const auto other = stored->status == BuildingProcessNet::kPaused ? ForemostJobOf(guid) : nullptr;
    hero->UpdateProcess(other && other->status == BuildingProcessNet::kRunning ? other : stored);
  }
}

void BuildingNet::RemoveProgress(int processID) {
  HOOK(&BuildingNet::RemoveProgress, this, processID);
  const BuildingProcessNet* job = FindProgress(processID);
  if (!job) return;
  const std::vector<std::string> crew = job->heroIdList;
  progressDict.Remove(processID);
  for (const std::string& guid : crew) {
    HeroAttribute* hero = model::Heroes().FindByGUID(guid);
    if (!hero) continue;
    hero->RemoveProgress();
    if (const auto other = ForemostJobOf(guid)) hero->UpdateProcess(other);
  }
}

void BuildingNet::RemoveAll() {
  HOOK(&BuildingNet::RemoveAll, this);
  progressDict.Clear();
}

struct LevelTable {
  static const Table<BuildingLvFix>& get_buildingLvFix(const BuildingNet&) {
    return GameData::Static().AllStaticFix<BuildingLvFix>();
  }
};
const bool kLevelTableExposed = script::Expose<&LevelTable::get_buildingLvFix>("BuildingNet");
TYPES(BuildingNet, RepairBuildNet);
LIVE_FIELDS(BuildingNet, buildGO, progressDict, inTaskWork);

}  // namespace game
