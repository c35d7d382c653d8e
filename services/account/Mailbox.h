// The player's mail. A mail waits until what it carries has been claimed.
#pragma once

#include "services/motel/Player.h"

namespace services {

// By its row of the mail table, which has the texts and the goods.
void SendMail(Player& player, int mailID);

// What a row of the reward table gives: every slot whose chance comes up.
std::vector<Stack> RollReward(Player& player, int bonusID);

}  // namespace services
