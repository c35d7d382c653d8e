// KeyInput answers for logical buttons and axes, so that the game never asks for a key. The answer comes from the key
// bound to a button, from what on-screen controls report, or from both. KeyInput also stores the player's bindings.
#pragma once

#include "game/input/KeyBindings.h"

namespace game {

class UIPanel;

class KeyInput : public BtnAxisDict, public Hookable {
 public:
  enum class DataModel { Prefs, File };    // where the bindings are stored
  enum class InputModel { Key, UI, All };  // what is heard: keys, on-screen controls or both

  static constexpr const char* fileName = "keyInputFile.kif";
  static constexpr const char* btnName = "keyInputBtn_";
  static constexpr const char* axisName = "keyInputAxis_";

  DataModel dataModel = DataModel::File;
  InputModel inputModel = InputModel::All;
  // With `frameCheck`, a report of an on-screen control is seen as down or up in the next frame only. Without it, the
  // report holds until the next one.
  bool frameCheck = true;
  FIELDS(KeyInput, dataModel, inputModel, frameCheck)

  KeyInput();
  static KeyInput& KI();  // made with the defaults, and the stored bindings over them
  // TakeLoss says whether the stored bindings could not be read. It says so only once.
  static bool TakeLoss();

  static void Update();  // once a frame: keys move the axes

  // These are for the game. They report nothing while a window covers the game or the player types into a text field.
  static bool GetButton(KeyBtn key);
  static bool GetButtonDown(KeyBtn key);
  static bool GetButtonUp(KeyBtn key);
  static float GetAxis(KeyAxis key);
  static Vec3 GetWay();        // where the player wants to walk, on the screen: x to the right, z up
  static Vec3 GetWayOfKeys();  // GetWay without the stick
  static bool GetOfferDown();  // the OfferKey, or Enter

  // These are for a window that covers the game and steers something itself.
  static bool GetButtonIn(const UIPanel& cover, KeyBtn key);
  static bool GetButtonDownIn(const UIPanel& cover, KeyBtn key);

  // These are for on-screen controls.
  static void SetButton(KeyBtn key, bool press);
  static void SetAxis(KeyAxis key, float val);

  // AnsweringKey returns the key bound to a button. A button that the controls do not list loses its key if the player
  // binds that key to a listed button; it then has none.
  static Key AnsweringKey(KeyBtn btn);
  // SecondKey returns a further key that does the same until the player binds it to something else: J attacks, as a
  // click does. Most buttons have none.
  static Key SecondKey(KeyBtn btn);
  // OfferKey returns the key that takes what the motel offers, whatever Touch is bound to. It is None if the player
  // walks with that key.
  static Key OfferKey();

  static bool IsTaken(Key key, KeyBtn sharer = KeyBtn::None);  // bound by the player in the controls
  static bool IsForWalking(Key key);                           // such a key does nothing else in the motel

  static bool LookBtn(KeyBtn btn, Key& key);
  static bool LookAxis(KeyAxis axis, Key& pos, Key& neg);
  static std::string Caption(KeyBtn btn);  // what is printed on its key: "E", "1", "Shift", "Right click"
  static std::string CaptionOf(Key key);
  static void ReadKey(KeyBinding& key);
  static void WriteKey(const KeyBinding& key);  // ignored for a button that may not be rebound

  // ResetKey stores nothing until SaveProfiles, which then calls the attached actions.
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

ENUM(KeyInput::DataModel, Prefs, File)
ENUM(KeyInput::InputModel, Key, UI, All)

}  // namespace game
