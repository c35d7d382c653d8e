/*
 * Runs one Lua file as a routine on an object of its own, and turns a failure into a logged error
 * and a failing exit code. Tell wraps Steps in the error handling; Steps reads the file, waits for
 * the game's scripts and then runs the text. The machine is looked up anew at each use instead of
 * being kept in a pointer.
 */
#include "game/scriptframe/Story.h"

#include <chrono>

#include "engine/core/Files.h"
#include "game/scriptframe/ScriptManager.h"

namespace game::scriptframe {
namespace {

// kStartLimit is measured on the system's clock: the servers need their time, however fast the game's clock runs.
constexpr auto kStartLimit = std::chrono::minutes(2);

// StartedMachine returns the machine of the game's scripts, once they have started.
script::Machine* StartedMachine() {
  const ScriptManager* scripts = ScriptManager::Existing();
  return scripts && scripts->HasGameStart() ? scripts->GetLuaEnv() : nullptr;
}

class Story : public Component {
 public:
  FIELDS(Story)

  Routine Tell(std::string file) {
    try {
      // ScriptError is caught first, because only that handler can pass on the script's stack.
      AWAIT(Steps(file));
    } catch (const script::ScriptError& error) {
      Fail(error.what(), error.stack);
    } catch (const std::exception& error) {
      Fail(error.what(), {});
    }
  }

 private:
  Routine Steps(std::string file) {
    // Reading comes before the wait, so a wrong path fails at once and not after two minutes.
    const std::optional<std::string> text = Files::ReadText(file);
    if (!text) throw std::runtime_error("cannot read " + file);

    const auto deadline = std::chrono::steady_clock::now() + kStartLimit;
    AWAIT(Until([deadline] { return StartedMachine() || std::chrono::steady_clock::now() > deadline; }));
    // The wait ends on a start or on the deadline, and this check tells which.
    if (!StartedMachine()) throw std::runtime_error("the game's scripts have not started");

    StartedMachine()->OpenSystem();
    const script::Value helpers = StartedMachine()->Evaluate("return require('Common.Story')");
    AWAIT(StartedMachine()->AsRoutine(*text, file));
    // The value from before the wait marks its machine: if it now reads as nil, that machine is
    // gone, and the interrupted run must count as a failure.
    if (helpers.IsNil()) throw std::runtime_error("the script machine was restarted under " + file);
  }

  static void Fail(const std::string& message, const std::string& stack) {
    Log::Write(LogLevel::Error, message, stack);
    World::Current().RequestQuit(EXIT_FAILURE);
  }
};

}  // namespace

RoutineHandle RunStory(const std::string& file) {
  Story& story = BootObject().AddChild(Story::kName).Add<Story>();
  return story.Run(story.Tell(file));
}

}  // namespace game::scriptframe
