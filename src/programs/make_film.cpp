// make_film RECIPE FILM: draws the film before the game into a file of the package.
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"
#include "platform/picture/title_film.h"

#include <cstdio>
#include <exception>

using namespace platform;

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("usage: make_film RECIPE FILM\n", stderr);
    return 2;
  }
  const std::filesystem::path film = std::filesystem::absolute(arguments[2]), folder = film.string() + ".work";
  try {
    RunSettings settings;
    settings.package = film.parent_path();
    settings.userData = folder / "user";
    settings.userConfig = folder / "config";
    settings.show = Show::Offscreen;
    Run run(settings);
    makeTitleFilm(arguments[1], film);
    removeFolder(folder);
    return 0;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "make_film: %s\n", problem.what());
    removeFolder(folder);
    removeFile(film);
    return 1;
  }
}
