// BuildReliefPanel is about relief between players: the player's own call for food and fuel, and the other players'
// calls, which the player may answer. A script opens the panel, and asks for the other players' calls.
#include "engine/ui/events/Surprise.h"
#include "game/audio/AudioController.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

// Shows the player's own call for goods beside the list of other players' calls, and sends the
// requests behind both. InitData compares the stock with the AssistFix row for the level of the
// player's signal tower and keeps the result in changeWhat. SalvationBtnState then draws the
// player's half from changeWhat and the model, and SetPlayerList draws the other half from
// salvationNets. The buttons only send requests; the answers come back as ReliefPanel messages,
// which OnCreated ties to the methods that draw. OnFrame drives the countdown to the next call and
// the timer of the list.
class BuildReliefPanel : public UIPanel {
 public:
  // Each value is a bit of its own, so changeWhat can hold several needs at once: food and energy
  // together make 2 + 8 = 10.
  enum Need { kWater = 1, kFood = 2, kEnergy = 8 };

  int changeWhat = 0;  // what the player may ask for: bits of Need
  // Null if the tables have no row for the tower's level. ChangeNeed reads through this pointer
  // without a test, so FoodChange and EnergyChange may be called only while it is set.
  const AssistFix* assistFixData = nullptr;
  // ShowList keeps only calls whose level has an AssistFix row. ShowCall and FundingBtnCallBack
  // rely on this when they dereference that row.
  std::vector<SalvationNet> salvationNets;
  // isShowTime lets OnFrame refresh the countdown, isUpdate lets it run the timer of the list.
  // With both off, OnFrame returns at once.
  bool isShowTime = false, isUpdate = false;
  // cacheListTime counts down from updateListTime to the next call of AutoUpdateList.
  int updateListTime = 5, cacheListTime = 0;  // seconds
  int levelRange = 0;                         // the highest level of a tower that may call
  float deltTime = 0;
  FIELDS(BuildReliefPanel, changeWhat, salvationNets, isShowTime, isUpdate, updateListTime, cacheListTime, levelRange,
         deltTime)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void Hide() override;
  void FillAnew() override { InitData(); }
  void OnFrame() override;

  void SalvationBtnCallBack();
  void FundingBtnCallBack(const std::string& salvationGUID);
  void InitData();
  void PanelInit();
  void SetPlayerList();
  void SalvationBtnState();
  void FoodChange(bool askable);
  void EnergyChange(bool askable);
  void Complete();
  void AutoUpdateList();

 private:
  struct Goods;
  static const Goods kGoods[2];

  void ShowList(const std::vector<SalvationNet>& calls);
  void ChangeNeed(const Goods& goods, bool askable);
  void ShowCall(kit::Node row, const SalvationNet& call);
  void ShowOwnCall(const SalvationNet& call);
  void ShowTimeLeft();
};

// Goods is one of the two things that a call can ask for.
struct BuildReliefPanel::Goods {
  // The pointers to members let one loop treat both goods alike: asked is read from a call, need
  // and bonus from the terms of a tower level.
  Need bit{};
  IdentityValueType counter{};
  int SalvationNet::*asked = nullptr;
  int AssistFix::*need = nullptr;
  int AssistFix::*bonus = nullptr;
  // These two name nodes in the player's own half of the window, the next two name nodes inside a
  // row of the list.
  const char *needText = "", *surplusText = "";
  const char *row = "", *count = "";
};

// The order is fixed: FoodChange takes entry 0 and EnergyChange entry 1.
const BuildReliefPanel::Goods BuildReliefPanel::kGoods[2] = {
    {kFood, IdentityValueType::Food, &SalvationNet::food, &AssistFix::foodNeed, &AssistFix::foodBonus,
     "txt_FoodNeedNum", "txt_MoreFood", "Food", "txt_FoodNum"},
    {kEnergy, IdentityValueType::Energy, &SalvationNet::fuel, &AssistFix::energyNeed, &AssistFix::energyBonus,
     "txt_EnergyNeedNum", "txt_MoreEnergy", "Energy", "txt_EnergyNum"}};

PanelTables BuildReliefPanel::Tables() {
  constexpr TxT kNoCalls{24003}, kToSpare{24006}, kToAskFor{24008}, kTowerTooHigh{24802};
  return {.captions = {{"txt_Nobody", kNoCalls},
                       {"txt_TooHigh", kTowerTooHigh},
                       {"txt_ToAskFor", kToAskFor},
                       {"txt_ToSpare", kToSpare},
                       {"txt_TitleShow", TxT::reliefPanel_title},
                       {"txt_ruleDesc", TxT::reliefPanel_Rule},
                       {"txt_HelpLanguage", TxT::reliefPanel_HelpLanguage},
                       {"txt_MoreItemsLanguage", TxT::reliefPanel_SalvationLanguage},
                       {"txt_FoodName", TxT::reliefPanel_Food},
                       {"txt_EnergyName", TxT::reliefPanel_Energy},
                       {"txt_Salvation", TxT::reliefPanel_HelpMe}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"salvationBtn", Act<&BuildReliefPanel::SalvationBtnCallBack>(this)}}};
}

void BuildReliefPanel::OnCreated() {
  On<&BuildReliefPanel::ShowList>(ReliefPanel::ShowList);
  On<&BuildReliefPanel::SalvationBtnState>(ReliefPanel::InitButtonData);
  On<&BuildReliefPanel::AutoUpdateList>(ReliefPanel::UpdateList);
  On<&BuildReliefPanel::Complete>(ReliefPanel::Complete);
  On<&BuildReliefPanel::InitData>(ReliefPanel::InitData);
}

void BuildReliefPanel::Initial() {
  HOOK_OVER(&BuildReliefPanel::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  constexpr Config kHighestTowerThatCalls{10086}, kSecondsBetweenLists{10090};
  updateListTime = ConfigExtensions::Value<int>(kSecondsBetweenLists);
  // Until this is read, levelRange is 0 and SalvationBtnState would find a tower of level 1
  // already too high.
  levelRange = ConfigExtensions::Value<int>(kHighestTowerThatCalls);
}

void BuildReliefPanel::Show() {
  HOOK_OVER(&BuildReliefPanel::Show, UIPanel::Show, this);
  UIPanel::Show();
  InitData();
  PanelInit();
}

void BuildReliefPanel::Hide() {
  HOOK_OVER(&BuildReliefPanel::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  // isShowTime needs no reset here, because the next Show calls InitData, and SalvationBtnState
  // sets it again.
  isUpdate = false;
}

void BuildReliefPanel::PanelInit() {
  HOOK(&BuildReliefPanel::PanelInit, this);
  isUpdate = true;
  // With nothing left to wait, the first whole second passes the test in OnFrame: 0 - 1 = -1,
  // which is below 1.
  cacheListTime = 0;
  deltTime = 1;  // so that the list is asked for at once
}

void BuildReliefPanel::InitData() {
  HOOK(&BuildReliefPanel::InitData, this);
  assistFixData = StaticData::Current().StaticFix<AssistFix>(model::Buildings().SignalTowerLevel());
  // If there is no row for the tower's level, this zero stands and SalvationBtnState keeps the
  // button disabled.
  changeWhat = 0;
  if (assistFixData) {
    // Only a stock below the need opens the request: for a need of 50, a stock of 49 may ask and a
    // stock of 50 may not.
    FoodChange(Stock::Count(IdentityValueType::Food) < assistFixData->foodNeed);
    EnergyChange(Stock::Count(IdentityValueType::Energy) < assistFixData->energyNeed);
  }
  // This must follow the two changes above, since it reads changeWhat for the button and for the
  // texts of goods that cannot be asked for.
  SalvationBtnState();
  SetPlayerList();  // the player may be able to pay for other calls now
}

void BuildReliefPanel::FoodChange(bool askable) {
  HOOK(&BuildReliefPanel::FoodChange, this, askable);
  ChangeNeed(kGoods[0], askable);
}

void BuildReliefPanel::EnergyChange(bool askable) {
  HOOK(&BuildReliefPanel::EnergyChange, this, askable);
  ChangeNeed(kGoods[1], askable);
}

void BuildReliefPanel::ChangeNeed(const Goods& goods, bool askable) {
  const int need = assistFixData->*goods.need;
  const kit::Node window(this);
  // Only this good's bit changes. Adding kEnergy to 2 gives 10, and taking kFood away from 10
  // gives 8.
  changeWhat = askable ? changeWhat | goods.bit : changeWhat & ~goods.bit;
  if (askable) window[goods.needText].Text(need);
  // A stock of 70 against a need of 50 shows 20 to spare. A good that is short shows dashes, so no
  // negative number appears.
  window[goods.surplusText].Text(askable ? "--" : std::to_string(Stock::Count(goods.counter) - need));
}

void BuildReliefPanel::SalvationBtnState() {
  HOOK(&BuildReliefPanel::SalvationBtnState, this);
  const PlayerInfo& player = model::Player();
  const kit::Node window(this);
  // All three are needed for a running call. ShowOwnCall receives the dereferenced SalvationNet,
  // so the test for it has to come first.
  const bool calling = player.SalvationNet && player.salvationTimeLimit && player.isSalvation;
  const int tower = model::Buildings().SignalTowerLevel();
  // The method runs again after each change, so whatever ShowOwnCall may have shown, written or
  // tinted earlier is put back first.
  window["HelpingImage"].Hide();
  window["HelpPerson"].Hide();
  window["txt_HelpLanguage"].Text(TxT::reliefPanel_HelpLanguage);
  for (const char* text : {"txt_CD", "txt_CD_Language"}) window[text].Text("");
  for (const Goods& goods : kGoods) window[goods.needText].Tint(kit::Ink::Plain);
  isShowTime = false;
  // levelRange itself is still allowed: if it is 10, a tower of level 10 may call, while level 11
  // disables the button and shows txt_TooHigh.
  window["salvationBtn"].Enable(tower > 0 && tower <= levelRange && !calling && changeWhat != 0);
  window["txt_TooHigh"].Show(tower > levelRange);
  if (tower < 1 || tower > levelRange) return;
  if (calling) return ShowOwnCall(*player.SalvationNet);
  for (const Goods& goods : kGoods)
    if (!(changeWhat & goods.bit)) window[goods.needText].Text(TxT::reliefPanel_CantHelp);
}

void BuildReliefPanel::ShowOwnCall(const SalvationNet& call) {
  enum Status { kWaiting, kHelped };
  const kit::Node window(this);
  // The terms are those of the tower's level at the time of the call.
  const auto* terms = StaticData::Current().StaticFix<AssistFix>(call.level);
  // A status other than these two changes nothing but the surplus texts. A waiting call whose
  // level has no terms leaves the text of an asked good as it was.
  for (const Goods& goods : kGoods) {
    const bool asked = call.*goods.asked != 0;
    window[goods.surplusText].Text("--");
    if (call.status == kWaiting && !asked)
      window[goods.needText].Text(TxT::reliefPanel_CantHelp);
    else if (call.status == kWaiting && terms)
      window[goods.needText].Text(terms->*goods.need);
    if (call.status != kHelped) continue;
    window[goods.needText]
        .Text(asked ? TxT::reliefPanel_AlreadySalvation : TxT::reliefPanel_Enough)
        .Tint(asked ? kit::Ink::Good : kit::Ink::Plain);
  }
  if (call.status == kWaiting) {
    window["txt_HelpLanguage"].Text(TxT::reliefPanel_helping);
    window["HelpingImage"].Show();
  } else if (call.status == kHelped) {
    window["HelpPerson"].Show();
    window["txt_WhoHelpYou"].Text(call.bySystem != 0 ? TxTExtensions::txt(TxT::reliefPanel_SystemHelpName)
                                                     : call.salvorNickname);
    window["txt_CD_Language"].Text(TxT::reliefPanel_Next);
    isShowTime = true;
    // OnFrame refreshes the clock only after a whole second, so the first text is written here.
    ShowTimeLeft();
  }
}

void BuildReliefPanel::ShowTimeLeft() {
  // The limit is looked up each time, because an answer from the server may have updated it.
  // Without one the text stays as it is.
  if (const auto& limit = model::Player().salvationTimeLimit)
    kit::Node(this)["txt_CD"].Text(FormatClock(limit->leftTime, ClockStyle::HoursMinutesSeconds));
}

void BuildReliefPanel::SalvationBtnCallBack() {
  HOOK(&BuildReliefPanel::SalvationBtnCallBack, this);
  SeekSalvationRequest request;
  // The bits become separate flags: a changeWhat of 10 asks for food and fuel but not for water.
  request.water = (changeWhat & kWater) != 0;
  request.food = (changeWhat & kFood) != 0;
  request.fuel = (changeWhat & kEnergy) != 0;
  RequestLock::Send(GetGameObject("salvationBtn"), request);
}

// ShowList passes over a call from a tower whose level the tables do not have, because its price is unknown.
void BuildReliefPanel::ShowList(const std::vector<SalvationNet>& calls) {
  // The old list is kept for the comparison below, which tells whether rows have changed places.
  const std::vector<SalvationNet> before = std::exchange(salvationNets, calls);
  // The filter must run before the comparison and the drawing, so that both see just the calls
  // that get a row.
  std::erase_if(salvationNets, [](const SalvationNet& call) {
    const bool unknown = !StaticData::Current().StaticFix<AssistFix>(call.level);
    if (unknown) Log::Error("{} calls for relief from a tower of level {}", call.nickname, call.level);
    return unknown;
  });
  // The lists are compared by GUID, place by place. From A, B to A, B, C the old list is matched
  // to its end, so presses still count. From A, B to B the first place already differs, so presses
  // are ignored.
  const auto differs =
      std::ranges::mismatch(before, salvationNets, {}, &SalvationNet::salvationGUID, &SalvationNet::salvationGUID);
  if (differs.in1 != before.end()) ui::IgnorePresses(Owner());  // another call may have moved under the pointer
  SetPlayerList();
}

// It draws from the list already held, so InitData can refresh which calls are payable without
// asking the server.
void BuildReliefPanel::SetPlayerList() {
  HOOK(&BuildReliefPanel::SetPlayerList, this);
  const kit::Node window(this);
  window["txt_Nobody"].Show(salvationNets.empty());
  window["PlayerItem_c"].Repeat(salvationNets,
                                [this](kit::Node row, const SalvationNet& call) { ShowCall(row, call); });
}

void BuildReliefPanel::ShowCall(kit::Node row, const SalvationNet& call) {
  const auto& terms = *StaticData::Current().StaticFix<AssistFix>(call.level);
  int reward = 0;
  bool canPay = true;
  row["txt_PlayerName"].Text(call.nickname);
  for (const Goods& goods : kGoods) {
    const bool asked = call.*goods.asked == 1;
    const bool isShort = Stock::Spendable(goods.counter) < terms.*goods.need;
    if (asked) reward += terms.*goods.bonus;
    // A good that was not asked for cannot block the button, but one asked good that is short is
    // enough to disable it.
    canPay &= !asked || !isShort;
    row[goods.row].Show(asked);
    row[goods.count].Text(terms.*goods.need).Tint(isShort ? kit::Ink::Short : kit::Ink::Plain);
  }
  // The reward adds up the bonuses of the asked goods alone: 3 for food and 4 for energy show as
  // +7.
  row["txt_RenownNum"].Text(Format("+{0}", reward));
  row["txt_Send_n"].Text(TxT::reliefPanel_Sponsor);
  // The handler keeps its own copy of the GUID and not the call, because ShowList may replace
  // salvationNets before the button is pressed.
  row["FundingBtn"].Enable(canPay).OnClick([this, guid = call.salvationGUID] { FundingBtnCallBack(guid); });
}

void BuildReliefPanel::FundingBtnCallBack(const std::string& salvationGUID) {
  HOOK(&BuildReliefPanel::FundingBtnCallBack, this, salvationGUID);
  const auto call = std::ranges::find(salvationNets, salvationGUID, &SalvationNet::salvationGUID);
  // The call may have left the list since its row was drawn; then nothing is sent.
  if (call == salvationNets.end()) return;
  const auto& terms = *StaticData::Current().StaticFix<AssistFix>(call->level);
  std::vector<ItemInfo> sent;
  for (const Goods& goods : kGoods)
    if ((*call).*goods.asked == 1) sent.push_back(Stock::Of(goods.counter, terms.*goods.need));
  // The goods in sent follow the same terms and the same test of asked as the row, so the player
  // pays what the row showed.
  RequestLock::Buy(GetGameObject("Calls"), std::move(sent), HelpSalvation{.salvationGUID = salvationGUID},
                   [](const NetMessage& outcome) {
                     if (outcome.OK()) return AudioController::Instance().SoundPlay("Sound/coin");
                     // After a success, HelpSalvationResponse posts this message itself, so here
                     // it is sent for a failure alone.
                     MsgCenter::SendMsgEasy(ReliefPanel::UpdateList);  // another player was faster
                   });
}

void BuildReliefPanel::Complete() {
  HOOK(&BuildReliefPanel::Complete, this);
  SalvationBtnState();
}

// AutoUpdateList is empty for scripts to replace: the game itself never asks for the list.
void BuildReliefPanel::AutoUpdateList() {
  HOOK(&BuildReliefPanel::AutoUpdateList, this);
}

void BuildReliefPanel::OnFrame() {
  if (!isShowTime && !isUpdate) return;
  const int seconds = TakeWholeSeconds(deltTime);
  if (seconds < 1) return;
  if (isShowTime) ShowTimeLeft();
  // The seconds are taken off only while isUpdate is set. Starting from 5, they leave 4, 3, 2 and
  // 1, and the fifth second reaches 0 and asks. A long frame takes off several seconds but still
  // asks once.
  if (!isUpdate || (cacheListTime -= seconds) >= 1) return;
  AutoUpdateList();
  cacheListTime = updateListTime;
}

// ReliefPlayerData is for scripts.
struct ReliefPlayerData {
  std::string PlayerName{};
  FIELDS(ReliefPlayerData, PlayerName)
};
TYPES(ReliefPlayerData);
TYPES(BuildReliefPanel);
LIVE_FIELDS(BuildReliefPanel, assistFixData);
LIVES(InTheMotel, BuildReliefPanel);

}  // namespace game
