#include "engine/script/HeldRecord.h"

#include "engine/scene/TypeTable.h"
#include "engine/script/bridge/State.h"

namespace engine::script {

HeldRecord::HeldRecord(const Value& value) {
  const auto reference = value.HeldReference();
  const Instance object = reference ? reference->Object() : Instance();
  for (const auto& [name, row] : TypeTable::Current().Rows())
    if (object.address && *row.type->info == *object.info) type = row.type;
  if (!type) throw std::runtime_error(value.TypeName() + " is no record");
  address = object.address;
}

}  // namespace engine::script
