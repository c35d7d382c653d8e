// GUIMono is a box in the lower right quarter of the screen. It shows lines from the components on its object and
// below.
#pragma once

#include "game/Common.h"

namespace game {

class IContent {
 public:
  virtual const std::string& content() const = 0;
  virtual Color color() const = 0;

 protected:
  ~IContent() = default;
};

class GUIMono : public Component {
 public:
  Vec2 pos{};  // the scroll position, in pixels
  std::vector<Ref<Component>> onguis;
  FIELDS(GUIMono, pos, onguis)

  void AddOnGUI(Component* entry);
  void RemoveOnGUI(Component* entry);

  void OnStarted() override;
  void OnLate() override;
};

// ECSMono shows the delays of a running battle.
class ECSMono : public Component, public IContent {
 public:
  FIELDS(ECSMono)

  const std::string& content() const override {
    HOOK_INLINE(&ECSMono::content, this);
    return content_;
  }
  Color color() const override {
    HOOK_INLINE(&ECSMono::color, this);
    return Color::White();
  }

  void OnFrame() override;

 private:
  std::string content_;
};

}  // namespace game
