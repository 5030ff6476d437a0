/*
 * Checks small scene components: following an object, testing areas for overlap, overriding render
 * queues and reporting destruction. Components act during engine frames, so the tests change the
 * scene, call Frame and then read the result. The fixture holds the clock and builds renderers
 * with separate materials, which keeps a queue set on one from showing on another.
 */
#include "ground/ui/scenes/SceneComponents.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/draw/MeshRenderer.h"

#include <gtest/gtest.h>

namespace {

class SceneComponentsTest : public testing::Test {
protected:
    SceneComponentsTest() { Clock::Hold(); }
    void Frame() {
        Clock::Advance(0.02);
        engine.Frame();
    }
    Ref<MeshRenderer> Renderer(int queue, Ref<SceneObject> parent = nullptr) {
        auto renderer = SceneObject::Create("renderer", parent)->Add<MeshRenderer>();
        renderer->SetSharedMaterial(std::make_shared<Material>(nullptr));
        renderer->OwnMaterial()->SetRenderQueue(queue);
        return renderer;
    }
    Engine engine;
};

TEST_F(SceneComponentsTest, FollowsUntilItsTargetIsDestroyed) {
    auto target = SceneObject::Create("target");
    auto follower = SceneObject::Create("follower")->Add<FollowObject>();
    follower->Init(target, {1, 2, 3});
    target->SetPosition({10, 0, 0});
    Frame();
    // The target's position plus the offset: 10 + 1, 0 + 2, 0 + 3. After the target is destroyed
    // the follower stays there.
    EXPECT_EQ(follower->Object().Position(), (Vector3{11, 2, 3}));
    DestroyNow(target);
    Frame();
    EXPECT_EQ(follower->Object().Position(), (Vector3{11, 2, 3}));
}

TEST_F(SceneComponentsTest, AreasWithNegativeSizesOverlapCorrectly) {
    auto area = SceneObject::Create("area")->Add<RectArea>();
    // A negative size extends backwards, so this area covers 6 to 10 on both axes. The second area
    // below covers 9 to 12 and overlaps it; the last one covers 3 to 6 in y and only touches.
    area->area = {10, 10, -4, -4};
    EXPECT_TRUE(area->OverlapsThis({5, 5, 2, 2}));
    EXPECT_TRUE(area->OverlapsThis({12, 12, -3, -3}));
    EXPECT_FALSE(area->OverlapsThis({10, 6, 5, 5})); // the two areas only touch
    EXPECT_FALSE(area->OverlapsThis({0, 6, 20, -3}));
}

TEST_F(SceneComponentsTest, RenderQueuesRepeatAcrossMaterialsAndAreRestored) {
    auto top = Renderer(100);
    auto second = Renderer(200, &top->Object()), third = Renderer(300, &second->Object());
    second->Object().SetActive(false);
    auto queues = top->Object().Add<SetRenderQueue>();
    queues->m_queues = {7, 8};
    queues->setRenderQueue = queues->setForChildren = true;
    // Runs a frame first, because the components apply their queues there.
    const auto now = [&] {
        Frame();
        return std::vector{top->OwnMaterial()->RenderQueue(), second->OwnMaterial()->RenderQueue(),
                           third->OwnMaterial()->RenderQueue()};
    };
    // The child takes the second queue although it is inactive; the grandchild keeps its own 300.
    EXPECT_EQ(now(), (std::vector{7, 8, 300}));
    queues->resetToOriginal = true;
    EXPECT_EQ(now(), (std::vector{100, 200, 300}));
    third->Object().Add<RenderQueue>()->renderQueue = 5;
    // The third object is below this one, so its new component can't run until its parent is
    // active.
    second->Object().SetActive(true);
    EXPECT_EQ(now(), (std::vector{100, 200, 305}));
    third->OwnMaterial()->SetRenderQueue(1);
    // The component adds 5 to the original 300 and applies that again in the next frame. Starting
    // from the changed value would give 1 + 5 = 6.
    EXPECT_EQ(now(), (std::vector{100, 200, 305}));
}

TEST_F(SceneComponentsTest, ReportsItsDestructionOnce) {
    int told = 0;
    auto object = SceneObject::Create("object");
    object->Add<DestoryEventDispatcher>()->onDestory = [&] { told++; };
    DestroyNow(object);
    // A further frame would reveal a second report.
    Frame();
    EXPECT_EQ(told, 1);
}

} // namespace
