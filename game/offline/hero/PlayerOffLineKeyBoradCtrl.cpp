#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/core/GlobalConfig.h"
#include "game/input/HeldWay.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/camera/Pointing.h"
#include "game/input/camera/ViewHeading.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr float kBackAtTheCar = 1;  // metres
constexpr float kBlow = 1.2f;       // seconds, and a little more

constexpr std::pair<KeyBtn, Behaviour> kBlows[] = {{KeyBtn::Flip, Behaviour::Atk_Normal},
                                                   {KeyBtn::Thump, Behaviour::Atk_Skill}};

bool IsBlow(Behaviour wish) {
  return wish == Behaviour::Atk_Normal || wish == Behaviour::Atk_Skill;
}

}  // namespace

PlayerOffLineKeyBoradCtrl::PlayerOffLineKeyBoradCtrl(PlayerOffLineView* hero) : view(hero) {}

void PlayerOffLineKeyBoradCtrl::UpdateInput() {
  HOOK(&PlayerOffLineKeyBoradCtrl::UpdateInput, this);
  const OffLineInputInfo& input = view->Wishes();
  FollowPointer();
  if (input.door_currEnter) return;  // in a house the pointer walks him over its map
  KeepWish();
  ReadDirection();
  if (input.activeObj) WalkToBox();
  // The end of a blow forgets where he was going, and a wound is dressed first.
  const bool isToGoBack = IsAsked(Behaviour::Move) || isLedOn_;
  if (isToGoBack && !input.pathfindingTruckDepotOrder && !DressesWound()) {
    isLedOn_ = false;
    view->PathFindingTruckDepot();
  }
  if (input.pathfindingTruckDepotOrder) WalkBack();
  if (KeyInput::GetButtonDown(KeyBtn::Throw)) SetAiming(!isThrow && view->Numbers().stoneNum > 0);
  ReadHeldKeys();
  ReadClickBeside();
  ReadBlows();
  const bool strikes = input.isAtk_Normal || input.isAtk_Skill;
  if (!strikes) ReadWishes();
  if (strikes || keyNor != Vec3{}) LeaveBoxOrCar();
  if (!input.activeObj && !input.searchObj) OfferBox();
  if (input.door && !near && !GlobalConfig::IsOnPhone()) OfferDoor();
  if (input.door && Comes(Behaviour::OpenDoor)) view->Request(Behaviour::OpenDoor);
}

void PlayerOffLineKeyBoradCtrl::Ask(Behaviour wish, Vec3 way) {
  if (wish == Behaviour::Treat && view->Doing() == wish) return StandStill();  // and does not dress another one
  asked_ = {wish, Clock::Time() + kBlow, way, keyNor != Vec3{} ? keyNor : heldAtIt_};
  if (!IsBlow(wish)) NoteHeldBlows();
  if (wish == Behaviour::OpenDoor || wish == Behaviour::Treat || wish == Behaviour::Move) StandStill();
  if (wish == Behaviour::Treat || wish == Behaviour::Move || wish == Behaviour::Throw) LeaveBoxOrCar();
  const bool isAtWork = view->Doing() == Behaviour::Search || view->Doing() == Behaviour::OpenDoor;
  if (wish == Behaviour::Treat && isAtWork) view->Request(Behaviour::StateEnd);
  OffLineInputInfo& input = view->Wishes();
  if (!DressesWound() || !input.pathfindingTruckDepotOrder) return;
  isLedOn_ = true;
  input.pathfindingTruckDepotOrder = nullptr;
  input.move = {};
}

void PlayerOffLineKeyBoradCtrl::StandStill() {
  if (keyNor != Vec3{}) heldAtIt_ = keyNor;
  NoteHeldBlows();
}

void PlayerOffLineKeyBoradCtrl::NoteHeldBlows() {
  heldSinceWish_.clear();
  for (const auto& [key, blow] : kBlows)
    if (KeyInput::GetButton(key)) heldSinceWish_.push_back(key);
}

// Some of what he does, or what is done to him, takes longer than a blow.
void PlayerOffLineKeyBoradCtrl::KeepWish() {
  using enum CharactorBehaviourState;
  constexpr CharactorBehaviourState kLong[] = {Treat, Throw, Hurt, Stun, LayDown};
  const bool isWaiting = IsAsked(asked_.wish);
  if (isWaiting && std::ranges::count(kLong, view->Doing()))
    asked_.until = std::max(asked_.until, Clock::Time() + 2 * Clock::Delta());
  std::erase_if(heldSinceWish_, [](KeyBtn key) { return !KeyInput::GetButton(key); });
  if (!isWaiting && !IsAtSomething()) heldSinceWish_.clear();
}

bool PlayerOffLineKeyBoradCtrl::IsAsked(Behaviour wish) const {
  return asked_.wish == wish && Clock::Time() < asked_.until;
}

bool PlayerOffLineKeyBoradCtrl::Comes(Behaviour wish) {
  if (!IsAsked(wish) || !view->Allows(wish)) return false;
  asked_.until = 0;
  return true;
}

void PlayerOffLineKeyBoradCtrl::ClearAutoMove() {
  HOOK(&PlayerOffLineKeyBoradCtrl::ClearAutoMove, this);
  view->Wishes().activeObj = nullptr;
  view->Wishes().pathfindingTruckDepotOrder = nullptr;
  isLedOn_ = false;
  if (IsAsked(Behaviour::Move)) asked_.until = 0;
}

Vec3 PlayerOffLineKeyBoradCtrl::CursorDirection() const {
  if (!Camera::Main()) return view->Owner().Forward();
  if (!DoesMouseAim()) {
    if (const Object* foe = LNPCGlobalInfo::Manager().Target(view.Get()))
      return (foe->Position() - view->Position()).Flat().Normalized();
    return keyNor != Vec3{} ? keyNor : view->Owner().Forward();
  }
  std::vector<Vec3> others;
  for (const Ref<OffLineCharactorView>& other : LNPCGlobalInfo::Manager()._ListView)
    if (other && other.Get() != view.Get() && other->Owner().IsActive() && !other->IsDead())
      others.push_back(other->Position());
  const Vec2 way = WayToPointer(view->Position(), others);
  return (ViewHeading() * Vec3{way.x, 0, way.y}).Flat().Normalized();
}

void PlayerOffLineKeyBoradCtrl::FollowPointer() {
  NoteWhoAims();
  if (overUI == PerWorld<ui::EventSystem>().IsPointerOverUi()) return;
  checkData.mouseOnUI = overUI = !overUI;
  UICursor::SetCursor(overUI ? "Normal" : "Aim");
}

void PlayerOffLineKeyBoradCtrl::SetAiming(bool aiming) {
  isThrow = aiming && view->skillShow;
  if (view->skillShow) view->skillShow->SetLocalScale(isThrow ? Vec3::One() : Vec3{});
}

void PlayerOffLineKeyBoradCtrl::ReadDirection() {
  keyNor = (ViewHeading() * KeyInput::GetWay()).Flat().Normalized();
  // Whoever runs up to something and presses the key lets go of the others a moment later, or forgets to.
  if (!IsAtSomething() || !IsStillHeld(keyNor, heldAtIt_)) heldAtIt_ = {};
  isBack_ &= heldAtIt_ != Vec3{};
  if (heldAtIt_ != Vec3{}) keyNor = {};
  if (TurnsAway()) asked_.until = 0;
  // A thumb that is put on the stick ends his way to the car, even if it does not push.
  const bool takesStick = RoleInputButton::GetButtonDown(PVPKeyCode::JoyStick_Left);
  const bool isLed = view->Wishes().pathfindingTruckDepotOrder || isLedOn_;
  if (keyNor != Vec3{} || (takesStick && isLed)) ClearAutoMove();
  view->Wishes().move = keyNor;
}

// Then he no longer means what he has asked for. But he may run on to it, and whoever only picks something up does so
// before he goes.
bool PlayerOffLineKeyBoradCtrl::TurnsAway() const {
  if (keyNor == Vec3{} || IsStillHeld(keyNor, asked_.step)) return false;
  const Ref<SearchDoorObj>& door = view->Wishes().door;
  const auto leadsAwayFrom = [this](Vec3 place) { return Dot(keyNor, place - view->Position()) <= 0; };
  if (asked_.wish == Behaviour::Search && near) return !near->IsPickedUp() && leadsAwayFrom(near->Point());
  return !(asked_.wish == Behaviour::OpenDoor && door) || leadsAwayFrom(door->Owner().Position());
}

bool PlayerOffLineKeyBoradCtrl::IsAtSomething() const {
  const OffLineInputInfo& input = view->Wishes();
  const bool opensDoor = IsAsked(Behaviour::OpenDoor) || view->Doing() == Behaviour::OpenDoor;
  const bool isLed = input.pathfindingTruckDepotOrder || isLedOn_ || isBack_;
  const bool goesBack = isLed || (IsAsked(Behaviour::Move) && !view->isAtCar);
  return input.activeObj || input.searchObj || input.inDepot || (input.door && opensDoor) || DressesWound() || goesBack;
}

bool PlayerOffLineKeyBoradCtrl::DressesWound() const {
  return IsAsked(Behaviour::Treat) || view->Doing() == Behaviour::Treat;
}

// They must not hold him up while he is being beaten.
void PlayerOffLineKeyBoradCtrl::LeaveBoxOrCar() {
  if (view->Doing() == Behaviour::SearchList) view->methodCtrl->CloseListItemUI();
  if (!std::exchange(view->Wishes().inDepot, false)) return;
  SendMsgEasy(PvP_RoleUseItemTip::HideDepot);
  SendMsgEasy(PvP_RoleSkillPanel::HideDepot);
}

void PlayerOffLineKeyBoradCtrl::WalkToBox() {
  OffLineInputInfo& input = view->Wishes();
  const Vec3 place = input.activeObj->Point();
  if (GroundDistance(view->Position(), place) > input.activeObj->stopDis) {
    input.move = place;
    return;
  }
  const OffLineType kind = input.activeObj->searchType;
  input.isSearch = kind == OffLineType::SearchList || kind == OffLineType::Search;
  input.isPick = input.activeObj->IsPickedUp();
  const Ref<BoxCollectionUnit> reached = std::exchange(input.activeObj, nullptr);
  if (input.isSearch || input.isPick) input.searchObj = reached;
}

void PlayerOffLineKeyBoradCtrl::WalkBack() {
  OffLineInputInfo& input = view->Wishes();
  const Vec3 place = input.pathfindingTruckDepotOrder->Position();
  isBack_ = GroundDistance(view->Position(), place) <= kBackAtTheCar;
  if (isBack_)
    ClearAutoMove();
  else
    input.move = place;
}

void PlayerOffLineKeyBoradCtrl::ReadHeldKeys() {
  OffLineInputInfo& input = view->Wishes();
  input.isRun |= KeyInput::GetButton(KeyBtn::Sprint);
  input.isSneak |= KeyInput::GetButton(KeyBtn::Squat);
  const bool hasBandage = view->Numbers().CountInBag(ItemType::Pills, PlayerOffLineMethodCtrl::BandageId()) > 0;
  input.isTreat |= hasBandage && KeyInput::GetButton(KeyBtn::UseBandage);
  if (hasBandage && KeyInput::GetButtonDown(KeyBtn::UseBandage)) Ask(Behaviour::Treat);
  if (KeyInput::GetButtonDown(KeyBtn::Defense) && !GlobalConfig::IsOnPhone() &&
      view->Doing() == Behaviour::SearchList) {
    itemDown = true;
    view->methodCtrl->GetAllItem(input.searchObj.Get());
  }
  if (KeyInput::GetButtonUp(KeyBtn::Defense)) itemDown = false;
}

// A click beside an open box, or beside the choices at the car, only closes them. Whoever is being beaten strikes back.
void PlayerOffLineKeyBoradCtrl::ReadClickBeside() {
  const bool isOpen = view->Doing() == Behaviour::SearchList || view->Wishes().inDepot;
  if (!isOpen || overUI || isThrow || !Input::WentDown(Key::Mouse0) || view->IsChased()) return;
  Input::Take(Key::Mouse0);
  LeaveBoxOrCar();
}

// A second click in the first moments of a blow is made in a hurry. A later one means the next blow.
void PlayerOffLineKeyBoradCtrl::NoteBlow(Behaviour blow) {
  constexpr float kHurry = 0.2f;  // seconds
  if (view->Allows(blow))
    struckAt_ = Clock::Time();
  else if (view->Doing() != blow || Clock::Time() > struckAt_ + kHurry)
    Ask(blow);
}

void PlayerOffLineKeyBoradCtrl::ReadBlows() {
  OffLineInputInfo& input = view->Wishes();
  const bool isOnHud = overUI && DoesMouseAim();
  bool wanted[std::size(kBlows)]{};
  blowIsNew_ = false;
  for (size_t i = 0; i < std::size(kBlows); ++i) {
    const auto [key, blow] = kBlows[i];
    const bool isPressed = !isOnHud && KeyInput::GetButtonDown(key);
    if (isPressed && !isThrow) NoteBlow(blow);
    const bool isDue = !isThrow && Comes(blow);
    const bool isHeld = !isOnHud && !isThrow && KeyInput::GetButton(key) && !std::ranges::count(heldSinceWish_, key);
    wanted[i] = isPressed || isDue || isHeld;
    blowIsNew_ |= isPressed || isDue;
  }
  const auto [strikes, usesSkill] = wanted;
  if (!strikes && !usesSkill) return;

  if (isThrow && !GlobalConfig::IsOnPhone()) {
    SetAiming(false);
    if (!strikes) return;
    Ask(Behaviour::Throw, CursorDirection());
  } else {
    input.atkVote = GlobalConfig::IsOnPhone() ? view->GetAutoVote() : CursorDirection();
    input.isAtk_Normal = strikes;
    input.isAtk_Skill = usesSkill;
  }
  // Without a target `move` would be taken for a direction.
  ClearAutoMove();
  input.move = keyNor;
}

void PlayerOffLineKeyBoradCtrl::ReadWishes() {
  OffLineInputInfo& input = view->Wishes();
  input.isTreat |= Comes(Behaviour::Treat);
  if (!Comes(Behaviour::Throw)) return;
  input.throwDir = asked_.way;
  input.isThrow = true;
}

void PlayerOffLineKeyBoradCtrl::OfferBox() {
  std::erase(view->searchObjList, nullptr);
  // What he has emptied must not stand before a full one, or before a door.
  std::vector<Ref<BoxCollectionUnit>> offers = view->searchObjList;
  std::erase_if(offers, [](const Ref<BoxCollectionUnit>& box) { return !box->IsWorthSearching(); });
  if (view->Wishes().inDepot) offers.clear();
  // Whoever makes room in his bag does so for something else that lies here, or for what is behind the door.
  const bool isKeyTheDoors = view->Wishes().door && !GlobalConfig::IsOnPhone();
  if (offers.size() > 1 || isKeyTheDoors) std::erase(offers, OffLineScene::Current()->sack);
  near =
      Nearest(offers, [this](const BoxCollectionUnit& box) { return GroundDistance(view->Position(), box.Point()); });
  if (!near) SendMsgEasy(PVP_RoleObjTagIconPanel::SetHidePickTag, true);
  ShowTouchPrompt(!near ? TouchType::None : near->IsPickedUp() ? TouchType::Pick : TouchType::Search);
  if (!near) return;

  SendMsgEasy(PVP_RoleObjTagIconPanel::SetPosition, near->Point(), PVPKeyCode::Search);
  // The way out has the key, and the find a button. Thumbs have one for each.
  const bool isKeyTheCars = view->isAtCar && !GlobalConfig::IsOnPhone();
  if (!isKeyTheCars && KeyInput::GetButtonDown(KeyBtn::Touch)) Ask(Behaviour::Search);
  if (Comes(Behaviour::Search)) GoToOffer();
}

void PlayerOffLineKeyBoradCtrl::GoToOffer() {
  ClearAutoMove();
  view->Wishes().activeObj = near;
  StandStill();
  ShowTouchPrompt(TouchType::None);
  WalkToBox();
}

void PlayerOffLineKeyBoradCtrl::ShowTouchPrompt(TouchType offer) {
  for (const TouchType type : {TouchType::Pick, TouchType::Search}) {
    SendMsgEasy(type == offer ? PvP_RoleUseItemTip::ShowTouch : PvP_RoleUseItemTip::HideTouch, type);
    SendMsgEasy(type == offer ? PvP_RoleSkillPanel::Mobile_ShowTouch : PvP_RoleSkillPanel::Mobile_HideTouch, type);
  }
}

void PlayerOffLineKeyBoradCtrl::OfferDoor() {
  SendMsgEasy(PvP_RoleUseItemTip::ShowTouch, TouchType::Search);
  if (KeyInput::GetButtonDown(KeyBtn::Touch)) Ask(Behaviour::OpenDoor);
}

}  // namespace game::offline
