// Between the transport and the simulation. Received frames become frames with at most one command for each player,
// numbered without gaps; the launcher takes them one by one.
#pragma once

#include <deque>

#include "game/battle/lockstep/OutputFrame.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/world/Services.h"

namespace game {

// They carry over from one match to the next.
struct FrameBuffers {
  int SMOOTH_BUFFER = 1;  // received frames that wait to be merged; the same on all clients of a match
  int PURSUE_BUFFER = 3;  // twice as many frames behind, a client hurries
  FIELDS(FrameBuffers, SMOOTH_BUFFER, PURSUE_BUFFER)

  static FrameBuffers& Current() { return PerWorld<FrameBuffers>(); }
};

class FrameService : public ServiceHolder {
 public:
  // From the transport. Commands of actors who are no humans of the match are dropped, and sticks clamped.
  void OfferOutput(game::OutputFrame frame);
  std::optional<game::OutputFrame> CaptureOutput();

  // Each makes the entity that wakes a pass.
  void OutputFrame(game::OutputFrame frame);
  void InputFrame(const InputCmd& cmd);

  void SyncFrame();   // the things' and the stage's step, at the start of every true frame
  void AsyncFrame();  // for scripts: at the start of every predicted tick

  int TargetFrame() const { return frameNumber; }
  int PursueFrame() const { return frameNumber - CurrentFrame; }
  bool NeedOutput() const;

  int frameNumber = 0;                 // of the last merged frame
  int CurrentFrame = 0;                // of the last reconciled one
  int selfFrame = 0;                   // of the one that the systems are at
  int SmoothFrame = 0;                 // how far the own numbers are ahead of the relay's
  int ServerTick = 0, ClientTick = 0;  // the highest own command that was received, and reconciled
  TimeDelay timeDelay;                 // between the two
  FIELDS(FrameService, frameNumber, CurrentFrame, selfFrame, SmoothFrame, ServerTick, ClientTick, timeDelay)

 private:
  void MergeOneFrame();

  std::deque<game::OutputFrame> outputBuffer;  // received, the oldest first
  std::deque<game::OutputFrame> frameQueue;
};

}  // namespace game
