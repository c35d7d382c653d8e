#include "services/motel/Tidings.h"

#include "services/motel/Feature.h"

namespace services {
namespace {

struct Tidings {
  int text = 0;  // for accounts of earlier versions, which kept one text only
  std::vector<int> texts{};
  FIELDS(Tidings, text, texts)
};

}  // namespace

void TellLater(Player& player, int text) {
  std::vector<int>& texts = player.State<Tidings>().texts;
  if (std::ranges::find(texts, text) == texts.end()) texts.push_back(text);
}

void TellNow(Player& player) {
  if (const int text = std::exchange(player.State<Tidings>().text, 0)) TellLater(player, text);
  for (const int text : std::exchange(player.State<Tidings>().texts, {})) player.Push(kServiceNotice, NoticeOf(text));
}

FEATURE(Tidings) {
  feature.Keeps<Tidings>();
  feature.AtLogin(TellNow);
}

}  // namespace services
