// LobbyFilter is the filter by which a client looks for a room: "C0 = 18 AND C1 = 2". It is outside input that looks
// like a query, so it is only ever compared with whole numbers here. Any other text is refused.
#pragma once

#include <boost/json/object.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace services {

class LobbyFilter {
 public:
  static std::optional<LobbyFilter> Parse(std::string_view text);

  // Wanted returns the number that this property must have, or 0 if the filter leaves it open.
  int Wanted(std::string_view property) const;
  // Fits is false also for a room that does not list such a number.
  bool Fits(const boost::json::object& listed) const;

 private:
  struct Term {
    std::string property{}, comparison{};
    int64_t number = 0;
  };

  std::vector<Term> terms_;
};

}  // namespace services
