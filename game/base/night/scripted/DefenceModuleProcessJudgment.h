// DefenceModuleProcessJudgment is the earlier way through a night, with plain panels from content/TemporaryUI. It
// checks the day's flags in every frame, so if a script adds it, it takes them before the UnitManager does.
#pragma once

#include "game/base/night/DefenceModuleProcess.h"

namespace game {

struct BuildingNet;

class DefenceModuleProcessJudgment : public NightDoorKeeper {
 public:
  std::string path = "TemporaryUI/";
  std::string startObjName = "DefenceModuleStart", showInfoObjName = "DefenceModuleInfo";
  std::string endObjName = "DefenceModuleEnd", notAllowSkipTipName = "DefenceModuleNotAllowSkip";
  Ref<Object> startUI, showInfoUI, endUI, notAllowSkipTipUI;
  int minute = 0, second = 0;
  FIELDS(DefenceModuleProcessJudgment, path, startObjName, showInfoObjName, endObjName, notAllowSkipTipName, startUI,
         showInfoUI, endUI, notAllowSkipTipUI, minute, second)

  void LoadStartDefenceModulePanel();
  void LoadDefenceModulehowInfoPanel();
  void LoadEndDefenceModulePanel();
  void LoadNotAllowSkipTipPanel();
  void FinalResultJudgmentOnceImplement();

  void OnClickOfStartDMBtn();
  void OnClickOfSkipDMBtn();
  void OnClickOfEndDMBtn();
  void SendDefenceModuleInfoRequest();

  void StartDefenceModuleJudgment();
  using NightDoorKeeper::LoadNightDefenseDoor;
  // LoadNightDefenseDoor makes the building's armed door, but does not keep it in `door`.
  Object* LoadNightDefenseDoor(const std::shared_ptr<BuildingNet>& building);
  void TimeDispsoe(int seconds);
  void Test();  // for testers: X opens the start panel, Z reports the night, V skips it

  void OnFrame() override;
  void OnDestroyed() override;

 private:
  Object* Replace(Ref<Object>& panel, const std::string& name) const;
};

// GenerateModelShowUICtrl shows the number of living monsters on its third child. A lamp below its first child is green
// while waves attack.
class GenerateModelShowUICtrl : public Component {
 public:
  FIELDS(GenerateModelShowUICtrl)

  void OnFrame() override;
};

}  // namespace game
