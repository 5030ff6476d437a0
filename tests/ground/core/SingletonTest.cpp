/*
 * Checks three kinds of single instances: a manager on its own scene object, a manager placed on
 * its parent's object, and a plain object without a scene. They differ in how they are created,
 * how they treat duplicates, and whether they return after being destroyed. The fixture starts an
 * engine for each test, because a destroyed manager stays absent for the rest of a run.
 */
#include "ground/core/Singleton.h"

#include "engine/Engine.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

struct Parent : SingletonGameObject<Parent> {
    int released = 0;
    static inline int releases = 0;
    void OnDestroyCall() override { releases++; }
};
struct Table : SingletonMonoBehaviour<Table, Parent> {};
struct Plain : Singleton<Plain> {
    // Atomic because the constructor may run on either of the two threads.
    static inline std::atomic<int> made = 0;
    Plain() { made++; }
};

class SingletonTest : public testing::Test {
    Engine engine;
};

TEST_F(SingletonTest, ManagerIsCreatedOnceAndKeptAcrossScenes) {
    auto manager = Parent::Instance();
    EXPECT_EQ(manager->Object().name, "(anonymous namespace)::Parent");
    Scene::Clear();
    EXPECT_EQ(Parent::Instance(), manager);
    EXPECT_EQ(Scene::FindAll<Parent>().size(), 1u);
}

TEST_F(SingletonTest, ManagerInTheSceneIsUsedAndADuplicateIsKept) {
    auto found = SceneObject::Create("a")->Add<Parent>();
    auto second = SceneObject::Create("b")->Add<Parent>();
    EXPECT_EQ(Parent::Instance(), found);
    DestroyNow(second);
    EXPECT_EQ(Parent::Instance(), found);
}

TEST_F(SingletonTest, DestroyedManagerIsntCreatedAgainInTheSameRun) {
    // The counter is static and keeps its value from earlier tests.
    Parent::releases = 0;
    DestroyNow(&Parent::Instance()->Object());
    EXPECT_EQ(Parent::releases, 1);
    EXPECT_FALSE(Parent::Instance());
    // Asking for the destroyed manager must not leave a new object behind either.
    EXPECT_TRUE(Scene::All(true).empty());
}

TEST_F(SingletonTest, TableManagerIsOnItsParentAndADuplicateRemovesOnlyItself) {
    auto parent = Parent::Instance();
    auto table = Table::Instance();
    EXPECT_EQ(&table->Object(), &parent->Object());
    auto duplicate = parent->Object().Add<Table>();
    // The duplicate is removed at the end of the frame. Only the component goes, since the object
    // also carries the parent and the first table.
    Scene::EndFrame();
    EXPECT_FALSE(duplicate);
    EXPECT_EQ(Table::Instance(), table);
}

TEST_F(SingletonTest, TableManagerWithoutAParentHasAnErrorName) {
    EXPECT_EQ(Table::Instance()->Object().name, "Error_(anonymous namespace)::Table");
}

TEST_F(SingletonTest, PlainObjectIsCreatedOnceAndAgainAfterDestroy) {
    Plain::made = 0;
    std::thread other([] { Plain::Instance(); });
    EXPECT_EQ(&Plain::Instance(), &Plain::Instance());
    // Waits for the other thread, so that both requests are finished before the objects are
    // counted.
    other.join();
    EXPECT_EQ(Plain::made, 1);
    Plain::Destroy();
    Plain::Instance();
    EXPECT_EQ(Plain::made, 2);
}

} // namespace
