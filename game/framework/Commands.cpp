// UsualNotice's text, and MacroCmd, the command that is made of several steps.
#include "game/framework/Commands.h"

#include "game/Common.h"

namespace game {

std::string UsualNotice::ToString() const {
  HOOK(&UsualNotice::ToString, this);
  const std::string body = Body.IsNil() ? "null" : Body.ToString();
  return fmt::format("Notification Name: {}\nBody:{}\nType:{}", int(Name), body, Type.empty() ? "null" : Type);
}

void MacroCmd::Execute(INotice& notice) {
  HOOK(&MacroCmd::Execute, this, notice);
  if (!std::exchange(listed_, true)) SubCommands();
  while (!subcommands_.empty()) {
    subcommands_.front()()->Execute(notice);
    subcommands_.erase(subcommands_.begin());
  }
}

void MacroCmd::AddSubCommand(CommandFactory commandFunc) {
  HOOK(&MacroCmd::AddSubCommand, this, commandFunc);
  subcommands_.push_back(std::move(commandFunc));
}

struct Steps : MacroCmd {
  using MacroCmd::SubCommands;
};
const bool kSubCommandsExposed = script::Expose<&Steps::SubCommands>("MacroCmd");
TYPES(ProcessID);
TYPES_BY([](TypeTable& types) { types.AddAs<UsualNotice>("INotice"); });
LIVE_FIELDS(MacroCmd, subcommands_);

}  // namespace game
