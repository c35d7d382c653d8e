// UIPanel is the base of every window's view class. README.md in this folder shows how a window is written.
#pragma once

#include "game/framework/ui/UIAtlas.h"
#include "game/framework/ui/UIBases.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

// IWindow is how UIWindows controls a window.
class IWindow {
 public:
  virtual ~IWindow() = default;
  virtual const std::shared_ptr<WindowFix>& Fix() const = 0;
  virtual void SetFix(std::shared_ptr<WindowFix> row) = 0;

  virtual void Initial() = 0;                             // after the window has been loaded
  virtual void Ready() = 0;                               // after Initial, and at every later preload
  virtual void Activate(const script::Values& args) = 0;  // at every opening, even if the window is shown already
  virtual void FillAnew() = 0;                            // while the window is shown: see UIPanel
  virtual void Deactivate() = 0;                          // before the window is deleted
  virtual void Delete() = 0;
  virtual void Show() = 0;
  virtual void ReShow() = 0;  // the window that covered it has closed
  virtual void Hide() = 0;

  // UIWindows never calls these two; views use them among themselves.
  virtual void OnShow() = 0;
  virtual void OnHide() = 0;
};

// ShowByScale hides windows and their parts by their scale. So they stay active, and keep their bindings and their
// messages.
void ShowByScale(Object* object, bool shown);
bool IsShownByScale(const Object& object);

class UIPanel : public UIBases, public IWindow {
 public:
  static constexpr const char* atlasHead = "UISprite/";
  FIELDS(UIPanel)

  static std::shared_ptr<UIAtlas> Atals(const std::string& atlasName);
  static ui::SpritePtr Sprite(const std::string& atlasName, const std::string& spriteName);

  const std::shared_ptr<WindowFix>& Fix() const override { return fix_; }
  void SetFix(std::shared_ptr<WindowFix> row) override { fix_ = std::move(row); }

  bool IsVisible() const;
  virtual void OpenWindow();
  void CloseWindow();

  // FillAnew shows the present state of the model. It runs in every frame in which the server has sent something, while
  // the window is shown. So it must leave alone what the player has chosen, typed and scrolled to, and must not ask the
  // server for anything.
  void FillAnew() override;

  // IsAbout names the one thing that the window shows, such as a building by its GUID. When that thing is gone, the
  // window closes.
  void IsAbout(const std::string& id) { subject_ = id; }
  const std::string& Subject() const { return subject_; }

  void Initial() override;
  void Ready() override;
  void Activate(const script::Values& args) override;
  void Deactivate() override;
  void Delete() override;
  void Show() override;
  void ReShow() override;
  void Hide() override;
  void OnShow() override;
  void OnHide() override;

 private:
  std::shared_ptr<WindowFix> fix_;
  std::string subject_;
};

}  // namespace game
