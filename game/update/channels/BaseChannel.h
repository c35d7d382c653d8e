// A channel is one way in which the game is distributed. A table (ChannelTable.cpp) has the differences between the
// channels; only channels with accounts and a store of their own have a class.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"

namespace game {

struct ChannelRow {
  enum class Platform {
    None,       // ready at once
    Sdk,        // starts the platform's SDK
    Installer,  // and can download and install a new application through it
  };

  const char* key = "";
  const char* bundleID = "";
  const char* company = "";
  const char* product = "";
  const char* saveName = "";  // {0} is the version
  bool internal = false;      // updates come from the server that the package names, not through the directory
  Platform platform = Platform::None;
  const char* greeting = nullptr;  // logged at the start
};

class BaseChannel : public engine::Hookable {
 public:
  std::string Name;
  FIELDS(BaseChannel, Name)

  explicit BaseChannel(const ChannelRow& row) : Name(row.key), row_(row) {}
  virtual ~BaseChannel() = default;

  std::string GetCompanyName() const;
  std::string GetProductName() const;
  std::string GetBundleID() const;
  std::string GetSaveName(const std::string& version) const;
  bool IsInternalChannel() const;
  bool IsGooglePlay() const;

  // Init, DownloadGame and InstallApk return false if they have not started anything.
  virtual bool Init();
  virtual void DataTrackInit();
  bool DownloadGame(const std::string& url, const std::string& saveName);
  bool InstallApk();

  // Login, Pay and their answers do nothing in a channel without accounts and a store.
  virtual void Login(const std::string& msg);
  virtual void OnLogin(const std::string& msg);
  virtual void Logout(const std::string& msg);
  virtual void OnLogout(const std::string& msg);
  virtual void Pay(const std::string& msg);
  virtual void OnPay(const std::string& msg);

 protected:
  bool StartSDK();

 private:
  ChannelRow row_;
};

// MakeChannel returns null unless the name is exactly a key of the table.
std::unique_ptr<BaseChannel> MakeChannel(const std::string& name);

}  // namespace game
