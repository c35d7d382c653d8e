// The five stops of a car trip, drawn when it starts. The further off a stop lies, the more of its boxes it keeps.
#pragma once

#include "game/Common.h"

namespace game::offline {

struct OffLineSceneData {
  int id = 0;
  std::string sceneName{};
  std::vector<int> disList{};  // four roads lead there
  int maxDis = 0, minDis = 0, configMin = 0, configMax = 0;
  float real = 0;  // the share of its boxes that the stop keeps: the longer the last of the roads, the more
  FIELDS(OffLineSceneData, id, sceneName, disList, maxDis, minDis, configMin, configMax, real)

  OffLineSceneData() = default;
  // The stop lies `depth` kilometres further off than its table row says.
  OffLineSceneData(int sceneId, std::string name, int min, int max, int depth);
};

class OffLineSceneChoose : public Hookable {
 public:
  std::vector<OffLineSceneData> sceneDataList;  // shorter if the table has too few for some stop
  FIELDS(OffLineSceneChoose, sceneDataList)

  static OffLineSceneChoose& singleton();
  void InitOffLineGame();
};

// Thins out the boxes below its object when the scene starts.
class OffLineBoxChoose : public Component {
 public:
  int currSceneBoxCount = 0;
  FIELDS(OffLineBoxChoose, currSceneBoxCount)

  void OnStarted() override;
};

}  // namespace game::offline
