// SimulateRelayLockstepNetGui is the testers' little window for the delay of the loopback or the relay. It appears only
// with GlobalConfig's DEBUG_RELAY.
#pragma once

#include "engine/ui/Widgets.h"
#include "engine/ui/events/Event.h"
#include "game/battle/net/SlowLine.h"

namespace game {

class SimulateRelayLockstepNetGui : public Component, public ui::EventHandler {
 public:
  static void OpenFor(SlowLine& peer);

  Ref<SlowLine> Peer;
  int WindowId = 101;  // for scripts
  bool Visible = true;
  FIELDS(SimulateRelayLockstepNetGui, Peer, WindowId, Visible)

  void OnStarted() override;
  void OnFrame() override;

  // The window can be dragged by any part of it.
  bool Handles(ui::EventKind kind) const override { return kind == ui::EventKind::Drag; }
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;

 private:
  template <class Widget>
  Widget& Child(std::string_view name) const {
    return *Ref<Widget>(Ref<Object>(Owner().FindBelow(name))->Get<Widget>());
  }
};

}  // namespace game
