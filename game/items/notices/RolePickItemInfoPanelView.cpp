/*
 * Shows short notes of items picked up, as lines that slide in at the side and leave again.
 * ShowItem words the text and passes it to the controller, whose ShowInTurn waits for its turn and
 * for room, then takes a line from the view's pool and starts it. When the slide ends, the line
 * takes itself off the controller's list, lowers itemCont and returns to the pool. The view has to
 * set the controller's back pointer before the first note, and a line needs its mgr and canvas
 * size before it flies.
 */
#include "game/items/notices/RolePickItemInfoPanelView.h"

#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

PanelTables RolePickItemInfoPanelView::Tables() {
  return {.children = {{"ShowItem", showItem}}};
}

// No code opens this window: it is visible from the start.
void RolePickItemInfoPanelView::Initial() {
  HOOK_OVER(&RolePickItemInfoPanelView::Initial, UIPanel::Initial, this);
  using Self = RolePickItemInfoPanelView;
  InitialBases();
  ctrl = &Owner().Add<RolePickItemInfoPanelCtrl>();
  ctrl->SetRolePickItemInfoPanelCtrl(this);
  // The template line is the first in the pool, so the first note uses it and copies are made only
  // when the pool is empty.
  HideGrid(showItem.Get());
  On<&UIPanel::OpenWindow>(PVP_RolePickItemInfoPanel::Show);
  On<&UIPanel::CloseWindow>(PVP_RolePickItemInfoPanel::Hide);
  On<&Self::ShowItem>(PVP_RolePickItemInfoPanel::ShowItemData);
  // Listens to the same message in the form with an extra bool, which counts in the motel scene
  // alone.
  On<&Self::ShowInMotel>(PVP_RolePickItemInfoPanel::ShowItemData);
}

void RolePickItemInfoPanelView::ShowInMotel(const RolePickItemData& data, bool) {
  if (LevelScene::id() == int(GameSceneID::Main_Motel)) ShowItem(data);
}

void RolePickItemInfoPanelView::ShowItem(const RolePickItemData& data) {
  HOOK(&RolePickItemInfoPanelView::ShowItem, this, data);
  constexpr TxT kDogBrought{21727};
  itemData = data;
  ctrl->ShowInfo(TxTExtensions::txt_f(data.isFromDog ? kDogBrought : TxT::pvpTip_pick,
                                      GetColorString(data.quality, data.name, data.isEquip), data.num));
}

// Wraps the name in a colour for its quality, with separate colours for equipment. Quality 2 gives
// FFFFFFFF for an item and 00FF00 for equipment. Equipment of quality 0, 5 or 6 has no colour, and
// a quality outside 0 to 6 has none either; the name then comes back plain.
std::string RolePickItemInfoPanelView::GetColorString(int quality, const std::string& name, bool isEquip) const {
  HOOK(&RolePickItemInfoPanelView::GetColorString, this, quality, name, isEquip);
  constexpr struct {
    const char *item, *arm = nullptr;
  } kByQuality[] = {{"B4BCC4FF"},
                    {"B4BCC4FF", "FFFFFF"},
                    {"FFFFFFFF", "00FF00"},
                    {"00FF00FF", "00A9FF"},
                    {"00A9FFFF", "7F00FF"},
                    {"FF00FFFF"},
                    {"FFA400FF"}};
  if (quality < 0 || quality >= int(std::size(kByQuality))) return name;
  const char* colour = isEquip ? kByQuality[quality].arm : kByQuality[quality].item;
  return colour ? TxTExtensions::txt_f(TxT::pvpTip_colorSet, fmt::format("<color=#{}>", colour), name) : name;
}

Object* RolePickItemInfoPanelView::InsOrShowObj() {
  HOOK(&RolePickItemInfoPanelView::InsOrShowObj, this);
  // A new copy is not put in the pool here; it joins when it retires.
  if (gridPool.empty()) return &Copy(*showItem, &Owner());
  Object* line = gridPool.front().Get();
  gridPool.erase(gridPool.begin());
  line->SetActive(true);
  return line;
}

// A line must be handed in once per use, or two notes would share one object.
void RolePickItemInfoPanelView::HideGrid(Object* line) {
  HOOK(&RolePickItemInfoPanelView::HideGrid, this, line);
  line->SetActive(false);
  gridPool.push_back(line);
}

void RolePickItemInfoPanelCtrl::SetRolePickItemInfoPanelCtrl(RolePickItemInfoPanelView* panel) {
  HOOK(&RolePickItemInfoPanelCtrl::SetRolePickItemInfoPanelCtrl, this, panel);
  view = panel;
}

void RolePickItemInfoPanelCtrl::ShowInfo(const std::string& text) {
  HOOK(&RolePickItemInfoPanelCtrl::ShowInfo, this, text);
  Run(ShowInTurn(text));
}

// The text is taken by value, because the routine runs on after ShowInfo's caller has let go of
// its string.
Routine RolePickItemInfoPanelCtrl::ShowInTurn(std::string text) {
  constexpr float kSecondsToRead = 0.3f;
  constexpr size_t kMostLines = 6;  // one more would be below the screen
  // Counted on arrival, before the wait, so notes that come together are spaced out: with two
  // still counted, the next waits twice kSecondsApart.
  AWAIT(Seconds(float(itemCont++) * SlidingLine::kSecondsApart));
  auto& place = kit::Node(view)["Place_n"].As<Aside>();
  const auto isFree = [&] { return place.HasRoom() && currInfos_Item.size() < kMostLines; };
  // Settled once. A note that finds room goes straight on, while one held up waits for both room
  // and nextHeldUp_.
  const bool isHeldUp = !isFree();
  while (isHeldUp && (!isFree() || Clock::Time() < nextHeldUp_)) AWAIT(NextFrame());
  // Lets held-up notes in singly: after one at 10.0 seconds, the next comes at 10.3 at the
  // earliest.
  if (isHeldUp) nextHeldUp_ = Clock::Time() + kSecondsToRead;

  RolePickItemInfoGrid& line = *view->InsOrShowObj()->Get<RolePickItemInfoGrid>();
  line.mgr = this;
  line.ShowInfo_Log(text);
  line.SetCanvasSize(UIWindows::developWidth, UIWindows::developHeight);
  line.FlyTo_Item();
  // The earlier lines make way before the new one joins the list, so that it keeps its own place.
  for (const Ref<RolePickItemInfoGrid>& earlier : currInfos_Item) earlier->FlyUp();
  currInfos_Item.push_back(&line);
}

void RolePickItemInfoGrid::SetCanvasSize(float canvasWidth, float canvasHeight) {
  HOOK(&RolePickItemInfoGrid::SetCanvasSize, this, canvasWidth, canvasHeight);
  width = canvasWidth;
  height = canvasHeight;
}

void RolePickItemInfoGrid::ShowInfo_Log(const std::string& text) {
  HOOK(&RolePickItemInfoGrid::ShowInfo_Log, this, text);
  m_showText->SetText(text);
}

// On a phone the stick is in that corner, and the scene's notes are above it, so the lines stand further to the right
// and higher. In a house they stand at the right of its map.
Tween RolePickItemInfoGrid::FlyAt(float y) {
  Vec2 aside;
  if (UIWindows::IsVisible(WindowID::HouseMapPanel))
    aside = {1280, 0};
  else if (GlobalConfig::IsOnPhone())
    aside = {450, 180};
  // With a canvas 1920 wide the edge is -960, on a phone -510, and beside the house map 320. The
  // map is tested first, so it decides on a phone too.
  const float edge = -width / 2 + aside.x;
  return Slide({edge + ui::Rectangle::Of(Owner()).Size().x, y + aside.y}, edge, edge - 160);
}

void RolePickItemInfoGrid::FlyTo_Item() {
  HOOK(&RolePickItemInfoGrid::FlyTo_Item, this);
  const auto leave = [this] {
    // std::erase returns how many it removed, so itemCont falls by 1 for a listed line and by 0
    // for one already gone.
    mgr->itemCont -= int(std::erase(mgr->currInfos_Item, this));
    Retire();
  };
  FlyAt(-height / 6).OnComplete({this, leave});
}

// Works like FlyTo_Item from another height and with a list and count of its own. Without a mgr
// the line just retires.
void RolePickItemInfoGrid::FlyTo() {
  HOOK(&RolePickItemInfoGrid::FlyTo, this);
  const auto leave = [this] {
    if (mgr) mgr->count -= int(std::erase(mgr->currInfos, this));
    Retire();
  };
  FlyAt(-height / 4).OnComplete({this, leave});
}

void RolePickItemInfoGrid::FlyUp() {
  HOOK(&RolePickItemInfoGrid::FlyUp, this);
  StepDown();
}

// Uses a timer instead of a slide, and enters no list or count of the controller.
void RolePickItemInfoGrid::ShowInfo(const std::string& text, float seconds) {
  HOOK(&RolePickItemInfoGrid::ShowInfo, this, text, seconds);
  ShowInfo_Log(text);
  CallAfter(seconds, Act<&RolePickItemInfoGrid::Retire>(this));
}

// Leaves the controller's lists alone, so a flying line has to be taken off them first, or it
// would be in the pool and on a list at once.
void RolePickItemInfoGrid::Retire() {
  m_showText->SetText("");
  Owner().GetAbove<RolePickItemInfoPanelView>()->HideGrid(&Owner());
}

TYPES(RolePickItemInfoPanelView, RolePickItemInfoPanelCtrl, RolePickItemInfoGrid);
LIVE_FIELDS(RolePickItemInfoPanelView, showItem, gridPool, itemData, ctrl);

}  // namespace game
