// The five stops of a car trip, drawn when it starts. Few have been where the way is long, so the longer the road that
// the player takes to a stop, the more of its boxes are left.
#pragma once

#include "game/Common.h"

namespace game::offline {

struct OffLineSceneData {
  int id = 0;
  std::string sceneName{};
  std::vector<int> disList{};  // four roads lead there
  int maxDis = 0, minDis = 0, configMin = 0, configMax = 0;
  float real = 0;  // the share of its boxes that the stop keeps: by the last of the roads, until one is taken
  FIELDS(OffLineSceneData, id, sceneName, disList, maxDis, minDis, configMin, configMax, real)

  OffLineSceneData() = default;
  // The stop lies `depth` kilometres further off than its table row says.
  OffLineSceneData(int sceneId, std::string name, int min, int max, int depth);

  float RealAt(int kilometres) const;
  int BoxesLeft(int kilometres) const;  // of those that its plan has, with its prizes
};

int BoxesToRemove(float real, int count);

class OffLineSceneChoose : public Hookable {
 public:
  std::vector<OffLineSceneData> sceneDataList;  // shorter if the table has too few for some stop
  FIELDS(OffLineSceneChoose, sceneDataList)

  static OffLineSceneChoose& singleton();
  void InitOffLineGame();
  void TakeRoad(int stage, int kilometres);
};

// Thins out the boxes below its object when the scene starts.
class OffLineBoxChoose : public Component {
 public:
  int currSceneBoxCount = 0;
  FIELDS(OffLineBoxChoose, currSceneBoxCount)

  void OnStarted() override;
};

}  // namespace game::offline
