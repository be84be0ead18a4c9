/*
 * Checks the bridge between described C++ types and Lua scripts. Macros register the sample types
 * and functions by name; each fixture test then gets a new TestRun, a new Scripts and a Forge
 * component that scripts see as the global forge. Script text acts on the forge, and the tests
 * compare its C++ fields, the returned values and the logged errors. A failing script leaves a log
 * line and an empty result instead of a C++ exception, so the log has to be checked as well as the
 * values.
 */
#include "harness/test_run.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/scripts/scripts.h"
#include "platform/ground/system/background.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <stdexcept>

using namespace platform;
using testing::ElementsAre;
using testing::HasSubstr;

struct Smith {  // only for its name
  // The values differ from the positions 0 and 1, so a conversion by position instead of by value
  // would be noticed.
  enum class Mood { SM_CALM = 2, SM_ANGRY = 7 };
  BOOST_DESCRIBE_NESTED_ENUM(Mood, SM_CALM, SM_ANGRY)
};

namespace forge {

struct Alloy {
  int copper = 0;
  int tin = 0;
  std::string name;
};
// Scripts construct a record with its fields in this order: Alloy(1, 2, 'x') has the name x.
BOOST_DESCRIBE_STRUCT(Alloy, (), (copper, tin, name))

struct IntList {
  std::vector<int> values;
  void Add(int v) { values.push_back(v); }
  int Count() { return static_cast<int>(values.size()); }
};
// Stands in for std::vector<int>& in script calls: Fill(list) changes the list the script holds,
// which a plain Lua table cannot offer.
BOOST_DESCRIBE_STRUCT(IntList, (), (values, Add, Count))

class Order {
public:
  // Also counts derived orders, since the base destructor runs for them too. The counter is
  // static, so a test has to zero it first.
  virtual ~Order() { ++ended; }
  virtual int Price() const { return 1; }
  std::string what;
  static inline int ended = 0;
  BOOST_DESCRIBE_CLASS(Order, (), (what, Price), (), ())
};
class SwordOrder : public Order {
public:
  int Price() const override { return 9; }
  int length = 3;
  // A view owns no text, so a script that assigns a string here is expected to get an error.
  std::string_view metal = "steel";
  BOOST_DESCRIBE_CLASS(SwordOrder, (Order), (length, metal), (), ())
};

class Forge : public Component {
public:
  int64_t coal = 0;
  uint64_t id = 0;
  float heat = 0;
  Alloy alloy;
  Vec3 place;
  MayBeNone<SceneObject> hammer;
  std::vector<std::string> signs;
  std::vector<std::shared_ptr<Order>> orders;
  Smith::Mood mood = Smith::Mood::SM_CALM;

  void AddOrder(std::shared_ptr<Order> order) { orders.push_back(std::move(order)); }
  // An index past the end gives null, which scripts see as nil. The orders stay owned by the list.
  const Order* FindOrder(int i) const { return i < static_cast<int>(orders.size()) ? orders[i].get() : nullptr; }
  int Sum(const std::vector<int>& numbers) const {
    int sum = 0;
    for (int n : numbers) sum += n;
    return sum;
  }
  // The parameter is not const, so callers expect to see the change; Sum takes its numbers as
  // const and therefore accepts a plain table.
  void Fill(std::vector<int>& numbers) const { numbers = {4, 5}; }
  std::vector<Alloy> Alloys() const { return {{1, 2, "bronze"}, {3, 4, "brass"}}; }
  Vec3 Above(Vec3 point, float height) const { return {point.x, point.y + height, point.z}; }
  void SetMood(Smith::Mood next) { mood = next; }
  void Break() const { throw std::runtime_error("the anvil broke"); }
  void Later(std::function<int(int, std::string)> call) { m_call = std::move(call); }
  // Gives -1 only while no function was ever handed over. A script function that fails, or whose
  // environment is closed, yields 0 instead.
  int Now() const { return m_call ? m_call(3, "x") : -1; }
  static int Count(int a, int b) { return a + b; }
  BOOST_DESCRIBE_CLASS(Forge, (Component),
                       (coal, id, heat, alloy, place, hammer, signs, AddOrder, FindOrder, Sum, Fill, Alloys, Above,
                        SetMood, Break, Later, Now, Count),
                       (), ())
private:
  // Left out of the description, so scripts reach it through Later and Now only.
  std::function<int(int, std::string)> m_call;
};

}  // namespace forge
using namespace forge;

namespace LC_Tools {
int Twice(int n) { return 2 * n; }
std::string Greet(std::string_view who) { return "hello " + std::string(who); }
// Must point to a live Scripts before a script calls Close, which shuts the environment that is
// running it.
Scripts* open = nullptr;
void Close() { open->close(); }
}  // namespace LC_Tools

namespace {

PLATFORM_CLASS(Alloy)
PLATFORM_CLASS(IntList)
PLATFORM_CLASS(Order)
PLATFORM_CLASS(SwordOrder)
PLATFORM_CLASS(Forge)
PLATFORM_ENUM(Smith::Mood)
PLATFORM_FUNCTIONS(LC_Tools, Twice, Greet, Close)

class ScriptTest : public testing::Test {
protected:
  // Members are built in this order and destroyed in reverse: the scripts end before the run, and
  // a Forge may still hold a script function at that moment.
  TestRun run;
  Scripts scripts;
  Forge& forge = makeObject("Forge").add<Forge>();
  void SetUp() override { scripts.globals().set("forge", &forge); }
  // Takes the first result even if the chunk failed and gave none, so [0] has to work on an empty
  // result and read as none.
  ScriptValue eval(const std::string& expression) { return scripts.run("return " + expression, "test")[0]; }
  std::string text(const std::string& expression) { return eval("tostring(" + expression + ")").as<std::string>("?"); }
};

TEST_F(ScriptTest, ValuesKeepTheirBitsAndAreCutWhereWholeOnesAreWanted) {
  // 9007199254740993 is 2^53 + 1, which a double cannot hold; it arrives exactly only if whole
  // numbers stay 64-bit integers. The -1 keeps its bits and becomes the largest uint64_t.
  scripts.run("forge.coal = -9007199254740993; forge.id = -1; forge.heat = 0.5; forge.signs = {'a', 'b'}", "test");
  EXPECT_EQ(forge.coal, -9007199254740993);
  EXPECT_EQ(forge.id, 18446744073709551615u);
  EXPECT_EQ(forge.heat, 0.5f);
  EXPECT_THAT(forge.signs, ElementsAre("a", "b"));
  EXPECT_EQ(eval("forge.id").as<uint64_t>(), 18446744073709551615u);
  EXPECT_EQ(text("#forge.signs .. forge.signs[2]"), "2b");
  scripts.run("forge.coal = 2.9; forge:SetMood(Smith.Mood.SM_ANGRY)", "test");
  EXPECT_EQ(forge.coal, 2);
  EXPECT_EQ(forge.mood, Smith::Mood::SM_ANGRY);
  // Each number is cut before adding: 1 + 2 + 3 = 6, not 6.9 cut afterwards, which would look the
  // same; forge.coal above shows the cut by itself.
  EXPECT_EQ(eval("forge:Sum({1, 2.9, 3})").as<int>(), 6);
  // Numbers too large for the wanted type stop at its limit.
  EXPECT_EQ(eval("1e300").as<int>(), 2147483647);
  // Only a real boolean counts as a flag, although Lua itself treats 1 as true.
  EXPECT_FALSE(eval("1").flag());
  EXPECT_TRUE(eval("forge.hammer == nil").flag());
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST_F(ScriptTest, RecordsAreSeenInTheirObjectAndCopiedElsewhere) {
  // forge.alloy refers to the record inside the forge, so writes reach it. A Vec3 is copied: (1,
  // 2, 3) + (0, 0, 2) raised by 0.5 gives (1, 2.5, 5), and copy.x = 100 does not touch it.
  scripts.run(R"(
    forge.alloy.copper = 5
    forge.alloy.name = "bell"
    local found = forge:Alloys()
    found[1].tin = 8
    forge.place = forge:Above(Vec3(1, 2, 3) + Vec3(0, 0, 1) * 2, 0.5)
    local copy = forge.place
    copy.x = 100)",
              "test");
  EXPECT_EQ(forge.alloy.copper, 5);
  EXPECT_EQ(forge.alloy.name, "bell");
  EXPECT_EQ(forge.place, Vec3(1, 2.5f, 5));
  EXPECT_EQ(text("forge:Alloys()[2].name .. Alloy(1, 2, 'x').name"), "brassx");
  EXPECT_TRUE(eval("Vec3(1, 2, 3) == Vec3(1, 2, 3)").flag());
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST_F(ScriptTest, StaticFunctionsNestedEnumsAndNamespacesStandUnderTheirNames) {
  // 5 + 8 + 2 = 15.
  EXPECT_EQ(eval("Forge.Count(2, 3) + LC_Tools.Twice(4) + Smith.Mood.SM_CALM").as<int>(), 15);
  EXPECT_EQ(text("LC_Tools.Greet('you')"), "hello you");
  scripts.run("list = IntList(); list:Add(1); forge:Fill(list)", "test");
  // Fill replaced the added 1 by {4, 5}: 2 * 10 + 9 = 29.
  EXPECT_EQ(eval("list:Count() * 10 + forge:Sum(list)").as<int>(), 29);
  EXPECT_THAT(run.errors(), ElementsAre());
  // A plain table is refused here, because the filled numbers would be lost. The argument count
  // leaves out the object before the colon.
  scripts.run("forge:Fill({})", "test");
  EXPECT_EQ(run.logged("argument 1 must be"), 1);
}

TEST_F(ScriptTest, ObjectsMadeByScriptsAreOwnedByBothSides) {
  Order::ended = 0;
  // The blocks end the life of the locals. The first order lives on through the C++ list, the
  // second has no owner left and is collected.
  scripts.run(R"(
    do local order = SwordOrder(); order.what = "sabre"; forge:AddOrder(order) end
    do local lost = SwordOrder() end
    collectgarbage() collectgarbage())",
              "test");
  EXPECT_EQ(Order::ended, 1);
  ASSERT_EQ(forge.orders.size(), 1u);
  EXPECT_EQ(forge.orders[0]->what, "sabre");
  // FindOrder returns an Order pointer, yet the script sees the real class: the overridden Price 9
  // plus the length 3 of SwordOrder.
  EXPECT_EQ(eval("forge:FindOrder(0):Price() + forge:FindOrder(0).length").as<int>(), 12);
  EXPECT_TRUE(eval("forge:FindOrder(1) == nil").flag());
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST_F(ScriptTest, DestroyedObjectsAreScriptErrors) {
  // The hammer is a child of the forge's object, so destroying that object ends both.
  SceneObject& hammer = makeObject("Hammer", &forge.object());
  forge.hammer = &hammer;
  // The globals keep handles beyond the objects' lives; alloy refers into the forge and ends with
  // it.
  scripts.run("hammer = forge.hammer; alloy = forge.alloy", "test");
  EXPECT_EQ(text("hammer.name"), "Hammer");
  EXPECT_TRUE(eval("hammer:parent() == forge:object() and not IsNull(hammer)").flag());
  destroy(forge.object());
  EXPECT_TRUE(eval("IsNull(hammer) and IsNull(forge) and IsNull(nil) and not IsNull(1)").flag());
  EXPECT_THAT(run.errors(), ElementsAre());
  // An error ends its chunk, so each access needs one of its own.
  eval("hammer.name");
  eval("forge:Now()");
  eval("alloy.copper");
  EXPECT_THAT(run.errors(), ElementsAre("test:1: this SceneObject is destroyed", "test:1: this Forge is destroyed",
                                        "test:1: this Alloy is destroyed"));
}

TEST_F(ScriptTest, ErrorsAreLoggedOnceWithTheirPlaceAndTrace) {
  const ScriptTable table = scripts
                              .run(R"(
    local t = {}
    function t.Update(self) self.count = (self.count or 0) + 1; forge:Break() end
    return t)",
                                   "Bad.lua")[0]
                              .table();
  const ScriptFunction update = table.get("Update").function();
  EXPECT_FALSE(update.call(table)[0].flag());
  EXPECT_EQ(update.call(table).size(), 0u);
  EXPECT_EQ(table.get("count").as<int>(), 2);
  ASSERT_THAT(run.errors(), ElementsAre("Bad.lua:3: the anvil broke", "Bad.lua:3: the anvil broke"));
  EXPECT_THAT(run.log()[0].trace, HasSubstr("Bad.lua:3: in"));
  run.forgetLog();
  // Each line must give exactly one error, whether from a wrong type, a wrong number of arguments,
  // an unknown field, bad syntax or a library function that scripts do not have. '\27Lua' is how
  // precompiled chunks begin; only source text is loaded.
  for (const char* line :
       {"forge.coal = 'much'", "SwordOrder().metal = 'tin'", "SwordOrder('sabre', 2, 'tin')", "forge.colour = 1",
        "forge:Sum(3)", "Forge()", "forge:Above()", "forge:object():switchTo()", "x = = 1", "dofile('/etc/passwd')",
        "io.open('x')", "load('\\27Lua')()", "getmetatable(SceneObject).__index(1, 'switchTo')"}) {
    run.forgetLog();
    scripts.run(line, "test");
    EXPECT_EQ(run.errors().size(), 1u) << line;
  }
}

TEST_F(ScriptTest, NoneIsNoKey) {
  // A null pointer becomes nil, which Lua does not allow as a key; the error is logged, not
  // thrown.
  const Forge* none = nullptr;
  scripts.globals().set(none, 1);
  EXPECT_THAT(run.errors(), ElementsAre(HasSubstr("index is nil")));
}

TEST_F(ScriptTest, TablesFallBackAndFunctionsAreCalledBack) {
  // size() counts the list part only, and its positions start at 1 as in Lua.
  const ScriptTable table = scripts.run("return {inner = {}, 10, 20}", "test")[0].table();
  EXPECT_EQ(table.size(), 2);
  EXPECT_EQ(table.get(2).as<int>(), 20);
  table.get("inner").table().set("value", "deep");
  // The fallback is looked up at each read: shared is set after this and is still found.
  table.setFallback(scripts.globals());
  scripts.globals().set("shared", 4);
  EXPECT_EQ(table.get("shared").as<int>(), 4);
  const ScriptTable environment = scripts.makeTable();
  environment.set("n", 5);
  // With an environment of its own the chunk reads and writes globals there, so m never reaches
  // the shared ones.
  EXPECT_EQ(scripts.run("m = n return m", "test", environment)[0].as<int>(), 5);
  EXPECT_EQ(environment.get("m").as<int>(), 5);
  EXPECT_TRUE(scripts.globals().get("m").isNone());

  // The local base stays alive in the closure: 10 + 3 + 1 for the length of "x" = 14.
  scripts.run("local base = 10 forge:Later(function(n, text) return base + n + #text end)", "test");
  EXPECT_EQ(forge.Now(), 14);
  EXPECT_EQ(
    eval("coroutine.wrap(function() forge:Later(function() coroutine.yield() return 1 end) return forge:Now() end)()")
      .as<int>(),
    0);
  EXPECT_EQ(run.errors().size(), 1u);  // a yield cannot cross the game
}

TEST_F(ScriptTest, ModulesComeFromTheLoaderAlone) {
  int loads = 0;
  // Counts how often it is asked: a loaded module comes from the cache, and '../x' is refused
  // before the loader sees it. An absent module does reach it.
  scripts.setLoader([&](std::string_view name) -> std::optional<std::string> {
    ++loads;
    if (name != "door.lua") return std::nullopt;
    return "return {width = 3}";
  });
  EXPECT_EQ(eval("require('door.lua').width + require('door.lua').width").as<int>(), 6);
  EXPECT_EQ(loads, 1);
  eval("require('../x')");
  EXPECT_EQ(loads, 1);
  eval("require('window.lua')");
  EXPECT_EQ(loads, 2);
  EXPECT_EQ(run.errors().size(), 2u);
}

TEST_F(ScriptTest, HandlesReadNoneOnceTheEnvironmentIsClosed) {
  const ScriptTable table = scripts.run("local t = {f = function() return 1 end} return t", "test")[0].table();
  const ScriptFunction function = table.get("f").function();
  // Even a plain number belongs to the environment; after closing, as<int>(7) gives the default 7.
  const ScriptValue number = eval("5");
  scripts.run("forge:Later(function() return 1 end)", "test");
  EXPECT_TRUE(table);
  LC_Tools::open = &scripts;
  scripts.run("LC_Tools.Close() after = 1", "test");  // the running script still ends
  EXPECT_FALSE(table);
  EXPECT_FALSE(function);
  EXPECT_EQ(function.call(table).size(), 0u);
  EXPECT_TRUE(table.get("f").isNone());
  table.set("g", 1);
  // The forge still holds its function, so Now calls it and gets the 0 of an empty result, not -1.
  EXPECT_EQ(forge.Now(), 0);
  EXPECT_EQ(number.as<int>(7), 7);
  EXPECT_THAT(run.errors(), ElementsAre());
}

TEST_F(ScriptTest, WhatScriptsLetGoOfIsCollectedSteadily) {
  // Makes 400000 short-lived copies without asking for a collection; memory must stay bounded by
  // the collector's own steps.
  for (int i = 0; i < 20; ++i) scripts.run("for i = 1, 20000 do local place = forge.place end", "test");
  EXPECT_LT(eval("collectgarbage('count')").as<float>(), 2000);  // KB
}

TEST(Scripts, AreBuiltOnABackgroundThread) {
  // Background work gets a real thread here, so the environment is built on one thread and used on
  // another once wait has returned. Declared after run, scripts is destroyed before it.
  TestRun run({.backgroundAtOnce = false});
  std::unique_ptr<Scripts> scripts;
  const auto work = inBackground([&] { scripts = std::make_unique<Scripts>(); });
  work->wait();
  EXPECT_EQ(scripts->run("return LC_Tools.Twice(2)", "test")[0].as<int>(), 4);
}

}  // namespace
