// The answer to the claim of a goal's reward.
#include "game/data/Model.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"
#include "game/update/channels/AndroidSDKHelper.h"

namespace game {
namespace {

const EmailItemShow* FindMail(const std::string& title) {
  for (const auto& [id, entry] : model::Mail().allEmail)
    if (entry.email.title == title) return &entry.email;
  return nullptr;
}

// OpenReward opens the mail with a goal's reward in place of the list of mails, unless the player closes the list
// before the mail has come. The mail comes after the answer to the claim.
Routine OpenReward(std::string title) {
  const auto isListOpen = [] { return UIWindows::IsVisible(WindowID::BuildEmail); };
  AWAIT(Until([=] { return FindMail(title) || !isListOpen(); }));
  if (const EmailItemShow* mail = FindMail(title); mail && isListOpen()) {
    Post(BuildShowEmail::Show, EmailItemShow(*mail));
    Post(BuildEmail::Hide);
  }
}

}  // namespace

// The answer holds no reward, because the reward comes by mail.
NET_HANDLER(AchievementConfirmResponse, StopWithTip) {
  const auto id = reply.Find<int>("achievementID");
  if (id) {
    model::Achievements().UpdateAchievementInfoOfReceived(*id);
    AndroidSDKHelper::Channel().Call("Info_TutorialCompleted", {"{}", std::to_string(*id), "1"});
  }
  Post(BuildAchievement::UpdateAchievementPanel);
  Post(BuildAchievement::PlayUpdateIDAni);
  Post(UIMainPanel::CloseAchievementTips);
  Post(BuildMessageLog::ShowString, TxTExtensions::txt(TxT::achievement_TipItem));
  UIWindows::OpenWindow(WindowID::BuildEmail);
  Post(UIMainPanel::HideFocusUI);
  const auto* goal = id ? StaticData::Current().StaticFix<AchievementFixData>(*id) : nullptr;
  const auto* mail = goal ? StaticData::Current().StaticFix<MailFix>(goal->mailId) : nullptr;
  if (mail) NetBehaviour::Instance()->Run(OpenReward(mail->mailTitle));
}

}  // namespace game
