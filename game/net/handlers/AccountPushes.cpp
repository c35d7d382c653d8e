// Handlers for the rest of the burst that follows a sign-in: mail, achievements, rewards, relief, missions, the car,
// the away report.
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// Files account news from the server in the model, and posts a message where a panel or the
// message log has to follow. Mail comes in through both UpdateEmails and ShowAchievement, and
// FileMail treats the two alike. The away report is not posted: it is stored, and a flag says that
// it is there to be shown.
void FileMail(const std::vector<EmailItemShow>& mails) {
  const size_t before = model::Mail().allEmail.Size();
  for (const EmailItemShow& mail : mails) model::Mail().UpdateEmailInfo(mail);
  // Only a mailbox that has grown rings, and it rings once per push: two new mails among five give
  // one ring, while changes to known mails give none.
  if (model::Mail().allEmail.Size() > before) RingAtHome();
}

// TellIfReached names a goal that has just been reached, unless it is the current one, whose strip says so.
void TellIfReached(const AchievementNet& now) {
  const AchievementNet* before = model::Achievements().allAchievement.Find(now.achievementID);
  const auto* goal = GameData::Static().StaticFix<AchievementFixData>(now.achievementID);
  // Only the step from not achieved to achieved is news. A goal that the model does not know yet
  // stays silent even if it is already achieved, so the first list does not announce old
  // successes.
  if (!goal || !before || before->achieved == 1 || now.achieved != 1) return;
  if (now.achievementID == model::Achievements().currAchieveID) return;
  Post(BuildMessageLog::ShowString, NewsOfReaching(*goal));
}

}  // namespace

NET_HANDLER(UpdateEmails, StopWithTip) {
  FileMail(reply.Require<std::vector<EmailItemShow>>("emails"));
  Post(BuildEmail::ShowEmail);
}

NET_HANDLER(ShowAchievement, StopWithTip) {
  model::Achievements().getSeverAchievementInfo = true;
  for (const AchievementNet& record : reply.Get<std::vector<AchievementNet>>("achievements")) {
    // This must come before the update, because TellIfReached compares the record with the one
    // still in the model. Afterwards both would say achieved, and nothing would be announced.
    TellIfReached(record);
    model::Achievements().UpdateAchievementInfo(record);
  }
  Post(BuildAchievement::UpdateAchievementPanel);
  FileMail(reply.Get<std::vector<EmailItemShow>>("emails"));
}

NET_HANDLER(OnUpdateSalvation, StopWithTip) {
  // Without a "salvation" record the player's data stays as it is, but the panel still sets up its
  // buttons again.
  if (auto request = reply.Find<SalvationNet>("salvation")) model::Player().UpdateSalvation(*request);
  Post(ReliefPanel::InitButtonData);
}

NET_HANDLER(OnHelped, StopWithTip) {
  AnalysisResouce(reply);
}

NET_HANDLER(OnUpdateMissionCount, Silent) {
  for (const MissionCountNet& count : reply.Get<std::vector<MissionCountNet>>("missionCounts"))
    model::Missions().AddMissionCount(count);
}

NET_HANDLER(OnUpdateMissionHistory, StopWithTip) {
  // The pushed list replaces the old one as a whole; nothing is merged.
  model::Missions().teachList = reply.Get<std::vector<MissionHistory>>("missionHistories");
}

NET_HANDLER(OnUpdateCar, StopWithTip) {
  model::Dungeon().UpdateCarData(reply.Require<CarNet>("car"));
}

NET_HANDLER(UnseenResponse, Silent) {}

NET_HANDLER(ShownResponse, Silent) {}

NET_HANDLER(OnUpdateOfflineHistory, StopWithTip) {
  NetClientData& client = GameData::Dynamic().netClient;
  client.historyNet = reply.Require<OfflineHistoryNet>("history");
  // Set after the history is stored, so whoever finds the flag set also finds the report that
  // belongs to it.
  client.logStatisticShow = true;
}

}  // namespace game
