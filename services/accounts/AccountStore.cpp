/*
 * Keeps all accounts in memory, indexed by user id, name and token digest, and makes a change last
 * by appending a line to a file. At the start the file is loaded, accounts it lacks are fetched
 * from the spare, and it is written anew if it was damaged, has grown long or has no spare. Save
 * writes the line first and changes the memory after it. Rewrite uses the texts as last saved, so
 * changes that are only remembered do not slip into the file.
 */
#include "services/accounts/AccountStore.h"

#include <fontconfig/fontconfig.h>

#include "engine/core/Bytes.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "game/data/rules/Names.h"
#include "services/accounts/AccountFile.h"
#include "services/accounts/Digest.h"

namespace services {
namespace {

constexpr int64_t kFirstUserID = 100001;
constexpr size_t kTokenBytes = 32;

std::string BytesOf(const std::filesystem::path& file) {
  // A missing file counts as empty, but an unreadable one must throw: taken for empty, it would be
  // replaced in the constructor.
  if (!std::filesystem::exists(file)) return "";
  std::optional<std::string> bytes = engine::Files::Read(file);
  if (!bytes) throw std::runtime_error("cannot read " + file.string());
  return std::move(*bytes);
}

AccountLines LinesOf(const std::filesystem::path& file, const std::string& bytes, int saved = 0) {
  try {
    return ReadAccountLines(bytes, saved);
  } catch (const std::exception& error) {
    throw std::runtime_error("cannot use " + file.string() + ": " + error.what());
  }
}

// InNormalWidth narrows the Latin letters, digits and spaces that an input method may write as wide as Chinese ones.
std::string InNormalWidth(std::string_view name) {
  constexpr char32_t kFirst = 0xFF01, kLast = 0xFF5E, kSpace = 0x3000;
  std::string normal;
  while (!name.empty()) {
    char32_t character = engine::PopCharacter(name);
    // U+FF01 to U+FF5E stand in the same order as `!` to `~`, so one shift fits all: 0xFF21
    // becomes 0x41, which is `A`.
    if (character >= kFirst && character <= kLast) character += '!' - kFirst;
    engine::AppendCharacter(normal, character == kSpace ? ' ' : character);
  }
  return normal;
}

// LookAlike ignores capitals, which the fonts' library knows for every script.
bool LookAlike(const std::string& a, const std::string& b) {
  const auto plain = [](const std::string& name) { return InNormalWidth(game::rules::Trimmed(name)); };
  const auto bytes = [](const std::string& text) { return reinterpret_cast<const FcChar8*>(text.c_str()); };
  // The pointers lead into temporary strings that last until this expression ends, so they cannot
  // be stored first.
  return a != b && FcStrCmpIgnoreCase(bytes(plain(a)), bytes(plain(b))) == 0;
}

}  // namespace

AccountStore::AccountStore(std::filesystem::path file, const PrivateFile* lock)
    : path_(std::move(file)), spare_(path_.string() + ".spare"), lock_(lock), saved_(path_.string() + ".saved") {
  Load();
  RestoreFromSpare();
  if (lines_ == 0) {
    Rewrite();
  } else if (IsLong() || !std::filesystem::exists(spare_)) {
    ShortenOrLog();
  } else {
    file_.emplace(path_);
    saved_.Write(int(lines_));
  }
}

// ShortenOrLog only logs a failure, so that with a full disk the motels can still be visited. The first change tries
// again.
void AccountStore::ShortenOrLog() {
  try {
    Rewrite();
  } catch (const std::exception& error) {
    engine::Log::Error("{}; until there is room, no motel can change", error.what());
  }
}

const Account* AccountStore::Find(const std::string& userID) const {
  const auto found = accounts_.find(userID);
  return found == accounts_.end() ? nullptr : &found->second;
}

const Account* AccountStore::FindByName(const std::string& name) const {
  return FindIn(userByName_, name);
}

const Account* AccountStore::FindNamesake(const std::string& name) const {
  const auto found = std::ranges::find_if(userByName_, [&](const auto& entry) { return LookAlike(entry.first, name); });
  return found == userByName_.end() ? nullptr : Find(found->second);
}

const Account* AccountStore::FindByToken(const std::string& token) const {
  return FindIn(userByDigest_, Digest(token));
}

std::string AccountStore::NextUserID() const {
  int64_t next = kFirstUserID;
  // The map sorts ids as text, so its last entry need not have the highest number, and all are
  // looked at. 100001 and 100007 give 100008; the gap stays unused.
  for (const auto& entry : accounts_) next = std::max<int64_t>(next, std::atoll(entry.first.c_str()) + 1);
  return std::to_string(next);
}

void AccountStore::Save(std::vector<Account> changed) {
  std::vector<std::string> texts;
  for (const Account& account : changed) texts.push_back(AccountText(account));
  try {
    if (lock_ && !lock_->IsInPlace()) throw std::runtime_error(path_.string() + " is not ours any more");
    // `file_` is null after a failed write, which may have left half a line.
    if (!file_ || IsLong()) Rewrite();
    file_->Save(AccountLine(texts, int(lines_) + 1));
  } catch (const std::exception& error) {
    file_.reset();
    throw NotSaved(error.what());
  }
  // The count follows the line and not the other way round: a count ahead of the file would look
  // like a lost line at the next start.
  saved_.Write(int(++lines_));
  for (size_t i = 0; i < changed.size(); ++i) {
    texts_[changed[i].userID] = std::move(texts[i]);
    Remember(std::move(changed[i]));
  }
}

void AccountStore::Add(const Account& account) {
  // Save goes first because it may throw, and because it stores the text used below. Without the
  // spare line, the account would be missing there until the next Rewrite.
  Save({account});
  engine::Files::Append(spare_, AccountLine({&texts_.at(account.userID), 1}));
}

std::string AccountStore::IssueToken(const std::string& userID) {
  const std::string token = engine::ToHex(engine::SecureRandomBytes(kTokenBytes));
  Account account = accounts_.at(userID);
  account.tokenDigest = Digest(token);
  // At the end of Save, Remember drops the former digest, which ends the former token. Only the
  // digest of the new one is stored, so the token itself can be had only from this call.
  Save({account});
  return token;
}

void AccountStore::Mend(engine::FunctionRef<bool(Account&)> mend) {
  std::vector<Account> mended;
  for (auto& [userID, account] : accounts_) {
    const std::string name = account.name;
    try {
      if (mend(account)) mended.push_back(account);
    } catch (const std::exception& error) {
      engine::Log::Error("The motel of {} is left as it is: {}", account.name, error.what());
      // `mend` may have changed half of the account, so it is read again from its saved text.
      // Changes that were only remembered go with it.
      account = ReadAccount(engine::ParseJson(texts_.at(userID)));
    }
    if (account.name == name) continue;
    userByName_.erase(name);
    userByName_[account.name] = userID;
  }
  try {
    if (!mended.empty()) Save(std::move(mended));
  } catch (const NotSaved& error) {
    engine::Log::Error("What was mended will be saved with the next change: {}", error.what());
  }
}

void AccountStore::Remember(Account changed) {
  Account& account = accounts_[changed.userID];
  userByDigest_.erase(account.tokenDigest);
  account = std::move(changed);
  userByName_[account.name] = userByDigest_[account.tokenDigest] = account.userID;
}

void AccountStore::SaveRemembered(const std::string& userID) {
  const Account& account = accounts_.at(userID);
  if (AccountText(account) != texts_.at(userID)) Save({account});
}

const std::filesystem::path& AccountStore::KeepCopy() {
  // `copy_` is set only after the copy is written, so a failed attempt is repeated by the next
  // call. If `.found-1` exists, `.found-2` is tried.
  for (int number = 1; copy_.empty(); ++number) {
    const std::string name = path_.string() + ".found-" + std::to_string(number);
    if (std::filesystem::exists(name)) continue;
    ReplacePrivateFile(name, BytesOf(path_));
    copy_ = name;
  }
  return copy_;
}

void AccountStore::Load() {
  AccountLines read = LinesOf(path_, BytesOf(path_), saved_.Read());
  for (size_t i = 0; i < read.accounts.size(); ++i) {
    const std::string& userID = read.accounts[i].userID;
    // Accounts come in the order of saving. For A, B, A and `lost` at 2, A and B are marked first,
    // then the second A takes its mark away, and only B may be outdated.
    i < read.lost ? void(outdated_.insert(userID)) : void(outdated_.erase(userID));
    texts_[userID] = std::move(read.texts[i]);
    Remember(std::move(read.accounts[i]));
  }
  // With damage, `lines_` stays 0, so the constructor writes the file anew, after KeepCopy below
  // has kept the old one.
  if (read.damage.empty()) lines_ = size_t(read.last);
  for (const AccountLines::Damage& damage : read.damage)
    engine::Log::Warning("{}, line {}: {}. All is kept in {}", path_.string(), damage.line, damage.what,
                         KeepCopy().string());
}

void AccountStore::RestoreFromSpare() {
  const auto isKnown = [this](const std::string& userID) { return Find(userID) != nullptr; };
  // Only the accounts are used: LinesOfOthers leaves gaps in the numbers, so damage and loss mean
  // nothing here.
  for (Account& account : LinesOf(spare_, LinesOfOthers(BytesOf(spare_), isKnown)).accounts) {
    if (Find(account.userID) || FindByName(account.name)) continue;
    engine::Log::Warning("{} has lost the motel of {}; it goes on from an earlier state. What was found is kept in {}",
                         path_.string(), account.name, KeepCopy().string());
    lines_ = 0;
    account.tokenDigest.clear();  // a later sign-in may have ended that token
    outdated_.insert(account.userID);
    texts_[account.userID] = AccountText(account);
    Remember(std::move(account));
  }
}

void AccountStore::Rewrite() {
  file_.reset();
  std::string text;
  int number = 0;
  for (const auto& entry : texts_) text += AccountLine({&entry.second, 1}, ++number);
  // 0 means that the count is not known. With 900 left from before, a new file of 120 lines would
  // seem to lack 780.
  saved_.Write(0);
  saved_.Sync();  // otherwise, after a power cut, the new file would seem to lack lines
  ReplacePrivateFile(path_, text);
  ReplacePrivateFile(spare_, text);
  file_.emplace(path_);
  lines_ = accounts_.size();
  saved_.Write(int(lines_));
}

const Account* AccountStore::FindIn(const std::map<std::string, std::string>& index, const std::string& key) const {
  const auto found = index.find(key);
  return found == index.end() ? nullptr : Find(found->second);
}

}  // namespace services
