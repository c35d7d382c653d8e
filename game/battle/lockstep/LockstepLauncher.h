// LockstepLauncher keeps a battle in step with real time and with the other clients. In every frame of the engine it
// predicts the ticks that are due, reconciles as many true frames, catches up if it has fallen behind, and repairs a
// wrong prediction.
#pragma once

#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

class LockstepLauncher : public Entry {
 public:
  static constexpr float MaxSimulationPerFrame = 0.02f;  // seconds, for catching up
  static constexpr int MAX_PURSUE_BUFFER = 10;
  static constexpr int DETECT_PURSUE_INTERVAL = 60;  // seconds

  // The launcher of the latest battle, for the testers' overlay.
  static LockstepLauncher* Instance();

  void DoAwake(BattleWorld& world);
  void DoStart();  // makes the players and monsters
  void StartRun();
  void DoUpdate();
  void DoDestroy();

  int inputTargetTick() const { return tickSinceGameStart_ + PreSendInputCount; }
  int Predict_DelayVal() const { return predict_time.DelayVal; }
  int Sync_DelayVal() const { return sync_time.DelayVal; }

  bool IsRunning = false;
  int Tick = 0, TargetTick = 0;  // indices of own commands: predicted so far, and the newest
  int PreSendInputCount = 1;
  int inputTick = 0;  // the next tick that the clock will make due
  int rollbacks = 0;
  std::string Logs;  // describes the last catch-up or rollback
  FIELDS(LockstepLauncher, IsRunning, Tick, TargetTick, PreSendInputCount, inputTick, rollbacks, Logs, predict_time,
         sync_time)

 private:
  void Predict();
  void Reconcile();
  void CarryOutSpare();
  void DetectPursue();
  void JudgeLag();
  bool CatchUp();  // false if its time within this frame ran out
  void OnPursuingFrame();
  void EndPursueFrame();
  void RollbackTo(int tick);
  void RollbackPredict();

  Ref<BattleWorld> world_;
  double gameStartTimestamp_ = 0;
  int tickSinceGameStart_ = 0;
  std::vector<int> pursues_;  // by the number of frames behind: how often the client was that late
  int lagSamples_ = 0;
  int spare_ = 0;  // the fewest frames that have waited at any moment since `judgedAt_`
  double judgedAt_ = 0;
  TimeDelay predict_time, sync_time;
};

// LockstepController drives the launcher from the engine's frames.
class LockstepController : public Component {
 public:
  LockstepLauncher launcher;
  std::function<void()> onReady;  // called when the players and monsters have been made
  FIELDS(LockstepController)

  void StartRun();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;
};

}  // namespace game
