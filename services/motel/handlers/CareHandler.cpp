// The training pool, the treatment room and the desk. Each takes one hero at a time: for the day's free session, or for
// a course, which has a price and brings more. Both can be paused.
#include <cmath>

#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

using game::HeroPROP;
using game::TrainType;
using game::rules::Refusal;

constexpr Code kBookIsOwned{12804};
constexpr int kCareProcess = 2;  // paused care stays at its building beside a repair

// Both members refer to records found in the player's data, so a Patient is meant for use within
// one call and must not be kept while heroes or buildings are added or removed.
struct Patient {
  Hero& hero;
  Building& building;
};

// Care jobs are started with exactly one hero, which is why the first entry is enough. Both
// lookups are dereferenced, so hero and building must exist for as long as the timer does.
Patient PatientOf(const Player& player, const Timer& job) {
  return {*player.FindHero(job.heroIdList.at(0)), *player.FindBuilding(job.buildingGUID)};
}

// Cure returns how much radiation there was to remove.
int Cure(Player& player, const Hero& hero, int radiation) {
  Growth& growth = GrowthOf(player, hero);
  // The stored value stops at 0, and the exchange hands back the old one. Removing 50 from 30
  // leaves 0 and returns 30; removing 50 from 80 leaves 30 and returns 50.
  const int before = std::exchange(growth.radiation, std::max(0, growth.radiation - radiation));
  // The treatment counts even if there was no radiation to remove.
  ++growth.treated;
  return before - growth.radiation;
}

// EndSession and EndCourse share this, so a free session and a paid course are reported as the
// same happening.
void ReportCare(Player& player, const Patient& patient) {
  player.Report({.what = happened::kCaredFor,
                 .id = patient.building.buildingID,
                 .buildingGUID = patient.building.buildingGUID,
                 .heroGUID = patient.hero.heroGUID});
}

// GainFrom returns the gain in hundredths of a point. A hero who has reached the attribute's limit gains nothing.
int GainFrom(const Player& player, const Hero& hero, HeroPROP attribute, float points) {
  // The gain is measured around Grow and not taken from `points`, because the limit may swallow
  // part of it.
  const float before = AttributeOf(player, hero, attribute);
  Grow(player, hero, attribute, points);
  // Rounding matters, since a float difference may fall just short of a whole hundredth. From 9.98
  // to 10.00 the product can come out as 1.9999, which a plain cast would turn into 1 instead of
  // 2.
  return int(std::lround(100 * (AttributeOf(player, hero, attribute) - before)));
}

void EndSession(Player& player, const Timer& job) {
  const Patient patient = PatientOf(player, job);
  const Building& building = patient.building;
  // The dereference relies on CheckAdmission, which refuses a building without a session before
  // StartSession creates the timer.
  const game::rules::CareSession& session = *game::rules::SessionAt(BuildType(building.buildingID));
  const float effect =
      game::rules::StrengthEffect(player.design.Get<game::OfflineBuildingFixedData>(building.buildingID),
                                  building.enhanceLevel, building.enhanceValue);
  // The order of this array is the layout of the notice: hero, building type, then one gain for
  // each entry of session.gains in the same order. The gains are applied while the array is
  // filled, so this loop is not only for the message.
  json::array told{patient.hero.heroID, building.buildingID};
  for (const auto& gain : session.gains)
    told.emplace_back(GainFrom(player, patient.hero, gain.attribute, gain.points * effect));
  if (session.radiationRemoved > 0) {
    const int removed = Cure(player, patient.hero, session.RadiationRemoved(effect));
    // A session that found no radiation sends no TreatOK, but SessionOK still follows.
    if (removed > 0) Notify(player, Notice::TreatOK, {patient.hero.heroID, removed});
  }
  Notify(player, Notice::SessionOK, std::move(told));
  ReportCare(player, patient);
}

// The records of all heroes are sent, not just the one who was treated. TellCourseEnd builds on
// this message too.
void TellSessionEnd(Player& player, const Timer& job) {
  player.Push("OnOfflineTrainDone",
              {{"buildingGUID", job.buildingGUID}, {"processID", job.processID}, {"heros", HeroRecords(player)}});
}

// EndCourse raises the attribute after every training programme, but for a book only after its last reading.
void EndCourse(Player& player, const Timer& job) {
  const Patient patient = PatientOf(player, job);
  // BeginCourse stored this number, and the building's type decides which table it belongs to: a
  // treatment, a programme or a book. PriceOf reads it by the same rule.
  const int id = job.Carried<int>();
  if (patient.building.Is(BuildType::TreatMent)) {
    // Unlike at the end of a session, the notice goes out whatever the amount removed, because the
    // player has paid for this cure.
    const int removed = Cure(player, patient.hero, player.design.Get<game::TreatMentFix>(id).RotationVal);
    Notify(player, Notice::TreatOK, {patient.hero.heroID, removed});
  } else if (patient.building.Is(BuildType::Training)) {
    const auto& programme = player.design.Get<game::TrainFix>(id);
    // For a programme, `level` is the number of completed sessions. StartProgramme passes the same
    // count to MayTrain, so it goes up only here, when the course ends.
    const int sessions = ++TrainingOf(player, patient.hero, TrainType::Train, id).level;
    Grow(player, patient.hero, HeroPROP(programme.AbilityClass), float(programme.AddEnergy));
    Notify(player, Notice::TrainOK, {patient.hero.heroID, id, sessions});
  } else {
    const auto& book = player.design.Get<game::Item_25BookFix>(id);
    game::TrainItemNet& read = TrainingOf(player, patient.hero, TrainType::Read, id);
    // For a book, `exp` counts the readings and `level` is just 0 or 1. With a MaxReadCount of 3,
    // the first two readings leave level 0; the third makes 3 >= 3 true, sets level 1 and raises
    // the attribute. StartBook takes that 1 as the sign that the hero knows the book.
    read.level = ++read.exp >= book.MaxReadCount;
    if (read.level == 1) Grow(player, patient.hero, HeroPROP(book.AbilityClass), float(book.AddEnergy));
    Notify(player, Notice::ReadBookOK, {patient.hero.heroID, id, read.level, read.exp});
  }
  ReportCare(player, patient);
}

// PriceOf is empty for a book, which is not used up.
std::vector<ItemInfo> PriceOf(const Player& player, const Building& building, int course, float seconds) {
  // Only a training programme's price depends on `seconds`; a cure's price comes from its table
  // row alone.
  if (building.Is(BuildType::TreatMent)) return game::rules::PriceOf(player.design.Get<game::TreatMentFix>(course));
  if (!building.Is(BuildType::Training)) return {};
  return game::rules::PriceOf(player.design.Get<game::TrainFix>(course), player.TypeOf(building), seconds);
}

void RefundCourse(Player& player, const Timer& job) {
  const Building& building = *player.FindBuilding(job.buildingGUID);
  // Used and remaining time add up to the whole course, so the refund does not shrink as time
  // passes. A 600-second course broken off after 200 gives 200 + 400, and the price is reckoned
  // for 600 seconds. For a book the list is empty and nothing is given.
  for (const ItemInfo& item : PriceOf(player, building, job.Carried<int>(), float(job.usedTime + job.leftTime)))
    player.Give(item);
}

// A course also changes the training records, which a plain session leaves alone, so they are
// pushed in addition.
void TellCourseEnd(Player& player, const Timer& job) {
  TellSessionEnd(player, job);
  player.Push("OnUpdateTrains", {{"trains", TrainingRecords(player)}});
}

// There is no breaksOff here, because a session has no price to give back.
constexpr TimerKind kCareSession{
    .name = "CareSession", .blocksHeroes = true, .isJob = true, .ends = EndSession, .tells = TellSessionEnd};
constexpr TimerKind kCareCourse{.name = "CareCourse",
                                .blocksHeroes = true,
                                .isJob = true,
                                .ends = EndCourse,
                                .tells = TellCourseEnd,
                                .breaksOff = RefundCourse};

// A null building gives null, so callers can pass the result of FindBuilding straight in.
// CheckAdmission refuses a place that is taken, so a building should hold a session or a course
// but not both.
Timer* CareAt(const Player& player, const Building* building) {
  if (!building) return nullptr;
  Timer* session = FindTimer(player, kCareSession, building->buildingGUID);
  return session ? session : FindTimer(player, kCareCourse, building->buildingGUID);
}

// CheckAdmission is for the day's session or, with `courseAt`, for a course at a building of that type.
Code CheckAdmission(Player& player, const auto& request, std::optional<BuildType> courseAt = {}) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  const Hero* hero = player.FindHero(request.heroGUID);
  if (!building) return Code::NoSuchBuilding;
  if (!hero) return Code::NoSuchHero;
  // SessionAt also serves as the test for a place of care, so even a course needs a building that
  // has a session.
  const auto* session = game::rules::SessionAt(BuildType(building->buildingID));
  if (!session || (courseAt && !building->Is(*courseAt))) return Code::NotForThisBuilding;
  // The day's session and the courses draw on different allowances. Where a kind of course has no
  // ration the value stays empty, and the 1 passed as sessionsLeft below keeps the allowance from
  // being the reason for a refusal.
  const std::optional<ActivityType> ration = courseAt ? game::rules::RationOfCourses(*courseAt) : session->activity;
  const Timer* care = CareAt(player, building);
  // The rule is told separately whether the place is taken and whether the same hero holds it, so
  // the two cases can be refused differently. The test of `care` must come before its hero list is
  // read, since an empty place has no timer.
  const auto no = game::rules::MayBeginCare({.building = building->status,
                                             .isTaken = care != nullptr,
                                             .isOwnPlace = care && care->heroIdList.at(0) == request.heroGUID,
                                             .jobRuns = CheckIdle(player, building) != Code::Ok,
                                             .sessionsLeft = ration ? player.AllowanceLeft(*hero, *ration) : 1});
  // The building's reasons come first; whether the hero is free is asked only when nothing there
  // stands in the way.
  return no == Refusal::None ? CheckFree(player, hero) : Code(no);
}

// Call this only after CheckAdmission has returned Ok for the same request, because it
// dereferences both lookups without a test. A Timer goes to the other overload, which is not a
// template.
Patient PatientOf(const Player& player, const auto& request) {
  return {*player.FindHero(request.heroGUID), *player.FindBuilding(request.buildingGUID)};
}

// The count goes up when care begins, not when it ends, and the push must follow the increment to
// show the new number.
void UseAllowance(Player& player, const Hero& hero, ActivityType type) {
  ++player.ActivityOf(hero.heroGUID, type).accumulated;
  player.PushActivities();
}

Answer StartSession(Player& player, const game::StartOfflineTrainRequest& request) {
  if (const Code code = CheckAdmission(player, request); code != Code::Ok) return code;
  const auto [hero, building] = PatientOf(player, request);
  const game::rules::CareSession& session = *game::rules::SessionAt(BuildType(building.buildingID));
  UseAllowance(player, hero, session.activity);

  // session.seconds is a key into the design values, not a duration, so Value has to resolve it. A
  // copy of the timer is enough here, because a session carries no further data.
  const Timer job =
      StartJob(player, kCareSession, building, player.design.Value(session.seconds), {hero.heroGUID}, kCareProcess);
  return json::object{{"process", JobRecord(player, job)},
                      {"activity", WriteNested(player.ActivityOf(hero.heroGUID, session.activity))}};
}

// Building and hero must both match, so a request cannot pause or resume the care of another hero
// at the same place. PauseCare and ResumeCare hand a null result on to PauseJob and ResumeJob and
// dereference it only after an Ok.
Timer* OwnCare(const Player& player, const auto& request) {
  Timer* job = CareAt(player, player.FindBuilding(request.buildingGUID));
  return job && job->heroIdList.at(0) == request.heroGUID ? job : nullptr;
}

Answer PauseCare(Player& player, const game::PauseOfflineTrainRequest& request) {
  Timer* job = OwnCare(player, request);
  if (const Code code = PauseJob(job); code != Code::Ok) return code;
  return json::object{{"process", JobRecord(player, *job)}};
}

Answer ResumeCare(Player& player, const game::ResumeOfflineTrainRequest& request) {
  Timer* job = OwnCare(player, request);
  if (const Code code = ResumeJob(player, job); code != Code::Ok) return code;
  return json::object{{"process", JobRecord(player, *job)}};
}

Answer BeginCourse(Player& player, const Patient& patient, const char* key, int id, float seconds) {
  // This has to be a reference, because the id and the data below must reach the stored timer and
  // not a copy. Fractions of a second are rounded up, so 90.2 becomes 91 and a course never runs
  // shorter than reckoned.
  Timer& job =
      StartJob(player, kCareCourse, patient.building, int(std::ceil(seconds)), {patient.hero.heroGUID}, kCareProcess);
  // EndCourse and RefundCourse read the id back from here. The next line stores it again as JSON
  // under the course's own key, for instance {"trainID": 7}, and both are set before JobRecord
  // describes the job.
  job.Carry(id);
  job.data = ToJsonText(json::object{{key, id}});
  return player.WithStock({{"building", WriteNested(patient.building)}, {"process", JobRecord(player, job)}});
}

Answer StartProgramme(Player& player, const game::TrainRequest& request) {
  if (const Code code = CheckAdmission(player, request, BuildType::Training); code != Code::Ok) return code;
  const Patient patient = PatientOf(player, request);
  const auto* programme = player.design.Find<game::TrainFix>(request.trainID);
  if (!programme) return Code::BadRequest;
  const game::BuildingLvFix& level = player.LevelOf(patient.building);
  // This count of completed sessions goes to MayTrain together with the levels of the building and
  // the hero.
  const int sessions = TrainingSoFar(player, patient.hero, TrainType::Train, request.trainID).level;
  if (const auto no = game::rules::MayTrain(*programme, level.BuildingLv, patient.hero.level, sessions);
      no != Refusal::None)
    return Code(no);
  UseAllowance(player, patient.hero, ActivityType::Train);

  const int coaching = EmblemPercent(player, patient.hero, game::EmblemType::Build_Treatment);
  // Only programmes pass an emblem percentage; StartCure and StartBook leave that argument out.
  // The result also goes into the price, so price and duration must use the same `seconds`.
  const float seconds = game::rules::CourseSeconds(programme->Time, &level, coaching);
  if (const Code code = player.Pay(PriceOf(player, patient.building, request.trainID, seconds)); code != Code::Ok)
    return code;
  return BeginCourse(player, patient, "trainID", request.trainID, seconds);
}

// StartCure uses no allowance of the day, because cures are paid for.
Answer StartCure(Player& player, const game::TreateRequest& request) {
  if (const Code code = CheckAdmission(player, request, BuildType::TreatMent); code != Code::Ok) return code;
  const Patient patient = PatientOf(player, request);
  const auto* cure = player.design.Find<game::TreatMentFix>(request.treatmentID);
  if (!cure) return Code::BadRequest;
  // The hero's present radiation decides this before anything is paid.
  if (const auto no = game::rules::MayCure(GrowthOf(player, patient.hero).radiation); no != Refusal::None)
    return Code(no);
  const float seconds = game::rules::CourseSeconds(cure->Time, &player.LevelOf(patient.building));
  if (const Code code = player.Pay(PriceOf(player, patient.building, request.treatmentID, seconds)); code != Code::Ok)
    return code;
  return BeginCourse(player, patient, "treatmentID", request.treatmentID, seconds);
}

Answer StartBook(Player& player, const game::ReadRequest& request) {
  if (const Code code = CheckAdmission(player, request, BuildType::Desk); code != Code::Ok) return code;
  const Patient patient = PatientOf(player, request);
  const auto* book = player.design.Find<game::Item_25BookFix>(request.bookID);
  if (!book) return Code::BadRequest;
  // Owning one copy is enough. The book is counted but not taken, so it can be read again and by
  // other heroes.
  if (player.Count({ItemType::Book, request.bookID}) < 1) return Code::NotEnoughItems;
  // A book read in part is not yet known: level stays 0 until EndCourse has counted the last
  // reading, so the hero may come back for the rest.
  const bool knowsIt = TrainingSoFar(player, patient.hero, TrainType::Read, request.bookID).level >= 1;
  if (const auto no = game::rules::MayRead(*book, patient.hero.level, knowsIt); no != Refusal::None) return Code(no);
  // The allowance is used after the last check, and BeginCourse has no refusal of its own.
  UseAllowance(player, patient.hero, ActivityType::Read);
  return BeginCourse(player, patient, "bookID", request.bookID,
                     game::rules::CourseSeconds(book->Time, &player.LevelOf(patient.building)));
}

Answer BuyBook(Player& player, const game::ShopsRequest& order) {
  const auto* book = player.design.Find<game::Item_25BookFix>(order.item.itemID);
  // A count other than 1 is refused, because a player owns a book once and reading does not use it
  // up. The item type is tested as well, since the table lookup goes by the id alone.
  if (!book || ItemType(order.item.itemType) != ItemType::Book || order.item.count != 1) return Code::BadRequest;
  // This comes before the payment, so ordering an owned book again costs nothing.
  if (player.Count({ItemType::Book, book->itemID}) > 0) return kBookIsOwned;
  if (const Code code = player.Pay(Pb(book->BookPrice)); code != Code::Ok) return code;
  player.Give({ItemType::Book, book->itemID, 1});
  return player.WithStock();
}

}  // namespace

FEATURE(Care) {
  feature.Serves(StartSession);
  feature.Serves(PauseCare);
  feature.Serves(ResumeCare);
  feature.Serves(StartProgramme);
  feature.Serves(StartCure);
  feature.Serves(StartBook);
  feature.Serves(BuyBook);
  // Both kinds must be registered, since each brings its own handlers for the end of the care, and
  // only the course has one for being broken off.
  feature.Runs(kCareSession);
  feature.Runs(kCareCourse);
}

}  // namespace services
