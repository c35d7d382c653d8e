// The lines of the accounts file. Each holds all accounts that one change has touched, so they are stored together or
// not at all:
//   {"checksum":"89abcdef","version":2,"number":17,"accounts":[…]}
// The numbers run from 1 without a gap. Lines without one are still read, and so are those of the first version, which
// are one bare account each.
#pragma once

#include <span>

#include "engine/core/FunctionRef.h"
#include "services/accounts/Account.h"

namespace services {

// AccountText returns an account as it stands in a line.
std::string AccountText(const Account& account);
std::string AccountLine(std::span<const std::string> accountTexts, int number = 0);
// LinesOfOthers returns the lines of accounts whose user ids are not known, without reading the others.
std::string LinesOfOthers(std::string_view text, engine::FunctionRef<bool(const std::string& userID)> isKnown);

struct AccountLines {
  struct Damage {
    int line = 0;
    std::string what{};
  };

  std::vector<Account> accounts{};   // in the order of saving; of one user id, the last counts
  std::vector<std::string> texts{};  // the text of each of `accounts`
  size_t lost = 0;                   // the accounts before this index were saved before a line that is lost
  std::vector<Damage> damage{};
  int last = 0;  // the number of the last line; 0 if the lines have no numbers
};

// ReadAccountLines reads every line that is whole, whatever lies between them. `saved` is the number of the last line
// that was surely written, or 0 if that is not known. It throws only for a line of a later version.
AccountLines ReadAccountLines(std::string_view text, int saved = 0);

}  // namespace services
