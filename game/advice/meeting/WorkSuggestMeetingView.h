// WorkSuggestMeetingView is the morning's meeting: a line about the night, and one about the day's work. A click leads
// to the next line, and from the last line to the new day's banner.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/data/tables/rows/Advice.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class WorkSuggestMeetingView : public UIPanel {
 public:
  Ref<ui::Text> meeting;
  Ref<ui::Image> heroIcon;
  bool runTxt = false;  // a line is being typed out
  Dictionary<int, MeetingFix> extra;
  std::vector<MeetingFix> list;  // the first line is the one on the screen
  FIELDS(WorkSuggestMeetingView, meeting, heroIcon, runTxt, extra, list)

  PanelTables Tables() override;
  void Show() override;
  void OnCreated() override;

  void SuggestMeeting(bool first);
  void Txt_Meeting(const std::string& txt);
  void NextMeeting();
  void EndMeeting();

 private:
  void WordTheLines();
  void ChooseLines(bool first);
  Routine TypeOut(std::string line);
};

// WorkSuggestTipsView lists what the server thinks the player should do today. A tip disappears when it is done. Once
// the list has been read, it folds to a small plate, so that the yard is seen; a press on the plate unfolds it.
class WorkSuggestTipsView : public UIPanel {
 public:
  std::vector<std::shared_ptr<MeetingFix>> list;
  FIELDS(WorkSuggestTipsView, list)

  PanelTables Tables() override;
  void OnCreated() override;
  void Show() override;
  void FillAnew() override;

  void SuggestTips();

 private:
  void ShowTips();
  void Unfold();
  void Fold();
  void PressHead();
  Routine FoldOnceRead();
  bool IsFolded() const;
  bool HasNewTip() const;

  RoutineHandle folding_;
  bool hasBeenOffered_ = false;
};

}  // namespace game
