// marrowick-services: runs the local servers until it is told to stop, or for as long as a command runs.
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <iostream>
#include <optional>

#include "engine/platform/Window.h"
#include "services/Services.h"

namespace {

constexpr const char* kUsage = R"(usage: marrowick-services --home DIR [options] [-- COMMAND...]
  --home DIR      the player's folder: gets settings.json and the accounts
  --content DIR   the design tables, if not those of this checkout
  --speed FACTOR  seconds of the game in a real one
  --gm NAME       lets this account use the game master's routes
  --motel NAME    new accounts start from content/Services/NAME.json
  --tutorial no   new accounts begin in the motel, as if they had finished it
  --seed NUMBER   new accounts have the same luck in every run
  -- COMMAND...   runs the command once the servers answer, and ends with it
)";

struct Arguments {
  services::Options options;
  char** command = nullptr;
};

std::optional<Arguments> Parse(char** words) {
  Arguments arguments;
  for (; *words; words += 2) {
    const std::string name = words[0];
    if (!words[1]) return std::nullopt;
    if (name == "--") {
      arguments.command = words + 1;
      break;
    }
    if (name == "--home") {
      arguments.options.home = words[1];
    } else if (name == "--content") {
      arguments.options.content = words[1];
    } else if (name == "--speed") {
      arguments.options.speed = std::atof(words[1]);
    } else if (name == "--motel") {
      arguments.options.firstMotel = words[1];
    } else if (name == "--tutorial") {
      arguments.options.tutorial = std::string_view(words[1]) != "no";
    } else if (name == "--seed") {
      arguments.options.seed = static_cast<uint32_t>(std::atoll(words[1]));
    } else if (name == "--gm") {
      arguments.options.gameMasters.push_back(words[1]);
    } else {
      return std::nullopt;
    }
  }
  const bool saneSpeed = arguments.options.speed > 0 && arguments.options.speed <= 1e6;
  if (arguments.options.home.empty() || !saneSpeed) return std::nullopt;
  return arguments;
}

// The command inherits neither the signals that are blocked here nor the services' sockets.
pid_t Spawn(char** command) {
  sigset_t none;
  sigemptyset(&none);
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  posix_spawnattr_setsigmask(&attributes, &none);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGMASK);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

  pid_t child = 0;
  const int error = posix_spawnp(&child, command[0], &files, &attributes, command, environ);
  posix_spawn_file_actions_destroy(&files);
  posix_spawnattr_destroy(&attributes);
  if (error) throw std::runtime_error(std::string("cannot start ") + command[0] + ": " + std::strerror(error));
  return child;
}

int WaitFor(pid_t child, const sigset_t& signals) {
  int status = 0;
  do {
    int signal = 0;
    sigwait(&signals, &signal);
    if (signal != SIGCHLD) kill(child, signal);
  } while (waitpid(child, &status, WNOHANG) == 0);
  if (WIFEXITED(status)) return WEXITSTATUS(status);
  std::cerr << "The game ended: " << strsignal(WTERMSIG(status)) << '\n';
  return 128 + WTERMSIG(status);
}

// IsPlayedByHand is false if the game plays by itself, as with these switches: then there may be nobody to close a box.
bool IsPlayedByHand(char** command) {
  for (; command && *command; ++command)
    if (const std::string_view word = *command; word == "--frames" || word == "--run") return false;
  return command;
}

int Run(const Arguments& arguments) {
  sigset_t signals;  // blocked before any thread starts, so that only sigwait gets them
  sigemptyset(&signals);
  for (const int signal : {SIGINT, SIGTERM, SIGHUP, SIGCHLD}) sigaddset(&signals, signal);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);
  // Writing beyond a limit on file sizes raises SIGXFSZ, which would end the program. Ignored, the write fails as on a
  // full disk, and that is reported. The game inherits this.
  signal(SIGXFSZ, SIG_IGN);

  const services::Services services(arguments.options);
  std::cout << "Local services at " << services.Url() << std::endl;
  if (arguments.command) return WaitFor(Spawn(arguments.command), signals);
  int signal = 0;
  return sigwait(&signals, &signal);
}

}  // namespace

int main(int, char** words) {
  const std::optional<Arguments> arguments = Parse(words + 1);
  if (!arguments) {
    std::cerr << kUsage;
    return 2;
  }
  try {
    return Run(*arguments);
  } catch (const std::exception& error) {
    std::cerr << "marrowick-services: " << error.what() << '\n';
    // A player who waits for the game may not be looking at a terminal.
    if (IsPlayedByHand(arguments->command))
      engine::Window::ShowProblem("Marrowick",
                                  std::string("The game cannot start.\n游戏无法启动。\n\n") + error.what());
    return 1;
  }
}
