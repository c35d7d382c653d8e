#include "game/debug/scenes/SmallTests.h"

#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "game/battle/rules/PlayerService.h"
#include "game/core/Application.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/KeyInput.h"

namespace game {
namespace {

constexpr int kStopsOfADrive = 5;
constexpr TxT kNoSuchWindow{27056};

}  // namespace

void SimpleMove::OnFrame() {
  const Vec3 way{KeyInput::GetAxis(KeyAxis::Joy1_Horizontal), 0, KeyInput::GetAxis(KeyAxis::Joy1_Vertical)};
  rd->velocity = way * speed;
  Owner().LookAt(Owner().Position() + way);
}

void SceneEditCam::Init(Object* palyer) {
  HOOK(&SceneEditCam::Init, this, palyer);
  player = palyer;
  offset = Owner().Position() - player->Position();
}

void SceneEditCam::OnStarted() {
  if (player) Init(player.Get());
}

void SceneEditCam::OnFrame() {
  if (player) Owner().SetPosition(player->Position() + offset);
}

void PanelTest::OnStarted() {
  Application().CanvasCheck();
  UIWindows::ReadyWindows({WindowID::ConstructAgent, WindowID::MsgTip});
}

void PanelTest::OnFrame() {
  if (!Input::WentDown(Key::J)) return;
  MsgCenter::SendMsgEasy(UIFuse_Panel::RefreshBuildNet, net);
  UIWindows::OpenWindow(WindowID::SlotFusePanel);
  if (!UIWindows::IsVisible(WindowID::SlotFusePanel))
    kit::Tell(TxTExtensions::txt_f(kNoSuchWindow, int(WindowID::SlotFusePanel)));
}

void GenerateFinishShowUITest::OnStarted() {
  mainCanvas = World::Current().FindByTag("MainCanvas");
}

void GenerateFinishShowUITest::LoadShowUI(const std::string& path, [[maybe_unused]] float time) {
  HOOK(&GenerateFinishShowUITest::LoadShowUI, this, path, time);
  constexpr float kShownSeconds = 3;
  Object* shown = Resources::LoadGO(path);
  if (!shown) return;
  shown->SetParent(mainCanvas.Get(), Keep::Local);
  Destroy(shown, kShownSeconds);
}

void LockstepTest::OnFrame() {
  const GameServices* battle = GameServices::sharedInstance();
  const auto* players = battle ? battle->GetService<PlayerService>() : nullptr;
  if (!mainPlayer) mainPlayer = players ? players->mainPlayer : nullptr;
  if (mainPlayer && Input::WentDown(Key::Keypad1)) mainPlayer->Request(PlayerBehaviorState::Hurt);
}

void HideUI::OnFrame() {
  if (!Input::WentDown(Key::F1)) return;
  test_0117 = !test_0117;
  UIWindows::CutCanvas(test_0117);
}

void TestWindows::OnStarted() {
  Application().CanvasCheck();
  UIWindows::ReadyWindows(readied);
  for (const WindowID window : opened) UIWindows::OpenWindow(window);
}

void OffLineSceneTest::OnStarted() {
  const kit::Node page(this);
  for (int number = 1; number <= kStopsOfADrive; ++number) {
    const kit::Node row = page["Bg"][fmt::format("MapNode_{}", number)];
    const auto text = [row](const char* name) { return &row[name].As<ui::Text>(); };
    list.push_back({text("Name"), text("DisValue_1"), text("DisValue_2"), text("DisValue_3"), text("DisValue_4")});
  }
  choose = &offline::OffLineSceneChoose::singleton();
  page["Draw"].OnClick(Act<&OffLineSceneTest::OnBtnClick>(this));
}

void OffLineSceneTest::OnBtnClick() {
  HOOK(&OffLineSceneTest::OnBtnClick, this);
  choose->InitOffLineGame();
  for (size_t i = 0; i < std::min(list.size(), choose->sceneDataList.size()); ++i) {
    const offline::OffLineSceneData& stop = choose->sceneDataList[i];
    list[i].name->SetText(stop.sceneName);
    const Ref<ui::Text> roads[] = {list[i].value1, list[i].value2, list[i].value3, list[i].value4};
    for (size_t road = 0; road < std::min(std::size(roads), stop.disList.size()); ++road)
      roads[road]->SetText(std::to_string(stop.disList[road]));
  }
}

void OffLineMapTest::OnStarted() {
  choose = &offline::OffLineSceneChoose::singleton();
}

void OffLineMapTest::DoRandom() {
  HOOK(&OffLineMapTest::DoRandom, this);
  choose->InitOffLineGame();
  Log::Info("----------------------------");
  for (size_t i = 0; i < choose->sceneDataList.size(); ++i)
    Log::Info("第{}次：{}", i + 1, ToJsonText(WriteNested(choose->sceneDataList[i])));
}

TYPES(SimpleMove, SceneEditCam, PanelTest, GenerateFinishShowUITest, LockstepTest, HideUI, TestWindows, LuaTest,
      OffLineTestUI, OffLineSceneTest, OffLineMapTest);
LIVE_FIELDS(LockstepTest, mainPlayer);
LIVE_FIELDS(OffLineSceneTest, choose);
LIVE_FIELDS(OffLineMapTest, choose);

}  // namespace game
