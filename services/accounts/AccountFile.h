// The lines of the accounts file. Each holds the accounts that one change has touched, so they are there together or
// not at all:
//   {"checksum":"89abcdef","version":2,"number":17,"accounts":[…]}
// The numbers run from 1 without a gap. Lines without one are still read, and so are those of the first version, which
// are one bare account each.
#pragma once

#include <span>

#include "services/accounts/Account.h"

namespace services {

std::string AccountLine(std::span<const Account> accounts, int number = 0);

struct AccountLines {
  struct Damage {
    int line = 0;
    std::string what{};
  };

  std::vector<Account> accounts{};  // in the order in which they were saved; of one user id the last counts
  size_t lost = 0;                  // so many of them were saved before something that is lost
  std::vector<Damage> damage{};
};

// Reads every line that is whole, whatever lies between them. Throws only for a line of a later version.
AccountLines ReadAccountLines(std::string_view text);

}  // namespace services
