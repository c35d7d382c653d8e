/*
 * Shows a rate as the fill of a bar and, optionally, as a number.
 */
#include "game/framework/ui/HpBar_EnemyController.h"

namespace game {

void HpBar_EnemyController::ShowHpBar_Rate(float rate) {
  HOOK(&HpBar_EnemyController::ShowHpBar_Rate, this, rate);
  hpBar->SetFill(rate);
  // The cast drops the fraction, so 0.456 shows 45.
  if (showTxt) showTxt->SetText(std::to_string(int(rate * 100)));
}

TYPES(HpBar_EnemyController);

}  // namespace game
