// For programs that work on a package without playing it: a run without a picture, whose user folders are temporary.
#pragma once

#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>

// The work can read how many errors were logged so far. Gives the program's exit code: 1 after any.
inline int workOnPackage(const char* program, const char* package, const std::function<void(const int& errors)>& work) {
  namespace fs = std::filesystem;
  using namespace platform;

  int errors = 0;
  const LogHandle receiver = addLogReceiver([&errors](const std::string&, const std::string&, LogKind kind) {
    errors += kind == LogKind::error || kind == LogKind::exception;
  });
  std::string scratch = fs::temp_directory_path() / (std::string(program) + "-XXXXXX");
  try {
    if (!mkdtemp(scratch.data())) throw std::runtime_error("no room for temporary files");
    const Run run({.package = fs::absolute(package),
                   .userData = scratch + "/user",
                   .userConfig = scratch + "/config",
                   .show = Show::Nothing});
    work(errors);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s: %s\n", program, failure.what());
    ++errors;
  }
  std::error_code ignored;
  fs::remove_all(scratch, ignored);
  return errors ? 1 : 0;
}
