// The road map of a drive, with the petrol gauge, the next stops and the boot.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/framework/ui/UIView.h"
#include "game/outings/drive/CameraDrawLine.h"

namespace game {

class PVEMaps_View : public UIView {
 public:
  // PVEMaps_Ctrl fills these.
  Action<> ToNext_Avtion, Back_Action, ShowAction, BackSelectAction, TargetSelectAction, OpenDesAction, CloseDesAction,
      DestroyAction;
  FIELDS(PVEMaps_View)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Show() override;
  void Hide() override;
  void Delete() override;
  void InterButton();
};

class PVEMaps_Ctrl : public UICtrl {
 public:
  float vigtorMax = 100, vigtorCurr = 100, vigtorSub = 15;
  float currUseOil = 0;
  bool notEnough = false;
  std::vector<std::shared_ptr<PVEMapsTextData>> distanceList;
  Ref<CameraDrawLine> drawLine;
  Ref<LineCanvas> lineCanvas;
  std::shared_ptr<HeroAttribute> currRoleData;
  std::shared_ptr<MapWayPoint> selectPoint;
  std::shared_ptr<std::vector<PVEMapLineState>> lineStateList;
  FIELDS(PVEMaps_Ctrl, vigtorMax, vigtorCurr, vigtorSub, currUseOil, notEnough, drawLine, lineCanvas, currRoleData,
         selectPoint)

  explicit PVEMaps_Ctrl(UIView* view);
  void FillAnew() override;

  void CreatCanvas();
  void DestroyCanvas();
  void OpenWindow();
  void SelectPoint(const std::shared_ptr<MapWayPoint>& point);
  void SetLineColor(int index, PVEMapLineState state);
  void NextPointBtnCallBack();
  void NotEnough();
  void StartPVE();
  void StartFight();
  void GoScence();
  void ReturnSelectBtnCallBack();
  void TargetPositionSelectCallBack();
  void BackBtnCallBack();
  void InitData();
  void OpenDes();
  void CloseDes();
  void ShowFinish();

  // Only scripts call these: an allowance of petrol, and the choice of a hero.
  void SubVigtor();
  void ShowSelectView();
  void RoleItemCallBack(int heroId);

 private:
  void Send(const std::shared_ptr<HeroAttribute>& hero) { currRoleData = hero; }
  void ForgetHero() { currRoleData = nullptr; }
  void SelectNothing() { SelectPoint(nullptr); }
  void CheckBounds();
  void AskToGoHome();
  kit::Node Window() const { return kit::Node(ViewComponent); }
  PVEMaps_View& Map() const { return ViewAs<PVEMaps_View>(); }
  float PetrolFor(int kilometres) const;
  bool Reaches(int kilometres) const;
  bool GoesOn() const;  // false if only the way home is left
  bool ReachesAnyStop() const;
  void ShowHint();
  void ChooseHome(bool home);
  void LightChoices(bool lit);  // false while the car drives, when the hero cannot turn round
};

// A hero on the list that only scripts show.
class PVEMaps_RoleItem : public Component {
 public:
  std::shared_ptr<HeroAttribute> heroAttribute;
  PVEMaps_Ctrl* ctrl = nullptr;
  FIELDS(PVEMaps_RoleItem, heroAttribute)

  void InitData(PVEMaps_Ctrl* owner, const std::shared_ptr<HeroAttribute>& hero);
  void Choose();
};

}  // namespace game
