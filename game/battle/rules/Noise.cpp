#include "game/battle/rules/Noise.h"

#include "game/battle/lockstep/FrameService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

RoleNoiseState NoiseOf(PlayerBehaviorState state) {
  using enum PlayerBehaviorState;
  constexpr std::pair<PlayerBehaviorState, RoleNoiseState> kLevels[] = {
      {Idle_Jogging | Move_Normal | Stun | ListItem, RoleNoiseState::Level_One},
      {Move_GhostRun | Move_Jogging | Attack_Light | Defence | CollectItem | ThrowStone, RoleNoiseState::Level_Two},
      {SearchItem, RoleNoiseState::Level_Three},
      {Attack_Height | Hurt | LayDown, RoleNoiseState::Level_Four},
      {Dead, RoleNoiseState::Level_Five},
  };
  for (const auto& [states, level] : kLevels)
    if (BelongTo(state, states)) return level;
  return RoleNoiseState::None;
}

const RoleNoiseFix* NoiseRow(RoleNoiseState level) {
  const auto* row = StaticData::Current().GetNoiseFix().Find(level);
  return row ? row->get() : nullptr;
}

// JustDied also compares frame numbers, because `stateTime` runs only while commands come, and so stays 0 for a player
// who has left the match.
bool JustDied(PlayerEntity& player) {
  const SyncCmdComponent* last = player.Find<SyncCmdComponent>();
  return player.state() == PlayerBehaviorState::Dead && player.sync().working.stateTime == 0 && last &&
         last->netFrameNum >= Service<FrameService>().selfFrame - 1;
}

}  // namespace

void NoiseService::UpdateNoise() {
  HOOK(&NoiseService::UpdateNoise, this);
  for (PlayerEntity* player : AllPlayers()) {
    // A death is heard once, in the frame after it, even if the player was quiet before.
    if (player->isDead() && !JustDied(*player) && player->truth().noiseData.noiseState == RoleNoiseState::None)
      continue;
    ChangeNoiseState(*player, NoiseOf(player->state()));
    UpdateNoiseState(*player);
  }
}

void NoiseService::ChangeNoiseState(PlayerEntity& player, RoleNoiseState level) {
  HOOK(&NoiseService::ChangeNoiseState, this, player, level);
  const RoleNoiseState now = player.truth().noiseData.noiseState;
  if (level > now || (level == now && !player.isDead())) SetNoiseState(player, level);
}

void NoiseService::SetNoiseState(PlayerEntity& player, RoleNoiseState level) {
  HOOK(&NoiseService::SetNoiseState, this, player, level);
  const RoleNoiseFix* row = NoiseRow(level);
  if (!row) return;
  NoiseSystemData& noise = player.truth().noiseData;
  if (noise.noiseState != level) player.view().PlayNoiseParticle(level);
  noise = {level, Hundredths(row->lifeTime)};
}

void NoiseService::UpdateNoiseState(PlayerEntity& player) {
  HOOK(&NoiseService::UpdateNoiseState, this, player);
  FP& left = player.truth().noiseData.currTime;
  CountDown(left);
  if (left == 0) SetNoiseState(player, RoleNoiseState::None);
}

bool NoiseService::IsShowNoise(PlayerEntity& player) const {
  HOOK(&NoiseService::IsShowNoise, this, player);
  const PlayerEntity* listener = Service<PlayerService>().mainPlayer.Get();
  return listener && listener != &player && Service<SoundService>().VolumeOf(player, *listener) > 0;
}

void SoundService::DoInit(const ServiceTable& table) {
  HOOK(&SoundService::DoInit, this, table);
  NoiseMaxValue = Hundredths(Parameter::LoudestNoise);
  NoiseMinValue = Hundredths(Parameter::FaintestNoise);
}

void SoundService::InitMainPlayer(PlayerEntity& player) {
  HOOK(&SoundService::InitMainPlayer, this, player);
  mainPlayer = &player;
  listenAbility = 1;
}

void SoundService::InitMianView(IPlayerView& view) {
  HOOK(&SoundService::InitMianView, this, view);
  mainView_ = static_cast<IView*>(&view);
}

void SoundService::SoundVolumeUpdate() {
  HOOK(&SoundService::SoundVolumeUpdate, this);
  const PlayerEntity* listener = mainPlayer.Get();
  if (!listener || !mainView_) return;
  for (PlayerEntity* other : AllPlayers())
    if (other != listener) other->view().SetVolume(VolumeOf(*other, *listener).ToFloat());
}

FP SoundService::VolumeOf(const PlayerEntity& other, const PlayerEntity& listener) const {
  HOOK(&SoundService::VolumeOf, this, other, listener);
  const RoleNoiseFix* row = NoiseRow(other.truth().noiseData.noiseState);
  if (!row || other.truth().roomId != listener.truth().roomId) return 0;
  const FP reach = row->range / 100 * listenAbility;
  const FP distance = (other.position() - listener.position()).Length();
  return distance > reach ? 0 : 1 - (NoiseMaxValue - NoiseMinValue) / reach * distance;
}

LIVE_FIELDS(SoundService, mainView_);

}  // namespace game
