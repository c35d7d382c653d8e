#include <fmt/core.h>

#include "launcher/Launcher.h"

int main(int argc, char** argv) {
  constexpr int kWrongUse = 2;
  launcher::Options options;
  try {
    options = launcher::ParseOptions({argv + 1, argv + argc});
    if (!options.help) return launcher::Launcher(options).Run();
    fmt::print("{}", launcher::Usage());
    return EXIT_SUCCESS;
  } catch (const std::invalid_argument& error) {
    fmt::print(stderr, "marrowick: {} (see --help)\n", error.what());
    return kWrongUse;
  } catch (const std::exception& error) {
    fmt::print(stderr, "marrowick: {}\n", error.what());
    if (!options.IsUnattended())
      engine::Window::ShowProblem("Marrowick",
                                  fmt::format("The game cannot go on.\n游戏无法继续。\n\n{}", error.what()));
    return EXIT_FAILURE;
  }
}
