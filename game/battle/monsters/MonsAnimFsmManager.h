// MonsAnimFsmManager says what a monster is doing with its body. Attack, Hurt and Dead give way only to a forced
// change. The figure's animator follows this machine, never the other way round.
#pragma once

#include "game/battle/monsters/AnimClipsTime.h"

namespace game {

class Monster;

enum class MonsterAnimParameters { CurrState, ToIdle, ToMove, ToAttack, ToHurt, ToDead, ToInit, ToWalk, ToRun, ToEat };
ENUM(MonsterAnimParameters, CurrState, ToIdle, ToMove, ToAttack, ToHurt, ToDead, ToInit, ToWalk, ToRun, ToEat)

struct MonsAnimFsm {
  MonsterState state{};
  MonsterAnimParameters parameter{};
  bool locks = false;
  bool canEnter = true;
  FIELDS(MonsAnimFsm, state, parameter, locks, canEnter)
};

class MonsAnimFsmManager : public Hookable {
 public:
  std::vector<MonsAnimFsm> fsms;  // the states that this kind of monster has
  MonsterState currentState = MonsterState::None;
  FIELDS(MonsAnimFsmManager, fsms, currentState)

  explicit MonsAnimFsmManager(Monster& monster);

  // ChangeAnimState ends the monster's pending blow or flinch, if the change takes place.
  void ChangeAnimState(MonsterState state, float animSpeed = 1, bool forceEnter = false);
  bool HasAnimState(MonsterState state) const;
  MonsAnimFsm* GetAnimState(MonsterState state);
  int GetFsmsCount() const;

  void AnimOnEnter();
  void AnimOnLeave();
  void OnUpdate();  // for scripts

 private:
  void Switch(MonsAnimFsm& from, MonsAnimFsm& to);

  Monster& monster_;
};

}  // namespace game
