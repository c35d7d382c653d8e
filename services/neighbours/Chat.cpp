// The chat. Every player is in the global channel from the moment that their chat line connects (see Realm::Arrive). A
// player in a match may join the channel of its room; the relay says who is in which room.
#include "engine/core/Strings.h"
#include "game/data/rules/Names.h"
#include "game/net/requests/NeighbourRequests.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr Code kLineTooLong{24800}, kNotInThatChannel{24801};
constexpr int kLongestLine = 200;

// Chatter numbers the lines of all players in one sequence, so that a game shows each line once.
struct Chatter {
  int lastLine = 0;
  FIELDS(Chatter, lastLine)
};

int NextLine(const Player& player) {
  int last = 0;
  for (const auto& [userID, account] : player.everyone.All())
    last = std::max(last, account.states.Of<Chatter>().lastLine);
  return last + 1;
}

std::string WithoutControls(std::string_view text) {
  std::string plain;
  for (const char character : text) plain += static_cast<unsigned char>(character) < ' ' ? ' ' : character;
  return std::string(engine::Trim(plain));
}

Answer JoinChannel(Player& player, const game::JoinChatRequest& request) {
  if (request.channel != game::kGlobalChannel && !player.IsInvited(request.channel)) return kNotInThatChannel;
  player.Join(request.channel);
  return json::object{{"channel", request.channel}};
}

// LeaveChannel also answers Ok to a player who is out already, because leaving the match may have ended the membership.
Answer LeaveChannel(Player& player, const game::LeaveChatRequest& request) {
  player.Leave(request.channel);
  return json::object{{"channel", request.channel}};
}

// The sender is the account of the line's token, whatever the client claims.
Answer Say(Player& player, const game::SendChatRequest& request) {
  const std::string line = WithoutControls(request.message);
  if (game::rules::IsBlank(line)) return Code::BadRequest;
  if (engine::CountUtf16Units(line) > kLongestLine) return kLineTooLong;
  if (player.account.nickname.empty()) return Code::NameEmpty;
  if (!player.IsIn(request.channel)) return kNotInThatChannel;
  const int id = player.State<Chatter>().lastLine = NextLine(player);
  player.Broadcast(request.channel, "onChat",
                   {{"messages", json::array{json::object{{"id", id},
                                                          {"type", request.channel == game::kGlobalChannel ? 0 : 1},
                                                          {"channel", request.channel},
                                                          {"from", {{"nickname", player.account.nickname}}},
                                                          {"to", ""},
                                                          {"message", line},
                                                          {"time", player.Now()}}}}});
  return Code::Ok;
}

}  // namespace

FEATURE(Chat) {
  feature.Keeps<Chatter>();
  feature.Serves(JoinChannel);
  feature.Serves(LeaveChannel);
  feature.Serves(Say);
}

}  // namespace services
