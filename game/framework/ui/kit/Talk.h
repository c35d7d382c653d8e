// Functions for the message box.
#pragma once

#include <string>

#include "game/Common.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/ItemType.h"

namespace game::kit {

void Tell(TxT text);
void Tell(const std::string& words);

// Ask shows a question with OK and Cancel. Only OK runs the action, after the box has closed. The question closes with
// the window that asks it, and with the thing that it is `about`, such as a building by its GUID. A window that closes
// itself as it asks must give the action an owner: Ask(kReally, {this, [this] { … }}).
void Ask(TxT question, const Action<>& ok, const std::string& about = "");
void Ask(const std::string& question, const Action<>& ok, const std::string& about = "");
// AskToCommit is Ask for an OK that spends something: Enter has to be pressed twice.
void AskToCommit(TxT question, const Action<>& ok);
void AskToCommit(const std::string& question, const Action<>& ok);
// AskForGood is Ask for an OK that cannot be undone: Enter has to be pressed twice, and the OK is red.
void AskForGood(TxT question, const Action<>& ok);
void AskForGood(const std::string& question, const Action<>& ok);

// WayOn is one of the two answers of AskWhich, each with its own name. The cross chooses neither. The first answer is
// the one that commits the player to something.
struct WayOn {
  TxT name{};
  Action<> go{};
};
void AskWhich(const std::string& question, const WayOn& first, const WayOn& other);

// TellShortage tells a player who cannot pay the price what is missing, and where to get more.
void TellShortage(const ItemInfo& price);

// AskToBuy asks whether to pay the price for the goods, and says whether it would be on credit. A player who cannot pay
// is told so instead.
void AskToBuy(const ItemInfo& price, const std::string& goods, const Action<>& ok);

// Refused shows why a rule forbids something. `tip` is the rule's answer: 0 or a text's id.
//   if (kit::Refused(check.IsLevelCheck(b))) return;
[[nodiscard]] bool Refused(int tip);

}  // namespace game::kit
