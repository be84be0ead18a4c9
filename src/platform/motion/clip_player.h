// Animation of scene objects: named clips move, turn and scale the nodes below the player's object and change the
// sprites of their cards. What a clip sets is relative to how a node was authored, so that figures of different build
// can share clips. Values between keys are linear, turns take the shorter way. A clip that does not loop holds its last
// frame. The player's own object is never touched.
//
//   <clips>
//     <clip name="Walk" length="0.8" loops="true">
//       <track node="Body"> <key at="0" position="0 0.5 0"/> <key at="0.4" position="0 0.55 0" angles="0 0 4"/>
//       </track> <track node="Body/Head"> <key at="0" sprite="Data/Sprites/Figures/head"/> </track>
//     </clip>
//   </clips>
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/resources.h"
#include "platform/picture/drawable.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct ClipSet;  // load<ClipSet>("Data/Clips/Human")
using ClipSetRef = std::shared_ptr<ClipSet>;
template<> struct ResourceKind<ClipSet> {
  static constexpr std::string_view endings[] = {".xml"};
  static ClipSetRef read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(ClipSet&);
};

class ClipPlayer : public Component {
public:
  ClipSetRef clips;
  std::string firstState;  // shown from the beginning
  float speed = 1;
  bool restsUnseen = false;  // stands still while nothing on its object or below is seen

  void show(std::string_view state);     // the present state goes on undisturbed; unknown names change nothing
  void restart(std::string_view state);  // begins at 0 in any case
  void restart(std::string_view state, bool loops);  // whatever its file says of loops
  void setFloat(std::string_view parameter, float);  // kept, nothing more
  float getFloat(std::string_view parameter) const;
  std::string_view state() const;        // empty: none yet
  float time() const { return m_time; }  // in the present clip

  void created() override;
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(ClipPlayer, (Component), (clips, firstState, speed, restsUnseen), (), ())

private:
  friend class ClipPlayers;
  struct Node {
    Ref<SceneObject> object;
    Ref<Card> card;
    Pose rest;
    SpriteRef restSprite;
  };
  void bind();
  void advance(float seconds);
  void apply();
  bool seen() const;
  ClipSetRef m_bound;
  std::vector<Node> m_nodes;               // as the clip set numbers them
  std::vector<Ref<Drawable>> m_drawables;  // what has to be seen
  std::vector<std::pair<std::string, float>> m_floats;
  int m_clip = -1;
  bool m_loops = false;
  float m_time = 0;
};

// Pictures one after the other, in the world or as a widget. A sequence that does not loop holds its last picture.
struct PictureRow {
  std::string name;
  float length = 1;
  std::vector<SpriteRef> sprites;
};
BOOST_DESCRIBE_STRUCT(PictureRow, (), (name, length, sprites))

class SpriteSequence : public Card {
public:
  std::vector<PictureRow> rows;
  float speed = 1;
  // An unknown name keeps the picture, and is logged once.
  void setAnimation(int track, std::string_view row, bool loop);
  void toRestPose();  // the authored sprite, no animation

  void created() override;
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(SpriteSequence, (Card), (rows), (), ())

private:
  friend class ClipPlayers;
  void advance(float seconds);
  SpriteRef m_rest;
  int m_row = -1;
  bool m_loops = false;
  float m_time = 0;
  std::vector<std::string> m_missed;
};

void advanceClips(float gameSeconds);  // the run's call, after motions

}  // namespace platform
