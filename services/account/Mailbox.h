// The player's mail. A mail is kept until its goods have been claimed.
#pragma once

#include "services/motel/Player.h"

namespace services {

// SendMail sends a row of the mail table, which has the texts and the goods.
void SendMail(Player& player, int mailID);

// RollReward draws what a row of the reward table gives: every slot whose chance comes up.
std::vector<Stack> RollReward(Player& player, int bonusID);

}  // namespace services
