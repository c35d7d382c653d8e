// Components that testers put into a scene to try one thing. The scenes named …Test in content/Scenes use them.
#pragma once

#include "engine/physics/Body.h"
#include "engine/ui/Widgets.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/WindowID.h"
#include "game/offline/scene/OffLineSceneChoose.h"

namespace game {

class PlayerEntity;

// SimpleMove lets the movement keys push a body.
class SimpleMove : public Component {
 public:
  Ref<Body> rd;
  float speed = 0;
  FIELDS(SimpleMove, rd, speed)

  void OnFrame() override;
};

// SceneEditCam is a camera that follows an object at the distance that it had at first.
class SceneEditCam : public Component {
 public:
  Vec3 offset;
  Ref<Object> player;
  FIELDS(SceneEditCam, offset, player)

  void Init(Object* palyer);

  void OnStarted() override;
  void OnFrame() override;
};

// PanelTest shows a building's record in the fusing window when J is pressed.
class PanelTest : public Component {
 public:
  std::shared_ptr<BuildingNet> net;
  FIELDS(PanelTest, net)

  void OnStarted() override;
  void OnFrame() override;
};

// GenerateFinishShowUITest shows a template on the main canvas for three seconds.
class GenerateFinishShowUITest : public Component {
 public:
  std::string beginPath = "TemporaryUI/ShowMonsterGenerateStartInfo";
  std::string endPath = "TemporaryUI/ShowMonsterGenerateEndInfo";
  Ref<Object> mainCanvas;
  FIELDS(GenerateFinishShowUITest, beginPath, endPath, mainCanvas)

  void LoadShowUI(const std::string& path, float time);

  void OnStarted() override;
};

// LockstepTest hurts the local player of a battle when keypad 1 is pressed.
class LockstepTest : public Component {
 public:
  Ref<PlayerEntity> mainPlayer;
  FIELDS(LockstepTest)

  void OnFrame() override;
};

// HideUI hides all windows when F1 is pressed, and shows them again.
class HideUI : public Component {
 public:
  bool test_0117 = false;
  FIELDS(HideUI, test_0117)

  void OnFrame() override;
};

// TestWindows brings the testers' windows into a scene that does not have them.
class TestWindows : public Component {
 public:
  std::vector<WindowID> readied, opened;
  FIELDS(TestWindows, readied, opened)

  void OnStarted() override;
};

class LuaTest : public Component {
 public:
  FIELDS(LuaTest)
};

struct OffLineTestUI {
  Ref<ui::Text> name{}, value1{}, value2{}, value3{}, value4{};
  FIELDS(OffLineTestUI, name, value1, value2, value3, value4)
};

// OffLineSceneTest draws the five stops of a drive, and lists their roads.
class OffLineSceneTest : public Component {
 public:
  offline::OffLineSceneChoose* choose = nullptr;
  std::vector<OffLineTestUI> list;
  FIELDS(OffLineSceneTest, list)

  void OnBtnClick();

  void OnStarted() override;
};

// OffLineMapTest writes the same to the log.
class OffLineMapTest : public Component {
 public:
  offline::OffLineSceneChoose* choose = nullptr;
  FIELDS(OffLineMapTest)

  void DoRandom();

  void OnStarted() override;
};

}  // namespace game
