// The accounts, and the file that keeps them: one line for each saved account, of which the last one counts. A kill can
// tear only the last line, and nobody was told of the change in it.
#pragma once

#include <map>
#include <optional>

#include "services/accounts/Account.h"
#include "services/accounts/PrivateFile.h"

namespace services {

class AccountStore {
 public:
  explicit AccountStore(std::filesystem::path file);

  // Accounts keep their address for as long as the store lasts.
  Account* Find(const std::string& userID);
  Account* FindByName(const std::string& name);
  Account* FindByToken(const std::string& token);
  const std::map<std::string, Account>& All() const { return accounts_; }

  // Gives it a user id.
  Account& Add(Account account);
  // The account's former token ends.
  std::string IssueToken(Account& account);
  void Save(const Account& account);
  // Saves it in place of the account of its user id, which stays as it was if that throws.
  void Replace(Account changed);

 private:
  void Load();
  void Rewrite();
  Account* FindIn(const std::map<std::string, std::string>& index, const std::string& key);

  std::filesystem::path path_;
  std::optional<PrivateFile> file_;
  size_t lines_ = 0;
  std::map<std::string, Account> accounts_;
  std::map<std::string, std::string> userByName_, userByDigest_;
};

}  // namespace services
