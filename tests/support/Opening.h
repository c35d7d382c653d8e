// Opening remembers the message by which its window was opened, and opens the window in the same way once more.
#pragma once

#include "game/framework/Messages.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class Opening : public Component, public IEvent {
 public:
  FIELDS(Opening)

  static Opening& Of(UIPanel& window) { return window.Owner().GetOrAdd<Opening>(); }
  void Repeat();

  void OnCreated() override;
  void OnFrame() override;
  std::vector<MsgId> MessageID() const override { return Window().MessageID(); }
  void Process(IMessage& message) override;  // called after the window's own, which has listened for longer

 private:
  UIPanel& Window() const { return *Owner().Get<UIPanel>(); }

  bool wasVisible_ = false;
  MsgId id_ = 0;  // 0 if the window was opened without a message
  const MsgKind* kind_ = nullptr;
  std::array<std::shared_ptr<void>, 2> values_;
};

}  // namespace game
