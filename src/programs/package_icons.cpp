// Puts the icons that the content names into the package. A name that the set lacks is an error with file and line.
// Without a set the package gets none, and their marks show letters.
//
//   package_icons CONTENT PACKAGE [SET.json]

#include "platform/ground/system/files.h"
#include "platform/picture/icons.h"

#include <google/protobuf/struct.pb.h>
#include <google/protobuf/util/json_util.h>
#include <cstdio>
#include <fstream>
#include <vector>

namespace fs = std::filesystem;
using google::protobuf::Struct;

namespace {

// Collects every icon name in the XML files of the content, then copies the drawing of each from a
// JSON set into the package's icon folder. Each mention keeps its file and line, so that a name
// the set lacks can be reported where it was written. The set is checked before the content is
// read or a folder is made.
struct Mention {
  std::string name, place;
};

void collectMentions(const fs::path& file, std::vector<Mention>& mentions) {
  // The space in front keeps out longer attribute names that merely end in icon.
  constexpr std::string_view attribute = " icon=\"";
  std::ifstream lines(file);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number)
    for (size_t at = 0; (at = line.find(attribute, at)) != line.npos;) {
      // Moves behind the opening quote, from where the search also goes on, so a line may hold
      // several. In <a icon="sun"/> this is 9 and the closing quote is at 12, which leaves "sun".
      at += attribute.size();
      mentions.push_back({line.substr(at, line.find('"', at) - at), file.string() + ":" + std::to_string(number)});
    }
}

// The pointer leads into the record and is valid only as long as that is unchanged; null when
// there is no such member.
const google::protobuf::Value* member(const Struct& record, const std::string& name) {
  const auto found = record.fields().find(name);
  return found == record.fields().end() ? nullptr : &found->second;
}

// What is wrong; empty when the icon is in the folder.
std::string package(const Struct& icons, const std::string& name, const fs::path& folder) {
  const auto* icon = member(icons, name);
  const auto* body = icon ? member(icon->struct_value(), "body") : nullptr;
  if (!body) return "there is no icon \"" + name + "\"";
  const fs::path file = folder / (name + std::string(platform::iconEnding));
  // A file that already has this content is not written again, so repeated mentions and later runs
  // leave it alone.
  if (platform::readText(file) == body->string_value() || platform::writeFile(file, body->string_value())) return {};
  return "cannot write " + file.string();
}

}  // namespace

int main(int count, char** texts) {
  if (count != 3 && count != 4) {
    std::fputs("Usage: package_icons CONTENT PACKAGE [SET.json]\n", stderr);
    return 2;
  }
  if (count == 3) return 0;

  Struct set;
  const bool read = google::protobuf::util::JsonStringToMessage(platform::readText(texts[3]).value_or(""), &set).ok();
  // An unreadable file, broken JSON and a set without "icons" all end as null and share one error.
  const auto* icons = read ? member(set, "icons") : nullptr;
  if (!icons) {
    std::fprintf(stderr, "%s: error: this is no set of icons\n", texts[3]);
    return 1;
  }

  std::vector<Mention> mentions;
  for (const auto& entry : fs::recursive_directory_iterator(texts[1]))
    if (entry.path().extension() == ".xml") collectMentions(entry.path(), mentions);

  const fs::path folder = fs::path(texts[2]) / platform::iconFolder;
  platform::makeFolders(folder);
  int result = 0;
  // Goes on after a fault, so that one run reports them all; the result stays 1 from the first.
  for (const auto& [name, place] : mentions) {
    const std::string fault = package(icons->struct_value(), name, folder);
    if (fault.empty()) continue;
    std::fprintf(stderr, "%s: error: %s\n", place.c_str(), fault.c_str());
    result = 1;
  }
  return result;
}
