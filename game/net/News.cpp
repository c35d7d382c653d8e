#include "game/net/News.h"

#include <map>
#include <set>

#include "game/Common.h"
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/requests/AccountRequests.h"

namespace game {
namespace {

// ShownNews keeps the guids by player, because the news of two players who sign in on this machine may have the same
// guid.
struct ShownNews {
  std::set<std::pair<std::string, std::string>> guids;  // the player's id and the news' guid
};

// OutingEnds are kept by player and outing.
struct OutingEnds {
  std::map<std::pair<std::string, std::string>, OutingEnd> ends;
};

void SendReceipt(const std::string& guid) {
  ShownRequest receipt;
  receipt.guid = guid;
  receipt.Request();  // if the receipt is lost, the server sends the news again, and IsNew sends another receipt
}

}  // namespace

bool News::IsNew(const JsonObject& told) {
  const auto guid = told.Get<std::string>("guid");
  if (PerWorld<ShownNews>().guids.contains({model::Login().UserID, guid})) {
    SendReceipt(guid);
    return false;
  }
  std::vector<std::string>& unread = GameData::Dynamic().netClient.unreadNews;
  if (std::ranges::count(unread, guid)) return false;
  unread.push_back(guid);
  return true;
}

void News::HaveShown(const std::string& guid) {
  if (std::erase(GameData::Dynamic().netClient.unreadNews, guid) == 0) return;
  PerWorld<ShownNews>().guids.emplace(model::Login().UserID, guid);
  SendReceipt(guid);
}

OutingEnd& OutingEnd::Of(const std::string& outing) {
  return PerWorld<OutingEnds>().ends[{model::Login().UserID, outing}];
}

void OutingEnd::ForgetAll() {
  PerWorld<OutingEnds>().ends.clear();
}

}  // namespace game
