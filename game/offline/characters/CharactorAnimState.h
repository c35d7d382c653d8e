// AbStractCharactorState sets the animator's trigger for what a character should show, again and again until the
// animator has reached a state with the right tag.
#pragma once

#include "engine/animation/Animator.h"
#include "game/offline/Names.h"
#include "game/offline/characters/CharactorEnums.h"

namespace game::offline {

struct CharactorStateInfo {
  CharactorState state{};
  std::string animTrigger{}, animTag{};
  FIELDS(CharactorStateInfo, state, animTrigger, animTag)
};

class AbStractCharactorState : public Hookable {
 public:
  static constexpr int kEveryFrame = 2;  // with any other check id a character is checked in one frame of three

  Ref<OffLineCharactorView> currView;
  AnimatorStateInfo currAnimInfo;
  int defaultCheckId = 0;
  CharactorStateInfo stateInfo;
  Dictionary<CharactorState, std::string> animTriggerDic, animTagDic;
  bool enter = false;  // the animator gets one step to react
  FIELDS(AbStractCharactorState, currView, currAnimInfo, defaultCheckId, stateInfo, animTriggerDic, animTagDic, enter)

  AbStractCharactorState(OffLineCharactorView* view, int checkId);
  virtual ~AbStractCharactorState() = default;

  bool ChangeState(CharactorState target);  // false if it is shown already, or has no trigger
  void OnUpdate();                          // every physics step
  bool FrameCheck();                        // true when nothing needs correcting
  bool _FrameCheck() const;
};

struct PlayerAnimState : AbStractCharactorState {
  FIELDS(PlayerAnimState)
  explicit PlayerAnimState(OffLineCharactorView* view);
};

struct NPCAnimState : AbStractCharactorState {
  FIELDS(NPCAnimState)
  explicit NPCAnimState(OffLineCharactorView* view);
};

}  // namespace game::offline
