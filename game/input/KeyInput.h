// The game never asks for a key but for a logical button or axis. This store answers from the key bound to it, from
// what on-screen controls report, or from both; and it remembers the player's bindings.
#pragma once

#include "game/input/KeyBindings.h"

namespace game {

class UIPanel;

class KeyInput : public BtnAxisDict, public Hookable {
 public:
  enum class DataModel { Prefs, File };    // where the bindings are stored
  enum class InputModel { Key, UI, All };  // who is listened to

  static constexpr const char* fileName = "keyInputFile.kif";
  static constexpr const char* btnName = "keyInputBtn_";
  static constexpr const char* axisName = "keyInputAxis_";

  DataModel dataModel = DataModel::File;
  InputModel inputModel = InputModel::All;
  // A report is seen as down or up in the next frame only. Without this it holds until the next report.
  bool frameCheck = true;
  FIELDS(KeyInput, dataModel, inputModel, frameCheck)

  KeyInput();
  static KeyInput& KI();  // with the defaults, and the stored bindings over them
  // Once: whether the stored bindings could not be read.
  static bool TakeLoss();

  static void Update();  // once a frame: keys move the axes

  // For the game: while a window covers it or something is typed, none of this is for it.
  static bool GetButton(KeyBtn key);
  static bool GetButtonDown(KeyBtn key);
  static bool GetButtonUp(KeyBtn key);
  static float GetAxis(KeyAxis key);
  static Vec3 GetWay();        // where the player wants to walk, on the screen: x to the right, z up
  static Vec3 GetWayOfKeys();  // the same without sticks
  static bool GetOfferDown();  // the OfferKey, or Enter

  // For a window that covers the game and steers something itself.
  static bool GetButtonIn(const UIPanel& cover, KeyBtn key);
  static bool GetButtonDownIn(const UIPanel& cover, KeyBtn key);

  // For on-screen controls.
  static void SetButton(KeyBtn key, bool press);
  static void SetAxis(KeyAxis key, float val);

  // The key that answers for it. What the controls do not list gives its key up for whatever the player has put on
  // that, and then has none.
  static Key AnsweringKey(KeyBtn btn);
  // What does the same until the player puts something else on it: J strikes, as a click does. None for most.
  static Key SecondKey(KeyBtn btn);
  // The key that takes what the motel offers, wherever Touch has gone; none if the player walks with it.
  static Key OfferKey();

  static bool IsTaken(Key key, KeyBtn sharer = KeyBtn::None);  // by the player, in the controls
  static bool IsForWalking(Key key);                           // all that he does with them in the motel

  static bool LookBtn(KeyBtn btn, Key& key);
  static bool LookAxis(KeyAxis axis, Key& pos, Key& neg);
  static std::string Caption(KeyBtn btn);  // what is printed on its key: "E", "1", "Shift", "Right click"
  static std::string CaptionOf(Key key);
  static void ReadKey(KeyBinding& key);
  static void WriteKey(const KeyBinding& key);  // ignored for what may not be rebound

  // Nothing is stored until SaveProfiles, which then tells the attached actions.
  static void ResetKey();
  static void LoadProfiles();
  static void SaveProfiles();
  static void AttachResetAction(const Action<>& update);
  static void RemoveResetAction(const Action<>& update);

  void Reset();
  void Load();
  void Save();

 private:
  BtnAxisDict StoredInFile();
  BtnAxisDict StoredInPreferences() const;

  Signal<> OnReset;
  bool lost_ = false;
};

}  // namespace game
