// ThingView shows one thing of a battle: its clips, the lid that opens while a player looks in, and its disappearance.
// The kinds that show more derive from it. SceneGoods makes these views if it has a `root`.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "game/battle/goods/ThingState.h"
#include "game/data/roles/HudSources.h"

namespace game {

class PlayerEntity;
class ThingStatePVPThorn;

class ThingView : public Component, public IThingView {
 public:
  // The names of the clips that the thing's figure may have.
  static constexpr const char* state_Normal = "Prepare";
  static constexpr const char* state_Construct = "Construct";
  static constexpr const char* state_Destruct = "Destruct";
  static constexpr const char* state_TargetPositionZ = "targetPositionZ";
  static constexpr const char* state_Hurt = "Hurt";

  Ref<ThingState> state;
  Ref<ClipPlayer> anim;
  // An effect of Effects/Battle and a sound for the thing's disappearance. A thing that a player takes has the same two
  // everywhere.
  std::string goingEffect, goingSound;
  FIELDS(ThingView, state, anim, goingEffect, goingSound)

  void Link(ThingState& thing) override;
  void PlayHurtAnim() override;
  void Leave() override;
  void OnStarted() override;

 protected:
  bool HasClip(const char* name) const;
  PlayerEntity* Handler() const;  // the player who is picking the thing up, searching it, or has it open

 private:
  int sid_ = 0;
};

// ContainerView shows a thing that can be searched. Once emptied it stays open, so that the player sees it is not worth
// another visit.
class ContainerView : public ThingView {
 public:
  FIELDS(ContainerView)

  void OnFrame() override;

 private:
  void ShowWhatIsLeft();

  bool open_ = false, emptied_ = false;
};

// DroppedStackView shows a dropped stack: its item in the child "Sprite", and its count in the child "Txt".
class DroppedStackView : public ThingView {
 public:
  FIELDS(DroppedStackView)

  void OnFrame() override;

 private:
  std::tuple<ItemType, int, int> shown_{};
};

// ThornView shows a thorn bush. It grows out of the ground, burns with its child "Fire", and has a bar with the time
// that it has left.
class ThornView : public ThingView, public IHpBar {
 public:
  float hpBarOffsetFactorX = 0, hpBarOffsetFactorY = 1.5f;
  FIELDS(ThornView, hpBarOffsetFactorX, hpBarOffsetFactorY)

  void Link(ThingState& thing) override;
  void Leave() override;
  void OnStarted() override;
  void OnFrame() override;

  Vec3 ScreenPoint() const override;
  float HpRate() const override;
  BloodType GetBloodType() const override { return BloodType::Other; }
  bool isShowTime() const override { return true; }

 private:
  Ref<ThingStatePVPThorn> bush_;
  bool burning_ = false;
};

// BaitView lets a bait that is laid above its end point fly down to it.
class BaitView : public ThingView {
 public:
  FIELDS(BaitView)

  void OnStep() override;

  float flown = 0;  // seconds
};

// ScellectableBoxStatistics marks a box that the match's HUD counts.
class ScellectableBoxStatistics : public Component {
 public:
  FIELDS(ScellectableBoxStatistics)

  void OnDestroyed() override;
};

}  // namespace game
