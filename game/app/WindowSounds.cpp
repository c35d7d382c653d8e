/*
 * Counts the open window frames on each OnLate; an opening and a closing between two counts cancel
 * out and stay silent.
 */
#include "game/app/WindowSounds.h"

#include "engine/ui/controls/WindowFrame.h"
#include "game/audio/AudioController.h"

namespace game {

void WindowSounds::OnLate() {
  const int before = std::exchange(open_, int(std::ranges::count_if(ui::WindowFrame::All(), &ui::WindowFrame::IsOpen)));
  if (open_ != before)
    AudioController::Instance().SoundPlay(open_ > before ? "Sound/window_open" : "Sound/window_close", 0.3f);
}

TYPES(WindowSounds);

}  // namespace game
