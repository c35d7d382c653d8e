/*
 * Keeps a certificate authority as two files in a folder, and uses it to give a TLS server a
 * certificate for this machine. The constructor makes sure that a usable pair of files exists, and
 * keeps an old pair if it still works. Certify reads the pair back from disk, so the object itself
 * holds paths but no key. Both build a certificate in the same order: key, certificate,
 * extensions, and the signature last, because it covers all the rest. Failures of the checked
 * steps leave as exceptions from Require.
 */
#include "services/web/Authority.h"

#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

#include "engine/core/Log.h"
#include "services/PrivateFile.h"

namespace services {
namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;
using Stream = std::unique_ptr<BIO, decltype(&BIO_free)>;

// The text of the exception starts with "cannot ", so a caller passes a phrase that begins with a
// verb: "make a key" becomes "cannot make a key".
void Require(bool done, const std::string& what) {
  if (!done) throw std::runtime_error("cannot " + what);
}

Key NewKey() {
  Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  Require(key != nullptr, "make a key");
  return key;
}

// NewCertificate makes certificates that are valid at any time, because the machine's clock may be wrong when one is
// made, and be put right while it serves.
Certificate NewCertificate(const char* name, EVP_PKEY* key) {
  Certificate certificate(X509_new(), X509_free);
  const std::unique_ptr<BIGNUM, decltype(&BN_free)> serial(BN_new(), BN_free);
  // The top bit is set, so the serial is exactly 120 bits long and not zero, and stays within the
  // 20 octets that X.509 allows.
  BN_rand(serial.get(), 120, BN_RAND_TOP_ONE, BN_RAND_BOTTOM_ANY);
  BN_to_ASN1_INTEGER(serial.get(), X509_get_serialNumber(certificate.get()));
  X509_set_version(certificate.get(), X509_VERSION_3);
  // X.509 wants the short form of a time up to 2049 and the long form after it. This call takes
  // the long form and converts it where needed.
  ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate.get()), "19700101000000Z");
  ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate.get()), "99991231235959Z");
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_UTF8,
                             reinterpret_cast<const unsigned char*>(name), -1, -1, 0);
  X509_set_pubkey(certificate.get(), key);
  return certificate;
}

// X509_add_ext stores a copy, so the extension is freed here in either case, and before Require
// can throw. A value that cannot be parsed gives null, which X509_EXTENSION_free accepts.
void Extend(X509* certificate, int kind, const char* value) {
  X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
  const bool added = extension && X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
  Require(added, "extend a certificate");
}

// Pass the same certificate twice to have it sign itself. The issuer's name goes in first, as a
// change after the signature would make it invalid. X509_sign returns the signature's size, and 0
// on failure.
void Sign(X509* certificate, X509* issuer, EVP_PKEY* issuerKey) {
  X509_set_issuer_name(certificate, X509_get_subject_name(issuer));
  Require(X509_sign(certificate, issuerKey, EVP_sha256()) > 0, "sign a certificate");
}

template <class Write>
std::string Pem(Write write) {
  const Stream memory(BIO_new(BIO_s_mem()), BIO_free);
  Require(write(memory.get()), "encode a certificate");
  char* text = nullptr;
  // The text still belongs to the stream, so it is copied into the result before the stream is
  // freed.
  const long size = BIO_get_mem_data(memory.get(), &text);
  return {text, static_cast<size_t>(size)};
}

Stream Open(const std::filesystem::path& file) {
  Stream stream(BIO_new_file(file.c_str(), "r"), BIO_free);
  // A file that cannot be opened throws, while damaged content gives null in the readers below. So
  // the constructor replaces a damaged authority, but not one that it merely failed to open.
  Require(stream != nullptr, "read " + file.string());
  return stream;
}

// ReadCertificate and ReadKey return null if the file is damaged.
Certificate ReadCertificate(const std::filesystem::path& file) {
  // The temporary stream lives until the end of the whole expression, and so until the reading is
  // done.
  return {PEM_read_bio_X509(Open(file).get(), nullptr, nullptr, nullptr), X509_free};
}

Key ReadKey(const std::filesystem::path& file) {
  return {PEM_read_bio_PrivateKey(Open(file).get(), nullptr, nullptr, nullptr), EVP_PKEY_free};
}

// The comparison gives 0 for a time that it cannot read, which fails both tests, so such a
// certificate counts as not valid.
bool IsValidNow(const X509* certificate) {
  return X509_cmp_current_time(X509_get0_notBefore(certificate)) < 0 &&
         X509_cmp_current_time(X509_get0_notAfter(certificate)) > 0;
}

}  // namespace

Authority::Authority(const std::filesystem::path& folder)
    : certificateFile_(folder / "authority.pem"), keyFile_(folder / "authority.key") {
  if (std::filesystem::exists(certificateFile_) && std::filesystem::exists(keyFile_)) {
    const Certificate certificate = ReadCertificate(certificateFile_);
    const Key key = ReadKey(keyFile_);
    const bool isWhole = certificate && key && X509_check_private_key(certificate.get(), key.get()) == 1;
    if (isWhole && IsValidNow(certificate.get())) return;
    // Failed reads leave entries in this thread's OpenSSL error queue, where a later SSL call
    // could take them for its own.
    ERR_clear_error();
    engine::Log::Warning("{} {}, so there is a new one", certificateFile_.string(),
                         isWhole ? "is not valid at this machine's time" : "or its key is damaged");
  }

  const Key key = NewKey();
  const Certificate certificate = NewCertificate("Marrowick local authority", key.get());
  // With a path length of 0 it can vouch for servers, but not for further authorities.
  Extend(certificate.get(), NID_basic_constraints, "critical,CA:TRUE,pathlen:0");
  Extend(certificate.get(), NID_key_usage, "critical,keyCertSign");
  Sign(certificate.get(), certificate.get(), key.get());

  std::filesystem::remove(certificateFile_);  // first, or a kill could leave a pair that does not match
  // The key goes before the certificate. If the process stops in between, there is a key without a
  // certificate, and the next start fails the test for both files and makes a new pair.
  ReplacePrivateFile(keyFile_, Pem([&](BIO* out) {
                       return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
                     }));
  ReplacePrivateFile(certificateFile_, Pem([&](BIO* out) { return PEM_write_bio_X509(out, certificate.get()); }));
}

void Authority::Certify(ssl_ctx_st& server) const {
  const Certificate issuer = ReadCertificate(certificateFile_);
  const Key issuerKey = ReadKey(keyFile_);
  Require(issuer && issuerKey, "use " + certificateFile_.string());

  const Key key = NewKey();
  const Certificate certificate = NewCertificate("localhost", key.get());
  // Clients compare the host they asked for with these entries, so both the name and the address
  // are listed.
  Extend(certificate.get(), NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1");
  Extend(certificate.get(), NID_ext_key_usage, "serverAuth");
  Sign(certificate.get(), issuer.get(), issuerKey.get());

  SSL_CTX_set_min_proto_version(&server, TLS1_2_VERSION);
  // The certificate goes first, so that setting the key also checks that the two match. The
  // context holds its own references, and the local ones may end here.
  Require(SSL_CTX_use_certificate(&server, certificate.get()) && SSL_CTX_use_PrivateKey(&server, key.get()),
          "use the server's certificate");
}

}  // namespace services
