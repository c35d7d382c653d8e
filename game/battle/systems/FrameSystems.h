// The systems around the two passes. FrameOperateSystem and FrameSyncSystem hand a frame's commands to the players
// before them; LagRecordSystem and LagContrastSystem compare the prediction with the truth after them.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

// FrameSystem runs for the frame entities that have gained the component `Trigger`.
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

// FrameSyncSystem also steps all that moves once in every true frame: things, clocks, robots, noise, buffs and stones.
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
