/*
 * Queues a service text for the player, unless the same text is still waiting, and hands on the
 * texts left in the older stored record.
 */
#include "services/motel/Tidings.h"

#include "services/motel/Feature.h"
#include "services/motel/News.h"

namespace services {
namespace {

// Earlier versions kept here what they had still to tell.
struct Tidings {
  int text = 0;
  std::vector<int> texts{};
  FIELDS(Tidings, text, texts)
};

bool TellFormerOnes(Player& player) {
  // Emptying the record in the same step keeps a later mending from telling these texts again.
  const Tidings former = std::exchange(player.State<Tidings>(), {});
  if (former.text) Tell(player, former.text);
  for (const int text : former.texts) Tell(player, text);
  return former.text || !former.texts.empty();
}

}  // namespace

void Tell(Player& player, int text) {
  const json::object notice = NoticeOf(text);
  if (!IsUntold(player, kServiceNotice, notice)) TellUntilShown(player, kServiceNotice, notice);
}

FEATURE(Tidings) {
  feature.Keeps<Tidings>();
  feature.Mends(TellFormerOnes);
}

}  // namespace services
