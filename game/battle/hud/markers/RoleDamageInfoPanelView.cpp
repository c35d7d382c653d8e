#include "game/battle/hud/markers/RoleDamageInfoPanelView.h"

#include "engine/animation/Tweens.h"
#include "engine/core/Random.h"
#include "engine/ui/WidgetTweens.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Text.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

kit::Ink InkOfHit(const RoleDamageInfo& hit) {
  using enum DamageInfoType;
  if (hit.type == Heal) return kit::Ink::Good;
  if (hit.type == Define_Good || hit.type == Define_Normal || hit.type == Define_Adverse) return kit::Ink::Cold;
  return hit.type != Hurt && (hit.isHead || hit.type == HeadShot) ? kit::Ink::Amber : kit::Ink::Text;
}

}  // namespace

void RoleDamageInfoPanelView::OnCreated() {
  HOOK_OVER(&RoleDamageInfoPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PVP_RoleDamageInfoPanel::Show, PVP_RoleDamageInfoPanel::Hide);
  On<&RoleDamageInfoPanelView::SetTarget>(PVP_RoleDamageInfoPanel::SetDamage);
}

void RoleDamageInfoPanelView::Initial() {
  HOOK_OVER(&RoleDamageInfoPanelView::Initial, HudPanel::Initial, this);
  InitialBases();
  gridPool = WidgetPool(Child("Number"));
}

void RoleDamageInfoPanelView::SetTarget(const RoleDamageInfo& hit) {
  HOOK(&RoleDamageInfoPanelView::SetTarget, this, hit);
  if (!hit.hpbar) return;
  constexpr float kSeconds = 1, kFading = 0.2f, kDrift = 100, kBeside = 90;
  Object& number = gridPool.Take();
  const bool taken = hit.type == DamageInfoType::Hurt;
  const kit::Node words = kit::Node(&number).Style(taken ? "Taken" : "Unseen")["ShowText"].Tint(InkOfHit(hit));
  hit.isHead ? words.Text(TxT::pvpTip_heavyHurtValue, hit.damage) : words.Text(hit.damage);
  words.As<ui::Text>().SetFontSize(taken ? 36 : hit.isHead ? 64 : 48);
  words.As<ui::Text>().outline = taken ? 0 : 3;

  // The numbers drift upwards only, so that they never hide the fight. The breath that a guard costs keeps to the right
  // of the lost health, and so does what a figure loses that has a speech bubble over it.
  const bool breath = InkOfHit(hit) == kit::Ink::Cold;
  const float angle = (hit.isSpeaking ? 0
                       : breath       ? Random::Range(15.0f, 45.0f)
                                      : Random::Range(60.0f, 150.0f)) *
                      kDegToRad;
  const Vec3 drift = Vec3{std::cos(angle), std::sin(angle), 0} * (kDrift * Random::Range(0.6f, 1.0f));
  number.SetPosition(hit.hpbar->ScreenPoint());
  number.SetLocalPosition(number.LocalPosition() + Vec3::Right() * (breath || hit.isSpeaking ? kBeside : 0));
  number.SetLocalScale(Vec3::One() * 1.4f);
  ui::Group& group = number.GetOrAdd<ui::Group>();
  group.alpha = 1;
  tween::Scale(number, Vec3::One(), 0.2f);
  tween::Fade(group, 0, kFading).SetDelay(kSeconds - 1.5f * kFading);
  tween::MoveLocal(number, number.LocalPosition() + drift, kSeconds)
      .SetEase(Ease::OutCubic)
      .OnComplete({this, [this, &number] { gridPool.Give(number); }});
}

TYPES(RoleDamageInfoPanelView);
LIVE_FIELDS(RoleDamageInfoPanelView, gridPool);

}  // namespace game
