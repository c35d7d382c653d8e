/*
 * Keeps string values by key in one JSON object in memory, backed by a file. Each world has one
 * instance, created and loaded on first use. SetValue changes only the memory, and Write puts the
 * whole object into the file. Close does not save: it only turns later Load and Write calls into
 * no-ops, so Write has to come first.
 */
#include "game/data/local/LocalStorage.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "game/Common.h"

namespace game {
namespace {

struct Holder {
  std::shared_ptr<LocalStorage> instance;
};

const std::shared_ptr<LocalStorage>& GetInstance() {
  auto& instance = PerWorld<Holder>().instance;
  if (!instance) {
    // The instance is stored before Init runs, so a request for it during Init finds this one
    // instead of making another.
    instance = std::make_shared<LocalStorage>();
    instance->Init();
  }
  return instance;
}

const bool kLocalStorageExposed = script::Expose<&GetInstance>("LocalStorage");

}  // namespace

LocalStorage& LocalStorage::GetInstance() {
  HOOK(&LocalStorage::GetInstance);
  return *game::GetInstance();
}

void LocalStorage::Destroy() {
  HOOK(&LocalStorage::Destroy);
  // Moving the pointer out empties the holder, so the next GetInstance makes a new store from the
  // file.
  if (auto instance = std::move(PerWorld<Holder>().instance)) instance->Close();
}

void LocalStorage::Init() {
  HOOK(&LocalStorage::Init, this);
  // The flag is set before Load, which does nothing on a closed store. A second Init skips the
  // load and so keeps values not yet written.
  if (!std::exchange(open_, true)) Load();
}

std::string LocalStorage::GetDBFile() const {
  HOOK(&LocalStorage::GetDBFile, this);
  return (Files::Persistent() / DB_FILE).string();
}

void LocalStorage::Load() {
  HOOK(&LocalStorage::Load, this);
  if (!open_) return;
  std::optional<std::string> text = Files::ReadText(GetDBFile());
  // Without a file the present content stays, as it does when the text is no JSON object.
  if (!text) return;
  if (auto stored = JsonObject::TryParse(*text))
    content_ = *stored;
  else
    Log::Warning("{} holds no JSON object", GetDBFile());
}

void LocalStorage::Write() {
  HOOK(&LocalStorage::Write, this);
  if (open_) Files::Replace(GetDBFile(), content_.ToString(), Files::Access::OwnerOnly);
}

// On a closed store this empties the memory but leaves the file alone.
void LocalStorage::Clean() {
  HOOK(&LocalStorage::Clean, this);
  content_ = JsonObject();
  Write();
}

void LocalStorage::Close() {
  HOOK(&LocalStorage::Close, this);
  open_ = false;
}

// The key is taken whole, so a "." in it does not lead into inner objects. The default is returned
// but not stored.
std::string LocalStorage::GetValue(const std::string& key, const std::string& defaultValue) const {
  HOOK(&LocalStorage::GetValue, this, key, defaultValue);
  const json::value* value = content_.Raw().if_contains(key);
  return value ? FromJson<std::string>(*value) : defaultValue;
}

void LocalStorage::SetValue(const std::string& key, const std::string& value) {
  HOOK(&LocalStorage::SetValue, this, key, value);
  content_.Raw()[key] = value;
}

// Logs the value left by the previous run: "123" when there is none, "45678" after a run that
// saved. The store is closed afterwards, until Init opens it again.
void LocalStorage::Test() {
  HOOK(&LocalStorage::Test, this);
  Load();
  Log::Info("testkey1 {}", GetValue("testkey1", "123"));
  SetValue("testkey1", "45678");
  Write();
  Close();
}

const bool kLocalStorageConstants = script::Expose<&LocalStorage::DB_FILE>();
TYPES(LocalStorage);
LIVE_FIELDS(LocalStorage, content_);

}  // namespace game
