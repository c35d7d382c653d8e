#include "game/data/tables/TxTExtensions.h"

#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Texts.h"

namespace game {

constexpr int kFirstMainText = 1000;

const LanguageFix* TxTExtensions::Fixed(int id) {
  HOOK(&TxTExtensions::Fixed, id);
  if (id <= 0) return nullptr;
  StaticData& tables = StaticData::Current();
  const LanguageFix* row =
      id < kFirstMainText ? tables.StaticFix<Language_WaFix>(id) : tables.StaticFix<LanguageFix>(id);
  if (!row) Log::Info("there is no text {}", id);
  return row;
}

std::string TxTExtensions::String(int id) {
  HOOK(&TxTExtensions::String, id);
  const LanguageFix* row = Fixed(id);
  return row ? row->value : "";
}

std::string TxTExtensions::txt(TxT id) {
  HOOK(&TxTExtensions::txt, id);
  const LanguageFix* row = Fixed(int(id));
  return row ? row->value : EnumName(id);
}

std::string TxTExtensions::Filled(TxT id, std::span<const FormatArgument> arguments) {
  return FormatList(Pattern(id, arguments.size()), arguments);
}

std::string TxTExtensions::Pattern(TxT id, size_t argumentCount) {
  if (const LanguageFix* row = Fixed(int(id))) return row->value;
  std::string pattern = EnumName(id) + "[";
  for (size_t i = 0; i < argumentCount; ++i) pattern += (i == 0 ? "{" : ",{") + std::to_string(i) + "}";
  return pattern + "]";
}

}  // namespace game
