#include "game/advice/scripted/Advice_View.h"

#include "engine/core/Strings.h"
#include "game/advice/panel/Advices_View.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

using enum AdvicesRole;
using Button = RoleHeadIconBtnName;

template <class List, class T>
bool Lists(const List& list, const T& value) {
  return std::ranges::count(list, value) > 0;
}

std::string Said(AdviceRole role, int id) {
  return fmt::format("{}:{}", EnumName(role), id);
}

}  // namespace

std::shared_ptr<UICtrl> Advice_View::NewCtrl() {
  HOOK(&Advice_View::NewCtrl, this);
  return std::make_shared<Advice_Ctrl>(this);
}

PanelTables Advice_View::Tables() {
  PanelTables tables{.clicks = {{"CloseBtn", [this] { Act_close.Raise(); }},
                                {"ClosePanel", [this] { Act_close.Raise(); }},
                                {"VetoBtn", [this] { Act_veto.Raise(); }},
                                {"DoneBtn", [this] { Act_done.Raise(); }}}};
  for (const char* name :
       {"RoleHeadIcon_I", "RoleHeadIcon_II", "RoleHeadIcon_III", "RoleHeadIcon_IV", "RoleHeadIcon_V"})
    tables.clicks.push_back({name, [this, name] { Act_check.Raise(GetGameObject(name)); }});
  return tables;
}

void Advice_View::OnCreated() {
  adviceService = std::make_shared<BuildAdviceService>();
  allRole = {Role_1001, Role_1002, Role_1003, Role_1004, OldMan};
}

void Advice_View::Initial() {
  HOOK_OVER(&Advice_View::Initial, UIView::Initial, this);
  UIView::Initial();
  AddInputSubmitEnterLisenter("InputField", Act<&Advice_View::TestAdvice>(this));
  const kit::Node window(this);
  window["InputTestBtn"].OnClick([this, window] { TestAdvice(window["InputField"].As<ui::InputField>().GetText()); });
}

void Advice_View::Ready() {
  HOOK_OVER(&Advice_View::Ready, UIView::Ready, this);
  UIView::Ready();
  freeRole = allRole;
  busyRole.clear();
  InitialShowUIRole();
  CloseOrOpenDescribe(true);
}

void Advice_View::InitialShowUIRole() {
  HOOK(&Advice_View::InitialShowUIRole, this);
  adviceInfoByPriority = Advices_Model::ByPriority();
  roleAdvice = {{Role_1001, 3014}, {Role_1002, 3015}};
  btnRole = {{tempBtnName[0], Role_1001}, {tempBtnName[1], Role_1002}};
  blackList.clear();
  DrawAll({{Button::RoleHeadIcon_III, None}, {Button::RoleHeadIcon_IV, None}, {Button::RoleHeadIcon_V, None}});
  ReSetRoleHeadIconByBtnRole();
}

bool Advice_View::Holds(int id, AdviceRole hero) const {
  try {
    return hero == None ? adviceService->AcvanceCheck(id) : adviceService->AcvanceCheck(id, int(hero));
  } catch (const std::exception&) {
    return false;
  }
}

bool Advice_View::IsFree(AdviceRole role) const {
  return Lists(model::Heroes().GetFreeHeros(), int(role));
}

std::optional<Button> Advice_View::ButtonOf(AdviceRole role) const {
  for (const auto& [button, shown] : btnRole)
    if (shown == role) return button;
  return std::nullopt;
}

void Advice_View::CloseOrOpenDescribe(bool isClose) {
  HOOK(&Advice_View::CloseOrOpenDescribe, this, isClose);
  Object* description = GetGameObject("DescribeContext");
  if (!description) return;
  ShowByScale(description, !isClose);
  ShowByScale(GetGameObject("ClosePanel"), !isClose);
}

void Advice_View::Describe(int id, AdviceRole role) {
  const AdviceFix* advice = Advices_Model::Row(id);
  if (!advice) return;
  const kit::Node window(this);
  window["DescribeTopTxt"].Text(ReplaceAll(advice->desc1, "*n", "\n"));
  window["DescribeButtomTxt"].Text(ReplaceAll(advice->desc2, "*n", "\n"));
  window["RoleIcon"].Icon(Advices_View::GetRoleBigIcon(role));
  currShowRole = role;
}

void Advice_View::SetCurrContent(AdviceRole role) {
  HOOK(&Advice_View::SetCurrContent, this, role);
  const int* id = roleAdvice.Find(role);
  id ? Describe(*id, role) : UsedAdvice(role);
}

void Advice_View::Draw(Button button, AdviceRole role) {
  Object* head = button == Button::None ? nullptr : GetGameObject(std::string(EnumName(button)));
  if (!head) return;
  if (role != None) kit::Node(head)["Face_n"].Icon(Advices_View::GetRoleHeadIcon(role));
  ShowByScale(head, role != None);
}

void Advice_View::DrawAll(const Buttons& buttons) {
  for (const auto& [button, role] : buttons) Draw(button, role);
}

void Advice_View::ReSetRoleHeadIconByBtnRole() {
  HOOK(&Advice_View::ReSetRoleHeadIconByBtnRole, this);
  DrawAll(btnRole);
}

Routine Advice_View::HeadIconSetTwinkle(Button button, float seconds) {
  HOOK_ROUTINE(&Advice_View::HeadIconSetTwinkle, this, button, seconds);
  Draw(button, None);
  AWAIT(Seconds(seconds));
  Draw(button, btnRole.Get(button));
}

Button Advice_View::GetBtnLintKeyByName(const std::string& name) {
  HOOK(&Advice_View::GetBtnLintKeyByName, name);
  return EnumValue<Button>(name).value_or(Button::None);
}

void Advice_View::TestAdvice(const std::string& input) {
  HOOK(&Advice_View::TestAdvice, this, input);
  std::vector<int> numbers;
  for (std::string_view word : Split(ReplaceAll(input, "\t", " "), ' '))
    if (const auto number = ParseInt(word)) numbers.push_back(*number);
  const AdviceFix* advice = numbers.empty() ? nullptr : Advices_Model::Row(numbers[0]);
  if (!advice) return;
  const bool ofOneHero = advice->type == AdviceTypes::kOfOneHero;
  if (ofOneHero && numbers.size() < 2) return;
  const bool holds = Holds(advice->id, ofOneHero ? AdviceRole(numbers[1]) : None);
  const std::string asked = ofOneHero ? fmt::format("{}-{}", numbers[0], numbers[1]) : input;
  Log::Info("{}{}", asked, holds ? " 检测通过" : " 检测未通过");
}

void Advice_View::GetType1ChangeRole(AdviceRole& role) const {
  HOOK(&Advice_View::GetType1ChangeRole, this, role);
  for (const AdviceRole hero : allRole) {
    if (hero == OldMan || !Lists(freeRole, hero) || ButtonOf(hero) || roleAdvice.Contains(hero)) continue;
    Log::Info("有空闲角色:{}", EnumName(hero));
    role = hero;
    return;
  }
}

bool Advice_View::GetAdviceByProiority(AdviceRole& role, int& id) {
  HOOK((script::overload<bool(AdviceRole&, int&)>(&Advice_View::GetAdviceByProiority)), this, role, id);
  const std::vector<int> shown = roleAdvice.Values();
  for (const auto& [rowId, advice] : adviceInfoByPriority) {
    if (Lists(shown, rowId) || Lists(blackList, rowId)) continue;
    id = rowId;
    switch (advice->type) {
      case AdviceTypes::kGeneral:
        if (role == OldMan || !Holds(id)) break;
        GetType1ChangeRole(role);
        return true;
      case AdviceTypes::kOfOneHero:
        for (const AdviceRole hero : allRole) {
          if (hero == OldMan || roleAdvice.Contains(hero) || !IsFree(hero) || !Holds(id, hero)) continue;
          role = hero;
          return true;
        }
        break;
      case AdviceTypes::kOldMans:
        if (roleAdvice.Contains(OldMan) || !Holds(id)) break;
        role = OldMan;
        return true;
      default:
        return false;
    }
  }
  return false;
}

bool Advice_View::GetAdviceByProiority(AdviceRole role, int& id) const {
  HOOK((script::overload<bool(AdviceRole, int&) const>(&Advice_View::GetAdviceByProiority)), this, role, id);
  for (const auto& [rowId, advice] : adviceInfoByPriority) {
    if (Lists(roleAdvice.Values(), rowId) || Lists(blackList, rowId)) continue;
    if (advice->type == AdviceTypes::kOldMans && role != OldMan) continue;
    if (!JudgeCurrRoleAdvice(rowId, role)) continue;
    id = rowId;
    return true;
  }
  return false;
}

bool Advice_View::JudgeCurrRoleAdvice(int id, AdviceRole role) const {
  HOOK(&Advice_View::JudgeCurrRoleAdvice, this, id, role);
  const AdviceFix* advice = Advices_Model::Row(id);
  if (!advice || advice->type < AdviceTypes::kGeneral || advice->type > AdviceTypes::kOldMans) return false;
  return advice->type == AdviceTypes::kOfOneHero ? role != None && Holds(id, role) : Holds(id);
}

// GetNewRoleAdvice gives the button to another adviser with advice, or to none.
void Advice_View::GetNewRoleAdvice(AdviceRole oldRole) {
  HOOK(&Advice_View::GetNewRoleAdvice, this, oldRole);
  const std::optional<Button> button = ButtonOf(oldRole);
  for (const AdviceRole first : allRole) {
    if (int(freeRole.size()) < maxRoleCount) Log::Info("空闲角色数量小于容量");
    if (int(roleAdvice.Size()) >= maxRoleCount || roleAdvice.Contains(first) || Lists(busyRole, first)) continue;
    AdviceRole role = first;
    int id = 0;
    const bool found = GetAdviceByProiority(role, id);
    if (found) {
      Log::Info("角色忙碌状态改变,新得到{}", Said(role, id));
      roleAdvice.Add(role, id);
    } else {
      Log::Info("未获取到建议");
    }
    if (!button) continue;
    btnRole.Set(*button, found ? role : None);
    return ReSetRoleHeadIconByBtnRole();
  }
}

void Advice_View::VetoOrDoneAdvice() {
  HOOK(&Advice_View::VetoOrDoneAdvice, this);
  if (const int* id = roleAdvice.Find(currShowRole)) {
    if (!Lists(blackList, *id)) blackList.push_back(*id);
    roleAdvice.Remove(currShowRole);
  }
  const std::optional<Button> button = ButtonOf(currShowRole);
  AdviceRole role = currShowRole;
  int id = 0;
  if (!GetAdviceByProiority(role, id)) {
    Log::Info("未得到建议");
    if (button) btnRole.Set(*button, None);
    RoleIconPosChange(None, None);
    return ReSetRoleHeadIconByBtnRole();
  }
  Log::Info("得到下一条建议：{}", id);
  if (role != currShowRole) {
    Log::Info("其它角色满足条件");
    if (button) btnRole.Set(*button, role);
    ReSetRoleHeadIconByBtnRole();
  }
  if (role == currShowRole || button) roleAdvice.Add(role, id);
  RoleIconPosChange(currShowRole, role);
  if (const auto blinking = ButtonOf(role)) Run(HeadIconSetTwinkle(*blinking, 0.5f));
}

// If the first place has become free, the second adviser moves up, and the new adviser takes the second place.
void Advice_View::RoleIconPosChange(AdviceRole role, AdviceRole newRole) {
  HOOK(&Advice_View::RoleIconPosChange, this, role, newRole);
  if (btnRole.Get(Button::RoleHeadIcon_I) != role) return;
  const AdviceRole second = btnRole.Get(Button::RoleHeadIcon_II);
  if (second != None) {
    btnRole.Set(Button::RoleHeadIcon_I, second);
    btnRole.Set(Button::RoleHeadIcon_II, newRole);
  }
  ReSetRoleHeadIconByBtnRole();
}

TYPES(Advice_View, Advice_Ctrl, RoleHeadIconBtnName, AdviceRecord);
TYPES_BY([](TypeTable& types) { types.AddAs<AdviceRole>("AdviceRole"); });
LIVE_FIELDS(Advice_View, adviceService, adviceInfoByPriority, Act_close, Act_veto, Act_done, Act_check, Act_check1,
            Act_check2, Act_check3, Act_check4, Act_checkOldman, Act_param, Act_btn);

}  // namespace game
