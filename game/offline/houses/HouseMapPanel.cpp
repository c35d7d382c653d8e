/*
 * Shows the map of the house that the hero is in and lets the hero's icon move over it. A
 * SelectMap message brings the map to HouseMapPanel_Ctrl::ShowMap, which takes it under the
 * window, links its points and places the icon; the view's OnFrame then drives Refresh through
 * updateAction. HideMap, sent by the close button, is answered with the icon's Back rather than
 * with a direct close. Hiding raises hideAction, whose handler clears currMap, the field that
 * tells both classes whether a house is shown.
 */
#include "game/offline/houses/HouseMapPanel.h"

#include "engine/ui/controls/WindowFrame.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/Destination.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyInput.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr float kLinkTolerance = 1.2f;  // times the distance between the first two points

// While a container is still to be searched, isEmpty has no effect. The key is named only if one
// is bound and the game does not run on a phone.
std::string Hint(bool isSearched, bool isEmpty) {
  constexpr TxT kHowToSearchAHouse{22001}, kSearchByKey_f1{22004}, kNothingIsLeft{22007}, kSomethingIsLeft{22008};
  if (isSearched) return TxTExtensions::txt(isEmpty ? kNothingIsLeft : kSomethingIsLeft);
  const bool hasKey = KeyInput::AnsweringKey(KeyBtn::Touch) != Key::None && !GlobalConfig::IsOnPhone();
  return hasKey ? TxTExtensions::txt_f(kSearchByKey_f1, KeyInput::Caption(KeyBtn::Touch))
                : TxTExtensions::txt(kHowToSearchAHouse);
}

SearchDoorObj* DoorBehindHero() {
  PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  return hero ? hero->Wishes().door_currEnter.Get() : nullptr;
}

// PictureOf returns the house's own picture, or the stop's if that shows the house beside the house's map.
ui::SpritePtr PictureOf(const SearchDoorObj* door) {
  const std::string stop = Destination::Of(GameScene::CurrentGSID()).picture;
  // A stop picture "Farm" and a roomNameID of 3 give "Farm-house3".
  const ui::SpritePtr house = door ? ui::Sprite::Find(fmt::format("{}-house{}", stop, door->roomNameID)) : nullptr;
  return house ? house : ui::Sprite::Find(stop);
}

}  // namespace

PanelTables HouseMapPanel_View::Tables() {
  constexpr TxT kLeaveHouse{22002};
  return {.captions = {{"txt_Leave", kLeaveHouse}},
          .clicks = {{"CloseBtn", [] { MsgCenter::SendMsgEasy(PVEHouseMap::HideMap); }}}};
}

std::shared_ptr<UICtrl> HouseMapPanel_View::NewCtrl() {
  HOOK(&HouseMapPanel_View::NewCtrl, this);
  return std::make_shared<HouseMapPanel_Ctrl>(this);
}

// After a change of language the window is built anew, and must show the map of the house that the hero is in.
void HouseMapPanel_View::Activate(const script::Values& args) {
  HOOK_OVER(&HouseMapPanel_View::Activate, UIView::Activate, this, args);
  UIView::Activate(args);
  const SearchDoorObj* door = DoorBehindHero();
  if (door && !static_cast<HouseMapPanel_Ctrl&>(*ctrlComponent).currMap)
    CallAfter(0, [map = door->houseData] { MsgCenter::SendMsgEasy(PVEHouseMap::SelectMap, map.Get()); });
}

void HouseMapPanel_View::Deactivate() {
  HOOK_OVER(&HouseMapPanel_View::Deactivate, UIView::Deactivate, this);
  // Clears currMap but does not let the hero out, so door_currEnter survives and Activate of the
  // new window can find the door.
  hideAction.Raise();
  UIView::Deactivate();
}

void HouseMapPanel_View::Show() {
  HOOK_OVER(&HouseMapPanel_View::Show, UIView::Show, this);
  UIView::Show();
  SendMsgEasy(PvP_NewBag::HideBackMenu);
}

void HouseMapPanel_View::Hide() {
  HOOK_OVER(&HouseMapPanel_View::Hide, UIView::Hide, this);
  UIView::Hide();
  // LetHeroOut reads currMap, which the handler of hideAction sets to null; in the other order the
  // hero would stay in the house.
  LetHeroOut();
  hideAction.Raise();
  SendMsgEasy(PvP_NewBag::ShowBackMenu);
}

void HouseMapPanel_View::LetHeroOut() {
  const bool showsAHouse = ctrlComponent && static_cast<HouseMapPanel_Ctrl&>(*ctrlComponent).currMap;
  if (SearchDoorObj* door = DoorBehindHero(); door && showsAHouse) door->SetExitRoom();
}

void HouseMapPanel_View::onClick_btn() {
  HOOK(&HouseMapPanel_View::onClick_btn, this);
}

void HouseMapPanel_View::InterButton() {
  HOOK(&HouseMapPanel_View::InterButton, this);
}

HouseMapPanel_Ctrl::HouseMapPanel_Ctrl(HouseMapPanel_View* view)
    : UICtrl(view),
      MapParent(view->GetGameObject("Map")),
      closeBtn(view->GetGameObject("CloseBtn")),
      playerIcon(&view->GetGameObject("PlayerIcon")->GetOrAdd<HouseMapAStarPlayer>()),
      hiding_(view->hideAction.Subscribe(Act<&HouseMapPanel_Ctrl::HideCallBack>(this))),
      updating_(view->updateAction.Subscribe(Act<&HouseMapPanel_Ctrl::Refresh>(this))) {
  HOOK_NEW(view);
  On<&HouseMapPanel_Ctrl::Enter>(PVEHouseMap::SelectMap);
  On<&HouseMapPanel_Ctrl::GoOut>(PVEHouseMap::HideMap);
  On<&HouseMapPanel_Ctrl::ShowCollect>(PVEHouseMap::ShowCollect);
  On<&HouseMapPanel_Ctrl::StandStill>(PVEHouseMap::SetPlayerMove);
  for (Object* map : MapParent->Children()) {
    mapPerfabDic.Set(map->name, map);
    map->SetActive(false);
  }
  PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  kit::Node(view)["DuskTime"].Countdown([] { return model::Player().DaylightLeft(); });
  if (const auto* role = hero ? StaticData::Current().StaticFix<RoleFix>(hero->Numbers().id) : nullptr)
    kit::Node(view)["img_Head"].Icon(role->atlasName, role->circleIconName);
}

void HouseMapPanel_Ctrl::Enter(HouseMapData* map) {
  map ? ShowMap(map) : Log::Error("错误的房间数据");
}

void HouseMapPanel_Ctrl::GoOut() {
  if (!currMap) return;
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Hide);  // an open list would keep the hero there
  playerIcon->Back();
}

void HouseMapPanel_Ctrl::StandStill() {
  playerIcon->SetMove(false);
}

void HouseMapPanel_Ctrl::ShowMap(HouseMapData* map) {
  HOOK(&HouseMapPanel_Ctrl::ShowMap, this, map);
  showGameobject = &map->Owner();
  if (AddOnce(mapList, map)) Adopt(*map);
  showGameobject->SetActive(true);
  // Set before the window opens: LetHeroOut needs it to put the hero outside if the map has no way
  // out and the window closes at once below.
  currMap = map;
  kit::Node(ViewComponent)["Place"].Icon(PictureOf(DoorBehindHero()));
  ViewComponent->OpenWindow();
  // LinkPoints measures the distance between the first two points, so it cannot work with fewer. A
  // map without a StartPosition also ends here if points is still null, as HouseMapData::OnCreated
  // then returns before it looks for them.
  if (!map->points || map->points->ChildCount() < 2) return ViewComponent->CloseWindow();  // there is no way out

  // The positions read below depend on the layout, which must be up to date in a window that has
  // just opened.
  ui::Rectangle::Of(ViewComponent->Owner()).ForceLayout();
  LinkPoints(*map->points);
  closeBtn->SetPosition(map->startPosition->Position());
  playerIcon->SetStartPosition(map->startPosition->Position());
  if (const auto* title = StaticData::Current().StaticFix<RoomTitleFix>(map->titleID))
    kit::Node(ViewComponent)["txt_Title"].Text(title->value);
}

void HouseMapPanel_Ctrl::Adopt(HouseMapData& map) {
  Object& picture = map.Owner();
  picture.SetParent(MapParent.Get(), Keep::Local);
  picture.SetLocalPosition({});
  picture.SetLocalScale(Vec3::One());
  picture.SetActive(true);
  // A unit in the first container means that the loot has been drawn already. After a change of
  // language a new window adopts the same maps, and a second InitData would fill the containers
  // afresh.
  if (!map.buttons || map.buttons->wayButtons.empty() || !map.buttons->wayButtons.front()->unit) map.InitData();
  // Done even if InitData is skipped, because a new window has its own icon.
  map.SetPlayer(playerIcon.Get());
}

void HouseMapPanel_Ctrl::LinkPoints(Object& points) {
  auto& graph = points.GetOrAdd<PointGraph>();
  // With the first two points 100 apart, maxDistance is 120: neighbours at 100 are linked, but not
  // the diagonal of a square grid at about 141.
  graph.maxDistance = Distance(points.Child(0).LocalPosition(), points.Child(1).LocalPosition()) * kLinkTolerance;
  graph.Scan();
  playerIcon->seeker = &graph;
  for (Object* point : points.Children()) point->SetLocalScale({});
}

void HouseMapPanel_Ctrl::Refresh() {
  if (!currMap) return;
  kit::Node(closeBtn).Enable(playerIcon->stopMove);  // the hero does not turn round on the way
  HandKeysOn();
  const kit::Node window(ViewComponent);
  window["Dusk_n"].Show(model::Player().DaylightLeft() > 0);
  if (PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView()) {
    const float limit = hero->Numbers().maxItemWeight;
    window["txt_Load"].Text(items::LoadText(hero->Numbers().currItemWeight, limit, limit));
  }
}

// HandKeysOn lets the keys lead to the nearest container that has not been searched, or out of the house if there is
// none.
void HouseMapPanel_Ctrl::HandKeysOn() {
  const auto distance = [this](const Ref<HouseMapWayButton>& container) {
    return (container->Owner().Position() - playerIcon->Owner().Position()).Length();
  };
  std::vector<Ref<HouseMapWayButton>> left;
  if (currMap->buttons) left = currMap->buttons->wayButtons;
  // Worked out before the erasure below, so that searched containers with something left in them
  // still count.
  const bool isEmpty =
      std::ranges::none_of(left, [](const auto& container) { return container && container->HoldsSomething(); });
  // Also drops destroyed containers, which distance would dereference. The vector is a copy, so
  // the map's own list is not touched.
  std::erase_if(left, [](const auto& container) { return !container || !container->IsToBeSearched(); });
  const auto next = std::ranges::min_element(left, {}, distance);
  // With nothing left to search, min_element returns the end and the key leads to the close
  // button. Of unsearched containers at distances 300 and 200 and a searched one at 120, the one
  // at 200 is chosen.
  MapParent->Get<ui::WindowFrame>()->answer = next == left.end() ? closeBtn : (*next)->ShownButton();
  kit::Node(ViewComponent)["txt_Hint"].Text(Hint(left.empty(), isEmpty));
}

// Answers HouseMapUnit::StartCollect: the bar appears at the icon's place and gets the search time
// in seconds.
void HouseMapPanel_Ctrl::ShowCollect(float seconds) {
  HOOK(&HouseMapPanel_Ctrl::ShowCollect, this, seconds);
  const Vec2 place = ui::Rectangle::Of(playerIcon->Owner()).AnchoredPosition();
  MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::Show);
  MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::UpdatePos, Vec3{place.x, place.y, 0}, true);
  MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::UpdateData, seconds);
}

void HouseMapPanel_Ctrl::HideCallBack() {
  HOOK(&HouseMapPanel_Ctrl::HideCallBack, this);
  playerIcon->HidePanel();
  if (showGameobject) showGameobject->SetActive(false);
  // Stops Refresh, and keeps LetHeroOut from acting for a house that is no longer shown.
  currMap = nullptr;
}

// The maps belong to their doors, and must not be destroyed with the window.
void HouseMapPanel_Ctrl::Deactivate() {
  HOOK_OVER(&HouseMapPanel_Ctrl::Deactivate, UICtrl::Deactivate, this);
  for (const Ref<HouseMapData>& map : mapList)
    if (map && OffLineScene::Current()) map->Owner().SetParent(&OffLineScene::Current()->Owner(), Keep::Local);
}

TYPES(HouseMapPanel_View);

}  // namespace game::offline
