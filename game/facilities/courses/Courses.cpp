#include "game/facilities/courses/Courses.h"

#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

constexpr TxT kProgrammes{12014}, kCures{12015}, kBooks{12016}, kCureGain{12017};

TrainItemNet RecordOf(int heroId, TrainType type, int id) {
  return model::Trains().GetTrainNetData(heroes::Record(heroId).heroGUID, int(type), id);
}

std::string PercentOf(int done, int all) {
  return TxTExtensions::txt_f(TxT::item_percent_f1, all > 0 ? 100 * done / all : 0);
}

std::string GainOf(int points, int attribute) {
  return TxTExtensions::txt_f(TxT::train_getPower, points, heroes::NameOf(HeroPROP(attribute)));
}

// `level` is the level that the hero or the building must have reached.
void Judge(Course& course, rules::Refusal refusal, int level = 0) {
  constexpr TxT kBuildingLevel{12032};
  course.finished = refusal == rules::Refusal::CourseIsFinished;
  if (refusal == rules::Refusal::None || course.finished) return;
  course.lock = refusal == rules::Refusal::HeroTooLow       ? heroes::NeedsBioLevel(level)
                : refusal == rules::Refusal::BuildingTooLow ? TxTExtensions::txt_f(kBuildingLevel, level)
                                                            : TxTExtensions::txt(TxT(refusal));
}

std::vector<Course> ListProgrammes(const BuildingNet& building, int heroId) {
  const int saved = heroes::EmblemPercent(heroId, EmblemType::Build_Treatment);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
  std::vector<Course> courses;
  if (!type) return courses;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<TrainFix>()) {
    const int sessions = RecordOf(heroId, TrainType::Train, id).level;
    Course& course = courses.emplace_back();
    course.id = id;
    course.name = row->TrainName;
    course.description = Format(row->AbilityClassName, row->AddEnergy);
    course.gain = GainOf(row->AddEnergy, row->AbilityClass);
    Judge(course, rules::MayTrain(*row, building.BuildingLv(), heroes::Record(heroId).bioLevel, sessions),
          row->UnLockLevel);
    course.progress =
        course.finished ? TxTExtensions::txt(TxT::role_hasCompleted) : PercentOf(sessions, row->MaxTrainCount);
    course.atlas = row->CoverAtlasName;
    course.icon = row->CoverAtlasIcon;
    course.backAtlas = row->BGAtlasName;
    course.backIcon = row->BGIconName;
    course.seconds = rules::CourseSeconds(row->Time, building.Level(), saved);
    course.price = rules::PriceOf(*row, *type, course.seconds);
  }
  return courses;
}

std::vector<Course> ListCures(const BuildingNet& building, int heroId) {
  const rules::Refusal refusal = rules::MayCure(heroes::Record(heroId).currRadiation);
  std::vector<Course> courses;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<TreatMentFix>()) {
    courses.push_back({.id = id,
                       .name = row->TreatMentName,
                       .description = row->TreatDes,
                       .gain = TxTExtensions::txt_f(kCureGain, row->RotationVal),
                       .atlas = row->AtlasName,
                       .icon = row->IconName,
                       .seconds = rules::CourseSeconds(row->Time, building.Level()),
                       .price = rules::PriceOf(*row)});
    Judge(courses.back(), refusal);
  }
  return courses;
}

std::vector<Course> ListBooks(const BuildingNet& building, int heroId) {
  std::vector<Course> courses;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<Item_25BookFix>()) {
    const TrainItemNet read = RecordOf(heroId, TrainType::Read, id);
    Course& course = courses.emplace_back();
    course.id = id;
    course.name = row->itemName;
    course.description = Format(row->AbilityDesc, row->AddEnergy);
    course.gain = GainOf(row->AddEnergy, row->AbilityClass);
    Judge(course, rules::MayRead(*row, heroes::Record(heroId).bioLevel, read.level >= 1), row->NeedBioLevel);
    course.progress = course.finished ? TxTExtensions::txt(TxT::read_finished) : PercentOf(read.exp, row->MaxReadCount);
    course.atlas = row->coverAtlas;
    course.icon = row->coverIcon;
    course.seconds = rules::CourseSeconds(row->Time, building.Level());
    if (Stock::Count(ItemType::Book, id) == 0) course.pbToBuy = row->BookPrice;
  }
  return courses;
}

template <class Request, int Request::*course>
bool SendCourse(const std::string& buildingGUID, const std::string& heroGUID, int courseId, int processID) {
  Request request;
  request.buildingGUID = buildingGUID;
  request.heroGUID = heroGUID;
  request.*course = courseId;
  if constexpr (requires { request.processID; }) request.processID = processID;
  return request.Request();
}

constexpr CourseKind kCourseKinds[] = {
    {BuildType::Training, "trainID", kProgrammes, TxT::build_TrainMain_EnterBtnTxt, BuildTrainPanel::Show,
     ListProgrammes, SendCourse<TrainRequest, &TrainRequest::trainID>},
    {BuildType::TreatMent, "treatmentID", kCures, TxT::trainOrTreatment_treatmentStart, BuildTreatPanel::Show,
     ListCures, SendCourse<TreateRequest, &TreateRequest::treatmentID>},
    {BuildType::Desk, "bookID", kBooks, TxT::trainOrTreatment_startRead, BuildReadPanel::Show, ListBooks,
     SendCourse<ReadRequest, &ReadRequest::bookID>}};

}  // namespace

const CourseKind* CourseKind::At(BuildType building) {
  for (const CourseKind& kind : kCourseKinds) {
    if (kind.building == building) return &kind;
  }
  return nullptr;
}

rules::Refusal WhatBarsCare(const BuildingNet& building, int heroId, std::optional<ActivityType> ration) {
  const HeroAttribute& hero = heroes::Record(heroId);
  rules::Admission asked{.building = building.State(), .jobRuns = BuildingCheck::Instance().IsIdleCheck(building) != 0};
  for (const auto& job : building.progressDict.Values()) {
    asked.isTaken |= !job->heroIdList.empty();
    asked.isOwnPlace |= std::ranges::count(job->heroIdList, hero.heroGUID) > 0;
  }
  if (ration) asked.sessionsLeft = hero.GetActivityCout(*ration);
  return rules::MayBeginCare(asked);
}

std::string WhyNoCare(int bar, const BuildingNet& building, std::optional<ActivityType> ration) {
  constexpr TxT kSomebodyElseMay_f1{12050};
  const auto may = [&](int hero) { return WhatBarsCare(building, hero, ration) == rules::Refusal::None; };
  const std::string reason = TxTExtensions::String(bar);
  const bool isRation = bar == int(rules::Refusal::HadSessionToday);
  return isRation && std::ranges::any_of(model::Heroes().GetFreeHeros(), may)
             ? TxTExtensions::txt_f(kSomebodyElseMay_f1, reason)
             : reason;
}

int NumberInJob(const std::string& data, std::string_view key) {
  const auto record = JsonObject::TryParse(data);
  return record ? record->Get<int>(key) : 0;
}

std::optional<Course> CourseUnderWay(const BuildingNet& building) {
  const CourseKind* kind = CourseKind::At(building.Kind());
  if (!kind) return std::nullopt;
  for (const auto& [processID, job] : building.progressDict) {
    const std::vector<int> heroes = HeroesOf(*job);
    const int id = NumberInJob(job->data, kind->key);
    if (id == 0 || heroes.empty()) continue;
    for (const Course& course : kind->list(building, heroes.front()))
      if (course.id == id) return course;
  }
  return std::nullopt;
}

}  // namespace game
