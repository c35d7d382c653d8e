#include "game/tutorial/steps/TeachRequest.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/NetHandler.h"

namespace game {

REQUEST(TeachRequest)

NET_HANDLER(TeachResponse, StopWithTip) {
  const std::optional<int> guide = reply.Find<int>("guideID");
  if (!guide) return;
  std::vector<int>& finished = model::Player().teachGuides;
  if (std::ranges::find(finished, *guide) == finished.end()) finished.push_back(*guide);
  Post(EventSceneCheck::NextEvent, *guide);
}

}  // namespace game
