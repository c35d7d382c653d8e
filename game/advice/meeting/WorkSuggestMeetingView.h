// The morning's meeting: how the night went, and to work. A click leads to the next line, and from the last one to the
// new day's banner.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/data/tables/rows/Advice.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class WorkSuggestMeetingView : public UIPanel {
 public:
  Ref<ui::Text> meeting;
  Ref<ui::Image> heroIcon;
  bool runTxt = false;  // somebody is speaking
  Dictionary<int, MeetingFix> extra;
  std::vector<MeetingFix> list;  // the first line is on the screen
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
  Routine OpenAfterTheNight();
  Routine TypeOut(std::string line);
};

// What the server thinks the player should see to today, for as long as it is still to be done.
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
};

}  // namespace game
