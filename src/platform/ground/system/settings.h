// What outlives a new game and a new build: the player's settings, sign-in tokens, and the texts that an
// installation brings. All lie in the configuration folder, away from the user folder.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Whole numbers by key. Changes reach the file at the end of the frame.
class Settings {
public:
  Settings();  // reads the file; a damaged one is set aside
  bool has(std::string_view key) const;
  int getInt(std::string_view key, int fallback = 0) const;
  void setInt(std::string_view key, int value);
  void saveIfChanged();  // the run's, at the end of each frame
private:
  std::map<std::string, int, std::less<>> m_values;
  bool m_changed = false;
  bool m_writeFailed = false;  // the last one; it is tried again
};
Settings& settings();

// Secrets, in a file that only its owner can read. Never logged.
class Credentials {
public:
  Credentials();
  std::optional<std::string> get(std::string_view key) const;
  void set(std::string_view key, std::string_view value);
  void remove(std::string_view key);

private:
  void save() const;
  std::map<std::string, std::string, std::less<>> m_values;
};
Credentials& credentials();

// A text of this installation: server address, service keys. Empty when there is none. Never logged.
std::string deployment(std::string_view key);

}  // namespace platform
