// ViewService gives a battle all that is seen of it: the place, its things and its zone, and the figures of players and
// monsters.
//   world.services.AddService<IViewService, ViewService>();   // before the services start
#pragma once

#include "game/battle/lockstep/Edges.h"
#include "game/battle/views/ViewPlayer.h"

namespace game {

class ViewService : public IViewService {
 public:
  Ref<Object> _viewContainer;
  Ref<ViewPlayer> mainPlayer;
  std::vector<Ref<ViewPlayer>> allPlayers;  // in the order of the match's roles
  FIELDS(ViewService, _viewContainer, mainPlayer, allPlayers)

  // Current returns that of the current battle, or null if the battle is not shown.
  static ViewService* Current();
  static int RoomInView();  // the room of the local player; 0 outdoors

  void DoInit(const ServiceTable& table) override;
  void DoAwake(Services& services) override;
  void DoDestroy() override;

  // Instantiate looks for a name without a folder in Character/Role or Character/Monster. It returns null, and logs an
  // error, if the view cannot be made.
  View* Instantiate(const std::string& assetName, std::string_view className);
  template <std::derived_from<View> T>
  T* Instantiate(const std::string& assetName) {
    return dynamic_cast<T*>(Instantiate(assetName, T::kName));
  }

  IPlayerView* MakePlayerView(PlayerEntity& player) override;
  IView* MakeMonsterView(MonsterEntity& monster, const std::string& assetName) override;
  void SetMainPlayer(IPlayerView& player) override;
  void SetAllPlayers(const std::vector<PlayerEntity*>& entities) override;
  void StoneThrown(const std::shared_ptr<FlyItemWeapon>& stone) override;

 private:
  using ByName = View* (ViewService::*)(const std::string&, std::string_view);

  Object& AddPart(const std::string& name);

  Services* services_ = nullptr;
};

}  // namespace game
