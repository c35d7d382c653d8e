// Commands are short-lived objects. Each carries out one step of the game's flow when a notice names it.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/script/Value.h"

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

// UsualNotice is the only kind of notice, so its fields are plain.
struct UsualNotice {
  ProcessID Name{};
  engine::script::Value Body{};
  std::string Type{};
  FIELDS(UsualNotice, Name, Body, Type)

  // Get returns the body if it is a T or converts to one, as a script's number does to an enumeration.
  template <class T>
  std::optional<T> Get() const {
    return Body.Is<T>() ? std::optional(Body.As<T>()) : std::nullopt;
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

// MakeCommand is the factory of a command class: RegisterCmd(name, MakeCommand<Net_Virtual_Start>).
template <class T>
std::shared_ptr<ICmd> MakeCommand() {
  return std::make_shared<T>();
}

class SingleCmd : public ICmd {};

// MacroCmd runs its steps once, in the order in which they were added.
class MacroCmd : public ICmd {
 public:
  void Execute(INotice& notice) override;
  void AddSubCommand(CommandFactory commandFunc);

  FIELDS(MacroCmd)

 protected:
  // SubCommands adds the steps. It is called before the first Execute, because a constructor could not call the
  // override.
  virtual void SubCommands() = 0;

 private:
  std::vector<CommandFactory> subcommands_;
  bool listed_ = false;
};

}  // namespace game
