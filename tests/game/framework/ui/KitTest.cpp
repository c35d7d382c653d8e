#include <gmock/gmock.h>

#include <numeric>

#include "game/data/Model.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Kit.h"
#include "tests/support/Inspection.h"
#include "tests/support/WindowTest.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using ui::Player;

class KitTest : public WindowTest {
 protected:
  kit::Node Open(const std::string& children) {
    const kit::Node window =
        &Build(ParseJson(R"({"name": "Sample", "use": "Window", "height": 800, "children": [)" + children + "]}"),
               &UIWindows::canvas()->Owner());
    RunFrames();
    return window;
  }
};

TEST_F(KitTest, ARefilledListKeepsItsRowsAndPassesOnTheNewEntry) {
  const kit::Node window = Open(R"({"use": "List", "children": [{"name": "Item_c", "use": "ListRow"}]})");
  std::vector<int> clicked;
  const auto fill = [&](int first, int count) {
    std::vector<int> entries(count);
    std::iota(entries.begin(), entries.end(), first);
    window["Item_c"].Repeat(
        entries, [](kit::Node row, int entry) { row["Name_n"].Text(fmt::format("Row {}", entry)); },
        [&](int entry) { clicked.push_back(entry); });
    RunFrames();
  };
  fill(1, 30);
  EXPECT_FALSE(Player::Sees("Row 30"));
  Player::Click("'Row 30'");
  EXPECT_TRUE(Player::Sees("Row 30"));
  Player::Click("'Row 3'");

  Player::Hold(Key::Mouse0, true);
  fill(101, 29);
  Player::Hold(Key::Mouse0, false);
  EXPECT_THAT(clicked, ElementsAre(30, 3, 103)) << "a refresh must neither swallow a press nor double a listener";
  EXPECT_EQ(Player::Find("'Row 30'"), nullptr);

  Open(R"({"use": "Text", "text": "Above"})");
  EXPECT_TRUE(Player::Sees("Above"));
  EXPECT_FALSE(Player::Sees("Row 10"));
}

TEST_F(KitTest, PricesKnowCountersItemsAndCredit) {
  model::Player().currAssestsData.Set(IdentityValueType::Water, 80);
  model::Player().currAssestsData.Set(IdentityValueType::PB, 100);
  model::Player().configPbPoint = 20;
  model::Depot().UpdateItemDic({15, 1001, 3});
  const ItemInfo wood{ItemType::Material_Chip, 1001, 2};
  const std::pair<std::vector<ItemInfo>, bool> kPrices[] = {{{Stock::Of(IdentityValueType::Water, 80), wood, {}}, true},
                                                            {{Stock::Of(IdentityValueType::Water, 81)}, false},
                                                            {{wood, wood}, false},
                                                            {{{ItemType::PB, 0, 120}}, true},
                                                            {{{ItemType::Resource, 1005, 121}}, false}};
  for (const auto& price : kPrices) EXPECT_EQ(Stock::CanPay(price.first), price.second) << &price - kPrices;

  const kit::Node window = Open(R"({"name": "Cost_c", "use": "CostRow"},
    {"use": "Row", "children": [{"name": "Slot", "use": "ItemSlot"}, {"name": "Hero_c", "use": "HeroCard", "width": 124}]},
    {"name": "Busy", "use": "HeroRow"})");
  kit::CostRow::ShowAll(window["Cost_c"], std::array{wood, Stock::Of(IdentityValueType::Water, 5), ItemInfo{}, wood});
  window["Slot"].As<kit::ItemSlot>().Show(wood);
  window["Hero_c"].Repeat(std::array{1001, 1002, 1003, 1004},
                          [](kit::Node card, int hero) { card.As<kit::HeroCard>().Show(hero); });
  window["Busy"].As<kit::HeroCard>().Show(1002, {.words = "Resting", .symbol = "rest", .progress = 0.4f});
  Player::MoveTo(Player::MiddleOf("Slot"));
  RunSeconds(0.5);
  KeepShot("Kit");
  for (const char* words : {"3/4", "1 short", "80/5", "Wren"}) EXPECT_TRUE(Player::Sees(words)) << words;
  EXPECT_THAT(Player::Read("ImageText"), HasSubstr("Wood"));
  window["Slot"].As<kit::ItemSlot>().ShowReward({ItemType::Gas, 1001, 5});
  Player::MoveTo({});
  RunSeconds(0.5);
  Player::MoveTo(Player::MiddleOf("Slot"));
  RunSeconds(0.5);
  EXPECT_THAT(Player::Read("ImageText"), HasSubstr("Petrol")) << "five litres are no cans";

  const auto order = Stock::SetAside({Stock::Of(IdentityValueType::Water, 2)});
  for (const auto& [needed, reason] : {std::pair(79, "2 taken"), std::pair(90, "12 short")}) {
    kit::CostRow::ShowAll(window["Cost_c"], std::array{Stock::Of(IdentityValueType::Water, needed)});
    RunFrames();
    EXPECT_TRUE(Player::Sees(reason)) << needed;
  }
}

TEST_F(KitTest, SteppersTabsAndCountdownsFollowThePlayerAndTheClock) {
  const kit::Node window = Open(R"({"name": "Tabs", "use": "Tabs", "TabPages": {"pages": ["../Wait", "../Count"]},
      "children": [{"use": "Tab", "text": "First", "on": true}, {"use": "Tab", "text": "Second"}]},
    {"name": "Wait", "use": "Text"}, {"name": "Count", "use": "Stepper"})");
  int left = 62;
  std::vector<int> steps;
  window["Wait"].Countdown([&] { return left; });
  window["Count"].As<kit::Stepper>().Show(0, 0, 4, [&](int value) { steps.push_back(value); });
  left = 59;
  RunFrames();
  EXPECT_TRUE(Player::Sees("0:59"));

  Player::Click("'Second'");
  EXPECT_FALSE(Player::Sees("0:59"));
  EXPECT_FALSE(Player::CanPress("Minus_n"));
  Player::Click("Plus_n");
  EXPECT_THAT(steps, ElementsAre(1));
  Player::Hold(Key::Mouse0, true);
  RunSeconds(2);
  Player::Hold(Key::Mouse0, false);
  EXPECT_THAT(steps, ElementsAre(1, 2, 3, 4));
}

class PickyView : public UIView {
 public:
  FIELDS(PickyView)

  std::shared_ptr<UICtrl> NewCtrl() override { return nullptr; }
  void OnCreated() override { On<&PickyView::Take>(UIBaseBuild::ShowScrollView); }
  void Take(int value) { taken = value; }

  int taken = 0;
};

TEST_F(KitTest, EachWiringMistakeCostsOneLineWithItsNames) {
  const kit::Node window = Open(R"({"name": "Caption", "use": "Text"})");
  auto& view = window.Get()->Add<PickyView>();
  view.Initial();
  MsgCenter::SendMsgEasy(UIBaseBuild::ShowScrollView, 7);
  EXPECT_EQ(view.taken, 7);

  const std::pair<std::function<void()>, const char*> kMistakes[] = {
      {[] { MsgCenter::SendMsgEasy(UIBaseBuild::ShowScrollView, true); }, "PickyView takes message 39236"},
      {[&] {
         window["Capton"].Text("a"), window["Capton"]["Below"].As<kit::CostRow>().Show({ItemType::PB, 0, 1});
       },
       "Sample has no child \"Capton\""},
      {[&] { window["Caption"].OnClick([] {}); }, "Caption has no Button"},
      {[&] { view.GetSubClone("Itme_c"); }, "no row \"Itme_c\""},
      {[&] { view.AddButtonLisenter("Okay", Action<>([] {})); }, "no child \"Okay\""},
      {[] { UIPanel::Sprite("Icons", "wod"); }, "no sprite \"wod\""},
  };
  for (const auto& mistake : kMistakes) {
    mistake.first();
    EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr(mistake.second)));
  }
}

TEST_F(KitTest, AWindowWhoseViewIsNotRegisteredSaysWhichLineIsMissing) {
  const TypeTable all = std::exchange(TypeTable::Current(), {});
  UIWindows::ReadyWindow(WindowID::MsgTip);
  TypeTable::Current() = all;
  EXPECT_THAT(TakeComplaints(), ElementsAre(HasSubstr("is TYPES(MsgBoxTipView) missing?"), HasSubstr("uiID=101")));
  EXPECT_FALSE(Loaded(WindowID::MsgTip));
}

TEST_F(KitTest, TheInspectionFindsWhatIsPlanted) {
  const std::pair<const char*, const char*> kFaults[] = {
      {R"({"use": "Text", "text": "一二三四五六七八", "Rectangle": {"width": 90}, "Text": {"maxLines": 1}})", "is cut"},
      {R"({"use": "Plate", "Rectangle": {"width": 90, "height": 50},
           "children": [{"use": "Text", "text": "一二三四五六七八", "Text": {"wraps": false}}]})",
       "leaves its plate"},
      {R"({"Rectangle": {"height": 50}, "children": [{"use": "Text", "text": "一"}, {"use": "Text", "text": "二"}]})",
       "overlaps"},
      {R"({"use": "Text", "text": "第 {0} 天"})", "is not filled in"},
      {R"({"use": "Text", "text": "Build"})", "is not translated"},
      {R"({"Rectangle": {"height": 72}, "children": [{"name": "Under", "use": "Tab"}, {"use": "Plate"}]})",
       "a click on Under hits"},
      {R"({"name": "Idle", "use": "Button"})", "Idle does nothing"},
  };
  for (const auto& fault : kFaults) {
    const kit::Node window = Open(fault.first);
    EXPECT_THAT(Inspect(*window.Get(), true), ElementsAre(HasSubstr(fault.second)));
    DestroyNow(window.Get());
  }
}

}  // namespace
}  // namespace game
