// Owned is the ownership of the script framework's plain objects. When the owner lets go, the memory stays until the
// frame ends, as that of a scene object does: so a button may destroy the very window whose method is running.
#pragma once

#include <memory>

#include "engine/core/Ref.h"

namespace game::scriptframe {

struct DeleteAtFrameEnd {
  void operator()(engine::Entry* entry) const;
};

template <class T>
using Owned = std::unique_ptr<T, DeleteAtFrameEnd>;

// IDelete is for objects that can release their links and resources.
class IDelete {
 public:
  virtual ~IDelete() = default;
  virtual void Delete() = 0;
};

}  // namespace game::scriptframe
