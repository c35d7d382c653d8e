#include "game/framework/tools/BVUtil.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

struct EffectChild {
  FxEnum fx;
  const char* name;
  OffLineEffectCtrl::Particles OffLineEffectCtrl::*particles;
};

constexpr EffectChild kEffectChildren[] = {{FxEnum::Hurt, "BaoDian", &OffLineEffectCtrl::hurt},
                                           {FxEnum::DefineHurt, "BaoDian_Gurd", &OffLineEffectCtrl::defineHurt},
                                           {FxEnum::HpRe, "HPRecover", &OffLineEffectCtrl::hpRecover},
                                           {FxEnum::VitRe, "APRecover", &OffLineEffectCtrl::vitRecover},
                                           {FxEnum::Stun, "Stun", &OffLineEffectCtrl::stun},
                                           {FxEnum::Radiation, "Fx_Radiation", &OffLineEffectCtrl::radiation}};

constexpr std::pair<WeaponCommonType, const char*> kWeaponModels[] = {
    {WeaponCommonType::Bat, "bat"}, {WeaponCommonType::Axe, "axe"}, {WeaponCommonType::Knife, "knife"}};

}  // namespace

OffLineEffectCtrl::OffLineEffectCtrl(OffLineCharactorView* owner) : view(owner) {
  HOOK_NEW(owner);
  Object& figure = owner->Owner();
  for (const auto& [type, name] : kWeaponModels) {
    weaponDic.Add(type, figure.FindBelow(name));
    if (weaponDic[type]) weaponDic[type]->SetLocalScale({});
  }
  for (const EffectChild& effect : kEffectChildren) {
    const auto found = BVUtil::GetListComponets<ParticleSystem>(&figure, effect.name);
    (this->*effect.particles).assign(found.begin(), found.end());
    SetFx(effect.fx, SetFxState::Stop);
  }
}

void OffLineEffectCtrl::SetWeapon(WeaponCommonType type) {
  HOOK(&OffLineEffectCtrl::SetWeapon, this, type);
  const Ref<Object> model = weaponDic.Get(type);
  if (!model) return;
  model->SetLocalScale(Vec3::One());
  if (Object* ownTool = view->Owner().FindBelow("tool")) ownTool->SetActive(false);
}

void OffLineEffectCtrl::SetFx(FxEnum fx, SetFxState state, float speed) {
  HOOK(&OffLineEffectCtrl::SetFx, this, fx, state, speed);
  for (const EffectChild& effect : kEffectChildren) {
    if (effect.fx != fx) continue;
    for (const Ref<ParticleSystem>& system : this->*effect.particles) {
      if (state == SetFxState::Play) system->Play();
      if (state == SetFxState::Stop) system->Stop();
      if (state == SetFxState::SetSpeed && speed != 0) system->speed *= speed;
      if (state == SetFxState::RealeaseSpeed && speed != 0) system->speed /= speed;
    }
  }
}

}  // namespace game::offline
