// Film files: read picture by picture while they play, and written by the build.
#pragma once

#include "platform/picture/texture.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

constexpr int filmSoundRate = 44100, filmSoundChannels = 2;

class FilmReader {
public:
  explicit FilmReader(const std::string& path);
  ~FilmReader();
  const std::string& error() const { return m_error; }  // empty: it can be played
  int width() const;
  int height() const;
  // Goes on to a time in seconds; false once the last picture shows.
  bool advance(double time);
  bool takePicture(Image&);          // the newest, if it is a new one; pictures that came too late are dropped
  std::vector<int16_t> takeSound();  // what was read since the last call, a little ahead of the pictures
private:
  struct State;
  std::unique_ptr<State> m_state;
  std::string m_error;
};

class FilmWriter {
public:
  FilmWriter(const std::string& path, int width, int height, int picturesPerSecond);  // throws std::runtime_error
  ~FilmWriter();
  void add(const Image&);
  void finish(std::span<const int16_t> sound);  // of the whole film
private:
  struct State;
  std::unique_ptr<State> m_state;
};

}  // namespace platform
