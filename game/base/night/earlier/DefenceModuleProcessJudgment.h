// The earlier way through a night, with plain panels of its own from content/TemporaryUI. It looks every frame, so
// wherever a script adds it, it takes the day's flags before the UnitManager does.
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
  Object* LoadNightDefenseDoor(const std::shared_ptr<BuildingNet>& building);  // shows it, and keeps no account of it
  void TimeDispsoe(int seconds);
  void Test();  // for testers, once a frame: X opens the start panel, Z reports the night, V skips it

  void OnFrame() override;
  void OnDestroyed() override;

 private:
  Object* Replace(Ref<Object>& panel, const std::string& name) const;
};

// A counter of the living monsters on its third child, and a lamp below its first that is green while waves run.
class GenerateModelShowUICtrl : public Component {
 public:
  FIELDS(GenerateModelShowUICtrl)

  void OnFrame() override;
};

}  // namespace game
