// From the controls to a command.
#include "game/battle/input/InputService.h"

#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/views/ViewPlayer.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/GlobalConfig.h"
#include "game/input/HeldWay.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/camera/Pointing.h"

namespace game {
namespace {

constexpr int kTicksOfABlow = 18;

struct UseKey {
  KeyBtn key{};
  BtnType latch{};
  InputCmdUseType use{};
  int id = 0;
};
// The first that is held counts.
constexpr UseKey kUseKeys[] = {
    {KeyBtn::Touch, BtnType::Touch},
    {KeyBtn::UseMolotov, BtnType::Oil},
    {KeyBtn::UseCastHp, BtnType::Hp, InputCmdUseType::CastHp, int(CastItem::Health)},
    {KeyBtn::UseCastVit, BtnType::Vit, InputCmdUseType::CastVit, int(CastItem::Breath)},
    {KeyBtn::UseBandage, BtnType::Badage, InputCmdUseType::Pills, kBandage},
};

// What the panels of the HUD order, each with a use of its own.
constexpr PVPKeyCode kOrders[] = {PVPKeyCode::ListItem,     PVPKeyCode::Drop,       PVPKeyCode::Pill,
                                  PVPKeyCode::ChangeWeapon, PVPKeyCode::MakeWeapon, PVPKeyCode::FixWeapon};

// The state that an order asks for, if it takes both hands. Nobody goes through a door in the middle of a blow.
PlayerBehaviorState WorkOf(const InputCmd& input) {
  using Use = InputCmdUseType;
  using enum PlayerBehaviorState;
  constexpr std::pair<Use, PlayerBehaviorState> kWorks[] = {{Use::Pills, UseItem},
                                                            {Use::Collect, CollectItem},
                                                            {Use::Portal, CollectItem},
                                                            {Use::ThrowStone, ThrowStone},
                                                            {Use::WeaponUse, ChangeWeapon},
                                                            {Use::WeaponMake, MakeWeapon},
                                                            {Use::WeaponRepair, RepairWeapon}};
  for (const auto& [use, work] : kWorks)
    if (input.Uses(use)) return work;
  if (input.Has(CmdKey::UseThings)) return None;
  return input.Has(CmdKey::Attack_Hight) ? Attack_Height : input.Has(CmdKey::Attack_Light) ? Attack_Light : None;
}

}  // namespace

void InputService::DoInit(const ServiceTable& table) {
  HOOK_OVER(&InputService::DoInit, IInputService::DoInit, this, table);
  IInputService::DoInit(table);
  checkData = {};
  ClearThing();
  RoleInputButton::Reset();
}

void InputService::DoAwake(Services& services) {
  HOOK(&InputService::DoAwake, this, services);
  map_ = BattleWorld::Current().map.get();
}

void InputService::DoStart() {
  HOOK(&InputService::DoStart, this);
  InitialCameraMatrix(BattleWorld::Current().sceneData->cameraOutdoorRotation);
}

void InputService::InitialCameraMatrix(FPVec3 rotation) {
  HOOK(&InputService::InitialCameraMatrix, this, rotation);
  cameraEuler = FPQuat::Euler({0, rotation.y, 0});
}

FPVec3 InputService::JoyStickToWorld(FPVec2 offset) const {
  HOOK(script::overload<FPVec3(FPVec2) const>(&InputService::JoyStickToWorld), this, offset);
  return JoyStickToWorld(FPVec3{offset.x, 0, offset.y});
}

FPVec3 InputService::JoyStickToWorld(FPVec3 offset) const {
  HOOK(script::overload<FPVec3(FPVec3) const>(&InputService::JoyStickToWorld), this, offset);
  const FPVec3 direction = (cameraEuler * offset).Normalized();
  return {direction.x, 0, direction.z};
}

void InputService::CaptureLocalInput() {
  HOOK_OVER(&InputService::CaptureLocalInput, IInputService::CaptureLocalInput, this);
  checkData.skillType = skillType;
  if (PerWorld<ui::EventSystem>().IsPointerOverUi() != overUI) {
    checkData.mouseOnUI = overUI = !overUI;
    UICursor::SetCursor(overUI ? "Normal" : "Aim");
  }
  NoteWhoAims();
  ReadClickBeside();
  NoteTaps();
  takesStick_ |= RoleInputButton::GetButtonDown(PVPKeyCode::JoyStick_Left);

  checkData.getAll = held_[size_t(KeyBtn::GetAllList)];
  if (checkData.getAll) PostToHud(PvP_RoleItemListPanel::SendGetAllbtnDown);
  if (KeyInput::GetButtonDown(KeyBtn::Bag)) PostToHud(PvP_NewBag::ShowBag);
  if (KeyInput::GetButtonDown(KeyBtn::Info)) PostToHud(PvP_NewBag::ShowInfo);

  const bool hasStones = slef && slef->truth().currArmsNum > 0;
  const bool changesMind = KeyInput::GetButtonDown(KeyBtn::Throw);
  SetThrowState(hasStones && checkData.isThrowState != changesMind);
}

// A click beside an open box only closes the box, unless there is somebody to strike.
void InputService::ReadClickBeside() const {
  const bool isBeside = Doing() == PlayerBehaviorState::ListItem && !overUI && !checkData.isThrowState;
  if (!isBeside || !engine::Input::WentDown(Key::Mouse0) || !OwnView() || OwnView()->NearestFoe()) return;
  engine::Input::Take(Key::Mouse0);
  HudActions::Current().CloseList({});
}

void InputService::NoteTaps() {
  const Keys before = held_;
  for (size_t key = size_t(KeyBtn::Up); key < held_.size(); ++key)
    held_[key] = KeyInput::GetButton(KeyBtn(key)) || KeyInput::GetButtonDown(KeyBtn(key));
  Keys pressed = held_ & ~before;
  // A click on the HUD is no blow, even if the pointer is elsewhere by the next tick.
  if (overUI && DoesMouseAim())
    for (const KeyBtn blow : {KeyBtn::Flip, KeyBtn::Thump}) pressed.reset(size_t(blow));
  tapped_ |= pressed;
  heldSinceOrder_ &= held_;
  if (inPortal) tapped_.reset(size_t(KeyBtn::Touch));  // or a second tap in the doorway would lead straight back
}

void InputService::SetThrowState(bool aiming) {
  if (std::exchange(checkData.isThrowState, aiming) == aiming) return;
  const ViewPlayer* view = OwnView();
  if (view && view->skillShow) view->skillShow->SetLocalScale(aiming ? Vec3::One() : Vec3{});
}

ViewPlayer* InputService::OwnView() const {
  return slef ? dynamic_cast<ViewPlayer*>(&slef->view()) : nullptr;
}

void InputService::Capture(InputCmd& input) {
  HOOK_OVER(&InputService::Capture, IInputService::Capture, this, input);
  data = RoleInputButton::GetClickData();
  BeginWayOut();
  CaptureStep(input);
  CaptureFight(input);
  if (input.HasDirection() || blowIsNew) isLedOn_ = false;
  CaptureUseKeys(input);
  CaptureClicks(input);
  AwaitHands(input);
  constexpr InputCmdUseType kCare[] = {InputCmdUseType::CastHp, InputCmdUseType::CastVit, InputCmdUseType::Pills};
  isLedOn_ |= isLed_ && std::ranges::any_of(kCare, [&](InputCmdUseType use) { return input.Uses(use); });
  AutoMoveCollect(input);
  AutoPortalCheck(input);
  StandToWork(input);
  LeaveList(input);
  NoteWhatCarriesIt(input);
  tapped_.reset();
}

// What he has asked for before comes first. At a portal the way ends, and behind it goes on, as it does when he has
// drunk a tonic. A thumb that is put on the stick ends it as well, even if it does not push.
void InputService::BeginWayOut() {
  BehaviorTree_Lockstep* guide = Guide();
  if (!guide) return;
  const bool isNew = guide->enabled && !isLed_;
  const bool dresses = workTicks_ > 0 || Doing() == PlayerBehaviorState::UseItem;
  const bool isBusy = orderTicks_ > 0 || walkingUp_ || dresses;
  if (isNew) {
    stepAtOrder_ = joyMove;
    NoteHeldKeys(false);
  }
  if (isNew && isBusy) isLedOn_ = true;
  if (std::exchange(takesStick_, false)) {
    isLedOn_ = false;
    guide->SetEnabled(false);
  } else if (isLedOn_) {
    guide->SetEnabled(false);
    if (!isBusy) HudActions::Current().FindWayOut();
    isLedOn_ = isBusy;
  }
  isLed_ = guide->enabled;
}

BehaviorTree_Lockstep* InputService::Guide() const {
  const auto* guide = slef ? slef->Find<BehaviorComponent>() : nullptr;
  return guide ? guide->value.get() : nullptr;
}

// Whoever runs up to a box and presses the key lets go of the others a moment later, or forgets to. So does whoever
// stops to dress a wound, or asks for the way out. What he has held since then does not take him away from it.
bool InputService::HeldSinceOrder() {
  constexpr auto kAtWork =
      PlayerBehaviorState::SearchItem | PlayerBehaviorState::ListItem | PlayerBehaviorState::UseItem;
  const bool lasts = carriedBy_ > 0 || isLed_ || isLedOn_ || workTicks_ > 0 || BelongTo(Doing(), kAtWork);
  if (!lasts || !IsStillHeld(joyMove, stepAtOrder_)) stepAtOrder_ = {};
  return stepAtOrder_ != FPVec2{};
}

void InputService::StandToWork(InputCmd& input) {
  constexpr int kTicksToBegin = 4;
  const bool isBoxOrStall = checkData.touchType == TouchType::Search || checkData.touchType == TouchType::Shop;
  const bool searches = input.Uses(InputCmdUseType::Collect) && isBoxOrStall;
  const bool dresses = input.Uses(InputCmdUseType::Pills) && Service<ItemService>().EatCheck(*slef, input.useID);
  --workTicks_;
  if (input.Has(CmdKey::UseThings) && WorkOf(input) != PlayerBehaviorState::None) workTicks_ = kTicksToBegin;
  if (!searches && !dresses) return;
  stepAtOrder_ = joyMove;
  input.ClearDirection();
}

// An open box must not hold up whoever walks on, strikes or throws, least of all while he is being beaten.
void InputService::LeaveList(InputCmd& input) const {
  const bool isAtList = Doing() == PlayerBehaviorState::ListItem && !input.Has(CmdKey::UseThings);
  if (!isAtList || (orderTicks_ <= 0 && !input.HasDirection())) return;
  for (const CmdKey blow : {CmdKey::Attack_Light, CmdKey::Attack_Hight}) input.Set(blow, false);
  input.Use(InputCmdUseType::CloseListItem);
}

void InputService::CaptureStep(InputCmd& input) {
  joyMove = {IsHeld(KeyBtn::Right) - IsHeld(KeyBtn::Left), IsHeld(KeyBtn::Up) - IsHeld(KeyBtn::Down)};
  if (joyMove == FPVec2{})
    joyMove =
        FPVec2::FromFloat({KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), KeyInput::GetAxis(KeyAxis::Joy1_Vertical)});
  if (!HeldSinceOrder()) input.SetJoyStickLeft(JoyStickToWorld(joyMove));
  input.Set(CmdKey::GhostRun, IsHeld(KeyBtn::Sprint));
  input.Set(CmdKey::Sneak, IsHeld(KeyBtn::Squat));
}

void InputService::CaptureFight(InputCmd& input) {
  ForgetHeldKeys();
  const bool phone = GlobalConfig::IsOnPhone();
  blowIsNew = tapped_[size_t(KeyBtn::Thump)] || tapped_[size_t(KeyBtn::Flip)];
  if (IsHeld(KeyBtn::Defense) && !blowIsNew && !WaitsToTakeAll()) return Strike(input, CmdKey::Define);
  if (IsHeld(KeyBtn::Thump)) {
    if (phone) return Strike(input, CmdKey::Attack_Hight);
    if (overUI && DoesMouseAim()) return;
    if (checkData.isThrowState) return SetThrowState(false);
    if (skillType != WeaponSkillType::None) Strike(input, CmdKey::Attack_Hight);
  } else if (IsHeld(KeyBtn::Flip)) {
    if (overUI && DoesMouseAim()) return;
    if (phone || !checkData.isThrowState) return Strike(input, CmdKey::Attack_Light);
    if (tapped_[size_t(KeyBtn::Flip)]) Throw(input, true);  // and not by a blow that he still holds
  } else if (RoleInputButton::GetButton(PVPKeyCode::Stone)) {
    Throw(input, false);
  }
}

// One key is bound to the guard and to taking all. Pressed while a box is still being searched, it must not break that
// off.
bool InputService::WaitsToTakeAll() const {
  Key guard{}, takeAll{};
  const bool shared = KeyInput::LookBtn(KeyBtn::Defense, guard) && KeyInput::LookBtn(KeyBtn::GetAllList, takeAll) &&
                      guard == takeAll && !GlobalConfig::IsOnPhone();
  return shared && Doing() == PlayerBehaviorState::SearchItem;
}

PlayerBehaviorState InputService::Doing() const {
  const auto* predicted = slef ? slef->Find<OperateDataComponent>() : nullptr;
  return predicted ? predicted->currentRequest.state() : PlayerBehaviorState::None;
}

// With a mouse the player stands still for it. On a phone the guard faces the way of the stick.
void InputService::Strike(InputCmd& input, CmdKey key) {
  if (!GlobalConfig::IsOnPhone()) input.ClearDirection();
  const bool alongTheStick = GlobalConfig::IsOnPhone() && key == CmdKey::Define;
  if (ViewPlayer* view = OwnView(); view && !alongTheStick) view->GetAtkPos();
  rote = RoleInputButton::GetJoyStick(alongTheStick ? PVPKeyCode::JoyStick_Left : PVPKeyCode::JoyStick_Right);
  input.SetJoyStickRight(JoyStickToWorld(rote));
  input.Set(CmdKey::Look);
  input.Set(key);
}

void InputService::Aim(InputCmd& input, FPVec3 way) {
  input.ClearDirection();
  input.SetJoyStickRight(way);
  input.Set(CmdKey::Look);
}

void InputService::Throw(InputCmd& input, bool stickIsInWorld) {
  rote = RoleInputButton::GetJoyStick(PVPKeyCode::Stone);
  Aim(input, stickIsInWorld ? FPVec3{rote.x, 0, rote.y} : JoyStickToWorld(rote));
  input.Use(InputCmdUseType::ThrowStone, FlyItemService::kStone);
  SetThrowState(false);
}

// A key acts once for each press, and a press that finds nothing to do is spent.
void InputService::CaptureUseKeys(InputCmd& input) {
  const UseKey* pressed = std::ranges::find_if(kUseKeys, [this](const UseKey& each) { return IsHeld(each.key); });
  if (pressed == std::end(kUseKeys)) {
    touchType = BtnType::None;
    return;
  }
  if (std::exchange(touchType, pressed->latch) == pressed->latch && !tapped_[size_t(pressed->key)]) return;
  if (touchType == BtnType::Touch) return Touch(input);
  if (touchType != BtnType::Oil) return input.Use(pressed->use, pressed->id);
  if (checkData.touchType == TouchType::Thorn && thingOthers)
    input.Use(InputCmdUseType::UseOil, thingOthers->goods.SID);
}

// What takes both hands comes as soon as they are free, unless he asks for something else before, guards himself
// or turns away.
void InputService::AwaitHands(InputCmd& input) {
  const PlayerBehaviorState work = WorkOf(input);
  const bool isBlow = BelongTo(work, PlayerBehaviorState::Attack);
  const bool isNew = isBlow ? blowIsNew : work != PlayerBehaviorState::None;
  if (isNew && IsAtItAlready(work)) return input.ClearUse();
  if (isNew) {
    order_ = input;
    orderTicks_ = kTicksOfABlow;
    carriedBy_ = 0;
    stepBeforeOrder_ = joyMove;
    NoteHeldKeys(isBlow);
  } else if ((orderTicks_ > 0 || carriedBy_ > 0) && ThinksBetter()) {
    orderTicks_ = carriedBy_ = 0;
  }
  if (orderTicks_ > 0 && (isNew || !input.Has(CmdKey::UseThings))) CarryOut(input, isNew);
  if (!input.Has(CmdKey::UseThings)) return;
  for (const CmdKey blow : {CmdKey::Attack_Light, CmdKey::Attack_Hight, CmdKey::Define}) input.Set(blow, false);
}

void InputService::CarryOut(InputCmd& input, bool isNew) {
  const PlayerBehaviorState work = WorkOf(order_);
  if (BelongTo(Doing(), BehaviorRequest::LimitState(work))) {
    using enum PlayerBehaviorState;
    if (!BelongTo(Doing(), UseItem | Stun | LayDown)) --orderTicks_;  // those take their time
    return input.ClearUse();
  }
  orderTicks_ = 0;
  if (isNew) return;
  blowIsNew = BelongTo(work, PlayerBehaviorState::Attack);
  if (blowIsNew) return Strike(input, order_.Has(CmdKey::Attack_Hight) ? CmdKey::Attack_Hight : CmdKey::Attack_Light);
  if (order_.Uses(InputCmdUseType::ThrowStone)) Aim(input, order_.JoyStickRight());
  input.Use(order_.useType, order_.useID, order_.useNum);
}

// A door is the only one that the truth lets through whatever it finds him doing.
void InputService::NoteWhatCarriesIt(const InputCmd& input) {
  const PlayerBehaviorState work = WorkOf(input);
  const bool isBlow = BelongTo(work, PlayerBehaviorState::Attack);
  if (orderTicks_ > 0 || work == PlayerBehaviorState::None || work != WorkOf(order_)) return;
  if (isBlow ? blowIsNew : !input.Uses(InputCmdUseType::Portal)) carriedBy_ = input.inputIndex;
}

// Where the relay has skipped a command, a blow ends a tick later than predicted, and an order may come too early. Then
// it waits again.
void InputService::HearTruth(int index, PlayerBehaviorState state, bool isNew) {
  HOOK_OVER(&InputService::HearTruth, IInputService::HearTruth, this, index, state, isNew);
  if (carriedBy_ == 0 || index < carriedBy_) return;
  const PlayerBehaviorState work = WorkOf(order_);
  if (isNew && state == work) {
    orderTicks_ = carriedBy_ = 0;
  } else if (orderTicks_ <= 0) {
    const bool areFull = BelongTo(state, BehaviorRequest::LimitState(work));
    areFull ? orderTicks_ = kTicksOfABlow : carriedBy_ = 0;
  }
}

// Whoever presses twice in a hurry means it once. Later in a blow he means the next one.
bool InputService::IsAtItAlready(PlayerBehaviorState work) const {
  constexpr FP kHurry = FP(1) / 5;  // seconds
  if (Doing() != work || work == PlayerBehaviorState::ThrowStone) return false;
  return !BelongTo(work, PlayerBehaviorState::Attack) || slef->Get<OperateDataComponent>().working.stateTime < kHurry;
}

// The blows and the guard that he has held since an order do not keep him from it. A blow is often held to be followed
// by others.
void InputService::NoteHeldKeys(bool isBlow) {
  for (const KeyBtn key : {KeyBtn::Flip, KeyBtn::Thump, KeyBtn::Defense})
    heldSinceOrder_[size_t(key)] = held_[size_t(key)] && (!isBlow || key == KeyBtn::Defense);
}

void InputService::ForgetHeldKeys() {
  using enum PlayerBehaviorState;
  const bool lasts = orderTicks_ > 0 || carriedBy_ > 0 || workTicks_ > 0 || walkingUp_ || isLed_ || isLedOn_;
  if (!lasts && !BelongTo(Doing(), Attack | UseThings | Collect | UseItem | ListItem)) heldSinceOrder_.reset();
}

void InputService::CaptureClicks(InputCmd& input) {
  const auto takeAndRelease = [](PVPKeyCode key) {
    const bool pressed = RoleInputButton::GetButtonDown(key);
    if (pressed) RoleInputButton::SetButtonTouch(key, false);
    return pressed;
  };
  if (takeAndRelease(PVPKeyCode::AllListItem)) {
    input.Set(CmdKey::Define, false);  // the guard shares its key, and would keep the list open
    input.Use(data.useType, data.useID);
  } else if (takeAndRelease(PVPKeyCode::CloseListItem)) {
    input.Use(data.useType);
  } else if (std::ranges::any_of(kOrders, RoleInputButton::GetButtonDown)) {
    input.Use(data.useType, data.useID, data.useNum);
  } else if (takeAndRelease(PVPKeyCode::Buy)) {
    input.castId = data.castId;
    input.castNum = data.castNum;
    input.shopId = data.shopId;
  }
}

TYPES(InputService, BtnType, TouchType);
LIVE_FIELDS(InputService, map_);

}  // namespace game
