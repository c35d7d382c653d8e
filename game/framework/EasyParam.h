// A payload whose type is named in text, as scripts send it: MsgCenter.SendMsgParam(id, {12, "int"}).
#pragma once

#include "engine/script/Value.h"
#include "game/framework/MsgCenter.h"

namespace game {

struct MsgCenter::EasyParam {
  engine::script::Value body{};
  std::string type{};
  FIELDS(EasyParam, body, type)

  // Converts the body to the named type, and gives the type that it then has. Throws if it cannot.
  const engine::Type* Cast();
};

}  // namespace game
