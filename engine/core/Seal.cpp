// Seal uses AES-256-GCM. The sealed text is nonce, cipher text and tag, in hexadecimal.
#include "engine/core/Seal.h"

#include <openssl/evp.h>

#include <memory>

#include "engine/core/Bytes.h"
#include "engine/core/Files.h"

namespace engine {
namespace {

constexpr int kKeySize = 32;
// This is the default nonce length of GCM in OpenSSL, so Cipher need not set one.
constexpr int kNonceSize = 12;
constexpr int kTagSize = 16;

unsigned char* Raw(std::string& bytes) {
  return reinterpret_cast<unsigned char*>(bytes.data());
}

// A key file that is missing or not exactly 32 bytes long is replaced by a new random key, after
// which older sealed texts no longer unseal.
std::string Key() {
  const Files::Path file = Files::Persistent() / "keys" / "seal.key";
  if (const auto key = Files::Read(file); key && key->size() == kKeySize) return *key;
  const std::string key = SecureRandomBytes(kKeySize);
  Files::Replace(file, key, Files::Access::OwnerOnly);
  return key;
}

// Cipher turns the bytes in place. Sealing writes the tag, unsealing checks it.
bool Cipher(bool sealing, std::string nonce, std::string& bytes, std::string& tag) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> owner(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  EVP_CIPHER_CTX* context = owner.get();
  std::string key = Key();
  int length = 0;
  // The order matters: unsealing must set the expected tag before the final step, which checks it,
  // while sealing can fetch the tag only after that step.
  return EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, Raw(key), Raw(nonce), sealing) == 1 &&
         EVP_CipherUpdate(context, Raw(bytes), &length, Raw(bytes), int(bytes.size())) == 1 &&
         (sealing || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_SET_TAG, kTagSize, Raw(tag)) == 1) &&
         EVP_CipherFinal_ex(context, Raw(bytes) + length, &length) == 1 &&
         (!sealing || EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_GCM_GET_TAG, kTagSize, Raw(tag)) == 1);
}

}  // namespace

std::string Seal(std::string_view secret) {
  // GCM must not repeat a nonce under one key, so each call draws a new one.
  const std::string nonce = SecureRandomBytes(kNonceSize);
  std::string bytes(secret);
  std::string tag(kTagSize, '\0');
  if (!Cipher(true, nonce, bytes, tag)) throw std::runtime_error("cannot seal a secret");
  return ToHex(nonce + bytes + tag);
}

std::optional<std::string> Unseal(std::string_view sealed) {
  const std::optional<std::string> all = FromHex(sealed);
  // Nonce and tag alone take 12 + 16 = 28 bytes. With fewer, the length computed below would wrap
  // around; exactly 28 is a sealed empty secret.
  if (!all || all->size() < kNonceSize + kTagSize) return std::nullopt;
  std::string bytes = all->substr(kNonceSize, all->size() - kNonceSize - kTagSize);
  std::string tag = all->substr(all->size() - kTagSize);
  // By the time the tag fails, `bytes` is already changed, so it must not be returned.
  if (!Cipher(false, all->substr(0, kNonceSize), bytes, tag)) return std::nullopt;
  return bytes;
}

std::optional<std::string> ReadSealed(const std::filesystem::path& file) {
  const std::optional<std::string> sealed = Files::Read(file);
  return sealed ? Unseal(*sealed) : std::nullopt;
}

}  // namespace engine
