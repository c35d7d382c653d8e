// The accounts, and the file that keeps them. Every change is a line at its end, synced before anybody hears of it; now
// and then the file is written anew with one line for each account. A spare file beside it holds every account as it
// was then, for the day that all of one's lines are lost.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <stdexcept>

#include "engine/core/FunctionRef.h"
#include "services/accounts/Account.h"
#include "services/accounts/PrivateFile.h"

namespace services {

// The disk is full, say. The player is told, and nothing has happened.
struct NotSaved : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class AccountStore {
 public:
  // Takes every account that can be read. For whatever cannot, it keeps a copy of the file and logs a warning. Once the
  // lock's file is no longer the one that it was, the accounts there are somebody else's, and nothing more is saved.
  explicit AccountStore(std::filesystem::path file, const PrivateFile* lock = nullptr);

  // Accounts keep their address for as long as the store lasts.
  const Account* Find(const std::string& userID) const;
  const Account* FindByName(const std::string& name) const;
  // One whose name differs from that only by what its player hardly sees: capitals, full width, spaces at its ends.
  const Account* FindNamesake(const std::string& name) const;
  const Account* FindByToken(const std::string& token) const;
  const std::map<std::string, Account>& All() const { return accounts_; }
  std::string NextUserID() const;
  // Something was lost when the file was read, and perhaps the latest of this account with it.
  bool MayBeOutdated(const std::string& userID) const { return outdated_.contains(userID); }

  // Each of these happens whole, or throws NotSaved and has changed nothing.
  void Save(std::vector<Account> changed);
  void Add(const Account& account);
  std::string IssueToken(const std::string& userID);  // the former token ends

  // Lets each account be put right in its place, and saves those for which that says that something had to be, at the
  // latest with their next change. Where it throws, the account stays as it is.
  void Mend(engine::FunctionRef<bool(Account&)> mend);

  // For a change that a kill may cost. The account's next saving takes it along.
  void Remember(Account changed);
  // That saving, if nothing else has come of it.
  void SaveRemembered(const std::string& userID);
  // Keeps the file as it was found, once, and says where. For whoever is about to drop something that was in it.
  const std::filesystem::path& KeepCopy();

 private:
  void Load();
  void RestoreFromSpare();
  bool IsLong() const { return lines_ > 4 * accounts_.size() + 200; }
  void Rewrite();
  void ShortenOrLog();
  const Account* FindIn(const std::map<std::string, std::string>& index, const std::string& key) const;

  std::filesystem::path path_, spare_, copy_;
  const PrivateFile* lock_;
  std::optional<PrivateFile> file_;
  PrivateNumber saved_;  // lines, so that it is noticed when the last ones are lost
  size_t lines_ = 0;     // 0 if the file must be written anew
  std::set<std::string> outdated_;
  std::map<std::string, Account> accounts_;
  std::map<std::string, std::string> texts_;  // each account as it was last saved
  std::map<std::string, std::string> userByName_, userByDigest_;
};

}  // namespace services
