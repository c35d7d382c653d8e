// ViewPlayer is the figure of a player. ViewPlayer.cpp moves and animates it, ViewPlayerAim.cpp aims the local player's
// blows, and ViewPlayerEffects.cpp has its weapons, effects and sounds, and what the HUD reads of it.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/ParticleSystem.h"
#include "game/audio/SoundPlayer.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/views/View.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

enum class FovHideState { None, Show, Hide };
ENUM(FovHideState, None, Show, Hide)

class ViewPlayer : public View,
                   public IPlayerView,
                   public IViewAnimListener,
                   public IViewAnimSpeedListener,
                   public IViewWeaponUseIdListener,
                   public IViewWeaponBagIdListener,
                   public IViewEquipHeadIdListener,
                   public IViewEquipBodyIdListener,
                   public IViewEquipHandIdListener,
                   public IHpBar,
                   public INoise {
 public:
  using FxGroup = std::vector<Ref<ParticleSystem>>;
  static constexpr int emptyWeaponId = 1000;
  static constexpr float LERP_TIME_RATE = 1.5f;  // bridges a late tick by letting the figure run on for half a step

  Ref<PlayerEntity> selfEntity;
  Ref<Animator> anim;
  PlayerAnimState oldState{};
  Ref<Object> skillShow;  // the arrow that shows the local player where a stone will fly
  Quat cameraEuler;
  bool portal = false;  // the player has come through a portal, and not walked since
  float lerpTime = 0;
  Vec3 lerpPosA;
  FPVec3 lerpPosB, lerpRotB;

  Ref<SoundPlayer> soundPlayer;
  Dictionary<WeaponCommonType, Ref<Object>> weaponDic;
  Ref<Object> stoneSkill;
  RoleNoiseState currNoiseState{};
  float radiationShowCd = 0;
  bool radiationIsPlay = false;
  bool isLayerHide = false;
  float hpBarOffest = 3;
  Ref<Object> noiseObj;
  bool isShowNoise = false;
  FIELDS(ViewPlayer, selfEntity, anim, oldState, skillShow, cameraEuler, portal, lerpTime, lerpPosA, lerpPosB, lerpRotB,
         soundPlayer, weaponDic, stoneSkill, currNoiseState, radiationShowCd, radiationIsPlay, isLayerHide, hpBarOffest,
         noiseObj, isShowNoise)

  void Link(Entry& entity) override;
  void LinkExtra();  // for scripts: the player's body belongs to the simulation
  void Hide() override;
  void DeadDelay() override;
  void PortalPosition(Vec3 arrival) override;
  void LeftPortal() override { portal = false; }
  // lerpPosT and lerpRotT are the pose that the figure follows: the predicted one for the local player, and the true
  // one for the others.
  FPVec3 lerpPosT() const;
  FPVec3 lerpRotT() const;

  void OnViewAnim(PlayerEntity& entity, PlayerAnimState state) override;
  void OnViewAnimSpeed(PlayerEntity& entity, float speed) override;
  void OnViewWeaponUseId(PlayerEntity& entity, int id) override;
  void OnViewWeaponBagId(PlayerEntity& entity, int id) override;
  void OnViewEquipHeadId(PlayerEntity& entity, int id) override;
  void OnViewEquipBodyId(PlayerEntity& entity, int id) override;
  void OnViewEquipHandId(PlayerEntity& entity, int id) override;

  // GetAtkPos writes the right stick: towards the mouse, or without a mouse towards the nearest foe.
  void GetAtkPos() override;
  bool SeesFoe() const override { return NearestFoe().has_value(); }
  void ShowThrow(bool shown) override;

  void SetFx(FxEnum fx, SetFxState state, float speed = 0) override;
  void SetParticleState(const FxGroup& group, bool play);
  void SetParticleSpeed(const FxGroup& group, float speed);
  void ReleaseParticleSpeed(const FxGroup& group, float speed);
  void PlayNoiseParticle(RoleNoiseState state) override;
  void PlayRadiation(float time) override;
  void BlowLanded() override;
  void SetHideState(FovHideState state);
  void InitXrayShader();  // lets the figure, with its weapons, show through walls

  void ChangeSound(int roomId) override;
  void SearchSound(bool on) override;
  void JoggingSound(bool on) override;
  void SetVolume(float factor) override;

  IHpBar* Bar() override { return this; }
  Vec3 ScreenPoint() const override;
  float HpRate() const override;
  BloodType GetBloodType() const override;
  bool LayerHide() const override;
  float DisableHpRate() const override;
  float VitRate() const override;
  std::string Name() const;                  // empty for the local player
  std::optional<FPVec3> NearestFoe() const;  // within 4 metres

  Vec3 Point() const override;
  RoleNoiseState NoiseLv() const override;
  Object* NoiseObj() const override {
    HOOK_INLINE(&ViewPlayer::NoiseObj, this);
    return noiseObj.Get();
  }
  void SetNoiseObj(Object* marker) override {
    HOOK_INLINE(&ViewPlayer::SetNoiseObj, this, marker);
    noiseObj = marker;
  }
  bool isShow() const override {
    HOOK_INLINE(&ViewPlayer::isShow, this);
    return isShowNoise;
  }
  void SetIsShow(bool shown) override {
    HOOK_INLINE(&ViewPlayer::SetIsShow, this, shown);
    isShowNoise = shown;
  }

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  int LatestTick() const;
  void Update_POS();
  void Update_ROT();
  void MouseUpdate();
  void CheckRadiation();
  Routine Vanish();
  void BeginSwing(bool skill);
  Vec3 WayWithoutMouse() const;  // towards the nearest foe, or straight on

  void SetUpEffects();
  void ChooseColour();
  void ChooseVoice();
  void SoundOut(PlayerAnimState state);
  void SoundSteps();
  const FxGroup& Group(const std::string& name);

  std::shared_ptr<RoleAudioSources> clips_;
  Dictionary<std::string, FxGroup> groups_;
  std::array<FxGroup, 3> weaponGroups_;  // by FxEnum
  WeaponCommonType weapon_{};
  Color tint_ = Color::White();
  int tick_ = 0;
  bool stands_ = true;  // the latest tick has not moved the player
  int steps_ = 0;       // steps made in the present state
};

}  // namespace game
