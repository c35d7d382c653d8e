#include "game/base/night/NightCourier.h"

#include "game/base/heroes/WayHome.h"
#include "game/base/night/KeptNight.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/TellAtHome.h"

namespace game {
namespace {

constexpr float kCourierRetrySeconds = 1;
constexpr TxT kReportCameTooLate{16090};

void SendStartNight(int method) {
  StartNightRequest request;
  request.method = method;
  request.Request();
}

}  // namespace

// The night has already begun in the yard. If the server refuses the supper that was chosen, the request is therefore
// sent again without a supper.
void NightCourier::StartNight() {
  BeginNight(Owner().Get<UnitManager>()->supper);
}

void NightCourier::BeginNight(int method) {
  const auto eatWhatThereIs = [this](const NetMessage& outcome) {
    Owner().Get<UnitManager>()->supperMoney.reset();
    if (!outcome.OK()) letters_.push_front({[] { SendStartNight(0); }});
  };
  Enqueue({[method] { SendStartNight(method); }, eatWhatThereIs});
}

void NightCourier::Skip() {
  const auto moveOn = [this](NightStage stage) {
    Owner().Get<UnitManager>()->stage = stage;
    UIWindows::Outdate();  // the evening's choice is open at dusk only
  };
  moveOn(NightStage::Dawn);
  const auto burnt = Stock::SetAside({Stock::Of(IdentityValueType::Energy, night::LostAsleep().fuel)});
  const auto goBackToDuskIfRefused = [moveOn, burnt](const NetMessage& outcome) {
    if (!outcome.OK()) moveOn(NightStage::Dusk);
  };
  Enqueue({[] { SkipNightRequest().Request(); }, goBackToDuskIfRefused});
}

void NightCourier::Report() {
  const UnitManager& units = *Owner().Get<UnitManager>();
  SendDefenceModuleResultRequest report;
  report.usedFuel = model::Player().useFuel;
  report.robots = units.useSweepingCount;
  for (const auto& [name, unit] : units.allBuildingUnit)
    report.buildings.push_back({unit->Record()->buildingGUID, unit->HitPoints()});
  for (const auto& [name, building] : units.destroyedBuildingUnit) report.buildings.push_back({building->buildingGUID});
  report.items.emplace_back();
  KeptNight{model::Player().currDays, units.supper, report}.Keep();
  Report(report);
}

void NightCourier::Report(const SendDefenceModuleResultRequest& report) {
  const auto burnt = Stock::SetAside({Stock::Of(IdentityValueType::Energy, report.usedFuel)});
  Enqueue({[report] { report.Request(); }, [burnt](const NetMessage&) { KeptNight::Forget(); }});
}

void NightCourier::DropOutdatedNight() {
  const std::optional<KeptNight> night = KeptNight::Find();
  if (!night || night->day == model::Player().currDays) return;
  KeptNight::Forget();
  TellAtHome(TxTExtensions::txt(kReportCameTooLate));
}

bool NightCourier::FinishKeptNight() {
  DropOutdatedNight();
  const std::optional<KeptNight> night = KeptNight::Find();
  if (!night) return false;
  if (model::Player().dayType == DayType::Day) BeginNight(night->supper);
  Report(night->report);
  StartDay();
  return true;
}

void NightCourier::StartDay() {
  if (std::exchange(askedForDay_, true)) return;
  Owner().Get<UnitManager>()->stage = NightStage::Dawn;
  Enqueue({[] { StartDayRequest().Request(); }, [this](const NetMessage& outcome) { OnMorning(outcome); }});
}

// If the day that the server has begun is over already, or the server has refused to begin it, UnitManager's check goes
// on from there.
void NightCourier::OnMorning(const NetMessage& outcome) {
  askedForDay_ = false;
  Owner().Get<UnitManager>()->stage = NightStage::Day;
  model::Player().canStartNight = outcome.OK() && model::Player().DayHasRunOut();
  model::Player().reconnect2Day = !outcome.OK();
}

void NightCourier::Enqueue(Letter letter) {
  letters_.push_back(std::move(letter));
  SendFirst();
}

void NightCourier::OnFrame() {
  if (!letters_.empty() && (retryIn_ -= Clock::UnscaledDelta()) <= 0) SendFirst();
}

void NightCourier::SendFirst() {
  if (underWay_) return;
  retryIn_ = kCourierRetrySeconds;
  underWay_ = RequestLock::Around(&Owner(), letters_.front().send, Act<&NightCourier::TakeOutcome>(this));
}

void NightCourier::TakeOutcome(const NetMessage& outcome) {
  underWay_ = false;
  const bool isLost = outcome.code == NetCode::LINE_LOST, isServerFault = IsServerFault(outcome.code);
  retryIn_ = isServerFault ? kReportAgainAfter : 0;  // a lost line is back by now
  if (isLost || isServerFault) return;
  const Letter letter = std::move(letters_.front());
  letters_.pop_front();
  if (letter.answered) letter.answered(outcome);
}

TYPES(NightCourier);

}  // namespace game
