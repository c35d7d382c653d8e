/*
 * Holds the map of a house and runs the timed search of its containers. HouseMapData finds its
 * named children when it is created and passes itself to the button holder, whose InitWhichHouse
 * later fills the containers. A HouseMapUnit draws its loot in Init, counts the time in OnLate
 * after StartCollect, and then fills and opens the item list in ShowView. The map must have its
 * icon before a search starts, because OnLate asks for it as long as the search runs.
 */
#include "engine/script/ExposeAs.h"
#include "engine/ui/Rectangle.h"
#include "game/audio/AudioController.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/rows/Texts.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr const char* kButtonsChild = "@Buttons";

}  // namespace

void HouseMapData::OnCreated() {
  if (const Object* holder = Owner().FindChild(kButtonsChild)) buttons = holder->Get<HouseMapWayPointButtons>();
  if (buttons) buttons->SetMapData(this);
  startPosition = Owner().FindChild(_Key_StartPositionName);
  if (!startPosition) return Log::Error("缺少起始点");
  // Scaled to nothing instead of switched off: the marker is not seen, but the panel still reads
  // its position.
  startPosition->SetLocalScale({});
  points = Owner().FindChild(_Key_AstarPoints);
  if (!points) Log::Error("缺少AStar路径点");
}

bool HouseMapData::IsSearchedAndEmpty() const {
  // Destroyed containers are skipped. A house without containers counts as searched and empty, but
  // one without a button holder does not.
  return buttons && std::ranges::none_of(buttons->wayButtons, [](const Ref<HouseMapWayButton>& container) {
           return container && (container->IsToBeSearched() || container->HoldsSomething());
         });
}

void HouseMapData::InitData() {
  HOOK(&HouseMapData::InitData, this);
  if (buttons) buttons->InitWhichHouse();
}

void HouseMapData::SetPlayer(HouseMapAStarPlayer* icon) {
  HOOK(&HouseMapData::SetPlayer, this, icon);
  playerIcon = icon;
}

void HouseMapData::CreatMap() {
  HOOK(&HouseMapData::CreatMap, this);
  for (const char* name : {_Key_AstarPoints, _Key_StartPositionName, kButtonsChild})
    if (!Owner().FindChild(name)) Owner().AddChild(name).Add<ui::Rectangle>();
  Owner().FindChild(kButtonsChild)->GetOrAdd<HouseMapWayPointButtons>();
}

void HouseMapData::Reset() {
  HOOK(&HouseMapData::Reset, this);
  CreatMap();
}

void HouseMapData::Back() {
  HOOK(&HouseMapData::Back, this);
}

void HouseMapUnit::Init() {
  HOOK(&HouseMapUnit::Init, this);
  if (!TakeRow(offLineId)) return Log::Error("无此奖励ID：{}", offLineId);
  // A unit of another type gets an empty list rather than a null one; isEmpty is true in both
  // cases.
  Fill(searchType == OffLineType::SearchList ? BonusUtil::InitSearchList_OffLine(fix->thingBonusConfigID) : LootList());
}

void HouseMapUnit::SetButton(HouseMapWayButton* own) {
  HOOK(&HouseMapUnit::SetButton, this, own);
  button = own;
}

void HouseMapUnit::StartCollect() {
  HOOK(&HouseMapUnit::StartCollect, this);
  PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  // The hero is tested first, so that isCollect is not set without one. While a search runs, a
  // further click restarts neither the time nor the bar.
  if (!hero || std::exchange(isCollect, true)) return;
  collectTime = TimeAt(searchSpeed, hero->Numbers().time_Search);
  cacheTime = 0;
  AudioController::Instance().SoundPlay("Sound/search");
  MsgCenter::SendMsgEasy(PVEHouseMap::ShowCollect, collectTime);
}

void HouseMapUnit::OnLate() {
  if (!isCollect) return;
  isCollect = button->parent->GetPlayerIcon()->stopMove;
  cacheTime += Clock::Delta();
  // The time must exceed collectTime: with 2 seconds and frames of 0.5 the sum reaches 2 in the
  // fourth frame, and the list opens in the fifth. A search that is broken off leaves its time
  // behind, which StartCollect sets to 0.
  if (!isCollect || cacheTime <= collectTime) return;
  isCollect = false;
  cacheTime = 0;
  ShowView();
}

void HouseMapUnit::ShowView() {
  HOOK(&HouseMapUnit::ShowView, this);
  if (button) button->SetSearched();
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::SetName, TxTExtensions::txt(TxT::outTaskMap_boxTxT));
  MsgCenter::SendMsgEasy<Component*>(PvP_RoleItemListPanel::SetItemListID, this);
  PostRows();
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Show);
}

void HouseMapUnit::PostRows() {
  if (button && !HoldsSomething()) button->ShowAsEmpty();
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::UpdateData, Rows(), static_cast<Component*>(this));
}

void HouseMapUnit::OnCollectableDestroy() {
  HOOK(&HouseMapUnit::OnCollectableDestroy, this);
  Owner().SetActive(false);
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Hide);
}

void HouseMapMultLangueID::OnStarted() {
  const auto* row = StaticData::Current().StaticFix<RoomTitleFix>(languageID);
  if (auto* label = Owner().Get<ui::Text>(); label && row) label->SetText(row->value);
}

const bool kHouseMapDataConstants =
    script::Expose<&HouseMapData::_Key_StartPositionName, &HouseMapData::_Key_AstarPoints>();
const bool kContentExposed = script::ExposeAs<&HouseMapUnit::itemDic>("HouseMapUnit", "get_Content");
TYPES(HouseMapData, HouseMapUnit, HouseMapMultLangueID);

}  // namespace game::offline
