// Advice_View is the first advice panel. No window shows it: a script may put content/UIPanel/Build/EarlierAdvicePanel
// on the screen. The panel has no model of its own, judges once a second, and begins with two fixed pieces of advice.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/advice/panel/Advices_Model.h"

namespace game {

using AdviceRole = AdvicesRole;

// The numeric order matters: None is 0 and the five places follow as 1 to 5, so
// UpdateBtnLinkRoleByRoleList turns index 0 into RoleHeadIcon_I by casting 0 + 1. The spelling
// matters too, because SetHideOrShowRoleMark derives the name of another object from the name of
// the button.
enum class RoleHeadIconBtnName {
  None,
  RoleHeadIcon_I,
  RoleHeadIcon_II,
  RoleHeadIcon_III,
  RoleHeadIcon_IV,
  RoleHeadIcon_V
};
ENUM(RoleHeadIconBtnName, None, RoleHeadIcon_I, RoleHeadIcon_II, RoleHeadIcon_III, RoleHeadIcon_IV, RoleHeadIcon_V)

struct AdviceRecord {
  // A smaller priority is more urgent: GetAdviceByTypeAndPriority lets advice about heroes with
  // priority 3 go before general advice with priority 5.
  int adviceID = 0, type = 0, priority = 0;
  FIELDS(AdviceRecord, adviceID, type, priority)
};

// The panel has two parallel sets of state. btnRole and roleAdvice belong to the panel's own flow,
// btnLinkRole and roleAdviceID to the methods for scripts. Setting a place in one dictionary does
// not change the other.
class Advice_View : public UIView {
 public:
  using Buttons = Dictionary<RoleHeadIconBtnName, AdviceRole>;
  using Records = Dictionary<int, AdviceRecord>;

  std::shared_ptr<BuildAdviceService> adviceService;
  // The key is the advice's id, in spite of the name. The priority is a member of the row.
  Advices_Model::RowsById adviceInfoByPriority;
  Dictionary<AdviceRole, int> roleAdvice;
  Buttons btnRole;
  std::vector<AdviceRole> freeRole, busyRole, allRole;
  std::vector<int> blackList;
  AdviceRole currShowRole = AdviceRole::None;
  int maxRoleCount = 2;
  std::vector<RoleHeadIconBtnName> tempBtnName{RoleHeadIconBtnName::RoleHeadIcon_I,
                                               RoleHeadIconBtnName::RoleHeadIcon_II};
  Signal<> Act_close, Act_veto, Act_done, Act_check1, Act_check2, Act_check3, Act_check4, Act_checkOldman, Act_btn;
  Signal<Object*> Act_check, Act_param;

  // Only the methods for scripts, at the end of the list, use these fields.
  Buttons btnLinkRole;
  // allAdviceID is a queue that TestJudgementAllAdvice or TestMission fills and GetAdvice(int&)
  // empties from the front. VetoAdvice appends to vetoAdviceID, and the GetAdvice for one adviser
  // appends to usedAdviceID.
  std::vector<int> allAdviceID, vetoAdviceID, usedID, usedAdviceID;
  // Holds the id of the advice that an adviser has at present. An adviser without advice has no
  // entry rather than a 0, since CheckAdviceCount works with the number of entries.
  Dictionary<AdviceRole, int> roleAdviceID;
  // General advice, advice about one hero and the old man's advice. The key is the priority, not
  // the id, so two records of one type with the same priority share a single entry and the later
  // one remains.
  Records type1, type2, type3;
  // type2SelectFlag is an index into the keys of type2, not a yes or no. priorityMaxValue receives
  // the number of advice rows, not the highest priority among them.
  int currAdviceID = 0, tempCurrPriority = 0, priorityMaxValue = 0, type2SelectFlag = 0;
  FIELDS(Advice_View, roleAdvice, btnRole, freeRole, busyRole, allRole, blackList, currShowRole, maxRoleCount,
         tempBtnName, btnLinkRole, allAdviceID, vetoAdviceID, usedID, usedAdviceID, roleAdviceID, type1, type2, type3,
         currAdviceID, tempCurrPriority, priorityMaxValue, type2SelectFlag)

  std::shared_ptr<UICtrl> NewCtrl() override;
  PanelTables Tables() override;
  void Ready() override;
  void OnCreated() override;
  void Initial() override;

  void InitialShowUIRole();
  void CloseOrOpenDescribe(bool isClose);
  void SetCurrContent(AdviceRole role);
  void SetContent(AdviceRole role);
  void ReSetRoleHeadIconByBtnRole();
  Routine HeadIconSetTwinkle(RoleHeadIconBtnName button, float seconds);
  static RoleHeadIconBtnName GetBtnLintKeyByName(const std::string& name);
  void TestAdvice(const std::string& input);  // "3014", or "5001 1002" for advice about one hero

  // GetAdviceByProiority searches for the next advice and its adviser. The search begins with `role`, who may also keep
  // the place.
  bool GetAdviceByProiority(AdviceRole& role, int& id);
  // On a panel that is not const, a call with a modifiable variable picks the overload above,
  // which may change that variable. This one is picked for a plain value such as
  // AdviceRole::OldMan, or on a const panel.
  bool GetAdviceByProiority(AdviceRole role, int& id) const;  // only for the adviser `role`
  void GetType1ChangeRole(AdviceRole& role) const;
  bool JudgeCurrRoleAdvice(int id, AdviceRole role) const;
  void GetNewRoleAdvice(AdviceRole oldRole);
  void VetoOrDoneAdvice();
  void RoleIconPosChange(AdviceRole role, AdviceRole newRole);

  // Only scripts call these.
  void GetAndSetAllAdviceInfo();
  bool GetAdvice(int& id);
  bool GetAdvice(int& id, AdviceRole hero);
  int GetAdviceByTypeAndPriority(AdviceRole hero);
  void UsedAdvice(AdviceRole hero);
  void VetoAdvice();
  void CheckAdviceCount();
  void InitialBtnLinkRole();
  void UpdateBtnLinkRoleByRoleList(const std::vector<AdviceRole>& roles);
  void ReSetRoleHeadIconByBtnLinkRole();
  void InitialShowRole();
  void UpdateBtnLinkRole(RoleHeadIconBtnName button, AdviceRole role);
  void UpdateLinkBtnRole(RoleHeadIconBtnName button, AdviceRole role);
  void SetHideOrShowRoleIcon(bool isHide, AdviceRole role);
  void SetHideOrShowRoleMark(bool isHide, AdviceRole role);
  void SetRoleHeadIcon();
  void SetDescribeContentByRole(AdviceRole role);
  void TestJudgementAllAdvice();
  void TestMission();
  bool AcvanceCheck(int id) const;
  void InterButton();
  void CheckOpenMark();

  bool Holds(int id, AdviceRole hero = AdviceRole::None) const;
  bool IsFree(AdviceRole role) const;
  std::optional<RoleHeadIconBtnName> ButtonOf(AdviceRole role) const;

 private:
  void Describe(int id, AdviceRole role);
  // None as the role stands for an empty place; SetHideOrShowRoleIcon hides a head that way.
  void Draw(RoleHeadIconBtnName button, AdviceRole role);
  void DrawAll(const Buttons& buttons);
  // Depends on the adviser alone, not on what btnRole or btnLinkRole say at the moment.
  static RoleHeadIconBtnName PlaceOf(AdviceRole role);
};

class Advice_Ctrl : public UICtrl {
 public:
  int appearTime = 0, adviceRefreshTime = 0, blackListClearTime = 0;  // seconds
  int recordTime = 0, refreshTimer = 0, blackListTimer = 0, numCount = 0;
  bool isShow = false, roleListIsChanged = false;
  std::vector<AdviceRole> tempAllOperableRole, tempRole;
  FIELDS(Advice_Ctrl, appearTime, adviceRefreshTime, blackListClearTime, recordTime, refreshTimer, blackListTimer,
         numCount, isShow, roleListIsChanged, tempAllOperableRole, tempRole)

  explicit Advice_Ctrl(Advice_View* view);

  void OnRegister() override;
  void OnRemove() override;

  void OnOneSecondJudgeFun();
  void UpdateAvailableRoleList();
  void JudgeRoleState();
  void SolveRoleAdvice();
  void RefreshAdvice();
  void ClearBlackList();
  void ReSetAdvice();

  void btn_close();
  void btn_veto();
  void btn_done();
  void btn_check(Object* clicked);
  void btn_check1();
  void btn_check2();
  void btn_check3();
  void btn_check4();
  void btn_checkOldman();
  void btn_param(Object* clicked);
  void btn_click();
  void LogCtrl();

 private:
  // Returns a modifiable panel even from a const method, so const on a method of this class does
  // not promise that the panel stays unchanged.
  Advice_View& Panel() const { return ViewAs<Advice_View>(); }
  void Appear();
  void ShowOwn(AdviceRole role);
};

}  // namespace game
