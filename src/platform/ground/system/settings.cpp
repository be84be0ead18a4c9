/*
 * Keeps three small maps in files of the configuration folder, all in the same line format.
 * Settings gather changes until saveIfChanged() writes them; credentials are written at once; the
 * deployment is only read. A damaged file of the first two is moved aside, and the game goes on
 * without its entries. Each is a single that reads its file at first use, which needs a current
 * run.
 */
#include "platform/ground/system/settings.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

namespace platform {

namespace {

using Entries = std::map<std::string, std::string, std::less<>>;

// The three files hold one entry a line: key, "=", value. Blank lines and those that begin with "#" may be written by
// hand.
constexpr std::string_view special = "\\\n\r\t =#", letters = "\\nrtseh";

// The two strings pair by position: "a b=1" becomes "a\sb\e1". Escaping keeps an entry on one
// line, its first "=" the divider, and its outer spaces out of reach of the trimming.
std::string written(std::string_view text) {
  std::string result;
  for (const char c : text) {
    const size_t at = special.find(c);
    if (at == special.npos) result += c;
    else result += {'\\', letters[at]};
  }
  return result;
}

std::string unwritten(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    // A backslash at the end or before another letter stands for itself, so "\q" stays "\q".
    const size_t at = text[i] == '\\' && i + 1 < text.size() ? letters.find(text[i + 1]) : letters.npos;
    if (at == letters.npos) result += text[i];
    else {
      result += special[at];
      ++i;
    }
  }
  return result;
}

// Hands on key and value of each entry as they stand. Gives the numbers of the lines that are none.
template<class Take> std::vector<int> takeEntries(std::string_view text, Take take) {
  std::vector<int> badLines;
  for (int number = 1; !text.empty(); ++number) {
    const size_t end = text.find('\n');
    const std::string_view line = trimmed(text.substr(0, end));
    text.remove_prefix(end == text.npos ? text.size() : end + 1);
    if (line.empty() || line.front() == '#') continue;
    const size_t equals = line.find('=');
    // The first "=" divides: "a=b=c" gives "a" and "b=c", and "a=" an empty value; "=b" has no key
    // and is bad.
    if (equals == line.npos || equals == 0) badLines.push_back(number);
    else take(trimmed(line.substr(0, equals)), trimmed(line.substr(equals + 1)));
  }
  return badLines;
}

// Of a file that the game has written. None when a line is no entry.
std::optional<Entries> parsed(std::string_view text) {
  Entries entries;
  // Of two lines with the same key the later wins. One bad line spoils the whole text.
  const auto take = [&](std::string_view key, std::string_view value) { entries[unwritten(key)] = unwritten(value); };
  return takeEntries(text, take).empty() ? std::optional(entries) : std::nullopt;
}

std::filesystem::path configFile(const char* name) { return Run::current()->settings().userConfig / name; }

void setAside(const std::filesystem::path& file) {
  std::filesystem::path aside = file;
  aside += ".damaged";
  logMessage(LogKind::error,
             "Damaged and set aside: " + file.string() + (moveFile(file, aside) ? "" : " (it could not be moved)"));
}

// No file: no entries. A damaged one is moved out of the way, so that nothing overwrites it.
Entries readEntries(const std::filesystem::path& file) {
  if (!fileExists(file)) return {};
  const auto text = readText(file);
  // A file that is there but cannot be read counts as damaged too.
  if (auto entries = text ? parsed(*text) : std::nullopt) return *entries;
  setAside(file);
  return {};
}

template<class Map> std::string fileText(const Map& values) {
  std::string text;
  for (const auto& [key, value] : values) {
    if constexpr (std::is_same_v<typename Map::mapped_type, int>)
      text += written(key) + "=" + std::to_string(value) + "\n";
    else text += written(key) + "=" + written(value) + "\n";
  }
  return text;
}

// Written by hand, and never touched by the game. A bad line may hold a secret, so only its number is told.
struct Deployment {
  Entries values;
  Deployment() {
    const auto file = configFile("deployment");
    const auto text = readText(file);
    if (!text && fileExists(file)) logMessage(LogKind::error, "Can't read " + file.string());
    // Taken without unwritten(), so a backslash in a text written by hand stays one.
    const auto take = [&](std::string_view key, std::string_view value) { values[std::string(key)] = value; };
    for (const int line : takeEntries(text.value_or(""), take))
      logMessage(LogKind::error, file.string() + ": line " + std::to_string(line) + " is no key=value");
  }
};

}  // namespace

Settings::Settings() {
  const auto file = configFile("settings");
  for (const auto& [key, text] : readEntries(file)) {
    if (const auto value = numberIn<int>(text)) {
      m_values[key] = *value;
      continue;
    }
    // One value that is no whole number drops them all. The file is moved aside, or the next save
    // would overwrite it.
    m_values.clear();
    setAside(file);
    return;
  }
}

bool Settings::has(std::string_view key) const { return m_values.contains(key); }

int Settings::getInt(std::string_view key, int fallback) const {
  const auto found = m_values.find(key);
  return found == m_values.end() ? fallback : found->second;
}

void Settings::setInt(std::string_view key, int value) {
  // A new key counts as a change even with the fallback's value, since has() now answers
  // differently.
  const auto [place, fresh] = m_values.try_emplace(std::string(key), value);
  if (!fresh && place->second == value) return;
  place->second = value;
  m_changed = true;
}

void Settings::saveIfChanged() {
  if (!m_changed) return;
  const auto file = configFile("settings");
  // After a failure m_changed stays true, so the next call tries again. m_writeFailed still tells
  // of the attempt before, which keeps the message to the first failure in a row.
  m_changed = !writeFile(file, fileText(m_values));
  if (m_changed && !m_writeFailed) logMessage(LogKind::error, "Can't write " + file.string());
  m_writeFailed = m_changed;
}

Credentials::Credentials() : m_values(readEntries(configFile("credentials"))) {}

// Tells an empty value from none, unlike deployment().
std::optional<std::string> Credentials::get(std::string_view key) const {
  const auto found = m_values.find(key);
  return found == m_values.end() ? std::nullopt : std::optional(found->second);
}

void Credentials::set(std::string_view key, std::string_view value) {
  m_values[std::string(key)] = value;
  save();
}

void Credentials::remove(std::string_view key) {
  const auto found = m_values.find(key);
  if (found == m_values.end()) return;
  m_values.erase(found);
  save();
}

void Credentials::save() const {
  const auto file = configFile("credentials");
  if (!writePrivateFile(file, fileText(m_values))) logMessage(LogKind::error, "Can't write " + file.string());
}

Settings& settings() { return single<Settings>(); }
Credentials& credentials() { return single<Credentials>(); }

// A missing key and an empty value look alike here. The file is read once a run, so edits show in
// the next.
std::string deployment(std::string_view key) {
  const Entries& values = single<Deployment>().values;
  const auto found = values.find(key);
  return found == values.end() ? std::string() : found->second;
}

}  // namespace platform
