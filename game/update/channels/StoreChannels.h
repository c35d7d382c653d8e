// StoreChannels.h has the channels with accounts or a store of their own. They take platform logins and purchases, and
// pass the answers on to the sign-in and the game server.
#pragma once

#include "game/update/channels/BaseChannel.h"

namespace game {

class Channel_WeChat_Android : public BaseChannel {
 public:
  using BaseChannel::BaseChannel;
  FIELDS(Channel_WeChat_Android)

  void Login(const std::string& msg) override;
  void OnLogin(const std::string& msg) override;  // "<channel name>|<code>"
  void Logout(const std::string& msg) override;
  void Pay(const std::string& msg) override;
};

// Channel_Dev_Android sells the packs of the charge shop, but has no accounts: the player types a name.
class Channel_Dev_Android : public BaseChannel {
 public:
  using BaseChannel::BaseChannel;
  FIELDS(Channel_Dev_Android)

  bool Init() override;
  void Pay(const std::string& msg) override;
  void OnPay(const std::string& msg) override;  // "<product>,<unused>,<token>"
};

class Channel_Google_Android : public Channel_Dev_Android {
 public:
  using Channel_Dev_Android::Channel_Dev_Android;
  FIELDS(Channel_Google_Android)

  bool Init() override;
  void Login(const std::string& msg) override;
  void OnLogin(const std::string& msg) override;  // "<provider>|<code>"
  void Logout(const std::string& msg) override;

 protected:
  virtual const std::string& UpdateServer() const;
};

class Channel_Google_Pay_Android : public Channel_Google_Android {
 public:
  using Channel_Google_Android::Channel_Google_Android;
  FIELDS(Channel_Google_Pay_Android)

 protected:
  const std::string& UpdateServer() const override;
};

// No key of the table selects Channel_Steam_Windows yet, and its start never completes.
class Channel_Steam_Windows : public BaseChannel {
 public:
  FIELDS(Channel_Steam_Windows)

  Channel_Steam_Windows();
  bool Init() override;
  void DataTrackInit() override {}
};

}  // namespace game
