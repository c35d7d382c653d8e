#include "game/net/handlers/TellAtHome.h"

#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/net/NetHandler.h"
#include "game/net/News.h"

namespace game {

void TellAtHome(const std::string& words, const std::string& news, std::function<bool()> holds) {
  const auto isMeant = [holds = std::move(holds), player = model::Login().UserID] {
    const std::string& present = model::Login().UserID;  // empty before a sign-in
    return (present.empty() || present == player) && (!holds || holds());
  };
  kit::Arrival notice{.id = news.empty() ? words : news, .holds = isMeant, .words = [words] { return words; }};
  if (!news.empty()) notice.read = [news] { News::HaveShown(news); };
  kit::Arrivals::HandIn(std::move(notice));
}

// OnServiceNotice says what the player must know about the saved game: for example that it had to go on from an earlier
// state. That it cannot be saved is no news that is kept.
NET_HANDLER(OnServiceNotice, Silent) {
  if (reply.Has("guid") && !News::IsNew(reply)) return;
  TellAtHome(TxTExtensions::txt(TxT(reply.Get<int>("text"))), reply.Get<std::string>("guid"));
}

}  // namespace game
