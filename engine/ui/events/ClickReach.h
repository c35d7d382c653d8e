// ClickReach returns how far a press may slide and still be a click, in pixels.
#pragma once

namespace engine::ui {

float ClickReach();

}  // namespace engine::ui
