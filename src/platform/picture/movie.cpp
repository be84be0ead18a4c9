/*
 * Plays a film as a routine, one round a frame, in front of all other canvases. Each round moves
 * the film on to the time passed, hands its new sound to the stream, shows the picture and waits
 * for the next frame. The outcome is written through the caller's pointer, which must stay valid
 * until the routine has ended.
 */
#include "platform/picture/movie.h"

#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/canvas_list.h"
#include "platform/picture/display.h"
#include "platform/picture/film.h"
#include "platform/sound/sound_stream.h"

#include <algorithm>
#include <limits>

namespace platform {

namespace {

// The film's present picture on black, above everything else.
class Screen {
public:
  void show(FilmReader& film) {
    if (!m_texture) m_texture = Texture::make(film.width(), film.height());
    // Without a new picture the texture keeps the last one, which is then shown again.
    if (film.takePicture(m_picture)) m_texture->put(m_picture, 0, 0);
    const Rect all = display().pixels();
    // The film is centred, not scaled: 1280 x 720 on 1920 x 1080 starts at 320, 180. A larger film
    // gets a negative corner and loses as much on either side.
    const Vec2 size{float(m_texture->width()), float(m_texture->height())}, corner = (all.size() - size) * 0.5f;
    m_list.order = std::numeric_limits<int>::max();
    m_list.clear();
    m_list.use(nullptr);
    m_list.quad(all, {0, 0, 1, 1}, {0, 0, 0, 255});
    m_list.use(m_texture);
    m_list.quad({corner.x, corner.y, size.x, size.y}, {0, 0, 1, 1}, {});
    showCanvas(m_list);
  }

private:
  Image m_picture;
  TextureRef m_texture;
  CanvasList m_list;
};

bool tapped() {
  const auto touches = single<Input>().touches();
  return std::any_of(touches.begin(), touches.end(), [](const Touch& t) { return t.phase == TouchPhase::Began; });
}

}  // namespace

// The path is taken by value because the routine outlives the call that starts it.
Routine playMovie(std::string packagedPath, bool tapEnds, MovieEnd* end) {
  MovieEnd unheard;
  if (!end) end = &unheard;
  *end = MovieEnd::Played;
  // Where nothing is shown, the film counts as played and isn't opened.
  if (Run::current()->settings().show == Show::Nothing) co_return;
  FilmReader film(packageFolder() + "/" + packagedPath);
  if (!film.error().empty()) {
    logMessage(LogKind::error, "The film " + packagedPath + " " + film.error());
    *end = MovieEnd::Failed;
    co_return;
  }
  Screen screen;
  SoundStream sound(filmSoundRate, filmSoundChannels);
  for (double time = 0; film.advance(time); time += realFrameTime()) {
    if (const std::vector<int16_t> samples = film.takeSound(); !samples.empty()) sound.add(samples);
    screen.show(film);
    co_await nextFrame();
    if (tapEnds && tapped()) {
      *end = MovieEnd::Skipped;
      co_return;
    }
  }
}

}  // namespace platform
