/*
 * Turns clicks on engine buttons into calls to scripts and groups, and keeps at most one member of
 * a group current. A click on a group's member runs ClickOn, which unchecks the current member and
 * checks the new one; each SetCheck then reports through the member's check callback to the group.
 * UITabGroup follows the same pattern with plain child objects, showing one page and hiding the
 * last. Both groups keep their choice in `current` and the name to start from in original_name.
 */
#include "game/scriptframe/ui/UIButtons.h"

#include "game/audio/AudioController.h"
#include "game/core/Logger.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIUtil.h"

namespace game::scriptframe {
namespace {

const bool kUIButtonsExposed =
    script::Expose<&UIButtonGroup::OnCheckCallback, &UIButton::SetOnClick, &UIButton::Click,
                   &UIToggleButton::SetOnCheck, &UIToggleButton::SetCheck, &UIGroup::SetOriginal,
                   &UIButtonGroup::ClickOn, &UIButtonGroup::ClickOnBindData, &UIButtonGroup::ResetToBeginning,
                   &UIButtonGroup::GetCurrent, &UIButtonGroup::SetOnClick, &UITabGroup::Activate,
                   &UITabGroup::ResetToBeginning, &UITabGroup::GetCurrent>();

void PlayClick() {
  AudioController::Instance().PlayClipOneShot(0);
}

}  // namespace

void BoundCallback::operator()(const Values& more) const {
  // The bound arguments come first and are copied, so they stay the same for the next call. A
  // callback bound to a member and called with true receives the member, then true.
  Values all = args;
  all.insert(all.end(), more.begin(), more.end());
  func(all);
}

void UIButton::OnCreate(const Values& args) {
  UIBaseContainer::OnCreate(args);
  engine_uibutton = UIUtil::FindButton(Transform(), Argument(args, 0).As<std::string>());
  if (engine_uibutton) listeners_.push_back(engine_uibutton->clicked.Subscribe(Act<&PlayClick>()));
}

// OnDestroy takes all listeners off the engine's button, because the button goes back to the pool with its window.
void UIButton::OnDestroy() {
  listeners_.clear();
  __onclick = {};
  engine_uibutton = nullptr;
  UIBaseContainer::OnDestroy();
}

void UIButton::SetOnClick(const Callable& func, const Values& args) {
  __onclick = {func, args};
  // Every call adds a subscription with its own copy of the callback, and earlier ones stay until
  // OnDestroy. A script can thus set its own click on a group's member without cutting off the
  // group's ClickOn.
  listeners_.push_back(engine_uibutton->clicked.Subscribe([click = __onclick] { click({}); }));
}

void UIToggleButton::OnDestroy() {
  __oncheck = {};
  UIButton::OnDestroy();
}

void UIToggleButton::SetCheck(bool check) {
  // A checked button takes no clicks, so the user can't uncheck it by clicking it again.
  engine_uibutton->interactable = !check;
  engine_uibutton->selected = check;
  __oncheck({check});
}

void UIGroup::OnComponentDestroy(UIBaseComponent* component) {
  UIBaseContainer::OnComponentDestroy(component);
  if (current == component) current = nullptr;
}

void UIGroup::OnDestroy() {
  current = nullptr;
  original_name.reset();
  UIBaseContainer::OnDestroy();
}

void UIButtonGroup::OnCreate(const Values& args) {
  UIGroup::OnCreate(args);
  if (!Argument(args, 0).IsNil()) {
    // The arguments are the members' class, the starting name, and then whatever each member gets
    // for its own creation. From "UIToggleButton", "Home", "Icon" each member receives just
    // "Icon". The minimum keeps the start within the list when fewer than two are given.
    const Values memberArgs(args.begin() + ptrdiff_t(std::min<size_t>(args.size(), 2)), args.end());
    // Each child object becomes a member, located by its index. Without a class no members are
    // made here.
    for (int i = 0; i < gameObject->ChildCount(); ++i) AddComponent(args[0].As<std::string>(), i, memberArgs);
  }
  original_name = Argument(args, 1).As<std::optional<std::string>>();
}

void UIButtonGroup::OnDestroy() {
  __onclick = {};
  UIGroup::OnDestroy();
}

UIBaseComponent* UIButtonGroup::AddComponent(const std::string& component_target, const Value& var_arg,
                                             const Values& args) {
  auto* member = dynamic_cast<UIToggleButton*>(UIGroup::AddComponent(component_target, var_arg, args));
  if (!member) throw std::invalid_argument("the members of a button group are toggle buttons");
  // Both callbacks are bound to the member, so the group learns which one was clicked. They are
  // set before SetCheck, so the first unchecking is reported to the group too.
  member->SetOnCheck(Act<&UIButtonGroup::OnCheckCallback>(this), {member});
  member->SetOnClick(Act<&UIButtonGroup::ClickOn>(this), {member});
  member->SetCheck(false);
  return member;
}

// The old choice is given up before the target is examined. An unknown name, nil, a wrong type or
// a member without object therefore leaves the group with nothing checked and returns false.
// Choosing the current member again unchecks and checks it, with a callback for each.
bool UIButtonGroup::ClickOn(const Value& cmp_target) {
  if (current) GetCurrent()->SetCheck(false);
  current = nullptr;

  const Value target = cmp_target.Is<std::string>() ? Value(GetComponent(cmp_target.As<std::string>())) : cmp_target;
  if (target.IsNil()) return false;
  if (!target.Is<UIToggleButton*>()) {
    Logger::LogError("ClickOn cmp_target type err!");
    return false;
  }
  if (auto* member = target.As<UIToggleButton*>(); member->gameObject) {
    current = member;
    member->SetCheck(true);
  }
  return bool(current);
}

bool UIButtonGroup::ClickOnBindData(const Value& data) {
  // The first member with equal data is chosen and ends the walk. If there is none, ClickOn does
  // not run and the current member stays.
  Walk([&](UIBaseComponent* member) {
    const bool found = member->GetBindData() == data;
    if (found) ClickOn(member->GetName());
    return found;
  });
  return false;
}

void UIButtonGroup::ResetToBeginning() {
  // Without a starting name nil is passed, which only unchecks the current member.
  ClickOn(original_name ? Value(*original_name) : Value());
}

void UITabGroup::OnCreate(const Values& args) {
  UIGroup::OnCreate(args);
  // Each child is listed under its object's name, which is the name Activate expects. Of two
  // children with the same name only the later can be found.
  for (int i = 0; i < gameObject->ChildCount(); ++i) Add<UIBaseComponent>(i);
  original_name = Argument(args, 0).As<std::optional<std::string>>();
}

bool UITabGroup::Activate(const std::string& cmp_name) {
  // The old page is hidden even if the new name is unknown; then no page is current and the result
  // is false.
  if (current) current->SetActive(false);
  UIBaseComponent* page = GetComponent(cmp_name);
  current = page && page->gameObject ? page : nullptr;
  if (current) current->SetActive(true);
  return bool(current);
}

void UITabGroup::ResetToBeginning() {
  // Unlike in a button group, the current page stays if there is no starting name.
  if (original_name) Activate(*original_name);
}

TYPES_BY(UIClasses::AddAll<UIButton, UIToggleButton, UIButtonGroup, UITabGroup>);
LIVE_FIELDS(UIButton, __onclick);
LIVE_FIELDS(UIToggleButton, __oncheck);
LIVE_FIELDS(UIButtonGroup, __onclick);

}  // namespace game::scriptframe
