/*
 * Opens, closes, deletes and rebuilds windows and compares their layers, visibility and
 * controllers with what is expected. The main test runs UIWindows beside Rules, a small model of
 * the window modes, and compares the two after each step. For this UseProbes gives every row of
 * the window table the same plain view, whose controller answers kRollCall with its window's id,
 * so that the answers list the windows with a live controller. The other tests cover wrong ids,
 * rebuilding and the fitting of cameras to the screen.
 */
#include <gmock/gmock.h>

#include <random>
#include <set>

#include "engine/core/Device.h"
#include "engine/render/Camera.h"
#include "game/core/LevelScene.h"
#include "game/framework/ui/UIManager.h"
#include "game/framework/ui/UIView.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr MsgId kRollCall = 65000;

// A multiset, so that a controller that hears the message twice, or is left over from a deleted
// window, shows up as a surplus id.
struct Answers {
  std::multiset<int> ids;
};

class ProbeCtrl : public UICtrl {
 public:
  using UICtrl::UICtrl;
  std::vector<MsgId> ListMsgs() override { return {kRollCall}; }
  void HandleEvent(MsgBase*) override { PerWorld<Answers>().ids.insert(ViewComponent->Fix()->UIID); }
  // Keeps the first argument so that a test can see whether it was passed again; opening without
  // arguments gives 0.
  void Activate(const script::Values& args) override { argument = args.empty() ? 0 : args[0].As<int>(); }

  int argument = 0;
};

class ProbeView : public UIView {
 public:
  FIELDS(ProbeView)
  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<ProbeCtrl>(this); }
};

// Rules works out the three window modes a second time, as simply as possible, for comparison.
struct Rules {
  // A Reverse window hides the top of the stack and goes on it. With 1 open, opening 2 makes the
  // stack 1, 2 and leaves only 2 seen. The other modes enter shown, and HideOther first empties
  // seen but leaves shown as it is, which is how Close knows what to bring back. The stack is
  // cleared even if the window turns out to be open already.
  void Open(const WindowFix& row) {
    const int id = row.UIID;
    if (!std::count(loaded.begin(), loaded.end(), id)) loaded.push_back(id);
    if (row.IsClearStack)
      for (const int old : std::exchange(stack, {})) seen.erase(old);
    if (row.UIMode == WindowMode::Reverse) {
      if (!stack.empty()) seen.erase(stack.back());
      stack.push_back(id);
    } else {
      if (shown.contains(id)) return;
      if (row.UIMode == WindowMode::HideOther) seen.clear();
      shown.insert(id);
    }
    seen.insert(id);
  }

  // Closing any loaded Reverse window takes the top off the stack, whichever id was asked for.
  // Closing a HideOther window brings back all that is still in shown, together with the top of
  // the stack; closing a Normal one brings back nothing.
  void Close(const WindowFix& row) {
    const int id = row.UIID;
    if (!std::count(loaded.begin(), loaded.end(), id)) return;
    if (row.UIMode == WindowMode::Reverse) {
      if (stack.empty()) return;
      seen.erase(stack.back());
      stack.pop_back();
    } else {
      if (!shown.erase(id)) return;
      seen.erase(id);
      if (row.UIMode == WindowMode::Normal) return;
      seen.insert(shown.begin(), shown.end());
    }
    if (!stack.empty() && stack.back() != kGone) seen.insert(stack.back());
  }

  void Delete(int id) {
    std::erase(loaded, id);
    shown.erase(id);
    seen.erase(id);
    // The place in the stack is kept, so that later closings still count it. If 5 is deleted from
    // the stack 5, 8, closing takes off 8 and uncovers nothing, and one more closing takes off the
    // mark.
    std::replace(stack.begin(), stack.end(), id, kGone);
  }

  static constexpr int kGone = -1;
  std::vector<int> loaded;  // in the order of loading
  // May hold the same id more than once, since each opening pushes.
  std::vector<int> stack;
  // Normal and HideOther windows that are open, even while another hides them. Reverse windows do
  // not enter it, so IsVisible is expected to be false for them.
  std::set<int> shown;
  // What is really on the screen, compared with the scale of the panels.
  std::set<int> seen;
};

class UIWindowsTest : public WindowTest {
 protected:
  UIWindowsTest() {
    TypeTable::Current().Add<ProbeView>();
    // Rules starts with nothing loaded, so the real windows have to start that way too.
    UIWindows::DeleteWindows_Except({});
  }

  // UseProbes gives the real rows of all windows a view that answers kRollCall.
  WindowMap& UseProbes() {
    for (const auto& row : registry.array) {
      row->PanelView = "ProbeView";
      row->PanelName = fmt::format("Probes/{}", row->UIID);
      AddContent(row->PanelName + ".json", R"({"Rectangle": {}, "children": [{"name": "Child"}]})");
    }
    UIWindows::SetWindowFixs(registry.Fixs());
    return registry.Fixs();
  }

  // Within a layer, windows lie by PanelDepth, and those of equal depth in the order of loading,
  // hence the stable sort. The layer's index is compared with the number of UIType, so the names
  // must stay in that order.
  void ExpectLayersAs(const Rules& rules) {
    const char* kLayers[] = {"NormalWindows", "FixedWindows", "OverlayWindows"};
    for (int layer = 0; layer < 3; ++layer) {
      std::vector<int> expected = rules.loaded, found;
      std::erase_if(expected, [&](int id) { return int(registry.Fixs()[id]->UIType) != layer; });
      std::stable_sort(expected.begin(), expected.end(),
                       [&](int a, int b) { return registry.Fixs()[a]->PanelDepth < registry.Fixs()[b]->PanelDepth; });
      for (const UIPanel* panel : world.FindByName(kLayers[layer])->GetAllBelow<UIPanel>()) {
        const int id = panel->Fix()->UIID;
        found.push_back(id);
        ASSERT_EQ(IsShownByScale(panel->Owner()), rules.seen.contains(id)) << id;
        ASSERT_EQ(panel->IsVisible(), rules.shown.contains(id)) << id;
        ASSERT_EQ(panel->GetGameObject("Child"), panel->Owner().FindChild("Child")) << id;
      }
      ASSERT_EQ(found, expected);
    }
  }

  WindowFixs registry;
};

TEST_F(UIWindowsTest, AThousandRandomStepsOverEveryIdFollowTheRules) {
  // A fixed seed, so that a failing step can be run again.
  std::mt19937 random(4);
  UseProbes();
  std::vector<std::shared_ptr<WindowFix>> rows = registry.array;
  std::shuffle(rows.begin(), rows.end(), random);
  // Every fourth row is changed: 0, 20 and 40 become HideOther, and 4, 8, 12 and 16 Reverse. Of
  // the changed rows, 0, 28 and 56 also clear the stack.
  for (size_t i = 0; i < rows.size(); i += 4) {  // few real rows use these modes
    rows[i]->UIMode = i % 5 == 0 ? WindowMode::HideOther : WindowMode::Reverse;
    rows[i]->IsClearStack = i % 7 == 0;
  }

  Rules rules;
  for (size_t step = 0; step < 1000 + rows.size(); ++step) {
    const WindowFix& row = *rows[step < rows.size() ? step : random() % rows.size()];
    // The first pass opens each row once. After that a choice of 0 or 1 opens, 2 or 3 closes and 4
    // deletes, so windows pile up faster than they are deleted.
    const unsigned choice = step < rows.size() ? 0 : random() % 5;
    if (choice < 2)
      UIWindows::OpenWindow(WindowID(row.UIID)), rules.Open(row);
    else if (choice < 4)
      UIWindows::CloseWindow(WindowID(row.UIID)), rules.Close(row);
    else
      UIWindows::DeleteWindow(WindowID(row.UIID)), rules.Delete(row.UIID);
    // Frames run after only about a third of the steps, so the state has to be right at once and
    // not just after the next frame.
    if (random() % 3 == 0) RunFrames();

    // An ASSERT inside the helper leaves only the helper; this wrapper ends the test as well, at
    // the first step that differs.
    ASSERT_NO_FATAL_FAILURE(ExpectLayersAs(rules)) << "step " << step;
    MsgCenter::SendMsgEasy(kRollCall);
    // Loaded windows must answer exactly once, hidden ones included. The exchange empties the
    // answers for the next step.
    ASSERT_EQ(std::exchange(PerWorld<Answers>().ids, {}), std::multiset<int>(rules.loaded.begin(), rules.loaded.end()));
  }
  UIWindows::DeleteWindows_Except({});
  EXPECT_TRUE(UIManager::instance().sonMembers.Empty());
  EXPECT_FALSE(Face::facade().HasCtrl<ProbeCtrl>());
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(UIWindowsTest, EveryWindowHasItsViewUnlessItIsRetired) {
  for (const auto& row : registry.array)
    EXPECT_EQ(UIWindows::HasView(WindowID{row->UIID}), WindowFixs::IsPlannedView(row->PanelView)) << row->PanelView;
}

TEST_F(UIWindowsTest, AWrongIdShowsNothingAndLeavesNothingBehind) {
  // Lets the deletions of the fixture finish before the objects are counted.
  RunFrames();
  const int objects = world.LivingObjects();
  UIWindows::OpenWindow(WindowID::Depot);
  EXPECT_TRUE(TakeComplaints().empty());
  UIWindows::OpenWindow(WindowID::Base);
  EXPECT_THAT(TakeComplaints(), ElementsAre("UI配置表出错，请检查PanelView，参数 uiID=1020"));
  EXPECT_EQ(world.LivingObjects(), objects);
}

TEST_F(UIWindowsTest, ARebuildReopensWhatWasShownWithItsArguments) {
  UseProbes();
  UIWindows::OpenWindow(WindowID::Shop, {7});
  UIWindows::ReadyWindow(WindowID::Rank);
  const Ref<UIPanel> old = Loaded(WindowID::Shop);
  UIWindows::ReloadUI();
  // The second rebuild comes before a frame has run and must not forget what the first had noted
  // to reopen.
  UIWindows::ReloadUI();
  RunFrames(3);
  EXPECT_FALSE(old);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Shop));
  EXPECT_EQ(Face::facade().RetrieveCtrl<ProbeCtrl>()->argument, 7);
  // Rank was loaded but not open, and must come back the same way.
  EXPECT_FALSE(Loaded(WindowID::Rank)->IsVisible());
}

TEST_F(UIWindowsTest, ARebuildTakesNoWindowAlongToTheNextScene) {
  UseProbes();
  UIWindows::ReadyWindow(WindowID::MsgTip);
  UIWindows::OpenWindow(WindowID::Shop);
  UIWindows::ReloadUI();
  // The scene changes after the rebuild is asked for but before its frames run. The shop must then
  // stay away, while the message window is still loaded.
  LevelScene::set_id(LevelScene::kLeft);
  RunFrames(3);
  EXPECT_FALSE(Loaded(WindowID::Shop));
  EXPECT_TRUE(Loaded(WindowID::MsgTip));
}

TEST_F(UIWindowsTest, RebuiltWindowsLieAsTheyLayBefore) {
  UseProbes();
  for (const WindowID window : {WindowID::VegetationPoolMainPanel, WindowID::VegetationPoolSeedPanel})
    UIWindows::ReadyWindow(window);
  // Repeated, because an order that turns round with each rebuild would look right again after
  // every second one.
  for (int rebuilds = 0; rebuilds < 3; ++rebuilds) {
    const auto placeOf = [](WindowID window) { return Loaded(window)->Owner().SiblingIndex(); };
    EXPECT_LT(placeOf(WindowID::VegetationPoolMainPanel), placeOf(WindowID::VegetationPoolSeedPanel)) << rebuilds;
    UIWindows::ReloadUI();
    RunFrames(3);
  }
}

TEST_F(UIWindowsTest, CamerasAndPointsFollowTheScreen) {
  auto& camera = Object::Create("eye").Add<Camera>();
  UIWindows::FitCamera(&camera);
  const std::tuple<int, int, Rect> kScreens[] = {
      {1280, 720, {0, 0, 1, 1}}, {1024, 768, {0, 0.125f, 1, 0.75f}}, {2160, 1080, {1 / 18.0f, 0, 8 / 9.0f, 1}}};
  for (const auto& [width, height, viewport] : kScreens) {
    Device::SetScreenSize(width, height);
    RunFrames();
    EXPECT_LT(Distance(camera.viewport.Min(), viewport.Min()) + Distance(camera.viewport.Max(), viewport.Max()), 1e-5f);
    // The depth of 9 is dropped, while x and y come out the same on all three screens.
    EXPECT_LT(Distance(UIWindows::ScreenToCanvasPoint({100, 50, 9}), {100, 50, 0}), 0.01f);
  }
  EXPECT_EQ(UIWindows::WorldToCanvasPoint({1, 2, 3}), Vec3{});  // there is no main camera
}

}  // namespace
}  // namespace game
