#include "engine/tree/TreeSource.h"

#include "engine/scene/TypeTable.h"

namespace engine::tree {
namespace {

template <class... A>
[[noreturn]] void Reject(fmt::format_string<A...> why, A&&... arguments) {
  throw std::runtime_error(fmt::format(why, std::forward<A>(arguments)...));
}

std::shared_ptr<SharedVariable> VariableLike(const json::value& value) {
  if (value.is_bool()) return std::make_shared<SharedBool>();
  if (value.is_int64()) return std::make_shared<SharedInt>();
  if (value.is_double()) return std::make_shared<SharedFloat>();
  Reject("{} is neither a number nor true or false", ToJsonText(value));
}

Task* AsTask(const Type& type, void* record) {
  if (*type.info == typeid(Task)) return static_cast<Task*>(record);
  return type.base ? AsTask(type.base(), type.toBase(record)) : nullptr;
}

TaskPointer NewTask(std::string_view className) {
  const Type* type = TypeTable::Current().Find(className);
  const std::shared_ptr<void> made =
      type && type->make ? std::shared_ptr<void>(type->make(nullptr), type->make) : nullptr;
  Task* task = made ? AsTask(*type, made.get()) : nullptr;
  if (!task) Reject("there is no task {}", className);
  task->described = type;
  return {made, task};
}

class TreeReader {
 public:
  explicit TreeReader(TreeSource& into) : source_(into) {}

  void Declare(std::string_view name, const json::value& value) {
    VariableSlot slot;
    ReadSlot(slot, value);
    slot.variable->Name = name;
    Share(slot);
  }

  // A task is written "Class", or {"Class": children or fields, more fields…}.
  TaskPointer ReadTask(const json::value& node) {
    if (node.is_null()) return nullptr;
    const json::object* keys = node.if_object();
    if (!node.is_string() && (!keys || keys->empty())) Reject("{} is no task", ToJsonText(node));
    const TaskPointer task = NewTask(keys ? keys->begin()->key() : node.get_string().subview());
    if (keys) Fill(*task, *keys);
    task->EachSlot([&](VariableSlot& slot) { Share(slot); });
    return task;
  }

 private:
  void Fill(Task& task, const json::object& keys) {
    void* const record = dynamic_cast<void*>(&task);
    const json::value& body = keys.begin()->value();
    if (!body.is_array()) {
      Read(*task.described, record, body);
    } else {
      if (!task.IsParent() || int(body.get_array().size()) > static_cast<ParentTask&>(task).MaxChildren())
        Reject("{} cannot have so many children", task.TypeName());
      for (const json::value& child : body.get_array())
        static_cast<ParentTask&>(task).children.push_back(ReadTask(child));
    }
    for (auto key = keys.begin() + 1; key != keys.end(); ++key)
      ReadField(*task.described, record, key->key(), key->value());
  }

  void ReadField(const Type& type, void* record, std::string_view name, const json::value& from) {
    bool known = false;
    EachField(type, record, [&](const Field& field, void* place) {
      if (field.name != name) return;
      known = true;
      Read(field.type(), place, from);
    });
    if (!known) Reject("{} has no field {}", type.name, name);
  }

  void Read(const Type& type, void* place, const json::value& from) {
    if (VariableSlot* slot = AsSlot(type, place)) return ReadSlot(*slot, from);
    if (type.kind == Kind::Record && from.is_object()) {
      for (const json::key_value_pair& key : from.get_object()) ReadField(type, place, key.key(), key.value());
    } else if (*type.info == typeid(NamedVariable)) {
      NamedVariable& pair = *static_cast<NamedVariable*>(place);
      pair.name = FromJson<std::string>(from.as_array().at(0));
      ReadSlot(pair.value, from.as_array().at(1));
    } else if (type.kind == Kind::List && from.is_array()) {
      type.resize(place, from.get_array().size());
      for (size_t i = 0; i < type.count(place); ++i) Read(type.element(), type.at(place, i), from.get_array()[i]);
    } else {
      ReadNested(type, place, from);
    }
  }

  void ReadSlot(VariableSlot& slot, const json::value& from) {
    if (from.is_string() && from.get_string().starts_with('$')) {
      const std::string name(from.get_string().subview(1));
      if (!source_.variables.Contains(name)) Reject("there is no variable {}", name);
      return BindTo(slot, name);
    }
    if (!slot.variable) slot.variable = VariableLike(from);
    slot.variable->Name.clear();
    Read(slot.variable->ValueType(), slot.variable->ValueAddress(), from);
  }

  // The first slot that names a variable declares it.
  void Share(VariableSlot& slot) {
    if (!slot.variable || slot.variable->Name.empty()) return;
    const std::string name = slot.variable->Name;
    if (!source_.variables.Contains(name)) source_.variables[name] = slot.variable;
    BindTo(slot, name);
  }

  void BindTo(VariableSlot& slot, const std::string& name) {
    if (!slot.Bind(source_.variables[name]))
      Reject("the variable {} is of another kind (8 is whole, 8.0 is not)", name);
  }

  TreeSource& source_;
};

}  // namespace

void TreeSource::Read(const TreeAsset& asset) {
  RootTask = nullptr;
  TreeReader reader(*this);
  const json::object& file = asset.file.as_object();
  behaviorName = JsonValue<std::string>(file, "name");
  if (const json::value* declared = file.if_contains("variables"))
    for (const json::key_value_pair& variable : declared->as_object()) reader.Declare(variable.key(), variable.value());
  if (const json::value* root = file.if_contains("root")) RootTask = reader.ReadTask(*root);
}

}  // namespace engine::tree
