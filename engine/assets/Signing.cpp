// Hashes and signatures on top of OpenSSL.
#include "engine/assets/Signing.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <unistd.h>

#include <charconv>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <vector>

namespace engine {
namespace {

constexpr size_t kKeySize = 32;
constexpr size_t kSignatureSize = 64;
constexpr size_t kHashSize = 16;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const unsigned char* Raw(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}

std::string ToHex(const unsigned char* bytes, size_t size) {
  constexpr std::string_view kDigits = "0123456789abcdef";
  std::string text;
  for (size_t i = 0; i < size; ++i) text += {kDigits[bytes[i] >> 4], kDigits[bytes[i] & 15]};
  return text;
}

// Empty unless the text spells exactly `size` bytes.
std::vector<unsigned char> FromHex(std::string_view text, size_t size) {
  if (text.size() != 2 * size) return {};
  std::vector<unsigned char> bytes(size);
  for (size_t i = 0; i < size; ++i) {
    const char* pair = &text[2 * i];
    if (std::from_chars(pair, pair + 2, bytes[i], 16).ptr != pair + 2) return {};
  }
  return bytes;
}

void Require(bool done, const char* what) {
  if (!done) throw std::runtime_error(what);
}

Key PrivateKey(const std::string& seed) {
  const auto bytes = FromHex(seed, kKeySize);
  Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, bytes.data(), bytes.size()), EVP_PKEY_free);
  Require(key != nullptr, "the signing key is malformed");
  return key;
}

}  // namespace

std::string ContentHash(std::string_view bytes) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(Raw(bytes), bytes.size(), digest);
  return ToHex(digest, kHashSize);
}

SigningKey SigningKey::Generate() {
  unsigned char seed[kKeySize];
  Require(RAND_priv_bytes(seed, kKeySize) == 1, "no randomness for a signing key");
  SigningKey key;
  key.seed_ = ToHex(seed, kKeySize);
  return key;
}

SigningKey SigningKey::LoadOrCreate(const std::filesystem::path& file) {
  if (int descriptor = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600); descriptor >= 0) {
    std::string seed = Generate().seed_;
    bool written = write(descriptor, seed.data(), seed.size()) == std::ssize(seed);
    close(descriptor);
    Require(written, "the signing key could not be written");
  }
  SigningKey key;
  std::ifstream(file) >> key.seed_;
  Require(!FromHex(key.seed_, kKeySize).empty(), "the key file holds no signing key");
  return key;
}

std::string SigningKey::PublicKey() const {
  unsigned char bytes[kKeySize];
  size_t size = kKeySize;
  Require(EVP_PKEY_get_raw_public_key(PrivateKey(seed_).get(), bytes, &size) == 1, "no public key");
  return ToHex(bytes, size);
}

std::string SigningKey::Sign(std::string_view bytes) const {
  Key key = PrivateKey(seed_);
  Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  unsigned char signature[kSignatureSize];
  size_t size = kSignatureSize;
  Require(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
              EVP_DigestSign(context.get(), signature, &size, Raw(bytes), bytes.size()) == 1,
          "signing failed");
  return ToHex(signature, size);
}

bool VerifySignature(std::string_view publicKey, std::string_view bytes, std::string_view signature) {
  const auto keyBytes = FromHex(publicKey, kKeySize);
  const auto signatureBytes = FromHex(signature, kSignatureSize);
  if (keyBytes.empty() || signatureBytes.empty()) return false;

  Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, keyBytes.data(), kKeySize), EVP_PKEY_free);
  Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), signatureBytes.data(), kSignatureSize, Raw(bytes), bytes.size()) == 1;
}

}  // namespace engine
