// Checks all authored content, the tables included, and fails when it finds a fault:
//
//   check_content content/tables build/package

#include "programs/package_run.h"
#include "tools/content_check/content_check.h"

int main(int count, char** texts) {
  if (count != 3) {
    std::fputs("Usage: check_content TABLES PACKAGE\n", stderr);
    return 2;
  }
  return workOnPackage("check_content", texts[2], [&](const int&) {
    const int faults = CheckContent(texts[1]);
    std::printf("The content has %s\n", faults == 0   ? "no faults"
                                        : faults == 1 ? "1 fault"
                                                      : (std::to_string(faults) + " faults").c_str());
  });
}
