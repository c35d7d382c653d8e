// Digest is the form in which tokens are stored, so that the accounts file reveals none.
#pragma once

#include <openssl/sha.h>

#include "engine/core/Bytes.h"

namespace services {

inline std::string Digest(std::string_view secret) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), digest);
  return engine::ToHex({reinterpret_cast<const char*>(digest), sizeof digest});
}

}  // namespace services
