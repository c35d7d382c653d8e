/*
 * Runs the key window: rows are made for the buttons in btns, filled from KeyInput and written
 * back on Apply. The view's buttons raise signals that the controller answers, while the view
 * itself judges the rows in OnLate and shows one note about them. OnRegister must make the rows
 * before it reads them, since reading only walks the existing rows. Hide loads the stored profiles
 * again, so keys survive the closing only if they were saved before it.
 */
#include "game/menus/Menu_Key.h"

#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/input/KeyInput.h"

namespace game {
namespace {

using Rows = std::vector<Ref<KeyBind>>;

// The ink tells how serious the note is: Short for a key set twice, Amber for a lost key or for
// walking with E, Soft when there is nothing to warn of.
struct Note {
  std::string words;
  kit::Ink ink = kit::Ink::Amber;
};

Key KeyOf(const Ref<KeyBind>& row) {
  return row->binding.keyCode;
}

std::string RowTitle(const Ref<KeyBind>& row) {
  return row->KeyBtnText(row->binding.keyBtn);
}

// Each row is compared only with the rows after it, so no row meets itself and no pair is seen
// twice. With the keys F, G, F the first and third rows are named. Only the first pair found is
// reported.
std::optional<Note> KeySetTwice(const Rows& rows) {
  constexpr TxT kSetTwice_f3{10509};
  for (auto row = rows.begin(); row != rows.end(); ++row) {
    const auto other = std::ranges::find(row + 1, rows.end(), KeyOf(*row), KeyOf);
    if (other == rows.end()) continue;
    return Note{TxTExtensions::txt_f(kSetTwice_f3, KeyInput::CaptionOf(KeyOf(*row)), RowTitle(*row), RowTitle(*other)),
                kit::Ink::Short};
  }
  return std::nullopt;
}

// KeyLost finds a button without a row that loses its key to a row, because the player cannot give it another key. If
// the button has two keys, the note names the one that is left.
std::optional<Note> KeyLost(const Rows& rows) {
  constexpr TxT kLost_f3{10510}, kHasAnother_f4{10514};
  constexpr std::pair<KeyBtn, TxT> kWithoutRow[] = {{KeyBtn::Bag, TxT::menu_btnBag},
                                                    {KeyBtn::Info, TxT::menu_btnInfo},
                                                    {KeyBtn::Flip, TxT::menu_btnFlip},
                                                    {KeyBtn::Thump, TxT::menu_btnThump},
                                                    {KeyBtn::GetAllList, TxT::SearchBag_GetAll}};
  // The order of the table decides which button is reported when several lose their keys.
  for (const auto& [button, title] : kWithoutRow) {
    Ref<KeyBind> taker;
    Key left = Key::None;
    // Suppose the button has B and I, and a row now uses I. Then taker is that row and left is B,
    // so the note names B as the key that remains. If rows use both keys, left stays None and
    // taker is the row with the second key.
    for (const Key key : {KeyInput::KI().Btns.Get(button).Key, KeyInput::SecondKey(button)}) {
      if (key == Key::None) continue;
      const auto row = std::ranges::find(rows, key, KeyOf);
      if (row != rows.end())
        taker = *row;
      else
        left = key;
    }
    // Defense may share its key with GetAllList without a note. A different row that takes this
    // key is reported.
    if (!taker || (button == KeyBtn::GetAllList && taker->binding.keyBtn == KeyBtn::Defense)) continue;
    const std::string lost = KeyInput::CaptionOf(KeyOf(taker)), takes = RowTitle(taker),
                      loses = TxTExtensions::txt(title);
    if (left == Key::None) return Note{TxTExtensions::txt_f(kLost_f3, lost, takes, loses)};
    return Note{TxTExtensions::txt_f(kHasAnother_f4, lost, takes, loses, KeyInput::CaptionOf(left))};
  }
  return std::nullopt;
}

// Unlike the other two checks this one gives a note in every case, so ShowNote can rely on it as
// the last resort.
Note MotelsKey(const Rows& rows) {
  constexpr TxT kWalksWithIt{10511}, kOwnKey{10512};
  // The comparison relies on the order of KeyBtn: whatever stands at or before Left counts as
  // walking, so a new entry placed there would count too.
  const bool walksWithIt = std::ranges::any_of(
      rows, [](const Ref<KeyBind>& row) { return KeyOf(row) == Key::E && row->binding.keyBtn <= KeyBtn::Left; });
  if (walksWithIt) return {TxTExtensions::txt(kWalksWithIt)};
  return {TxTExtensions::txt(kOwnKey), kit::Ink::Soft};
}

}  // namespace

PanelTables Menu_Key_View::Tables() {
  PanelTables tables = DefaultCancelApply(*this, TxT::menu_setKey);
  tables.children = {{"KeysGrid", keysGrid}};
  constexpr TxT kWithoutMouse{10513};
  tables.captions.push_back({"txt_WithoutMouse", kWithoutMouse});
  return tables;
}

std::shared_ptr<UICtrl> Menu_Key_View::NewCtrl() {
  HOOK(&Menu_Key_View::NewCtrl, this);
  return std::make_shared<Menu_Key_Ctrl>(this);
}

void Menu_Key_View::InitKeys(const std::vector<KeyBtn>& btns) {
  HOOK(&Menu_Key_View::InitKeys, this, btns);
  // Rows of an earlier call are dropped from the list, so that they are not judged or saved along
  // with the new ones.
  keys = {};
  for (const KeyBtn button : btns) keys.Add(*this, {.keyBtn = button});
}

void Menu_Key_View::Show() {
  HOOK_OVER(&Menu_Key_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  keysGrid->SetActive(true);
}

void Menu_Key_View::ReShow() {
  HOOK_OVER(&Menu_Key_View::ReShow, UIPanel::ReShow, this);
  UIPanel::ReShow();
  keysGrid->SetActive(true);
}

void Menu_Key_View::Hide() {
  HOOK_OVER(&Menu_Key_View::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  keysGrid->SetActive(false);
  KeyInput::LoadProfiles();  // the player may have chosen the defaults without applying them
  // Read must follow LoadProfiles, because it copies the keys in effect into the rows. It also
  // ends the waiting of a row.
  keys.Read();
}

void Menu_Key_View::OnLate() {
  // The rows do not report their changes. Looking at them here anew makes the note follow a key as
  // soon as it is bound.
  if (keysGrid->IsActive()) ShowNote();
}

// ShowNote judges the rows as they are on the screen, applied or not.
void Menu_Key_View::ShowNote() const {
  // The order is one of importance: a later check runs only if the earlier ones found nothing.
  // MotelsKey always answers, so the note is never empty below.
  std::optional<Note> note = KeySetTwice(keys.rows);
  if (!note) note = KeyLost(keys.rows);
  if (!note) note = MotelsKey(keys.rows);
  kit::Node(this)["txt_Note"].Text(note->words).Tint(note->ink);
}

Menu_Key_Ctrl::Menu_Key_Ctrl(Menu_Key_View* view) : MenuCtrl(view) {
  HOOK_NEW(view);
  // The handlers keep a reference to this controller, so it must live as long as the signals can
  // be raised.
  HearDefaultCancelApply(*view, *this);
}

void Menu_Key_Ctrl::OnRegister() {
  HOOK_OVER(&Menu_Key_Ctrl::OnRegister, ICtrl::OnRegister, this);
  ViewAs<Menu_Key_View>().InitKeys(btns);
  ReadKeys();
}

// If the player is called away before pressing a button, the changes are not applied.
void Menu_Key_Ctrl::Deactivate() {
  HOOK_OVER(&Menu_Key_Ctrl::Deactivate, UICtrl::Deactivate, this);
  // When the window is hidden there is nothing to undo here, since Hide has loaded the profiles
  // itself.
  if (UIWindows::IsVisible(WindowID::Menu_Key)) KeyInput::LoadProfiles();
}

void Menu_Key_Ctrl::ReadKeys() {
  HOOK(&Menu_Key_Ctrl::ReadKeys, this);
  ViewAs<Menu_Key_View>().keys.Read();
}

void Menu_Key_Ctrl::WriteKeys() {
  HOOK(&Menu_Key_Ctrl::WriteKeys, this);
  ViewAs<Menu_Key_View>().keys.WriteAndSave();
}

void Menu_Key_Ctrl::btn_close() {
  HOOK(&Menu_Key_Ctrl::btn_close, this);
  // The close button and Cancel both lead here, and neither does anything while a row waits.
  if (ViewAs<Menu_Key_View>().keys.AreWaiting()) return;
  kit::LeaveWindow(*ViewComponent);
}

void Menu_Key_Ctrl::btn_default() {
  HOOK(&Menu_Key_Ctrl::btn_default, this);
  KeyInput::ResetKey();
  // The rows must be read again to show the defaults. This also ends the waiting of a row.
  ReadKeys();
}

void Menu_Key_Ctrl::btn_apply() {
  HOOK(&Menu_Key_Ctrl::btn_apply, this);
  if (ViewAs<Menu_Key_View>().keys.AreWaiting()) return;  // Space is the answer to a waiting row
  // Saving must come before closing. In the other order Hide would load the old profiles into the
  // rows, and those would be saved.
  WriteKeys();
  UIWindows::CloseWindow(WindowID::Menu_Key);
}

TYPES(Menu_Key_View, Menu_Key_Ctrl);
LIVE_FIELDS(Menu_Key_View, Act_close, Act_default, Act_cancel, Act_apply, keysGrid);

}  // namespace game
