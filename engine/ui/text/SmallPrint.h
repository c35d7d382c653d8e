// SmallPrint keeps the least size in which texts are written. On the small screen of a phone, texts that suit a monitor
// would be hard to read. A text that would be cut in that size, or broken inside a word, keeps its own.
#pragma once

namespace engine::ui {

struct SmallPrint {
  static constexpr float kOnPhones = 28;

  float size = 0;
};

}  // namespace engine::ui
