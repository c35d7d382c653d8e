#include "game/data/heroes/HerosInfo.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

bool IsBusy(NpcAiState state) {
  return (state >= NpcAiState::WorkBuild && state <= NpcAiState::GoMarch) || IsOut(state);
}

// TakeRadiation copies the radiation into the attributes, because the server sends it apart from them.
void TakeRadiation(const JsonObject& data, HeroAttribute& hero) {
  if (data.Take("propRadiation", hero.currRadiation))
    hero.heroAttributePoint.Set(HeroPROP::RADIATION, float(hero.currRadiation));
}

}  // namespace

HerosInfo::HerosInfo() {
  HOOK_NEW();
  InitHeroData();
}

void HerosInfo::InitHeroData() {
  HOOK(&HerosInfo::InitHeroData, this);
  for (const auto& [id, role] : GameData::Static().AllStaticFix<RoleFix>()) {
    auto hero = std::make_shared<HeroAttribute>();
    hero->heroId = role->roleID;
    hero->currGrid = {role->defaultPosX, role->defaultPosZ};
    // The table has hundredths of a metre per second. Only whole metres are taken.
    hero->walkSpeed = static_cast<float>(role->buildWalkSpeed / 100);
    hero->runSpeed = static_cast<float>(role->buildRunSpeed / 100);
    allHeroNet.Add(id, std::move(hero));
  }
}

HeroAttribute* HerosInfo::Find(int heroId) const {
  const auto* hero = allHeroNet.Find(heroId);
  return hero ? hero->get() : nullptr;
}

HeroAttribute* HerosInfo::FindByGUID(const std::string& guid) const {
  return Find(GetHeroIdFromGUID(guid));
}

int HerosInfo::GetHeroIdFromGUID(const std::string& guid) const {
  HOOK(&HerosInfo::GetHeroIdFromGUID, this, guid);
  for (const auto& [id, hero] : allHeroNet)
    if (hero->IsRecruited() && hero->heroGUID == guid) return id;
  return 0;
}

// FreeHeroes is the list that GetFreeHeros has returned last, which scripts may keep.
struct FreeHeroes {
  std::vector<int> ids;

  static std::vector<int>& get_freeHeroList(const HerosInfo&) { return PerWorld<FreeHeroes>().ids; }
};
const bool kFreeHeroesExposed = script::Expose<&FreeHeroes::get_freeHeroList>("HerosInfo");

std::vector<int> HerosInfo::GetFreeHeros() const {
  HOOK(&HerosInfo::GetFreeHeros, this);
  std::vector<int>& free = PerWorld<FreeHeroes>().ids;
  free.clear();
  for (const auto& [id, hero] : allHeroNet)
    if (hero->IsRecruited() && !IsBusy(hero->currNpcState) && !heroes::IsEngaged(id)) free.push_back(id);
  return free;
}

int HerosInfo::GetUnlockRoleCount() const {
  HOOK(&HerosInfo::GetUnlockRoleCount, this);
  int count = 0;
  for (const auto& [id, hero] : allHeroNet) count += hero->heroLockState == HeroLockState::Unlock;
  return count;
}

bool HerosInfo::HasRoleOutingTask() const {
  HOOK(&HerosInfo::HasRoleOutingTask, this);
  for (const auto& [id, hero] : allHeroNet)
    if (hero->IsRecruited() && IsOut(hero->currNpcState)) return true;
  return false;
}

int HerosInfo::GetHeroEmblemLv(int heroId, EmblemType type) const {
  HOOK(&HerosInfo::GetHeroEmblemLv, this, heroId, type);
  const EmblemFix* emblem = GetHeroEmblem(heroId, type);
  return emblem ? static_cast<int>(emblem->EmblemLevel) : 0;
}

const EmblemFix* HerosInfo::GetHeroEmblem(int heroId, EmblemType type) const {
  HOOK(&HerosInfo::GetHeroEmblem, this, heroId, type);
  const auto* emblems = model::Emblems().emblemDic.Find(heroId);
  const int* emblemId = emblems && type != EmblemType::None ? emblems->Find(type) : nullptr;
  return emblemId ? GameData::Static().StaticFix<EmblemFix>(*emblemId) : nullptr;
}

void HerosInfo::StopNpcWork(int heroId) {
  HOOK(&HerosInfo::StopNpcWork, this, heroId);
  if (HeroAttribute* hero = Find(heroId)) hero->currNpcState = NpcAiState::Think;
}

void HerosInfo::SetHeroState(const NpcMsgBase& order) {
  HOOK(&HerosInfo::SetHeroState, this, order);
  HeroAttribute* hero = Find(order.id);
  if (!hero) return;
  hero->currNpcState = order.targetState;
  hero->currPos = order.pos;
  hero->currLookPos = order.lookAtPos;
  hero->currUsePos = order.usePos;
  hero->currUseLookPos = order.useLookPos;
}

void HerosInfo::Analysis_Heros(const JsonObject& reply) {
  HOOK(&HerosInfo::Analysis_Heros, this, reply);
  if (reply.Has("heros")) Apply(reply.Objects("heros"));
  if (auto hero = reply.Object("hero")) Apply({*hero});
}

void HerosInfo::Apply(const std::vector<JsonObject>& heroes) {
  for (const JsonObject& data : heroes) UpdateHeroData(data.As<HeroNet>(), data);
  E_UpdateEmblemData.Raise();
  E_UpdateRoleData.Raise();
}

void HerosInfo::Analysis_Hero(const JsonObject& reply) {
  HOOK(&HerosInfo::Analysis_Hero, this, reply);
  auto data = reply.Object("hero");
  if (!data) return;
  HeroAttribute* hero = nullptr;
  if (auto id = data->Find<int>("heroID"))
    hero = Find(*id);
  else if (auto guid = data->Find<std::string>("heroGUID"))
    hero = FindByGUID(*guid);
  if (!hero) return;
  data->Take("propContribution", hero->currPropContribution);
  TakeRadiation(*data, *hero);
}

void HerosInfo::UpdateHeroData(const HeroNet& record, const JsonObject& data) {
  HOOK(&HerosInfo::UpdateHeroData, this, record, data);
  HeroAttribute* hero = record.heroID != 0 ? Find(record.heroID) : FindByGUID(record.heroGUID);
  if (!hero) return;
  hero->heroLockState = HeroLockState::Unlock;
  if (!record.heroGUID.empty()) hero->heroGUID = record.heroGUID;
  if (data.Take("level", hero->bioLevel))
    MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, hero->heroId, TaskType::None);
  for (const char* key : {"badage0", "badage1", "badage2"})
    if (auto badge = data.Find<int>(key)) hero->currNpcEquibBadage.push_back(*badge);
  TakeRadiation(data, *hero);
  data.Take("propContribution", hero->currPropContribution);
  data.Take("propContributionBuild", hero->currPropContributionBuild);
  data.Take("treated", hero->currTreatedCount);
  if (record.posX != 0 || record.posZ != 0) hero->currGrid = {record.posX, record.posZ};
  UpdateHeroProp(hero->heroId, record.props);
}

void HerosInfo::UpdateHeroProp(int heroId, const std::vector<PropNet>& props) {
  HOOK(&HerosInfo::UpdateHeroProp, this, heroId, props);
  HeroAttribute* hero = Find(heroId);
  if (!hero) return;
  for (const PropNet& prop : props) hero->heroAttributePoint.Set(static_cast<HeroPROP>(prop.id), prop.val);
}

void HerosInfo::UpdateAccumulated(const HeroActivityNet& activity) {
  HOOK(&HerosInfo::UpdateAccumulated, this, activity);
  if (HeroAttribute* hero = FindByGUID(activity.heroGUID))
    hero->UpdateActivityCout(static_cast<ActivityType>(activity.activityType), activity.accumulated);
}

void HerosInfo::UpdatAccumulatedBuildEnhanceLimite(const HeroActivityNet& activity) {
  HOOK(&HerosInfo::UpdatAccumulatedBuildEnhanceLimite, this, activity);
  tempheroID = ParseInt(activity.heroGUID).value_or(0);
}

TYPES(HerosInfo);

}  // namespace game
