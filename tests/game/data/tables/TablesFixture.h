// TablesFixture has a StaticData that reads its tables from texts given by the test. A table that is not given is
// empty.
#pragma once

#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

class TablesFixture : public WorldTest {
 protected:
  using Lines = std::vector<std::string>;

  TablesFixture() {
    data.loader = [this](const std::string&, const std::string& path) {
      ++reads;
      return Find(files_, path);
    };
    data.translator = [this](const std::string&, const std::string& path) { return Find(translations_, path); };
  }

  template <class Row>
  void Give(const std::string& rows) {
    files_.Set(std::string(kTablePath<Row>), "[" + rows + "]");
  }

  template <class Row>
  void Translate(const std::string& rows) {
    translations_.Set(std::string(kTablePath<Row>), "[" + rows + "]");
  }

  // TakeLog returns the log lines of every level since the last call.
  Lines TakeLog() {
    Log::Deliver();
    return std::exchange(log_, {});
  }

  StaticData& data = StaticData::Current();
  int reads = 0;

 private:
  static std::optional<std::string> Find(const Dictionary<std::string, std::string>& files, const std::string& path) {
    return files.Contains(path) ? std::optional(files.Get(path)) : std::nullopt;
  }

  Dictionary<std::string, std::string> files_;
  Dictionary<std::string, std::string> translations_;
  Lines log_;
  Subscription listening_ = Log::Received().Subscribe([this](const LogLine& line) { log_.push_back(line.text); });
};

}  // namespace game
