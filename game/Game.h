// The game as its launcher and its tests use it.
#pragma once

#include <string>

namespace game {

// StartOptions is what a launcher may ask for. With an empty field the game decides for itself.
struct StartOptions {
  std::string language{};
  std::string script{};  // a Lua file to run once the game's own scripts have started
};

// Start starts the game in the current world, whose types must be registered.
void Start(const StartOptions& options);

// ChooseLanguage takes "en", "zh", "EN_US" or "ZH_CN", and throws at anything else. Start does it by itself.
void ChooseLanguage(const std::string& choice);

// Close does what the cross of the game's window does.
void Close();

// IsLoading says whether a scene is being loaded behind a loading screen.
bool IsLoading();

// IsScriptUnfinished says whether StartOptions::script has yet to reach its end.
bool IsScriptUnfinished();

}  // namespace game
