// OffLineSceneChoose has the five stops of a drive, drawn when it starts. The longer the road that the player takes to
// a stop, the more of its boxes are left, because remote places have been looted less.
#pragma once

#include "game/Common.h"

namespace game::offline {

struct OffLineSceneData {
  int id = 0;
  std::string sceneName{};
  std::vector<int> disList{};  // kilometres of the four roads to the stop
  int maxDis = 0, minDis = 0, configMin = 0, configMax = 0;
  float real = 0;  // share of the boxes that are left: by the last road, until one is taken
  FIELDS(OffLineSceneData, id, sceneName, disList, maxDis, minDis, configMin, configMax, real)

  OffLineSceneData() = default;
  // The stop lies `depth` kilometres further away than its row of the table says.
  OffLineSceneData(int sceneId, std::string name, int min, int max, int depth);

  float RealAt(int kilometres) const;
  int BoxesLeft(int kilometres) const;  // of all boxes of its plan, prizes included
};

int BoxesToRemove(float real, int count);

class OffLineSceneChoose : public Hookable {
 public:
  std::vector<OffLineSceneData> sceneDataList;  // shorter if the table has too few stops
  FIELDS(OffLineSceneChoose, sceneDataList)

  static OffLineSceneChoose& singleton();
  void InitOffLineGame();
  void TakeRoad(int stage, int kilometres);
};

// OffLineBoxChoose removes some of the boxes below its object when the scene starts.
class OffLineBoxChoose : public Component {
 public:
  int currSceneBoxCount = 0;
  FIELDS(OffLineBoxChoose, currSceneBoxCount)

  void OnStarted() override;
};

}  // namespace game::offline
