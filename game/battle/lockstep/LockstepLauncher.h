// Keeps a battle in step with real time and with the other clients. In every frame it predicts the ticks that are due,
// reconciles as many true frames, hurries if it has fallen behind, and repairs a wrong prediction.
#pragma once

#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

class LockstepLauncher : public Entry {
 public:
  static constexpr float MaxSimulationPerFrame = 0.02f;  // seconds of catching up
  static constexpr int MAX_PURSUE_BUFFER = 10;
  static constexpr int DETECT_PURSUE_INTERVAL = 60;  // seconds

  // That of the latest battle, for the testers' overlay.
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
  int Tick = 0, TargetTick = 0;  // the own command that is predicted so far, and the newest
  int PreSendInputCount = 1;
  int inputTick = 0;  // the next tick of the clock
  int rollbacks = 0;
  std::string Logs;  // the last catch-up or rollback
  FIELDS(LockstepLauncher, IsRunning, Tick, TargetTick, PreSendInputCount, inputTick, rollbacks, Logs, predict_time,
         sync_time)

 private:
  void Predict();
  void Reconcile();
  void CarryOutSpare();
  void DetectPursue();
  void JudgeLag();
  bool CatchUp();  // false if the frame's time for it ran out
  void OnPursuingFrame();
  void EndPursueFrame();
  void RollbackTo(int tick);
  void RollbackPredict();

  Ref<BattleWorld> world_;
  double gameStartTimestamp_ = 0;
  int tickSinceGameStart_ = 0;
  std::vector<int> pursues_;  // how often the client was so many frames behind
  int lagSamples_ = 0;
  int spare_ = 0;  // the fewest frames that have waited at any moment since `judgedAt_`
  double judgedAt_ = 0;
  TimeDelay predict_time, sync_time;
};

// Drives the launcher from the engine's frames.
class LockstepController : public Component {
 public:
  LockstepLauncher launcher;
  std::function<void()> onReady;  // the players and monsters stand
  FIELDS(LockstepController)

  void StartRun();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;
};

}  // namespace game
