// Where the desktop program begins.
#include <fmt/core.h>

#include "launcher/Launcher.h"

int main(int argc, char** argv) {
  constexpr int kWrongUse = 2;
  try {
    launcher::Options options = launcher::ParseOptions({argv + 1, argv + argc});
    if (!options.help) return launcher::Launcher(std::move(options)).Run();
    fmt::print("{}", launcher::Usage());
    return EXIT_SUCCESS;
  } catch (const std::invalid_argument& error) {
    fmt::print(stderr, "marrowick: {} (see --help)\n", error.what());
    return kWrongUse;
  } catch (const std::exception& error) {
    fmt::print(stderr, "marrowick: {}\n", error.what());
    return EXIT_FAILURE;
  }
}
