// How loud each player is. Robots and monsters hear the level; the local player hears the others by it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class NoiseService : public ServiceHolder {
 public:
  FIELDS(NoiseService)

  // Once in every true frame. A loud level outlasts what caused it, and then drops to none.
  void UpdateNoise();
  void ChangeNoiseState(PlayerEntity& player, RoleNoiseState level);  // unless a louder one still lasts
  void SetNoiseState(PlayerEntity& player, RoleNoiseState level);
  void UpdateNoiseState(PlayerEntity& player);
  // Whether the local player can hear this other one.
  bool IsShowNoise(PlayerEntity& player) const;
};

// Only sets volumes; it changes nothing of the battle.
class SoundService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // Who listens. Nothing is heard until both are known.
  void InitMainPlayer(PlayerEntity& player);
  void InitMianView(IPlayerView& view);

  void SoundVolumeUpdate();
  // Falls with distance, to silence beyond the reach of the other's noise. Nothing carries out of a room or into one.
  FP VolumeOf(const PlayerEntity& other, const PlayerEntity& listener) const;

  FP NoiseMaxValue, NoiseMinValue, listenAbility = 1;
  Ref<PlayerEntity> mainPlayer;
  FIELDS(SoundService, NoiseMaxValue, NoiseMinValue, listenAbility, mainPlayer)

 private:
  Ref<IView> mainView_;
};

}  // namespace game
