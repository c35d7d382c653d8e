/*
 * Draws the effects that cover the whole screen, mostly by changing the opacity of one image or
 * group. Wounds, kills and the black screen react to messages, while the green of the zone is
 * worked out anew in OnLate. Flash and black screen use tweens, so a new start must first kill the
 * tween that still runs on the same target.
 */
#include "game/battle/hud/feed/Overlays.h"

#include "engine/ui/WidgetTweens.h"
#include "engine/ui/visuals/Group.h"
#include "game/audio/AudioController.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

namespace {

constexpr float kBadlyHurt = 0.65f;  // the share of health that must be lost for the heartbeat to be heard

}  // namespace

std::shared_ptr<UICtrl> RoleBloodTipAnim_View::NewCtrl() {
  HOOK(&RoleBloodTipAnim_View::NewCtrl, this);
  return std::make_shared<RoleBloodTipAnim_Ctrl>(this);
}

RoleBloodTipAnim_Ctrl::RoleBloodTipAnim_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  img = &kit::Node(view)["Edges"].As<ui::Image>();
  // The sound is optional; ShowHealth checks for it.
  heart = view->Owner().Get<AudioSource>();
  On<&RoleBloodTipAnim_Ctrl::ShowHealth>(RoleBloodTipAnim::SetData);
}

// ShowHealth is called in every frame. The less health is left, the stronger the red is, and the faster it throbs.
void RoleBloodTipAnim_Ctrl::ShowHealth(float share) {
  const float lost = Clamp01(1 - share);
  // The phase is summed up frame by frame, so a change of health alters the speed without a jump
  // in the brightness. With half the health lost it advances 1.5 pi a second, which is three
  // throbs in four seconds.
  phase_ = std::fmod(phase_ + Clock::Delta() * lost * 3 * kPi, 2 * kPi);
  // The factor swings between 0.7 and 1, so with half the health lost the alpha moves between 0.35
  // and 0.5.
  img->color = img->color.WithAlpha(lost * (0.85f + 0.15f * std::cos(phase_)));
  // The heartbeat starts when less than 35 percent is left and ends at death, where lost is 1.
  const bool isHeard = lost > kBadlyHurt && lost < 1;
  // Play and Stop are called only on a change, because a call in every frame would start the sound
  // over and over.
  if (heart && heart->IsPlaying() != isHeard) isHeard ? heart->Play() : heart->Stop();
}

void RoleKillBloodView::OnCreated() {
  HOOK_OVER(&RoleKillBloodView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PVP_RoleKillBlood::Show, PVP_RoleKillBlood::Hide);
  On<&RoleKillBloodView::Die>(PVP_RoleKillBlood::Die);
}

void RoleKillBloodView::Die() {
  HOOK(&RoleKillBloodView::Die, this);
  constexpr float kSeconds = 1;
  Owner().SetAsLastSibling();
  Show();
  AudioController::Instance().SoundPlay("Sound/level_up");
  ui::Group& flash = Owner().GetOrAdd<ui::Group>();
  // A second kill within the second starts a full flash. Without this, the end of the first fade
  // would hide the panel in the middle of the second.
  Tween::KillAll(flash);
  flash.alpha = 1;
  tween::Fade(flash, 0, kSeconds).SetEase(Ease::InOutSine).OnComplete({this, [this] { Hide(); }});
}

void PVPBlackScreenView::OnCreated() {
  HOOK_OVER(&PVPBlackScreenView::OnCreated, Component::OnCreated, this);
  On<&PVPBlackScreenView::Darken>(PvP_RoleBlackScreenPanel::Open);
  On<&PVPBlackScreenView::Lighten>(PvP_RoleBlackScreenPanel::Close);
}

void PVPBlackScreenView::Darken() {
  ui::Image& screen = Child("BlackImage").As<ui::Image>();
  // A fade left from Lighten would make the new black transparent again.
  Tween::KillAll(screen);
  screen.color = Color::Black();
  screen.catchesPointers = true;
}

void PVPBlackScreenView::Lighten() {
  ui::Image& screen = Child("BlackImage").As<ui::Image>();
  tween::Fade(screen, 0, 0.2f);
  // The pointer is free at once, and does not wait for the fade of 0.2 seconds.
  screen.catchesPointers = false;
}

PanelTables PVPGreenScreenView::Tables() {
  return {.children = {{"PhsrosImage", phsros}}};
}

void PVPGreenScreenView::OnCreated() {
  HOOK_OVER(&PVPGreenScreenView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleGreenScreenPanel::Show, PvP_RoleGreenScreenPanel::Hide);
  On<&PVPGreenScreenView::SetMainView>(PVPServices::SetMainView);
}

void PVPGreenScreenView::Initial() {
  HOOK_OVER(&PVPGreenScreenView::Initial, HudPanel::Initial, this);
  InitialBases();
}

void PVPGreenScreenView::SetMainView() {
  HOOK(&PVPGreenScreenView::SetMainView, this);
  // The service is asked for only while a battle world exists; otherwise mainPlayer keeps its
  // value.
  if (BattleWorld::CurrentIfAny()) mainPlayer = Service<PlayerService>().mainPlayer;
}

void PVPGreenScreenView::OnLate() {
  HOOK_OVER(&PVPGreenScreenView::OnLate, Component::OnLate, this);
  constexpr float kWarnsWithin = 10;  // metres from the zone's edge
  const SafeZone* zone = mainPlayer ? CurrentZone() : nullptr;
  // Without a player or a zone the image keeps its last opacity.
  if (!zone) return;
  const TruthData& truth = mainPlayer->truth();
  // Inside a room, the position of the portal counts in place of the hero's own.
  const Vec3 place = (truth.roomId != 0 ? truth.portalPos : mainPlayer->position()).ToFloat();
  const float edge = zone->realSafeDis().ToFloat();
  const bool isLine = dynamic_cast<const WorldLogicZPharosService*>(zone);
  // The margin is the distance left before the edge, and is negative beyond it. For a line the
  // edge is a value of z, with the clear side above it; for a circle it is the radius.
  const float margin = isLine ? place.z - edge : edge - Distance(place, zone->center.ToFloat());
  // With a radius of 100 and the hero 94 from the centre, the margin is 6 and the alpha 0.4. From
  // 10 metres on the green is gone, and at the edge it is full.
  phsros->color = phsros->color.WithAlpha(Clamp01(1 - margin / kWarnsWithin));
}

TYPES(RoleBloodTipAnim_View, RoleBloodTipAnim_Ctrl, RoleKillBloodView, PVPBlackScreenView, PVPGreenScreenView);

}  // namespace game
