// HandOptions are the switches of the program `hand`.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace game {

struct HandOptions {
  std::filesystem::path home{};
  std::filesystem::path host{};  // the home of the game whose servers this game uses, for a second player
  std::string language = "en", motel = "NewAccount";
  std::vector<std::string> gameMasters{};
  int width = 1280, height = 720;
  int framesPerSecond = 60;
  bool tutorial = true, touch = false;
};

}  // namespace game
