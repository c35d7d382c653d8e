// Every text that the player reads, by its id, in the current language. Nothing is cached here.
#pragma once

#include <string>

#include "engine/core/Format.h"
#include "game/data/tables/TxT.h"

namespace game {

struct LanguageFix;

class TxTExtensions {
 public:
  // The text's row, if it has one. Ids below 1000 are in the table of warnings.
  static const LanguageFix* Fixed(int id);

  // Without a row: an empty text, or the id's name, which shows a tester what is missing.
  static std::string String(int id);
  static std::string txt(TxT id);

  // The text as a pattern, filled. Without a row: "name[3,abc]".
  template <class... A>
  static std::string txt_f(TxT id, const A&... arguments) {
    return Filled(id, std::array<engine::FormatArgument, sizeof...(A)>{engine::FormatArgument(arguments)...});
  }
  static std::string Filled(TxT id, std::span<const engine::FormatArgument> arguments);

 private:
  static std::string Pattern(TxT id, size_t argumentCount);
};

}  // namespace game
