// TeachSkillView has the buttons of the prologue: the hero's actions, which the story allows one by one.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "engine/ui/visuals/Text.h"
#include "game/base/avatar/CharactorView.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class TeachSkillView;

// PickUiCtrl passes the buttons' actions on to the hero.
struct PickUiCtrl : Hookable {
  Ref<TeachSkillView> view;
  FIELDS(PickUiCtrl, view)

  void Pick();
  void OpenItems();
  void UseItem();
  void Sneak(bool pressed);
  void GhostRun(bool pressed);
  void Attack(RoleAttackType kind);
  void MakeWeapon();
};

// ItemTargetCtrl is the sign over the item in reach.
struct ItemTargetCtrl : Hookable {
  Ref<Object> gameObject;
  Vec3 player2DPosition;
  FIELDS(ItemTargetCtrl, gameObject, player2DPosition)

  void ItemTargetUpdate(const Object& target);
};

class TeachSkillView : public UIPanel {
 public:
  Ref<Object> _itemNodeObj, _timeBarObj, _targetObj;
  Ref<ui::Image> m_bar;
  Ref<ui::Text> showText;
  float targetTime = 1;  // seconds for the bar to fill
  int showNum = 0;
  bool updateTimeBar = false;
  Ref<Object> itemInfoTarget;
  std::shared_ptr<ItemTargetCtrl> itemTargetCtrl;
  std::shared_ptr<PickUiCtrl> pickUICtrl;
  bool isSimple = false;
  FIELDS(TeachSkillView, _itemNodeObj, _timeBarObj, _targetObj, m_bar, showText, targetTime, showNum, updateTimeBar,
         itemInfoTarget, itemTargetCtrl, pickUICtrl, isSimple)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;
  void Initial() override;
  void OnFrame() override;
  void OnLate() override;
  void OnDestroyed() override;

 private:
  template <int Part, bool Shown>
  void Switch();
  template <int Part>
  void ListenFor(MsgId show, MsgId hide);
  template <int Top>
  void MoveSkipButton();
  void ShowTask(int text);
  void WriteTask();
  void HideTask();
  void RepeatTask(RoleMoveState gait);
  void OpenMenu();
  void CloseMenu();
  void ShowTimeBar(float seconds);
  void HideTimeBar();
  void ShowMarker(const ItemInfoBase& item);
  void HideMarker();
  void ShowMaterial(int id, int count);
  bool IsOffered(const char* button) const;
  bool HoldsSomething() const;
  void ShowTouchKeyOnItsButton();
  void StrikeWhileHeld();

  bool sneaks_ = false, runs_ = false;           // held by key
  bool strikes_ = false, strikesByKey_ = false;  // held by pointer or thumb, and by key
  TxT task_{};
};

}  // namespace game
