// Pictures of tests, for people to look at: SHOTS=/tmp/shots ./check -R WindowSweep
#pragma once

#include <filesystem>
#include <string>

namespace engine {

// SaveShot draws the present frame into a file. False if the file cannot be written.
bool SaveShot(const std::filesystem::path& file);

// KeepShot draws the present frame into "$SHOTS/<name>.png". Without that variable it does nothing.
void KeepShot(const std::string& name);

}  // namespace engine
