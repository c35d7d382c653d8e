// TrainOrTreatmentView is one window for the courses of all three care buildings, which only scripts open. It lists
// only courses that the hero can take now, counts those that are done, stays open until the server answers, and at a
// desk shows the book that is being read.
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/facilities/courses/CourseView.h"
#include "game/net/handlers/JobSteps.h"
#include "game/scene/GameScene.h"

namespace game {

class TrainOrTreatmentView : public CourseView {
 public:
  bool isWorking = false;
  FIELDS(TrainOrTreatmentView, isWorking)

  void OnCreated() override {
    ListenTo<UITrainOrTreatmentPanel>(UITrainOrTreatmentPanel::ShowWhichPanel);
    On<&UIPanel::OpenWindow>(UITrainOrTreatmentPanel::Show);
  }

  void OnFrame() override;
  void RoleSelectBtnCallBack() override;
  void ExecuteBtnCallBack() override;
  int GetTreatedCount() const;
  void ShowReadingPanel();

 private:
  bool Lists(const Course& course) const override;
  void ShowMore() override;
  const BuildingProcessNet* Reading() const;
};

bool TrainOrTreatmentView::Lists(const Course& course) const {
  return course.lock.empty() && !course.pbToBuy;
}

// The book's job is also looked for by its data, because the server may have given the job another id than the client
// asked for.
const BuildingProcessNet* TrainOrTreatmentView::Reading() const {
  if (!m_buildInfo || m_buildInfo->Kind() != BuildType::Desk) return nullptr;
  if (const BuildingProcessNet* asked = m_buildInfo->FindProgress(currProgressID)) return asked;
  for (const auto& [id, job] : m_buildInfo->progressDict) {
    if (NumberInJob(job->data, "bookID") != 0) return job.get();
  }
  return nullptr;
}

void TrainOrTreatmentView::ShowMore() {
  const bool training = m_buildInfo->Kind() == BuildType::Training;
  const kit::Node window(this);
  window["MakeCount"].Show(m_buildInfo->Kind() != BuildType::Desk);
  window["RecordText"].Text(training ? TxT::trainOrTreatment_trainRecord : TxT::trainOrTreatment_treatmentRecord);
  window["RecordCountText"].Text(training ? TxT::trainOrTreatment_trainCount : TxT::trainOrTreatment_treatmentCount);
  window["RecordCount"].Text(training ? model::Trains().GetAllTrainTotalCount(int(TrainType::Train))
                                      : GetTreatedCount());
  isWorking = Reading() != nullptr;
  window["WorkingPanel"].Show(isWorking);
  window["Choice"].Show(!isWorking);
  if (isWorking) ShowReadingPanel();
}

int TrainOrTreatmentView::GetTreatedCount() const {
  HOOK(&TrainOrTreatmentView::GetTreatedCount, this);
  int treatments = 0;
  for (const int id : heroes::Recruited()) treatments += heroes::Record(id).currTreatedCount;
  return treatments;
}

void TrainOrTreatmentView::ShowReadingPanel() {
  HOOK(&TrainOrTreatmentView::ShowReadingPanel, this);
  const BuildingProcessNet* job = Reading();
  if (!job) return;
  const kit::Node pane = kit::Node(this)["WorkingPanel"];
  const std::vector<int> readers = HeroesOf(*job);
  if (pane["Reader"].Show(!readers.empty()); !readers.empty()) heroes::ShowSlot(pane["Reader"], readers.front());

  const auto* book = StaticData::Current().StaticFix<Item_25BookFix>(NumberInJob(job->data, "bookID"));
  if (!book) return;
  const std::string reader = job->heroIdList.empty() ? "" : job->heroIdList.front();
  const int chapters = model::Trains().GetTrainNetData(reader, int(TrainType::Read), book->itemID).exp;
  pane["txt_WorkingName"].Text(book->itemName);
  pane["txt_WorkingDes"].Text(book->Desc);
  pane["txt_WorkingProgress"].Text(TxT::trainOrTreatment_process, chapters, book->MaxReadCount);
  pane["txt_WorkingAbelity"].Text(TxT::train_getPower, book->AddEnergy, heroes::NameOf(HeroPROP(book->AbilityClass)));
}

void TrainOrTreatmentView::OnFrame() {
  CourseView::OnFrame();
  if (!isWorking) return;
  const BuildingProcessNet* job = Reading();
  if (!job) return InitView();
  kit::Node(this)["txt_WorkingTime"].Text(TxT::train_remainingTime, job->buildLeftTime / 60, job->buildLeftTime % 60);
}

void TrainOrTreatmentView::RoleSelectBtnCallBack() {
  HOOK_OVER(&TrainOrTreatmentView::RoleSelectBtnCallBack, CourseView::RoleSelectBtnCallBack, this);
  if (IDExtensions::IsTeachMainBuild(GameScene::CurrentGSID())) return;
  const PersonOKCallback answer(this, [](EPersonSelectBtn button, const std::vector<int>& list) {
    if (button == EPersonSelectBtn::OK) MsgCenter::SendMsgEasy(UITrainOrTreatmentPanel::ShowSelectPerson, list);
  });
  PersonManager::GetInstance().Show(true, 1, m_buildFunc, m_buildInfo, m_roleIdList, answer);
}

void TrainOrTreatmentView::ExecuteBtnCallBack() {
  HOOK_OVER(&TrainOrTreatmentView::ExecuteBtnCallBack, CourseView::ExecuteBtnCallBack, this);
  ExecteConfirmLogic(Kind() && Kind()->building == BuildType::Desk ? currProgressID : 1);
}

TYPES(TrainOrTreatmentView);

}  // namespace game
