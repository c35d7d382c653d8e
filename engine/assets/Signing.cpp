/*
 * Hashing and signing are done by OpenSSL on raw bytes, and the results leave as hexadecimal text.
 * A SigningKey keeps just its seed, from which PublicKey and Sign build the OpenSSL key anew at
 * each call. VerifySignature works from text alone and needs no SigningKey.
 */
#include "engine/assets/Signing.h"

#include <openssl/evp.h>
#include <openssl/sha.h>

#include <memory>
#include <stdexcept>

#include "engine/core/Bytes.h"
#include "engine/core/Files.h"
#include "engine/core/Strings.h"

namespace engine {
namespace {

// In Ed25519 the private seed and the public key have the same size, so this serves for both.
constexpr size_t kKeySize = 32;
constexpr size_t kSignatureSize = 64;
constexpr size_t kHashSize = 16;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const unsigned char* Raw(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}

// The string must already have its full length, because OpenSSL writes through the pointer and
// cannot make it grow.
unsigned char* Writable(std::string& bytes) {
  return reinterpret_cast<unsigned char*>(bytes.data());
}

// Unhex returns nothing unless the text spells exactly `size` bytes.
std::optional<std::string> Unhex(std::string_view text, size_t size) {
  return text.size() == 2 * size ? FromHex(text) : std::nullopt;
}

void Require(bool done, const char* what) {
  if (!done) throw std::runtime_error(what);
}

Key PrivateKey(const std::string& seed) {
  Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, Raw(seed), seed.size()), EVP_PKEY_free);
  Require(key != nullptr, "the signing key is malformed");
  return key;
}

}  // namespace

std::string ContentHash(std::string_view bytes) {
  std::string digest(SHA256_DIGEST_LENGTH, '\0');
  SHA256(Raw(bytes), bytes.size(), Writable(digest));
  // Cut before the conversion, so 16 bytes remain and give 32 digits, as many as
  // BundleManifest::kHashDigits.
  return ToHex(digest.substr(0, kHashSize));
}

SigningKey SigningKey::Generate() {
  SigningKey key;
  key.seed_ = SecureRandomBytes(kKeySize);
  return key;
}

SigningKey SigningKey::LoadOrCreate(const std::filesystem::path& file) {
  // A new key is written first and then read back below, so new and existing files pass the same
  // check.
  if (!std::filesystem::exists(file))
    Require(Files::Replace(file, ToHex(Generate().seed_), Files::Access::OwnerOnly),
            "the signing key cannot be written");
  SigningKey key;
  // An unreadable file, a wrong length and bad digits all end as an empty seed, which throws. Trim
  // allows a line break after the 64 digits.
  key.seed_ = Unhex(Trim(Files::Read(file).value_or("")), kKeySize).value_or("");
  if (key.seed_.empty()) throw std::runtime_error(file.string() + " holds no signing key");
  return key;
}

std::string SigningKey::PublicKey() const {
  std::string bytes(kKeySize, '\0');
  size_t size = kKeySize;
  Require(EVP_PKEY_get_raw_public_key(PrivateKey(seed_).get(), Writable(bytes), &size) == 1, "no public key");
  return ToHex(bytes);
}

std::string SigningKey::Sign(std::string_view bytes) const {
  const Key key = PrivateKey(seed_);
  const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  std::string signature(kSignatureSize, '\0');
  size_t size = kSignatureSize;
  // No digest is named, because Ed25519 does its own hashing and takes the whole message in a
  // single call.
  Require(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
              EVP_DigestSign(context.get(), Writable(signature), &size, Raw(bytes), bytes.size()) == 1,
          "signing failed");
  return ToHex(signature);
}

bool VerifySignature(std::string_view publicKey, std::string_view bytes, std::string_view signature) {
  const auto keyBytes = Unhex(publicKey, kKeySize);
  const auto signatureBytes = Unhex(signature, kSignatureSize);
  if (!keyBytes || !signatureBytes) return false;

  const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Raw(*keyBytes), kKeySize), EVP_PKEY_free);
  const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  // OpenSSL returns 0 for a wrong signature but may return a negative number for other errors, so
  // only 1 counts as success. The key is tested first, as it is null if OpenSSL refuses the bytes.
  return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
         EVP_DigestVerify(context.get(), Raw(*signatureBytes), kSignatureSize, Raw(bytes), bytes.size()) == 1;
}

}  // namespace engine
