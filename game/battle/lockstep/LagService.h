// LagService keeps the local player's predicted commands until the truth has caught up with each, and says whether the
// two agree. There is no tolerance.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/lockstep/TimeDelay.h"
#include "game/battle/world/Services.h"

namespace game {

class LagService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;
  void Hash(StateHash& hash) const override;

  void Record(const InputCmd& cmd);
  InputCmd* Recorded(int inputIndex);
  // ContrastBehavior and then ContrastMotion compare a true command of the local player with its prediction.
  // ContrastMotion also forgets that prediction and all before it.
  bool ContrastBehavior(const InputCmd& cmd);
  bool ContrastMotion(const InputCmd& cmd);
  // ResetPrediction starts the prediction anew from the truth.
  void ResetPrediction(PlayerEntity& player);

  // ExtraCmd says where a player stood and what they did after their latest true command. Hits are judged by it. It is
  // all zero for the dead.
  void UpdateExtraCmd(PlayerEntity& player, const ExtraCmd& extra);
  ExtraCmd GetExtraCmd(PlayerEntity& player) const;

  // ReplaceViewAnim and ReplaceViewAnimSpeed are for the truth pass. They leave out the local player's figure, which
  // follows the prediction, except while the prediction is known to be wrong.
  void ReplaceViewAnim(PlayerEntity& player, PlayerAnimState state);
  void ReplaceViewAnimSpeed(PlayerEntity& player, FP speed);

  std::vector<InputCmd> mainCmds;     // as sent, with what was last predicted of each
  std::vector<ExtraCmd> roleLagCmds;  // the latest ExtraCmd of each role, by its index
  TimeDelay timeDelay;
  FIELDS(LagService, mainCmds, roleLagCmds, timeDelay)
};

}  // namespace game
