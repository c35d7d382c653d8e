// RankView is the leaderboard: how the players do in matches, and what they have made of their motels.
#include "engine/ui/controls/Toggle.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/RankInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/requests/NeighbourRequests.h"

namespace game {

// Shows ranked players in two groups of lists, one for matches and one for the motel, and marks
// the player's own row. ShowGroup picks the group and ShowList the list in it, which RankRequst
// asks the server for. The answer comes back as UIRank::ShowRankList, and InitRankList fills the
// rows with the columns of the current group. m_currRankTotalType is therefore set before anything
// is asked for or drawn. While the window is visible, a change in the player's own motel numbers
// makes it ask again.
enum class RankTotalType { None = 0, PvpRank = 2, PveRank = 7 };
ENUM(RankTotalType, None, PvpRank, PveRank)

class RankItem : public Component {
 public:
  FIELDS(RankItem)

  void InitRankItem(RankTotalType group, const RankNet& record);
};

class RankView : public UIPanel {
 public:
  RankTotalType m_currRankTotalType = RankTotalType::None;
  RankType m_currRankType{};
  FIELDS(RankView, m_currRankTotalType, m_currRankType)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Activate(const script::Values& args) override;

  void RankRequst();
  void InitRankList(Dictionary<std::string, RankNet> ranks);

 private:
  void ShowGroup(RankTotalType group);
  void ShowList(RankType list);
  void FollowThePlayer();
  void Ignore() {}

  // Kept as finished texts, so a change too small to show does not count as one.
  std::vector<std::string> own_;  // the player's own columns when the list was last asked for
};

namespace {

// Ties a button to the group in which it is shown and to the list that it asks for.
struct RankTab {
  const char* button = "";
  RankTotalType group{};
  RankType list{};
};

// Each group opens with its first list.
constexpr RankTab kRankTabs[] = {
    {"GameCountBtn", RankTotalType::PvpRank, RankType::GAME_COUNT},
    {"LifeCountBtn", RankTotalType::PvpRank, RankType::WIN_COUNT},
    {"ScoreBtn", RankTotalType::PvpRank, RankType::AVG_SCORE},
    {"KillCountBtn", RankTotalType::PvpRank, RankType::AVG_KILL},
    {"DayCountBtn", RankTotalType::PveRank, RankType::DAY_COUNT},
    {"PropBuildBtn", RankTotalType::PveRank, RankType::PROP_BUILD},
    {"RenownBtn", RankTotalType::PveRank, RankType::RENOWN},
};

// This is the length of the longer set, that of PvpRank. InitRankItem fills no column beyond it,
// so a seventh would need a higher number here and a node Text7 in the rows.
constexpr int kMostColumns = 6;

std::vector<std::string> ColumnsOf(RankTotalType group, const RankNet& record) {
  // The averages get two decimals, so 2.5 shows as 2.50.
  if (group == RankTotalType::PvpRank)
    return {Format("{0}", record.rank),          record.nickname,
            Format("{0}", record.gameCount),     Format("{0}", record.winCount),
            Format("{0:0.00}", record.avgScore), Format("{0:0.00}", record.avgKill)};
  // Every group other than PvpRank gets these five columns.
  return {Format("{0}", record.rank), record.nickname, Format("{0}", record.dayCount), Format("{0}", record.propBuild),
          Format("{0}", record.reputation)};
}

// The rank is left at its default, because the player's data does not hold it. As it is the same
// each time, it cannot make two results differ. The numbers for matches are not compared either,
// since only the columns of PveRank are built.
std::vector<std::string> OwnColumns() {
  const PlayerInfo& player = model::Player();
  return ColumnsOf(RankTotalType::PveRank, {.nickname = player.nickName,
                                            .propBuild = float(player.propBuild),
                                            .dayCount = float(player.currDays),
                                            .reputation = float(Stock::Count(IdentityValueType::Renown))});
}

}  // namespace

void RankItem::InitRankItem(RankTotalType group, const RankNet& record) {
  HOOK(&RankItem::InitRankItem, this, group, record);
  const std::vector<std::string> columns = ColumnsOf(group, record);
  for (int i = 0; i < kMostColumns; ++i) {
    // The nodes count from 1 and the columns from 0, so columns[0] goes to Text1.
    const kit::Node column = kit::Node(this)[fmt::format("Text{}", i + 1)];
    // The row of a motel list has five columns, so Text6 is hidden, and the test below keeps the
    // index inside the vector.
    column.Show(i < std::ssize(columns));
    if (i < std::ssize(columns)) column.Text(columns[i]);
  }
}

PanelTables RankView::Tables() {
  PanelTables tables{.captions = {{"txt_Title", TxT::Rank_Title},
                                  {"txt_Adventure", TxT::rank_adventure},
                                  {"txt_Build", TxT::rank_build},
                                  {"txt_RankPVP", TxT::rank_ranking},
                                  {"txt_RankPVE", TxT::rank_ranking},
                                  {"txt_NickPVP", TxT::rank_nickname},
                                  {"txt_NickPVE", TxT::rank_nickname},
                                  {"txt_PlayTimes", TxT::rank_playTimes},
                                  {"txt_SurviveTimes", TxT::rank_surviveTimes},
                                  {"txt_ScoreAverage", TxT::rank_scoreAverage},
                                  {"txt_KillsAverage", TxT::rank_killsAverage},
                                  {"txt_SurviveDay", TxT::rank_surviveDay},
                                  {"txt_Degree", TxT::rank_degree},
                                  {"txt_Renown", TxT::rank_Renown}},
                     .clicks = {{"ClosePanel", [this] { SendMsgEasy(UIRank::Hide); }}}};
  // The reference to tab may outlive the loop, because kRankTabs is a constant at namespace scope
  // and not a local copy.
  for (const RankTab& tab : kRankTabs) tables.clicks.push_back({tab.button, [this, &tab] { ShowList(tab.list); }});
  return tables;
}

void RankView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIRank::Show);
  On<&UIPanel::CloseWindow>(UIRank::Hide);
  // The message is taken but changes nothing: the window and its lists stay as they are.
  On<&RankView::Ignore>(UIRank::Delete);
  On<&RankView::InitRankList>(UIRank::ShowRankList);
  On<&RankView::FollowThePlayer>(UIMainPanel::UpdateAccountRelate);
}

void RankView::Initial() {
  HOOK_OVER(&RankView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const auto choose = [this](const char* toggle, RankTotalType group) {
    AddToggleLisenter(toggle, {this, [this, group](bool on) {
                                 // A toggle that goes off is passed over. The comparison also
                                 // stops a loop, because ShowGroup switches the toggle on itself.
                                 if (on && group != m_currRankTotalType) ShowGroup(group);
                               }});
  };
  choose("PvpToggle", RankTotalType::PvpRank);
  choose("PveToggle", RankTotalType::PveRank);
}

void RankView::Activate(const script::Values& args) {
  HOOK_OVER(&RankView::Activate, UIPanel::Activate, this, args);
  ShowGroup(RankTotalType::PvpRank);
}

void RankView::ShowGroup(RankTotalType group) {
  const kit::Node window(this);
  const bool matches = group == RankTotalType::PvpRank;
  // This comes first, since ShowList reads it to choose the visible tabs and the toggle's listener
  // compares against it.
  m_currRankTotalType = group;
  window["RankPvpItem"].Show(matches);
  window["RankPveItem"].Show(!matches);
  // The rows of the group before have other columns, so they are cleared at once and do not wait
  // for the answer.
  InitRankList({});
  ShowList(matches ? RankType::GAME_COUNT : RankType::DAY_COUNT);
  // If this sets off the listener, the group already matches and ShowGroup is not entered again.
  window[matches ? "PvpToggle" : "PveToggle"].As<ui::Toggle>().SetOn(true);
}

void RankView::ShowList(RankType list) {
  m_currRankType = list;
  const kit::Node window(this);
  for (const RankTab& tab : kRankTabs) {
    // Tabs of the other group are hidden. The chosen tab is disabled, so a second press cannot ask
    // for the same list again.
    window[tab.button].Show(tab.group == m_currRankTotalType).Select(tab.list == list).Enable(tab.list != list);
  }
  items::ScrollToTop(window["Ranks_n"]);
  RankRequst();
}

// FollowThePlayer asks for the list again when the player's own numbers have changed, because only the server knows the
// new order.
void RankView::FollowThePlayer() {
  if (IsVisible() && own_ != OwnColumns()) RankRequst();
}

void RankView::RankRequst() {
  HOOK(&RankView::RankRequst, this);
  // The rows do not come back here. RankListResponse posts them later, and until then the list
  // keeps what it shows.
  const bool isAsked = GetRankListRequest{.listType = int(m_currRankType)}.Request();
  own_ = isAsked ? OwnColumns() : std::vector<std::string>{};  // while empty, FollowThePlayer asks again
}

void RankView::InitRankList(Dictionary<std::string, RankNet> ranks) {
  HOOK(&RankView::InitRankList, this, ranks);
  const kit::Node window(this);
  window["RankInfoContent_c/RankItem"].Repeat(ranks.Values(), [this](kit::Node row, const RankNet& record) {
    // The record does not say which columns belong in the row, so the current group is passed
    // along.
    row.As<RankItem>().InitRankItem(m_currRankTotalType, record);
    row.Style(record.userID == model::Player().userID ? "OwnRow" : "Card");
  });
}

TYPES(RankTotalType, RankView, RankItem);
LIVES(InTheMotel, Rank);

}  // namespace game
