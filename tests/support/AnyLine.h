// For stories during which the line breaks once at everything that the game asks for. Each is played three times, since
// a line can break before a request arrives, after the deed, and in the middle of the answer.
//   class NightOnAnyLine : public NightTest, public OnAnyLine {};
//   TEST_P(NightOnAnyLine, CostsWhatItShould) { BreakTheLine(*servers); … }
//   ON_ANY_LINE(NightOnAnyLine)
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "services/Faults.h"
#include "services/Services.h"

namespace game {

class OnAnyLine : public testing::WithParamInterface<services::Fault::Kind> {
 public:
  static std::string NameOf(const testing::TestParamInfo<services::Fault::Kind>& played) {
    using enum services::Fault::Kind;
    return played.param == Drop ? "BeforeTheDeed" : played.param == DropAnswer ? "AfterTheDeed" : "WithinTheAnswer";
  }

 protected:
  static void BreakTheLine(services::Services& servers) { servers.Faults().DropOnceAtEach(GetParam()); }
};

}  // namespace game

#define ON_ANY_LINE(Story)                                                                                 \
  INSTANTIATE_TEST_SUITE_P(Breaks, Story,                                                                  \
                           testing::Values(services::Fault::Kind::Drop, services::Fault::Kind::DropAnswer, \
                                           services::Fault::Kind::DropRest),                               \
                           OnAnyLine::NameOf);
