// The scripts' window manager, its components, and the three windows of the start.
#include "engine/core/Device.h"
#include "engine/core/Json.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/EventSystem.h"
#include "game/bundles/LocalManager.h"
#include "game/core/GameSceneID.h"
#include "game/data/local/PrefSetting.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/WindowFixs.h"
#include "game/scriptframe/ui/UIConfig.h"
#include "game/scriptframe/ui/UIManager.h"
#include "game/scriptframe/ui/UIUtil.h"
#include "game/scriptframe/windows/Prompts.h"
#include "game/scriptframe/windows/UILaunch.h"
#include "game/scriptframe/windows/UILoading.h"
#include "game/scriptframe/windows/UINoticeTip.h"
#include "tests/game/scriptframe/FrameTest.h"
#include "tests/support/Inspection.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game::scriptframe {
namespace {

using ui::Player;

class ScriptWindowsTest : public FrameTest {
 protected:
  ScriptWindowsTest() {
    AddContent("Test/Panel.json", R"({"Rectangle": {}, "children": [
      {"name": "Label", "use": "Text", "Rectangle": {"top": 0, "height": 50}},
      {"name": "Picture", "use": "Icon", "icon": "key"},
      {"name": "Ok", "use": "Button", "Rectangle": {"width": 200, "bottom": 0}},
      {"name": "Choice", "use": "Row", "Rectangle": {"top": 100, "height": 72}, "children": [
        {"name": "A", "use": "Button"}, {"name": "B", "use": "Button"}]}]})");
    LocalManager::Default("EN_US");
    Build(ParseJson(R"({"name": "UIRoot", "use": "UI/UIRoot"})"));
    windows.Resolution = {1920, 1080};
    windows.Startup();
  }

  static void Describe(const std::string& name, const UILayers::Layer& layer, const Value& model = {}) {
    UIConfig::Indexer().dict[name] =
        std::make_shared<UIConfig::Config>(UIConfig::Config{name, layer, model, {}, {}, "Test/Panel.prefab"});
  }

  UIWindow& Open(const std::string& name, const Values& args = {}) {
    windows.OpenWindow(name, args);
    RunSeconds(0.3);
    return *windows.GetWindow(name);
  }

  UIBaseView& OpenPanel() {
    Describe("Panel", UILayers::NormalLayer);
    return *Open("Panel").View;
  }

  bool IsShown(const std::string& name) { return windows.GetWindow(name, true, true); }
  int Answer() { return dynamic_cast<UINoticeTipModel&>(*windows.GetKeepModel("UINoticeTip")).last_click_index; }

  UIManager& windows = UIManager::Instance();
};

TEST_F(ScriptWindowsTest, WindowsTakeSlicesOfTheirLayersOrdersAndTellOfTheirLife) {
  std::string heard;
  for (const char* event : {"Creeate", "Open", "Close", "Destroy"})
    windows.AddListener(std::string("UIFrameOnWindow") + event,
                        [&heard, event](UIWindow* window) { heard += event[0] + window->Name + " "; });
  for (const char* name : {"1", "2"}) Describe(name, UILayers::NormalLayer);
  EXPECT_EQ(Open("1").View->canvas->engine_canvas->sortingOrder, 2000);
  EXPECT_EQ(Open("2").View->canvas->engine_canvas->sortingOrder, 2010);
  EXPECT_EQ(Open("2").View->base_order, 2010);
  Open("UILoading");
  windows.DestroyWindowExceptLayer(UILayers::TopLayer, false);
  EXPECT_EQ(heard, "C1 O1 C2 O2 C2 O2 CUILoading OUILoading C1 D1 C2 D2 ");
  EXPECT_TRUE(IsShown("UILoading"));
}

TEST_F(ScriptWindowsTest, ReturningToABackgroundReopensWhatWasOverIt) {
  for (const char* name : {"B", "C"}) Describe(name, UILayers::BackgroudLayer);
  for (const char* name : {"N1", "N2"}) Describe(name, UILayers::NormalLayer);
  Open("B");
  const Ref<UIBaseModel> model = Open("N1").Model;
  Open("N2");
  windows.CloseWindow("N2");
  windows.DestroyAllWindow(false);
  Open("B");
  EXPECT_TRUE(IsShown("N1"));
  EXPECT_EQ(windows.GetWindow("N1")->Model, model);
  EXPECT_EQ(windows.GetWindow("N2"), nullptr);
  Open("C");
  windows.CloseWindow("N1");
  EXPECT_THAT(windows.GetWindowStack(), ElementsAre("B", "N1", "C"));
}

TEST_F(ScriptWindowsTest, ARecordModelReopensWhatWasLeftOpenOverIt) {
  Describe("Hub", UILayers::InfoLayer, "UIBaseRecordModel");
  auto& record = dynamic_cast<UIBaseRecordModel&>(*Open("Hub").Model);
  for (const char* name : {"A", "B", "C"}) {
    Describe(name, UILayers::NormalLayer);
    Open(name);
  }
  windows.CloseWindow("B");
  EXPECT_THAT(record.GetWindowStack(), ElementsAre("A"));
  windows.CloseWindow("Hub");
  windows.CloseAllWindows();
  Open("Hub");
  EXPECT_TRUE(IsShown("A"));
  EXPECT_FALSE(IsShown("C"));
}

TEST_F(ScriptWindowsTest, WhatHappensWhileAWindowLoadsCounts) {
  windows.OpenWindow("UINoticeTip", {"Old", "old", "OK", nullptr});
  Open("UINoticeTip", {"New", "new", "OK", nullptr});
  EXPECT_EQ(Player::Read("WinTitle"), "New");

  windows.OpenWindow("UILoading");
  windows.CloseWindow("UILoading");
  windows.OpenWindow("UILaunch");
  windows.DestroyWindow("UILaunch", true);
  RunFrames(3);
  EXPECT_NE(windows.GetWindow("UILoading", false, false), nullptr);
  EXPECT_EQ(world.FindByName("Cache")->ChildCount(), 1);
  EXPECT_THAT(TakeReports(), IsEmpty());
}

TEST_F(ScriptWindowsTest, AWindowThatCannotBeMadeIsReportedAndHoldsNothingUp) {
  windows.OpenWindow("Nothing");
  EXPECT_EQ(windows.GetWindow("Nothing"), nullptr);
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("Nothing cannot be opened")));

  UIConfig::Indexer().Item("UINoticeTip")->PrefabPath = "Test/Missing.prefab";
  const RoutineHandle asking = ScriptManager::Instance().Run(Prompts::Tip(1, ""));
  RunFrames(3);
  EXPECT_FALSE(asking.IsRunning());
  EXPECT_NE(windows.GetWindow("UINoticeTip", false), nullptr);
  EXPECT_THAT(TakeReports(), ElementsAre(HasSubstr("Test/Missing.prefab")));
}

TEST_F(ScriptWindowsTest, TheMaskDecidesHowLayersFitTheScreen) {
  const ui::CanvasScaler& scaler = *world.FindByName("UIRoot/TopLayer")->Get<ui::CanvasScaler>();
  const auto isMasked = [](Vec2 point) {
    const Object* hit = PerWorld<ui::EventSystem>().HitAt(point).object;
    return hit && hit->Parent()->name == "EdgeMask";
  };
  windows.FixedResolution = true;
  windows.FixedMask();
  EXPECT_EQ(OpenPanel().rectTransform->Size(), (Vec2{1920, 1080}));

  Device::SetScreenSize(2400, 1080);
  RunFrames();
  EXPECT_EQ(scaler.Match(), 1);
  EXPECT_TRUE(isMasked({239, 540}) && !isMasked({241, 540}) && !isMasked({2159, 540}) && isMasked({2161, 540}));
  EXPECT_NEAR(UIUtil::MatchCameraRect({1920, 1080}).x, 0.1f, 1e-6f);

  Device::SetScreenSize(1440, 1080);
  RunFrames();
  EXPECT_EQ(scaler.Match(), 0);
  EXPECT_TRUE(isMasked({720, 134}) && !isMasked({720, 136}) && !isMasked({720, 944}) && isMasked({720, 946}));
  EXPECT_NEAR(UIUtil::MatchCameraRect({1920, 1080}).y, 0.125f, 1e-6f);

  DestroyNow(world.FindByName("MaskLayer"));
  Device::SetScreenSize(2400, 1080);
  RunFrames();
  EXPECT_FALSE(windows.FixedResolution);
  EXPECT_EQ(scaler.Match(), 0);
}

TEST_F(ScriptWindowsTest, AContainerKeepsItsChildrenByNameAndClass) {
  UIBaseView& view = OpenPanel();
  auto* button = view.Add<UIButton>("Ok");
  auto* text = view.Add<UIText>("Ok");
  EXPECT_EQ(view.GetComponent("Ok"), button);
  text->SetName("Yes", false);
  EXPECT_THAT(view.GetComponents("Yes"), ElementsAre(button, text));
  EXPECT_EQ(view.GetComponent("Ok"), nullptr);
  EXPECT_EQ(button->gameObject->name, "Yes");

  auto* box = view.Add<UIBaseContainer>("Choice");
  box->AddComponent("", text, {});
  view.RemoveComponent("Choice");
  EXPECT_TRUE(text->gameObject);
  EXPECT_THAT(view.RemoveComponents("UIText"), ElementsAre(text));
  EXPECT_EQ(view.GetComponentsCount(), 2);

  EXPECT_EQ(view.Add<UISlider>("Nowhere")->GetValue(), -1);
  EXPECT_THAT(TakeComplaints(), ElementsAre("Null: Panel has no child Nowhere"));
  EXPECT_THROW(view.AddComponent("UIBaseModel", "Label", {}), std::invalid_argument);
}

TEST_F(ScriptWindowsTest, NoListenerOutlivesItsWindow) {
  int heard = 0;
  UIBaseView& view = OpenPanel();
  auto* button = view.Add<UIButton>("Ok");
  for (int i = 0; i < 2; ++i) {
    button->SetOnClick([&] { ++heard; });
    view.model->AddUIListener("ring", [&] { ++heard; });
  }
  button->SetOnClick([&] { windows.DestroyWindow("Panel", true); });
  Player::Click("Ok");
  EXPECT_EQ(heard, 2);

  OpenPanel();
  Player::Click("Ok");
  windows.Broadcast("ring", {});
  EXPECT_EQ(heard, 2);
}

TEST_F(ScriptWindowsTest, GroupsHaveOneCurrentMember) {
  UIBaseView& view = OpenPanel();
  auto* group = view.Add<UIButtonGroup>("Choice", {"UIToggleButton", "A"});
  std::string heard;
  group->SetOnClick([&](UIToggleButton* member, bool check) { heard += member->GetName() + (check ? "+" : "-"); });
  group->ResetToBeginning();
  Player::Click("Choice/B");
  Player::ClickAt(Player::PointToClick("Choice/B"));  // is the current member already
  const Value data = 5;
  group->GetComponent("A")->SetBindData(data);
  group->ClickOnBindData(5);
  group->ClickOnBindData(data);
  EXPECT_FALSE(group->ClickOn(3));
  EXPECT_EQ(heard, "A+A-B+B-A+A-");
  EXPECT_THAT(TakeReports(), ElementsAre("ClickOn cmp_target type err!"));

  auto* tabs = view.Add<UITabGroup>("Choice");
  EXPECT_TRUE(tabs->Activate("B"));
  EXPECT_TRUE(tabs->Activate("A"));
  EXPECT_EQ(Player::Find("Choice/B"), nullptr);
  EXPECT_FALSE(tabs->Activate("C"));
  EXPECT_EQ(Player::Find("Choice/A"), nullptr);
}

TEST_F(ScriptWindowsTest, ImagesShowTheLastSpriteAskedForAndEffectsFollowTheirWindow) {
  UIBaseView& view = OpenPanel();
  auto* image = view.Add<UIImage>("Picture", {AtlasConfig::Config{.AtlasPath = "Icons"}, nullptr});
  image->SetSpriteName("gas.svg");
  image->SetSpriteName("water.svg");
  AddContent("Test/Glow.json", R"({"Image": {}})");
  const auto glow = std::make_shared<EffectConfig::Config>(EffectConfig::Config{.EffectPath = "Test/Glow.prefab"});
  auto* effect = view.Add<UIEffect>("Label", {5, glow});
  RunFrames(3);
  EXPECT_EQ(image->engine_uiimage->GetSprite()->name, "water");
  EXPECT_EQ(effect->Effect()->gameObject->Get<ui::Canvas>()->sortingOrder, 2005);

  windows.CloseWindow("Panel");
  Describe("Other", UILayers::NormalLayer);
  Open("Other");
  Open("Panel");
  EXPECT_EQ(effect->Effect()->gameObject->Get<ui::Canvas>()->sortingOrder, 2015);
}

TEST_F(ScriptWindowsTest, AScriptDefinesAndPlaysItsOwnWindow) {
  AddContent("UI/Greeting.json", R"({"use": "Window", "title": "Good morning", "children": [
    {"name": "Label", "use": "Text"},
    {"use": "Row", "children": [{"name": "Ok", "use": "MainButton", "text": "OK"}]}]})");
  Lua(R"(
    local windows = class("scriptframe.UIManager").Instance()
    UIConfig.Indexer().dict.Greeting = {
      Name = "Greeting", Layer = UILayers.InfoLayer, PrefabPath = "UI/Greeting.prefab",
      Model = {OnEnable = function(self, name) self.data = name end},
      Ctrl = {Greeting = function(self) return "Hello, " .. self.model.data end},
      View = {
        OnCreate = function(self)
          self.data = {label = self:AddComponent(UIText, "Label")}
          self:AddComponent(UIButton, "Ok"):SetOnClick(function() windows:CloseWindow("Greeting") end)
        end,
        Update = function(self) self.data.label:SetText(self.ctrl:Greeting()) end,
      },
    }
    require "Common.Story"
    start(function()
      windows:OpenWindow("Greeting", "Ada")
      Story.WaitForText("Hello, Ada")
      Story.Click("Greeting/Ok")
      windows:OpenWindow("UINoticeTip", "Title", "Text", "No", "Yes", nil, function() agreed = true end)
      Story.Click("ButtonThree")
    end))");
  EXPECT_TRUE(RunUntil([] { return Lua("return agreed").As<bool>(); }));
  EXPECT_TRUE(windows.GetWindow("Greeting", false)) << "closed, not only hidden";
  EXPECT_THAT(TakeReports(), IsEmpty());
  EXPECT_THAT(TakeComplaints(), IsEmpty());
}

TEST_F(ScriptWindowsTest, TheLaunchWindowShowsItsBarFromTheFirstDownloadOn) {
  auto& model = dynamic_cast<UILaunchModel&>(*Open("UILaunch").Model);
  EXPECT_EQ(Player::Read("LoadingDesc"), " Update Checking...");
  model.SetStatus(1);
  EXPECT_EQ(Player::Find("SliderBar"), nullptr);
  model.SetStatus(2);
  model.value = 0.25f;
  RunFrames();
  EXPECT_EQ(Player::Read("LoadingDesc"), " Resource Updating...");
  model.SetStatus(4);
  EXPECT_EQ(Player::Read("LoadingDesc"), "");
  EXPECT_EQ(Player::Find("SliderBar")->Get<ui::Slider>()->Value(), 0.25f);
}

TEST_F(ScriptWindowsTest, TheLoadingCaptionCountsTheSecondsUntilItsEnd) {
  Open("UILoading");
  RunSeconds(5);
  EXPECT_EQ(Player::Read("LoadingDesc"), "Loading.");
  windows.DestroyAllWindow(true);
  RunSeconds(2);
  EXPECT_THAT(TakeReports(), IsEmpty());
}

TEST_F(ScriptWindowsTest, TheLoadingWindowNamesTheNextPlace) {
  auto& model = dynamic_cast<UILoadingModel&>(*Open("UILoading").Model);
  const std::pair<GameSceneID, const char*> kPlaces[] = {{GameSceneID::Login, "The motel"},
                                                         {GameSceneID::PVP_Fuel_Hsp, "The hospital"},
                                                         {GameSceneID::PVP_Pharos_Sgl, "The station"},
                                                         {GameSceneID::PVE_Fuel_Beh, "The island"},
                                                         {GameSceneID::Teach_PVE, "The shops"},
                                                         {GameSceneID::OffLine_PVE021, "Last petrol"}};
  for (const auto& [scene, name] : kPlaces) {
    model.destination = int(scene);
    RunFrames();
    EXPECT_EQ(Player::Read("Destination/Name"), name);
    EXPECT_TRUE(Player::Find("Destination/Picture")->Get<ui::Image>()->GetSprite()) << name;
  }
  RunSeconds(0.5);
  KeepShot("UILoading_place");
  model.destination = int(GameSceneID::Empty);
  RunFrames();
  EXPECT_FALSE(Player::Find("Destination"));
}

TEST_F(ScriptWindowsTest, TheLoadingWindowForgetsTheLastJourneyBeforeItsFirstFrame) {
  dynamic_cast<UILoadingModel&>(*Open("UILoading", {int(GameSceneID::Main_Motel)}).Model).value = 1;
  RunFrames();
  windows.OpenWindow("UILoading", {int(GameSceneID::PVP_Fuel_Hsp)});
  EXPECT_EQ(Player::Read("Destination/Name"), "The hospital");
  EXPECT_EQ(Ref<Object>(Player::Find("SliderBar"))->Get<ui::Slider>()->Value(), 0);
}

TEST_F(ScriptWindowsTest, ANoticeAnswersWithThePlaceOfItsButton) {
  std::string ran;
  const auto act = [&](const char* name) { return Action<>([&ran, name] { ran += name; }); };
  const std::tuple<Values, const char*, int> kCases[] = {
      {{"T", "t", "OK", act("a")}, "ButtonTwo", 0},
      {{"T", "t", "No", "Yes", act("x"), act("b")}, "ButtonThree", 1},
      {{"T", "t", "1", "2", "3", nullptr, act("x"), act("c")}, "ButtonThree", 2},
      {{"T", "t", "No", "Yes", nullptr, act("x")}, "ButtonOne", 0},
  };
  for (const auto& [args, button, answer] : kCases) {
    Open("UINoticeTip", args);
    EXPECT_EQ(Answer(), -1);
    Player::Click(button);
    EXPECT_EQ(Answer(), answer);
    EXPECT_FALSE(IsShown("UINoticeTip"));
  }
  EXPECT_EQ(ran, "abc");
}

TEST_F(ScriptWindowsTest, EscapeGivesANoticeItsFirstAnswerAndOnlyThenLeavesTheWindowBehindIt) {
  UIWindows::SetWindowFixs(WindowFixs().Fixs());
  UIWindows::OpenWindow(WindowID::Chat);
  Open("UINoticeTip", {"T", "t", "No", "Yes", nullptr, nullptr});
  Player::Press(Key::Escape);
  EXPECT_EQ(Answer(), 0);
  EXPECT_FALSE(IsShown("UINoticeTip"));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Chat));
  Player::Press(Key::Escape);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Chat));
}

TEST_F(ScriptWindowsTest, ANoticeOpenedByAButtonStaysUntilItIsAnswered) {
  RoutineHandle asking;
  Prompts::Download(false, [&] { asking = ScriptManager::Instance().Run(Prompts::Tip(2, "1.5M")); });
  RunSeconds(0.3);
  Player::Click("ButtonTwo");
  RunSeconds(0.3);
  EXPECT_EQ(Player::Read("NoticeInfo"), "The size of this update is about 1.5M");
  EXPECT_TRUE(asking.IsRunning());
  Player::Click("ButtonTwo");
  RunFrames();
  EXPECT_FALSE(asking.IsRunning());
}

TEST_F(ScriptWindowsTest, TheLoadingWindowFollowsAChangeOfLanguage) {
  Open("UILoading");
  EXPECT_THAT(Player::Read("LoadingDesc"), testing::StartsWith("Loading"));
  windows.CloseWindow("UILoading");
  ScriptManager::Instance().Run(PrefSetting::PS().L_Main_Reset(LANG::ZH_CN));
  Open("UILoading");
  EXPECT_THAT(Player::Read("LoadingDesc"), testing::StartsWith("资源加载"));
}

// The sweep does not show these windows, because they are not in the registry.
TEST_F(ScriptWindowsTest, TheStartsWindowsFitTheirTextsInEitherLanguage) {
  for (const bool chinese : {false, true}) {
    ScriptManager::Instance().Run(PrefSetting::PS().L_Main_Reset(chinese ? LANG::ZH_CN : LANG::EN_US));
    const auto look = [&](const std::string& name, const std::string& state) {
      RunSeconds(0.3);
      KeepShot(fmt::format("{}_{}_{}", name, state, chinese ? "zh" : "en"));
      EXPECT_THAT(Inspect(*windows.GetWindow(name)->View->gameObject, chinese), IsEmpty()) << name << " " << state;
    };
    for (int tip = 0; tip < 6; ++tip) {
      const RoutineHandle asking = ScriptManager::Instance().Run(Prompts::Tip(tip, "1.5M"));
      look("UINoticeTip", std::to_string(tip));
      Player::Click("ButtonTwo");
    }
    for (const bool success : {true, false}) {
      Prompts::Download(success, nullptr);
      look("UINoticeTip", success ? "downloaded" : "failed");
      Player::Click("ButtonTwo");
    }
    auto& launch = dynamic_cast<UILaunchModel&>(*Open("UILaunch").Model);
    for (int phase = 0; phase < 4; ++phase) {
      launch.SetStatus(phase);
      look("UILaunch", std::to_string(phase));
    }
    windows.CloseWindow("UILaunch");
    Open("UILoading");
    RunSeconds(3);
    look("UILoading", "late");
    windows.DestroyAllWindow(true);
  }
}

}  // namespace
}  // namespace game::scriptframe
