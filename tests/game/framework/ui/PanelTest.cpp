/*
 * Builds one small window from JSON, hangs a panel on it and checks how UIPanel binds names,
 * reuses rows and passes on input. The fixture calls Initial, then Show, runs a frame and puts the
 * complaints raised so far into atLoading, so that later calls of TakeComplaints see only what a
 * test causes itself. Rows are copied from the template Item_c: GetSubClone hands them out, the
 * caching calls take them back for reuse, and ClearAllSubClones removes them for good.
 */
#include <gmock/gmock.h>

#include "game/audio/AudioController.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/FirstLayout.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using ui::Player;

// Names one child that the layout lacks and one button that it has, so that both a failed and a
// working binding can be watched.
class Counter : public UIPanel {
 public:
  FIELDS(Counter)

  PanelTables Tables() override {
    return {.children = {{"Forgotten", forgotten}}, .clicks = {{"Buy", {this, [this] { ++bought; }}}}};
  }

  // Stays usable although its child is missing: setting its text must neither crash nor show
  // anything.
  Ref<ui::Text> forgotten;
  int bought = 0;
};

class PanelTest : public WindowTest {
 protected:
  PanelTest() {
    // The layout holds traps on purpose: two children called Twice and two called Item_c, an
    // inactive child, one with a UICloseTool, and a template with an inactive text inside.
    Object& object = Build(ParseJson(R"({"name": "Counter", "use": "Window", "height": 900, "children": [
      {"name": "Group_n", "use": "Row", "children": [{"name": "Twice", "tag": "first"}, {"name": "Buy", "use": "Button"}]},
      {"name": "Twice"}, {"name": "Off", "active": false}, {"name": "Closed", "UICloseTool": {}},
      {"name": "Name", "use": "Input"},
      {"name": "List", "use": "List", "content": "Rows", "Rectangle": {"grow": 1}, "children": [
        {"name": "Item_c", "use": "ListRow", "children": [
          {"name": "Price", "use": "Text", "active": false}, {"name": "Star_c", "use": "Icon", "icon": "star"}]}]},
      {"name": "Item_c", "tag": "second"}]})"),
                           &UIWindows::canvas()->Owner());
    // The panel is added only once its children exist, because it looks them up by name.
    panel = &object.Add<Counter>();
    panel->Initial();
    panel->Show();
    RunFrames();
    atLoading = TakeComplaints();
  }

  std::vector<UISubManager*> TakeRows(int count) {
    std::vector<UISubManager*> rows;
    while (count-- > 0) rows.push_back(panel->GetSubClone("Item_c"));
    return rows;
  }

  Ref<Counter> panel;
  std::vector<std::string> atLoading;
};

TEST_F(PanelTest, BindsChildrenByTheirNames) {
  // Of two namesakes the first in the tree wins, here the one inside Group_n.
  EXPECT_EQ(panel->GetGameObject("Twice")->tag, "first");
  for (const char* name : {"Group_n", "Off", "Closed", "Item_c", "Price"})
    EXPECT_EQ(panel->GetGameObject(name), nullptr) << name;
  // What lies inside a template belongs to the template's own manager, which finds Price even
  // though it is inactive.
  EXPECT_NE(panel->GetSubManager("Item_c")->GetChildGameObject("Price"), nullptr);
  EXPECT_EQ(world.FindByTag("second"), nullptr);

  // This Twice is the direct child of the body, not the bound one in Group_n.
  DestroyNow(panel->Owner().FindBelow("Body_n")->FindChild("Twice"));
  EXPECT_NE(panel->GetGameObject("Twice"), nullptr) << "a namesake must not take the bound child's entry along";
}

TEST_F(PanelTest, AMissingChildCostsOneLineAndIsNeverSeen) {
  panel->forgotten->SetText("into the void");
  RunFrames();
  EXPECT_FALSE(Player::Sees("into the void"));
  EXPECT_THAT(atLoading, ElementsAre("Counter lacks the Text \"Forgotten\""));
}

TEST_F(PanelTest, AButtonActsAndSounds) {
  Player::Click("Buy");
  EXPECT_EQ(panel->bought, 1);
  // Counter asks for no sound, so the click itself has to bring it.
  EXPECT_TRUE(AudioController::Instance().LastAudioSource->IsPlaying());
}

TEST_F(PanelTest, ARefreshReusesTheRowsInTheirOrder) {
  const std::vector<UISubManager*> rows = TakeRows(3);
  EXPECT_FALSE(panel->GetSubGameObject("Item_c")->IsActive());
  // Marks the first row in three ways, to see below whether a row that is taken back and handed
  // out again keeps its state.
  rows[0]->NeedInit = false;
  rows[0]->SetHash("kind", ItemType(4));
  rows[0]->GetSubClone("Star_c");

  panel->CacheAllSubClones();
  EXPECT_FALSE(rows[1]->Owner().IsActive());
  // The very same objects must come back in the same order, or every refresh would shuffle what
  // the rows remember.
  EXPECT_EQ(TakeRows(3), rows);
  // The template keeps place 0 in the list, so the third row has place 3.
  EXPECT_EQ(rows[2]->Owner().SiblingIndex(), 3);
  EXPECT_FALSE(rows[0]->NeedInit);
  // A value stored as an enum is read back as an int; the next line shows that a key that was not
  // set gives 0.
  EXPECT_EQ(rows[0]->GetHash<int>("kind"), 4);
  EXPECT_EQ(rows[1]->GetHash<int>("kind"), 0);
  EXPECT_EQ(std::pair(rows[0]->GetSubCount("Star_c"), rows[1]->GetSubCount("Star_c")), std::pair(1, 0));

  // Taking back one row twice must not enter it twice, or the next two requests would both get it.
  // Unlike CacheAllSubClones, this call leaves the row active.
  for (int twice = 0; twice < 2; ++twice) panel->CacheSubClone(rows[0]);
  EXPECT_TRUE(rows[0]->Owner().IsActive());
  const std::vector<UISubManager*> more = TakeRows(2);
  EXPECT_EQ(more[0], rows[0]);
  EXPECT_NE(more[1], rows[0]);

  panel->ClearAllSubClones("Item_c");
  RunFrames();
  // Only the template is left.
  EXPECT_EQ(panel->GetGameObject("Rows")->ChildCount(), 1);
}

TEST_F(PanelTest, ANumberedCopyThatExistsIsHandedOutAgain) {
  UISubManager* item = panel->GetSubManager("Item_c");
  const Ref<UISubManager> first = item->GetSubClone(2);
  EXPECT_EQ(item->GetSubClone(2), first.Get());
  RunFrames();
  // The numbered copy is also known to the panel, under a name made up of the template's, the
  // number and the suffix.
  EXPECT_EQ(first, panel->GetSubManager("Item_c_2_c"));
  EXPECT_TRUE(first);
}

TEST_F(PanelTest, AListStillScrollsWhenItsRowListensToDrags) {
  int begun = 0;
  // Twenty rows are meant to overfill the list, so that there is something to scroll.
  UISubManager* row = TakeRows(20)[2];
  row->AddEvent("", ui::EventKind::BeginDrag, [&](const ui::Event&) { ++begun; });
  RunFrames();
  const Vec3 before = row->Owner().Position();
  const Vec2 grip = ui::Rectangle::Of(row->Owner()).ToScreen()(ui::Rectangle::Of(row->Owner()).LocalRect().Center());
  Player::Drag(grip, grip + Vec2{0, 150});
  EXPECT_EQ(begun, 1);
  // The row has to follow most of the 150 units of the drag; the margin leaves room for what is
  // lost before a drag begins.
  EXPECT_GT(row->Owner().Position().y, before.y + 100);
}

TEST_F(PanelTest, APointerThatCrossesAChildEntersAndLeavesItsParentOnce) {
  std::string heard;
  for (const char* name : {"Group_n", "Buy"}) {
    Object* object = panel->Owner().FindBelow(name);
    GOTools::AddEvent(object, ui::EventKind::Enter,
                      [&, name](const ui::Event&) { heard += fmt::format("+{} ", name); });
    GOTools::AddEvent(object, ui::EventKind::Exit, [&, name](const ui::Event&) { heard += fmt::format("-{} ", name); });
  }
  // Without an image the group itself could not be hit at the point beside the button.
  panel->Owner().FindBelow("Group_n")->Add<ui::Image>();
  const Vec2 button = Player::MiddleOf("Buy"), beside = button + Vec2{300, 0};
  for (const Vec2 point : {beside, button, beside, Vec2{5, 5}, button, Vec2{5, 5}}) Player::MoveTo(point);
  // Moving between the button and the group's free area is not leaving the group, so only Buy is
  // heard there. When both are entered or left at once, the parent enters first and the child
  // leaves first.
  EXPECT_EQ(heard, "+Group_n +Buy -Buy -Group_n +Group_n +Buy -Buy -Group_n ");
}

TEST_F(PanelTest, AnEntryIsConfirmedByReturnButNotByLeavingTheField) {
  std::vector<std::string> confirmed;
  panel->AddInputSubmitEnterLisenter("Name", [&](const std::string& text) { confirmed.push_back(text); });
  Player::Type("Name", "left");
  Player::Click("Buy");
  Player::Type("Name", "entered");
  Player::Press(Key::Return);
  RunFrames(2);
  EXPECT_THAT(confirmed, ElementsAre("entered"));
}

TEST_F(PanelTest, APressIsReportedEveryFrameUntilThePointerLeaves) {
  // Starts as true, so that the first check passes only if the listener is also called with false
  // while nothing is pressed.
  bool pressed = true;
  panel->AddPressLisenter("Buy", [&](bool now) { pressed = now; });
  Player::MoveTo(Player::MiddleOf("Buy"));
  EXPECT_FALSE(pressed);
  Player::Hold(Key::Mouse0, true);
  EXPECT_TRUE(pressed);
  // The mouse button is still held; leaving alone ends the press.
  Player::MoveTo({5, 5});
  EXPECT_FALSE(pressed);
}

TEST_F(PanelTest, AtlasesHandOutSpritesByName) {
  EXPECT_EQ(UIPanel::Sprite("Icons", "wood")->name, "wood");
  // Names are matched by case. This miss and the unknown atlas below each return null and cost one
  // complaint.
  EXPECT_EQ(UIPanel::Sprite("Icons", "Wood"), nullptr);
  EXPECT_EQ(UIPanel::Sprite("Nowhere", "wood"), nullptr);
  EXPECT_EQ(TakeComplaints().size(), 2u);
}

TEST_F(PanelTest, AFirstLayoutHasAllThatTheTablesName) {
  TakeComplaints();
  // The view is only asked for its tables and is neither initialised nor shown. The layout made
  // from them takes the place of the window's file, and opening the window without complaints
  // proves that no child named in the tables is missing.
  auto& view = Object::Create("never woken", false).Add<MsgBoxTipView>();
  AddContent("UIPanel/MsgTipPanel.json", FirstLayout("Box", view.Tables()));
  UIWindows::OpenWindow(WindowID::MsgTip);
  RunFrames();
  EXPECT_TRUE(Player::Sees("txt_MsgText"));
  EXPECT_THAT(TakeComplaints(), ElementsAre());
}

}  // namespace
}  // namespace game
