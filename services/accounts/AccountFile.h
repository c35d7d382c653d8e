// The lines of the accounts file. Each holds the accounts that one change has touched, so they are there together or
// not at all:
//   {"checksum":"89abcdef","version":2,"accounts":[…]}
// Lines of the first version, which are one bare account each, are still read.
#pragma once

#include <span>

#include "services/accounts/Account.h"

namespace services {

std::string AccountLine(std::span<const Account> accounts);

struct AccountLines {
  struct Damage {
    int line = 0;
    size_t bytes = 0;
  };

  std::vector<Account> accounts{};  // in the file's order; of one user id the last counts
  std::vector<Damage> damage{};
};

// Reads every line that is whole, whatever lies between them. Throws only for a line of a later version.
AccountLines ReadAccountLines(std::string_view text);

}  // namespace services
