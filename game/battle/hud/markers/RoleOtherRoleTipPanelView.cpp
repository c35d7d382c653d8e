#include "game/battle/hud/markers/RoleOtherRoleTipPanelView.h"

#include "engine/ui/Rectangle.h"
#include "game/battle/hud/HudActions.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/tools/MathTools.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void RoleOtherRoleTipPanelView::OnCreated() {
  HOOK_OVER(&RoleOtherRoleTipPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleOtherRoleTipPanel;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&RoleOtherRoleTipPanelView::SetMianPlayer>(Message::SetMianPlayer);
  On<&RoleOtherRoleTipPanelView::SetOtherINoise>(Message::SetOtherINoise);
  On<&RoleOtherRoleTipPanelView::SetHearDis>(Message::SetHearDis);
}

void RoleOtherRoleTipPanelView::Initial() {
  HOOK_OVER(&RoleOtherRoleTipPanelView::Initial, HudPanel::Initial, this);
  InitialBases();
  isOffLine = HudActions::Current().IsStop();
  playerInoise = HudActions::Current().Listener();
  noisePre = Child(isOffLine ? "ShowObjRectTran_pve" : "ShowObjRectTran");
  pveRect = Child("PVERect");
}

void RoleOtherRoleTipPanelView::SetMianPlayer(INoise* listener) {
  HOOK(&RoleOtherRoleTipPanelView::SetMianPlayer, this, listener);
  playerInoise = listener;
}

void RoleOtherRoleTipPanelView::SetHearDis(float distance) {
  HOOK(&RoleOtherRoleTipPanelView::SetHearDis, this, distance);
  hearDis = distance;
}

void RoleOtherRoleTipPanelView::SetOtherINoise(INoise* source, bool offered) {
  HOOK(&RoleOtherRoleTipPanelView::SetOtherINoise, this, source, offered);
  ShowByScale(&Owner(), true);
  std::erase_if(noiseItemList, [source](const Ref<INoise>& each) { return each.Get() == source; });
  if (source && offered) noiseItemList.emplace_back(source);
}

float RoleOtherRoleTipPanelView::DistanceTo(const INoise& source) const {
  return Distance(playerInoise->Point(), source.Point());
}

std::vector<INoise*> RoleOtherRoleTipPanelView::Marked() const {
  constexpr float kInPlainSight = 4;
  std::vector<INoise*> marked;
  if (!playerInoise) return marked;
  for (const Ref<INoise>& source : noiseItemList) {
    if (isOffLine) {
      if (marked.empty() || DistanceTo(*source) < DistanceTo(*marked[0])) marked = {source.Get()};
    } else if (const auto level = StaticData::Current().GetNoiseFix().Get(source->NoiseLv())) {
      if (DistanceTo(*source) < hearDis * float(level->range) / 100) marked.push_back(source.Get());
    }
  }
  if (isOffLine && !marked.empty() && DistanceTo(*marked[0]) <= kInPlainSight) marked.clear();
  return marked;
}

void RoleOtherRoleTipPanelView::OnLate() {
  HOOK_OVER(&RoleOtherRoleTipPanelView::OnLate, Component::OnLate, this);
  std::erase(noiseItemList, nullptr);
  for (const Ref<INoise>& source : noiseItemList) {
    source->SetNoiseObj(nullptr);
    source->SetIsShow(false);
  }
  noisePre.Repeat(Marked(), [this](kit::Node arrow, INoise* source) {
    source->SetNoiseObj(arrow.Get());
    source->SetIsShow(true);
    Aim(*arrow.Get(), *source);
  });
}

// Aim takes the direction from a point one step from the hero, because a source behind the camera has no place on the
// screen.
void RoleOtherRoleTipPanelView::Aim(Object& arrow, const INoise& source) const {
  const ui::Rectangle& frame = pveRect.As<ui::Rectangle>();
  const auto inFrame = [&](Vec3 world) {
    const Vec3 local = frame.Owner().ToLocal(UIWindows::WorldToCanvasPoint(world));
    return Vec2{local.x, local.y};
  };
  const Vec3 hero = playerInoise->Point();
  const Vec2 from = inFrame(hero), way = inFrame(hero + (source.Point() - hero).Flat().Normalized()) - from;
  const Vec2 edge = MathTools::RayCrossRect(from, way, frame.LocalRect());
  ShowByScale(&arrow, edge != Vec2{});
  arrow.SetLocalPosition({edge.x, edge.y, 0});
  arrow.SetLocalRotation(Quat::Euler({0, 0, std::atan2(way.y, way.x) * kRadToDeg}));
}

TYPES(RoleOtherRoleTipPanelView);
LIVE_FIELDS(RoleOtherRoleTipPanelView, noisePre, pveRect);

}  // namespace game
