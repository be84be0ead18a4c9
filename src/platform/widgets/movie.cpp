/*
 * Plays a packaged film over the whole screen as a routine that hands control back after each
 * picture. Every round moves the reader to the time elapsed, passes its sound to a stream and its
 * picture to a texture, then waits for the next frame. Reader, screen and stream are locals of the
 * routine, so they go with it however it ends. The outcome is written to *end, beginning with
 * Played and replaced on failure or a skip.
 */
#include "platform/widgets/movie.h"

#include "platform/ground/objects/scenes.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/film.h"
#include "platform/picture/texture.h"
#include "platform/sound/sound_stream.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>
#include <limits>

namespace platform {

namespace {

// The film's present picture on black, above everything else. What lies beneath gets no pointer event.
class Screen {
public:
  explicit Screen(const FilmReader& film)
    : m_texture(Texture::make(film.width(), film.height())), m_object(makeObject("Movie")) {
    keepAcrossLoads(*m_object);
    m_object->add<WidgetRect>();
    m_object->add<Canvas>().order = std::numeric_limits<int>::max();
    auto& ground = m_object->add<Picture>();
    ground.color = {0, 0, 0, 1};
    ground.catchesPointer = Catches::Always;

    SceneObject& middle = makeObject("Picture", m_object);
    middle.add<WidgetRect>().extent = {float(film.width()), float(film.height())};
    middle.add<TexturePicture>().texture = m_texture;
  }
  // The destructor destroys the scene object, so a copy would destroy it a second time.
  Screen(const Screen&) = delete;
  ~Screen() {
    if (m_object) destroy(*m_object);
  }

  void show(FilmReader& film) {
    // When the reader hands over no picture, the texture keeps the one before.
    if (film.takePicture(m_picture)) m_texture->put(m_picture, 0, 0);
  }

private:
  Image m_picture;
  TextureRef m_texture;
  Ref<SceneObject> m_object;
};

constexpr double longestDoubleClick = 0.5;

// Only a touch that began in this frame counts; a finger already resting on the screen does not.
bool tapped() {
  const auto touches = single<Input>().touches();
  return std::any_of(touches.begin(), touches.end(), [](const Touch& t) { return t.phase == TouchPhase::Began; });
}

}  // namespace

// The path is taken by value because the routine outlives the call; a reference could dangle after
// the first wait.
Routine playMovie(std::string packagedPath, float volume, bool tapEnds, MovieEnd* end) {
  MovieEnd unheard;
  if (!end) end = &unheard;
  *end = MovieEnd::Played;
  // A run that shows nothing skips the film at once, and it counts as played.
  if (Run::current()->settings().show == Show::Nothing) co_return;
  FilmReader film(packageFolder() + "/" + packagedPath);
  if (!film.error().empty()) {
    logMessage(LogKind::error, "The film " + packagedPath + " " + film.error());
    *end = MovieEnd::Failed;
    // Leaves before the screen is made, whose texture needs the film's width and height.
    co_return;
  }
  Screen screen(film);
  SoundStream sound(filmSoundRate, filmSoundChannels);
  for (double time = 0; film.advance(time); time += realFrameTime()) {
    sound.setVolume(volume);  // each time: another device may have taken over
    if (const std::vector<int16_t> samples = film.takeSound(); !samples.empty()) sound.add(samples);
    screen.show(film);
    co_await nextFrame();
    // Within the first half second taps are ignored: the second tap of a double click, 0.3 seconds
    // in, does not end the film.
    if (tapEnds && time >= longestDoubleClick && tapped()) {
      *end = MovieEnd::Skipped;
      co_return;
    }
  }
}

}  // namespace platform
