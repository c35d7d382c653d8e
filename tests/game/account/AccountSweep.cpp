#include "game/data/Model.h"
#include "game/data/heroes/HeroEatPillTimeLimitNet.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "services/motel/Notices.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

class AtTheDesk : public MotelTest {
 protected:
  void Edit(const std::function<void(services::Player&)>& change) {
    servers->WithPlayer(model::Player().userID, change);
    RunSeconds(0.5);
  }

  // StandAt shows the goals as a player at this goal sees them.
  static void StandAt(int goalID, int progress) {
    for (auto& [id, goal] : model::Achievements().allAchievement) {
      goal.received = id < goalID;
      if (id == goalID) goal.progress = progress;
      if (id >= goalID) goal.achieved = id == goalID && progress > 1;
    }
    MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
  }
};

SWEEP(NewAchievementPanel, AtTheDesk) {
  StandAt(1026, 0);  // the longest title
  UIWindows::OpenWindow(WindowID::NewAchievementPanel);
  Look("under way");
  StandAt(1003, 2);
}

SWEEP(AchievementPanel, AtTheDesk) {
  StandAt(1003, 1);
  model::Achievements().allAchievement[1014].achieved = 1;  // reached before its turn
  ui::Player::Click("ShowAchievement");
}

SWEEP(BuildEmail, AtTheDesk) {
  Excuse("2026-");
  MsgCenter::SendMsgEasy(BuildEmail::Show);
  Look("waiting");
  model::Mail().Forget();
  MsgCenter::SendMsgEasy(BuildEmail::ShowEmail);
}

SWEEP(BuildEmailShow, AtTheDesk) {
  MsgCenter::SendMsgEasy(BuildShowEmail::Show, model::Mail().allEmail.begin()->second.email);
}

SWEEP(MessageCenterPanel, AtTheDesk) {
  using services::Notice;
  Edit([](services::Player& player) {
    const std::pair<Notice, json::array> notices[] = {
        {Notice::BuildOK, {1020}},      {Notice::BuildingLevelUpOK, {1024, 3}},   {Notice::DogBack, {}},
        {Notice::TreatOK, {1002, 30}},  {Notice::ReadBookOK, {1003, 1001, 1, 3}}, {Notice::DungeonBack, {1001}},
        {Notice::Salvation, {0, "Bea"}}};
    for (const auto& [kind, numbers] : notices) Notify(player, kind, numbers, services::Shown::InTheLog);
  });
  ui::Player::Click("MessageCenterBtn");
}

SWEEP(SurvivalRewardPanel, AtTheDesk) {
  model::Player().loginDays = 3;
  UIWindows::OpenWindow(WindowID::SurvivalRewardPanel);
  ui::Player::Click("click");
  RunSeconds(1);
}

SWEEP(GasBonusPanel, AtTheDesk) {
  ui::Player::Click("GasBtn");
  const int toBeTaken = std::exchange(model::Player().gasState, PlayerInfo::kGasBonusHeld);
  MsgCenter::SendMsgEasy(GasBonusPanel::UpdateState);
  Look("not today");
  model::Player().gasState = toBeTaken;
  MsgCenter::SendMsgEasy(GasBonusPanel::UpdateState);
  Look("to be taken");
  ui::Player::Click("ReceiveBtn");
  RunSeconds(1);
}

SWEEP(PBOverpraft, AtTheDesk) {
  UIWindows::OpenWindow(WindowID::PBOverpraft);
  Look("open");
  ui::Player::Click("AddPBBtn");
  RunSeconds(1.5, 0.1);
}

SWEEP(UserNickName, AtTheDesk) {
  MsgCenter::SendMsgEasy(UINickName::Show);
  Look("empty");
  ui::Player::Click("RandomBtn");
}

SWEEP(HotelProfile, AtTheDesk) {
  MsgCenter::SendMsgEasy(UIHotelProfile::Show);
}

SWEEP(BuildOpinion, AtTheDesk) {
  UIWindows::OpenWindow(WindowID::BuildOpinion);
}

SWEEP(OuterTask, AtTheDesk) {
  UIWindows::OpenWindow(WindowID::OuterTask);
}

}  // namespace
}  // namespace game
