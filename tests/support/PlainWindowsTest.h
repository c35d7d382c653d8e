// PlainWindowsTest is for tests that need some open window, and must not depend on a feature's own window.
#pragma once

#include "tests/support/WindowTest.h"

namespace game {

class PlainWindowsTest : public WindowTest {
 protected:
  // After MakePlain, this id opens a panel that has nothing but a working "CloseBtn". Its object is named after the id.
  void MakePlain(WindowID id) {
    if (!TypeTable::Current().Find(PlainPanel::kName)) TypeTable::Current().Add<PlainPanel>();
    WindowFix& row = *registry_.Fixs()[int(id)];
    row.PanelView = PlainPanel::kName;
    row.PanelName = "Plain/" + EnumName(id);
    AddContent(row.PanelName + ".json",
               R"({"use": "Window", "width": 880, "icon": "build", "titleName": "txt_Title", "close": "CloseBtn"})");
    UIWindows::SetWindowFixs(registry_.Fixs());
  }

 private:
  struct PlainPanel : UIPanel {
    FIELDS(PlainPanel)
    PanelTables Tables() override { return {.clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}}; }
  };

  WindowFixs registry_;
};

}  // namespace game
