// Pictures of tests, to be looked at: SHOTS=/tmp/shots ./check -R WindowSweep
#pragma once

#include <filesystem>
#include <string>

namespace engine {

// Draws the present frame. False if the file cannot be written.
bool SaveShot(const std::filesystem::path& file);

// Draws the present frame into "$SHOTS/<name>.png". Without that variable it does nothing.
void KeepShot(const std::string& name);

}  // namespace engine
