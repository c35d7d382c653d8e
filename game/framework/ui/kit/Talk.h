// The message box, as typed calls.
#pragma once

#include <string>

#include "game/Common.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/ItemType.h"

namespace game::kit {

void Tell(TxT text);
void Tell(const std::string& words);

// OK or Cancel; only OK runs the action, after the box has closed. The question ends with the window that asks it, and
// with what it is about, such as a building by its GUID. A window that closes itself as it asks gives the action an
// owner: Ask(kReally, {this, [this] { … }}).
void Ask(TxT question, const Action<>& ok, const std::string& about = "");
void Ask(const std::string& question, const Action<>& ok, const std::string& about = "");
// The same for what spends: Enter has to be pressed again.
void AskToCommit(TxT question, const Action<>& ok);
void AskToCommit(const std::string& question, const Action<>& ok);
// The same for what cannot be undone: so it has here, and the OK is red.
void AskForGood(TxT question, const Action<>& ok);
void AskForGood(const std::string& question, const Action<>& ok);

// Two ways on, each under its own name, and the cross for neither. The first is the one that commits.
struct WayOn {
  TxT name{};
  Action<> go{};
};
void AskWhich(const std::string& question, const WayOn& first, const WayOn& other);

// To whoever cannot pay that: what there is too little of, and where more is to be had.
void TellShortage(const ItemInfo& price);

// Whether to pay that for the goods, and whether it goes on credit. Whoever cannot is told so instead.
void AskToBuy(const ItemInfo& price, const std::string& goods, const Action<>& ok);

// For the answer of a rule, which is 0 or a text's id: tells why not.  if (kit::Refused(check.IsLevelCheck(b))) return;
[[nodiscard]] bool Refused(int tip);

}  // namespace game::kit
