// HouseMapData is the map of one house, which HouseMapPanel shows. Its children are "Points" to walk on,
// "StartPosition", and "@Buttons" with a button and a HouseMapUnit for each container. A house keeps its loot between
// visits.
#pragma once

#include "game/offline/houses/LootHolder.h"

namespace game::offline {

class HouseMapWayPointButtons;

class HouseMapData : public Component {
 public:
  static constexpr const char* _Key_StartPositionName = "StartPosition";
  static constexpr const char* _Key_AstarPoints = "Points";

  int titleID = 0;  // a row of the room titles
  Ref<HouseMapWayPointButtons> buttons;
  Ref<Object> startPosition, points;
  Ref<HouseMapAStarPlayer> playerIcon;  // null until the map is first shown
  FIELDS(HouseMapData, titleID, buttons, startPosition, points, playerIcon)

  bool IsSearchedAndEmpty() const;

  void InitData();
  void SetPlayer(HouseMapAStarPlayer* icon);
  void CreatMap();  // adds those of the three children that are missing
  void Reset();
  void Back();

  void OnCreated() override;
};

class HouseMapUnit : public Component, public LootHolder {
 public:
  int offLineId = 0;
  Ref<HouseMapWayButton> button;
  float collectTime = 0, cacheTime = 0;
  bool isCollect = false;
  FIELDS(HouseMapUnit, offLineId, isDesWhenEmpty, searchSpeed, isEmpty, stopDis, thingName, searchType, itemDic, fix,
         button, collectTime, cacheTime, isCollect)

  void Init();
  void SetButton(HouseMapWayButton* own);
  void StartCollect();  // the search stops if the icon walks away
  void ShowView();

  void PostRows() override;
  void OnCollectableDestroy() override;
  void OnLate() override;
  void OnDisabled() override { isCollect = false; }
};

// HouseMapMultLangueID writes a room's name into the text on the same object.
class HouseMapMultLangueID : public Component {
 public:
  int languageID = 0;
  FIELDS(HouseMapMultLangueID, languageID)

  void OnStarted() override;
};

}  // namespace game::offline
