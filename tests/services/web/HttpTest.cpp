// The engine's HTTP client against the real web server, and the login server through both.
#include "engine/http/Http.h"

#include <openssl/pem.h>
#include <openssl/x509.h>

#include "engine/core/Files.h"
#include "services/web/Authority.h"
#include "services/web/WebServer.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using engine::Files;
using engine::Http;
using Request = std::shared_ptr<engine::HttpRequest>;

class HttpTest : public ServicesTest {
 protected:
  HttpTest() {
    http.Trust(servers->AuthorityFile());
    for (int i = 0; bytes.size() < 300'000; ++i) bytes += std::to_string(i) + '\0';
    servers->Web().Route("/files/", [bytes = bytes](const WebRequest&) { return WebReply{.body = bytes}; });
  }

  Request Finish(Request request) {
    EXPECT_TRUE(WaitUntil([&] { return request->IsDone(); }));
    return request;
  }

  json::object Get(const std::string& path, const Http::Form& query) {
    return engine::ParseJson(Finish(http.Get(servers->Url(path) + '?' + Http::Encode(query)))->Body()).as_object();
  }

  Http& http = engine::PerWorld<Http>();
  std::string bytes;
};

TEST_F(HttpTest, BytesAndFormsArriveUnchanged) {
  servers->Web().Route("/echo", [](const WebRequest& in) { return WebReply{.body = in.Field("a&b") + '|' + in.body}; });
  const Request posted = Finish(http.Post(servers->Url("/echo"), bytes, {"Content-Type: application/octet-stream"}));
  EXPECT_TRUE(posted->Succeeded());
  EXPECT_TRUE(posted->Body() == '|' + bytes);
  EXPECT_EQ(posted->Progress(), 1);
  EXPECT_THAT(Finish(http.PostForm(servers->Url("/echo"), {{"a&b", "汽车 + =旅馆"}}))->Body(),
              testing::StartsWith("汽车 + =旅馆|"));
}

TEST_F(HttpTest, AnErrorStatusIsAnAnswerAndACutLineIsNot) {
  const Request missing = Finish(http.Get(servers->Url("/nothing")));
  EXPECT_EQ(missing->StatusCode(), 404);
  EXPECT_EQ(missing->Error(), "");
  EXPECT_FALSE(missing->Succeeded());

  servers->Faults().DropAt("/files/a");
  const Request cut = Finish(http.Get(servers->Url("/files/a?token=secret")));
  EXPECT_NE(cut->Error(), "");
  EXPECT_THAT(cut->Failure(), testing::Not(testing::HasSubstr("secret")));

  const Request cancelled = http.Get(servers->Url("/files/a"));
  cancelled->Cancel();
  http.Get(servers->Url("/files/a"));  // the request is dropped at once
  RunFrames(3);
  EXPECT_EQ(cancelled->Error(), "cancelled");
}

// As when a device leaves the range of its wireless network, and no end of the line is reported.
TEST_F(HttpTest, AServerThatIsSilentForTooLongIsGivenUp) {
  http.longestSilence = std::chrono::seconds(1);
  for (const char* path : {"/files/a", "/files/b"}) servers->Faults().NeverAnswer(path);
  EXPECT_FALSE(Finish(http.Post(servers->Url("/files/a"), "?"))->Succeeded());
  EXPECT_FALSE(Finish(http.Download(servers->Url("/files/b"), home / "b"))->Succeeded());
}

TEST_F(HttpTest, RefusesStrangeCertificatesPlainHttpAbroadAndFileAddresses) {
  Files::Replace(home / "note.txt", "note");
  for (const std::string& url :
       {std::string("http://marrowick.invalid/"), std::string("http://localhost@marrowick.invalid/"),
        "file://localhost" + (home / "note.txt").string()}) {
    EXPECT_EQ(Finish(http.Get(url))->Error(), "Unsupported protocol") << url;
  }

  http.Trust(Authority(home / "stranger").CertificateFile());
  EXPECT_THAT(Finish(http.Get(servers->Url("/login")))->Error(), testing::HasSubstr("SSL"));
}

// The machine's clock was ahead when the home was made, or has been set back since.
TEST_F(HttpTest, AnAuthorityThatIsNotValidNowIsReplaced) {
  servers.reset();
  for (const auto& [from, to] :
       {std::pair{"20010101000000Z", "20020101000000Z"}, {"29990101000000Z", "29990102000000Z"}}) {
    const std::filesystem::path file = home / "services/authority.pem", keyFile = home / "services/authority.key";
    const auto open = [](const std::filesystem::path& path, const char* how) {
      return std::unique_ptr<BIO, decltype(&BIO_free)>(BIO_new_file(path.c_str(), how), BIO_free);
    };
    X509* certificate = PEM_read_bio_X509(open(file, "r").get(), nullptr, nullptr, nullptr);
    EVP_PKEY* key = PEM_read_bio_PrivateKey(open(keyFile, "r").get(), nullptr, nullptr, nullptr);
    ASSERT_TRUE(certificate && key);
    ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate), from);
    ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate), to);
    ASSERT_GT(X509_sign(certificate, key, EVP_sha256()), 0);
    ASSERT_TRUE(PEM_write_bio_X509(open(file, "w").get(), certificate));
    X509_free(certificate);
    EVP_PKEY_free(key);

    Restart();
    http.Trust(servers->AuthorityFile());
    EXPECT_EQ(Finish(http.Get(servers->Url("/login")))->Error(), "") << from;
    EXPECT_THAT(TakeComplaints(), testing::ElementsAre(testing::HasSubstr("not valid at this machine's time")));
    servers.reset();
  }
}

TEST_F(HttpTest, ADownloadGoesOnWhereItWasCut) {
  const auto file = home / "staging/bundle";
  const auto download = [&] { return Finish(http.Download(servers->Url("/files/a"), file)); };
  servers->Faults().DropAt("/files/a", 2);
  EXPECT_FALSE(download()->Succeeded());
  const size_t first = std::filesystem::file_size(file);
  EXPECT_FALSE(download()->Succeeded());
  EXPECT_GT(std::filesystem::file_size(file), first);
  servers->Faults().AnswerWith("/files/a", 503);
  EXPECT_FALSE(download()->Succeeded());

  const Request last = download();
  EXPECT_EQ(last->StatusCode(), 206);
  EXPECT_EQ(last->ReceivedBytes(), bytes.size());
  EXPECT_TRUE(Files::Read(file) == bytes);

  Files::Append(file, "longer than the server's");
  EXPECT_TRUE(download()->Succeeded());
  EXPECT_TRUE(Files::Read(file) == bytes);
}

TEST_F(HttpTest, TheLoginServerTakesANameOrItsLatestToken) {
  const auto byName = [&](std::string name) {
    return Get("/login/login", {{"loginChannelID", "90001"}, {"code", name}});
  };
  const auto byToken = [&](const json::value& token) {
    return Get("/login/last", {{"token", FromJson<std::string>(token)}});
  };
  const json::object first = byName("小满");
  EXPECT_EQ(first.at("nickname"), "小满");
  EXPECT_EQ(byToken(first.at("token")), first);

  const json::object second = byName("小满");
  EXPECT_EQ(second.at("loginID"), first.at("loginID"));
  for (const json::object& refused : {byToken(first.at("token")), byToken(""), byName(" "), byName("a\nb"),
                                      byName("\xFF"), byName(std::string(200, 'a')), byName("guest-01234567"),
                                      Get("/login/login", {{"loginChannelID", "90005"}, {"code", "Ada"}})}) {
    EXPECT_NE(refused.at("status"), 0);
    EXPECT_FALSE(refused.contains("token"));
  }
}

TEST_F(HttpTest, ANewNameThatLooksLikeAnotherIsAskedAbout) {
  const std::pair<const char*, const char*> names[] = {
      {"Ana", "ANA"},         {"Éva", "éva"},     {"Анна", "АННА"}, {"Νίκος", "ΝΊΚΟΣ"}, {"Li Lei", "Ｌｉ　Ｌｅｉ"},
      {"王小明　", "王小明"}, {"房客７", "房客7"}};
  for (const auto& [known, typed] : names) {
    servers->SignIn(known);
    json::object answer = Get("/login/login", {{"loginChannelID", "90001"}, {"code", typed}});
    EXPECT_EQ(answer["namesake"], known) << typed;
    EXPECT_FALSE(answer.contains("token"));
  }
  EXPECT_TRUE(Get("/login/login", {{"loginChannelID", "90001"}, {"code", "Eva"}}).contains("token"));
}

TEST_F(HttpTest, EndlessNewNamesDoNotFillTheDisk) {
  options.newcomers = {.aSecond = 0.001, .atOnce = 5};
  options.firstMotel = "NewAccount";
  Restart();
  http.Trust(servers->AuthorityFile());
  const auto signIn = [this](const std::string& name) {
    return Get("/login/login", {{"loginChannelID", "90001"}, {"code", name}}).at("status") == 0;
  };
  const auto size = [this] { return std::filesystem::file_size(home / "services/accounts.jsonl"); };
  const auto before = size();
  int motels = 0;
  for (int name = 0; name < 20; ++name) motels += signIn(fmt::format("Nobody{}", name));
  EXPECT_EQ(motels, 5);
  EXPECT_LT(size() - before, 5u * 12'000);
  EXPECT_TRUE(signIn("Ada")) << "a player with a motel is no newcomer";
}

TEST_F(HttpTest, TheAuthorityOutlivesARestartAndItsKeyIsPrivate) {
  const auto certificate = Files::Read(servers->AuthorityFile());
  Restart();
  EXPECT_EQ(Files::Read(servers->AuthorityFile()), certificate);
  const json::object settings = engine::ParseJson(*Files::Read(home / "settings.json")).as_object();
  EXPECT_TRUE(Finish(http.Post(FromJson<std::string>(settings.at("urlRes")), "package=Dev"))->Succeeded());
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(home / "services/authority.key").permissions(),
            perms::owner_read | perms::owner_write);
}

}  // namespace
}  // namespace services
