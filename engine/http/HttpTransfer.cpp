/*
 * Runs one exchange through libcurl and writes the outcome into its HttpRequest. The setters come
 * before Start, which joins the shared multi handle. Curl then delivers bytes through OnBytes to
 * Take, and Begin prepares for them once the status is known. Ended closes the file and finishes
 * the request, unless a refused range makes it start over from the first byte.
 */
#include "engine/http/HttpTransfer.h"

#include "engine/http/HttpRequest.h"

namespace engine {
namespace {

// 268,435,456 bytes; Take stops the transfer once the body is larger.
constexpr size_t kMaxBodyInMemory = 256 << 20;
constexpr int kPartialContent = 206;
constexpr int kRangeNotSatisfiable = 416;

std::string PartOf(const std::string& url, CURLUPart part) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
  char* text = nullptr;
  if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return "";
  if (curl_url_get(parsed.get(), part, &text, 0) != CURLUE_OK) return "";
  // Frees curl's buffer on leaving, after the returned string has been built from it.
  const std::unique_ptr<char, void (*)(void*)> owned(text, curl_free);
  return text;
}

bool IsThisMachine(const std::string& url) {
  // The host comes without its port, so localhost:8080 counts as this machine as well.
  const std::string host = PartOf(url, CURLUPART_HOST);
  return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

}  // namespace

HttpTransfer::HttpTransfer(std::shared_ptr<CURLM> multi, HttpRequest& request, const std::string& url,
                           const std::filesystem::path& authority)
    : multi_(std::move(multi)), request_(request) {
  curl_easy_setopt(curl_, CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl_, CURLOPT_PROTOCOLS_STR, IsThisMachine(url) ? "https,http" : "https");
  // Stricter than for the first address: a redirect must lead to https even on this machine.
  curl_easy_setopt(curl_, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(curl_, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl_, CURLOPT_MAXREDIRS, 5L);
  // Keeps curl from using signals for its timeouts, which would disturb a program with several
  // threads.
  curl_easy_setopt(curl_, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl_, CURLOPT_BUFFERSIZE, 512L << 10);  // what one frame can take in
  curl_easy_setopt(curl_, CURLOPT_PRIVATE, this);
  curl_easy_setopt(curl_, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl_, CURLOPT_WRITEFUNCTION, &HttpTransfer::OnBytes);
  if (IsThisMachine(url)) curl_easy_setopt(curl_, CURLOPT_PROXY, "");
  if (!authority.empty()) {
    curl_easy_setopt(curl_, CURLOPT_CAINFO, authority.c_str());
    // Without this, a default directory of certificates would still count beside the given file.
    curl_easy_setopt(curl_, CURLOPT_CAPATH, nullptr);
    curl_easy_setopt(curl_, CURLOPT_CA_CACHE_TIMEOUT, 0L);  // restarted services may have a new one
  }
}

HttpTransfer::~HttpTransfer() {
  // The handle must leave the multi handle before it is cleaned up, and the header list must
  // outlive the handle that points to it.
  curl_multi_remove_handle(multi_.get(), curl_);
  curl_easy_cleanup(curl_);
  curl_slist_free_all(headers_);
}

void HttpTransfer::SetHeaders(const std::vector<std::string>& headers) {
  // Curl copies each string but not the list, which therefore stays in headers_ until the
  // destructor.
  for (const std::string& header : headers) headers_ = curl_slist_append(headers_, header.c_str());
  curl_easy_setopt(curl_, CURLOPT_HTTPHEADER, headers_);
}

void HttpTransfer::SetBody(const std::string& bytes) {
  // The size goes first, because the next option copies that many bytes at once. Without it, curl
  // would stop at the first zero byte.
  curl_easy_setopt(curl_, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(bytes.size()));
  curl_easy_setopt(curl_, CURLOPT_COPYPOSTFIELDS, bytes.data());
}

void HttpTransfer::SetFile(const std::filesystem::path& file) {
  path_ = file;
  std::error_code absent;
  std::filesystem::create_directories(file.parent_path(), absent);
  const uint64_t size = std::filesystem::file_size(file, absent);
  // If the size cannot be read, as for a new file, the download starts at 0. With 1000 bytes on
  // disk it asks for "1000-", everything from byte 1000 on.
  request_.received_ = resumedAt_ = absent ? 0 : size;
  if (resumedAt_ > 0) curl_easy_setopt(curl_, CURLOPT_RANGE, (std::to_string(resumedAt_) + "-").c_str());
}

// Connecting, with the exchange of certificates, has a time limit of its own, because no bytes are counted until it is
// done.
void HttpTransfer::SetLongestSilence(std::chrono::seconds limit) {
  const auto seconds = static_cast<long>(limit.count());
  curl_easy_setopt(curl_, CURLOPT_CONNECTTIMEOUT, seconds);
  // Less than one byte per second over the whole period counts as silence.
  curl_easy_setopt(curl_, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(curl_, CURLOPT_LOW_SPEED_TIME, seconds);
}

void HttpTransfer::SetTimeLimit(std::chrono::milliseconds limit) {
  // Curl takes 0 as no limit.
  curl_easy_setopt(curl_, CURLOPT_TIMEOUT_MS, static_cast<long>(limit.count()));
}

void HttpTransfer::Start() {
  curl_multi_add_handle(multi_.get(), curl_);
}

void HttpTransfer::Ended(CURLcode result) {
  if (Status() == kRangeNotSatisfiable && resumedAt_ > 0) {  // the file is not the beginning of the server's
    // A handle must be removed before Start can add it again. Setting resumedAt_ to 0 rules out a
    // second round through this branch.
    curl_multi_remove_handle(multi_.get(), curl_);
    curl_easy_setopt(curl_, CURLOPT_RANGE, nullptr);
    request_.received_ = resumedAt_ = 0;
    begun_ = false;
    return Start();
  }
  // An answer without a body never reaches Take, so its file is opened and emptied here.
  if (result == CURLE_OK && !begun_) Begin();
  if (file_.is_open()) file_.close();
  // The last bytes may fail to be written only on closing, and a file that could not be opened
  // shows up here too.
  if (result == CURLE_OK && file_.fail()) result = CURLE_WRITE_ERROR;
  // A body beyond the memory limit is also a write error to curl; the path tells the two apart.
  request_.unsaved_ = result == CURLE_WRITE_ERROR && !path_.empty();
  request_.statusCode_ = Status();
  // Finish destroys this object, so nothing may follow.
  request_.Finish(result == CURLE_OK ? "" : curl_easy_strerror(result));
}

size_t HttpTransfer::OnBytes(char* bytes, size_t, size_t count, void* transfer) {
  // Any count other than the one given makes curl abort with a write error.
  return static_cast<HttpTransfer*>(transfer)->Take({bytes, count}) ? count : 0;
}

bool HttpTransfer::Take(std::string_view bytes) {
  if (!begun_) Begin();
  if (!path_.empty() && Status() / 100 != 2) return true;  // an error page must not get into the file
  request_.received_ += bytes.size();
  // Flushing each piece shows a full disk at once and leaves the bytes on disk for a later try.
  if (!path_.empty()) return file_.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush().good();
  request_.body_ += bytes;
  return request_.body_.size() <= kMaxBodyInMemory;
}

void HttpTransfer::Begin() {
  begun_ = true;
  // Any other status leaves the file untouched, so the bytes of an earlier try survive an error
  // page.
  if (!path_.empty() && Status() / 100 == 2) {
    const bool resumes = resumedAt_ > 0 && Status() == kPartialContent;  // a server may ignore the range
    file_.open(path_, std::ios::binary | (resumes ? std::ios::app : std::ios::trunc));
    if (!resumes) request_.received_ = 0;
  }
  curl_off_t length = -1;
  curl_easy_getinfo(curl_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  // The length covers only what is still to come: 1000 bytes on disk and 500 announced make 1500.
  // It stays negative if the server names none.
  if (length >= 0) request_.expected_ = request_.received_ + static_cast<uint64_t>(length);
}

int HttpTransfer::Status() const {
  long status = 0;
  curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
  return static_cast<int>(status);
}

}  // namespace engine
