// FPMatrix is a fixed-point rotation as the three axes it leads to: cheaper than a quaternion for turning many points.
#pragma once

#include "engine/fixed/FPVector.h"

namespace engine {

struct FPMatrix {
  FPVec3 right{1, 0, 0};
  FPVec3 up{0, 1, 0};
  FPVec3 forward{0, 0, 1};
  FIELDS(FPMatrix, right, up, forward)

  static FPMatrix Rotation(const FPQuat& rotation) {
    return {rotation * FPVec3{1, 0, 0}, rotation * FPVec3{0, 1, 0}, rotation * FPVec3{0, 0, 1}};
  }

  // The transposed matrix of a rotation is its inverse.
  constexpr FPMatrix Transposed() const {
    return {{right.x, up.x, forward.x}, {right.y, up.y, forward.y}, {right.z, up.z, forward.z}};
  }

  constexpr bool operator==(const FPMatrix&) const = default;
  constexpr FPVec3 operator*(FPVec3 vector) const { return right * vector.x + up * vector.y + forward * vector.z; }
  constexpr FPMatrix operator*(const FPMatrix& first) const {
    return {*this * first.right, *this * first.up, *this * first.forward};
  }
};

}  // namespace engine
