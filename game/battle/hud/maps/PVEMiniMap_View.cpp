#include "game/battle/hud/maps/PVEMiniMap_View.h"

#include "engine/render/Camera.h"
#include "engine/ui/Rectangle.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/markers/RoleBloodBarOtherPanelView.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

std::shared_ptr<UICtrl> PVEMiniMap_View::NewCtrl() {
  HOOK(&PVEMiniMap_View::NewCtrl, this);
  return std::make_shared<PVEMiniMap_Ctrl>(this);
}

void PVEMiniMap_View::OnLate() {
  HOOK_OVER(&PVEMiniMap_View::OnLate, Component::OnLate, this);
  if (ctrlComponent && IsShownByScale(Owner())) static_cast<PVEMiniMap_Ctrl&>(*ctrlComponent).Redraw();
}

void PVEMiniMap_View::Des(Object* object) {
  HOOK(&PVEMiniMap_View::Des, this, object);
  Destroy(object);
}

PVEMiniMap_Ctrl::PVEMiniMap_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  const kit::Node radar(view);
  mapCenter = radar["Center"].Hide();
  cr_ytz = radar["CR_YTZ"];
  marker_ = radar["ImageShow_c"].Hide();
  foe_ = radar["Foe"].Hide();
  box_ = radar["Box"].Hide();
  On<&PVEMiniMap_Ctrl::DropMark>(PVEMiniMapPanel::CacheGrid);
  On<&PVEMiniMap_Ctrl::Follow>(PVEMiniMapPanel::Player);
}

void PVEMiniMap_Ctrl::DropMark(UISubManager* mark) {
  kit::Node(mark).Hide();
}

void PVEMiniMap_Ctrl::Follow(Object* hero) {
  player = hero;
  mapCenter.Show(hero != nullptr);
}

void PVEMiniMap_Ctrl::Redraw() {
  if (!player || !Camera::Main()) return;
  const float yaw = Camera::Main()->Owner().Rotation().EulerAngles().y;
  const Vec3 heading = player->Forward();
  mapCenter.Get()->SetLocalRotation(Quat::Euler({0, 0, -std::atan2(heading.x, heading.z) * kRadToDeg}));
  cr_ytz.Get()->SetLocalRotation(Quat::Euler({0, 0, yaw}));
  PlanMap& map = cr_ytz.As<PlanMap>();
  map.LookAt(player->Position(), ViewAs<PVEMiniMap_View>().mapScale);
  ShowMarkers(map, yaw);
  ShowFoes(map);
  if (HudActions::Current().IsStop()) ShowBoxes(map);
}

void PVEMiniMap_Ctrl::ShowBoxes(const PlanMap& map) {
  box_.Repeat(HudActions::Current().Things(), [&](kit::Node dot, const HudActions::Thing& box) {
    dot.Get()->SetLocalPosition(map.PointOf(box.place));
  });
}

void PVEMiniMap_Ctrl::ShowMarkers(const PlanMap& map, float yaw) {
  const Rect plate = cr_ytz.As<ui::Rectangle>().LocalRect();
  std::vector<Ref<IPVEMiniMapGameObj>> inSight = PVEGameObj::Instance().gameObjects;
  std::erase_if(inSight, [&](const Ref<IPVEMiniMapGameObj>& marker) {
    if (!marker) return true;
    marker->image = nullptr;
    const Vec3 point = map.PointOf(marker->objPosition());
    return !plate.Contains({point.x, point.y});
  });
  marker_.Repeat(inSight, [&](kit::Node icon, const Ref<IPVEMiniMapGameObj>& marker) {
    Object& shown = *icon.Icon(marker->icon()).Get();
    shown.SetLocalPosition(map.PointOf(marker->objPosition()));
    shown.SetLocalRotation(Quat::Euler({0, 0, -yaw}));
    shown.SetLocalScale(Vec3::One() * marker->Scale());
    marker->image = shown.Get<ui::Image>();
  });
}

// ShowFoes marks only owners of a bar that is on the screen, so that the radar gives nothing away. The hero, the
// thorn bushes and harmless people are no foes.
void PVEMiniMap_Ctrl::ShowFoes(const PlanMap& map) {
  std::vector<Vec3> foes;
  if (const auto* bars = dynamic_cast<RoleBloodBarOtherPanelView*>(UIWindows::Loaded(WindowID::RoleBloodBarOtherPanel)))
    for (const IHpBar* owner : bars->Owners())
      if (const auto* figure = dynamic_cast<const Component*>(owner))
        if (owner->ScreenShow && owner->GetBloodType() != BloodType::Main && !owner->LayerHide() &&
            !owner->isShowTime() && !owner->IsHarmless())
          foes.push_back(figure->Owner().Position());
  foe_.Repeat(foes, [&](kit::Node dot, Vec3 place) { dot.Get()->SetLocalPosition(map.PointOf(place)); });
}

TYPES(PVEMiniMap_View, PVEMiniMap_Ctrl);
LIVE_FIELDS(PVEMiniMap_Ctrl, mapCenter, cr_ytz);

}  // namespace game
