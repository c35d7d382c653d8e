// The message box of the whole game. Nobody calls it: a feature posts one of the UIMsgBoxTip messages, and the window
// opens itself. Where a text is asked for, a text id does as well.
//
//   Show              text | text, special line | text, ShowStringType
//   ShowOkCancel      text, Action<>         (also ShowLeftOkCancel and ShowOK)
//   ShowHope          string, string         (also ShowBuilding)
//
// Where somebody can be hurt, Show is a note at the edge, and ShowOK a card in the corner. They leave the game its
// keys.
//
// There is no queue: a request replaces the earlier one of its kind. A question belongs to the window that has asked
// it, or else to the scene, and ends with it.
#pragma once

#include <array>
#include <string>

#include "game/framework/ui/UIPanel.h"

namespace engine::ui {
class Button;
class Text;
}  // namespace engine::ui

namespace game {

enum class MsgPanelTyte { ShowString, ShowHopeValue, OkOrCancel, Ok, ShowBuilding, LeftOkOrCanel };

enum class ShowStringType { None, PB };  // PB offers the way to the charge shop
ENUM(ShowStringType, None, PB)

class MsgBoxTipView : public UIPanel {
 public:
  FIELDS(MsgBoxTipView)

  // Whether any card is up. The window itself stays open when its last one is closed.
  static bool IsUp();
  // Whether that question waits for its OK or Cancel.
  static bool IsAsking(const std::string& question);
  // Of the question that was asked last: it spends, so Enter has to be pressed again…
  static void SayItCommits();
  // …or it cannot be undone, and its OK is red as well.
  static void SayItCannotBeUndone();
  // …or its answers are not OK and Cancel, and the second one does something as well. Only for ShowOkCancel.
  static void NameAnswers(TxT ok, TxT otherwise, const Action<>& other);
  static void NameTheOnlyAnswer(TxT ok);                // where it leads, for ShowOK
  static void SayWhatItIsAbout(const std::string& id);  // as IsAbout does

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Deactivate() override;
  void Delete() override;
  void Hide() override;
  void OnFrame() override;

 private:
  struct SubPanel {
    Ref<Object> root;
    Ref<ui::Text> body;
    Ref<ui::Text> secondLine;  // of a message or an explanation
    Ref<ui::Button> ok;        // of a confirmation
    bool isNew = false;
    std::optional<Ref<const UIPanel>> asker;
  };

  SubPanel& Sub(MsgPanelTyte kind) { return subPanels_[size_t(kind)]; }
  void ShowMessage(MsgBase& msg);
  void ShowHope(MsgBase& msg);
  void ShowBuilding(MsgBase& msg);
  void ShowOkCancel(MsgBase& msg);
  void ShowOK(MsgBase& msg);
  void ShowLeftOkCancel(MsgBase& msg);
  void CloseAll();
  void ShowExplanation(MsgPanelTyte kind, const std::string& first, const std::string& second);
  void ShowConfirmation(MsgPanelTyte kind, MsgBase& msg);
  void ShowWhicPanel(MsgPanelTyte kind);
  void HidePanel(MsgPanelTyte kind);
  void EndQuestions();
  static void StyleLatestYes(const char* style);
  void SetAnswers(TxT ok, TxT otherwise, const Action<>& other);
  void AnswerOtherwise();
  void SetTitle(MsgPanelTyte kind, const std::string& title);
  void ClearTitles();

  void ChargeBtnCallBack();
  void CloseString();
  void CloseHopeValue();
  void CloseTrueFalse();
  void CloseTrue();
  void CloseBuild();

  void ShowNote(const std::string& words);

  std::array<SubPanel, 6> subPanels_;  // by MsgPanelTyte
  MsgPanelTyte latest_{};
  Action<> otherwise_;
  Ref<Object> ChargeBtn;
};

}  // namespace game
