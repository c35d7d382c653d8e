// The methods of Advice_View that only scripts call.
#include "engine/core/Strings.h"
#include "game/advice/scripted/Advice_View.h"

namespace game {
namespace {

using enum AdvicesRole;
using Button = RoleHeadIconBtnName;

// Advice with this id is passed over by GetAndSetAllAdviceInfo and fails in TestJudgementAllAdvice
// without being judged. TestMission makes no exception for it.
constexpr int kNeverListed = 4001;

// Each adviser's own place among the five.
constexpr std::pair<AdviceRole, Button> kPlaces[] = {{Role_1001, Button::RoleHeadIcon_V},
                                                     {Role_1002, Button::RoleHeadIcon_III},
                                                     {Role_1003, Button::RoleHeadIcon_I},
                                                     {Role_1004, Button::RoleHeadIcon_II},
                                                     {OldMan, Button::RoleHeadIcon_IV}};

}  // namespace

// Sorts the advice rows into type1, type2 and type3, from which the GetAdvice for one adviser
// later draws. The dictionaries are not cleared first, so records from an earlier call stay until
// their priority is set again or they are taken.
void Advice_View::GetAndSetAllAdviceInfo() {
  HOOK(&Advice_View::GetAndSetAllAdviceInfo, this);
  int general = 0, oldMans = 0;
  for (const auto& [id, advice] : adviceInfoByPriority) {
    const AdviceRecord record{id, advice->type, advice->priority};
    // Stands before the counting, so this row is missing from the logged totals as well.
    if (id == kNeverListed) continue;
    general += advice->type == AdviceTypes::kGeneral;
    oldMans += advice->type == AdviceTypes::kOldMans;
    // Advice about one hero is stored without being judged, as no hero is known here. The other
    // two types are stored only if they hold now.
    if (advice->type == AdviceTypes::kOfOneHero) type2.Set(advice->priority, record);
    if (advice->type == AdviceTypes::kGeneral && Holds(id)) type1.Set(advice->priority, record);
    if (advice->type == AdviceTypes::kOldMans && Holds(id)) type3.Set(advice->priority, record);
  }
  Log::Info("类型1数量{} 类型1通过的数量{} 类型2数量{}", general, type1.Size(), type2.Size());
  Log::Info("类型3数量{} 类型3通过的数量{}", oldMans, type3.Size());
}

// Hands out the waiting ids in the order in which they were listed. With an empty queue it returns
// false and leaves id as it was.
bool Advice_View::GetAdvice(int& id) {
  HOOK(script::overload<bool(int&)>(&Advice_View::GetAdvice), this, id);
  if (allAdviceID.empty()) return false;
  id = allAdviceID.front();
  allAdviceID.erase(allAdviceID.begin());
  return true;
}

// Unlike the overload above, this one writes id in every case: 0 means that there is no advice.
// The old man draws only from type3, the heroes only from type1, and a record that is handed out
// is removed so that it is not given twice.
bool Advice_View::GetAdvice(int& id, AdviceRole hero) {
  HOOK((script::overload<bool(int&, AdviceRole)>(&Advice_View::GetAdvice)), this, id, hero);
  if (hero != OldMan) {
    id = GetAdviceByTypeAndPriority(hero);
  } else if (!type3.Empty()) {
    const auto [priority, record] = *type3.begin();
    id = record.adviceID;
    type3.Remove(priority);
  } else {
    id = 0;
  }
  if (id != 0) usedAdviceID.push_back(id);
  return id != 0;
}

// GetAdviceByTypeAndPriority takes the most urgent general advice. It returns 0 if advice about heroes is more urgent.
int Advice_View::GetAdviceByTypeAndPriority(AdviceRole hero) {
  HOOK(&Advice_View::GetAdviceByTypeAndPriority, this, hero);
  const std::vector<int> aboutHeroes = type2.Keys();
  // The conversion to size_t makes a negative flag a huge number, so it counts as past the end and
  // is never used as an index.
  const bool hasSecond = size_t(type2SelectFlag) < aboutHeroes.size();
  // With general advice at 5 and advice about heroes at 3 and 8, flag 0 compares 3 < 5 and yields
  // 0, while flag 1 compares 8 < 5 and lets the general advice through. Equal priorities also
  // favour the general advice.
  if (type1.Empty() || (hasSecond && aboutHeroes[size_t(type2SelectFlag)] < (*type1.begin()).first)) return 0;
  const auto [priority, record] = *type1.begin();
  type1.Remove(priority);
  return record.adviceID;
}

void Advice_View::UsedAdvice(AdviceRole hero) {
  HOOK(&Advice_View::UsedAdvice, this, hero);
  // If nothing is found, the adviser keeps the advice recorded before.
  if (int id = 0; GetAdvice(id, hero)) roleAdviceID.Set(hero, id);
}

void Advice_View::SetContent(AdviceRole role) {
  HOOK(&Advice_View::SetContent, this, role);
  Log::Info("role:{}", EnumName(role));
  SetDescribeContentByRole(role);
}

void Advice_View::SetDescribeContentByRole(AdviceRole role) {
  HOOK(&Advice_View::SetDescribeContentByRole, this, role);
  // For an adviser without recorded advice the description stays as it is.
  if (const int* id = roleAdviceID.Find(role)) Describe(*id, role);
}

// The id is copied before the entry is removed, because the pointer leads into the dictionary. The
// count comes last, so that the current adviser already counts as one without advice.
void Advice_View::VetoAdvice() {
  HOOK(&Advice_View::VetoAdvice, this);
  if (const int* id = roleAdviceID.Find(currShowRole)) vetoAdviceID.push_back(*id);
  roleAdviceID.Remove(currShowRole);
  CheckAdviceCount();
}

void Advice_View::CheckAdviceCount() {
  HOOK(&Advice_View::CheckAdviceCount, this);
  constexpr int kHeroes = 4;
  if (currShowRole == OldMan && type3.Empty()) UpdateBtnLinkRole(PlaceOf(OldMan), None);
  // The old man is no hero, so his entry is added back. With entries for two heroes and the old
  // man, 4 - 3 + 1 gives 2 heroes without advice.
  const int heroesWithout = kHeroes - int(roleAdviceID.Size()) + int(roleAdviceID.Contains(OldMan));
  // If too little general advice is left for those heroes, only the advisers who still have advice
  // keep a place. They move up to the first places instead of staying at their own.
  if (int(type1.Size()) < heroesWithout) UpdateBtnLinkRoleByRoleList(roleAdviceID.Keys());
}

// None, or a role that is not in the table, gives Button::None.
Button Advice_View::PlaceOf(AdviceRole role) {
  const auto place = std::ranges::find(kPlaces, role, &std::pair<AdviceRole, Button>::first);
  return place == std::end(kPlaces) ? Button::None : place->second;
}

void Advice_View::InitialBtnLinkRole() {
  HOOK(&Advice_View::InitialBtnLinkRole, this);
  btnLinkRole.Clear();
  // Only the places of advisers in allRole get an entry, and UpdateBtnLinkRole later ignores
  // places without one.
  for (const AdviceRole role : allRole) btnLinkRole.Add(PlaceOf(role), role);
}

void Advice_View::UpdateBtnLinkRoleByRoleList(const std::vector<AdviceRole>& roles) {
  HOOK(&Advice_View::UpdateBtnLinkRoleByRoleList, this, roles);
  constexpr size_t kButtons = 5;
  // A list that is too long changes nothing; it is not cut to five.
  if (roles.size() > kButtons) return Log::Warning("传入的List内容有误，数量过多!");
  for (size_t i = 0; i < kButtons; ++i) btnLinkRole.Set(Button(i + 1), i < roles.size() ? roles[i] : None);
}

void Advice_View::ReSetRoleHeadIconByBtnLinkRole() {
  HOOK(&Advice_View::ReSetRoleHeadIconByBtnLinkRole, this);
  DrawAll(btnLinkRole);
}

void Advice_View::InitialShowRole() {
  HOOK(&Advice_View::InitialShowRole, this);
  if (type3.Empty()) UpdateBtnLinkRole(PlaceOf(OldMan), None);
  Log::Error("从这开始");
  // An empty list sets all five places to None.
  UpdateBtnLinkRoleByRoleList({});
}

void Advice_View::UpdateBtnLinkRole(Button button, AdviceRole role) {
  HOOK(&Advice_View::UpdateBtnLinkRole, this, button, role);
  if (button != Button::None && btnLinkRole.Contains(button)) btnLinkRole.Set(button, role);
}

// Changes btnRole, whereas the similarly named UpdateBtnLinkRole changes btnLinkRole. Both replace
// existing entries only and never add a place.
void Advice_View::UpdateLinkBtnRole(Button button, AdviceRole role) {
  HOOK(&Advice_View::UpdateLinkBtnRole, this, button, role);
  if (button != Button::None && btnRole.Contains(button)) btnRole.Set(button, role);
}

void Advice_View::SetHideOrShowRoleIcon(bool isHide, AdviceRole role) {
  HOOK(&Advice_View::SetHideOrShowRoleIcon, this, isHide, role);
  Draw(PlaceOf(role), isHide ? None : role);
}

void Advice_View::SetHideOrShowRoleMark(bool isHide, AdviceRole role) {
  HOOK(&Advice_View::SetHideOrShowRoleMark, this, isHide, role);
  const std::string place(EnumName(PlaceOf(role)));
  // The mark is found by name: the old man's place RoleHeadIcon_IV leads to Mark_IV. If the panel
  // has no such object, nothing happens.
  if (Object* mark = GetGameObject(ReplaceAll(place, "RoleHeadIcon", "Mark"))) ShowByScale(mark, !isHide);
}

void Advice_View::SetRoleHeadIcon() {
  HOOK(&Advice_View::SetRoleHeadIcon, this);
  for (const AdviceRole role : allRole) Draw(PlaceOf(role), role);
}

void Advice_View::TestJudgementAllAdvice() {
  HOOK(&Advice_View::TestJudgementAllAdvice, this);
  for (const auto& [id, advice] : adviceInfoByPriority) {
    const bool passed = id != kNeverListed && Holds(id);
    Log::Info("{}{}", id, passed ? "通过测试" : "未通过测试");
    // Ids that pass go behind those already waiting in the queue.
    if (passed) allAdviceID.push_back(id);
  }
  priorityMaxValue = int(adviceInfoByPriority.Size());
}

void Advice_View::TestMission() {
  HOOK(&Advice_View::TestMission, this);
  // Replaces the queue with the ids of all rows, without judging them.
  allAdviceID = adviceInfoByPriority.Keys();
}

bool Advice_View::AcvanceCheck(int id) const {
  HOOK(&Advice_View::AcvanceCheck, this, id);
  return false;
}

void Advice_View::InterButton() {
  HOOK(&Advice_View::InterButton, this);
}

void Advice_View::CheckOpenMark() {
  HOOK(&Advice_View::CheckOpenMark, this);
}

}  // namespace game
