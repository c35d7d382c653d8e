/*
 * Shows the state of a lesson and passes the player's choices on to other windows. Messages drive
 * it: some set counters or switch named parts on and off, others offer a spot. Each offer stores
 * its data and a flag and shows a button; a click or the offer key then runs the callback, which
 * checks the flag and sends the stored data to the window that handles it. Initial has to collect
 * the switched parts before a message can name one.
 */
#include "game/tutorial/lesson/TeachMainView.h"

#include "engine/core/Strings.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/KeyCap.h"
#include "game/input/KeyInput.h"
#include "game/tutorial/steps/TeachRequest.h"

namespace game {
namespace {

constexpr std::string_view kSwitched = "_p";
constexpr const char* kSupper = "WaterFoodTaskText_p";
constexpr TxT kTradeHere{25019}, kUseHere{25022};

// This table serves twice: Initial takes the texts from it, and ShowComponent plays the notice
// sound for the names in it. A new task left out of it would get neither.
constexpr std::pair<const char*, TxT> kTasks[] = {{"EnegryTaskText_p", TxT::Teach_Basement_ShowEnergyMission},
                                                  {kSupper, TxT::Teach_Basement_WaterFoodMission},
                                                  {"DestoryGarbageText_p", TxT::Teach_Build_Destory},
                                                  {"BuildPrefabText_p", TxT::Teach_Build_Prefab},
                                                  {"SplitText_p", TxT::Teach_Build_Split},
                                                  {"ChangeText_p", TxT::Teach_Change},
                                                  {"FixText_p", TxT::Teach_Fix},
                                                  {"MakeText_p", TxT::Teach_Make},
                                                  {"HealText_p", TxT::Teach_Heal}};

// AskForSupper asks for food, for water, or for both, depending on what is at home.
void AskForSupper(kit::Node task) {
  constexpr TxT kFindFood{25045}, kFindWater{25046};
  const auto* home = Face::facade().RetrieveModel<Teach_PveModel>();
  const bool hasFood = home && home->Food >= Teach_PveModel::kEnough;
  const bool hasWater = home && home->Water >= Teach_PveModel::kEnough;
  // Equal answers, both enough or both short, ask for both, and so does a missing model. With
  // enough food but too little water the text asks for water, and the other way round for food.
  // The icon is water only in the first of these two cases.
  task.Text(hasFood == hasWater ? TxT::Teach_Basement_WaterFoodMission : hasFood ? kFindWater : kFindFood);
  task["Icon_n"].Icon(hasFood && !hasWater ? "water" : "food");
}

}  // namespace

PanelTables TeachMainView::Tables() {
  // The three button fields point to either the touch buttons or the ones with a key, so the Offer
  // methods needn't know the platform.
  const bool byTouch = GlobalConfig::IsOnPhone();
  PanelTables tables{.children = {{"FoodVal", foodVal},
                                  {"WaterVal", waterVal},
                                  {"EnergyVal", enertyVal},
                                  {"MoneyVal", moneyVal},
                                  {"ScoreVal", scoreVal},
                                  {"IValue_p", parent},
                                  {"OuterTaskBtn_p", redar},
                                  {"BaseBuildBtn_p", build},
                                  {byTouch ? "Touch_Btn" : "BuildBtn", buildBtn},
                                  {byTouch ? "Touch_Btn_Trg" : "TrgBtn", trgBtn},
                                  {byTouch ? "Touch_Btn_Fix" : "FixBtn", fixBtn}},
                     .captions = {{"txt_Building", TxT::mainPanel_Building},
                                  {"txt_OuterTask", TxT::mainPanel_OuterTask},
                                  {"txt_SkipLessons", TxT::Teach_skipStory},
                                  {"txt_Use", kUseHere},
                                  {"txt_UseSite", kUseHere},
                                  {"txt_Trade", kTradeHere},
                                  {"txt_TouchUse", kUseHere},
                                  {"txt_TouchSite", kUseHere},
                                  {"txt_TouchTrade", kTradeHere}},
                     .clicks = {{"BaseBuildBtn_p", [] { MsgCenter::SendMsgEasy(UIBaseBuild::Show); }},
                                {"OuterTaskBtn_p", [] { MsgCenter::SendMsgEasy(UIRedarPanel::Show); }},
                                {"SkipLessonsBtn", [] { kit::AskForGood(kSkipLessons, &TeachRequest::SkipLessons); }}}};
  // Clicks are tied to both sets of buttons. The set that isn't in use stays hidden, so it does no
  // harm to list it.
  for (const char* name : {"BuildBtn", "Touch_Btn"})
    tables.clicks.push_back({name, Act<&TeachMainView::BuildInteractBtnCallBack>(this)});
  for (const char* name : {"TrgBtn", "Touch_Btn_Trg"})
    tables.clicks.push_back({name, Act<&TeachMainView::TrgInteractBtnCallBack>(this)});
  for (const char* name : {"FixBtn", "Touch_Btn_Fix"})
    tables.clicks.push_back({name, Act<&TeachMainView::FixInteractBtnCallBack>(this)});
  return tables;
}

void TeachMainView::OnCreated() {
  using Self = TeachMainView;
  On<&Self::ShowValue>(TeachMain::ShowIdentityValue);
  On<&Self::ShowValues>(TeachMain::IdentityCtrl);
  On<&Self::ShowOutingButton>(TeachMain::RedarControl);
  On<&Self::ShowBuildButton>(TeachMain::BuildControl);
  On<&Self::OfferTrigger>(TeachMain::GetTrgInfo);
  On<&Self::OfferRepair>(TeachMain::GetFixInfo);
  On<&Self::OfferBuilding>(TeachMain::GetBuildInfo);
  On<&Self::ShowComponent>(TeachMain::ConfigComponentCtrl_Open);
  On<&Self::HideComponent>(TeachMain::ConfigComponentCtrl_Close);
  On<&Self::HideComponents>(TeachMain::ConfigComponentCtrl_CloseAll);
}

void TeachMainView::Initial() {
  HOOK_OVER(&TeachMainView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const kit::Node window(this);
  // The texts mark a line break as "*n": "Find*nfood" becomes two lines.
  for (const auto& [name, words] : kTasks) window[name].Text(ReplaceAll(TxTExtensions::txt(words), "*n", "\n"));
  for (const Ref<ui::Text>& counter : {foodVal, waterVal, enertyVal, moneyVal, scoreVal}) counter->SetText("0");
  // Hidden by name, since the fields cover just one of the two sets and the other would stay on
  // the screen.
  for (const char* name : {"BuildBtn", "TrgBtn", "FixBtn", "Touch_Btn", "Touch_Btn_Trg", "Touch_Btn_Fix"})
    window[name].Hide();
  for (const char* name : {"BuildBtn", "TrgBtn", "FixBtn"}) ShowOfferKeyCap(window[name]["Key_n"]);
  // Parts are found by the ending of their names, so renaming one in the layout changes whether
  // steps can switch it. The dictionary must be full before HideComponents runs, because that goes
  // through its entries. A lesson therefore starts with these parts hidden.
  for (ui::Rectangle* child : Owner().GetAllBelow<ui::Rectangle>())
    if (child->Owner().name.ends_with(kSwitched)) componentDic.Add(child->Owner().name, &child->Owner());
  HideComponents();
}

void TeachMainView::OnFrame() {
  // A talk has a skip button of its own in the same place.
  kit::Node(this)["SkipLessonsBtn"].Show(!UIWindows::IsVisible(WindowID::TeachLogPanel));
  if (!KeyInput::GetOfferDown()) return;
  // One key serves all three kinds of spot. Each callback returns at once unless its own offer is
  // open.
  BuildInteractBtnCallBack();
  TrgInteractBtnCallBack();
  FixInteractBtnCallBack();
}

void TeachMainView::BuildInteractBtnCallBack() {
  HOOK(&TeachMainView::BuildInteractBtnCallBack, this);
  // The local copy keeps the building alive during the call, even if a message handled meanwhile
  // replaces m_buildingInfo.
  const std::shared_ptr<BuildingNet> building = m_buildingInfo;
  if (!isBuildShow || !building) return;
  // Three kinds have windows of their own; any other building opens the general information. The
  // repair shop is the one case that sends no building along.
  switch (building->Kind()) {
    case BuildType::Desk:
      return SendMsgEasy(BuildReadPanel::Show, BuildFunc::Make, building);
    case BuildType::RepairToolShop:
      return SendMsgEasy(RepairToolShop::Show);
    case BuildType::Gramophone:
      return SendMsgEasy(GramophonePanel::Show, building);
    default:
      return SendMsgEasy(UIBuildInfo::Show, building);
  }
}

void TeachMainView::TrgInteractBtnCallBack() {
  HOOK(&TeachMainView::TrgInteractBtnCallBack, this);
  // The same message as TeachBuildTrigger::Use sends, with the same shared job, so button and spot
  // lead to the same countdown.
  if (isTrgShow) SendMsgEasy(TeachConstructionPanel::Open, m_trgInfo);
}

void TeachMainView::FixInteractBtnCallBack() {
  HOOK(&TeachMainView::FixInteractBtnCallBack, this);
  if (isFixShow) SendMsgEasy(TeachRepairTools::ShowData, m_fixInfo);
}

void TeachMainView::ShowValue(IdentityValueType kind, int amount) {
  const std::pair<IdentityValueType, Ref<ui::Text>> counters[] = {{IdentityValueType::Food, foodVal},
                                                                  {IdentityValueType::Water, waterVal},
                                                                  {IdentityValueType::Energy, enertyVal},
                                                                  {IdentityValueType::PB, moneyVal},
                                                                  {IdentityValueType::Score, scoreVal}};
  // A kind without a counter in the list changes nothing on the screen.
  for (const auto& [shown, counter] : counters)
    if (shown == kind) counter->SetText(std::to_string(amount));
}

void TeachMainView::ShowValues(bool shown) {
  kit::Node(parent).Show(shown);
}

void TeachMainView::ShowOutingButton(bool shown) {
  kit::Node(redar).Show(shown);
}

void TeachMainView::ShowBuildButton(bool shown) {
  kit::Node(build).Show(shown);
}

// The job is stored even when the offer ends. The flag decides whether it may be used, so a job
// left in m_trgInfo doesn't mean that one is offered.
void TeachMainView::OfferTrigger(bool open, const std::shared_ptr<TeachBuildData>& job) {
  m_trgInfo = job;
  isTrgShow = open;
  kit::Node(trgBtn).Show(open);
}

void TeachMainView::OfferRepair(bool open, const std::vector<TeachRepairItem>& materials) {
  // A copy of the list, so the offer doesn't depend on the sender's vector staying alive.
  m_fixInfo = materials;
  isFixShow = open;
  kit::Node(fixBtn).Show(open);
}

void TeachMainView::OfferBuilding(bool open, const std::shared_ptr<BuildingNet>& building) {
  m_buildingInfo = building;
  isBuildShow = open;
  kit::Node(buildBtn).Show(open);
}

void TeachMainView::ShowComponent(const std::string& name) {
  Object* part = ComponentNamed(name);
  if (!part) return;
  part->SetActive(true);
  // Chosen when the task appears, not in Initial, because the stocks may have changed since. This
  // replaces the text that Initial set.
  if (name == kSupper) AskForSupper(kit::Node(part));
  // Only tasks make a sound; buttons and other parts appear silently.
  for (const auto& [task, words] : kTasks)
    if (task == name) AudioController::Instance().SoundPlay("Sound/notice");
}

void TeachMainView::HideComponent(const std::string& name) {
  if (Object* part = ComponentNamed(name)) part->SetActive(false);
}

void TeachMainView::HideComponents() {
  for (const auto& [name, part] : componentDic)
    if (part) part->SetActive(false);
}

// Returns null and logs the name if there is no such part. Both callers then do nothing, so a
// misspelt name in a step shows up only in the log.
Object* TeachMainView::ComponentNamed(const std::string& name) const {
  Object* part = componentDic.Get(name).Get();
  if (!part) Log::Error("不存在的组件名:{}", name);
  return part;
}

TYPES(TeachMainView);

}  // namespace game
