#include "game/audio/AudioController.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/Resources.h"
#include "game/offline/Offline.h"
#include "game/offline/hero/BrickOffLineCtrl.h"

namespace game::offline {
namespace {

constexpr float kThrowHeight = 1.5f;

void Complain(TxT text) {
  MsgCenter::SendMsgEasy(PVP_RoleShowLogPanel::ShowStringData, TxTExtensions::txt(text));
}

}  // namespace

void Remind(TxT text) {
  MsgCenter::SendMsgEasy(PVP_RoleShowLogPanel::ShowStringHaveCD, TxTExtensions::txt(text));
}

PlayerOffLineMethodCtrl::PlayerOffLineMethodCtrl(PlayerOffLineView* hero)
    : view(hero), originalBrick(game::Resources::Load("Brick_1001_OffLine")) {
  HOOK_NEW(hero);
  StaticData& tables = StaticData::Current();
  if (const auto* bandage = dynamic_cast<const Item_1PiFix*>(tables.FindItem(ItemType::Pills, BandageId())))
    hpBuff = tables.AllStaticFix<PVPBuffFix>().Get(bandage->buffId);
}

int PlayerOffLineMethodCtrl::BandageId() {
  return GameScene::scene() ? GameScene::scene()->badageId : 0;
}

void PlayerOffLineMethodCtrl::GetAllItem(BoxCollectionUnit* box) {
  HOOK(script::overload<void(BoxCollectionUnit*)>(&PlayerOffLineMethodCtrl::GetAllItem), this, box);
  TakeAll(box);
}

void PlayerOffLineMethodCtrl::GetAllItem(HouseMapUnit* box) {
  HOOK(script::overload<void(HouseMapUnit*)>(&PlayerOffLineMethodCtrl::GetAllItem), this, box);
  TakeAll(box);
}

void PlayerOffLineMethodCtrl::GetTargetItem(BoxCollectionUnit* box, int type, int id) {
  HOOK(script::overload<void(BoxCollectionUnit*, int, int)>(&PlayerOffLineMethodCtrl::GetTargetItem), this, box, type,
       id);
  TakeOne(box, ItemType(type), id);
}

void PlayerOffLineMethodCtrl::GetTargetItem(HouseMapUnit* box, int type, int id) {
  HOOK(script::overload<void(HouseMapUnit*, int, int)>(&PlayerOffLineMethodCtrl::GetTargetItem), this, box, type, id);
  TakeOne(box, ItemType(type), id);
}

void PlayerOffLineMethodCtrl::TakeAll(LootHolder* holder) {
  CloseListItemUI();
  if (!holder) return;
  bool tookSome = false, leftSome = false;
  for (const SearchListData& stack : holder->GetAllAndClearPoolItem()) {
    const bool fits = ItemUtil::SetItem(view.Get(), stack.itemType, stack.itemId, stack.itemNum, false);
    if (!fits) holder->SetPoolItem(stack.itemType, stack.itemId, stack.itemNum);
    (fits ? tookSome : leftSome) = true;
  }
  Settle(*holder, tookSome, leftSome);
}

void PlayerOffLineMethodCtrl::TakeOne(LootHolder* holder, ItemType type, int id) {
  const std::optional<SearchListData> stack = holder ? holder->GetPoolItem(type, id) : std::nullopt;
  if (!stack) return;
  const bool fits = ItemUtil::SetItem(view.Get(), type, id, stack->itemNum, false);
  if (!fits) holder->SetPoolItem(type, id, stack->itemNum);
  Settle(*holder, fits, !fits);
}

void PlayerOffLineMethodCtrl::Settle(LootHolder& holder, bool tookSome, bool leftSome) {
  if (tookSome) AudioController::Instance().SoundPlay("Sound/pick_up");
  holder.PostRows();
  if (leftSome) Complain(TxT::BagHaveNoRoom);
  if (holder.isDesWhenEmpty && holder.GetAllAndItem().empty()) holder.OnCollectableDestroy();
}

void PlayerOffLineMethodCtrl::CloseListItemUI() {
  HOOK(&PlayerOffLineMethodCtrl::CloseListItemUI, this);
  view->Wishes().searchObj = nullptr;
}

void PlayerOffLineMethodCtrl::UseVit(float value) {
  HOOK(&PlayerOffLineMethodCtrl::UseVit, this, value);
  OffLineCharactorData& data = view->Numbers();
  data.vit = std::min(data.vit + value, data.maxVit);
  if (value < 0) data.cd_VitRecover = data.time_RecoverVit;
  if (data.vit > 0) return;
  data.vit = 0;
  data.cd_Breathless = data.time_Breathless;
  Complain(TxT::HaveNoStrength);
}

void PlayerOffLineMethodCtrl::UsePill() {
  HOOK(&PlayerOffLineMethodCtrl::UsePill, this);
  ItemUtil::SetItem(view.Get(), ItemType::Pills, BandageId(), -1, false);
}

void PlayerOffLineMethodCtrl::DataUpdate() {
  HOOK(&PlayerOffLineMethodCtrl::DataUpdate, this);
  UpdateSkillCd();
  Breathless_Update();
  RecoverVit_Update();
  SkillShowUpdate();
}

void PlayerOffLineMethodCtrl::UpdateSkillCd() {
  HOOK(&PlayerOffLineMethodCtrl::UpdateSkillCd, this);
  if (CountDown(view->Numbers().cd_AtkSkill)) SendMsgEasy(PvP_RoleUseItemTip::ShowCd, view->Numbers().cd_AtkSkill);
}

void PlayerOffLineMethodCtrl::Breathless_Update() {
  HOOK(&PlayerOffLineMethodCtrl::Breathless_Update, this);
  CountDown(view->Numbers().cd_Breathless);
}

void PlayerOffLineMethodCtrl::RecoverVit_Update() {
  HOOK(&PlayerOffLineMethodCtrl::RecoverVit_Update, this);
  OffLineCharactorData& data = view->Numbers();
  if (!CountDown(data.cd_VitRecover) && data.vit < data.maxVit) UseVit(data.factor_Recover_Vit * Clock::Delta());
}

void PlayerOffLineMethodCtrl::SkillShowUpdate() {
  HOOK(&PlayerOffLineMethodCtrl::SkillShowUpdate, this);
  Object* indicator = view->skillShow.Get();
  if (!indicator || indicator->Position() == Vec3{}) return;
  indicator->SetPosition(view->Position());
  indicator->LookAt(view->Position() + view->inputCtrl->CursorDirection());
}

void PlayerOffLineMethodCtrl::GetBrick(BoxCollectionUnit* box) {
  HOOK(&PlayerOffLineMethodCtrl::GetBrick, this, box);
  CloseListItemUI();
  if (!box) return;
  OffLineCharactorData& data = view->Numbers();
  if (data.stoneNum >= data.maxStoneNum) return Complain(TxT::ICantPick);
  ++data.stoneNum;
  AudioController::Instance().SoundPlay("Sound/pick_up");
  if (const auto* brick = StaticData::Current().StaticFix<WeaponRangedFix>(kBrickId))
    SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{brick->flyItemName, 1, 2});
  if (box->isDesWhenEmpty) box->OnCollectableDestroy();
  ShowBricks();
}

void PlayerOffLineMethodCtrl::UseBrick() {
  HOOK(&PlayerOffLineMethodCtrl::UseBrick, this);
  --view->Numbers().stoneNum;
  ShowBricks();
}

void PlayerOffLineMethodCtrl::ShowBricks() {
  SendMsgEasy(PvP_RoleUseItemTip::ShowStone, view->Numbers().stoneNum);
  SendMsgEasy(PvP_RoleSkillPanel::SetStoneNum, view->Numbers().stoneNum);
}

void PlayerOffLineMethodCtrl::CreateBrick() {
  HOOK(&PlayerOffLineMethodCtrl::CreateBrick, this);
  // The player can aim the last brick again while it is still in the hero's hand.
  if (view->Numbers().stoneNum < 1 || !originalBrick) return;
  UseBrick();
  AudioController::Instance().SoundPlay("Sound/throw");
  Object& brick = Copy(*originalBrick, view->Position().Flat() + Vec3::Up() * kThrowHeight, {});
  brick.GetOrAdd<BrickOffLineCtrl>().Init(kBrickId, view.Get());
}

}  // namespace game::offline
