// The hero's states for searching, picking up, going through doors, packing the boot and using a bandage.
#include "game/data/tables/rows/Item_Fix.h"
#include "game/offline/Offline.h"
#include "game/offline/hero/PlayerStates.h"

namespace game::offline {
namespace {

constexpr int kTimedPill = 4002;  // every treatment takes as long as this pill's row says

}  // namespace

bool PlayerSearchState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerSearchState::ChangeBehaviourState, this, target);
  if (target == Behaviour::SearchList || Interrupts(target)) return true;
  const BoxCollectionUnit* box = inputInfo().searchObj.Get();
  if (box && box->IsPickedUp()) return false;
  return target == Behaviour::Move ? !box || inputInfo().HasMove() : IsFighting(target);
}

void PlayerSearchState::OnEnter() {
  HOOK(&PlayerSearchState::OnEnter, this);
  finished_ = false;
  const BoxCollectionUnit* box = inputInfo().searchObj.Get();
  if (!box) return End();
  View().Face(box->Point());
  if (box->isLockBox && dataInfo().CountInBag(box->fix->keyType, box->fix->keyID) < box->fix->keyCount) {
    Remind(TxT::warningkeycount);
    return End();
  }

  dataInfo().campValue += box->campValueChange;
  searchTime = box->IsPickedUp() ? dataInfo().time_Pick : TimeAt(box->SearchSpeed(), dataInfo().time_Search);
  if (box->IsPickedUp()) return Show(CharactorState::Pick);
  Show(CharactorState::Search);
  ShowBar(searchTime);
  View().sound->SearchSound(true);
}

void PlayerSearchState::OnExcute() {
  HOOK(&PlayerSearchState::OnExcute, this);
  BoxCollectionUnit* box = inputInfo().searchObj.Get();
  if (!box) return End();
  if (CountDown(searchTime)) return;
  finished_ = true;
  box->OpenLid();
  if (box->searchType == OffLineType::SearchList) return Request(Behaviour::SearchList);
  if (box->searchType != OffLineType::BrickPick) method().GetAllItem(box);
  End();
}

void PlayerSearchState::OnExit() {
  HOOK(&PlayerSearchState::OnExit, this);
  HideBar();
  View().sound->SearchSound(false);
  if (!finished_) inputInfo().searchObj = nullptr;
}

void PlayerSearchListState::OnEnter() {
  HOOK(&PlayerSearchListState::OnEnter, this);
  Show(CharactorState::Idle_Normal);
  BoxCollectionUnit* box = inputInfo().searchObj.Get();
  if (!box) return End();
  if (std::exchange(box->isLockBox, false))
    ItemUtil::SetItem(&Hero(), box->fix->keyType, box->fix->keyID, -box->fix->keyCount, false);
  SendMsgEasy(PvP_RoleItemListPanel::SetName, box->thingName);
  SendMsgEasy<Component*>(PvP_RoleItemListPanel::SetItemListID, box);
  box->PostRows();
  SendMsgEasy(PvP_RoleItemListPanel::Show);
}

void PlayerSearchListState::OnExcute() {
  HOOK(&PlayerSearchListState::OnExcute, this);
  if (!inputInfo().searchObj) End();
}

void PlayerSearchListState::OnExit() {
  HOOK(&PlayerSearchListState::OnExit, this);
  SendMsgEasy(PvP_RoleItemListPanel::Hide);
}

void PlayerPickState::OnEnter() {
  HOOK(&PlayerPickState::OnEnter, this);
  pickTime = dataInfo().time_Pick;
  Show(CharactorState::Pick);
  if (inputInfo().searchObj) View().Face(inputInfo().searchObj->Point());
}

void PlayerPickState::OnExcute() {
  HOOK(&PlayerPickState::OnExcute, this);
  BoxCollectionUnit* box = inputInfo().searchObj.Get();
  if (box && CountDown(pickTime)) return;
  if (box && box->searchType == OffLineType::BrickPick) method().GetBrick(box);
  if (box && box->searchType == OffLineType::Pick) method().GetAllItem(box);
  End();
}

bool PlayerOpenDoorState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerOpenDoorState::ChangeBehaviourState, this, target);
  if (target == Behaviour::Move) return inputInfo().HasMove();
  return Interrupts(target) || IsFighting(target) || IsAnyOf(target, {Behaviour::SearchList, Behaviour::OpenDoorList});
}

// A door without a map stays closed, because the hero could not come out again.
void PlayerOpenDoorState::OnEnter() {
  HOOK(&PlayerOpenDoorState::OnEnter, this);
  const SearchDoorObj* door = inputInfo().door.Get();
  if (!door || !door->houseData) return End();
  Show(CharactorState::UseItem);
  View().Face(GetModleCenterPos(&door->Owner()));
  openDoorTime = dataInfo().time_OpenDoor;
  ShowBar(openDoorTime);
}

void PlayerOpenDoorState::OnExcute() {
  HOOK(&PlayerOpenDoorState::OnExcute, this);
  if (!inputInfo().door) return End();
  if (CountDown(openDoorTime)) return;
  inputInfo().door->SetEnterRoom();
  Request(Behaviour::OpenDoorList);
}

void PlayerOpenDoorState::OnExit() {
  HOOK(&PlayerOpenDoorState::OnExit, this);
  HideBar();
}

Vec3 PlayerOpenDoorState::GetModleCenterPos(Object* object) {
  HOOK(&PlayerOpenDoorState::GetModleCenterPos, object);
  const auto* collider = object->Get<Collider>();
  return collider ? collider->WorldBounds().Center() : object->Position();
}

void PlayerOpenDoorListState::OnEnter() {
  HOOK(&PlayerOpenDoorListState::OnEnter, this);
  Show(CharactorState::Idle_Normal);
  if (!inputInfo().door) return End();
  SendMsgEasy(PVEHouseMap::SelectMap, inputInfo().door->houseData.Get());
}

void PlayerOpenDoorListState::OnExcute() {
  HOOK(&PlayerOpenDoorListState::OnExcute, this);
  if (!inputInfo().door_currEnter) End();
}

void PlayerDepotState::OnEnter() {
  HOOK(&PlayerDepotState::OnEnter, this);
  Show(CharactorState::Idle_Normal);
  SendMsgEasy(PvP_RoleUseItemTip::ShowDepot);
}

void PlayerDepotState::OnExcute() {
  HOOK(&PlayerDepotState::OnExcute, this);
  if (!inputInfo().inDepot) End();
}

void PlayerDepotState::OnExit() {
  HOOK(&PlayerDepotState::OnExit, this);
  SendMsgEasy(PvP_RoleUseItemTip::HideDepot);
}

bool PlayerTreatState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerTreatState::ChangeBehaviourState, this, target);
  using enum CharactorBehaviourState;
  return target == Move ? inputInfo().HasMove() : !IsAnyOf(target, {Idle, Treat, OpenDoor, OpenDoorList, Depot});
}

void PlayerTreatState::OnEnter() {
  HOOK(&PlayerTreatState::OnEnter, this);
  inputInfo().ClearTargets();
  const Item_Fix* pill = StaticData::Current().FindItem(ItemType::Pills, kTimedPill);
  treatTime = TimeAt(pill ? float(pill->time) : 0, dataInfo().heal);
  Show(CharactorState::UseItem);
  ShowBar(treatTime);
}

void PlayerTreatState::OnExcute() {
  HOOK(&PlayerTreatState::OnExcute, this);
  if (CountDown(treatTime)) return;
  OffLineCharactorData& data = dataInfo();
  // The player may have dropped the bandage meanwhile.
  if (method().hpBuff && data.CountInBag(ItemType::Pills, PlayerOffLineMethodCtrl::BandageId()) > 0) {
    data.hp = std::min(data.hp + data.heal * float(method().hpBuff->recoverFactor), data.realMaxHp);
    View().effectCtrl->SetFx(FxEnum::HpRe, SetFxState::Play);
    method().UsePill();
  }
  End();
}

void PlayerTreatState::OnExit() {
  HOOK(&PlayerTreatState::OnExit, this);
  HideBar();
}

}  // namespace game::offline
