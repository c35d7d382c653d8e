// StoryTestScene has the avatar, the heroes and the sun without a server, to try the motel's windows by hand.
//   B warehouse   C hero   R both anew   F day or night   H the first hero stops working
#pragma once

#include "game/Common.h"
#include "game/core/GameSceneID.h"
#include "game/framework/MsgProcess.h"

namespace game {

// StoryTestSceneView counts the steps of a quest, and shows and hides objects at some of them.
class StoryTestSceneView : public MsgProcess {
 public:
  int questId = -1;
  FIELDS(StoryTestSceneView, questId)

  void OnCreated() override;

 private:
  void Start();
  void Do();
};

class StoryTestSceneCtrl : public Hookable {
 public:
  Ref<MsgProcess> gameBase;
  FIELDS(StoryTestSceneCtrl, gameBase)

  explicit StoryTestSceneCtrl(MsgProcess* base) : gameBase(base) {}
  void Do(int questId);  // for scripts
};

class StoryTestScene : public MsgProcess {
 public:
  bool show = false, show_hero = false, show_c = true;
  FIELDS(StoryTestScene, show, show_hero, show_c)

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  void CheckGameAssetFinish() {}
};

}  // namespace game
