// NoiseService knows how loud each player is. Robots hear the others by this level, but monsters do not; SoundService
// plays the other players to the local player by it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class NoiseService : public ServiceHolder {
 public:
  FIELDS(NoiseService)

  // UpdateNoise runs once in every true frame. A loud level outlasts its cause, and then drops to none.
  void UpdateNoise();
  void ChangeNoiseState(PlayerEntity& player, RoleNoiseState level);  // ignored while a louder level lasts
  void SetNoiseState(PlayerEntity& player, RoleNoiseState level);
  void UpdateNoiseState(PlayerEntity& player);
  // IsShowNoise is true if the local player can hear `player`.
  bool IsShowNoise(PlayerEntity& player) const;
};

// SoundService only sets volumes; it changes nothing in the battle.
class SoundService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // InitMainPlayer and InitMianView say who listens. Nothing is heard until both are known.
  void InitMainPlayer(PlayerEntity& player);
  void InitMianView(IPlayerView& view);

  void SoundVolumeUpdate();
  // VolumeOf falls with the distance, to silence beyond the reach of the other player's noise. Nothing is heard out of
  // a room or into one.
  FP VolumeOf(const PlayerEntity& other, const PlayerEntity& listener) const;

  FP NoiseMaxValue, NoiseMinValue, listenAbility = 1;
  Ref<PlayerEntity> mainPlayer;
  FIELDS(SoundService, NoiseMaxValue, NoiseMinValue, listenAbility, mainPlayer)

 private:
  Ref<IView> mainView_;
};

}  // namespace game
