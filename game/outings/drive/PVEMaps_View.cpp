/*
 * Draws the road map of a drive and turns the player's choices on it into requests. The view only
 * forwards button presses through its actions, which the controller fills in its constructor. The
 * controller reads the state of the drive from model::Dungeon() each time it needs it, and shares
 * one list of line states with the canvas that colours the roads. A pin goes through SelectPoint,
 * which works out the petrol, and then NextPointBtnCallBack, which sends the request. The
 * StartFight message later sets the car moving, and GoScence loads the stop. The way home is the
 * choice that stands whenever no pin is chosen.
 */
#include "game/outings/drive/PVEMaps_View.h"

#include <fmt/ranges.h>

#include "engine/audio/AudioSource.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/base/heroes/WayHome.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/OutingRequests.h"
#include "game/offline/scene/OffLineSceneChoose.h"

namespace game {
namespace {

// The flag's fill, the stage text and the finish banner all count against this number.
constexpr int kStops = 5;
constexpr float kLean = 0.6f, kRich = 0.8f;  // below this share of boxes a stop is rated low, above it high
constexpr TxT kDriveHomeNow{1959}, kTooLittlePetrol{21016}, kRatingAndBoxes{21713};

// The constructor writes these once. SelectPoint later replaces txt_destinationTxT, so that entry
// is only its first text.
constexpr std::pair<const char*, TxT> kMapCaptions[] = {{"BackDesTxt", TxT::outTaskMap_backDes},
                                                        {"txt_PointName", TxT::outTaskMap_pointName},
                                                        {"txt_distanceDes", TxT::outTaskMap_distanceDes},
                                                        {"txt_oilDes", TxT::outTaskMap_oilDes},
                                                        {"txt_PriceDes", TxT::outTaskMap_PriceDes},
                                                        {"txt_oilTxT", TxT::outTaskMap_oilTxT},
                                                        {"txt_destinationTxT", TxT::outTaskMap_destinationTxT},
                                                        {"txt_backTxT", TxT::outTaskMap_backTxT},
                                                        {"txt_ReturnDes", TxT::outTaskMap_ReturnDes},
                                                        {"txt_StartOutDes", TxT::outTaskMap_StartOutDes},
                                                        {"txt_Dusk", TxT(21020)},
                                                        {"txt_PlaceHome", TxT(21010)},
                                                        {"txt_PlaceFairview", TxT(21011)},
                                                        {"txt_PlaceFairview2", TxT(21011)},
                                                        {"txt_PlaceMuchHope", TxT(21012)},
                                                        {"txt_PlaceMuchHope2", TxT(21012)},
                                                        {"txt_PlaceLittleHope", TxT(21013)},
                                                        {"txt_PlaceNoHope", TxT(21014)}};

// Outside a drive the count is 0, whatever pointData still holds. The count is also the index of
// the next stop: with 2 stops done, CurrentStop takes sceneDataList[2], the third.
int StopsDone() {
  return model::Dungeon().IsInPVE() ? model::Dungeon().pointData.pointID : 0;
}

// Null once every stop in the list is done, so callers have to test it before they use it.
const offline::OffLineSceneData* CurrentStop() {
  const auto& stops = offline::OffLineSceneChoose::singleton().sceneDataList;
  const int stage = StopsDone();
  return stage < int(stops.size()) ? &stops[stage] : nullptr;
}

// The member pointer picks which level of the car is looked up, for example tankLv or
// consumptionLv. The fallback covers both a car that is not there and a level without a row in the
// table.
int CarValue(int CarNet::*part, int fallback) {
  const auto& car = model::Dungeon().carData.carnet;
  const auto* row = car ? StaticData::Current().StaticFix<CarAdaptFixedData>((*car).*part) : nullptr;
  return row ? row->value : fallback;
}

}  // namespace

PanelTables PVEMaps_View::Tables() {
  // The action is looked up when the button is pressed, not when the table is built. The
  // controller may therefore fill it afterwards, and a press on an empty one does nothing.
  const auto run = [this](Action<> PVEMaps_View::*action) {
    return Action<>(this, [this, action] {
      if (this->*action) (this->*action)();
    });
  };
  // CloseBtn and ReturnBaseBtn share Back_Action, which decides for itself whether to close the
  // map or to end the drive.
  return {.captions = {{"txt_Finish", TxT::PVE_FinishLog},
                       {"txt_PlayDes", TxT::PVE_PlayDes},
                       {"txt_ShowDes", TxT::OutMap_Desc},
                       {"txt_Trunk", TxT::OutMap_Truk},
                       {"txt_GoOut", TxT::mainPanel_OuterTask},
                       {"txt_Title", TxT::PVEMap_Title}},
          .clicks = {{"ReturnSelectBtn", run(&PVEMaps_View::BackSelectAction)},
                     {"TargetPoint", run(&PVEMaps_View::TargetSelectAction)},
                     {"CloseBtn", run(&PVEMaps_View::Back_Action)},
                     {"ReturnBaseBtn", run(&PVEMaps_View::Back_Action)},
                     {"ToNext", run(&PVEMaps_View::ToNext_Avtion)},
                     {"CloseDes", run(&PVEMaps_View::CloseDesAction)},
                     {"ShowDesBG", run(&PVEMaps_View::OpenDesAction)},
                     {"TrunkBtn", [] { UIWindows::OpenWindow(WindowID::PVECarTrunkPanel); }},
                     {"GoOutBtn", [this] { kit::LeadOn(*this, [this] { SendMsgEasy(SettingOut::Choose); }); }}}};
}

std::shared_ptr<UICtrl> PVEMaps_View::NewCtrl() {
  HOOK(&PVEMaps_View::NewCtrl, this);
  return std::make_shared<PVEMaps_Ctrl>(this);
}

void PVEMaps_View::Show() {
  HOOK_OVER(&PVEMaps_View::Show, UIView::Show, this);
  UIView::Show();
  if (ShowAction) ShowAction();
}

void PVEMaps_View::Hide() {
  HOOK_OVER(&PVEMaps_View::Hide, UIView::Hide, this);
  UIView::Hide();
  // StartFight starts this sound when the car sets off; hiding the map has to end it. The boot is
  // opened from a button on the map, so it closes along with the map.
  kit::Node(this)["CarIcon"].As<AudioSource>().Stop();
  if (UIWindows::IsVisible(WindowID::PVECarTrunkPanel)) UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);
}

void PVEMaps_View::Delete() {
  HOOK_OVER(&PVEMaps_View::Delete, UIView::Delete, this);
  UIView::Delete();
  if (DestroyAction) DestroyAction();
}

void PVEMaps_View::InterButton() {
  HOOK(&PVEMaps_View::InterButton, this);
  if (const kit::Node button = kit::Node(this).Find("btn")) button.Enable(false);
}

// The list of line states is made once and handed to the canvas in CreatCanvas. Later code must
// clear and refill this same vector; a new one would leave the canvas with the old list.
PVEMaps_Ctrl::PVEMaps_Ctrl(UIView* view)
    : UICtrl(view), lineStateList(std::make_shared<std::vector<PVEMapLineState>>()) {
  HOOK_NEW(view);
  // selectRole and selectPoint each get two handlers, one that takes the chosen object and one
  // that takes nothing and clears the choice.
  On<&PVEMaps_Ctrl::Send>(BuildPVEMaps::selectRole);
  On<&PVEMaps_Ctrl::ForgetHero>(BuildPVEMaps::selectRole);
  On<&PVEMaps_Ctrl::SelectPoint>(BuildPVEMaps::selectPoint);
  On<&PVEMaps_Ctrl::SelectNothing>(BuildPVEMaps::selectPoint);
  On<&PVEMaps_Ctrl::GoScence>(BuildPVEMaps::GoScence);
  On<&PVEMaps_Ctrl::StartPVE>(BuildPVEMaps::StartPVE);
  On<&PVEMaps_Ctrl::StartFight>(BuildPVEMaps::StartFight);
  On<&PVEMaps_Ctrl::CheckBounds>(BuildPVEMaps::IsBound);
  On<&PVEMaps_Ctrl::AskToGoHome>(RoadMap::AskToGoHome);
  const kit::Node window = Window();
  for (const auto& [name, text] : kMapCaptions) window[name].Text(text);
  // Each road has a background and a text that share its number. StartPVE passes the finished list
  // to drawLine.
  for (int i = 0; i < LineCanvas::kLineCount; ++i) {
    distanceList.push_back(std::make_shared<PVEMapsTextData>(window[fmt::format("TextBG_{}", i)],
                                                             window[fmt::format("txt_Distance_{}", i)]));
    distanceList.back()->Init();
  }
  window["MapButton"].Hide();
  // Has to be set before CreatCanvas, which already calls drawLine.
  drawLine = &window["Camera"].Get()->GetOrAdd<CameraDrawLine>();
  CreatCanvas();
  const auto act = [&](void (PVEMaps_Ctrl::*method)()) {
    return Action<>(view, [this, method] { (this->*method)(); });
  };
  PVEMaps_View& map = Map();
  map.ToNext_Avtion = act(&PVEMaps_Ctrl::NextPointBtnCallBack);
  map.BackSelectAction = act(&PVEMaps_Ctrl::ReturnSelectBtnCallBack);
  map.TargetSelectAction = act(&PVEMaps_Ctrl::TargetPositionSelectCallBack);
  map.OpenDesAction = act(&PVEMaps_Ctrl::OpenDes);
  map.CloseDesAction = act(&PVEMaps_Ctrl::CloseDes);
  map.DestroyAction = act(&PVEMaps_Ctrl::DestroyCanvas);
  map.ShowAction = Action<>(view, [this] {
    OpenWindow();
    if (model::Dungeon().IsInPVE()) drawLine->GetPoint();
    SelectPoint(nullptr);  // after GetPoint, which draws the stops that the petrol may reach
  });
  // There are three outcomes. In the motel the map just closes. If no further stop can be reached,
  // the drive ends without a question. Otherwise a box asks first, because the player would give
  // up stops that the petrol still allows.
  map.Back_Action = Action<>(view, [this] {
    if (!model::Dungeon().IsInPVE()) return UIWindows::CloseWindow(WindowID::PVEMapPanel);  // opened in the motel
    if (!GoesOn()) return BackBtnCallBack();
    const BoxDetails theDriveEnds{.ok = {ViewComponent.Get(), [this] { BackBtnCallBack(); }}, .stake = Stake::Spends};
    MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowLeftOkCancel, TxTExtensions::txt(kDriveHomeNow), theDriveEnds);
  });
}

void PVEMaps_Ctrl::CheckBounds() {
  drawLine->IsBound();
}

void PVEMaps_Ctrl::AskToGoHome() {
  constexpr TxT kNotWhileDriving{21715};
  // BackBtnCallBack does nothing while the car moves, so without this test the player could
  // confirm the box and see no effect. The message gives the reason instead.
  if (drawLine->isMove) return kit::Tell(kNotWhileDriving);
  Map().Back_Action();
}

void PVEMaps_Ctrl::CreatCanvas() {
  HOOK(&PVEMaps_Ctrl::CreatCanvas, this);
  lineCanvas = &Window()["LineCanvas"].Get()->GetOrAdd<LineCanvas>();
  lineCanvas->SetStateList(lineStateList);
  drawLine->InitMapBG(lineCanvas.Get());
  lineCanvas->SetMap(Window()["MapBg"].Get(), Window()["Mask"].Get()->Get<ui::Rectangle>());
}

void PVEMaps_Ctrl::DestroyCanvas() {
  HOOK(&PVEMaps_Ctrl::DestroyCanvas, this);
  if (lineCanvas) Destroy(&lineCanvas->Owner());
}

float PVEMaps_Ctrl::PetrolFor(int kilometres) const {
  return rules::PetrolFor(kilometres, CarValue(&CarNet::consumptionLv, 0));
}

// The line colours, the ToNext button, the titles and the hint all rest on this one comparison
// with the petrol of the drive, so they cannot contradict each other.
bool PVEMaps_Ctrl::Reaches(int kilometres) const {
  return rules::IsPetrolEnough(model::Dungeon().currGas, PetrolFor(kilometres));
}

void PVEMaps_Ctrl::OpenWindow() {
  HOOK(&PVEMaps_Ctrl::OpenWindow, this);
  const DungeonInfo& drive = model::Dungeon();
  // A map that is opened in the motel, or made anew during a drive, must not show an earlier drive.
  if (!drive.IsInPVE() || !drawLine->playerPoint) StartPVE();
  ShowFinish();
  CloseDes();
  // Undoes the LightChoices(false) of StartFight, which otherwise would leave the buttons dead at
  // the next stop.
  LightChoices(true);
  const kit::Node window = Window();
  window.As<ui::WindowFrame>().SetEnabled(!drive.IsInPVE());  // during a drive the map is the scene, not a window
  FillAnew();
  SelectPoint(nullptr);
  // The cast keeps the fraction: 2 stops done fill the flag to 0.4, while a division of whole
  // numbers would show 0 until the fifth stop.
  window["Flag"].Fill(float(StopsDone()) / kStops);
  window["txt_Stage"].Text(Format("{0}/{1}", StopsDone(), kStops));
  const offline::OffLineSceneData* stop = CurrentStop();
  // In the motel, or with no stop left, the line states stay as they are.
  if (!stop || !drive.IsInPVE()) return;
  lineStateList->clear();
  // The states follow the order of disList, and SetLineColor uses a pin's pointIndex as the index
  // into them. The two orders have to match.
  for (const int kilometres : stop->disList)
    lineStateList->push_back(Reaches(kilometres) ? PVEMapLineState::Normal : PVEMapLineState::oilShortage);
  // SelectPoint above has already coloured the lines, but from the states before this refill, so
  // they are coloured once more.
  lineCanvas->SetColor();
}

// In the motel the map shows the petrol that a drive would begin with.
void PVEMaps_Ctrl::FillAnew() {
  HOOK_OVER(&PVEMaps_Ctrl::FillAnew, UICtrl::FillAnew, this);
  const DungeonInfo& drive = model::Dungeon();
  vigtorMax = float(CarValue(&CarNet::tankLv, 100));
  // The player may own more petrol than the tank holds. With 150 owned and a tank of 100, the
  // motel shows 100 and a full gauge.
  const float petrol = drive.IsInPVE() ? drive.currGas : std::min(model::Player().gas, vigtorMax);
  // A tank value of 0 gives an empty gauge instead of a division by zero.
  Window()["VigtorValue"].Fill(vigtorMax > 0 ? petrol / vigtorMax : 0);
  Window()["txt_Vigtor"].Text(Format("{0:0.0}/{1}L", petrol, vigtorMax));
  Window()["Dusk_n"].Show(model::Player().DaylightLeft() > 0);
  Window()["DuskTime"].Countdown([] { return model::Player().DaylightLeft(); });
}

// Exactly one of the two choices is selected, and the buttons follow from it and from whether a
// drive is on. ToNext belongs to a pin and ReturnBaseBtn to the way home during a drive, while
// GoOutBtn shows only in the motel.
void PVEMaps_Ctrl::ChooseHome(bool home) {
  const kit::Node window = Window();
  const bool isDriving = model::Dungeon().IsInPVE();
  window["ReturnSelectBtn"].Select(home);
  window["TargetPoint"].Select(!home);
  ShowByScale(window["ToNext"].Get(), !home);
  ShowByScale(window["ReturnSelectBtn"].Get(), isDriving);
  ShowByScale(window["ReturnBaseBtn"].Get(), home && isDriving);
  // The way home becomes the main button once it is the only thing left to do.
  window["ReturnBaseBtn"].Style(GoesOn() ? "Button" : "MainButton");
  window["GoOutBtn"].Show(!isDriving);
  ShowByScale(window["TrunkBtn"].Get(), isDriving);
}

// Null means that no pin is chosen: the pin's panel goes, the hint comes back and the choice falls
// to the way home. With a pin, the petrol it costs is compared with what is left, and the texts,
// colours and ToNext follow from that.
void PVEMaps_Ctrl::SelectPoint(const std::shared_ptr<MapWayPoint>& point) {
  HOOK(&PVEMaps_Ctrl::SelectPoint, this, point);
  const kit::Node window = Window();
  window["TargetPoint"].Show(bool(point));
  if (!point) {
    selectPoint = nullptr;
    ShowHint();
    lineCanvas->CleanClick();
    lineCanvas->SetColor();
    return ReturnSelectBtnCallBack();
  }
  window["Hint_n"].Hide();
  // Has to come before TargetPositionSelectCallBack, which marks selectPoint and rates the stop by
  // its distance.
  selectPoint = point;
  TargetPositionSelectCallBack();
  currUseOil = PetrolFor(point->data.distance);
  // Kept in a field because NextPointBtnCallBack relies on it when the player sets off.
  notEnough = !Reaches(point->data.distance);
  window["txt_Distance"].Text(kKilometres, point->dis);
  window["txt_oil"].Text(Format("{0:0.0}", currUseOil)).Tint(notEnough ? kit::Ink::Short : kit::Ink::Good);
  // If this pin is too far, the title depends on the others: when another stop is within reach it
  // asks for a different pin, and when none is, it says that the petrol is too low.
  const TxT title = !notEnough         ? TxT::outTaskMap_destinationTxT
                    : ReachesAnyStop() ? TxT::PVE_OilChangePoint
                                       : kTooLittlePetrol;
  window["txt_destinationTxT"].Text(title).Tint(notEnough ? kit::Ink::Short : kit::Ink::Soft);
  window["ToNext"].Enable(!notEnough);
  SetLineColor(point->pointIndex, PVEMapLineState::Click);
}

// Both parts are needed: after the last stop this is false even with a full tank.
bool PVEMaps_Ctrl::GoesOn() const {
  return CurrentStop() && ReachesAnyStop();
}

bool PVEMaps_Ctrl::ReachesAnyStop() const {
  const auto isReached = [this](const auto& stop) { return Reaches(stop->data.distance); };
  // playerPoint may still be unset before StartPVE has run. A point with no roads onward also
  // counts as reaching nothing.
  return drawLine->playerPoint && std::ranges::any_of(drawLine->playerPoint->nextPoints, isReached);
}

// Builds up to two lines: what was left behind at the stop, then what to do next. After the last
// stop there is no second line, so if nothing was left behind either, the hint is hidden.
void PVEMaps_Ctrl::ShowHint() {
  constexpr TxT kChoosePin{21008}, kNoDriveNow{21009}, kLeftBehind{21729};
  const DungeonInfo& drive = model::Dungeon();
  std::vector<std::string> words;
  if (drive.IsInPVE() && !drive.leftAtTheStop.empty())
    words.push_back(kit::Inked(TxTExtensions::txt_f(kLeftBehind, items::ListOf(drive.leftAtTheStop)), kit::Ink::Text));
  if (!drive.IsInPVE() || CurrentStop())
    words.push_back(TxTExtensions::txt(!drive.IsInPVE()   ? kNoDriveNow
                                       : ReachesAnyStop() ? kChoosePin
                                                          : kTooLittlePetrol));
  Window()["Hint_n"].Show(!words.empty()).Text(fmt::format("{}", fmt::join(words, "\n")));
}

void PVEMaps_Ctrl::SetLineColor(int index, PVEMapLineState state) {
  HOOK(&PVEMaps_Ctrl::SetLineColor, this, index, state);
  if (index >= int(lineStateList->size())) Log::Error("数据不正确");
  lineCanvas->CleanClick();
  // An index outside the list marks no line, but the canvas is still coloured again below.
  if (index >= 0 && index < int(lineStateList->size())) {
    PVEMapLineState& own = (*lineStateList)[size_t(index)];
    // The clicked state remembers whether the petrol suffices. After the first test has changed
    // Normal to Click the second cannot match, so a line changes state once at most.
    if (own == PVEMapLineState::Normal) own = PVEMapLineState::Click;
    if (own == PVEMapLineState::oilShortage) own = PVEMapLineState::oilShortageClick;
  }
  lineCanvas->SetColor();
}

void PVEMaps_Ctrl::NextPointBtnCallBack() {
  HOOK(&PVEMaps_Ctrl::NextPointBtnCallBack, this);
  // vigtorCurr starts at 100 and SubVigtor takes 15 at a time, so after six calls it is 10 and the
  // button no longer responds. The other tests stop a press without a pin, on the pin where the
  // car stands, or while it is driving.
  if (vigtorCurr < vigtorSub || !selectPoint || selectPoint->isPlayerPoint || drawLine->isMove) return;
  CloseDes();
  if (notEnough) return NotEnough();
  DungeonInfo& drive = model::Dungeon();
  // The drive has to know the point and the distance first, because the request below reads its
  // length back from pointData.
  drive.SetWhichPoint(selectPoint->pointIndex);
  drive.SetDistance(selectPoint->data.distance, selectPoint->data.maxDis);
  offline::OffLineSceneChoose::singleton().TakeRoad(drive.pointData.pointID, selectPoint->data.distance);
  DungeonStartFightRequest request;
  request.dungeonGUID = drive.dungeonGUID;
  // pointID counts the stops already done, while the server is told the one being driven to: with
  // 2 done, the request says 3.
  request.pointID = drive.pointData.pointID + 1;
  request.length = drive.pointData.distance;
  drawLine->Settle(selectPoint);
  RequestLock::Send(Window()["Go_n"].Get(), request);
}

// If another stop is within reach, a message is enough. Otherwise the player is asked whether to
// go home, and agreeing ends the drive.
void PVEMaps_Ctrl::NotEnough() {
  HOOK(&PVEMaps_Ctrl::NotEnough, this);
  if (ReachesAnyStop()) return kit::Tell(TxT::PVE_OilChangePoint);
  kit::Ask(TxT::PVE_OilBackHome, Action<>(ViewComponent.Get(), [this] { BackBtnCallBack(); }));
}

void PVEMaps_Ctrl::StartPVE() {
  HOOK(&PVEMaps_Ctrl::StartPVE, this);
  drawLine->InitData(Window()["MapButton"].Get(), distanceList);
  drawLine->StartGame(Window()["CarIcon"].Get(), Window()["Center"].Get());
}

void PVEMaps_Ctrl::StartFight() {
  HOOK(&PVEMaps_Ctrl::StartFight, this);
  FillAnew();
  // ToNext is hidden rather than disabled, since its enabled state belongs to SelectPoint, which
  // sets it by the petrol.
  ShowByScale(Window()["ToNext"].Get(), false);
  LightChoices(false);
  drawLine->ChangeNextPoint();
  // isMove is read after ChangeNextPoint, so the sound plays only if the car really set off.
  if (drawLine->isMove) Window()["CarIcon"].As<AudioSource>().Play();
}

void PVEMaps_Ctrl::LightChoices(bool lit) {
  for (const char* choice : {"TargetPoint", "ReturnSelectBtn", "ReturnBaseBtn", "CloseBtn"})
    Window()[choice].Enable(lit);
}

void PVEMaps_Ctrl::GoScence() {
  HOOK(&PVEMaps_Ctrl::GoScence, this);
  if (const offline::OffLineSceneData* stop = CurrentStop()) GoTo(GameSceneID(stop->id));
}

void PVEMaps_Ctrl::ReturnSelectBtnCallBack() {
  HOOK(&PVEMaps_Ctrl::ReturnSelectBtnCallBack, this);
  Window()["txt_price"].Text(TxT::PveMap_Unknown);
  // selectPoint itself is kept, so the TargetPoint button can go back to the same pin without
  // another click on the map.
  if (selectPoint) selectPoint->Mark(false);  // its next click chooses it again
  ChooseHome(true);
}

void PVEMaps_Ctrl::TargetPositionSelectCallBack() {
  HOOK(&PVEMaps_Ctrl::TargetPositionSelectCallBack, this);
  ChooseHome(false);
  // Without a pin only the buttons change, and the price text stays as it was.
  if (!selectPoint) return;
  selectPoint->Mark(true);
  const offline::OffLineSceneData* stop = CurrentStop();
  const float real = stop ? stop->RealAt(selectPoint->data.distance) : 0;
  // Both limits count as normal: 0.5 is rated low, 0.6 and 0.8 normal, 0.9 high. Without a current
  // stop the share is 0 and the rating low.
  const TxT rating = real < kLean ? TxT::PveMap_Low : real > kRich ? TxT::PveMap_High : TxT::PveMap_Normal;
  Window()["txt_price"].Text(kRatingAndBoxes, TxTExtensions::txt(rating), selectPoint->boxes);
}

void PVEMaps_Ctrl::BackBtnCallBack() {
  HOOK(&PVEMaps_Ctrl::BackBtnCallBack, this);
  // This also runs from the answer to a box, which may come after the drive has ended or the car
  // has set off, so the state is tested again here.
  if (!model::Dungeon().IsInPVE() || drawLine->isMove) return;
  RequestLock::Around(Window()["Go_n"].Get(), [] { model::Dungeon().DungeoFinish(int(PVEFinishStatus::returnBuild)); });
}

void PVEMaps_Ctrl::InitData() {
  HOOK(&PVEMaps_Ctrl::InitData, this);
  // The hero's id is needed for the welcome, so this comes before currRoleData is cleared.
  if (currRoleData) WelcomeHome(currRoleData->heroId);
  currRoleData = nullptr;
  selectPoint = nullptr;
  drawLine->InitData(nullptr, {});
}

void PVEMaps_Ctrl::OpenDes() {
  HOOK(&PVEMaps_Ctrl::OpenDes, this);
  ShowByScale(Window()["PlayeDesBG"].Get(), true);
}

void PVEMaps_Ctrl::CloseDes() {
  HOOK(&PVEMaps_Ctrl::CloseDes, this);
  ShowByScale(Window()["PlayeDesBG"].Get(), false);
}

void PVEMaps_Ctrl::ShowFinish() {
  HOOK(&PVEMaps_Ctrl::ShowFinish, this);
  ShowByScale(Window()["FinishBG"].Get(), StopsDone() >= kStops);
}

void PVEMaps_Ctrl::SubVigtor() {
  HOOK(&PVEMaps_Ctrl::SubVigtor, this);
  vigtorCurr -= vigtorSub;
  OpenWindow();
}

void PVEMaps_Ctrl::ShowSelectView() {
  HOOK(&PVEMaps_Ctrl::ShowSelectView, this);
  // The code below drops the chosen pin and resets drawLine, which would wipe the map of a drive
  // under way.
  if (model::Dungeon().IsInPVE()) return;
  currRoleData = nullptr;
  selectPoint = nullptr;
  drawLine->InitData(nullptr, {});
  const kit::Node pattern = Window().Find("RoleItem_c");
  if (!pattern) return;
  pattern.Repeat(heroes::Recruited(), [this](kit::Node row, int heroId) {
    row.Get()->GetOrAdd<PVEMaps_RoleItem>().InitData(this, model::Heroes().allHeroNet[heroId]);
  });
}

void PVEMaps_Ctrl::RoleItemCallBack(int heroId) {
  HOOK(&PVEMaps_Ctrl::RoleItemCallBack, this, heroId);
  currRoleData = model::Heroes().allHeroNet.Get(heroId);
}

void PVEMaps_RoleItem::InitData(PVEMaps_Ctrl* owner, const std::shared_ptr<HeroAttribute>& hero) {
  HOOK(&PVEMaps_RoleItem::InitData, this, owner, hero);
  ctrl = owner;
  heroAttribute = hero;
  const kit::Node row(this);
  heroes::ShowFace(row["HeadIcon"], hero->heroId);
  row["Radiation"].Show(hero->currRadiation >= 1);
  row["txt_Radiation"].Text(hero->currRadiation);
  row.Enable(heroes::IsFree(hero->heroId)).OnClick(Act<&PVEMaps_RoleItem::Choose>(this));
}

void PVEMaps_RoleItem::Choose() {
  HOOK(&PVEMaps_RoleItem::Choose, this);
  // The row was enabled by the hero's state when it was drawn. He may have become busy since, so
  // the press tests it again.
  if (heroAttribute && heroes::IsFree(heroAttribute->heroId)) ctrl->RoleItemCallBack(heroAttribute->heroId);
}

TYPES(PVEMaps_View, PVEMaps_Ctrl, PVEMaps_RoleItem);
LIVE_FIELDS(PVEMaps_View, ToNext_Avtion, Back_Action, ShowAction, BackSelectAction, TargetSelectAction, OpenDesAction,
            CloseDesAction, DestroyAction);
LIVE_FIELDS(PVEMaps_Ctrl, distanceList, lineStateList);
LIVE_FIELDS(PVEMaps_RoleItem, ctrl);
LIVES(InTheMotel, PVEMapPanel);

}  // namespace game
