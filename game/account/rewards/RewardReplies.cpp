// The answers about petrol, the credit and the rewards for days survived.
#include "game/audio/AudioController.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AliveDaysInfo.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

void FileDays(const JsonObject& reply) {
  for (const AliveDayNet& day : reply.Get<std::vector<AliveDayNet>>("days"))
    model::AliveDays().UpdateDays(day.day, day.award == 1);
}

void TakeGasState(const JsonObject& reply) {
  AnalysisResouce(reply);
  model::Player().UpdateGasTime(reply.Get<int>("nextTimeLeft"));
  Post(GasBonusPanel::UpdateState);
  Post(UIMainPanel::UpdateAccountRelate);
}

}  // namespace

NET_HANDLER(AliveResponse, StopWithTip) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  AudioController::Instance().SoundPlay("Sound/pick_up");
  if (!reply.Has("days")) return;
  FileDays(reply);
  Post(SurviveReward::Update);
}

// OnUpdateAliveDays also brings the number of days.
NET_HANDLER(OnUpdateAliveDays, StopWithTip) {
  FileDays(reply);
  reply.Take("login", model::Player().loginDays);
}

NET_HANDLER(ReceiveGasReponse, StopWithTip) {
  TakeGasState(reply);
  AudioController::Instance().SoundPlay("Sound/fuel");
}

NET_HANDLER(OnUpdateGasBonus, StopWithTip) {
  TakeGasState(reply);
}

NET_HANDLER(PBOverdraftResponse, StopWithTip) {
  AnalysisResouce(reply);
  Post(PvP_CastItemPanel::UpdatePb);
  AudioController::Instance().SoundPlay("Sound/coin");
  const auto limit = reply.Find<HeroEatPillTimeLimitNet>("limit");
  if (!limit) return;
  model::Player().UpdatePBOverdraft(*limit);
  Post(BuildPbOverdraft::Start, limit->eventGUID);
}

}  // namespace game
