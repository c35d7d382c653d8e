/*
 * Reads rows whose type is known only at run time, and writes translated texts into those same
 * rows.
 */
#include "game/data/tables/AnyTable.h"

#include "engine/core/Json.h"

namespace game {

void AnyTable::Fill(std::string_view text) {
  rows_ = ParseRows(text, info_.row());
  if (typed_) refill_(typed_.get(), rows_);
}

void AnyTable::Translate(std::string_view text) {
  const engine::json::value translation = engine::ParseJson(text);
  // A translated row whose key the table lacks is skipped. The cast to void* yields the start of
  // the complete row object, whatever its type.
  for (const engine::json::value& texts : translation.as_array())
    if (const auto row = rows_.Get(engine::JsonValue<int>(texts.as_object(), info_.key)))
      engine::ReadNested(info_.row(), dynamic_cast<void*>(row.get()), texts);
}

const StaticFix* AnyTable::Find(int key) const {
  const auto* row = rows_.Find(key);
  return row ? row->get() : nullptr;
}

}  // namespace game
