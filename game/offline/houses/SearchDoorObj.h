// SearchDoorObj is the door of a house. While the player searches the house on its map, no NPC can reach the hero.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/offline/Names.h"

namespace game::offline {

// HouseData says which house is behind a door.
class HouseData : public Hookable {
 public:
  int _houseID = 0, _mapID = 0, _dataID = 0;
  FIELDS(HouseData, _houseID, _mapID, _dataID)

  HouseData() = default;
  HouseData(int houseId, int mapId, int dataId) : _houseID(houseId), _mapID(mapId), _dataID(dataId) {}

  int HouseID() const;
  int MapID() const;
  int DataID() const;
};

class SearchDoorObj : public Component, public TriggerListener {
 public:
  Ref<HouseMapData> houseData;
  Ref<Object> enterPos, exitPos;  // the door's own place if there is none
  int roomNameID = 0, mapNameID = 0, dataID = 0;
  Ref<PlayerOffLineView> player;
  bool inTheRoomState = false;
  FIELDS(SearchDoorObj, houseData, enterPos, exitPos, roomNameID, mapNameID, dataID, player, inTheRoomState)

  void Initial();
  void SetEnterRoom();
  void SetExitRoom();
  void ForceSetUnitPos(Vec3 position);
  void SetUnitPos(Vec3 position);  // uses the nearest place that can be walked on
  void SetOpenDoor();

  void OnStarted() override { Initial(); }
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
};

// PVESearchDoorRandomCtrller keeps a random choice of the doors below its object, and removes the others.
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
