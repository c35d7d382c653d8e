// OnAnyLine is for stories during which the line breaks once at every request of the game. Each story is played several
// times: the line can break before the request arrives, after the server has carried it out, in the middle of the
// answer, or because the services have been killed.
//   class NightOnAnyLine : public NightTest, public OnAnyLine {};
//   TEST_P(NightOnAnyLine, CostsWhatItShould) { BreakTheLine(servers); … }
//   ON_ANY_LINE(NightOnAnyLine)
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "services/Faults.h"
#include "tests/support/Killed.h"

namespace game {

enum class LineBreak { BeforeTheDeed, AfterTheDeed, WithinTheAnswer, WithTheServices };

class OnAnyLine : public testing::WithParamInterface<LineBreak> {
 public:
  static std::string NameOf(const testing::TestParamInfo<LineBreak>& played) {
    constexpr const char* kNames[] = {"BeforeTheDeed", "AfterTheDeed", "WithinTheAnswer", "WithTheServices"};
    return kNames[int(played.param)];
  }

 protected:
  static void BreakTheLine(std::unique_ptr<services::Services>& servers) {
    using enum services::Fault::Kind;
    constexpr services::Fault::Kind kFaults[] = {Drop, DropAnswer, DropRest, DropAnswer};
    servers->Faults().DropOnceAtEach(kFaults[int(GetParam())]);
    if (GetParam() == LineBreak::WithTheServices) KillTheServicesWheneverTheyHangUp(servers);
  }
};

}  // namespace game

#define ON_ANY_LINE_BUT_KILLED(Story)                                                                                \
  INSTANTIATE_TEST_SUITE_P(                                                                                          \
      Breaks, Story, testing::Values(LineBreak::BeforeTheDeed, LineBreak::AfterTheDeed, LineBreak::WithinTheAnswer), \
      OnAnyLine::NameOf);
#define ON_ANY_LINE(Story)       \
  ON_ANY_LINE_BUT_KILLED(Story); \
  INSTANTIATE_TEST_SUITE_P(Dies, Story, testing::Values(LineBreak::WithTheServices), OnAnyLine::NameOf);
