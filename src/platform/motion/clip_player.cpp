/*
 * Steps two kinds of animation: clips that pose the nodes below a player, and rows of pictures on
 * a card. Both enter the shared ClipPlayers lists while switched on, and advanceClips() steps them
 * with game time. For a clip, restart() looks up the name, bind() ties the set's node numbers to
 * objects and notes their rest, and apply() writes the pose; advance() then moves the time and
 * applies again. A sequence needs no binding: setAnimation() picks a row and advance() turns time
 * into a picture.
 */
#include "platform/motion/clip_player.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/motion/clip_set.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_CLASS(ClipPlayer)
PLATFORM_CLASS(PictureRow)
PLATFORM_CLASS(SpriteSequence)

// All live players and sequences.
class ClipPlayers {
public:
  std::vector<ClipPlayer*> players;
  std::vector<SpriteSequence*> sequences;
  // Sequences come second, so a running one has the last word where a clip sets the sprite of the
  // same card. Nothing called from here may switch a player or sequence on or off, since that
  // changes the list under the loop.
  void advance(float seconds) {
    for (ClipPlayer* player : players) player->advance(seconds);
    for (SpriteSequence* sequence : sequences) sequence->advance(seconds);
  }
};

void advanceClips(float gameSeconds) {
  if (gameSeconds > 0) single<ClipPlayers>().advance(gameSeconds);
}

// ---- Clips

void ClipPlayer::created() {
  if (!firstState.empty()) show(firstState);
}

void ClipPlayer::switchedOn() { single<ClipPlayers>().players.push_back(this); }
void ClipPlayer::switchedOff() { std::erase(single<ClipPlayers>().players, this); }

std::string_view ClipPlayer::state() const { return m_clip < 0 ? std::string_view() : clips->clips[m_clip].name; }

void ClipPlayer::show(std::string_view state) {
  // A clip that has ended and holds its last frame is still the present state, so showing it again
  // does not replay it.
  if (state != this->state()) restart(state);
}

void ClipPlayer::restart(std::string_view state) {
  const int clip = clips ? clips->find(state) : -1;
  if (clip >= 0) restart(state, clips->clips[clip].loops);
}

void ClipPlayer::restart(std::string_view state, bool loops) {
  const int clip = clips ? clips->find(state) : -1;
  if (clip < 0) return;
  bind();
  for (const Node& node : m_nodes) {  // what the last clip moved and this one does not
    if (!node.object) continue;
    node.object->setPose(node.rest);
    if (node.card) node.card->sprite = node.restSprite;
  }
  m_clip = clip;
  m_loops = loops;
  m_time = 0;
  apply();
}

// A figure may lack nodes that others have: a shield, a tail.
void ClipPlayer::bind() {
  // Rest poses are taken once for a set. Taken anew at each restart, they would include what the
  // last clip had moved, and the offsets would add up.
  if (m_bound == clips) return;
  m_bound = clips;
  m_nodes.clear();
  m_drawables.clear();
  for (Drawable* drawable : object().findBelow<Drawable>(true)) m_drawables.emplace_back(drawable);
  for (const std::string& path : clips->nodes) {
    Node node;
    node.object = childByPath(object().children(), path);
    if (node.object) {
      node.rest = node.object->pose();
      node.card = node.object->find<Card>();
      if (node.card) node.restSprite = node.card->sprite;
    }
    // Added even without an object, because track.node is an index in the order of clips->nodes.
    m_nodes.push_back(std::move(node));
  }
}

bool ClipPlayer::seen() const {
  return m_drawables.empty() ||
         std::ranges::any_of(m_drawables, [](const Ref<Drawable>& drawable) { return drawable && drawable->seen(); });
}

void ClipPlayer::advance(float seconds) {
  // After clips is exchanged, m_clip and m_nodes still belong to the old set, so nothing moves
  // until a restart binds anew.
  if (m_clip < 0 || m_bound != clips || (restsUnseen && !seen())) return;
  const NodeClip& clip = clips->clips[m_clip];
  if (!m_loops && m_time >= clip.length) return;
  m_time = std::max(m_time + seconds * speed, 0.0f);
  // With a length of 0.8, a step from 0.75 to 0.85 becomes 0.05 in a loop and 0.8 otherwise. That
  // end is applied once; from then on the check above returns early.
  m_time = m_loops ? std::fmod(m_time, clip.length) : std::min(m_time, clip.length);
  apply();
}

void ClipPlayer::apply() {
  for (const ClipTrack& track : clips->clips[m_clip].tracks) {
    const Node& node = m_nodes[track.node];
    SceneObject* object = node.object;
    if (!object) continue;
    if (track.position) {
      const auto [from, to, share] = track.position.at(m_time);
      // A rest height of 1 with keys of 0.5 at 0 and 0.55 at 0.4 gives 1.525 at time 0.2.
      object->setPosition(node.rest.position + mix(from, to, share));
    }
    if (track.rotation) {
      const auto [from, to, share] = track.rotation.at(m_time);
      object->setRotation(node.rest.rotation * mix(from, to, share));
    }
    if (track.scale) {
      const auto [from, to, share] = track.scale.at(m_time);
      object->setScale(node.rest.scale * mix(from, to, share));
    }
    // Pictures are not mixed: that of the earlier key stays until the time of the next one.
    if (track.sprite && node.card) node.card->sprite = track.sprite.at(m_time).from;
  }
}

void ClipPlayer::setFloat(std::string_view parameter, float value) {
  for (auto& [name, present] : m_floats)
    if (name == parameter) return void(present = value);
  m_floats.emplace_back(parameter, value);
}

float ClipPlayer::getFloat(std::string_view parameter) const {
  for (const auto& [name, present] : m_floats)
    if (name == parameter) return present;
  return 0;
}

// ---- Sprite sequences

void SpriteSequence::created() {
  Card::created();
  m_rest = sprite;
}

void SpriteSequence::switchedOn() {
  Card::switchedOn();
  single<ClipPlayers>().sequences.push_back(this);
}

void SpriteSequence::switchedOff() {
  std::erase(single<ClipPlayers>().sequences, this);
  Card::switchedOff();
}

void SpriteSequence::toRestPose() {
  m_row = -1;
  sprite = m_rest;
}

void SpriteSequence::setAnimation(int, std::string_view row, bool loop) {
  const auto found = std::ranges::find(rows, row, &PictureRow::name);
  // A row without pictures is refused as well, since advance() relies on count - 1 being a valid
  // index.
  if (found == rows.end() || found->sprites.empty()) {
    if (std::ranges::find(m_missed, row) != m_missed.end()) return;
    m_missed.emplace_back(row);
    return logMessage(LogKind::warning, "\"" + object().name + "\" has no pictures for \"" + std::string(row) + "\"");
  }
  m_row = static_cast<int>(found - rows.begin());
  m_loops = loop;
  m_time = 0;
  sprite = found->sprites.front();
}

void SpriteSequence::advance(float seconds) {
  if (m_row < 0) return;
  const PictureRow& row = rows[m_row];
  m_time = std::max(m_time + seconds * speed, 0.0f);
  if (m_loops && m_time >= row.length) m_time = row.length > 0 ? std::fmod(m_time, row.length) : 0;
  const size_t count = row.sprites.size();
  const float share = row.length > 0 ? m_time / row.length : 1;
  // Four pictures in a length of 1 give 2.4 at time 0.6, so the third one shows. Without a loop
  // the time runs on past the length, and the limit holds the last picture.
  sprite = row.sprites[std::min(cut<size_t>(share * static_cast<float>(count)), count - 1)];
}

}  // namespace platform
