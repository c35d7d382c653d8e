// The door of a house. Behind it the hero stands out of reach while the player searches the house on its map.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/offline/Names.h"

namespace game::offline {

class SearchDoorObj : public Component, public TriggerListener {
 public:
  Ref<HouseMapData> houseData;
  Ref<Object> enterPos, exitPos;  // the door itself if none
  int roomNameID = 0, mapNameID = 0, dataID = 0;
  Ref<PlayerOffLineView> player;
  bool inTheRoomState = false;
  FIELDS(SearchDoorObj, houseData, enterPos, exitPos, roomNameID, mapNameID, dataID, player, inTheRoomState)

  void Initial();
  void SetEnterRoom();
  void SetExitRoom();
  void ForceSetUnitPos(Vec3 position);
  void SetUnitPos(Vec3 position);  // the nearest place where one can walk
  void SetOpenDoor();

  void OnStarted() override { Initial(); }
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
};

// Leaves only some of the doors below its object, by chance.
class PVESearchDoorRandomCtrller : public Component {
 public:
  int randomNum = 2;
  std::vector<Ref<Object>> allDoors;
  FIELDS(PVESearchDoorRandomCtrller, randomNum, allDoors)

  void InitialGetAllDoorObj();
  void SetShowItem();
  void SwapArrayItem(std::vector<Ref<Object>>& array, int first, int second);

  void OnStarted() override;
};

}  // namespace game::offline
