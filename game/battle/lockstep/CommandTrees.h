// Behaviour trees as the lockstep sees them: each plays one player by writing ordinary commands. A robot's tree runs in
// the truth pass of every client; the local player's own runs in the prediction, and its commands are sent.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

class ICommandTree : public Hookable {
 public:
  virtual ~ICommandTree() = default;

  // Thinks once, and leaves what it wants in `Cmd`. The time is that of the tick.
  virtual void Tick(FP time) = 0;
  virtual void SetEnabled(bool on) { enabled = on; }
  // Another player has hit its own: it now hates them, and gets the event "IsDamaged".
  virtual void OnDamaged(PlayerEntity& /*attacker*/) {}

  Ref<PlayerEntity> entity;
  InputCmd Cmd;
  bool enabled = false;
  FIELDS(ICommandTree, entity, Cmd, enabled)
};

// Whoever makes trees says PROVIDES. Without one, robots stand still.
class ITreeMaker {
 public:
  virtual ~ITreeMaker() = default;
  // The local player gets the way to an exit, which sleeps until it is enabled; anybody else a robot's mind. The caller
  // fills in `entity` and the command's actor.
  virtual std::shared_ptr<ICommandTree> MakeTree(PlayerEntity& player) = 0;
};

class TreeController : public Hookable {
 public:
  explicit TreeController(bool predicted) : operate(predicted) {}

  void AddBehavior(std::shared_ptr<ICommandTree> tree);
  // Ticks the enabled trees in the order in which they came, and adds their commands, from the last tree to the first.
  // The local player's replaces the one that is there. The tree of a dead player gives its last command and goes.
  void Think(FP time, std::vector<InputCmd>& cmds);

  bool operate;
  bool enabled = true;
  std::vector<std::shared_ptr<ICommandTree>> trees;
  FIELDS(TreeController, operate, enabled, trees)
};

}  // namespace game
