/*
 * Draws a scrollable column of texts, each supplied by a component that implements IContent, and
 * builds one such text from the delays of a battle. GUIMono gathers the components when it starts
 * and asks each for its content and colour whenever it draws, so a component need not announce a
 * change. One that is added later has to be passed to AddOnGUI.
 */
#include "game/debug/diagnostics/GUIMono.h"

#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/core/Strings.h"
#include "engine/input/Input.h"
#include "engine/ui/Diagnostics.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/lockstep/LockstepLauncher.h"

namespace game {
namespace {

constexpr Color kVeil{0.5f, 0, 0, 0.5f};
constexpr float kFontShare = 0.02f, kContentShare = 0.9f, kPitch = 1.3f, kNotch = 40;

// UpdateDelayVal has to come first, so that the value read after it is a fresh one.
int Measured(TimeDelay& delay) {
  delay.UpdateDelayVal();
  return delay.DelayVal;
}

}  // namespace

// Null, duplicates and components without IContent are ignored, which lets OnStarted pass in
// whatever it finds.
void GUIMono::AddOnGUI(Component* entry) {
  HOOK(&GUIMono::AddOnGUI, this, entry);
  if (dynamic_cast<IContent*>(entry) && !std::ranges::count(onguis, entry)) onguis.push_back(entry);
}

void GUIMono::RemoveOnGUI(Component* entry) {
  HOOK(&GUIMono::RemoveOnGUI, this, entry);
  if (entry) std::erase(onguis, entry);
}

void GUIMono::OnStarted() {
  for (Component* component : Owner().GetAllBelow<Component>()) AddOnGUI(component);
}

// The wheel scrolls to the lines that do not fit.
void GUIMono::OnLate() {
  const auto width = float(Device::ScreenWidth()) / 2, height = float(Device::ScreenHeight()) / 2;
  const Rect box{width, height, width, height};
  const auto size = float(int(float(Device::ScreenWidth()) * kFontShare));
  auto& screen = PerWorld<ui::Diagnostics>();
  screen.Box(box, kVeil);

  float below = 0;
  const float top = box.y - pos.y, bottom = box.y + height * kContentShare;
  for (const Ref<Component>& entry : onguis) {
    const auto* line = dynamic_cast<const IContent*>(entry.Get());
    if (!line) continue;
    const std::string text = ReplaceAll(line->content(), "\r", "");
    // The height follows from the line breaks: on a screen 2000 pixels wide the size is 40, and a
    // text with two breaks takes 40 * 1.3 * 3 = 156 pixels.
    const float tall = size * kPitch * float(1 + std::ranges::count(text, '\n'));
    // The top of a text decides whether it is drawn. Texts that are left out still add to below,
    // which must end as the height of the whole column.
    if (top + below >= box.y && top + below < bottom)
      screen.Label({box.x, top + below, width * kContentShare, tall}, text, line->color(), size);
    below += tall;
  }
  // The limit is the whole height less the usable 90 percent of the box: 700 pixels of text in a
  // box of 500 scroll by at most 250, and text that fits does not scroll.
  pos.y = std::clamp(pos.y - Input::Wheel().y * kNotch, 0.f, std::max(0.f, below - height * kContentShare));
}

void ECSMono::OnFrame() {
  constexpr float kLerpTimeRate = 1.5f;
  int ping = 0, network = 0, frames = 0, lag = 0, smooth = 0, pursue = 0;
  // Numbers whose service is absent stay 0.
  if (const GameServices* battle = GameServices::sharedInstance()) {
    if (const auto* line = battle->GetService<INetworkService>()) {
      ping = line->PingVal();
      network = line->DelayVal();
    }
    if (auto* service = battle->GetService<FrameService>()) {
      frames = Measured(service->timeDelay);
      smooth = service->SmoothFrame;
      pursue = service->PursueFrame();
    }
    if (auto* service = battle->GetService<LagService>()) lag = Measured(service->timeDelay);
  }
  const LockstepLauncher* launcher = LockstepLauncher::Instance();
  const FrameBuffers& buffers = FrameBuffers::Current();
  content_ = Format(
      "Ping: {0}ms      RTT: {1}ms \r\nPredict Delay: {2}ms    Sync Delay: {3}ms \r\nBuffer Delay: {4}ms     Total "
      "Delay: {5}ms \r\nSmooth Buffer: {6}      Smooth Frame: {7} \r\nLerp Time Rate: {8}     \r\nPursue Buffer: {9}   "
      "   Pursue Frame: {10}\r\n",
      ping, network, launcher ? launcher->Predict_DelayVal() : 0, launcher ? launcher->Sync_DelayVal() : 0, frames, lag,
      buffers.SMOOTH_BUFFER, smooth, kLerpTimeRate, buffers.PURSUE_BUFFER, pursue);
  if (launcher) content_ += launcher->Logs;
}

TYPES(GUIMono, ECSMono);

}  // namespace game
