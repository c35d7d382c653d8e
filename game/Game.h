// The game as its launcher and its tests see it.
#pragma once

#include <string>

namespace game {

// What a launcher may ask for; empty leaves it to the game.
struct StartOptions {
  std::string language{};
  std::string script{};  // a Lua file to run once the game's own scripts have started
};

// Starts the game in the current world, whose types are registered.
void Start(const StartOptions& options);

// What the cross of the window does.
void Close();

// Whether a scene is on its way, behind a loading screen.
bool IsLoading();

// Whether the script of the options has yet to reach its end.
bool IsScriptUnfinished();

}  // namespace game
