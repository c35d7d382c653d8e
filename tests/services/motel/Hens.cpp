// The example of services/README.md, which FeatureTest uses to test what the services offer: fed hens lay an egg.
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr Code kHensAreFed{28999};
constexpr int kLayingSeconds = 90;

struct Coop {
  int hens = 0, eggs = 0;
  FIELDS(Coop, hens, eggs)
};

struct FeedRequest {
  int food = 0;
  FIELDS(FeedRequest, food)
};

void PushCoop(Player& player) {
  player.Push("OnUpdateCoop", {{"coop", WriteNested(player.State<Coop>())}});
}

// The timer carries the food that Feed took, and each unit becomes one egg: food 2 brings two
// eggs. The amount comes from the timer because no request is at hand when the laying ends.
void Lay(Player& player, const Timer& timer) {
  player.State<Coop>().eggs += timer.Carried<int>();
  player.Report({.what = "Laid", .amount = timer.Carried<int>()});
  PushCoop(player);
}

constexpr TimerKind kLaying{.name = "Laying", .ends = Lay};

// The checks come before Pay and the timer after it, so a refused request costs nothing and a
// failed payment starts no laying. With three hens, food from 1 to 3 passes, while 0 and 4 are a
// BadRequest.
Answer Feed(Player& player, const FeedRequest& request) {
  if (request.food <= 0 || request.food > player.State<Coop>().hens) return Code::BadRequest;
  if (FindTimer(player, kLaying)) return kHensAreFed;
  if (const Code code = player.Pay(Food(request.food)); code != Code::Ok) return code;

  StartTimer(player, kLaying, kLayingSeconds).Carry(request.food);
  return player.WithStock({{"leftTime", kLayingSeconds}});
}

}  // namespace

FEATURE(Hens) {
  feature.Keeps<Coop>([](Player& player) { player.State<Coop>().hens = 3; });
  feature.Serves("logic.henHandler.feed", Feed);
  feature.Runs(kLaying);
  feature.AtLogin(PushCoop);
  feature.EachMorning([](Player& player) { ++player.State<Coop>().hens; });
}

}  // namespace services
