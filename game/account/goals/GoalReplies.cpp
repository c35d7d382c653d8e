#include "game/data/Model.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetHandler.h"
#include "game/update/channels/AndroidSDKHelper.h"

namespace game {

// The answer holds no reward, because the reward comes by mail.
NET_HANDLER(AchievementConfirmResponse, StopWithTip) {
  if (const auto id = reply.Find<int>("achievementID")) {
    model::Achievements().UpdateAchievementInfoOfReceived(*id);
    AndroidSDKHelper::Channel().Call("Info_TutorialCompleted", {"{}", std::to_string(*id), "1"});
  }
  Post(BuildAchievement::UpdateAchievementPanel);
  Post(BuildAchievement::PlayUpdateIDAni);
  Post(UIMainPanel::CloseAchievementTips);
  Post(BuildMessageLog::ShowString, TxTExtensions::txt(TxT::achievement_TipItem));
  UIWindows::OpenWindow(WindowID::BuildEmail);
  Post(UIMainPanel::HideFocusUI);
}

}  // namespace game
