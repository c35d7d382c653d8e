// Advices_View shows the faces of the advisers. A click on a face opens its advice, and the player may refuse to see
// that advice again. Advices_Model knows the advice; Advices_Ctrl updates it in every frame.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/advice/panel/Advices_Model.h"
#include "game/base/goal/GoalStep.h"

namespace game {

class Advices_View : public UIView {
 public:
  Signal<> Act_close, Act_veto, Act_done;
  Signal<Object*> Act_check;
  AdvicesRole currShowRole = AdvicesRole::None;
  int currShowID = 0;
  bool describeIsShow = false;
  FIELDS(Advices_View, currShowRole, currShowID, describeIsShow)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Ready() override;

  void SetFixedTextContent();
  void onClick_close();
  void onClick_veto();
  void onClick_done();
  void onClick_check(Object* clicked);

  void OpenOrCloseDescribe(bool isOpen);
  void SetDescribeContent(const std::string& title, const std::string& content, AdvicesRole role);
  void SetRoleHeadIcon(AdvicesRole role, RoleBtn button);
  void SetShowOrHideRoleHead(bool isShow, RoleBtn button);
  void MarkUnread(bool isUnread, RoleBtn button);  // by the speech mark on the face
  // GiveWayTo moves the faces along their row if they hide the building to which the step leads. They stay while it
  // only passes behind them, and while the pointer moves or is at them: a click that misses them would send the avatar
  // away.
  void GiveWayTo(const GoalStep& step);
  void TwinkleHead(RoleBtn button);
  Routine HeadIconSetTwinkle(RoleBtn button, float seconds);

  static ui::SpritePtr GetRoleHeadIcon(AdvicesRole role);
  static ui::SpritePtr GetRoleBigIcon(AdvicesRole role);
  static RoleBtn GetBtnLintKeyByName(const std::string& name);
  void InterButton();  // for scripts

 private:
  Object* Head(RoleBtn button) const;

  bool isAside_ = false;
  Vec2 subjectAt_, pointerAt_;  // on the screen, since the faces would be better off at their other place
  float waiting_ = 0;           // seconds for which both have rested there
};

class Advices_Ctrl : public UICtrl {
 public:
  bool startClear = false;  // a new day has begun, so all advice is dropped a few seconds later
  float cleartimer = 0;
  bool recordIsChange = false;  // the faces must be drawn anew
  bool isClickVeto = false;
  RoleBtn currTwinkleBtn = RoleBtn::None;
  int recordTime = 0;  // seconds in the motel
  bool isShow = false;
  int refreshTimer = 0, blackListTimer = 0;
  bool cantGetAdvice = false;
  FIELDS(Advices_Ctrl, startClear, cleartimer, recordIsChange, isClickVeto, currTwinkleBtn, recordTime, isShow,
         refreshTimer, blackListTimer, cantGetAdvice)

  explicit Advices_Ctrl(Advices_View* view);

  void OnRegister() override;
  void OnRemove() override;

  void StartUpdateLogic();
  void RemoveUpdateLogic();
  void OnOneSecondJudgeFun();
  void OnUpdateJudgeFun();

  void RefreshAdvice();
  void RefreshClearAdvice();
  void ClearBlackList();
  void ClearRoleAdvices();
  void StartClearAdvices();

  Advices_Model& Model() const {
    HOOK_INLINE(&Advices_Ctrl::Model, this);
    return Face::facade().ModifyModel<Advices_Model>();
  }
  void btn_close();
  void btn_veto();
  void btn_done();
  void btn_check(Object* clicked);
  void btn_click();
  void LogCtrl();
  void VetoAdvice();
  void SetContent(AdvicesRole role);
  void RefreshRoleHeadUI();
  void SetBtnRole();
  void SetHead();

 private:
  Advices_View& Panel() const { return ViewAs<Advices_View>(); }
  void Open();
  void CloseDescription();
  bool AddNext();
  void ReplaceOutdated();

  GoalStep shownWay_;  // as of this second
};

}  // namespace game
