/*
 * Holds news in the player's record until a receipt names it. TellUntilShown stores and pushes a
 * piece, each login sends again what is left, and TakeReceipt removes by guid. All of them share
 * one News record, oldest entry first.
 */
#include "services/motel/News.h"

#include <boost/json/parse.hpp>

#include "game/net/requests/AccountRequests.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr size_t kMostUntold = 10;  // for clients that never send a receipt

struct UntoldNews {
  std::string guid{}, name{};
  std::string body{};  // JSON
  FIELDS(UntoldNews, guid, name, body)
};

struct News {
  std::vector<UntoldNews> untold{};
  FIELDS(News, untold)
};

void TellAgain(Player& player) {
  for (const UntoldNews& news : player.State<News>().untold) {
    json::object body = json::parse(news.body).as_object();
    body["isLate"] = true;
    player.Push(news.name, std::move(body));
  }
}

// A receipt that matches nothing, such as a second one for the same news, is still answered with
// Ok.
Answer TakeReceipt(Player& player, const game::ShownRequest& receipt) {
  std::erase_if(player.State<News>().untold, [&](const UntoldNews& news) { return news.guid == receipt.guid; });
  return Code::Ok;
}

}  // namespace

void TellUntilShown(Player& player, const std::string& name, json::object body) {
  std::vector<UntoldNews>& untold = player.State<News>().untold;
  const std::string guid = player.NewGuid('n');
  // Set before the text is stored, so that the first push and the repeats carry the same guid.
  body["guid"] = guid;
  untold.push_back({guid, name, ToJsonText(body)});
  // The eleventh entry drives out the oldest.
  if (untold.size() > kMostUntold) untold.erase(untold.begin());
  player.Push(name, std::move(body));
}

bool IsUntold(const Player& player, const std::string& name, const json::object& body) {
  return std::ranges::any_of(player.State<News>().untold, [&](const UntoldNews& news) {
    json::object told = json::parse(news.body).as_object();
    // The stored body has a guid that the caller's lacks; left in, it would keep the two from
    // being equal.
    told.erase("guid");
    return news.name == name && told == body;
  });
}

void ForgetUntold(Player& player, const std::string& name) {
  std::erase_if(player.State<News>().untold, [&](const UntoldNews& news) { return news.name == name; });
}

FEATURE(News) {
  feature.Keeps<News>();
  feature.Serves(TakeReceipt);
  feature.AtLogin(TellAgain);
}

}  // namespace services
