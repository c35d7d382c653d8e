#include "game/data/loot/BonusUtil.h"
#include "game/offline/Offline.h"

namespace game::offline {

void BoxCollectionUnit::OnCreated() {
  UnitsBase::OnCreated();
  if (OffLineScene* scene = OffLineScene::Current()) scene->goods.push_back(&Owner());
  Init();
}

void BoxCollectionUnit::Init() {
  HOOK(script::overload<void()>(&BoxCollectionUnit::Init), this);
  if (!TakeRow(bonusId)) return;
  isLockBox = fix->keyCount >= 1 && StaticData::Current().FindItem(fix->keyType, fix->keyID);
  if (searchType == OffLineType::SearchList)
    Fill(BonusUtil::InitSearchList_OffLine(fix->thingBonusConfigID));
  else if (searchType == OffLineType::Search || searchType == OffLineType::Pick)
    Fill(BonusUtil::SendBonus(fix->thingBonusConfigID));
  else
    Fill(LootList());
}

void BoxCollectionUnit::Init(int id) {
  HOOK(script::overload<void(int)>(&BoxCollectionUnit::Init), this, id);
  bonusId = id;
  Init();
}

void BoxCollectionUnit::Init(INpcContent* content) {
  HOOK(script::overload<void(INpcContent*)>(&BoxCollectionUnit::Init), this, content);
  if (!content || !TakeRow(kHaulRow)) return;
  if (searchType != OffLineType::BrickPick) itemDic = content->Content();
  isEmpty = !itemDic || itemDic->Empty();
}

void BoxCollectionUnit::SetConfigDefaultItem() {
  HOOK(&BoxCollectionUnit::SetConfigDefaultItem, this);
  RepairRow(Owner(), bonusId);
}

bool BoxCollectionUnit::IsWorthSearching() const {
  return searchType == OffLineType::BrickPick || HoldsSomething();
}

void BoxCollectionUnit::RepairRow(const Object& user, int& id) {
  const auto& rows = StaticData::Current().AllStaticFix<Thing_OffLineFix>();
  if (rows.Contains(id)) return;
  Log::Error("{}　所填bonusID不存在于表中:{}", user.name, id);
  if (!rows.Empty()) id = rows.Keys().front();
}

void BoxCollectionUnit::OpenLid() {
  Object* lid = Owner().FindBelow("lid");
  if (lid && !std::exchange(lidOpen_, true)) Run(SwingOpen(lid));
}

Routine BoxCollectionUnit::SwingOpen(Ref<Object> lid) {
  constexpr float kDegreesPerSecond = 480;
  const Quat open = Quat::Euler(lidTurn);
  while (Angle(lid->LocalRotation(), open) > 1) {
    lid->SetLocalRotation(RotateTowards(lid->LocalRotation(), open, kDegreesPerSecond * Clock::Delta()));
    AWAIT(NextFrame());
  }
}

void BoxCollectionUnit::PostRows() {
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::UpdateData, Rows(), static_cast<Component*>(this));
}

void BoxCollectionUnit::OnCollectableDestroy() {
  HOOK(&BoxCollectionUnit::OnCollectableDestroy, this);
  if (PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView()) std::erase(hero->searchObjList, this);
  for (const Ref<ISearchCollection>& looter : std::vector(focusList))
    if (looter) looter->OnTargetCollectUnitDestroy(this);
  Destroy(&Owner());
}

void BoxCollectionUnit::OnStarted() {
  if (showTips_Nav) PointTo(true);
}

void BoxCollectionUnit::PointTo(bool shown) {
  if (std::exchange(isPointedTo_, shown) != shown)
    MsgCenter::SendMsgEasy<INoise*>(PvP_RoleOtherRoleTipPanel::SetOtherINoise, this, shown);
}

void BoxCollectionUnit::OnFrame() {
  if (!IsWorthSearching()) PointTo(false);
  MsgCenter::SendMsgEasy(PVP_RoleObjTagIconPanel::SetIcon, &Owner(), isLockBox);
}

void BoxCollectionUnit::OnDestroyed() {
  MsgCenter::SendMsgEasy<INoise*>(PvP_RoleOtherRoleTipPanel::SetOtherINoise, this, false);
}

TYPES(BoxCollectionUnit);

}  // namespace game::offline
