#include "game/battle/lockstep/LockstepLauncher.h"

#include <chrono>

#include "engine/core/Format.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/PlayerService.h"
#include "game/core/GlobalConfig.h"

namespace game {

LockstepLauncher* LockstepLauncher::Instance() {
  HOOK(&LockstepLauncher::Instance);
  return PerWorld<Ref<LockstepLauncher>>().Get();
}

void LockstepLauncher::DoAwake(BattleWorld& world) {
  HOOK(&LockstepLauncher::DoAwake, this, world);
  PerWorld<Ref<LockstepLauncher>>() = this;
  world_ = &world;
}

void LockstepLauncher::DoStart() {
  HOOK(&LockstepLauncher::DoStart, this);
  world_->BuildSystems();
}

void LockstepLauncher::StartRun() {
  HOOK(&LockstepLauncher::StartRun, this);
  if (std::exchange(IsRunning, true)) return Log::Error("Already started!");
  // The relay started its clock when it sent its message, half a ping ago.
  const BattleWorld::Scope scope(*world_);
  gameStartTimestamp_ = Clock::RealTime() - Service<INetworkService>().PingVal() * 0.001 / 2;
}

void LockstepLauncher::DoUpdate() {
  HOOK(&LockstepLauncher::DoUpdate, this);
  predict_time.UpdateDelayVal();
  sync_time.UpdateDelayVal();
  if (!IsRunning || !world_) return;

  const BattleWorld::Scope scope(*world_);
  // A pause (TimeScale 0) stops only a battle on the loopback: the clock's start moves on, so that the player finds
  // everything as it was. A match with others goes on by real time.
  if (Clock::TimeScale() == 0 && Service<StateService>().IsClientMode)
    return void(gameStartTimestamp_ += Clock::UnscaledDelta());
  world_->shownFrame = int(Clock::FrameNumber());
  world_->shownTime = float(Clock::RealTime());
  Service<FrameService>().timeDelay.UpdateDelayVal();
  Service<LagService>().timeDelay.UpdateDelayVal();
  Service<IInputService>().CaptureLocalInput();

  tickSinceGameStart_ = (FP::FromFloat(Clock::RealTime() - gameStartTimestamp_) / GlobalConfig::LockTime).ToInt();
  for (; inputTick <= inputTargetTick(); ++inputTick) {
    Predict();
    Reconcile();
  }

  StateService& loop = Service<StateService>();
  if (!loop.IsPursueFrame) {
    CarryOutSpare();
    DetectPursue();
  }
  if (loop.IsPursueFrame && !CatchUp()) return;
  if (std::exchange(loop.IsNeedRollback, false)) RollbackTo(Service<FrameService>().ClientTick);
  while (Tick < TargetTick) RollbackPredict();
  if (!std::exchange(loop.IsRollbacking, false)) return;
  PlayerEntity* player = Service<PlayerService>().mainPlayer.Get();
  if (!player) return;
  // The walk to an exit starts from ABPositionComponent, and after a lost line the figure may have been shown at that
  // walk's end.
  player->Get<ABPositionComponent>().value = player->Get<OPPositionComponent>().value;
  HideProgressWithoutWork(*player);
}

// DoDestroy only stops the loop: the battle ends with its BattleWorld, which may exist without a launcher.
void LockstepLauncher::DoDestroy() {
  HOOK(&LockstepLauncher::DoDestroy, this);
  IsRunning = false;
}

// Predict sends the command as the prediction has left it: slid along walls, and without what was refused.
void LockstepLauncher::Predict() {
  HOOK(&LockstepLauncher::Predict, this);
  PlayerEntity* player = Service<PlayerService>().mainPlayer.Get();
  const std::optional<InputCmd> wanted = player ? Service<IInputService>().CaptureInput() : std::nullopt;
  if (!wanted) return;
  predict_time.StartTime(wanted->inputIndex);
  Service<FrameService>().InputFrame(*wanted);
  world_->Execute();
  predict_time.EndTime(wanted->inputIndex);

  const InputCmd sent = player->Get<OperateCmdComponent>().cmd;
  Service<IInputService>().OfferInput(sent);
  Service<LagService>().Record(sent);
  Tick = TargetTick = sent.inputIndex;
}

void LockstepLauncher::Reconcile() {
  HOOK(&LockstepLauncher::Reconcile, this);
  std::optional<OutputFrame> frame = Service<FrameService>().CaptureOutput();
  if (!frame) return;
  const int number = frame->frameNum;
  sync_time.StartTime(number);
  world_->Reconcile(std::move(*frame));
  sync_time.EndTime(number);
}

// CarryOutSpare reconciles frames that wait needlessly. After a long frame, or when the line has paused, several frames
// come at once. At one frame a tick, the rest would keep waiting, and from then on all true events (boxes, blows, the
// other players) would come that much later. On a line of varying pace some frames must wait now and then, but as many
// as have waited for a whole second need not. The last one stays, because without it the other players would stop short
// at each frame that is a little late.
void LockstepLauncher::CarryOutSpare() {
  constexpr double kPatience = 1;  // seconds
  constexpr int kMostAtOnce = 15;
  spare_ = std::min(spare_, Service<FrameService>().PursueFrame());
  const bool hasLine = !Service<StateService>().IsClientMode;
  if (hasLine && Clock::RealTime() < judgedAt_ + kPatience) return;
  for (const int kept = hasLine ? 1 : 0; spare_ > kept; --spare_) Reconcile();
  spare_ = kMostAtOnce;
  judgedAt_ = Clock::RealTime();
}

void LockstepLauncher::DetectPursue() {
  HOOK(&LockstepLauncher::DetectPursue, this);
  int& buffer = FrameBuffers::Current().PURSUE_BUFFER;
  const int behind = Service<FrameService>().PursueFrame();
  if (behind < 0) return;
  if (behind > 2 * buffer) {
    buffer = std::min(buffer + 1, MAX_PURSUE_BUFFER);
    OnPursuingFrame();
  } else {
    pursues_.resize(2 * buffer + 1);
    ++pursues_[behind];
    if (++lagSamples_ <= DETECT_PURSUE_INTERVAL / GlobalConfig::LockTime) return;
    JudgeLag();
  }
  pursues_.clear();
  lagSamples_ = 0;
}

// JudgeLag sets the buffer to the spread of the three most frequent lags. If none of them is 0, frames wait needlessly,
// and the client catches up.
void LockstepLauncher::JudgeLag() {
  int top[] = {0, 1, 2};
  for (size_t i = 0; i < std::size(top); ++i) {
    for (size_t lag = std::size(top); lag < pursues_.size(); ++lag) {
      if (pursues_[lag] <= pursues_[i]) continue;
      top[i] = int(lag);
      std::swap(pursues_[i], pursues_[lag]);
    }
  }
  const auto [least, most] = std::minmax({top[0], top[1], top[2]});
  int& buffer = FrameBuffers::Current().PURSUE_BUFFER;
  const int spread = most - least;
  buffer = std::clamp(buffer + (spread > buffer) - (spread < buffer), 1, MAX_PURSUE_BUFFER);
  if (least > 0) OnPursuingFrame();
}

// CatchUp measures its share of the frame by the machine's clock, because the engine's clock stands still within a
// frame.
bool LockstepLauncher::CatchUp() {
  const auto deadline = std::chrono::steady_clock::now() + std::chrono::duration<float>(MaxSimulationPerFrame);
  while (Service<FrameService>().PursueFrame() > 0) {
    Reconcile();
    if (std::chrono::steady_clock::now() <= deadline) continue;
    OnPursuingFrame();
    return false;
  }
  EndPursueFrame();
  return true;
}

void LockstepLauncher::OnPursuingFrame() {
  HOOK(&LockstepLauncher::OnPursuingFrame, this);
  const FrameService& frames = Service<FrameService>();
  Service<StateService>().IsPursueFrame = true;
  Logs = Format("frame {0} : PursueFrameProcess:{1}", world_->shownFrame,
                float(frames.CurrentFrame) / float(std::max(frames.TargetFrame(), 1)));
}

void LockstepLauncher::EndPursueFrame() {
  HOOK(&LockstepLauncher::EndPursueFrame, this);
  Service<StateService>().IsPursueFrame = false;
  Logs = Format("frame {0} : PursueFrameDone", world_->shownFrame);
}

void LockstepLauncher::RollbackTo(int tick) {
  HOOK(&LockstepLauncher::RollbackTo, this, tick);
  if (tick < 0) return Log::Error("Target Tick invalid!{}", tick);
  Logs = Format("Rollback diff:{0} From{1}->{2}  ServerTick:{3}", Tick - tick, Tick, tick,
                Service<FrameService>().ServerTick);
  Tick = tick;
  ++rollbacks;
  // The prediction must be reset again here, because more ticks were predicted after ContrastPrediction had reset it.
  if (PlayerEntity* player = Service<PlayerService>().mainPlayer.Get()) Service<LagService>().ResetPrediction(*player);
}

void LockstepLauncher::RollbackPredict() {
  HOOK(&LockstepLauncher::RollbackPredict, this);
  InputCmd* sent = Service<LagService>().Recorded(++Tick);
  PlayerEntity* player = sent ? world_->contexts.player.GetEntityWithNumber(sent->actorNr) : nullptr;
  if (!player) return;
  player->Replace(OperateCmdComponent{*sent});
  world_->Execute();
  sent->Extra = player->Get<OperateCmdComponent>().cmd.Extra;
}

void LockstepController::StartRun() {
  HOOK(&LockstepController::StartRun, this);
  launcher.StartRun();
}

void LockstepController::OnCreated() {
  HOOK_OVER(&LockstepController::OnCreated, Component::OnCreated, this);
  launcher.DoAwake(BattleWorld::Current());
}

void LockstepController::OnStarted() {
  HOOK_OVER(&LockstepController::OnStarted, Component::OnStarted, this);
  launcher.DoStart();
  if (onReady) onReady();
}

void LockstepController::OnFrame() {
  HOOK_OVER(&LockstepController::OnFrame, Component::OnFrame, this);
  launcher.DoUpdate();
}

void LockstepController::OnDestroyed() {
  HOOK_OVER(&LockstepController::OnDestroyed, Component::OnDestroyed, this);
  launcher.DoDestroy();
}

const bool kLauncherExposed = script::Expose<&LockstepLauncher::inputTargetTick, &LockstepLauncher::Predict_DelayVal,
                                             &LockstepLauncher::Sync_DelayVal>();

const bool kLockstepLauncherConstants =
    script::Expose<&LockstepLauncher::MaxSimulationPerFrame, &LockstepLauncher::MAX_PURSUE_BUFFER,
                   &LockstepLauncher::DETECT_PURSUE_INTERVAL>();
TYPES(LockstepController);
LIVE_FIELDS(LockstepLauncher, gameStartTimestamp_, tickSinceGameStart_, pursues_);
LIVE_FIELDS(LockstepController, launcher);

}  // namespace game
