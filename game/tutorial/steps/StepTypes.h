// The kinds of steps that an EventScene runs. Their settings are in the scenes; scripts may add settings.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/ui/WindowID.h"
#include "game/tutorial/steps/ExcuteActionBase.h"

namespace game {

class TeachTalk;

enum class UiCtrlState { Open, Close };
ENUM(UiCtrlState, Open, Close)

enum class TeachMainCmd { OpenPanel, ClosePanel, OpenComponent, CloseComponent, HideAllComponent };
ENUM(TeachMainCmd, OpenPanel, ClosePanel, OpenComponent, CloseComponent, HideAllComponent)

enum class NpcCtrlEventState { Add, Remove };
ENUM(NpcCtrlEventState, Add, Remove)

enum class OMCtrlState { Sheild, Release };
ENUM(OMCtrlState, Sheild, Release)

// Each kind of step has a record for an entry, and a record for its list of entries (STEP_DATA).
struct ItemCheckDataBase {
  ItemType type{};
  int itemId = 0, checkNum = 0;
  FIELDS(ItemCheckDataBase, type, itemId, checkNum)
};

struct ResourceCheckDataBase {
  IdentityValueType type{};
  int checkNum = 0;
  FIELDS(ResourceCheckDataBase, type, checkNum)
};

struct UICtrlDataBase {
  WindowID uiPanel{};
  UiCtrlState uiState{};
  FIELDS(UICtrlDataBase, uiPanel, uiState)
};

struct TeachMainPanelActionDataBase {
  TeachMainCmd cmd{};
  std::string componentName{};
  FIELDS(TeachMainPanelActionDataBase, cmd, componentName)
};

struct NpcCtrlDataBase {
  int npcId = 1001;
  NpcCtrlEventState npcState = NpcCtrlEventState::Remove;
  FIELDS(NpcCtrlDataBase, npcId, npcState)
};

#define STEP_DATA(Name, Entry)      \
  struct Name : ActionDataBase {    \
    std::vector<Entry> checkData{}; \
    FIELDS(Name, checkData)         \
  };
STEP_DATA(ItemCheckActionData, ItemCheckDataBase)
STEP_DATA(ResourceCheckActionData, ResourceCheckDataBase)
STEP_DATA(UICtrlActionData, UICtrlDataBase)
STEP_DATA(TeachMainPanelActionData, TeachMainPanelActionDataBase)
STEP_DATA(NpcCtrlActionData, NpcCtrlDataBase)
#undef STEP_DATA

struct LogActionData : ActionDataBase {
  Ref<TeachTalk> teachTalk;
  FIELDS(LogActionData, teachTalk)
};

struct BuildCheckActionData : ActionDataBase {
  int buildId = 0;
  FIELDS(BuildCheckActionData, buildId)
};

// ListedStep is a step with a list of entries.
template <class Data>
class ListedStep : public ExcuteActionBase {
 public:
  std::shared_ptr<Data> actionData;

 protected:
  void Append() {
    if (!actionData) actionData = std::make_shared<Data>();
    actionData->checkData.emplace_back();
  }
  void EraseAt(int index) {
    if (actionData && index >= 0 && index < int(actionData->checkData.size()))
      actionData->checkData.erase(actionData->checkData.begin() + index);
  }
};

// LogExcuteAction plays a talk.
class LogExcuteAction : public ExcuteActionBase {
 public:
  std::shared_ptr<LogActionData> excuteAction;
  FIELDS(LogExcuteAction, excuteAction)

  void InitalAction(EventScene& scene, int index) override;
  void ActionEnter() override;
  void ActionExcute() override;
  void AllActionComplete() override;
};

// HomecomingExcuteAction tells what happened on the last outing, if the hero was brought home. Otherwise there is no
// talk.
class HomecomingExcuteAction : public LogExcuteAction {
 public:
  FIELDS(HomecomingExcuteAction)

  void ActionEnter() override;
};

// ItemCheckExcuteAction and ResourceCheckExcuteAction check once whether the player has brought enough. If not, the
// step stays current, so the scene must already show the way to more.
class ItemCheckExcuteAction : public ListedStep<ItemCheckActionData> {
 public:
  FIELDS(ItemCheckExcuteAction, actionData)

  void AddItem();
  void RemoveItem(int index);
  void ActionExcute() override;
};

class ResourceCheckExcuteAction : public ListedStep<ResourceCheckActionData> {
 public:
  FIELDS(ResourceCheckExcuteAction, actionData)

  void AddItem();
  void RemoveItem(int index);
  void ActionExcute() override;
  void AllActionComplete() override;

  bool IsMet() const;
};

// BuildCheckExcuteAction waits until a job is done.
class BuildCheckExcuteAction : public ExcuteActionBase {
 public:
  std::shared_ptr<BuildCheckActionData> checkData;
  FIELDS(BuildCheckExcuteAction, checkData)
};

// The steps below act in ActionEnter and end there. Only PauseExcuteAction takes time.
class UICtrlExcuteAction : public ListedStep<UICtrlActionData> {
 public:
  FIELDS(UICtrlExcuteAction, actionData)

  void AddItem();
  void RemoveItem(int index);
  void ActionEnter() override;
};

class TeachMainPanelExcuteAction : public ListedStep<TeachMainPanelActionData> {
 public:
  FIELDS(TeachMainPanelExcuteAction, actionData)

  void AddItem();
  void RemoveItem(int index);
  void ActionEnter() override;
};

class NpcCtrlExcuteAction : public ExcuteActionBase {
 public:
  std::shared_ptr<NpcCtrlActionData> actionData;
  FIELDS(NpcCtrlExcuteAction, actionData)

  void ActionEnter() override;
};

class OldManCtrlExcuteAction : public ExcuteActionBase {
 public:
  OMCtrlState ctrl{};
  FIELDS(OldManCtrlExcuteAction, ctrl)

  void ActionEnter() override;
};

class ConstructPanelExcuteAction : public ExcuteActionBase {
 public:
  FIELDS(ConstructPanelExcuteAction)

  void ActionEnter() override;
};

class PauseExcuteAction : public ExcuteActionBase {
 public:
  float seconds = 0;
  FIELDS(PauseExcuteAction, seconds)

  void ActionExcute() override;

 private:
  Routine Wait();
};

// ToSceneExcuteAction does nothing by itself. A control or a script calls ToScene.
class ToSceneExcuteAction : public ExcuteActionBase {
 public:
  GameSceneID targetScene = GameSceneID::Main_Motel;
  FIELDS(ToSceneExcuteAction, targetScene)

  void ToScene();
};

}  // namespace game
