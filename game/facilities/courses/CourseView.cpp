#include "game/facilities/courses/CourseView.h"

#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {
namespace {

constexpr TxT kCourseAuto{12002}, kCourseChoose{12003}, kCourseChooseHeroFirst{12018}, kCourseClear{12019};
constexpr TxT kNoCourseChosen{1262}, kLastFreeHand{1973}, kBuyItFirst{12034};

void ShowCourseCost(kit::Node text, IdentityValueType counter, const std::vector<ItemInfo>& price) {
  const ItemInfo asked = Stock::Of(counter, 0);
  int amount = 0;
  for (const ItemInfo& part : price)
    if (part.itemType == asked.itemType && part.itemID == asked.itemID) amount += part.itemCount;
  text.Text(amount > 0 ? std::to_string(amount) : "--")
      .Tint(Stock::Spendable(counter) < amount ? kit::Ink::Short : kit::Ink::Text);
}

// The tip that says what the player lacks for the course, or 0.
int WhatIsShortFor(const Course& course) {
  for (const ItemInfo& part : course.price)
    if (const int tip = BuildingCheck::Instance().CheckResource(part.itemType, part.itemID, part.itemCount)) return tip;
  return 0;
}

}  // namespace

PanelTables CourseView::Tables() {
  const Action<> choose = Act<&CourseView::RoleSelectBtnCallBack>(this);
  return {.captions = {{"txt_Select_Language", TxT::trainPanel_roleCost},
                       {"txt_Cost_Language", TxT::trainPanel_missionBudget},
                       {"txt_CostTime_Language", TxT::trainPanel_timeCost},
                       {"txt_CompleteTime_Language", TxT::treatPanel_completeTime},
                       {"txt_CostWater_Language", TxT::trainPanel_waterConsume},
                       {"txt_CostEnergy_Language", TxT::trainPanel_fuelConsume},
                       {"txt_UpPage", TxT::panel_pageUp},
                       {"txt_NextPage", TxT::panel_pageDown},
                       {"txt_Choose", kCourseChoose},
                       {"txt_Auto", kCourseAuto},
                       {"txt_Cancel", kCourseClear},
                       {"txt_WhoFirst", kCourseChooseHeroFirst}},
          .clicks = {{"SelectHeroBtn", choose},
                     {"SelectHero", choose},
                     {"AutoBtn", Act<&CourseView::AutoSelectPeople>(this)},
                     {"CancelBtn", Act<&CourseView::CancelCallBack>(this)},
                     {"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"UpPageBtn", [this] { TurnPage(-1); }},
                     {"NextPageBtn", [this] { TurnPage(1); }}}};
}

void CourseView::Open(BuildFunc work, const std::shared_ptr<BuildingNet>& building) {
  if (!building) return;
  if (building->Kind() == BuildType::Desk && building->State() != BuildState::Normal)
    return kit::Tell(
        TxT(building->State() == BuildState::Broken ? rules::Refusal::TooDamaged : rules::Refusal::AtWork));
  UIWindows::OpenWindow(WindowID(Fix()->UIID), {work, building});
}

void CourseView::Activate(const script::Values& args) {
  HOOK_OVER(&CourseView::Activate, UIPanel::Activate, this, args);
  if (args.size() == 2) {
    m_buildFunc = args[0].As<BuildFunc>();
    m_buildInfo = args[1].As<std::shared_ptr<BuildingNet>>();
    BindTo(*this, m_buildInfo);
  }
  kit::Node(Parts().start).OnClick(Act<&CourseView::ExecuteBtnCallBack>(this));
  CancelCallBack();
}

void CourseView::FillAnew() {
  HOOK_OVER(&CourseView::FillAnew, UIPanel::FillAnew, this);
  std::erase_if(m_roleIdList, [](int hero) { return !heroes::IsFree(hero); });
  InitView();
}

void CourseView::Close() {
  SendMsgEasy(UIBuildInfo::ShowCloseBtn);
  DeleteData();
  CloseWindow();
}

void CourseView::Remove() {
  UIWindows::DeleteWindow(WindowID(Fix()->UIID));
}

void CourseView::DeleteData() {
  HOOK(&CourseView::DeleteData, this);
  m_roleIdList.clear();
  m_selectItemID = kNone;
  pageNowNum = 1;
}

void CourseView::CancelCallBack() {
  HOOK(&CourseView::CancelCallBack, this);
  DeleteData();
  InitView();
}

void CourseView::AskPicker(MsgId how) {
  if (!m_buildInfo) return;
  const RoleSelectParameter job{m_buildInfo, BuildFunc::Make, BuildType_Emblem(m_buildInfo->buildingID), m_roleIdList};
  const RoleListDelegate answer = Act<&CourseView::ShowSelectPerson>(this);
  SendMsgEasy(how, job, answer);
}

void CourseView::RoleSelectBtnCallBack() {
  HOOK(&CourseView::RoleSelectBtnCallBack, this);
  AskPicker(UIRoleSelectList_New::Show);
}

void CourseView::AutoSelectPeople() {
  HOOK(&CourseView::AutoSelectPeople, this);
  AskPicker(UIRoleSelectList_New::AutoSelectRole);
}

void CourseView::ShowSelectPerson(const std::vector<int>& list) {
  HOOK(&CourseView::ShowSelectPerson, this, list);
  m_roleIdList.assign(list.begin(), list.begin() + (list.empty() ? 0 : 1));
  RemoveSelectItem();
}

void CourseView::SetSelectItem(int id) {
  HOOK(&CourseView::SetSelectItem, this, id);
  m_selectItemID = id;
  InitView();
}

void CourseView::RemoveSelectItem() {
  HOOK(&CourseView::RemoveSelectItem, this);
  SetSelectItem(kNone);
}

void CourseView::TurnPage(int by) {
  pageNowNum += by;
  InitView();
}

void CourseView::InitView() {
  HOOK(&CourseView::InitView, this);
  if (!Kind()) return;
  courses_ = m_roleIdList.empty() ? std::vector<Course>() : Kind()->list(*m_buildInfo, m_roleIdList.front());
  std::erase_if(courses_, [this](const Course& course) { return !Lists(course); });
  kit::Node(this)["txt_Title"].Text(Kind()->name);
  kit::Node(Parts().start).Text(Kind()->start);
  ShowHero();
  ShowList();
  CheckWorkBtnState();
  ShowMore();
}

void CourseView::ShowHero() const {
  const kit::Node window(this);
  const kit::Node card = window["HeadIconBg"].Show(!m_roleIdList.empty());
  window["SelectHero"].Show(m_roleIdList.empty());
  window["Place"].Show(m_roleIdList.empty());
  window["Courses_n"].Show(!m_roleIdList.empty());
  ShowStanding(window["Standing_n"], m_buildInfo);
  heroes::ShowStanding(window["Hero_n"], m_roleIdList.empty() ? 0 : m_roleIdList.front());
  if (m_roleIdList.empty()) return;
  const int hero = m_roleIdList.front();
  heroes::ShowSlot(card, hero);
  const int emblem = model::Heroes().GetHeroEmblemLv(hero, EmblemType::Build_Treatment);
  if (Kind()->building == BuildType::Training && emblem > 0)
    card["Health"].Text(heroes::NameOf(EmblemType::Build_Treatment) + " " +
                        TxTExtensions::txt_f(TxT::roleProp_level_f1, emblem));
}

void CourseView::ShowList() {
  const int pages = (int(courses_.size()) + itemPageNum - 1) / itemPageNum;
  pageNowNum = std::clamp(pageNowNum, 1, std::max(pages, 1));
  const kit::Node window(this);
  window["Pages"].Show(pages > 1);
  window["txt_WhichPage"].Text(TxT::item_divide_f2, pageNowNum, pages);
  window["UpPageBtn"].Enable(pageNowNum > 1);
  window["NextPageBtn"].Enable(pageNowNum < pages);
  kit::Node(Parts().row)
      .Repeat(kit::Page(courses_, pageNowNum, itemPageNum),
              [this](kit::Node row, const Course& course) { ShowRow(row, course); });
}

void CourseView::ShowRow(kit::Node row, const Course& course) {
  const int id = course.id;
  row["TrainBG"].Icon(course.backAtlas, course.backIcon);
  row["Icon"].Icon(course.atlas, course.icon);
  row["txt_Name"].Text(course.name);
  row["txt_Ability"].Text(course.gain);
  const bool isLocked = !course.lock.empty();
  row["txt_Progress"].Text(isLocked ? course.lock : course.progress);
  row["txt_Progress"].Tint(isLocked ? kit::Ink::Short : course.finished ? kit::Ink::Good : kit::Ink::Soft);
  row["Toggle"].Select(id == m_selectItemID).Enable(course.CanBeChosen()).OnClick([this, id] {
    SetSelectItem(id == m_selectItemID ? kNone : id);
  });
  row["BookBtn"].Show(course.pbToBuy.has_value());
  if (!course.pbToBuy) return;
  row["BookBtn"].Text(Format("{0} PB", *course.pbToBuy)).Enable(!isLocked).OnClick([this, id, course] {
    kit::AskToBuy(Stock::Of(IdentityValueType::PB, *course.pbToBuy), course.name, {this, [this, id] { BuyBook(id); }});
  });
}

void CourseView::BuyBook(int id) {
  HOOK(&CourseView::BuyBook, this, id);
  const auto* book = StaticData::Current().StaticFix<Item_25BookFix>(id);
  const ItemInfo price = Stock::Of(IdentityValueType::PB, book ? book->BookPrice : 0);
  ShopsRequest request;
  request.item = {int(ItemType::Book), id, 1};
  RequestLock::Buy(kit::Node(this)["List"].Get(), {price}, request);
}

const Course* CourseView::Selected() const {
  const auto found = std::ranges::find(courses_, m_selectItemID, &Course::id);
  return found == courses_.end() ? nullptr : &*found;
}

void CourseView::CheckWorkBtnState() {
  HOOK(&CourseView::CheckWorkBtnState, this);
  if (!Kind()) return;  // a script has opened the window without a building
  const CourseParts& parts = Parts();
  const Course* course = Selected();
  const std::optional<ActivityType> ration = rules::RationOfCourses(m_buildInfo->Kind());
  int bar = m_roleIdList.empty() ? 0 : int(WhatBarsCare(*m_buildInfo, m_roleIdList.front(), ration));
  const bool priced = course && course->CanBeChosen() && !course->pbToBuy && bar == 0;
  if (priced) bar = WhatIsShortFor(*course);
  needTime = priced ? std::ceil(course->seconds) : 0;
  kit::Node(parts.start).Enable(priced && bar == 0);
  if (course && course->pbToBuy && bar == 0) kit::Node(parts.start).Text(kBuyItFirst);
  kit::Node(this)["CancelBtn"].Enable(!m_roleIdList.empty());
  const kit::Node words = kit::Node(parts.description).Tint(kit::Ink::Text).Text(course ? course->description : "");
  if (!course && std::ranges::any_of(courses_, &Course::CanBeChosen)) words.Text(kNoCourseChosen);
  if (bar != 0) words.Tint(kit::Ink::Short).Text(WhyNoCare(bar, *m_buildInfo, ration));
  kit::Node(parts.time).Text(priced ? TxTExtensions::txt_f(TxT::panel_seconds_f1, needTime) : "--");
  if (needTime > 0)
    heroes::ShowFinishTime(parts.finish, needTime);
  else
    kit::Node(parts.finish).Text("--").Tint(kit::Ink::Text);
  const std::vector<ItemInfo> price = priced ? course->price : std::vector<ItemInfo>();
  ShowCourseCost(parts.water, IdentityValueType::Water, price);
  ShowCourseCost(parts.energy, IdentityValueType::Energy, price);
}

void CourseView::OnFrame() {
  if (needTime > 0 && IsVisible()) heroes::ShowFinishTime(Parts().finish, needTime);
}

void CourseView::ExecuteBtnCallBack() {
  HOOK(&CourseView::ExecuteBtnCallBack, this);
  const Action<> start(this, [this] {
    if (ExecteConfirmLogic(1)) CloseWindow();
  });
  const bool lastHand =
      !model::Heroes().HasRoleOutingTask() && model::Heroes().GetFreeHeros().size() == m_roleIdList.size();
  lastHand ? kit::Ask(kLastFreeHand, start) : start();
}

bool CourseView::ExecteConfirmLogic(int processID) {
  HOOK(&CourseView::ExecteConfirmLogic, this, processID);
  const Course* course = Selected();
  if (kit::Refused(course && !m_roleIdList.empty() ? 0 : int(kNoCourseChosen))) return false;
  if (kit::Refused(WhatIsShortFor(*course))) return false;
  const std::string& hero = heroes::Record(m_roleIdList.front()).heroGUID;
  return RequestLock::Around(
      &Owner(), [&] { Kind()->send(m_buildInfo->buildingGUID, hero, course->id, processID); },
      RequestLock::Holding(course->price, [busy = heroes::Engage(m_roleIdList.front())](const NetMessage&) {}));
}

struct BuildTrainView : CourseView {
  FIELDS(BuildTrainView)

  void OnCreated() override { ListenTo<BuildTrainPanel>(BuildTrainPanel::Show); }
};

struct BuildTreatView : CourseView {
  FIELDS(BuildTreatView)

  void OnCreated() override { ListenTo<BuildTreatPanel>(BuildTreatPanel::Show); }
};

struct BuildReadingView : CourseView {
  FIELDS(BuildReadingView)

  void OnCreated() override {
    ListenTo<BuildReadPanel>(BuildReadPanel::Show);
    On<&CourseView::InitView>(BuildReadPanel::UpdateData);
  }
};

TYPES(BuildTrainView, BuildTreatView, BuildReadingView, CourseParts);
LIVES(InTheMotel, ReadingPanel, TrainPanel, TreatPanel);

}  // namespace game
