#include "services/accounts/AccountStore.h"

#include <fstream>

#include "engine/core/Bytes.h"
#include "services/Answer.h"
#include "services/accounts/Digest.h"

namespace services {
namespace {

constexpr size_t kFirstUserID = 100001;
constexpr size_t kTokenBytes = 32;

std::string LineOf(const Account& account) {
  return ToJsonText(WriteNested(account)) + '\n';
}

}  // namespace

AccountStore::AccountStore(std::filesystem::path file) : path_(std::move(file)) {
  Load();
  Rewrite();
}

Account* AccountStore::Find(const std::string& userID) {
  const auto found = accounts_.find(userID);
  return found == accounts_.end() ? nullptr : &found->second;
}

Account* AccountStore::FindByName(const std::string& name) {
  return FindIn(userByName_, name);
}

Account* AccountStore::FindByToken(const std::string& token) {
  return FindIn(userByDigest_, Digest(token));
}

Account& AccountStore::Add(Account account) {
  const std::string userID = account.userID = std::to_string(kFirstUserID + accounts_.size());
  userByName_[account.name] = userID;
  Account& added = accounts_[userID] = std::move(account);
  Save(added);
  return added;
}

std::string AccountStore::IssueToken(Account& account) {
  const std::string token = engine::ToHex(engine::SecureRandomBytes(kTokenBytes));
  userByDigest_.erase(account.tokenDigest);
  account.tokenDigest = Digest(token);
  userByDigest_[account.tokenDigest] = account.userID;
  Save(account);
  return token;
}

void AccountStore::Save(const Account& account) {
  // Without a file the last write failed, and may have left half a line.
  if (!file_ || ++lines_ > 4 * accounts_.size() + 200) return Rewrite();
  try {
    file_->Append(LineOf(account));
  } catch (const std::exception&) {
    file_.reset();
    throw;
  }
}

void AccountStore::Replace(Account changed) {
  Account& account = accounts_.at(changed.userID);
  std::swap(account, changed);
  try {
    Save(account);
  } catch (const std::exception&) {
    std::swap(account, changed);
    throw;
  }
}

void AccountStore::Load() {
  std::ifstream file(path_, std::ios::binary);
  if (!file && std::filesystem::exists(path_)) throw std::runtime_error("cannot read " + path_.string());
  std::string line;
  while (std::getline(file, line) && !file.eof()) {  // a line without its end is the torn one
    const std::optional<json::value> record = engine::TryParseJson(line);
    if (!record) throw std::runtime_error(path_.string() + " is damaged; it is left as it is");
    const auto account = FromJson<Account>(*record);
    accounts_[account.userID] = account;
  }
  for (const auto& [userID, account] : accounts_) {
    userByName_[account.name] = userID;
    userByDigest_[account.tokenDigest] = userID;
  }
}

void AccountStore::Rewrite() {
  std::string text;
  for (const auto& entry : accounts_) text += LineOf(entry.second);
  ReplacePrivateFile(path_, text);
  file_.emplace(path_);
  lines_ = accounts_.size();
}

Account* AccountStore::FindIn(const std::map<std::string, std::string>& index, const std::string& key) {
  const auto found = index.find(key);
  return found == index.end() ? nullptr : Find(found->second);
}

}  // namespace services
