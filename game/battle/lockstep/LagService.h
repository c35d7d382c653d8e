// Keeps the local player's predicted commands until the truth has caught up with each, and says whether the two agree.
// There is no tolerance.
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
  // For a true command of the local player, in this order. The second forgets the prediction, and all before it.
  bool ContrastBehavior(const InputCmd& cmd);
  bool ContrastMotion(const InputCmd& cmd);
  // Starts the prediction anew from the truth.
  void ResetPrediction(PlayerEntity& player);

  // Where a player stood, and what they did, after their latest true command: hits are judged by that. All zero for
  // the dead.
  void UpdateExtraCmd(PlayerEntity& player, const ExtraCmd& extra);
  ExtraCmd GetExtraCmd(PlayerEntity& player) const;

  // For the truth pass. The local player's figure follows the prediction, except while that is known to be wrong.
  void ReplaceViewAnim(PlayerEntity& player, PlayerAnimState state);
  void ReplaceViewAnimSpeed(PlayerEntity& player, FP speed);

  std::vector<InputCmd> mainCmds;     // as they were sent, with what was last predicted of them
  std::vector<ExtraCmd> roleLagCmds;  // by the role's index
  TimeDelay timeDelay;
  FIELDS(LagService, mainCmds, roleLagCmds, timeDelay)
};

}  // namespace game
