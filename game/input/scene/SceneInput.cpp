#include "game/input/scene/SceneInput.h"

#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/SceneCamera.h"
#include "game/input/camera/ViewHeading.h"

namespace game {

void SceneInput::SetMainRole(Component* role) {
  HOOK(&SceneInput::SetMainRole, this, role);
  mainRole_ = dynamic_cast<ISteered*>(role);
}

void SceneInput::SetTouch(Component* view) {
  HOOK(&SceneInput::SetTouch, this, view);
  touchView_ = dynamic_cast<ITouchTaker*>(view);
}

void SceneInput::TakeOffer() {
  HOOK(&SceneInput::TakeOffer, this);
  if (touchView_) touchView_->Touch();
}

void SceneInput::EntryScene() {
  HOOK(&SceneInput::EntryScene, this);
  inScene = true;
  UIWindows::ReadyWindow(WindowID::Menu_Main);
}

void SceneInput::ExitScene() {
  HOOK(&SceneInput::ExitScene, this);
  inScene = false;
  UIWindows::CloseWindow(WindowID::Menu_Main);
}

void SceneInput::OnFrame() {
  if (mainRole_) SteerMainRole();
  // Lessons have a menu button of their own (LessonMenuButton), which also answers the key.
  const GameSceneID scene = GameSceneID(LevelScene::id());
  const bool isLesson = IDExtensions::IsTeach(scene) || IDExtensions::IsTeachPVE(scene);
  if (inScene && !isLesson && KeyInput::GetButtonDown(KeyBtn::Menu)) SwitchMenu();
  if (KeyInput::GetOfferDown()) TakeOffer();
}

void SceneInput::SteerMainRole() {
  keyNor = KeyInput::GetWay();
  mainRole_->Steer(keyNor == Vec3{} ? keyNor : ViewHeading() * keyNor.Normalized());
}

void SceneInput::SwitchMenu() {
  HOOK(&SceneInput::SwitchMenu);
  if (UIWindows::IsVisible(WindowID::Menu_Main)) return UIWindows::CloseWindow(WindowID::Menu_Main);
  // A button on the screen calls SwitchMenu, too, and then a window may be open beside it.
  if (kit::LeaveFrontWindow() || !kit::MenuMayCome()) return;
  UIWindows::OpenWindow(WindowID::Menu_Main);
}

TYPES(SceneInput);
LIVE_FIELDS(SceneInput, mainRole_, touchView_);

}  // namespace game
