/*
 * Takes objects from pools, gives them back and loads them in the background, checking which
 * instance comes out and what is logged. A pool is found by kind and name, and objects carry that
 * name before a bar, so Dealloc can tell where they belong. Parked objects are switched off and
 * hang under the pool node until they are taken again. AsyncLoads adds the loader on top, whose
 * queue moves only when a test serves it.
 */
#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/pools/async_load_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "harness/test_run.h"
#include "maps/world/world_manager.h"

#include <gmock/gmock.h>

namespace {

using platform::SceneObject;
using testing::ElementsAre;

// The members are made in the order of their declaration, before the constructor body: first the
// run with its files, then the node and the pools.
class Pools : public testing::Test {
protected:
  // The lists are filled before Init, which builds the pools from them. They hold faults on
  // purpose: "Drop" is listed twice, and "Logic/Other" and "Logic/Lost" have no file. The first
  // "Drop" is the one that counts.
  Pools() {
    GS_Debug::EnableLog(true);
    SceneObject& world = platform::makeObject("LC_WorldManager");
    world.add<LC_WorldManager>().m_kPoolNode = node;
    pools.m_kLogicPrefabPoolConfigList = {{"Drop", "Logic/Drop"}, {"Drop", "Logic/Other"}, {"Lost", "Logic/Lost"}};
    pools.m_kModelPrefabPoolConfigList = {{"Wolf", "Logic/Drop"}};
    pools.m_kXmlPrefabPoolConfigList = {{"Text", "Text"}};
    pools.Init();
  }
  SceneObject* take() { return pools.Alloc(PT_LOGIC, "Drop"); }

  TestRun run{{.files = {{"Logic/Drop.xml", "<object name=\"Whatever\"/>"}, {"Text.xml", "<text/>"}}}};
  SceneObject& node = platform::makeObject("PoolNode");
  UT_PrefabPoolManager& pools = platform::makeObject("UT_PrefabPoolManager").add<UT_PrefabPoolManager>();
};

// The pool is a queue: b is returned first and so leaves first. The name is that of the pool, not
// the "Whatever" of the file.
TEST_F(Pools, HandOutWhatCameBackFirst) {
  SceneObject *a = take(), *b = take();
  EXPECT_NE(a, b);
  EXPECT_EQ(a->name, "Drop|");
  // What a user writes after the bar doesn't hinder the return, and it is wiped when the object is
  // parked.
  b->name = "Drop|7";
  pools.Dealloc(PT_LOGIC, b);
  pools.Dealloc(PT_LOGIC, a);
  EXPECT_EQ(b->name, "Drop|");
  EXPECT_FALSE(b->on());
  EXPECT_EQ(b->parent(), &node);
  EXPECT_EQ(take(), b);
  EXPECT_TRUE(b->on());
  EXPECT_EQ(b->parent(), nullptr);
  EXPECT_EQ(take(), a);
  EXPECT_THAT(run.errors(), ElementsAre());
}

// Three of these cases give no error: an unlisted name, an object whose name has no bar, and null.
// A listed name without a resource, a kind without such a pool and a kind out of range are each
// logged.
TEST_F(Pools, TellWhatTheyCannotGiveOrTake) {
  EXPECT_EQ(pools.Alloc(PT_LOGIC, "Unlisted"), nullptr);
  EXPECT_EQ(pools.Alloc(PT_LOGIC, "Lost"), nullptr);
  pools.Dealloc(PT_UNIT, take());
  pools.Dealloc(PT_LOGIC, &platform::makeObject("Plain"));
  pools.Dealloc(PT_LOGIC, nullptr);
  pools.Alloc(PT_MAX_COUNT, "Drop");
  EXPECT_THAT(run.errors(),
              ElementsAre("Can't Alloc : Lost", "Can't Find Pool  : Drop", "Can't Find Pool Map : PT_MAX_COUNT"));
}

TEST_F(Pools, AreCheckedForNamesAndResources) {
  // Added after Init and still found, so the check reads the lists themselves. The bar is
  // forbidden because it ends the pool name in an object's name.
  pools.m_kXmlPrefabPoolConfigList.push_back({"Te|xt", "Text"});
  std::vector<std::string> faults;
  pools.checkContent([&](const std::string& what) { faults.push_back(what); });
  EXPECT_THAT(faults,
              ElementsAre("two resources of one kind are named \"Drop\"", "there is no resource \"Logic/Other\"",
                          "there is no resource \"Logic/Lost\"", "\"Te|xt\" cannot name a resource"));
}

// The second return is refused with an error. Were it queued again, two users would hold the same
// object.
TEST_F(Pools, GiveAnObjectReturnedTwiceToOneUserOnly) {
  SceneObject* object = take();
  pools.Dealloc(PT_LOGIC, object);
  pools.Dealloc(PT_LOGIC, object);
  EXPECT_EQ(run.errors().size(), 1u);
  EXPECT_EQ(take(), object);
  EXPECT_NE(take(), object);
}

// The dead object is at the head of the queue. It is logged and skipped, and the same call goes on
// to b.
TEST_F(Pools, PassOverWhatWasDestroyedWhileParked) {
  SceneObject *a = take(), *b = take();
  pools.Dealloc(PT_LOGIC, a);
  pools.Dealloc(PT_LOGIC, b);
  platform::destroy(*a);
  EXPECT_EQ(take(), b);
  EXPECT_THAT(run.errors(), ElementsAre("NULL Instance"));
}

// The name up to the bar is enough to choose the pool; where the object was made doesn't matter.
TEST_F(Pools, TakeInObjectsThatTheyNeverHandedOut) {
  SceneObject& foreign = platform::makeObject("Drop|made elsewhere");
  pools.Dealloc(PT_LOGIC, &foreign);
  EXPECT_EQ(take(), &foreign);
}

// Shared resources are not handed out singly: both calls give the same file.
TEST_F(Pools, ShareXmlFiles) {
  const auto text = pools.AllocShared<platform::XmlFile>(PT_XML, "Text");
  ASSERT_NE(text, nullptr);
  EXPECT_EQ(text->root.name(), "text");
  EXPECT_EQ(pools.AllocShared<platform::XmlFile>(PT_XML, "Text"), text);
}

TEST_F(Pools, DestroyTheFreeOnesOnRequest) {
  // These references turn false when their object is destroyed, so they can be tested after the
  // release, which raw pointers could not.
  const platform::Ref<SceneObject> used = take(), free = take();
  pools.Dealloc(PT_LOGIC, free);
  pools.ReleaseMemory(PT_LOGIC, true);
  EXPECT_TRUE(used);
  EXPECT_FALSE(free);
}

class AsyncLoads : public Pools {
protected:
  // The device must be classed before the loader is initialised, since its class decides how many
  // tasks run together.
  AsyncLoads() {
    run.device.known.memoryMB = 1000;  // a slow device: three tasks at a time
    UT_DeviceInformation::Instance()->Init(false);
    loads.Init();
  }
  // Returns the id of the task. The callback notes the service in which it came and keeps the
  // object.
  int ask(SceneObject* parent = nullptr) {
    return pools.AsyncLoad(PT_MODEL, "Wolf", parent, [this](SceneObject* object) {
      services.push_back(service);
      last = object;
    });
  }
  // The count goes up before the update, so callbacks of the first service are noted as 1.
  void serve(int count) {
    while (count-- > 0) {
      run.frames(1);
      ++service;
      loads.OnUpdate();
    }
  }
  UT_AsyncLoadManager& loads = *UT_AsyncLoadManager::Instance();
  std::vector<int> services;  // in which each callback came
  int service = 0;
  SceneObject* last = nullptr;
};

// Ids count from 1, and an empty name gets 0 and no task. The first three tasks finish in service
// 2, and the two that waited finish in service 4.
TEST_F(AsyncLoads, WorkOnTheHeadOfTheQueue) {
  for (int id = 1; id <= 5; ++id) EXPECT_EQ(ask(), id);
  EXPECT_EQ(pools.AsyncLoad(PT_MODEL, "", nullptr, {}), 0);
  serve(6);
  EXPECT_THAT(services, ElementsAre(2, 2, 2, 4, 4));
  EXPECT_EQ(last->name, "Wolf|");
  EXPECT_EQ(last->parent(), nullptr);
}

TEST_F(AsyncLoads, AreNotLostByBeingPolledBeforeTheirTurn) {
  // The task is still waiting when it is polled here, and it must load as usual afterwards.
  loads.FindAsyncLoadTask(ask())->UpdateTask();
  serve(3);
  EXPECT_NE(last, nullptr);
}

// A parked object arrives in the first service, where a load needs two. It is switched on and
// placed under the parent.
TEST_F(AsyncLoads, TakeAFreeInstanceAtOnce) {
  SceneObject* parked = pools.Alloc(PT_MODEL, "Wolf");
  pools.Dealloc(PT_MODEL, parked);
  SceneObject& parent = platform::makeObject("Parent");
  ask(&parent);
  serve(1);
  EXPECT_EQ(last, parked);
  EXPECT_TRUE(parked->on());
  EXPECT_EQ(parked->parent(), &parent);
}

// Task 1 is already loading and task 4 is waiting when they are withdrawn, and 99 is no task at
// all. Only tasks 2 and 3 call back.
TEST_F(AsyncLoads, CallNobodyWhoWithdrew) {
  const int loading = ask();
  for (int i = 0; i < 3; ++i) ask();
  serve(1);
  pools.UnLoadAsync(loading);
  pools.UnLoadAsync(4);  // still waits
  pools.UnLoadAsync(99);
  serve(5);
  EXPECT_EQ(services.size(), 2u);
  EXPECT_EQ(loads.FindAsyncLoadTask(loading), nullptr);
}

// The parent dies between the two services. The object is still delivered, without a parent.
TEST_F(AsyncLoads, StandTheEndOfTheirParent) {
  SceneObject& parent = platform::makeObject("Parent");
  ask(&parent);
  serve(1);
  platform::destroy(parent);
  serve(1);
  ASSERT_NE(last, nullptr);
  EXPECT_EQ(last->parent(), nullptr);
}

TEST_F(AsyncLoads, LogAnUnlistedNameWithoutACall) {
  pools.AsyncLoad(PT_MODEL, "Bear", nullptr, [&](SceneObject*) { services.push_back(0); });
  serve(3);
  EXPECT_THAT(services, ElementsAre());
  EXPECT_THAT(run.errors(), ElementsAre("Can not found prefab pool,Type:PT_MODEL|ResName:Bear"));
}

TEST(PoolFolders, ListTheirFilesButNotThoseOfSubFoldersAndNoNameTwice) {
  const std::string kThing = "<object name='Thing'/>";
  TestRun run({.files = {{"Units/Ant.xml", kThing}, {"Units/Common/Leg.xml", kThing}, {"Bosses/Ant.xml", kThing}}});
  auto& kPools = platform::makeObject("UT_PrefabPoolManager").add<UT_PrefabPoolManager>();
  // An entry with only a folder stands for the files directly in it. Both folders hold an Ant: the
  // first one is used, and checkContent reports the second.
  kPools.m_kUnitPrefabPoolConfigList = {{"", "", "Units"}, {"", "", "Bosses"}};
  kPools.Init();
  EXPECT_EQ(kPools.GetPrefabResPath(PT_UNIT, "Ant"), "Units/Ant");
  EXPECT_FALSE(kPools.FindPool(PT_UNIT, "Leg") || kPools.FindPool(PT_UNIT, "Common"));
  std::vector<std::string> kFaults;
  kPools.checkContent([&](const std::string& kWhat) { kFaults.push_back(kWhat); });
  EXPECT_EQ(kFaults, std::vector<std::string>{"two resources of one kind are named \"Ant\""});
}

}  // namespace
