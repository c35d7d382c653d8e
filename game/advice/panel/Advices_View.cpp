#include "game/advice/panel/Advices_View.h"

#include "engine/animation/Tweens.h"
#include "engine/input/Input.h"
#include "game/base/hud/Headroom.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

std::shared_ptr<UICtrl> Advices_View::NewCtrl() {
  HOOK(&Advices_View::NewCtrl, this);
  return std::make_shared<Advices_Ctrl>(this);
}

PanelTables Advices_View::Tables() {
  const auto check = [this](const char* name) { return [this, name] { onClick_check(GetGameObject(name)); }; };
  constexpr TxT kNoted{26050};
  return {.captions = {{"txt_Close", kNoted}},
          .clicks = {{"CloseBtn", Act<&Advices_View::onClick_close>(this)},
                     {"ClosePanel", Act<&Advices_View::onClick_close>(this)},
                     {"VetoBtn", Act<&Advices_View::onClick_veto>(this)},
                     {"RoleHeadIcon_I", check("RoleHeadIcon_I")},
                     {"RoleHeadIcon_II", check("RoleHeadIcon_II")}}};
}

void Advices_View::Ready() {
  HOOK_OVER(&Advices_View::Ready, UIView::Ready, this);
  UIView::Ready();
  SetFixedTextContent();
  OpenOrCloseDescribe(false);
  for (const RoleBtn button : {RoleBtn::RoleHeadIcon_I, RoleBtn::RoleHeadIcon_II}) SetShowOrHideRoleHead(false, button);
  kit::Node(this)["DoneBtn"].Hide();
}

void Advices_View::SetFixedTextContent() {
  HOOK(&Advices_View::SetFixedTextContent, this);
  kit::Node(this)["VetoBtnTxt"].Text(TxT::AdvicePanel_voteTxt);
  kit::Node(this)["TipTxt"].Text(TxT::AdvicePanel_tipTxt);
}

void Advices_View::onClick_close() {
  HOOK(&Advices_View::onClick_close, this);
  Act_close.Raise();
}

void Advices_View::onClick_veto() {
  HOOK(&Advices_View::onClick_veto, this);
  Act_veto.Raise();
}

void Advices_View::onClick_done() {
  HOOK(&Advices_View::onClick_done, this);
  Act_done.Raise();
}

void Advices_View::onClick_check(Object* clicked) {
  HOOK(&Advices_View::onClick_check, this, clicked);
  Act_check.Raise(clicked);
}

void Advices_View::OpenOrCloseDescribe(bool isOpen) {
  HOOK(&Advices_View::OpenOrCloseDescribe, this, isOpen);
  const kit::Node description = kit::Node(this).Find("DescribeContext");
  if (!description) return;
  description.Show(isOpen);
  kit::Node(this)["ClosePanel"].Show(isOpen);
  describeIsShow = isOpen;
}

void Advices_View::SetDescribeContent(const std::string& title, const std::string& content, AdvicesRole role) {
  HOOK(&Advices_View::SetDescribeContent, this, title, content, role);
  currShowRole = role;
  const kit::Node window(this);
  if (const auto* model = Face::facade().RetrieveModel<Advices_Model>()) {
    currShowID = model->roleAdvices.Get(role);
    for (const auto& [button, speaker] : model->btnRole)
      window.Find(fmt::format("{}_Tail", EnumName(button))).Show(speaker == role);
  }
  window.Find("DescribeTopTxt").Text(ReplaceAll(title, "*n", "\n"));
  window.Find("DescribeButtomTxt").Text(ReplaceAll(content, "*n", "\n"));
  window.Find("RoleIcon").Icon(GetRoleBigIcon(role));
}

Object* Advices_View::Head(RoleBtn button) const {
  return button == RoleBtn::None ? nullptr : GetGameObject(std::string(EnumName(button)));
}

void Advices_View::SetRoleHeadIcon(AdvicesRole role, RoleBtn button) {
  HOOK(&Advices_View::SetRoleHeadIcon, this, role, button);
  if (Object* head = Head(button)) kit::Node(head)["Face_n"].Icon(GetRoleHeadIcon(role));
}

void Advices_View::SetShowOrHideRoleHead(bool isShow, RoleBtn button) {
  HOOK(&Advices_View::SetShowOrHideRoleHead, this, isShow, button);
  if (Object* head = Head(button)) head->SetActive(isShow);
}

void Advices_View::MarkUnread(bool isUnread, RoleBtn button) {
  HOOK(&Advices_View::MarkUnread, this, isUnread, button);
  if (Object* head = Head(button)) kit::Node(head)["Badge_n"].Show(isUnread);
}

void Advices_View::GiveWayTo(const GoalStep& step) {
  HOOK(&Advices_View::GiveWayTo, this, step);
  constexpr float kWorthMoving = 0.1f, kSeconds = 0.25f;  // a share of the building
  constexpr float kRestSeconds = 1, kPlay = 0.2f;         // of the faces' height: what moves by less is at rest
  const kit::Node window(this), place = window["Place_n"], otherPlace = window["OtherPlace_n"];
  const auto &usual = place.As<ui::Rectangle>(), &other = otherPlace.As<ui::Rectangle>();
  const ui::Area subject = Headroom::SubjectOf(step), here = usual.ScreenArea(), there = other.ScreenArea();
  const float gain = Headroom::ShareBehind(here, subject) - Headroom::ShareBehind(there, subject);
  const bool isBetterAside = gain > (isAside_ ? 0 : kWorthMoving);
  const Vec2 middle = subject.Center(), pointer = Input::PointerPosition();
  const float play = kPlay * here.Size().y;
  const bool isMoving = Distance(middle, subjectAt_) > play || Distance(pointer, pointerAt_) > play;
  if (isBetterAside == isAside_ || isMoving || here.Contains(pointer) || there.Contains(pointer)) {
    subjectAt_ = middle;
    pointerAt_ = pointer;
    waiting_ = 0;
    return;
  }
  waiting_ += Clock::Delta();
  if (waiting_ < kRestSeconds) return;
  isAside_ = isBetterAside;
  const float way = other.Owner().LocalPosition().x - usual.Owner().LocalPosition().x;
  Object& advisers = *window["Advisers_n"].Get();
  Tween::KillAll(advisers);
  tween::MoveLocalAxis(advisers, &Vec3::x, isAside_ ? way : 0, kSeconds);
}

void Advices_View::TwinkleHead(RoleBtn button) {
  HOOK(&Advices_View::TwinkleHead, this, button);
  Run(HeadIconSetTwinkle(button, 1));
}

Routine Advices_View::HeadIconSetTwinkle(RoleBtn button, float seconds) {
  HOOK_ROUTINE(&Advices_View::HeadIconSetTwinkle, this, button, seconds);
  if (button == RoleBtn::None) co_return;
  SetShowOrHideRoleHead(false, button);
  AWAIT(Seconds(seconds));
  const auto* model = Face::facade().RetrieveModel<Advices_Model>();
  // The adviser may have lost the place while the face was hidden.
  SetShowOrHideRoleHead(!model || model->btnRole.Get(button) != AdvicesRole::None, button);
}

ui::SpritePtr Advices_View::GetRoleHeadIcon(AdvicesRole role) {
  HOOK(&Advices_View::GetRoleHeadIcon, role);
  return GetRoleBigIcon(role);
}

// There is one picture for both sizes.
ui::SpritePtr Advices_View::GetRoleBigIcon(AdvicesRole role) {
  HOOK(&Advices_View::GetRoleBigIcon, role);
  if (role == AdvicesRole::OldMan) return ui::Sprite::Load("hero-caretaker");
  const auto* hero = StaticData::Current().StaticFix<RoleFix>(int(role));
  return hero ? ui::Sprite::Load(hero->atlasName, hero->circleIconName) : nullptr;
}

RoleBtn Advices_View::GetBtnLintKeyByName(const std::string& name) {
  HOOK(&Advices_View::GetBtnLintKeyByName, name);
  return EnumValue<RoleBtn>(name).value_or(RoleBtn::None);
}

void Advices_View::InterButton() {
  HOOK(&Advices_View::InterButton, this);
}

TYPES(Advices_View, Advices_Ctrl);
LIVE_FIELDS(Advices_View, Act_close, Act_veto, Act_done, Act_check);

}  // namespace game
