// Something has come up by itself. Whoever is just pressing something means what was there before, so for a moment no
// press is heard.
#pragma once

namespace engine::ui {

void IgnorePresses();
bool IgnoresPresses();

}  // namespace engine::ui
