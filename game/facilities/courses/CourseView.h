// CourseView is the window of a building's courses: the player chooses a hero and a course, sees what it takes, and
// starts it. Each care building has such a window under its own name, and TrainOrTreatmentView serves all three.
#pragma once

#include "game/base/heroes/pickers/PersonManager.h"
#include "game/facilities/courses/Courses.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// The window's parts. Its template says which of its children is which.
struct CourseParts : Component {
  Ref<Object> row, description, time, finish, water, energy, start;
  FIELDS(CourseParts, row, description, time, finish, water, energy, start)
};

class CourseView : public UIPanel {
 public:
  static constexpr int itemPageNum = 10;
  static constexpr int kNone = -1;

  BuildFunc m_buildFunc = BuildFunc::Make;
  std::shared_ptr<BuildingNet> m_buildInfo;
  std::vector<int> m_roleIdList;  // at most one hero
  int m_selectItemID = kNone;
  int pageNowNum = 1;
  int currProgressID = 0;
  float needTime = 0;
  FIELDS(CourseView, m_buildFunc, m_buildInfo, m_roleIdList, m_selectItemID, pageNowNum, currProgressID, needTime)

  PanelTables Tables() override;
  void Activate(const script::Values& args) override;  // the arguments: what is to be done, and the building
  void FillAnew() override;
  void OnFrame() override;

  void InitView();  // shows what the fields say
  void DeleteData();
  void ShowSelectPerson(const std::vector<int>& list);
  void SetSelectItem(int id);
  void RemoveSelectItem();
  void CheckWorkBtnState();
  void BuyBook(int id);

  virtual void RoleSelectBtnCallBack();
  void AutoSelectPeople();
  virtual void ExecuteBtnCallBack();
  bool ExecteConfirmLogic(int processID);  // true if the request has been sent
  void CancelCallBack();

 protected:
  template <class Group>
  void ListenTo(MsgId open) {
    On<&CourseView::Open>(open);
    On<&UIPanel::OpenWindow>(open);
    On<&CourseView::Close>(Group::Hide);
    On<&CourseView::Remove>(Group::Delete);
    On<&CourseView::ShowSelectPerson>(Group::ShowSelectPerson);
    On<&CourseView::SetSelectItem>(Group::SelectItem);
    On<&CourseView::RemoveSelectItem>(Group::SelectItem);
    On<&CourseView::InitView>(Group::UpdateShow);
    On<&CourseView::StartOver>(Group::UpdateShow);
    On<&CourseView::TakeProgressID>(Group::UpdateProgressID);
  }

  virtual bool Lists(const Course&) const { return true; }
  virtual void ShowMore() {}
  const CourseKind* Kind() const { return m_buildInfo ? CourseKind::At(m_buildInfo->Kind()) : nullptr; }

 private:
  void Open(BuildFunc work, const std::shared_ptr<BuildingNet>& building);
  void Close();
  void Remove();
  void StartOver(bool) { CancelCallBack(); }
  void TakeProgressID(int id) { currProgressID = id; }
  void TurnPage(int by);
  void AskPicker(MsgId how);
  void ShowHero() const;
  void ShowList();
  void ShowRow(kit::Node row, const Course& course);
  const CourseParts& Parts() const { return kit::Node(this).As<CourseParts>(); }
  const Course* Selected() const;

  std::vector<Course> courses_;
};

}  // namespace game
