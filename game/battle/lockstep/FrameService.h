// FrameService stands between the transport and the simulation. It turns received frames into merged frames, which have
// at most one command for each player and are numbered without gaps; LockstepLauncher takes them one by one.
#pragma once

#include <deque>

#include "game/battle/lockstep/OutputFrame.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/world/Services.h"

namespace game {

// FrameBuffers carries over from one match to the next.
struct FrameBuffers {
  int SMOOTH_BUFFER = 1;  // received frames that wait to be merged; the same on all clients of a match
  int PURSUE_BUFFER = 3;  // a client that is more than twice as many frames behind catches up at once
  FIELDS(FrameBuffers, SMOOTH_BUFFER, PURSUE_BUFFER)

  static FrameBuffers& Current() { return PerWorld<FrameBuffers>(); }
};

class FrameService : public ServiceHolder {
 public:
  // OfferOutput takes a frame from the transport. It drops commands whose actor is no human of the match, and clamps
  // the sticks.
  void OfferOutput(game::OutputFrame frame);
  std::optional<game::OutputFrame> CaptureOutput();

  // OutputFrame makes the entity that wakes the truth pass, InputFrame the one that wakes the prediction.
  void OutputFrame(game::OutputFrame frame);
  void InputFrame(const InputCmd& cmd);

  void DoStart() override;
  void DoDestroy() override { SyncAction.Clear(); }

  void SyncFrame();   // raises SyncAction, at the start of every true frame
  void AsyncFrame();  // for scripts: at the start of every predicted tick

  int TargetFrame() const { return frameNumber; }
  int PursueFrame() const { return frameNumber - CurrentFrame; }
  bool NeedOutput() const;

  int frameNumber = 0;                 // the number of the last merged frame
  int CurrentFrame = 0;                // the number of the last reconciled frame
  int selfFrame = 0;                   // the number of the frame that the systems are working on
  int SmoothFrame = 0;                 // how far the merged numbers are ahead of the relay's
  int ServerTick = 0, ClientTick = 0;  // the highest index of an own command that was received, and reconciled
  TimeDelay timeDelay;                 // from receiving an own command to reconciling it
  Signal<> SyncAction;                 // steps the things and the stage, and what scripts add
  FIELDS(FrameService, frameNumber, CurrentFrame, selfFrame, SmoothFrame, ServerTick, ClientTick, timeDelay)

 private:
  void MergeOneFrame();

  std::deque<game::OutputFrame> outputBuffer;  // received frames, the oldest first
  std::deque<game::OutputFrame> frameQueue;
};

}  // namespace game
