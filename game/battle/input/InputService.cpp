// How InputService turns the controls into a command.
#include "game/battle/input/InputService.h"

#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/GlobalConfig.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/StaticData.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"
#include "game/input/camera/Pointing.h"

namespace game {
namespace {

struct UseKey {
  KeyBtn key{};
  BtnType latch{};
  InputCmdUseType use{};
  int id = 0;
};
// If several of these keys are held, the first one counts.
constexpr UseKey kUseKeys[] = {
    {KeyBtn::Touch, BtnType::Touch},
    {KeyBtn::UseMolotov, BtnType::Oil},
    {KeyBtn::UseCastHp, BtnType::Hp, InputCmdUseType::CastHp, int(CastItem::Health)},
    {KeyBtn::UseCastVit, BtnType::Vit, InputCmdUseType::CastVit, int(CastItem::Breath)},
    {KeyBtn::UseBandage, BtnType::Badage, InputCmdUseType::Pills, kBandage},
};

// The buttons of the HUD's panels that give an order with a use.
constexpr PVPKeyCode kOrders[] = {PVPKeyCode::ListItem,     PVPKeyCode::Drop,       PVPKeyCode::Pill,
                                  PVPKeyCode::ChangeWeapon, PVPKeyCode::MakeWeapon, PVPKeyCode::FixWeapon};

// WorkOf returns the state that an order asks for, if it needs both hands. A portal counts as such work, so that nobody
// goes through it in the middle of a blow.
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

bool Carries(const InputCmd& input, const InputCmd& order) {
  return WorkOf(input) == WorkOf(order) && input.useType == order.useType;
}

}  // namespace

void InputService::DoInit(const ServiceTable& table) {
  HOOK_OVER(&InputService::DoInit, IInputService::DoInit, this, table);
  IInputService::DoInit(table);
  checkData = {};
  ClearThing();
  toTake_.clear();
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
  NoteAimingDevice();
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

// ReadClickBeside closes an open box by a click beside it. The click does nothing else, unless there is a foe to
// strike.
void InputService::ReadClickBeside() const {
  const bool isBeside = Doing() == PlayerBehaviorState::ListItem && !overUI && !checkData.isThrowState;
  if (!isBeside || !engine::Input::WentDown(Key::Mouse0) || !slef || slef->view().SeesFoe()) return;
  engine::Input::Take(Key::Mouse0);
  RoleInputButton::SetClickData(0, 0, int(InputCmdUseType::CloseListItem));
  RoleInputButton::SetButtonTouch(PVPKeyCode::CloseListItem, true);
}

void InputService::NoteTaps() {
  const Controls::Keys before = held_;
  for (size_t key = size_t(KeyBtn::Up); key < held_.size(); ++key)
    held_[key] = KeyInput::GetButton(KeyBtn(key)) || KeyInput::GetButtonDown(KeyBtn(key));
  Controls::Keys pressed = held_ & ~before;
  // A click on the HUD is no blow, even if the pointer has left the HUD by the next tick.
  if (overUI && DoesMouseAim())
    for (const KeyBtn blow : {KeyBtn::Flip, KeyBtn::Thump}) pressed.reset(size_t(blow));
  tapped_ |= pressed;
  if (inPortal) tapped_.reset(size_t(KeyBtn::Touch));  // a second tap in the doorway would lead straight back
}

void InputService::SetThrowState(bool aiming) {
  if (std::exchange(checkData.isThrowState, aiming) == aiming) return;
  if (slef) slef->view().ShowThrow(aiming);
}

// Capture fills the command step by step. This is all that a step may undo of what the steps before it have written:
//
//   FeelHands        nothing. It writes nothing either, but says which of the keys still count.
//   CaptureStep      nothing
//   CaptureFight     the direction, for a throw, and with a mouse for a blow or the guard, too
//   CaptureUseKeys   a throw, for the use of a key
//   CaptureClicks    either, for what a button of the HUD asks for; and the guard, if its key takes all
//   LeadOut          nothing. It ends the way out if anything was written but a gait, a drink or a bandage.
//   WaitForHands     what needs both hands, until they are free; then the direction. Blows give way to any use and
//                    to an order that waits, the guard to a use.
//   AutoMoveCollect  a search or pick-up out of reach, for the direction that leads there
//   AutoPortalCheck  any use, for the portal underfoot; and for good the order that waits, and the way out
//   SeeToList        blows, when it closes the open box. It leaves a command alone that uses something.
//   SendOrder        nothing. It notes whether the order that waits is on its way.
//
// CaptureInput then pauses the tree that leads the player out, if the command says anything but a gait.
void InputService::Capture(InputCmd& input) {
  HOOK_OVER(&InputService::Capture, IInputService::Capture, this, input);
  data = RoleInputButton::GetClickData();
  FeelHands();
  CaptureStep(input);
  CaptureFight(input);
  CaptureUseKeys(input);
  CaptureClicks(input);
  LeadOut(input);
  WaitForHands(input);
  AutoMoveCollect(input);
  AutoPortalCheck(input);
  SeeToList(input);
  SendOrder(input);
  tapped_.reset();
}

void InputService::FeelHands() {
  using enum PlayerBehaviorState;
  joyMove = {IsHeld(KeyBtn::Right) - IsHeld(KeyBtn::Left), IsHeld(KeyBtn::Up) - IsHeld(KeyBtn::Down)};
  if (joyMove == FPVec2{})
    joyMove =
        FPVec2::FromFloat({KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), KeyInput::GetAxis(KeyAxis::Joy1_Vertical)});
  const bool isAtWork = wayOut_.IsLed() || BelongTo(Doing(), Attack | UseThings | Collect | UseItem | ListItem);
  hands_.Feel({joyMove.ToFloat(), held_, tapped_}, isAtWork, [this](const InputCmd& order) { return GoesWith(order); });
}

// GoesWith says whether the order stays as it is although the player has pressed something new. An order to touch a
// thing stays if only the guard's key was pressed, because that key may also be the one that takes all.
bool InputService::GoesWith(const InputCmd& order) const {
  const bool hasBegun = !hands_.Waiting();
  const auto unbrokenByAStep = BehaviorRequest::LimitState(PlayerBehaviorState::Move_Normal);
  if (hasBegun && BelongTo(WorkOf(order), unbrokenByAStep)) return true;
  const bool touches = order.Uses(InputCmdUseType::Collect) || order.Uses(InputCmdUseType::Portal);
  const auto* thing = touches ? BattleWorld::Current().goods->Find<ThingStatePVP>(order.useID) : nullptr;
  return thing && (hands_.Way() == Vec2{} || (!hasBegun && LeadsTo(*thing)));
}

void InputService::FindWayOut() {
  BehaviorTree_Lockstep* guide = Guide();
  if (!guide) return;
  guide->SetEnabled(false);  // it begins anew, and says again why the player waits at thorns
  hands_.Overlook();
  wayOut_.Press();
}

// LeadOut lets the tree that walks to an exit steer, but carries out an earlier order first. The player takes the
// controls back by steering, or by putting a thumb on the stick, even without a push. A tonic or a bandage does not
// take them back.
void InputService::LeadOut(const InputCmd& input) {
  using enum InputCmdUseType;
  const bool takesStick = std::exchange(takesStick_, false);
  BehaviorTree_Lockstep* guide = Guide();
  if (!guide || !wayOut_.IsLed()) return;
  InputCmd steering = input;
  for (const CmdKey gait : {CmdKey::GhostRun, CmdKey::Sneak}) steering.Set(gait, false);
  if (input.Uses(CastHp) || input.Uses(CastVit) || input.Uses(Pills)) steering.ClearUse();
  if (takesStick || !steering.IsEmpty()) wayOut_.End();
  const bool isBusy = hands_.Waiting() || Doing() == PlayerBehaviorState::UseItem;
  guide->SetEnabled(wayOut_.IsLed() && !wayOut_.Stands() && !isBusy);
}

BehaviorTree_Lockstep* InputService::Guide() const {
  const auto* guide = slef ? slef->Find<BehaviorComponent>() : nullptr;
  return guide ? guide->value.get() : nullptr;
}

void InputService::CaptureStep(InputCmd& input) {
  if (hands_.Way() != Vec2{}) input.SetJoyStickLeft(JoyStickToWorld(joyMove));
  input.Set(CmdKey::GhostRun, IsHeld(KeyBtn::Sprint));
  input.Set(CmdKey::Sneak, IsHeld(KeyBtn::Squat));
}

void InputService::CaptureFight(InputCmd& input) {
  const bool phone = GlobalConfig::IsOnPhone();
  blowIsNew = tapped_[size_t(KeyBtn::Thump)] || tapped_[size_t(KeyBtn::Flip)];
  if (hands_.Hold(KeyBtn::Defense) && !blowIsNew && !WaitsToTakeAll()) return Strike(input, CmdKey::Define);
  if (hands_.Hold(KeyBtn::Thump)) {
    if (phone) return Strike(input, CmdKey::Attack_Hight);
    if (overUI && DoesMouseAim()) return;
    if (checkData.isThrowState) return SetThrowState(false);
    if (skillType != WeaponSkillType::None) Strike(input, CmdKey::Attack_Hight);
  } else if (hands_.Hold(KeyBtn::Flip)) {
    if (overUI && DoesMouseAim()) return;
    if (phone || !checkData.isThrowState) return Strike(input, CmdKey::Attack_Light);
    if (tapped_[size_t(KeyBtn::Flip)]) Throw(input, true);  // a blow that is still held must not throw
  } else if (RoleInputButton::GetButton(PVPKeyCode::Stone)) {
    Throw(input, false);
  }
}

// WaitsToTakeAll is for players who have bound one key to the guard and to taking all. If it is pressed while a box is
// still being searched, the guard must not break off the search.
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

// Strike makes the player stand still if there is a mouse. On a phone, the guard faces in the direction of the stick.
void InputService::Strike(InputCmd& input, CmdKey key) {
  if (!GlobalConfig::IsOnPhone()) input.ClearDirection();
  const bool alongTheStick = GlobalConfig::IsOnPhone() && key == CmdKey::Define;
  if (slef && !alongTheStick) slef->view().GetAtkPos();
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

// CaptureUseKeys lets a key act once for each press. A press that finds nothing to do is spent.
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
    return input.Use(InputCmdUseType::UseOil, thingOthers->goods.SID);
  constexpr TxT kOnlyAtThorns{19158};
  const bool isAtBurningThorns = thingOthers && thingOthers->goods.type == GoodsType::ThingThorn;
  if (!isAtBurningThorns && CastItemCount(*slef, CastItem::Oil) > 0) TellLine(*slef, kOnlyAtThorns);
}

// WaitForHands lets an order that needs both hands wait until they are free.
void InputService::WaitForHands(InputCmd& input) {
  const PlayerBehaviorState work = WorkOf(input);
  const bool isHeldBlow = BelongTo(work, PlayerBehaviorState::Attack) && !blowIsNew;
  if (work != PlayerBehaviorState::None && !isHeldBlow) {
    const bool handsAreFull = BelongTo(Doing(), BehaviorRequest::LimitState(work));
    const bool runs = BelongTo(work, PlayerBehaviorState::Attack) && hands_.RunsFrom(rote.ToFloat());
    if (!IsAtItAlready(work) && !(handsAreFull && runs)) hands_.Ask(input);
    input.ClearUse();
  }
  const bool usesSomething = input.Has(CmdKey::UseThings);
  const InputCmd* order = usesSomething ? nullptr : hands_.Waiting();
  if (order || usesSomething)
    for (const CmdKey blow : {CmdKey::Attack_Light, CmdKey::Attack_Hight}) input.Set(blow, false);
  if (order && !BelongTo(Doing(), BehaviorRequest::LimitState(WorkOf(*order)))) Begin(input, *order);
  if (input.Has(CmdKey::UseThings)) input.Set(CmdKey::Define, false);
}

void InputService::Begin(InputCmd& input, const InputCmd& order) {
  if (!order.Has(CmdKey::UseThings)) {
    blowIsNew = true;
    return Strike(input, order.Has(CmdKey::Attack_Hight) ? CmdKey::Attack_Hight : CmdKey::Attack_Light);
  }
  input.ClearDirection();
  if (order.Uses(InputCmdUseType::ThrowStone)) Aim(input, order.JoyStickRight());
  input.Use(order.useType, order.useID, order.useNum);
}

// SendOrder need not wait for the result of a portal, because the truth lets the player through a door whatever the
// player is doing.
void InputService::SendOrder(const InputCmd& input) {
  const InputCmd* order = hands_.Waiting();
  if (order && Carries(input, *order))
    order->Uses(InputCmdUseType::Portal) ? hands_.Forget() : hands_.Send(input.inputIndex);
}

// OfferInput forgets the order if the prediction has struck it out of the command, because the player may not carry it
// out.
void InputService::OfferInput(const InputCmd& cmd) {
  HOOK_OVER(&InputService::OfferInput, IInputService::OfferInput, this, cmd);
  IInputService::OfferInput(cmd);
  if (hands_.WasSentWith(cmd.inputIndex) && !Carries(cmd, *hands_.Latest())) hands_.Forget();
}

// HearTruth may hear that the hands were full: if the relay has skipped a command, a blow ends a tick later than
// predicted, and the order has come too early.
void InputService::HearTruth(int index, PlayerBehaviorState state, bool isNew) {
  HOOK_OVER(&InputService::HearTruth, IInputService::HearTruth, this, index, state, isNew);
  const InputCmd* order = hands_.Latest();
  if (!order) return;
  const PlayerBehaviorState work = WorkOf(*order);
  const bool wereFull = BelongTo(state, BehaviorRequest::LimitState(work));
  hands_.Hear(index, isNew && state == work ? OrderResult::Done
                     : wereFull             ? OrderResult::HandsWereFull
                                            : OrderResult::Refused);
}

bool InputService::IsAtItAlready(PlayerBehaviorState work) const {
  if (Doing() != work || work == PlayerBehaviorState::ThrowStone) return false;
  const FP secondsIntoIt = slef->Get<OperateDataComponent>().working.stateTime;
  return !BelongTo(work, PlayerBehaviorState::Attack) || MeansSameBlow(secondsIntoIt.ToFloat());
}

// TakeAll uses one command for all stacks, which also shuts the box. If the bag has no room for some of them, the
// others are taken one by one instead, so that the box stays open and the player sees what is left.
void InputService::TakeAll(InputCmd& input) {
  const auto* box = BattleWorld::Current().goods->Find<ThingStatePVPSearchList>(data.useID);
  std::vector<SearchListData> stacks = box ? box->GetAllAndItem() : std::vector<SearchListData>{};
  loot::SortBestFirst(stacks);
  FP weight = slef->truth().currItemWeight;
  std::vector<SearchListData> fitting;
  for (const SearchListData& stack : stacks) {
    const Item_Fix* item = StaticData::Current().FindItem(stack.itemType, stack.itemId);
    const FP more = item ? FP(item->itemWeight) * stack.itemNum : FP();
    if (weight + more > slef->Value(Prop_PVP::LOAD)) continue;
    weight += more;
    fitting.push_back(stack);
  }
  if (fitting.size() == stacks.size()) return input.Use(data.useType, data.useID);
  if (std::exchange(isTakingAll_, true)) return;
  TellLine(*slef, TxT::BagHaveNoRoom);
  toTake_ = std::move(fitting);
}

// SeeToList closes an open box when the player walks on, strikes or throws. The box must not hold the player up, least
// of all during an attack. Otherwise the next of the stacks that TakeAll has chosen is taken.
void InputService::SeeToList(InputCmd& input) {
  if (input.Has(CmdKey::UseThings)) return;
  const bool goesOn = hands_.Waiting() || input.HasDirection();
  if (goesOn && Doing() == PlayerBehaviorState::ListItem) {
    for (const CmdKey blow : {CmdKey::Attack_Light, CmdKey::Attack_Hight}) input.Set(blow, false);
    return input.Use(InputCmdUseType::CloseListItem);
  }
  if (toTake_.empty() || WorkOf(input) != PlayerBehaviorState::None) return;
  const SearchListData next = toTake_.front();
  toTake_.erase(toTake_.begin());
  input.Use(InputCmdUseType::ListItem, ItemDeserializationData::Pack(next.itemType, next.itemId).index, next.itemNum);
}

void InputService::CaptureClicks(InputCmd& input) {
  const auto takeAndRelease = [](PVPKeyCode key) {
    const bool pressed = RoleInputButton::GetButtonDown(key);
    if (pressed) RoleInputButton::SetButtonTouch(key, false);
    return pressed;
  };
  const bool takesAll = takeAndRelease(PVPKeyCode::AllListItem);
  isTakingAll_ &= takesAll || checkData.getAll;
  // The guard may share the key that takes all, and would keep the list open, or shut it while the key is still held.
  if (takesAll || isTakingAll_) input.Set(CmdKey::Define, false);
  if (takesAll) {
    TakeAll(input);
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
