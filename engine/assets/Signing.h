// Signing.h has the content hashes and Ed25519 signatures by which downloaded content proves what it is and who
// published it. Keys and signatures travel as hexadecimal text.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// ContentHash returns the first 128 bits of the SHA-256, as 32 hexadecimal digits.
std::string ContentHash(std::string_view bytes);

class SigningKey {
 public:
  static SigningKey Generate();
  // LoadOrCreate makes the file if it is missing, readable by its owner alone. It throws if the file holds no key.
  static SigningKey LoadOrCreate(const std::filesystem::path& file);

  std::string PublicKey() const;
  std::string Sign(std::string_view bytes) const;

 private:
  std::string seed_;
};

// VerifySignature returns false also for a key or a signature that is empty or malformed.
bool VerifySignature(std::string_view publicKey, std::string_view bytes, std::string_view signature);

}  // namespace engine
