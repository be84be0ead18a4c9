/*
 * Keeps the texts asked about in a set, whose insert() succeeds once for each.
 */
#include "platform/ground/system/news.h"

#include "platform/ground/system/singles.h"

#include <set>

namespace platform {

namespace {
struct Told {
  std::set<std::string> texts;
};
}  // namespace

bool isNews(const std::string& text) { return single<Told>().texts.insert(text).second; }

}  // namespace platform
