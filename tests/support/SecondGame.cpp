/*
 * Starts the running program again as a child process that plays one suite, and passes it the
 * first game's home through the environment. The child is reaped by Wait, or killed and reaped by
 * the destructor.
 */
#include "tests/support/SecondGame.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

extern char** environ;

namespace game {
namespace {

constexpr const char* kHost = "SECOND_GAME_HOST";

}  // namespace

SecondGame::SecondGame(const engine::Files::Path& host, const std::string& suite) {
  setenv(kHost, host.c_str(), true);
  std::string words[] = {"second-game", "--gtest_filter=" + suite + ".*", "--gtest_also_run_disabled_tests"};
  char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), nullptr};
  EXPECT_EQ(posix_spawn(&process_, "/proc/self/exe", nullptr, nullptr, arguments, environ), 0);
  // The child has its own copy by now. Without this, Host would also answer in the first game.
  unsetenv(kHost);
}

SecondGame::~SecondGame() {
  if (process_) kill(process_, SIGKILL);
  if (process_) Wait();
}

int SecondGame::Wait() {
  int status = 0;
  // Clearing process_ keeps the destructor from killing a process that has already been reaped.
  waitpid(std::exchange(process_, 0), &status, 0);
  return status;
}

engine::Files::Path SecondGame::Host() {
  const char* host = std::getenv(kHost);
  return host ? host : throw std::logic_error("this is the first game");
}

}  // namespace game
