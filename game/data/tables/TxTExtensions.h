// TxTExtensions returns every text that the player reads, by its id, in the current language. It caches nothing.
#pragma once

#include <string>

#include "engine/core/Format.h"
#include "game/data/tables/TxT.h"

namespace game {

struct LanguageFix;

class TxTExtensions {
 public:
  // Fixed returns the text's row, or null. Ids below 1000 are in the table of warnings.
  static const LanguageFix* Fixed(int id);

  // For an id without a row, String and txt return an empty text, or the id's name, which shows a tester what is
  // missing.
  static std::string String(int id);
  static std::string txt(TxT id);

  // txt_f fills the text as a pattern. For an id without a row it returns "name[3,abc]".
  template <class... A>
  static std::string txt_f(TxT id, const A&... arguments) {
    return Filled(id, std::array<engine::FormatArgument, sizeof...(A)>{engine::FormatArgument(arguments)...});
  }
  static std::string Filled(TxT id, std::span<const engine::FormatArgument> arguments);

 private:
  static std::string Pattern(TxT id, size_t argumentCount);
};

}  // namespace game
