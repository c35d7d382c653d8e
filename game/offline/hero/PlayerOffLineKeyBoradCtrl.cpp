#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/core/GlobalConfig.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/camera/Pointing.h"
#include "game/input/camera/ViewHeading.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr std::pair<KeyBtn, Behaviour> kBlows[] = {{KeyBtn::Flip, Behaviour::Atk_Normal},
                                                   {KeyBtn::Thump, Behaviour::Atk_Skill}};

}  // namespace

PlayerOffLineKeyBoradCtrl::PlayerOffLineKeyBoradCtrl(PlayerOffLineView* hero) : view(hero) {}

void PlayerOffLineKeyBoradCtrl::UpdateInput() {
  HOOK(&PlayerOffLineKeyBoradCtrl::UpdateInput, this);
  const OffLineInputInfo& input = view->Wishes();
  FollowPointer();
  if (input.door_currEnter) {  // in a house the pointer leads the hero over the house's map
    hands_.Forget();
    return TellOffer();
  }
  FeelHands();
  if (input.activeObj) WalkToBox();
  FollowWayOut();
  if (KeyInput::GetButtonDown(KeyBtn::Throw)) SetAiming(!isThrow && view->Numbers().stoneNum > 0);
  ReadHeldKeys();
  ReadClickBeside();
  ReadBlows();
  const bool strikes = input.isAtk_Normal || input.isAtk_Skill;
  if (!strikes) ReadOrders();
  if (strikes || keyNor != Vec3{}) LeaveBoxOrCar();
  if (!input.activeObj && !input.searchObj) OfferBox();
  const bool isAtDoor = input.door && !near && !GlobalConfig::IsOnPhone();
  if (isAtDoor && KeyInput::GetButtonDown(KeyBtn::Touch)) Ask(Behaviour::OpenDoor);
  if (input.door && IsDue(Behaviour::OpenDoor)) view->Request(Behaviour::OpenDoor);
  TellOffer();
}

void PlayerOffLineKeyBoradCtrl::Ask(Behaviour deed, Vec3 way) {
  using enum CharactorBehaviourState;
  if (view->Doing() == deed && (deed == Treat || deed == OpenDoor)) return StandStill();  // the hero is at it already
  if (deed != Treat) wayOut_.End();
  hands_.Ask({deed, way});
  if (deed == Treat || deed == Throw) LeaveBoxOrCar();
  const bool isAtWork = view->Doing() == Search || view->Doing() == OpenDoor;
  if (deed == Treat && isAtWork) view->Request(StateEnd);
}

void PlayerOffLineKeyBoradCtrl::FindWayOut() {
  wayOut_.Press();
  StandStill();
  LeaveBoxOrCar();
}

bool PlayerOffLineKeyBoradCtrl::IsDue(Behaviour deed) {
  const Order* order = hands_.Waiting();
  if (!order || order->deed != deed || !view->Allows(deed)) return false;
  hands_.Forget();
  return true;
}

void PlayerOffLineKeyBoradCtrl::ClearAutoMove() {
  HOOK(&PlayerOffLineKeyBoradCtrl::ClearAutoMove, this);
  view->Wishes().activeObj = nullptr;
  view->Wishes().pathfindingTruckDepotOrder = nullptr;
  wayOut_.End();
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
  NoteAimingDevice();
  if (overUI == PerWorld<ui::EventSystem>().IsPointerOverUi()) return;
  checkData.mouseOnUI = overUI = !overUI;
  UICursor::SetCursor(overUI ? "Normal" : "Aim");
}

void PlayerOffLineKeyBoradCtrl::SetAiming(bool aiming) {
  isThrow = aiming && view->skillShow;
  if (view->skillShow) view->skillShow->SetLocalScale(isThrow ? Vec3::One() : Vec3{});
}

void PlayerOffLineKeyBoradCtrl::FeelHands() {
  const Vec3 way = KeyInput::GetWay();
  Controls now{{way.x, way.z}};
  for (const auto& [key, blow] : kBlows) {
    now.held[size_t(key)] = KeyInput::GetButton(key);
    now.pressed[size_t(key)] = KeyInput::GetButtonDown(key);
  }
  now.held[size_t(KeyBtn::Sprint)] = KeyInput::GetButton(KeyBtn::Sprint);
  now.pressed[size_t(KeyBtn::Sprint)] = KeyInput::GetButtonDown(KeyBtn::Sprint);
  hands_.Feel(now, IsAtWork(), [this](const Order& order) { return LeadsTo(order.deed); });
  keyNor = Way();
  // On a phone, touching the stick ends the hero's way to the car, even before the stick is pushed.
  const bool takesStick = RoleInputButton::GetButtonDown(PVPKeyCode::JoyStick_Left);
  if (keyNor != Vec3{} || (takesStick && wayOut_.IsLed())) ClearAutoMove();
  view->Wishes().move = keyNor;
}

// Way returns the direction on the ground that the player steers in.
Vec3 PlayerOffLineKeyBoradCtrl::Way() const {
  return (ViewHeading() * Vec3{hands_.Way().x, 0, hands_.Way().y}).Flat().Normalized();
}

bool PlayerOffLineKeyBoradCtrl::IsAtWork() const {
  const OffLineInputInfo& input = view->Wishes();
  const bool isBusy = view->Doing() == Behaviour::Treat || view->Doing() == Behaviour::OpenDoor;
  return input.activeObj || input.searchObj || input.inDepot || wayOut_.IsLed() || isBusy;
}

// LeadsTo says whether the player steers towards the box or the door of an earlier order, which then stays. An order to
// pick something up always stays, because the hero does that before going on.
bool PlayerOffLineKeyBoradCtrl::LeadsTo(Behaviour deed) const {
  const auto leadsTo = [this](Vec3 place) { return Dot(Way(), place - view->Position()) > 0; };
  if (deed == Behaviour::Search && near) return near->IsPickedUp() || leadsTo(near->Point());
  const Ref<SearchDoorObj>& door = view->Wishes().door;
  return deed == Behaviour::OpenDoor && door && leadsTo(door->Owner().Position());
}

bool PlayerOffLineKeyBoradCtrl::RunsFromFight() const {
  const Vec3 ahead = ViewHeading().Inverse() * CursorDirection();
  return hands_.RunsFrom({ahead.x, ahead.z});
}

// An open box or boot must not hold the hero up during an attack.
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

// FollowWayOut leads the hero to the car, and on to the GO mat. An order given earlier and a bandage come first.
void PlayerOffLineKeyBoradCtrl::FollowWayOut() {
  using enum WayOut::Next;
  OffLineInputInfo& input = view->Wishes();
  Ref<Object>& goal = input.pathfindingTruckDepotOrder;
  const WayOut::Next next =
      wayOut_.Feel({.isAtStep = view->IsAtWayOut(), .isHunted = view->IsChased(), .canAsk = true});
  if (next == Stand) view->TellBeforeLeaving(true);
  if (next == WayOut::Next::Ask) view->Leave();
  const bool isBusy = hands_.Waiting() || input.activeObj || view->Doing() == Behaviour::Treat;
  if (isBusy || (next != Lead && next != GoOn)) return void(goal = nullptr);
  if (next == GoOn) view->StepOntoExit();
  if (next == Lead && !goal) view->PathFindingTruckDepot();
  if (goal) input.move = goal->Position();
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

// A click beside an open box, or beside the choices at the car, only closes them. While the hero is being attacked it
// strikes instead.
void PlayerOffLineKeyBoradCtrl::ReadClickBeside() {
  const bool isOpen = view->Doing() == Behaviour::SearchList || view->Wishes().inDepot;
  if (!isOpen || overUI || isThrow || !Input::WentDown(Key::Mouse0) || view->IsChased()) return;
  Input::Take(Key::Mouse0);
  LeaveBoxOrCar();
}

void PlayerOffLineKeyBoradCtrl::ReadBlows() {
  OffLineInputInfo& input = view->Wishes();
  const bool isOnHud = overUI && DoesMouseAim();
  bool wanted[std::size(kBlows)]{};
  blowIsNew_ = false;
  for (size_t i = 0; i < std::size(kBlows); ++i) {
    const auto [key, blow] = kBlows[i];
    const bool isPressed = !isOnHud && KeyInput::GetButtonDown(key);
    const bool isSameBlow = view->Doing() == blow && MeansSameBlow(Clock::Time() - struckAt_);
    if (isPressed && !isThrow && !isSameBlow && (view->Allows(blow) || !RunsFromFight())) Ask(blow);
    const bool isDue = !isThrow && IsDue(blow);
    const bool isHeld = !isOnHud && !isThrow && hands_.Hold(key);
    wanted[i] = isPressed || isDue || isHeld;
    if (wanted[i] && view->Allows(blow)) struckAt_ = Clock::Time();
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
  // Without its target `move` would be read as a direction.
  ClearAutoMove();
  input.move = keyNor;
}

void PlayerOffLineKeyBoradCtrl::ReadOrders() {
  OffLineInputInfo& input = view->Wishes();
  input.isTreat |= IsDue(Behaviour::Treat);
  const Vec3 way = hands_.Waiting() ? hands_.Waiting()->way : Vec3{};
  if (!IsDue(Behaviour::Throw)) return;
  input.throwDir = way;
  input.isThrow = true;
}

void PlayerOffLineKeyBoradCtrl::OfferBox() {
  std::erase(view->searchObjList, nullptr);
  // An empty box must not be offered instead of a full one or a door.
  std::vector<Ref<BoxCollectionUnit>> offers = view->searchObjList;
  std::erase_if(offers, [](const Ref<BoxCollectionUnit>& box) { return !box->IsWorthSearching(); });
  if (view->Wishes().inDepot) offers.clear();
  // A player who lays something down makes room in the bag for another find, or for what is behind the door. So the
  // sack with it is offered last, and so are bricks to a hero who can carry no more of them.
  const bool hasAllBricks = view->Numbers().stoneNum >= view->Numbers().maxStoneNum;
  const auto canWait = [hasAllBricks](const Ref<BoxCollectionUnit>& box) {
    return box == OffLineScene::Current()->sack || (hasAllBricks && box->searchType == OffLineType::BrickPick);
  };
  const bool isKeyTheDoors = view->Wishes().door && !GlobalConfig::IsOnPhone();
  if (isKeyTheDoors || !std::ranges::all_of(offers, canWait)) std::erase_if(offers, canWait);
  near =
      Nearest(offers, [this](const BoxCollectionUnit& box) { return GroundDistance(view->Position(), box.Point()); });
  if (!near) return;
  // At the car the touch key means the way out, and the find has a button. On a phone each has a button.
  const bool isKeyTheCars = view->isAtCar && !GlobalConfig::IsOnPhone();
  if (!isKeyTheCars && KeyInput::GetButtonDown(KeyBtn::Touch)) Ask(Behaviour::Search);
  if (IsDue(Behaviour::Search)) GoToOffer();
}

void PlayerOffLineKeyBoradCtrl::GoToOffer() {
  ClearAutoMove();
  view->Wishes().activeObj = near;
  StandStill();
  WalkToBox();
}

TouchOffer PlayerOffLineKeyBoradCtrl::Offered() const {
  const OffLineInputInfo& input = view->Wishes();
  if (input.door_currEnter || input.activeObj || input.searchObj) return {};
  if (near) return {near->IsPickedUp() ? TouchType::Pick : TouchType::Search, near->Point()};
  // On a phone a door has a button of its own.
  return {input.door && !GlobalConfig::IsOnPhone() ? TouchType::Search : TouchType::None};
}

// The HUD is told only when the offer changes. A panel that is built anew asks for it.
void PlayerOffLineKeyBoradCtrl::TellOffer() {
  const TouchOffer offer = Offered();
  if (std::exchange(told_, offer) == offer) return;
  for (const TouchType type : {TouchType::Pick, TouchType::Search}) {
    const bool isIt = type == offer.type;
    SendMsgEasy(isIt ? PvP_RoleUseItemTip::ShowTouch : PvP_RoleUseItemTip::HideTouch, type);
    SendMsgEasy(isIt ? PvP_RoleSkillPanel::Mobile_ShowTouch : PvP_RoleSkillPanel::Mobile_HideTouch, type);
  }
  if (offer.place)
    SendMsgEasy(PVP_RoleObjTagIconPanel::SetPosition, *offer.place, PVPKeyCode::Search);
  else
    SendMsgEasy(PVP_RoleObjTagIconPanel::SetHidePickTag, true);
}

}  // namespace game::offline
