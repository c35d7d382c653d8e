// MsgBoxTipView is the message box of the whole game. No code calls it: a feature posts one of the UIMsgBoxTip
// messages, and the window opens itself. Every text may also be a text id.
//
//   Show              text | text, special line | text, ShowStringType
//                     std::function<std::string()>: a text that changes, and takes the note away once it is empty
//   ShowOkCancel      text, Action<>         (also ShowLeftOkCancel and ShowOK)
//   all of these      text, BoxDetails
//   ShowHope          string, string         (also ShowBuilding)
//
// While a hero can be hurt, Show is a note at the edge, and ShowOK a card in the corner. They do not take the keys from
// the game.
//
// There is no queue: a request replaces the earlier one of its kind. A question belongs to the window that has asked
// it, or else to the scene, and closes with it.
#pragma once

#include <array>
#include <functional>
#include <string>

#include "game/framework/ui/UIPanel.h"

namespace engine::ui {
class Button;
class Text;
}  // namespace engine::ui

namespace game {

struct BoxDetails;

enum class MsgPanelTyte { ShowString, ShowHopeValue, OkOrCancel, Ok, ShowBuilding, LeftOkOrCanel };
ENUM(MsgPanelTyte, ShowString, ShowHopeValue, OkOrCancel, Ok, ShowBuilding, LeftOkOrCanel)

enum class ShowStringType { None, PB };  // PB offers the way to the charge shop
ENUM(ShowStringType, None, PB)

class MsgBoxTipView : public UIPanel {
 public:
  FIELDS(MsgBoxTipView)

  // IsUp says whether any card is shown. The window itself stays open when its last card is closed.
  static bool IsUp();
  // IsAsking says whether this question waits for OK or Cancel.
  static bool IsAsking(const std::string& question);
  // IsTelling says whether these words stand in front. It is false while a question or another card covers them.
  static bool IsTelling(const std::string& words);
  // AwaitsAnAnswer says whether any question does.
  static bool AwaitsAnAnswer();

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
  void NameAnswers(MsgPanelTyte kind, const BoxDetails& details);
  void ShowWhicPanel(MsgPanelTyte kind);
  void HidePanel(MsgPanelTyte kind);
  void EndQuestions();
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
  Action<> otherwise_;
  bool showsMenu_ = false;
  std::function<std::string()> noteNow_;  // the words of a note that changes; else empty
  Ref<Object> ChargeBtn;
};

}  // namespace game
