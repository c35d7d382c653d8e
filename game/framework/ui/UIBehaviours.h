// UIBehaviours is what a panel puts on each child that it binds. It registers the child under its name and has its
// listeners.
#pragma once

#include "game/framework/EventTrigger.h"
#include "game/framework/ui/Listen.h"

namespace game {

enum class InputEvent { Changed = 1, EditEnded = 2, Confirmed = 3 };
ENUM(InputEvent, Changed, EditEnded, Confirmed)

class UIBehaviours : public Component {
 public:
  FIELDS(UIBehaviours)

  // SetPanelName registers the child only if `value` is the name of the nearest panel above, to which the child
  // belongs.
  const std::string& PanelName() const { return panelName; }
  void SetPanelName(const std::string& value);

  void AddButtonLisenter(const Action<>& action);
  void AddButtonLisenter(const Action<Object*>& action);
  void AddSliderLisenter(const Action<float>& action);
  void AddToggleLisenter(const Action<bool>& action);
  // The event Confirmed comes a frame after the editing has ended, if the field is still selected then.
  void AddInputFieldLisenter(const TextAction& action, InputEvent type);
  void AddEvent(ui::EventKind type, const EventAction& action);
  void AddPressLisenter(const Action<bool>& action);

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  std::string panelName;
  bool isPress = false;
  Signal<bool> onPress;
  std::optional<std::string> submitValue;  // waits for the next frame callback
  Signal<const std::string&> onSubmit;
};

}  // namespace game
