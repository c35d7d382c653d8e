// BoxDetails is what a card of the message box knows besides its text. It travels in the message that shows the card:
//   SendMsgEasy(UIMsgBoxTip::ShowOkCancel, kSellIt, BoxDetails{.ok = sell, .stake = Stake::Spends});
#pragma once

#include <string>
#include <vector>

#include "engine/core/Action.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

// Stake is what the player can lose by pressing OK. Enter has to be pressed twice for everything but Nothing;
// CannotBeUndone also has a red OK. What costs little, such as a seed or the dog's meal, counts as Nothing.
enum class Stake { Nothing, Spends, CannotBeUndone };

struct BoxDetails {
  engine::Action<> ok{};
  Stake stake{};
  TxT okName = TxT::MsgBox_True;       // of ShowOkCancel and ShowOK
  TxT otherName = TxT::MsgBox_Cancel;  // of ShowOkCancel
  engine::Action<> other{};            // of ShowOkCancel: what Cancel does after it has closed the box
  std::string about{};                 // the id for UIPanel::IsAbout
  std::vector<ItemInfo> goods{};       // of ShowOkCancel: shown below the text
};

}  // namespace game
