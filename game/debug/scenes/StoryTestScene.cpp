#include "game/debug/scenes/StoryTestScene.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/day/SunRiseView.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/core/Application.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr MsgId kUpdateHero = 39262;
constexpr int kFirstHero = 1001;

}  // namespace

void StoryTestSceneView::OnCreated() {
  On<&StoryTestSceneView::Start>(QuestEvent::QuestStart);
  On<&StoryTestSceneView::Do>(QuestEvent::QuestDo);
}

void StoryTestSceneView::Start() {
  questId = 0;
  Log::Info("Start");
  SendMsgEasy(CharacterEvent::SheildCtrl);
  SendMsgEasy(UIBlackScreen::Show);
  SendMsgEasy(UIInputPanel::Hide);
}

void StoryTestSceneView::Do() {
  HOOK(&StoryTestSceneView::Do, this);
  constexpr int kTalk = 3, kGoOn = 4, kFirstLine = 1;
  if (questId == -1) return;
  Log::Info("当前进行到的Id：{}", ++questId);
  if (questId == kTalk) SendMsgEasy(UITalk::Show, kFirstLine);
  if (questId != kGoOn) return;
  SendMsgEasy(UIBlackScreen::Hide);
  SendMsgEasy(CharacterEvent::ReleaseCtrl);
  SendMsgEasy(UIInputPanel::Show);
}

void StoryTestSceneCtrl::Do(int questId) {
  HOOK(&StoryTestSceneCtrl::Do, this, questId);
}

void StoryTestScene::OnCreated() {
  Application().CanvasCheck();
  On<&StoryTestScene::CheckGameAssetFinish>(GameCheck::CheckGameAssetFinish);
}

void StoryTestScene::OnStarted() {
  Owner().Add<StoryTestSceneView>();
  Resources::LoadGO("Role_OldMan", "Character/Role/")->Add<CharactorView>().Initial({});
  UIWindows::ReadyWindows({WindowID::Input, WindowID::BlackScreen, WindowID::Talk});
  Owner().Add<NpcMgr>().Initial();
  if (Object* sun = World::Current().FindByName("SunLight")) sun->Add<SunRiseView>().Initial();
  SendMsgEasy(GameCheck::CheckGameAssetFinish);
  SendMsgEasy(QuestEvent::QuestStart);
  SendMsgEasy(DayEvent::ToDay);
  SendMsgEasy(UIDepot::Hide);
  SendMsgEasy(UIHeroInfoPanel::Hide);
}

void StoryTestScene::OnFrame() {
  const auto flip = [this](bool& shown, MsgId show, MsgId hide) {
    shown = !shown;
    SendMsgEasy(shown ? show : hide);
  };
  if (Input::WentDown(Key::B)) flip(show, UIDepot::Show, UIDepot::Hide);
  if (Input::WentDown(Key::C)) flip(show_hero, UIHeroInfoPanel::Show, UIHeroInfoPanel::Hide);
  if (Input::WentDown(Key::F)) flip(show_c, DayEvent::ToDay, DayEvent::ToNight);
  if (Input::WentDown(Key::H)) SendMsgEasy(NpcEvent::StopNpcWork, kFirstHero);
  if (!Input::WentDown(Key::R)) return;
  SendMsgEasy(UIDepot::UpdateDataAndShow);
  SendMsgEasy(kUpdateHero);
}

TYPES(StoryTestScene, StoryTestSceneView, StoryTestSceneCtrl);

}  // namespace game
