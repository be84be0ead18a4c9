// The tags of labels: <color=red> and </color>, with red, green, yellow, white, black, grey, #RRGGBB or #RRGGBBAA.
// A bare <color> keeps the colour. Anything else between angle brackets is text. A tag left open runs to the end.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct RichText {
  std::string plain;  // without the tags
  struct Change {
    int at;                      // from this byte on
    std::optional<Color> color;  // none: the label's own
  };
  std::vector<Change> changes;
};
RichText readTags(std::string_view text);

// The length of the tag that the text begins with; 0 when it begins with something else.
int tagLength(std::string_view text);

}  // namespace platform
