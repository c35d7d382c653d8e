// Commands: short-lived objects that carry out one step of the game's flow when a notice names them.
#pragma once

#include <any>
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/Type.h"

namespace game {

enum class ProcessID : uint16_t {
  Start_PVE_Island = 10,
  Finish_PVE_Island,
  Start_PVE_Teach,
  Finish_PVE_Teach,
  Start_Smk_Teach,
  Start_Net_Virtual,
  Finish_Net_Virtual,
  Player_Connect_Success,
  Player_Login_Success,
};
ENUM(ProcessID, Start_PVE_Island, Finish_PVE_Island, Start_PVE_Teach, Finish_PVE_Teach, Start_Smk_Teach,
     Start_Net_Virtual, Finish_Net_Virtual, Player_Connect_Success, Player_Login_Success)

// Only one kind of notice exists, so its fields are plain.
struct UsualNotice {
  ProcessID Name{};
  std::any Body{};
  std::string Type{};
  FIELDS(UsualNotice, Name, Type)

  // The body, if it is exactly a T.
  template <class T>
  const T* Get() const {
    return std::any_cast<T>(&Body);
  }
  std::string ToString() const;
};
using INotice = UsualNotice;

class ICmd : public engine::Hookable {
 public:
  virtual ~ICmd() = default;
  virtual void Execute(INotice& notice) = 0;
};

using CommandFactory = std::function<std::shared_ptr<ICmd>()>;

// The factory of a command class: RegisterCmd(name, MakeCommand<Net_Virtual_Start>).
template <class T>
std::shared_ptr<ICmd> MakeCommand() {
  return std::make_shared<T>();
}

class SingleCmd : public ICmd {};

// Runs its steps once, in the order they were added.
class MacroCmd : public ICmd {
 public:
  void Execute(INotice& notice) override;
  void AddSubCommand(CommandFactory commandFunc);

 protected:
  // Adds the steps. Called before the first Execute, since a constructor could not reach the override.
  virtual void SubCommands() = 0;

 private:
  std::deque<CommandFactory> subcommands_;
  bool listed_ = false;
};

}  // namespace game
