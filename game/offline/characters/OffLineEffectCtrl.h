// OffLineEffectCtrl shows the weapon in a character's hand, and the particles under the character's child "Effect". A
// character without these parts shows none.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/data/roles/FxEnum.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/offline/Names.h"

namespace game::offline {

class OffLineEffectCtrl : public Hookable {
 public:
  using Particles = std::vector<Ref<ParticleSystem>>;

  Ref<OffLineCharactorView> view;
  Dictionary<WeaponCommonType, Ref<Object>> weaponDic;
  Particles hurt, defineHurt, hpRecover, vitRecover, stun, radiation;
  FIELDS(OffLineEffectCtrl, view, weaponDic, hurt, defineHurt, hpRecover, vitRecover, stun, radiation)

  explicit OffLineEffectCtrl(OffLineCharactorView* owner);

  void SetWeapon(WeaponCommonType type);
  void SetFx(FxEnum fx, SetFxState state, float speed = 1);
};

}  // namespace game::offline
