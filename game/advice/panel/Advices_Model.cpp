#include "game/advice/panel/Advices_Model.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/work/BuildingCheck.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

template <class Map, class T>
bool HasValue(const Map& map, const T& wanted) {
  for (const auto& [key, value] : map)
    if (value == wanted) return true;
  return false;
}

template <class List, class T>
bool Has(const List& list, const T& value) {
  return std::ranges::count(list, value) > 0;
}

void Move(AdvicesRole role, std::vector<AdvicesRole>& from, std::vector<AdvicesRole>& to) {
  if (!Has(from, role) || Has(to, role)) return;
  std::erase(from, role);
  to.push_back(role);
}

constexpr int kFeedTheDog = 4001, kImproveSomething = 1019;

// The advice that sends a hero to a building which takes one hero at a time, and each hero only once or twice a day.
constexpr struct {
  int id;
  BuildType building;
  ActivityType ration;
} kCareAdvice[] = {{5001, BuildType::Training, ActivityType::Train},
                   {5002, BuildType::Desk, ActivityType::Read},
                   {1007, BuildType::TreatMent, ActivityType::Treat}};

bool HasRoomAt(BuildType type) {
  return std::ranges::any_of(model::Buildings().GetFinishBuildingsWithType(type), [](const auto& building) {
    return !building->inTaskWork && building->progressDict.Empty();
  });
}

bool IsIdle(const BuildingNet& building) {
  return BuildingCheck::Instance().IsIdleCheck(building) == 0;
}

// HasItsWorkplace is false if the advice asks for a building in its normal state, but a hero is on the way to the only
// one, or works there.
bool HasItsWorkplace(int id) {
  const AdviceFix* advice = Advices_Model::Row(id);
  return !advice || std::ranges::all_of(advice->adviceList, [](const auto& condition) {
    const auto* place = dynamic_cast<const BuildStateCheckWorkAdviceData*>(condition.get());
    if (!place || place->buildState != BuildState::Normal) return true;
    return std::ranges::any_of(model::Buildings().GetBuildingsWithType(place->buildType), [](const auto& building) {
      return building->State() == BuildState::Normal && IsIdle(*building);
    });
  });
}

// IsPossibleNow covers what the table has no conditions for: the day's rations, and buildings that stay in their normal
// state while a hero uses them.
bool IsPossibleNow(int id, int heroId) {
  if (id == kFeedTheDog) return !model::Missions().isFed;
  if (id == kImproveSomething) {
    const BuildingNet* building = BuildAdviceService::BuildingToRaise();
    return building && IsIdle(*building);
  }
  if (!HasItsWorkplace(id)) return false;
  const auto* care = std::ranges::find(kCareAdvice, id, [](const auto& advice) { return advice.id; });
  if (care == std::end(kCareAdvice)) return true;
  const HeroAttribute* hero = model::Heroes().Find(heroId);
  return HasRoomAt(care->building) && (!hero || hero->GetActivityCout(care->ration) > 0);
}

// HeroAdvice names the hero whom an advice sends to a building, so that the building's own windows offer that hero.
class HeroAdvice final : public IHeroAdvice {
 public:
  int AdvisedHero(BuildType building) const override {
    const auto* model = Face::facade().RetrieveModel<Advices_Model>();
    const auto* care = std::ranges::find(kCareAdvice, building, [](const auto& advice) { return advice.building; });
    if (!model || care == std::end(kCareAdvice)) return 0;
    for (const auto& [role, id] : model->roleAdvices)
      if (id == care->id && role != AdvicesRole::OldMan) return int(role);
    return 0;
  }
};

PROVIDES(IHeroAdvice, &PerWorld<HeroAdvice>());

}  // namespace

Advices_Model::RowsById Advices_Model::ByPriority() {
  std::vector<std::shared_ptr<AdviceFix>> rows = StaticData::Current().GetAdiveFix().Values();
  std::ranges::stable_sort(rows, {}, &AdviceFix::priority);
  RowsById sorted;
  for (const auto& row : rows) sorted.Add(row->id, row);
  return sorted;
}

const AdviceFix* Advices_Model::Row(int id) {
  const auto* row = StaticData::Current().GetAdiveFix().Find(id);
  return row ? row->get() : nullptr;
}

void Advices_Model::OnRegister() {
  HOOK_OVER(&Advices_Model::OnRegister, UIModel::OnRegister, this);
  UIModel::OnRegister();
  InitialData();
}

void Advices_Model::OnRemove() {
  HOOK_OVER(&Advices_Model::OnRemove, UIModel::OnRemove, this);
  UIModel::OnRemove();
}

void Advices_Model::InitialData() {
  HOOK(&Advices_Model::InitialData, this);
  using enum AdvicesRole;
  adviceService = std::make_shared<BuildAdviceService>();
  appearTime = ConfigExtensions::Value<int>(Config::AdviceUIAppearTime);
  adviceRefreshTime = ConfigExtensions::Value<int>(Config::AdviceRefreshTime);
  blackListClearTime = ConfigExtensions::Value<int>(Config::AdviceBlackListClearTime);
  adviceInfoByPriority = ByPriority();
  freeRole = {Role_1001, Role_1002, Role_1003, Role_1004};
  allRole = {Role_1001, Role_1002, Role_1003, Role_1004, OldMan};
  busyRole.clear();
  blackList.clear();
  roleAdvices.Clear();
  btnRole = {{RoleBtn::RoleHeadIcon_I, None}, {RoleBtn::RoleHeadIcon_II, None}};
}

bool Advices_Model::IsOnButton(AdvicesRole role) const {
  return HasValue(btnRole, role);
}

bool Advices_Model::GetAdvicesByPriority(AdvicesRole& role, int& id) {
  HOOK(&Advices_Model::GetAdvicesByPriority, this, role, id);
  for (const auto& [rowId, advice] : adviceInfoByPriority) {
    if (HasValue(roleAdvices, rowId) || Has(blackList, rowId)) continue;
    if (advice->type < AdviceTypes::kGeneral || advice->type > AdviceTypes::kOldMans) return false;
    if (!Gives(*advice, role)) continue;
    if (!WasJustGiven(rowId)) std::erase(read_, rowId);
    id = rowId;
    return true;
  }
  return false;
}

// WasJustGiven is true for as long as a refused advice stays away.
bool Advices_Model::WasJustGiven(int id) const {
  const Speaker* before = speakers_.Find(id);
  return before && Clock::Time() < before->until + float(blackListClearTime);
}

// Gives lets an advice come back from the adviser who gave it before. While that one is busy, or has no such wish any
// more, no other hero repeats the words of an advice that was just given.
bool Advices_Model::Gives(const AdviceFix& advice, AdvicesRole& role) {
  const Speaker before = speakers_.Get(advice.id);
  if (advice.type == AdviceTypes::kGeneral) {
    if (freeRole.empty() || !AcvanceCheck(advice.id)) return false;
    if (!IsFreeToAdvise(before.role))
      return !WasJustGiven(advice.id) && GetFreeAndAttributeRole(advice.needAbility, role);
    role = before.role;
    return true;
  }
  if (advice.type == AdviceTypes::kOldMans) {
    role = AdvicesRole::OldMan;
    return !HasAdvice(role) && AcvanceCheck(advice.id);
  }
  tempRoleList.clear();
  for (const AdvicesRole hero : freeRole)
    if (!HasAdvice(hero) && AcvanceCheck(advice.id, int(hero))) tempRoleList.push_back(hero);
  if (Has(tempRoleList, before.role))
    tempRoleList = {before.role};
  else if (WasJustGiven(advice.id))
    tempRoleList.clear();
  if (tempRoleList.empty()) return false;
  role = tempRoleList[size_t(Random::Range(0, int(tempRoleList.size())))];
  return true;
}

bool Advices_Model::IsFreeToAdvise(AdvicesRole hero) const {
  return Has(freeRole, hero) && !HasAdvice(hero);
}

bool Advices_Model::GetFreeAndAttributeRole(int attributeType, AdvicesRole& role) {
  HOOK(&Advices_Model::GetFreeAndAttributeRole, this, attributeType, role);
  constexpr int kAnyHero = 0, kStrongest = 1, kBestWorker = 2;
  role = AdvicesRole::None;
  if (attributeType < kAnyHero || attributeType > kBestWorker) return false;
  const HeroPROP attribute = attributeType == kStrongest ? HeroPROP::ATTACK : HeroPROP::WORK_VAL;
  float best = 0;
  for (const AdvicesRole hero : freeRole) {
    if (HasAdvice(hero)) continue;
    if (attributeType == kAnyHero) {
      if (IsOnButton(hero)) continue;
      role = hero;
      return true;
    }
    const HeroAttribute* known = model::Heroes().Find(int(hero));
    const float value = known ? known->heroAttributePoint.Get(attribute) : 0;
    if (value <= best) continue;
    best = value;
    role = hero;
  }
  return role != AdvicesRole::None;
}

bool Advices_Model::GetFreeRole(AdvicesRole& role) {
  HOOK(&Advices_Model::GetFreeRole, this, role);
  const auto found =
      std::ranges::find_if(freeRole, [this](auto hero) { return !HasAdvice(hero) && !IsOnButton(hero); });
  role = found == freeRole.end() ? AdvicesRole::None : *found;
  return role != AdvicesRole::None;
}

void Advices_Model::UpdateRoleState() {
  HOOK(&Advices_Model::UpdateRoleState, this);
  if (GameScene::CurrentGSID() != GameSceneID::Main_Motel) return;
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  for (const AdvicesRole role : allRole) {
    if (role == AdvicesRole::OldMan) continue;
    Has(free, int(role)) ? Move(role, busyRole, freeRole) : Move(role, freeRole, busyRole);
  }
}

bool Advices_Model::JudgeCurrRoleAdvice(int id, AdvicesRole role) {
  HOOK(&Advices_Model::JudgeCurrRoleAdvice, this, id, role);
  const AdviceFix* advice = Row(id);
  if (!advice || Has(busyRole, role)) return false;
  if (advice->type == AdviceTypes::kOfOneHero) return AcvanceCheck(id, int(role));
  return (advice->type == AdviceTypes::kGeneral || advice->type == AdviceTypes::kOldMans) && AcvanceCheck(id);
}

bool Advices_Model::AcvanceCheck(int id) {
  HOOK(script::overload<bool(int)>(&Advices_Model::AcvanceCheck), this, id);
  try {
    return IsPossibleNow(id, 0) && adviceService->AcvanceCheck(id);
  } catch (const std::exception&) {
    return false;
  }
}

// AcvanceCheck is called in every frame, so it reports each failure only once.
bool Advices_Model::AcvanceCheck(int id, int heroId) {
  HOOK((script::overload<bool(int, int)>(&Advices_Model::AcvanceCheck)), this, id, heroId);
  try {
    return IsPossibleNow(id, heroId) && adviceService->AcvanceCheck(id, heroId);
  } catch (const std::exception&) {
    if (Has(reported_, std::pair(heroId, id))) return false;
    reported_.emplace_back(heroId, id);
    Log::Error("人物:{},出错建议ID:{}", heroId, id);
    return false;
  }
}

void Advices_Model::EnterBlackList(int id) {
  HOOK(&Advices_Model::EnterBlackList, this, id);
  if (!Has(blackList, id)) blackList.push_back(id);
}

void Advices_Model::ClearBlackList() {
  HOOK(&Advices_Model::ClearBlackList, this);
  blackList.clear();
}

void Advices_Model::Withdraw(AdvicesRole role) {
  HOOK(&Advices_Model::Withdraw, this, role);
  if (const int* id = roleAdvices.Find(role)) speakers_.Set(*id, {role, Clock::Time()});
  roleAdvices.Remove(role);
}

void Advices_Model::WithdrawAll() {
  HOOK(&Advices_Model::WithdrawAll, this);
  for (const AdvicesRole role : roleAdvices.Keys()) Withdraw(role);
  roleAdvices.Clear();
}

void Advices_Model::BeginDay() {
  HOOK(&Advices_Model::BeginDay, this);
  roleAdvices.Clear();
  speakers_.Clear();
  read_.clear();
  ClearBlackList();
}

void Advices_Model::NoteRead(int id) {
  HOOK(&Advices_Model::NoteRead, this, id);
  if (!IsRead(id)) read_.push_back(id);
}

bool Advices_Model::IsRead(int id) const {
  HOOK(&Advices_Model::IsRead, this, id);
  return Has(read_, id);
}

TYPES(Advices_Model, AdvicesRole, RoleBtn, AdvicesRecord);
LIVE_FIELDS(Advices_Model, adviceService, adviceInfoByPriority);

}  // namespace game
