// A Machine is one Lua machine that sees the game's classes and may replace their hooked methods.
// content/scripts/README.md shows it from the scripts' side.
#pragma once

#include <functional>
#include <optional>
#include <stdexcept>

#include "engine/scene/Routine.h"
#include "engine/script/Value.h"

namespace engine {
class Component;
}

namespace engine::script {

struct State;

class ScriptError : public std::runtime_error {
 public:
  explicit ScriptError(const std::string& message, std::string stack = {})
      : runtime_error(message), stack(std::move(stack)) {}

  std::string stack;  // the script's traceback, if a script raised it
};

// StackOf returns the traceback, or nothing if no script raised the error.
std::string StackOf(const std::exception& error);

// CallingScripts lists the script functions that have called the running compiled method, the nearest first:
// "Common/Main.lua Update".
std::vector<std::string> CallingScripts();

// Interrupt ends the script that is running, with an error at its line. A signal handler may call it.
void Interrupt();

class Machine {
 public:
  // A Loader returns the source of a module, or nothing. It may change the name, which then stands in error messages.
  using Loader = std::function<std::optional<std::string>(std::string& module)>;

  // Routines that scripts start belong to `runner`.
  explicit Machine(Component* runner = nullptr);
  Machine(const Machine&) = delete;
  // The destructor gives all replaced methods back. A script that is running at that moment runs to its end.
  ~Machine();

  // The loader is the only place where `require` looks.
  void SetLoader(Loader loader);

  // OpenSystem gives scripts the functions that run other files and programs: dofile, loadfile, package.loadlib,
  // os.execute, io.popen.
  void OpenSystem();

  // Evaluate runs a text and returns its first result; the arguments reach the text as `...`. It throws ScriptError.
  Value Evaluate(std::string_view text, const Values& arguments = {}, const std::string& chunkName = "chunk");

  // AsRoutine returns the text as a routine, in which it may wait. It throws ScriptError if the text does not compile.
  Routine AsRoutine(std::string_view text, const std::string& chunkName);

  Value Global(const std::string& name) const;
  void SetGlobal(const std::string& name, const Value& value);

  // FindType returns a class or enumeration by the name that scripts use.
  const Type* FindType(std::string_view name) const;

  void Tick();  // a slice of garbage collection
  void Collect();

 private:
  std::shared_ptr<State> state_;
};

}  // namespace engine::script
