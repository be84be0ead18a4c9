/*
 * Checks how XML templates become objects with components. Each test hands file texts to a
 * TestRun, loads them as ObjectTemplate, copies them into objects and compares fields, references
 * and event handlers. The components below cover the kinds of fields the reader has to fill, and
 * the registration macros make them known by name. A fault is logged with file, line and field
 * while the rest of the template is still built, so the tests check both the objects that were
 * made and the exact log lines.
 */
#include "harness/test_run.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/element.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/description/tree_reader.h"
#include "platform/ground/objects/scenes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

using namespace platform;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Remembers the thread that read it, which lets a test show that reading happened beside the
// frames.
struct Tune {
  std::thread::id reader;
};

}  // namespace

// A specialization has to stand in a namespace enclosing the template, so the unnamed namespace is
// closed around it; it must also come before Tune is first used as a resource.
template<> struct platform::ResourceKind<Tune> {
  // Fields name a resource without its ending: tune="a" finds a.tune.
  static constexpr std::string_view endings[] = {".tune"};
  static std::shared_ptr<Tune> read(const std::string&, std::span<const uint8_t> bytes) {
    // Null means the bytes cannot be read. An empty file does this, as damaged.tune does below.
    return bytes.empty() ? nullptr : std::make_shared<Tune>(Tune{std::this_thread::get_id()});
  }
  static void finish(Tune&) {}
};

namespace {

// Copper follows as 4, so a template may write metal="Copper" or metal="4".
enum class Metal { Iron = 3, Copper };
BOOST_DESCRIBE_ENUM(Metal, Iron, Copper)

struct Price {
  Metal metal = Metal::Iron;
  int amount = 1;
  // A reference inside a record, so binding has to look into nested values and not only at the
  // component's own fields.
  MayBeNone<SceneObject> sign;
};
BOOST_DESCRIBE_STRUCT(Price, (), (metal, amount, sign))

class Page : public Component {
public:
  Ref<SceneObject> m_kUINode;
  // Filled by numbered names when not written: m_kSlots_0, m_kSlots_1 and so on.
  std::vector<Ref<SceneObject>> m_kSlots;
  // Not described, so templates cannot fill it; it records which handlers ran, and in what order.
  std::vector<int> chosen;
  void OnChoose(int which) { chosen.push_back(which); }
  // Leaves -1, which tells a call without arguments from the numbers the other handlers record.
  void OnPlain() { chosen.push_back(-1); }
  // Records the length of the name: "salt" leaves 4.
  void OnName(const std::string& name, bool) { chosen.push_back(static_cast<int>(name.size())); }
  BOOST_DESCRIBE_CLASS(Page, (Component), (m_kUINode, m_kSlots, OnChoose, OnPlain, OnName), (), ())
};

class Knob : public Component {
public:
  Event<> pressed;
  // An event may also be held through a pointer. Each copy of a template needs its own event, or
  // firing one copy's knob would reach the handlers of another.
  std::shared_ptr<Event<int>> moved = std::make_shared<Event<int>>();
  Event<std::string, bool> named;
  BOOST_DESCRIBE_CLASS(Knob, (Component), (pressed, moved, named), (), ())
};

// Holds one field for each kind of value the reader knows how to fill; the defaults show what
// remains when a template does not write a field.
class Stall : public Component {
public:
  bool open = true;
  uint64_t stock = 0;
  float rate = 0.5f;
  std::string motto = "fresh";
  Metal metal = Metal::Iron;
  Vec3 place;
  Color tint;
  Curve trend;
  Gradient glow;
  Price price;
  std::vector<Price> prices;
  std::vector<std::string> wares;
  std::vector<int> days;
  std::shared_ptr<TextResource> note;
  MayBeNone<Stall> neighbour;
  MayBeNone<Knob> bell;
  BOOST_DESCRIBE_CLASS(Stall, (Component),
                       (open, stock, rate, motto, metal, place, tint, trend, glow, price, prices, wares, days, note,
                        neighbour, bell),
                       (), ())
};

// Being an ElementLanguage, it receives its child elements itself, while attributes such as
// loudness are still read as described fields.
class Song : public Component, public ElementLanguage {
public:
  void readElement(const Element& element, const TellFault& tell) override {
    auto verses = std::make_shared<std::vector<std::string>>();
    for (Element verse : element.children()) {
      // Telling a fault does not stop the reading: the odd element is reported and still adds its
      // text, so <verse>la</verse><noise/> gives "la" and "".
      if (verse.name() != "verse") tell("a song has verses only");
      verses->emplace_back(verse.text());
    }
    // Handed over once complete, since the list is const from here on.
    m_verses = verses;
  }
  std::shared_ptr<const std::vector<std::string>> m_verses;
  int loudness = 1;
  BOOST_DESCRIBE_CLASS(Song, (Component), (m_verses, loudness), (), ())
};

class Organ : public Component {
public:
  std::shared_ptr<Tune> tune;
  std::vector<std::shared_ptr<Tune>> others;
  BOOST_DESCRIBE_CLASS(Organ, (Component), (tune, others), (), ())
};

// Refers to a template as a whole, which allows two files to name each other.
class Nest : public Component {
public:
  ObjectTemplateRef egg;
  BOOST_DESCRIBE_CLASS(Nest, (Component), (egg), (), ())
};

// Price is registered too, but it is a record and no component, so it can be a field and not an
// element directly below an object.
PLATFORM_CLASS(Nest)
PLATFORM_CLASS(Organ)
PLATFORM_RESOURCE(Tune)
PLATFORM_CLASS(Price)
PLATFORM_CLASS(Page)
PLATFORM_CLASS(Knob)
PLATFORM_CLASS(Stall)
PLATFORM_CLASS(Song)

SceneObject* copyOf(std::string_view path) {
  const auto made = load<ObjectTemplate>(path);
  // Null when the template cannot be loaded; tests use this to tell a template with faults, which
  // is still made, from one that is unreadable.
  return made ? copyObject(*made) : nullptr;
}

// Walks down one child name at a time. An empty path gives the object itself, and a missing name
// or a null start gives null.
SceneObject* at(SceneObject* object, std::string_view path) {
  while (object && !path.empty()) {
    const std::string_view name = path.substr(0, path.find('/'));
    // Removes the name and its slash. The last name has no slash, so the length is capped: for
    // "Roof" that is 4, not 5.
    path.remove_prefix(std::min(path.size(), name.size() + 1));
    SceneObject* next = nullptr;
    // Among children of the same name the first is taken, with no second try if the rest of the
    // path fails below it.
    for (SceneObject* child : object->children())
      if (!next && child->name == name) next = child;
    object = next;
  }
  return object;
}

TEST(Templates, GiveObjectsTheirPlacesAndComponentsTheirFields) {
  TestRun run({.files = {{"note.txt", "two for one"}, {"Stall.xml", R"xml(
    <object name="Stall" on="false" layer="5" tag="Shop" position="1 2 3" angles="0 90 0" scale="2 2 2">
      <Stall enabled="false" open="false" stock="18446744073709551615" rate="1.25" motto=" a  b " metal="Copper"
             place="1 -2 3.5" tint="1 0 0.5" note="note">
        <trend linear="true"><key time="0" value="1"/><key time="2" value="3"/></trend>
        <glow><color time="0" value="1 0 0"/><color time="1" value="0 0 1"/><alpha time="0" value="0.5"/></glow>
        <price metal="Copper" amount="7"/>
        <prices><item amount="2"/><item metal="4"/></prices>
        <wares><item>salt</item><item/></wares>
        <days><item>2</item><item>5</item></days>
      </Stall>
      <object name="Roof"/>
    </object>)xml"}}});
  SceneObject* object = copyOf("Stall");
  ASSERT_TRUE(object);
  EXPECT_THAT(run.errors(), ElementsAre());
  EXPECT_EQ(object->name, "Stall");
  EXPECT_FALSE(object->on());
  EXPECT_EQ(object->layer, 5);
  EXPECT_EQ(object->tag, "Shop");
  EXPECT_EQ(object->position(), Vec3(1, 2, 3));
  EXPECT_EQ(object->scale(), Vec3(2, 2, 2));
  // A turn of 90 degrees about y takes the forward axis z to x; the tolerance allows for rounding
  // in the rotation.
  EXPECT_NEAR((object->rotation() * Vec3{0, 0, 1}).x, 1, 1e-5);
  ASSERT_TRUE(at(object, "Roof"));

  const Stall& stall = *object->find<Stall>();
  EXPECT_FALSE(stall.enabled());
  EXPECT_FALSE(stall.open);
  EXPECT_EQ(stall.stock, 18446744073709551615u);
  EXPECT_EQ(stall.rate, 1.25f);
  // Spaces inside an attribute are part of the text and must not be trimmed.
  EXPECT_EQ(stall.motto, " a  b ");
  EXPECT_EQ(stall.metal, Metal::Copper);
  EXPECT_EQ(stall.place, Vec3(1, -2, 3.5f));
  // The tint was written with three numbers, so its alpha is 1.
  EXPECT_EQ(stall.tint, Color(1, 0, 0.5f, 1));
  // Halfway between the keys (0, 1) and (2, 3) on a linear curve.
  EXPECT_EQ(stall.trend.at(1), 2);
  // Halfway from red to blue; the single alpha key holds at all times.
  EXPECT_EQ(stall.glow.at(0.5f), Color(0.5f, 0, 0.5f, 0.5f));
  EXPECT_EQ(stall.price.amount, 7);
  ASSERT_EQ(stall.prices.size(), 2u);
  // The first item writes only an amount and the second only a metal; what is not written keeps
  // the default of Price.
  EXPECT_EQ(stall.prices[0].metal, Metal::Iron);
  EXPECT_EQ(stall.prices[1].metal, Metal::Copper);
  // An empty <item/> is an empty string and keeps its place in the list.
  EXPECT_THAT(stall.wares, ElementsAre("salt", ""));
  EXPECT_THAT(stall.days, ElementsAre(2, 5));
  ASSERT_TRUE(stall.note);
  EXPECT_EQ(stall.note->text, "two for one");
}

TEST(Templates, BindUnnamedFieldsToTheNearestDescendantOfThatName) {
  TestRun run({.files = {{"Page.xml", R"xml(
    <object name="Page"><Page/>
      <object name="Cell"><Page/>
        <object name="m_kUINode"/><object name="m_kSlots_0"/>
      </object>
      <object name="Deep"><object name="m_kUINode"/></object>
      <object name="m_kUINode"><object name="m_kSlots_1"/></object>
      <object name="m_kSlots_0"/>
    </object>)xml"}}});
  SceneObject* page = copyOf("Page");
  // Depth decides, not the order in the file: Deep and Cell come earlier, but their m_kUINode lies
  // one level further down.
  EXPECT_EQ(page->find<Page>()->m_kUINode, at(page, "m_kUINode"));
  // The number in the name gives the position: m_kSlots_1 stands before m_kSlots_0 in the file and
  // deeper, and still comes second.
  EXPECT_THAT(page->find<Page>()->m_kSlots, ElementsAre(at(page, "m_kSlots_0"), at(page, "m_kUINode/m_kSlots_1")));
  EXPECT_EQ(at(page, "Cell")->find<Page>()->m_kUINode, at(page, "Cell/m_kUINode"));
  // The search goes downwards only, so Cell finds its own slot 0 and no slot 1.
  EXPECT_EQ(at(page, "Cell")->find<Page>()->m_kSlots.size(), 1u);
}

TEST(Templates, FollowWrittenReferencesAlsoInCircles) {
  TestRun run({.files = {{"Market.xml", R"xml(
    <object name="Market">
      <object name="A"><Stall neighbour="/B#second" bell="."/><Knob/></object>
      <object name="B"><Stall id="first"/><Stall id="second" neighbour="/A" bell=""/>
        <object name="Inner"/><object name="Inner"><object name="bell"><Knob/></object></object>
      </object>
      <object name="C"><Stall bell="x/bell"><price sign="Sign/Post"/></Stall>
        <object name="Sign"/><object name="Sign"><object name="Post"/></object>
      </object>
    </object>)xml"}}});
  // In a written reference "/" starts at the root, "." is the object itself, "#" picks a component
  // by its id, and an empty text means none on purpose.
  SceneObject* market = copyOf("Market");
  Stall* first = at(market, "A")->find<Stall>();
  EXPECT_EQ(first->bell, at(market, "A")->find<Knob>());
  ASSERT_TRUE(first->neighbour);
  // Without "#second" the first Stall of B would be meant.
  EXPECT_NE(first->neighbour, at(market, "B")->find<Stall>());
  // A and B refer to each other, so references can only be set once all objects exist.
  EXPECT_EQ(first->neighbour->neighbour, first);
  // The empty text turns off the search by name: an object called bell does lie below B.
  EXPECT_FALSE(first->neighbour->bell);
  // The other Stall of B writes nothing and finds that bell by the name of its field.
  EXPECT_EQ(at(market, "B")->find<Stall>()->bell, at(market, "B")->findBelow<Knob>()[0]);
  // The first Sign has no Post, so the search has to go on to the second one.
  EXPECT_EQ(at(market, "C")->find<Stall>()->price.sign, market->children()[2]->children()[1]->children()[0]);
  EXPECT_THAT(run.errors(), ElementsAre("Market.xml:7: Stall.bell: there is no object \"x/bell\""));
}

TEST(Templates, BindEventsToHandlersOfTheNearestComponentAbove) {
  TestRun run({.files = {{"Panel.xml", R"xml(
    <object name="Panel"><Page m_kUINode=""/>
      <object name="One"><Knob pressed="OnChoose(2)" moved="OnChoose" named="OnName"/></object>
      <object name="Two"><Knob pressed="OnPlain" moved="OnPlain" named="/Side:OnName"/></object>
      <object name="Side"><Page m_kUINode=""/></object>
    </object>)xml"}}});
  const auto made = load<ObjectTemplate>("Panel");
  // Two copies of one template, to show that handlers are bound within each copy and not to the
  // template.
  SceneObject *panel = copyObject(*made), *other = copyObject(*made);
  Knob *one = at(panel, "One")->find<Knob>(), *two = at(panel, "Two")->find<Knob>();
  // OnChoose(2) brings its own argument, while a bare OnChoose takes the one the event fires with.
  one->pressed.fire();
  one->moved->fire(9);
  one->named.fire("salt", true);
  two->pressed.fire();
  // OnPlain takes no arguments, so the 9 is dropped and -1 is recorded.
  two->moved->fire(9);
  // "/Side:OnName" names the object that handles it, so the 5 letters are recorded there and not
  // in the Page above.
  two->named.fire("acid!", true);
  EXPECT_THAT(panel->find<Page>()->chosen, ElementsAre(2, 9, 4, -1, -1));
  EXPECT_THAT(at(panel, "Side")->find<Page>()->chosen, ElementsAre(5));
  EXPECT_TRUE(other->find<Page>()->chosen.empty());
  EXPECT_NE(one->moved, at(other, "One")->find<Knob>()->moved);
  // Firing after the handler's component is gone must neither call it nor log an error.
  destroy(*panel->find<Page>());
  one->pressed.fire();  // nobody is there any more
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST(Templates, PlaceOtherTemplatesWithTheirOwnDifferences) {
  TestRun run({.files = {{"UI/Cell.xml", R"xml(
      <object name="Cell" layer="3">
        <Stall motto="cell" rate="2"><wares><item>a</item><item>b</item></wares></Stall>
        <Knob pressed="OnChoose(1)"/>
        <object name="bell"><Knob/></object>
      </object>)xml"},
                         {"Page.xml", R"xml(
      <object name="Page"><Page m_kUINode="First"/>
        <copy of="UI/Cell" name="First"/>
        <copy of="UI/Cell" name="Second" position="0 5 0">
          <Stall motto="other" bell="/First/bell"><wares><item>c</item></wares></Stall>
          <Knob pressed="OnChoose(2)"/>
          <object name="bell" on="false"/>
          <object name="Extra"/>
        </copy>
      </object>)xml"},
                         {"Loop.xml", R"xml(<object name="Loop"><copy of="Loop"/></object>)xml"}}});
  SceneObject* page = copyOf("Page");
  EXPECT_THAT(run.errors(), ElementsAre());
  SceneObject *first = at(page, "First"), *second = at(page, "Second");
  EXPECT_EQ(page->find<Page>()->m_kUINode, first);
  EXPECT_EQ(first->find<Stall>()->bell, at(first, "bell")->find<Knob>());
  // What the copy does not write comes from UI/Cell, here the layer and further down the rate.
  EXPECT_EQ(second->layer, 3);
  EXPECT_EQ(second->position(), Vec3(0, 5, 0));
  // Stall and Knob inside the copy change the components that are already there; appending them
  // would give four.
  EXPECT_EQ(second->components().size(), 2u);
  EXPECT_EQ(second->find<Stall>()->motto, "other");
  EXPECT_EQ(second->find<Stall>()->rate, 2);
  // A written list replaces the original one instead of extending it.
  EXPECT_THAT(second->find<Stall>()->wares, ElementsAre("c"));
  // In the copy "/" means the root of Page, so the second cell can point into the first; the first
  // cell finds its own bell by name.
  EXPECT_EQ(second->find<Stall>()->bell, at(first, "bell")->find<Knob>());
  EXPECT_FALSE(at(second, "bell")->on());
  EXPECT_TRUE(at(second, "Extra"));
  second->find<Knob>()->pressed.fire();
  first->find<Knob>()->pressed.fire();
  // The second knob fires first. Both handlers are found on Page, outside the template that holds
  // the knobs.
  EXPECT_THAT(page->find<Page>()->chosen, ElementsAre(2, 1));

  // A template that copies itself leaves out that copy and logs it once; the object around it is
  // still made.
  EXPECT_TRUE(copyOf("Loop"));
  EXPECT_EQ(run.logged("holds itself"), 1);
}

TEST(Templates, LetComponentsReadALanguageOfTheirOwn) {
  TestRun run({.files = {{"Song.xml",
                          R"xml(<object name="S"><Song loudness="4"><verse>la</verse><noise/></Song></object>)xml"}}});
  Song* song = copyOf("Song")->find<Song>();
  EXPECT_EQ(song->loudness, 4);
  EXPECT_THAT(*song->m_verses, ElementsAre("la", ""));
  EXPECT_THAT(run.errors(), ElementsAre("Song.xml:1: Song: a song has verses only"));
}

TEST(Templates, TellEachFaultInOneLineAndGoOn) {
  TestRun run({.files = {{"Bad.xml", R"xml(
    <object name="Bad" layer="32" colour="red">
      <Nonsense/>
      <Price/>
      <Stall rate="fast" size="3" metal="Tin" note="missing">
        <days><day/></days>
        <more/>
      </Stall>
      <Stall prices="1"/>
      <copy of="Nowhere"/>
      <object name="Child"/>
      <Page m_kSlots="InNowhere"/>
    </object>)xml"},
                         {"Unbound.xml", R"xml(<object name="Unbound">
      <Stall neighbour="Child"/>
      <Knob pressed="OnNothing" moved="OnName"/>
      <Page m_kSlots="Child 1"/>
      <object name="Child"/>
    </object>)xml"},
                         {"Broken.xml", "<object>\n<a></b></object>"},
                         {"Scene.xml", "<scene/>"}}});
  // Twelve faults, and still the object and its Child are made: a bad value costs its own field, a
  // bad element costs itself.
  SceneObject* bad = copyOf("Bad");
  ASSERT_TRUE(bad);
  EXPECT_TRUE(at(bad, "Child"));
  // The faults come in file order. Those inside child elements carry the line of the child, so
  // days is told at 6 although its Stall starts at 5.
  EXPECT_THAT(
    run.errors(),
    ElementsAre("Bad.xml:2: layer: \"32\" cannot be read", "Bad.xml:2: colour: objects have no such attribute",
                "Bad.xml:3: Nonsense: unknown class", "Bad.xml:4: Price: is no component that can be made",
                "Bad.xml:5: Stall.rate: \"fast\" is not a number", "Bad.xml:5: Stall.size: unknown field",
                "Bad.xml:5: Stall.metal: \"Tin\" is not a name of Metal",
                "Bad.xml:5: Stall.note: there is no TextResource \"missing\"",
                "Bad.xml:6: Stall.days: a list holds <item> elements only", "Bad.xml:7: Stall.more: unknown field",
                "Bad.xml:9: Stall.prices: \"1\" is not a child element with an <item> for each",
                "Bad.xml:10: copy: there is no template \"Nowhere\""))
    << "and nothing of what refers into the missing template";
  run.forgetLog();
  EXPECT_TRUE(copyOf("Unbound"));
  // These names are looked up after reading: Child exists but has no Stall, OnName wants a string
  // and a bool where moved fires an int, and "Child 1" is a list of two names of which only the
  // second is missing.
  EXPECT_THAT(run.errors(), ElementsAre("Unbound.xml:2: Stall.neighbour: \"Child\" has no Stall",
                                        "Unbound.xml:3: Knob.pressed: there is no handler \"OnNothing\"",
                                        "Unbound.xml:3: Knob.moved: the handler \"OnName\" takes other arguments",
                                        "Unbound.xml:4: Page.m_kSlots: there is no object \"1\""));
  run.forgetLog();
  // Broken XML and a wrong first element leave nothing to build from, so there is no template at
  // all.
  EXPECT_FALSE(copyOf("Broken"));
  EXPECT_FALSE(copyOf("Scene"));
  EXPECT_EQ(run.logged("\"Broken.xml\": line 2"), 1);
  EXPECT_EQ(run.logged("\"Scene.xml\": begins with <scene>, not <object>"), 1);
}

TEST(Templates, CannotHoldThemselves) {
  TestRun run({.files = {{"Hen.xml", "<object name='Hen'><Nest egg='Egg'/></object>"},
                         {"Egg.xml", "<object name='Egg'><Nest egg='Hen'/></object>"}}});
  // Loading Hen needs Egg, which needs Hen again. That inner request is refused, so Egg stays
  // without its Hen and both templates are still made.
  EXPECT_TRUE(copyOf("Hen"));
  EXPECT_THAT(run.errors(),
              ElementsAre("\"Hen\" cannot hold itself", "Egg.xml:1: Nest.egg: there is no ObjectTemplate \"Hen\""));
}

TEST(Templates, AreCheckedMoreClosely) {
  TestRun run({.files = {{"Page.xml", "<object name='Page'><Page/>\n<Stall rate='7' size='1'/></object>"},
                         {"Copy.xml", "<copy of='Page'>\n\n<Stall rate='8'/></copy>"},
                         {"Again.xml", "<copy of='Page'/>"}}});
  // By default an unbound m_kUINode is passed over in silence; only the unknown field is told.
  EXPECT_TRUE(copyOf("Page"));
  EXPECT_THAT(run.errors(), ElementsAre("Page.xml:2: Stall.size: unknown field"));
  run.forgetLog();

  // From here on unbound references are told too, and this function may add faults of its own for
  // a field; the reader supplies file and line.
  TreeReader::checkEverything([](const Component& component, const TellFieldFault& tell) {
    if (const auto* stall = dynamic_cast<const Stall*>(&component)) tell("rate", "is " + toText(stall->rate));
  });
  for (const char* file : {"Page", "Copy", "Again"}) EXPECT_TRUE(copyOf(file));
  EXPECT_THAT(run.errors(), ElementsAre("Page.xml:1: Page.m_kUINode: refers to nothing", "Page.xml:2: Stall.rate: is 7",
                                        "Copy.xml:3: Stall.rate: is 8"))
    << "each once, where the value was written last";
}

TEST(Templates, ReadWhatTheirFieldsNameBesideTheFrames) {
  // With background work on real threads the number of frames needed is not fixed, hence the very
  // high limit below.
  TestRun run(
    {.files =
       {{"a.tune", "la"},
        {"b.tune", "lo"},
        {"damaged.tune", ""},
        {"Organ.xml",
         R"xml(<object name="O"><Organ tune="a"><others><item>b</item><item>damaged</item></others></Organ></object>)xml"},
        {"Church.xml", R"xml(<object name="C"><copy of="Organ"/></object>)xml"}},
     .loadFrames = 0,
     .backgroundAtOnce = false});
  // Church names no tune itself: they are reached through its copy of Organ, and the request is
  // done only when they are read as well.
  const auto request = loadAsync<ObjectTemplate>("Church");
  ASSERT_TRUE(run.framesUntil([&] { return request->done(); }, 1000000));
  const Organ& organ = *copyObject(*request->result())->findBelow<Organ>()[0];
  EXPECT_NE(organ.tune->reader, std::this_thread::get_id());
  EXPECT_NE(organ.others[0]->reader, std::this_thread::get_id());
  // The damaged tune leaves an empty entry, so the others keep their positions.
  EXPECT_FALSE(organ.others[1]);
  EXPECT_EQ(run.logged("Cannot read \"damaged.tune\""), 1);
}

TEST(Scenes, ReferToObjectsOfOtherTopLevelTrees) {
  // In a scene "/" starts among the top-level objects. B comes after A in the file, so the
  // reference can be set only when both trees exist.
  TestRun run({.scene = "Fair", .files = {{"Scenes/Fair.xml", R"xml(
    <scene><object name="A"><Stall neighbour="/B/Stand"/></object><object name="B"><object name="Stand"><Stall/></object></object></scene>)xml"}}});
  run.frames(1);
  EXPECT_EQ(run.find<Stall>("A")->neighbour, run.find<Stall>("B/Stand"));
  EXPECT_THAT(run.errors(), ElementsAre());
}

}  // namespace
