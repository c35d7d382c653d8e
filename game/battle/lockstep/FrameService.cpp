/*
 * Turns the frames that come from the network into a stream of frames with numbers of its own.
 * OfferOutput filters and stores a received frame, and MergeOneFrame draws from that store into
 * frameQueue, where CaptureOutput takes the oldest. OutputFrame then makes an entity of such a
 * frame, as InputFrame does of a local command. ServerTick and ClientTick follow the local
 * player's commands through the merge and the output.
 */
#include "game/battle/lockstep/FrameService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

bool IsLocalTick(const InputCmd& cmd) {
  return cmd.actorNr == Service<IInputService>().actorNr && cmd.IsOwnTick();
}

bool HasCommandOf(const OutputFrame& frame, int actorNr) {
  return std::any_of(frame.inputs.begin(), frame.inputs.end(),
                     [&](const InputCmd& cmd) { return cmd.actorNr == actorNr; });
}

// MoveFirstCommands moves all system inputs from `received` to `merged`, and the first command of each actor who has
// none in `merged`.
void MoveFirstCommands(OutputFrame& received, OutputFrame& merged) {
  std::vector<InputCmd> later;
  for (const InputCmd& cmd : received.inputs)
    (HasCommandOf(merged, cmd.actorNr) ? later : merged.inputs).push_back(cmd);
  received.inputs = std::move(later);
  for (auto& info : std::exchange(received.systemInputs, {})) merged.AddSystemInput(std::move(info));
}

}  // namespace

void FrameService::OfferOutput(game::OutputFrame frame) {
  HOOK(&FrameService::OfferOutput, this, frame);
  const std::vector<int>& humans = Service<IInputService>().ActorNrs_Manual;
  // Commands are accepted from the network for humans alone; the robots' trees make theirs on
  // every client.
  std::erase_if(frame.inputs, [&](const InputCmd& cmd) {
    return std::find(humans.begin(), humans.end(), cmd.actorNr) == humans.end();
  });
  std::erase(frame.systemInputs, nullptr);
  for (InputCmd& cmd : frame.inputs) {
    cmd.ClampSticks();
    if (IsLocalTick(cmd)) timeDelay.StartTime(cmd.inputIndex);
  }
  outputBuffer.push_back(std::move(frame));
  while (!NeedOutput()) MergeOneFrame();
}

// True while the buffer may wait for more. With a SMOOTH_BUFFER of 3, two received frames wait,
// and the third starts merging until fewer than three are left.
bool FrameService::NeedOutput() const {
  HOOK(&FrameService::NeedOutput, this);
  return int(outputBuffer.size()) < std::max(FrameBuffers::Current().SMOOTH_BUFFER, 1);
}

// Takes at most one command per actor from across the whole buffer. If the first frame holds
// commands of actors 1 and 2, and the second another of actor 1, the merged frame gets both from
// the first, and the second keeps its own for the next merge. A merge that finds nothing uses up
// no frame number.
void FrameService::MergeOneFrame() {
  game::OutputFrame merged{.frameNum = frameNumber + 1};
  for (game::OutputFrame& received : outputBuffer) {
    MoveFirstCommands(received, merged);
    if (received.IsEmpty()) SmoothFrame = int(int64_t(merged.frameNum) - received.frameNum);
  }
  std::erase_if(outputBuffer, [](const game::OutputFrame& received) { return received.IsEmpty(); });
  if (merged.IsEmpty()) return;

  for (const InputCmd& cmd : merged.inputs)
    if (IsLocalTick(cmd)) ServerTick = std::max(ServerTick, cmd.inputIndex);
  ++frameNumber;
  frameQueue.push_back(std::move(merged));
}

std::optional<OutputFrame> FrameService::CaptureOutput() {
  HOOK(&FrameService::CaptureOutput, this);
  if (frameQueue.empty()) return std::nullopt;
  game::OutputFrame next = std::move(frameQueue.front());
  frameQueue.pop_front();
  return next;
}

void FrameService::OutputFrame(game::OutputFrame frame) {
  HOOK(&FrameService::OutputFrame, this, frame);
  CurrentFrame = frame.frameNum;
  for (const InputCmd& cmd : frame.inputs) {
    if (!IsLocalTick(cmd)) continue;
    ClientTick = std::max(ClientTick, cmd.inputIndex);
    timeDelay.EndTime(cmd.inputIndex);
  }
  FrameEntity& entity = Contexts::sharedInstance().frame.CreateEntity();
  entity.Add(NumberComponent{frame.frameNum});
  entity.Add(SyncCmdsComponent{std::move(frame.inputs), std::move(frame.systemInputs)});
}

void FrameService::InputFrame(const InputCmd& cmd) {
  HOOK(&FrameService::InputFrame, this, cmd);
  FrameEntity& entity = Contexts::sharedInstance().frame.CreateEntity();
  // The negative sign keeps local commands apart from the frames of OutputFrame: command 7 gives
  // -7, frame 7 gives 7.
  entity.Add(NumberComponent{-cmd.inputIndex});
  entity.Add(OperateCmdsComponent{{cmd}});
}

void FrameService::DoStart() {
  // Clearing first keeps a second start from adding the handlers twice.
  SyncAction.Clear();
  SyncAction.Add({this, [] { BattleWorld::Current().goods->SyncFrame(); }});
  SyncAction.Add({this, [] { BattleWorld::Current().stage->SyncFrame(); }});
}

void FrameService::SyncFrame() {
  HOOK(&FrameService::SyncFrame, this);
  SyncAction.Raise();
}

void FrameService::AsyncFrame() {
  HOOK(&FrameService::AsyncFrame, this);
}

struct SharedBuffers {
  static int& get_SMOOTH_BUFFER() { return FrameBuffers::Current().SMOOTH_BUFFER; }
  static int& get_PURSUE_BUFFER() { return FrameBuffers::Current().PURSUE_BUFFER; }
};

const bool kFrameBuffersExposed[] = {
    script::Expose<&FrameBuffers::Current, &FrameService::TargetFrame, &FrameService::PursueFrame>(),
    script::Expose<&SharedBuffers::get_SMOOTH_BUFFER, &SharedBuffers::get_PURSUE_BUFFER>("FrameService")};

LIVE_FIELDS(FrameService, outputBuffer, frameQueue, SyncAction);

}  // namespace game
