// SmallTalkPanelView shows speech over the figures in the yard: a mark over the figure that the player can talk to, one
// bubble for that talk, and more bubbles for all other speakers. Figures post the messages of UISmallTalkPanel with
// their object and their words.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/base/hud/Headroom.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

struct MultiTalkTxtInfo {
  Ref<Object> followTran{};
  Ref<Object> bubble{};
  bool isUsing = true;
  Headroom::Side side{};  // of the speaker, on which the bubble hangs
  FIELDS(MultiTalkTxtInfo, followTran, bubble, isUsing)
};

class SmallTalkPanelView : public UIPanel {
 public:
  static constexpr int kOrder = 1;  // by then the bars have taken their places
  bool isSimple = false;            // the layer is part of a scene, and sets itself up
  FIELDS(SmallTalkPanelView, isSimple)

  void DoTalk(Object* speaker, const std::string& words);
  Routine EndTalk();
  int GetTalkTxt(Object* speaker);  // reserves a free bubble for the speaker, and returns its number
  Routine ShowTalkContext(int slot, float showTime, std::vector<std::string> lines);

  // TargetAt returns the marked figure if the point is on the mark or on the figure; otherwise null.
  Object* TargetAt(Vec2 onScreen) const;

  PanelTables Tables() override;
  void Initial() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnLate() override;

 private:
  void Mark(Object* target);
  void Unmark();
  void Say(Object* speaker, const std::string& line);
  void SayAll(Object* speaker, const std::vector<std::string>& lines);

  Ref<Object> targetIcon, targetPos;
  Ref<Object> talkTran, talkPos;
  bool ShowTarget = false, ShowTalk = false;
  Headroom::Side talkSide_{};
  RoutineHandle talkEnds_;
  Ref<Object> multiTalkTxt, multiTalkTxtGroup;  // the pattern is also the first bubble
  std::vector<MultiTalkTxtInfo> multiTalk;
};

}  // namespace game
