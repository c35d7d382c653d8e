#include "game/data/player/PlayerInfo.h"
#include "game/net/AppConfig.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/update/channels/AndroidSDKHelper.h"

namespace game {

// With the first name the first day begins.
NET_HANDLER(NickNameResponse, StopWithTip) {
  PlayerInfo& player = model::Player();
  player.UpdateUserInfo(reply.As<UserInfo>());
  AndroidSDKHelper::Channel().Call("Info_CreateRole",
                                   {EnumName(AppConfig::Current().loginChannelID), player.userID, player.nickName});
  ChangeNameRequest renaming;
  renaming.nickname = reply.Get<std::string>("nickname");
  renaming.Request();
  Post(UIMainPanel::UpdateAccountRelate);
  Post(UINickName::Hide);
  Post(BuildShowTime::ShowAlpha, player.currDays, player.nickName);
  if (player.dayReady) DayAndNightRequest().Request();
}

NET_HANDLER(ChangeNameCallback, StopWithTip) {}

}  // namespace game
