#include "game/tutorial/steps/TeachRequest.h"

#include "game/account/Event_Teach.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"

namespace game {

REQUEST(TeachRequest)

void TeachRequest::SkipLessons() {
  HOOK(&TeachRequest::SkipLessons);
  TeachRequest request;
  request.guideID = int(Event_Teach::TeachBuild_BuildCheck_8);
  if (!request.Request() && NetBehaviour::Instance()) NetBehaviour::Instance()->ReportNoLine();
}

// If the guide is among the finished ones, the server has received the report. Otherwise the report is sent again.
ANSWER_LOST(TeachResponse) {
  TeachRequest told;
  told.guideID = lost.message.Get<int>("guideID");
  if (std::ranges::count(model::Player().teachGuides, told.guideID) > 0)
    Post(EventSceneCheck::NextEvent, told.guideID);
  else
    told.Request();
}

NET_HANDLER(TeachResponse, StopWithTip) {
  const std::optional<int> guide = reply.Find<int>("guideID");
  if (!guide) return;
  std::vector<int>& finished = model::Player().teachGuides;
  if (std::ranges::find(finished, *guide) == finished.end()) finished.push_back(*guide);
  Post(EventSceneCheck::NextEvent, *guide);
}

}  // namespace game
