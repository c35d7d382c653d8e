// The base of every window's view class. README.md in this folder shows how a window is written.
#pragma once

#include "game/framework/ui/UIAtlas.h"
#include "game/framework/ui/UIBases.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

// How the manager drives a window.
class IWindow {
 public:
  virtual ~IWindow() = default;
  virtual const std::shared_ptr<WindowFix>& Fix() const = 0;
  virtual void SetFix(std::shared_ptr<WindowFix> row) = 0;

  virtual void Initial() = 0;                             // it has just been loaded
  virtual void Ready() = 0;                               // after that, and at every later preload
  virtual void Activate(const script::Values& args) = 0;  // at every opening, shown or not
  virtual void FillAnew() = 0;                            // while it is shown: see UIPanel
  virtual void Deactivate() = 0;                          // it is about to be deleted
  virtual void Delete() = 0;
  virtual void Show() = 0;
  virtual void ReShow() = 0;  // the window that covered it has closed
  virtual void Hide() = 0;

  // The manager never sends these two; views use them among themselves.
  virtual void OnShow() = 0;
  virtual void OnHide() = 0;
};

// Windows and their parts are hidden by their scale: they stay active, and keep their bindings and their messages.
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

  // Shows what is so now. It runs in every frame in which the server has said something, while the window is shown: so
  // it leaves alone what the player has chosen, typed and scrolled to, and asks the server for nothing.
  void FillAnew() override;

  // The one thing that the window shows, such as a building by its GUID: when it is gone, so is the window.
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
