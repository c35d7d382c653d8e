// MainPanelView is the motel's main screen: the day, the stores and the gauges, the buttons to everything else, the
// current goal, and one button for what the avatar can do at the moment. Each of these has a source file of its own.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/base/goal/GoalStep.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/social/AchievementInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/input/scene/SceneInput.h"

namespace game {

class DayDial;

// MainPanelMainBtnOrder is a component of "MainBtnsPanel". It has, for each main button, the `order` of the achievement
// that brings the button. A button with 0 is there from the start.
class MainPanelMainBtnOrder : public Component {
 public:
  int Teach = 0, BaseBuild = 0, OuterTask = 0, AvoidPerson = 0, BigWareHouse = 0, Setting = 0;
  FIELDS(MainPanelMainBtnOrder, Teach, BaseBuild, OuterTask, AvoidPerson, BigWareHouse, Setting)
};

class MainPanelView : public UIPanel, public ITouchTaker {
 public:
  bool simpleModel = false;  // the main screen is part of a scene, and sets itself up
  std::string redColor = "FF4444FF";
  Color pbLaterColor = Color::Hex(0xFF0000);  // for a store that is in debt
  int maxGas = 10;                            // with less petrol than this, its number is red
  int warningDoorHpRate = 20;
  bool outerTaskShow = true;
  float outerTaskOpenTime = 0.3f;
  Ref<ui::Button> outerTaskCaveBtn, outerTaskPVPBtn;  // these slide out of "OuterTaskBtn"

  bool isBuild = false;  // true while a building is being placed
  bool isBuildShow = false, isFeedingDogShow = false, isTalkShow = false, isBuildStoreShow = false;  // the open offers
  std::shared_ptr<BuildingNet> m_buildingInfo;  // the building on offer
  FIELDS(MainPanelView, simpleModel, redColor, pbLaterColor, maxGas, warningDoorHpRate, outerTaskShow,
         outerTaskOpenTime, outerTaskCaveBtn, outerTaskPVPBtn, isBuild, isBuildShow, isFeedingDogShow, isTalkShow,
         isBuildStoreShow, m_buildingInfo)

  // Setting up, opening and closing, in MainPanelView.cpp.
  PanelTables Tables() override;
  void Initial() override;
  void Ready() override;
  void FillAnew() override;
  void Show() override;
  void ReShow() override;
  void Hide() override;
  void Delete() override;
  void MainPanelCtrl();
  void InitPanel();
  void StartOneSecondUpdateShowInfo();
  void RemoveOneSecondUpdateJudgmentLogic();
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

  // The figures, in MainPanelFigures.cpp.
  void InitPanel_Ctrl();
  void UpdateAccountRelate();
  void UpdateDay();
  void UpdateTime();
  void UpdateBuildAndHope();
  void UpdateDoor();
  void OnUpdateJudgmentLogic();  // called once a second
  void GateWarningIncoShowAndHide();
  void SetGateWarningIncoShowAndHide();
  void SetHungerLeftTimeProcress();
  void SetGuestNumInfo();
  void SetGuestNumInfoContent(int current, int maximum);
  void UpdateDefenceDoorInfo();
  int ReturnProcress(int current, int maximum) const;

  // What the main screen explains when the player presses a figure, in MainPanelExplanations.cpp.
  void GasBtnCallBack();
  void OclockBtnCallBack();
  void FoodBtnCallBack();
  void WaterBtnCallBack();
  void EnergyBtnCallBack();
  void MoneyBtnCallBack();
  void ScoreBtnCallBack();
  void HonourBtnCallBack();
  void GateWarningBtnCallBack();
  void ShowHopeDis();
  void ShowBuildDis();
  float GetHopePoint(float hopeValue) const;
  int GetFoodNeed();
  int NeedEnergy();

  // The buttons, in MainPanelButtons.cpp.
  void InitialMainBtnOrderData();
  void SetMainBtnsShowOrHideState(int achievementID);  // -1 when all achievements are done
  void BaseBuildBtnCallBack();
  void AvoidPersonBtnCallBack();
  void BigWareHouseBtnCallBack();
  void BuildListBtnCallBack();
  void ShowAchievementCallBack();
  void ShowMessageCenter();
  void RankBtnCallBack();
  void ChatBtnCallBack();
  void EmaliBtnCallBack();
  void PVEBtnCallBack();
  void OuterTaskBtn();
  void OuterTaskPVPBtn();
  void OuterTaskCaveBtn();
  void ScoreExchangeCallBack();
  void TouchTimeBox();
  void LogBtnCallBack();
  void StartRecoveryHunger();

  // The action button, which is also the key E, in MainPanelOffers.cpp.
  void Touch() override;  // takes the offer that the button names
  void SetTouchBtn(bool shown);
  void Touch_BuildInteractBtnCallBack();
  void ShowDogFeedingPanel();
  void Touch_FeedingDogBtnCallBack();
  void Touch_SmallTalkBtnCallBack();
  void Touch_BuildStoreBtnCallBack();

  // The current goal, in MainPanelGoal.cpp.
  void UpdateAchievementAbbrTxtState(int achievementID, AchievementAchievedState state);
  void UpdateAchievementAbbrTxtState(const std::string& content, const std::string& state);
  void SetContentStateColor(const std::string& content, const std::string& state);
  void BackOriginStateAndSetAchievementAbbrContent(int achievementID, AchievementAchievedState state);
  void AwaitTurnOfGoal();
  void OpenAchievementPanelBtnCallBack();
  void OpenAchievementTipsPanel(int achievementID);
  void SetAchievementContent(const std::string& tutorial);
  void CloseAchievementTipsPanel();
  void SetOpenPanelShowAchieveTips();
  void ShowFocusUI(int achievementID);

 private:
  void Open();
  void DeleteBaseWindows();
  void ShowMailMark(bool shown);
  void ShowChatMark();
  void ShowRewardMark();
  void ShowTimeBox(bool shown);
  void ShowTowerLevel();
  void ShowGauges();
  void WireExplanations();
  void WireButtons();
  Object* FindButton(MainBtnType type);
  void ShowButton(MainBtnType type, bool shown);
  void ShowButtonsInNeed();
  void ShowWayOut(bool shown, bool appears);

  void ListenToOffers();
  void AskForOffers();
  void SetUpActionButtons();
  void OfferBuilding(bool open, const std::shared_ptr<BuildingNet>& building);
  template <bool MainPanelView::*Offer, bool Open>
  void SetOffer();
  void HideMenus();
  void EnterBuildMode();
  void LeaveBuildMode();
  void ShowOffers();

  void ListenToGoals();
  void SetUpGoal();
  void HideGoal();
  void HideFocus();
  void KeepRingOnItsButton();
  void KeepTipsTrue();
  void KeepTipsAside();
  void KeepGoalInSight();
  void NameWhatToDoMeanwhile();

  Ref<ui::Image> oclockImage, hotelLevelBar, buildValueFill, hopeImg, safefill;
  Ref<ui::Text> clockText, dayCountText, hotelNameText, buildValText, hopeValText, safeValue;
  Ref<ui::Text> gasValText, foodValText, waterValText, energyValText, moneyValText, scoreValText, HonourValText;
  Ref<Object> gasPoint, LevelupTip, gateWarningObj, readIcon, timeBoxBtn;
  Ref<ui::Button> touch_btn, touch_keyBtn;
  Ref<ui::Text> AchievementAbbrTxt;
  Ref<Object> AchievementObj, AcFinish;
  Ref<ui::Text> until_, timeLeft_;
  Ref<DayDial> dial_;

  Color pbColor;
  std::string color_f;  // the colour and the format of the door's percentage
  int needFood = 0, needEnergy = 0;
  int hungerProcress_i = 0;
  float hungerProcress_f = 0;
  bool showGateWarning = false, gateStateIsChange = true;
  Dictionary<MainBtnType, int> orderData;
  bool hasTimeBox_ = false;
  GoalStep shownWay_;  // as of this second
  int tipsGoal_ = 0;
  int tipsDay_ = 0;  // on which they were opened
  bool tipsAreAside_ = false;
  Ref<Object> ringed_;                                   // the button where the current goal begins
  std::vector<Ref<Object>> hiddenMenus_;                 // hidden while a building is being placed
  std::optional<std::tuple<int, int, bool>> shownTime_;  // seconds gone, seconds in all, and whether it is night
};

}  // namespace game
