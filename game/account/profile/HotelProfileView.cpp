// HotelProfileView shows the motel at a glance: its sign, the tower's level, who lives there and what has been built.
#include "game/base/work/BuildCI.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {

class HotelProfileView : public UIPanel {
 public:
  bool simpleModel = false;  // the window stands in a scene, and sets itself up
  FIELDS(HotelProfileView, simpleModel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void FillAnew() override;

  void ShowBuildingCount();
  void UpdateInfo();

 private:
  void Open();
  void GoTo(WindowID window);
  void Refresh(bool) { UpdateInfo(); }
};

PanelTables HotelProfileView::Tables() {
  constexpr TxT kTitle{23006}, kTower{23007}, kHeroes{23008}, kRooms{23009}, kPoints{23010}, kNeeded{23011},
      kKeys{23012}, kCredit{23014}, kWriteToUs{23015};
  return {.captions = {{"txt_Title", kTitle},
                       {"txt_Tower", kTower},
                       {"txt_Heroes", kHeroes},
                       {"txt_Rooms", kRooms},
                       {"txt_Points", kPoints},
                       {"txt_Needed", kNeeded},
                       {"txt_KeySet", kKeys},
                       {"txt_Credit", kCredit},
                       {"txt_Note", kWriteToUs}},
          .clicks = {{"ClosePanel", [this] { SendMsgEasy(UIHotelProfile::Hide); }},
                     {"KeySet", [this] { GoTo(WindowID::Menu_Key); }},
                     {"CreditBtn", [this] { GoTo(WindowID::PBOverpraft); }},
                     {"NoteBtn", [this] { GoTo(WindowID::BuildOpinion); }}}};
}

void HotelProfileView::OnCreated() {
  On<&HotelProfileView::Open>(UIHotelProfile::Show);
  On<&HotelProfileView::Refresh>(UIHotelProfile::Show);
  On<&UIPanel::CloseWindow>(UIHotelProfile::Hide);
}

void HotelProfileView::GoTo(WindowID window) {
  kit::LeadOn(*this, [window] { UIWindows::OpenWindow(window); });
}

void HotelProfileView::OnStarted() {
  if (!simpleModel) return;
  Initial();
  SendMsgEasy(UIBaseBuild::Show);
}

void HotelProfileView::Open() {
  OpenWindow();
  FillAnew();
}

void HotelProfileView::FillAnew() {
  HOOK_OVER(&HotelProfileView::FillAnew, UIPanel::FillAnew, this);
  ShowBuildingCount();
  UpdateInfo();
}

void HotelProfileView::ShowBuildingCount() {
  HOOK(&HotelProfileView::ShowBuildingCount, this);
  const auto standing = [](const BuildingFix& type) {
    return int(model::Buildings().GetFinishBuildingsWithType(BuildType(type.BuildingID)).size());
  };
  auto types = StaticData::Current().AllStaticFix<BuildingFix>().Values();
  std::erase_if(types, [&](const auto& type) { return type->isCounted != 1 || standing(*type) == 0; });
  std::ranges::stable_sort(types, {}, [](const auto& type) { return type->GUIIndex; });
  kit::Node(this)["BuildingContent_c/BuildingCountItem"].Repeat(types, [&](kit::Node row, const auto& type) {
    row["Icon"].Icon(type->Atlas, type->Sprite);
    row["Name"].Text(type->BuildingName);
    row["Count"].Text(TxT::item_number_f1, standing(*type));
  });
}

void HotelProfileView::UpdateInfo() {
  HOOK(&HotelProfileView::UpdateInfo, this);
  const kit::Node window(this);
  const int heroes = model::Heroes().GetUnlockRoleCount();
  window["KeySet"].Show(!GlobalConfig::IsOnPhone());
  window["HotelName"].Text(model::Player().nickName);
  window["HotelRoleCount"].Text(heroes);
  window["BuildingProp"].Text(model::Player().propBuild);
  const auto towers = model::Buildings().GetFinishBuildingsWithType(BuildType::SignalTower);
  const BuildingLvFix* level = towers.empty() ? nullptr : BuildCI::LevelOf(*towers.front());
  if (!level) return;
  const auto* rooms = StaticData::Current().StaticFix<BuildingLvSpecialFix>(level->BuildingLvID);
  window["HotelRoomCount"].Text(rooms ? rooms->RoomCount : heroes);
  window["starbar_fill"].Fill(float(level->BuildingLv) / float(BuildCI::GetBuildMaxLevel(BuildType::SignalTower)));
  level->NextBuildingLvID == 0 ? window["LevelBuildingProp"].Text("--")
                               : window["LevelBuildingProp"].Text(level->NeedBuildPoint);
}

TYPES(HotelProfileView);
LIVES(InTheMotel, HotelProfile);

}  // namespace game
