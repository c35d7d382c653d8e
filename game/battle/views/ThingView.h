// Shows one thing of a battle: its clips, the lid that opens while somebody looks in, and its going. The kinds that
// show more derive from it. A registry makes these once it has a `root`.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "game/battle/goods/ThingState.h"
#include "game/data/roles/HudSources.h"

namespace game {

class PlayerEntity;
class ThingStatePVPThorn;

class ThingView : public Component, public IThingView {
 public:
  // The clips that its figure may have.
  static constexpr const char* state_Normal = "Prepare";
  static constexpr const char* state_Construct = "Construct";
  static constexpr const char* state_Destruct = "Destruct";
  static constexpr const char* state_TargetPositionZ = "targetPositionZ";
  static constexpr const char* state_Hurt = "Hurt";

  Ref<ThingState> state;
  Ref<ClipPlayer> anim;
  // Seen and heard when it goes: an effect of Effects/Battle and a sound. What is taken has the same two everywhere.
  std::string goingEffect, goingSound;
  FIELDS(ThingView, state, anim, goingEffect, goingSound)

  void Link(ThingState& thing) override;
  void PlayHurtAnim() override;
  void Leave() override;
  void OnStarted() override;

 protected:
  bool HasClip(const char* name) const;
  PlayerEntity* Handler() const;  // who is picking it up, searching it, or has it open

 private:
  int sid_ = 0;
};

// Whatever is searched. Once emptied it stays open, so that nobody walks up to it again.
class ContainerView : public ThingView {
 public:
  FIELDS(ContainerView)

  void OnFrame() override;

 private:
  void ShowWhatIsLeft();

  bool open_ = false, emptied_ = false;
};

// A dropped stack shows its item and its count, in the children "Sprite" and "Txt".
class DroppedStackView : public ThingView {
 public:
  FIELDS(DroppedStackView)

  void OnFrame() override;

 private:
  std::tuple<ItemType, int, int> shown_{};
};

// A bush grows out of the ground, burns with its child "Fire", and has a bar with the time that it has left.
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

// A bait that is laid above its end point flies down to it.
class BaitView : public ThingView {
 public:
  FIELDS(BaitView)

  void OnStep() override;

 private:
  float flown_ = 0;
};

// On a box that the match's HUD counts.
class ScellectableBoxStatistics : public Component {
 public:
  FIELDS(ScellectableBoxStatistics)

  void OnDestroyed() override;
};

}  // namespace game
