#include "game/battle/vision/FOVCenter.h"

#include "engine/render/Camera.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/places/PlaceDrawing.h"
#include "game/battle/views/ViewService.h"

namespace game {
namespace {

constexpr int kSmallestScreen = 10;  // in cells
constexpr float kWallHalf = 0.4f;    // a little less than half a cell, or the wall would touch the neighbours
constexpr float kVeilMargin = 80;

ObbBox2 CellsAround(Vec3 middle, Int2 size) {
  return {._center = {middle.x, middle.z},
          ._extent = {float(size.x - 1) / 2 + kWallHalf, float(size.y - 1) / 2 + kWallHalf}};
}

}  // namespace

FOVCenter& FOVCenter::Cover(const PlaceDrawing& drawing) {
  // The middles of the plan's cells are on whole metres, so the grid's edges must lie between those.
  const Int2 sum = drawing.low + drawing.high, span = drawing.high - drawing.low;
  Object& object =
      SceneGoods::CreateGO("FOVCenter", nullptr, {float(sum.x / 2) + 0.5f, 0, float(sum.y / 2) + 0.5f}, "Scene/PVP/");
  FOVCenter& controller = object.GetOrAdd<FOVCenter>();
  if (!controller.center) return controller;
  fov& fog = *controller.center;
  fog.SetEnabled(true);
  fog.InitScale({float(span.x) + kVeilMargin, float(span.y) + kVeilMargin});

  for (const PlaceArea& area : drawing.areas) {
    area.EachCell([&](Int2 cell, char sign) {
      if (sign == '#' || sign == '%') fog.Block(CellsAround(area.InWorld({float(cell.x), float(cell.y)}), {1, 1}));
    });
  }
  for (const PlacePiece& piece : drawing.pieces)
    if (drawing.legend[piece.sign].role == PlanSign::Role::Scenery && piece.size.x * piece.size.y >= kSmallestScreen)
      fog.Block(CellsAround(piece.Middle(), piece.size));
  return controller;
}

void FOVCenter::OnCreated() {
  HOOK_OVER(&FOVCenter::OnCreated, Component::OnCreated, this);
  center = Owner().GetBelow<fov>(Inactive::Include);
  if (Camera* camera = Camera::Main()) camera->cullingMask &= ~Layers::Mask({kUnseenLayer});
}

void FOVCenter::OnStep() {
  HOOK_OVER(&FOVCenter::OnStep, Component::OnStep, this);
  const ViewService* viewService = ViewService::Current();
  if (!center || !viewService) return;
  for (const Ref<ViewPlayer>& player : viewService->allPlayers) {
    if (!player || player == viewService->mainPlayer) continue;
    const bool forced = std::ranges::find(forceViews, player) != forceViews.end();
    player->SetHideState(forced || !center->isInVisionMask(player->position()) ? FovHideState::Show
                                                                               : FovHideState::Hide);
  }
}

void FOVCenter::ForceView(ViewPlayer* player, float time) {
  HOOK(&FOVCenter::ForceView, this, player, time);
  const Ref<ViewPlayer> view = player;
  auto entry = std::ranges::find_if(dict, [&](const auto& each) { return each.first == view; });
  if (entry == dict.end()) {
    entry = dict.emplace(entry, view, std::make_unique<Timer>());
    entry->second->OnEnd.Add({this, [this, view] { std::erase(forceViews, view); }});
  }
  if (std::ranges::find(forceViews, view) == forceViews.end()) forceViews.push_back(view);
  entry->second->Reset(time);
  entry->second->Start();
}

Dictionary<ViewPlayer*, Timer*> FOVCenter::Dict() const {
  HOOK_AS("FOVCenter.get_dict", &FOVCenter::Dict, this);
  Dictionary<ViewPlayer*, Timer*> timers;
  for (const auto& [player, timer] : dict)
    if (player) timers.Add(player.Get(), timer.get());
  return timers;
}

TYPES(FOVCenter);

}  // namespace game
