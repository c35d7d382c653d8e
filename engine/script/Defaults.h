// Defaults are the default arguments of methods, which scripts may leave out. tools/list-defaults gathers them from the
// headers.
#pragma once

#include <span>
#include <string_view>

namespace engine::script {

struct Defaults {
  std::string_view method{};  // "Timer.Start"
  int parameters = 0;         // tells overloads apart
  int count = 0;              // number of the last parameters that have a default
  std::string_view values{};  // a list in Lua; nil is the empty value of any type
};

bool ListDefaults(std::span<const Defaults> all);  // call it before main starts

}  // namespace engine::script
