// Authority is the certificate authority of one home folder, made at the first start. The game trusts it through its
// settings.
#pragma once

#include <filesystem>

struct ssl_ctx_st;

namespace services {

class Authority {
 public:
  explicit Authority(const std::filesystem::path& folder);

  const std::filesystem::path& CertificateFile() const { return certificateFile_; }
  // Certify gives the server a fresh key, which never reaches the disk, and a certificate for this machine.
  void Certify(ssl_ctx_st& server) const;

 private:
  std::filesystem::path certificateFile_, keyFile_;
};

}  // namespace services
