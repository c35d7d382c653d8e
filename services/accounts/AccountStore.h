// AccountStore holds the accounts and the file that keeps them. Every change is a line at the file's end, synced before
// it is answered; now and then the file is written anew with one line for each account. A spare file beside it holds
// every account as it was then, in case all lines of an account are lost.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <stdexcept>

#include "engine/core/FunctionRef.h"
#include "services/PrivateFile.h"
#include "services/accounts/Account.h"

namespace services {

// NotSaved says that a change could not be written, for example because the disk is full. The player is told, and
// nothing has happened.
struct NotSaved : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class AccountStore {
 public:
  // The constructor takes every account that can be read. For lines that cannot, it keeps a copy of the file and logs a
  // warning. Once `lock` is no longer in place, other services may own the accounts, and nothing more is saved.
  explicit AccountStore(std::filesystem::path file, const PrivateFile* lock = nullptr);

  // Accounts keep their address for as long as the store lasts.
  const Account* Find(const std::string& userID) const;
  const Account* FindByName(const std::string& name) const;
  // FindNamesake finds a name that differs from this one only by what a player hardly sees: capitals, full width,
  // spaces at its ends.
  const Account* FindNamesake(const std::string& name) const;
  const Account* FindByToken(const std::string& token) const;
  const std::map<std::string, Account>& All() const { return accounts_; }
  std::string NextUserID() const;
  // MayBeOutdated is true if lines were lost when the file was read, and this account's latest may be among them.
  bool MayBeOutdated(const std::string& userID) const { return outdated_.contains(userID); }

  // Save, Add and IssueToken happen whole, or throw NotSaved and change nothing.
  void Save(std::vector<Account> changed);
  void Add(const Account& account);
  std::string IssueToken(const std::string& userID);  // the former token ends

  // Mend lets `mend` repair each account in its place, and saves those for which it returns true; if that fails, they
  // are saved with their next change. An account for which `mend` throws stays as it is.
  void Mend(engine::FunctionRef<bool(Account&)> mend);

  // Remember keeps a change in memory only, so a kill may lose it. The account's next Save stores it too.
  void Remember(Account changed);
  // SaveRemembered saves the account if it has changed since it was last saved.
  void SaveRemembered(const std::string& userID);
  // KeepCopy keeps the file as it was found, once, and returns the copy's path. Call it before dropping anything that
  // was in the file.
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
  PrivateNumber saved_;  // the number of lines, which shows when the last ones are lost
  size_t lines_ = 0;     // 0 if the file must be written anew
  std::set<std::string> outdated_;
  std::map<std::string, Account> accounts_;
  std::map<std::string, std::string> texts_;  // each account as it was last saved
  std::map<std::string, std::string> userByName_, userByDigest_;
};

}  // namespace services
