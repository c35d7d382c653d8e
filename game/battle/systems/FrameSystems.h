// The systems around the two passes: those before them, which hand a frame's commands to the players, and those after,
// which compare the prediction with the truth.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

// Runs for the frame entities that have gained one component.
template <class Trigger>
class FrameSystem : public ReactiveSystem<FrameEntity> {
 public:
  explicit FrameSystem(Contexts& contexts) : ReactiveSystem(contexts.frame, FrameEntity::kIndex<Trigger>) {}
  bool Filter(FrameEntity& frame) override { return frame.Has<Trigger>(); }
};

class FrameOperateSystem : public FrameSystem<OperateCmdsComponent> {
 public:
  using FrameSystem::FrameSystem;
  void Execute(const Batch& frames) override;
};

// Also steps all that moves once in every true frame: things, clocks, robots, noise, buffs, stones.
class FrameSyncSystem : public FrameSystem<SyncCmdsComponent> {
 public:
  using FrameSystem::FrameSystem;
  void Execute(const Batch& frames) override;
};

class FrameDestroySystem : public FrameSystem<DestroyComponent> {
 public:
  using FrameSystem::FrameSystem;
  void Execute(const Batch& frames) override;
};

void RecordPose(Turn& turn);
void ContrastPrediction(Turn& turn);
NAMED_SYSTEM(LagRecordSystem, StepSystem<RecordPose>, Pass::Truth);
NAMED_SYSTEM(LagContrastSystem, StepSystem<ContrastPrediction>, Pass::Truth);

}  // namespace game
