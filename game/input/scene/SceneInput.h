// The module "input" of every game scene. Outside battles it walks the avatar by keys or stick, relative to the camera;
// it also opens the menu, and takes the HUD's offer on E.
#pragma once

#include "game/Common.h"
#include "game/app/LevelScene.h"

namespace game {

class CharactorView;
class MainPanelView;

class SceneInput : public Component, public ISceneModule {
 public:
  Vec3 keyNor;  // the last direction asked for, as on the screen
  bool inScene = false;
  FIELDS(SceneInput, keyNor, inScene)

  void SetMainRole(CharactorView* role);
  void SetTouch(MainPanelView* view);

  void EntryScene() override;
  void ExitScene() override;
  void OnFrame() override;

 private:
  void SteerMainRole();
  void ToggleMenu() const;

  Ref<CharactorView> mainRole_;
  Ref<MainPanelView> touchView_;
};

void RegisterSceneInputTypes(TypeTable& types);

}  // namespace game
