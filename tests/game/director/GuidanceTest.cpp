#include "engine/Pixels.h"
#include "engine/Scene.h"
#include "engine/models/ModelRenderer.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/game/director/DirectorTest.h"

using Sprite = BattleDisplay::eScreenPointerType;
using Motion = BattleDisplay::ePointerAnimation;

TEST_F(DirectorTest, PointerStaysAtTheEdgeNearestItsTarget) {
    const auto target = SceneObject::Create("Target");
    const auto pointer =
        Director().bd_OffScreenPointer.Play(Sprite::RED, Motion::NONE, target, {}, {}, true, true, 0.05f).instance;
    Wait(0.1);
    EXPECT_FALSE(pointer->obj->ActiveSelf());
    const Rect room = Director().uiCam.camera->UISafeAreaExtents();
    const float x = room.Right() - 5, y = room.Top() - 5, aboveControls = room.y + 110 / PixelsPerUnit + 5;
    const std::pair<Vector2, Vector2> cases[] = {{{1, 0}, {x, 0}}, {{0, 1}, {0, y}}, {{-1, -1}, {-x, aboveControls}}};
    for (const auto& [way, at] : cases) {
        target->SetPosition(Vector3{way.x, way.y, 0} * 1000);
        Wait(0.1);
        EXPECT_TRUE(pointer->obj->ActiveSelf());
        EXPECT_NEAR((pointer->obj->LocalPosition().XY() - at).Length(), 0, 0.01);
        EXPECT_NEAR(((pointer->obj->Rotation() * Vector3{0, -1, 0}).XY() - way / way.Length()).Length(), 0, 0.01);
    }
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    const float besideButtons = x - 120 / PixelsPerUnit;
    for (const auto& [height, edge] : {std::pair(0, x), {1, besideButtons}, {-1, besideButtons}}) {
        target->SetPosition(Vector3{1, static_cast<float>(height), 0} * 1000);
        Wait(0.1);
        EXPECT_NEAR(pointer->obj->LocalPosition().x, edge, 0.01) << height;
    }
    OwnChannel().isWaitingMapLoad = true;
    Wait(0.1);
    EXPECT_FALSE(pointer->obj->ActiveSelf());
    DestroyNow(target);
    Wait(0.1);
    EXPECT_FALSE(pointer->IsUsing());
}

TEST_F(DirectorTest, OldHandleCantChangeAReusedPointer) {
    auto& pointers = Director().bd_OffScreenPointer;
    const auto target = SceneObject::Create("Target");
    bool over = false;
    auto first = pointers.Play(Sprite::RED, Motion::BLINK, target, {}, [&] { return over; }, true, true, 0.05f);
    auto stale = first;
    first.Dispose();
    over = true;
    const auto second = pointers.Play(Sprite::GREEN, Motion::NONE, target, {}, {}, true, true, 0.05f);
    stale.Dispose();
    Wait(0.2);
    EXPECT_EQ(pointers.Pool().size(), 1u);
    EXPECT_TRUE(second.instance->IsUsing());
    pointers.Reset();
    Wait(0.1);
    EXPECT_FALSE(second.instance->obj);
}

TEST_F(DirectorInFieldTest, PointersShowTheWayAndTheTarget) {
    InTheMeadow();
    StandAt(XOf(slime) - 2);
    Wait(2);
    auto& edge = Director().bd_OffScreenPointer;
    const Ref<SceneObject> me = &Me().Object(), prey = &Monster(slime).Object();
    edge.Play(Sprite::QUEST_POINTER, Motion::TWEEN_SCALE, me, {30, 2.2f, 0}, {}, false, true, 0.05f);
    edge.Play(Sprite::QUEST_ICON, Motion::NONE, me, {30, 2.2f, 0}, {}, true, false, 0.15f);
    edge.Play(Sprite::RAID_POINTER, Motion::TWEEN_SCALE, me, {-30, 1, 0}, {}, false, true, 0.05f);
    edge.Play(Sprite::RAID_ICON, Motion::NONE, me, {-30, 1, 0}, {}, true, false, 0.15f);
    bool over = false;
    const auto pointer = Director().bd_OnScreenPointer.Play(Sprite::AUTO_POINTER, ePointerDirection::DOWN, prey,
                                                            {0, 1.3f, 0}, [&] { return over; });
    Wait(1);
    EXPECT_NEAR(pointer->obj->Position().x, prey->Position().x, 0.1);
    Still("pointers");
    const auto showsWay = [&] {
        return std::ranges::any_of(edge.Pool(), [](const auto& each) { return each->obj->ActiveSelf(); });
    };
    EXPECT_TRUE(showsWay());
    BattleFieldUI::Instance()->HideBattleFieldContainer(); // dialogues also hide the HUD
    Wait(0.1);
    EXPECT_FALSE(showsWay());
    over = true;
    Wait(0.1);
    EXPECT_FALSE(pointer->obj->ActiveSelf());
}

TEST_F(DirectorInFieldTest, HighlightsMoveObjectsForwardAndRestoreThem) {
    InTheMeadow();
    const Ref<SceneObject> model = Me().CurrentModel();
    model->GetAllInChildren<ModelRenderer>().back()->OwnMaterial()->SetRenderQueue(3010);
    const auto queues = [&] {
        std::vector<int> all;
        for (const auto& each : model->GetAllInChildren<ModelRenderer>(true))
            for (const auto& material : each->SharedMaterials()) all.push_back(material->RenderQueue());
        return all;
    };
    const auto before = queues();
    for (const int queue : {3100, 3100, 3200}) Director().bd_highlight3D.Play(MAIN, model, queue, Counted());
    EXPECT_EQ(calls, 2);
    // as if other code had changed the render queue
    model->GetInChildren<ModelRenderer>()->OwnMaterial()->SetRenderQueue(3000);
    Director().bd_highlight3D.Play(MAIN, model, 3200, Counted());
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(queues(), std::vector(before.size(), 3200));
    Still("highlight_model");
    Director().bd_highlight3D.Clear();
    EXPECT_EQ(queues(), before);

    auto& highlight = Director().bd_highlight2D;
    Ref<SceneObject> bag;
    for (const auto& each : Scene::FindAll<CustomTextMesh>())
        if (each->Text() == "Bag") bag = each->Object().Parent();
    ASSERT_TRUE(bag);
    const auto renderers = bag->GetAllInChildren<MeshRenderer>();
    renderers.back()->sortingOrder = 1;
    highlight.Play(BD_Highlight2D::UITYPE::ui, bag);
    EXPECT_EQ(renderers.front()->sortingOrder, 10);
    Still("highlight_button");
    highlight.Clear();
    EXPECT_EQ(renderers.front()->sortingOrder, 0);
    EXPECT_EQ(std::exchange(renderers.back()->sortingOrder, 0), 1);

    highlight.Play(BD_Highlight2D::UITYPE::BattleField, bag, 0.f);
    Still("highlight_hole");
    highlight.Clear();
    EXPECT_TRUE(Director().uiCam.camera->Object().GetAllInChildren<ScreenFilter>().empty());
}
