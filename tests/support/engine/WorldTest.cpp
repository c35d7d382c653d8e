#include "tests/support/engine/WorldTest.h"

#include <chrono>
#include <map>
#include <thread>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/scene/TypeTable.h"
#include "tests/support/engine/Shots.h"

namespace engine {

class AddedContent : public PackageSource {
 public:
  std::optional<std::string> Read(std::string_view path) override {
    const auto file = files.find(path);
    return file != files.end() ? file->second : PackageSource::Read(path);
  }

  std::vector<std::string> List(std::string_view folder) override {
    std::vector<std::string> paths = PackageSource::List(folder);
    for (const auto& [path, bytes] : files)
      if (path.starts_with(folder) && !std::count(paths.begin(), paths.end(), path)) paths.push_back(path);
    std::sort(paths.begin(), paths.end());
    return paths;
  }

  std::map<std::string, std::string, std::less<>> files;
};

WorldTest::WorldTest() {
  constexpr size_t kLongLog = 1 << 20;
  logBook_->all.reserve(kLongLog);  // so that the log does not grow while a test measures the game's memory
  Log::Deliver();                   // discards what an earlier test has logged
  Prepare();
}

void WorldTest::RestartWorld() {
  std::destroy_at(&world);
  std::construct_at(&world);
  Prepare();
  if (content_) Resources::SetSource(content_);
}

void WorldTest::Prepare() {
  Log::SetConsoleLevel(LogLevel::Warning);
  Log::Received().Add([book = logBook_](const LogLine& line) {
    if (line.level >= LogLevel::Warning) book->complaints.push_back(line.text);
    book->all +=
        fmt::format("{:8.3f}  {}{}\n", Clock::RealTime(), line.level >= LogLevel::Warning ? "! " : "", line.text);
  });
  TypeTable::AddListed();
}

void WorldTest::RunFrames(int count, double frameLength) {
  for (int i = 0; i < count; ++i) world.Frame(frameLength);
}

void WorldTest::RunSeconds(double seconds, double frameLength) {
  RunFrames(int(std::ceil(seconds / frameLength)), frameLength);
}

bool WorldTest::RunUntil(FunctionRef<bool()> condition, double seconds) {
  for (const double end = Clock::RealTime() + seconds; !condition(); RunFrames())
    if (Clock::RealTime() > end) return false;
  return true;
}

bool WorldTest::WaitUntil(FunctionRef<bool()> condition, double seconds) {
  constexpr std::chrono::duration<double> kNap(0.001);
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  // The limit is also checked on the world's clock, which falls behind on a busy machine: the game needs its time, too.
  for (const double worldEnd = Clock::RealTime() + seconds; !condition();) {
    if (std::chrono::steady_clock::now() > end && Clock::RealTime() > worldEnd) return false;
    std::this_thread::sleep_for(kNap);
    RunFrames(1, kNap.count());
  }
  return true;
}

std::vector<std::string> WorldTest::TakeComplaints() {
  Log::Deliver();
  return std::exchange(logBook_->complaints, {});
}

// uncaught_exceptions covers a fixture whose constructor has thrown: googletest counts that failure only later.
void WorldTest::KeepTracesOfFailure() {
  if (!HasFailure() && !std::uncaught_exceptions()) return;
  Log::Deliver();
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  const Files::Path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "failed" /
                             fmt::format("{}.{}", test.test_suite_name(), test.name());
  Files::Replace(folder / "log.txt", logBook_->all);
  const bool drawn = Guarded("the last picture", [&] { SaveShot(folder / "last.png"); });
  ADD_FAILURE() << "its log" << (drawn ? " and its last picture are" : " is") << " in " << folder.string();
}

void WorldTest::AddContent(const std::string& path, std::string bytes) {
  if (!content_) content_ = std::make_shared<AddedContent>();
  content_->files[path] = std::move(bytes);
  Resources::SetSource(content_);
}

}  // namespace engine
