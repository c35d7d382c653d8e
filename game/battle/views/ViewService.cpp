#include "game/battle/views/ViewService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/views/PlaceView.h"
#include "game/battle/views/Res.h"
#include "game/battle/views/StoneView.h"
#include "game/battle/views/ViewMonster.h"
#include "game/battle/views/ZoneView.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/Resources.h"

namespace game {

ViewService* ViewService::Current() {
  const BattleWorld* world = BattleWorld::CurrentIfAny();
  return world ? dynamic_cast<ViewService*>(world->services.GetService<IViewService>()) : nullptr;
}

int ViewService::RoomInView() {
  const ViewService* views = Current();
  return views && views->mainPlayer && views->mainPlayer->selfEntity ? views->mainPlayer->selfEntity->truth().roomId
                                                                     : 0;
}

void ViewService::DoInit(const ServiceTable& table) {
  HOOK(&ViewService::DoInit, this, table);
  _viewContainer = table.viewTans;
  mainPlayer = nullptr;
  allPlayers.clear();
}

void ViewService::DoAwake(Services& services) {
  HOOK(&ViewService::DoAwake, this, services);
  services_ = &services;
  BattleWorld& world = BattleWorld::Current();
  AddPart("Place").Add<PlaceView>().Show(world.place->drawing);
  world.goods->root = &AddPart("MapGoods");
  if (SafeZone* zone = CurrentZone()) {
    const bool isLine = dynamic_cast<WorldLogicZPharosService*>(zone);
    Object& shown = SceneGoods::CreateGO(isLine ? "PharosZ" : "PharosCircle", _viewContainer.Get(), {}, "Scene/PVP/");
    shown.GetOrAdd<ZoneView>().zone = zone;
  }
}

void ViewService::DoDestroy() {
  HOOK(&ViewService::DoDestroy, this);
  mainPlayer = nullptr;
  allPlayers.clear();
}

Object& ViewService::AddPart(const std::string& name) {
  return _viewContainer ? _viewContainer->AddChild(name) : Object::Create(name);
}

View* ViewService::Instantiate(const std::string& assetName, std::string_view className) {
  HOOK(ByName(&ViewService::Instantiate), this, assetName, className);
  const char* folder = className == ViewMonster::kName ? "Character/Monster/" : "Character/Role/";
  Object* copy = Resources::LoadGO(assetName.find('/') == std::string::npos ? folder + assetName : assetName);
  View* view = nullptr;
  const bool made = copy && Guarded(assetName, [&] {
                      copy->SetParent(_viewContainer.Get(), Keep::Local);
                      view = dynamic_cast<View*>(copy->Add(className));
                      if (view) view->Init(*services_);
                    });
  if (made && view) return view;
  Log::Info("Cannot instantiate {}", assetName);
  DestroyNow(copy);
  return nullptr;
}

IPlayerView* ViewService::MakePlayerView(PlayerEntity& player) {
  return Instantiate<ViewPlayer>(Res::GetRoleModel(player.role().RoleId));
}

IView* ViewService::MakeMonsterView(MonsterEntity&, const std::string& assetName) {
  return Instantiate<ViewMonster>(assetName);
}

void ViewService::SetMainPlayer(IPlayerView& player) {
  HOOK_OVER(&ViewService::SetMainPlayer, IViewService::SetMainPlayer, this, player);
  mainPlayer = dynamic_cast<ViewPlayer*>(&player);
  BattleWorld::Current().stage->FovTarget(player.Figure());
}

void ViewService::SetAllPlayers(const std::vector<PlayerEntity*>& entities) {
  HOOK_OVER(&ViewService::SetAllPlayers, IViewService::SetAllPlayers, this, entities);
  allPlayers.clear();
  for (PlayerEntity* entity : entities) allPlayers.push_back(dynamic_cast<ViewPlayer*>(&entity->view()));
}

void ViewService::StoneThrown(const std::shared_ptr<FlyItemWeapon>& stone) {
  SceneGoods::CreateGO("Stone", _viewContainer.Get(), {}, "Scene/PVP/").GetOrAdd<StoneView>().Follow(stone);
}

TYPES(ViewService);
LIVE_FIELDS(ViewService, services_);

}  // namespace game
