// HouseMapWayButton is a container on a house's map. A click on it leads the hero's icon there; a click while the icon
// touches it starts the search. If the player has chosen the container by a key, the search starts when the icon
// arrives.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/offline/Names.h"

namespace game::offline {

class HouseMapWayPointButtons;

enum class HouseWayPoinyButtonState { None, Select, Collect };
ENUM(HouseWayPoinyButtonState, None, Select, Collect)

class HouseMapWayButton : public Component, public TriggerListener {
 public:
  HouseWayPoinyButtonState buttonState{};
  Ref<HouseMapWayPointButtons> parent;
  Ref<HouseMapUnit> unit;
  Ref<Object> selectImage, collectImage;  // the children "SelectBtn" and "CollectBtn"
  FIELDS(HouseMapWayButton, buttonState, parent, unit, selectImage, collectImage)

  void InitData();
  void SetButtonState(HouseWayPoinyButtonState state);
  void SetParent(HouseMapWayPointButtons* holder);
  void OnClickCallBack();
  void SetSearched() { isSearched_ = true; }
  void ShowAsEmpty();
  // IsToBeSearched and HoldsSomething also answer from outside the house, while its map is hidden.
  bool IsToBeSearched() const { return !isSearched_ && Owner().IsActiveSelf(); }
  bool HoldsSomething() const;
  void InviteAgain();  // marks that the player has left something in it
  Ref<Object> ShownButton() const {
    return buttonState == HouseWayPoinyButtonState::Collect ? collectImage : selectImage;
  }

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
  void OnFrame() override;

 private:
  Object* WireChild(const char* name);

  bool isSearched_ = false;
  bool opensOnArrival_ = false;
};

struct HouseMapWayPointButtonData {
  std::string nameText{};
  int offLineID = 0;
  FIELDS(HouseMapWayPointButtonData, nameText, offLineID)
};

struct HouseMapWayPointButtonDataDic {
  int id = 0;
  std::vector<HouseMapWayPointButtonData> data{};
  FIELDS(HouseMapWayPointButtonDataDic, id, data)
};

// HouseMapWayPointButtons makes a button of each of its children.
class HouseMapWayPointButtons : public Component {
 public:
  int startID = 1001;
  std::vector<HouseMapWayPointButtonDataDic> houseDataList;
  Dictionary<int, std::vector<HouseMapWayPointButtonData>> houseDataDic;
  std::vector<Ref<HouseMapWayButton>> wayButtons;
  Ref<HouseMapData> mapData;
  FIELDS(HouseMapWayPointButtons, startID, houseDataList, houseDataDic, wayButtons, mapData)

  void InitWhichHouse();
  void ShowMap();
  void ButtonClick();
  HouseMapAStarPlayer* GetPlayerIcon();
  void SetMapData(HouseMapData* map);

  // For drawing a new map; the game does not call these.
  HouseMapWayButton* AddButton();
  void RemoveButton();
  void AddHouse();
  void RemoveHouse();
  void DeletAllData();
  void UpdateHouse();

  void OnCreated() override;
  void OnEnabled() override { ShowMap(); }
};

}  // namespace game::offline
