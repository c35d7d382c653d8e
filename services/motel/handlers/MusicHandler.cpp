// The gramophone. PB buy a disc's time, and music brings the motel renown.
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/requests/FacilityRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

constexpr Code kOneDiscAtATime{1702};
constexpr const char* kDiscPlayed = "DiscPlayed";

void EndDisc(Player& player, const Timer& job) {
  const auto& disc = player.design.Get<game::DiscDataFix>(job.Carried<int>());
  player.Give(Renown(disc.DiscRecover));
  Notify(player, Notice::DiscOK, {disc.DiscId, disc.DiscRecover});
  player.Report({.what = kDiscPlayed, .id = job.Carried<int>()});
}

void TellDiscEnd(Player& player, const Timer& job) {
  if (const Building* gramophone = player.FindBuilding(job.buildingGUID))
    player.Push("OnMusicOK",
                player.WithStock({{"building", WriteNested(*gramophone)}, {"process", JobRecord(player, job)}}));
}

constexpr TimerKind kDisc{.name = "Disc", .isJob = true, .ends = EndDisc, .tells = TellDiscEnd};

Answer PlayDisc(Player& player, const game::GramophoneResquest& request) {
  const Building* gramophone = player.FindBuilding(request.buildingGUID);
  if (FindTimer(player, kDisc)) return kOneDiscAtATime;
  if (const Code code = CheckIdle(player, gramophone); code != Code::Ok) return code;
  if (!gramophone->Is(BuildType::Gramophone)) return Code::NotForThisBuilding;
  if (const auto no = game::rules::MayWorkIn(gramophone->status); no != game::rules::Refusal::None) return Code(no);
  const auto* disc = player.design.Find<game::DiscDataFix>(request.discID);
  if (!disc || disc->DiscTime <= 0) return Code::BadRequest;
  if (const Code code = player.Pay(Pb(disc->DiscCast)); code != Code::Ok) return code;

  Timer& job = StartJob(player, kDisc, *gramophone, disc->DiscTime);
  job.Carry(disc->DiscId);
  job.data = ToJsonText(json::object{{"discID", disc->DiscId}});
  return player.WithStock({{"building", WriteNested(*gramophone)}, {"process", JobRecord(player, job)}});
}

}  // namespace

FEATURE(Music) {
  feature.Serves(PlayDisc);
  feature.Runs(kDisc);
}

}  // namespace services
