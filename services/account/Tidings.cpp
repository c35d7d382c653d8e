#include "services/account/Tidings.h"

#include "services/motel/Feature.h"

namespace services {
namespace {

struct Tidings {
  int text = 0;
  FIELDS(Tidings, text)
};

void Tell(Player& player) {
  if (const int text = std::exchange(player.State<Tidings>().text, 0)) player.Push(kServiceNotice, NoticeOf(text));
}

}  // namespace

void TellLater(Player& player, int text) {
  player.State<Tidings>().text = text;
}

FEATURE(Tidings) {
  feature.Keeps<Tidings>();
  feature.AtLogin(Tell);
}

}  // namespace services
