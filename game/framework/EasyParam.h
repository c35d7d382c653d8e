// EasyParam is a value whose type is named in text, as scripts send it: MsgCenter.SendMsgParam(id, {12, "int"}).
#pragma once

#include "engine/script/Value.h"
#include "game/framework/MsgCenter.h"

namespace game {

struct MsgCenter::EasyParam {
  engine::script::Value body{};
  std::string type{};
  FIELDS(EasyParam, body, type)

  // Cast converts the body to the named type, and returns the type that it then has. It throws if it cannot convert.
  const engine::Type* Cast();
};

}  // namespace game
