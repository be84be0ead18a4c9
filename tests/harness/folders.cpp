/*
 * Names the two base folders and turns a path into one quoted word for a shell.
 */
#include "harness/folders.h"

std::filesystem::path sourceFolder() { return SOURCE_FOLDER; }
std::filesystem::path buildFolder() { return BUILD_FOLDER; }

std::string shellWord(const std::filesystem::path& path) {
  std::string word = "'";
  // Inside single quotes a quote has to close the word, stand escaped and reopen it: a'b becomes
  // 'a'\''b'.
  for (const char sign : path.string()) word += sign == '\'' ? std::string("'\\''") : std::string(1, sign);
  return word + "'";
}
