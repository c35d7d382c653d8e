// Lineage reads class names, bases and conversions between classes from the compiler's own run-time type information,
// so that no class has to declare them a second time. The only file that knows the C++ ABI is Lineage.cpp.
#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Type.h"

namespace engine::script {

// An Instance is an object with its most derived class.
struct Instance {
  const std::type_info* info = nullptr;
  void* address = nullptr;

  friend bool operator==(const Instance& a, const Instance& b) {
    return a.address == b.address && (!a.address || *a.info == *b.info);
  }
};

Instance InstanceOf(const Type& type, void* address);
Instance InstanceOf(Entry* entry);

// Upcast returns the object's part of that class, or null if the object has no such public base.
void* Upcast(Instance object, const std::type_info& base);
Entry* EntryOf(Instance object);

std::vector<const std::type_info*> DirectBases(const std::type_info& info);

// QualifiedName returns "game::Bag". Unnamed namespaces are left out.
std::string QualifiedName(const std::type_info& info);

// QualifiedFunctionName returns "game::Bag::Add" from the way a compiler prints the function, or a template argument
// that points to it.
std::string QualifiedFunctionName(std::string_view printed);

// SplitLastName splits "game::Pool<game::Row>::Take" into "game::Pool<game::Row>" and "Take".
std::pair<std::string_view, std::string_view> SplitLastName(std::string_view qualified);

// ShortName returns "Pool" for "game::Pool<game::Row>".
std::string_view ShortName(std::string_view qualified);

// NameOf is for messages.
std::string NameOf(const Type& type);

}  // namespace engine::script
