// LobbyView is the older way into a match: the player picks a hero, types the place and the number of players, and
// waits until the seats are full. Only scripts open it; the mission board has replaced it.
#pragma once

#include "engine/scene/Routine.h"
#include "engine/ui/controls/Toggle.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class UISubManager;

// LobbyCtrl is what the window does.
class LobbyCtrl : public Hookable {
 public:
  explicit LobbyCtrl(UIPanel& panel) : uiBase(&panel) {}

  std::vector<ui::Toggle*> ToggleGroup();
  std::string RoomName() const;
  uint8_t PlayerCount() const;
  int ChosenHero() const;

  void OnJoinButtonClick();
  Routine FreezeButton(float seconds);
  void UnblockButton(bool unblock);
  void SetPlayName(const std::string& name);
  void UpdateWaitTime(const std::string& time);
  void SelectReady(bool ready);
  void UpdateReadyCount(int readyCount, int allCount);
  void SetWorkState();
  void SetUISubManager(UISubManager* item, bool inWork, const std::string& message);
  void SetRoleBg();
  void BackRequest();
  void GoToPVPScene();

  Ref<UIPanel> uiBase;
  FIELDS(LobbyCtrl, uiBase)

 private:
  std::vector<Ref<ui::Toggle>> toggles_;
};

class LobbyView : public UIPanel {
 public:
  bool simpleModel = false;  // the window opens by itself, for a scene that holds nothing else
  int waitSeconds = 0;
  FIELDS(LobbyView, simpleModel, waitSeconds)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;
  void Ready() override;

  void SliderBufferValue(float value);
  void SliderRateValue(float value);
  void StartWaitTime(bool start);
  void ShowWaitTime();

  std::shared_ptr<LobbyCtrl> ctrl;

 private:
  void Open();
  void ToPVP();
  void UnblockToPVP(bool unblock);
  void UpdateReadyCount(int readyCount, int allCount);
};

}  // namespace game
