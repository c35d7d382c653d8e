// SceneCamera is the module "camera" of every game scene. It makes the main camera follow a target, or lets the player
// pan and pinch it.
#pragma once

#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/input/camera/CameraEffect.h"
#include "game/input/camera/CameraGesture.h"

namespace game {

class SceneCamera : public Component, public ISceneModule {
 public:
  static constexpr int kOrder = -100;  // widgets that follow scene objects read its final position

  Vec3 cameraOffset;      // from the target
  float cameraSpeed = 0;  // at 0 the camera stays where it is
  Ref<Object> followTarget;
  bool inGestrue = false;  // the player steers the camera; following and easing pause
  float fov = 45;
  FIELDS(SceneCamera, cameraOffset, cameraSpeed, followTarget, inGestrue, fov, mainCamera_, effect_, gesture_,
         joyStickEuler_)

  void Attach_CameraEffect();
  void Attach_CameraGesture();
  void Attach_EventRaycaster();
  void CameraEffect_GrayScale(float amount);
  void CameraGesture_PanZoom(bool active);

  // SetBlind(true) stops drawing the scene while a loading window covers it, because drawing would slow the loading
  // down.
  void SetBlind(bool blind);

  Vec3 CameraRotation() const;
  void SetCameraRotation(Vec3 angles);  // all zero is ignored

  // SetFollowTarget ends the player's steering. Unless `directly`, the camera glides to the target.
  void SetFollowTarget(Object* target, bool directly);
  void SetFollowTarget(Object* target, Vec3 offset, bool directly);

  // GlanceAt shows a place for a moment, and then the camera glides to its target. It does so at once if the target
  // moves.
  void GlanceAt(Vec3 place);

  // JoyStickToWorld returns the direction on the ground that a stick's offset points at on the screen.
  Vec3 JoyStickToWorld(Vec2 offset) const;
  Vec3 JoyStickToWorld(Vec3 offset) const;

  void EntryScene() override;
  void ExitScene() override;
  void OnStarted() override;
  void OnLate() override;

 private:
  struct Glance {
    Vec3 place, targetStood;
    float secondsLeft = 0;
  };

  Camera* MainCamera() const;
  Vec3 PlaceOver(Vec3 target) const;
  Vec3 WatchedPlace();

  mutable Ref<Camera> mainCamera_;
  Ref<CameraEffect> effect_;
  Ref<CameraGesture> gesture_;
  Quat joyStickEuler_;
  std::optional<Glance> glance_;
  std::optional<uint32_t> layersToSee_;  // what the camera sees when it is not blind; empty unless it is
};

}  // namespace game
