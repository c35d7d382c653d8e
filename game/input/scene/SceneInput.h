// SceneInput is the module "input" of every game scene. Outside battles it walks the avatar by keys or stick, relative
// to the camera; it also opens the menu, and takes the HUD's offer.
#pragma once

#include "game/Common.h"
#include "game/core/LevelScene.h"

namespace game {

// ISteered is the figure that the direction keys walk.
class ISteered {
 public:
  virtual ~ISteered() = default;
  virtual void Steer(Vec3 direction) = 0;  // in the world; zero stops the figure
};

// ITouchTaker is the window whose offer KeyInput::OfferKey takes.
class ITouchTaker {
 public:
  virtual ~ITouchTaker() = default;
  virtual void Touch() = 0;
};

class SceneInput : public Component, public ISceneModule {
 public:
  Vec3 keyNor;  // the last direction asked for, on the screen
  bool inScene = false;
  FIELDS(SceneInput, keyNor, inScene)

  void SetMainRole(Component* role);
  void SetTouch(Component* view);
  void TakeOffer();

  void EntryScene() override;
  void ExitScene() override;
  void OnFrame() override;

  // SwitchMenu closes the menu, or else leaves the window in front. It opens the menu only if there is no such window.
  static void SwitchMenu();

 private:
  void SteerMainRole();

  Ref<ISteered> mainRole_;
  Ref<ITouchTaker> touchView_;
};

}  // namespace game
