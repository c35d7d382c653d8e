// The answers about the nickname that the player has chosen.
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/AppConfig.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/update/channels/AndroidSDKHelper.h"

namespace game {

namespace {

// TakeName also begins the first day, which waits for the player's first name.
void TakeName() {
  PlayerInfo& player = model::Player();
  model::Login().Nickname = player.nickName;  // matches take it from there, and tell it to the others
  AndroidSDKHelper::Channel().Call("Info_CreateRole",
                                   {EnumName(AppConfig::Current().loginChannelID), player.userID, player.nickName});
  ChangeNameRequest renaming;
  renaming.nickname = player.nickName;
  renaming.Request();
  Post(UIMainPanel::UpdateAccountRelate);
  Post(UINickName::Hide);
  Post(BuildShowTime::ShowAlpha, player.currDays, player.nickName);
  if (player.dayReady) DayAndNightRequest().Request();
}

}  // namespace

NET_HANDLER(NickNameResponse, StopWithTip) {
  model::Player().UpdateUserInfo(reply.As<UserInfo>());
  TakeName();
}

ANSWER_LOST(NickNameResponse) {
  if (model::Player().nickName == lost.message.Get<std::string>("nickname")) TakeName();
}

NET_HANDLER(ChangeNameCallback, StopWithTip) {}

}  // namespace game
