#include "engine/script/bridge/Lineage.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/core/Strings.h"

namespace engine::script {
namespace {

std::string WithoutUnnamedNamespaces(std::string_view name) {
  return ReplaceAll(ReplaceAll(name, "(anonymous namespace)::", ""), "{anonymous}::", "");
}

// EachOuterCharacter calls visit(index) for every character outside angle brackets, until `visit` returns true.
template <class F>
void EachOuterCharacter(std::string_view text, F visit) {
  int depth = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    depth += (text[i] == '<') - (text[i] == '>');
    if (depth == 0 && visit(i)) return;
  }
}

}  // namespace

Instance InstanceOf(const Type& type, void* address) {
  Instance object{type.info, address};
  if (address && type.whole) object.address = type.whole(address, object.info);
  return object;
}

Instance InstanceOf(Entry* entry) {
  return InstanceOf(TypeOf<Entry>(), entry);
}

void* Upcast(Instance object, const std::type_info& base) {
  if (!object.address || *object.info == base) return object.address;
  const auto* baseClass = dynamic_cast<const abi::__class_type_info*>(&base);
  return baseClass && object.info->__do_upcast(baseClass, &object.address) ? object.address : nullptr;
}

Entry* EntryOf(Instance object) {
  return static_cast<Entry*>(Upcast(object, typeid(Entry)));
}

std::vector<const std::type_info*> DirectBases(const std::type_info& info) {
  if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&info)) return {single->__base_type};
  std::vector<const std::type_info*> bases;
  if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&info)) {
    const abi::__base_class_type_info* first = several->__base_info;
    for (const auto& base : std::span(first, several->__base_count))
      if (base.__is_public_p()) bases.push_back(base.__base_type);
  }
  return bases;
}

std::string QualifiedName(const std::type_info& info) {
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(info.name(), nullptr, nullptr, nullptr),
                                                         std::free);
  return WithoutUnnamedNamespaces(name ? name.get() : info.name());
}

std::string QualifiedFunctionName(std::string_view printed) {
  constexpr std::string_view kArgument = "kMethod = ";
  if (const size_t at = printed.find(kArgument); at != printed.npos) printed.remove_prefix(at + kArgument.size());
  std::string text = WithoutUnnamedNamespaces(printed);
  if (text.starts_with("(& ")) text.erase(0, 3);  // g++ prints the address of a constant so

  size_t begin = 0;
  size_t end = text.size();
  EachOuterCharacter(text, [&](size_t i) {
    if (text[i] == ' ' || text[i] == '&' || text[i] == '*') begin = i + 1;
    if (std::string_view("()];").find(text[i]) != text.npos) end = i;
    return end == i;
  });
  return text.substr(begin, end - begin);
}

std::pair<std::string_view, std::string_view> SplitLastName(std::string_view qualified) {
  size_t split = qualified.npos;
  EachOuterCharacter(qualified, [&](size_t i) {
    if (qualified.substr(i, 2) == "::") split = i;
    return false;
  });
  if (split == qualified.npos) return {{}, qualified};
  return {qualified.substr(0, split), qualified.substr(split + 2)};
}

std::string_view ShortName(std::string_view qualified) {
  const std::string_view last = SplitLastName(qualified).second;
  return last.substr(0, last.find_first_of("<["));
}

std::string NameOf(const Type& type) {
  if (type.callback) return "function";
  switch (type.kind) {
    case Kind::Bool:
      return "boolean";
    case Kind::Int:
      return "integer";
    case Kind::Float:
      return "number";
    case Kind::Text:
      return "string";
    case Kind::List:
      return "list of " + NameOf(type.element());
    case Kind::Map:
      return "dictionary of " + NameOf(type.element());
    case Kind::Enum:
    case Kind::Record:
      return std::string(ShortName(QualifiedName(*type.info)));
    default:
      return NameOf(type.element());
  }
}

}  // namespace engine::script
