/*
 * Exercises the scene object helpers on one small tree, built anew for each test: Root holds
 * Window and the inactive Hidden, and each of these holds a Button. The equal names and the
 * inactive branch tell apart searches by path, by depth and by activity. Some removals take effect
 * only at the end of a frame, so the test runs one before it looks again. An error that a test
 * provokes is announced through ExpectError before the call that logs it.
 */
#include "ground/ui/util/GameObjectUtils.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/draw/Camera.h"
#include "ground/core/util/ExtensionMethods.h"
#include "ground/ui/util/UIInteractionExtensions.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gtest/gtest.h>
#include <map>

namespace {

using namespace GameObjectUtils;

struct Part : Component {
    int value = 0;
};

class GameObjectUtilsTest : public testing::Test {
protected:
    Ref<SceneObject> Make(const char* name, Ref<SceneObject> parent) { return SceneObject::Create(name, parent); }
    static std::string Names(const std::vector<Ref<SceneObject>>& objects) {
        std::string names;
        for (const auto& each : objects) names += each->name + " ";
        return names;
    }
    Engine engine;
    // Members are initialised in this order, and each object needs its parent, so a parent has to
    // stand before its children and the engine before them.
    Ref<SceneObject> root = SceneObject::Create("Root"), window = Make("Window", root), button = Make("Button", window),
                     hidden = Make("Hidden", root), below = Make("Button", hidden);
    GameObjectUtilsTest() { hidden->SetActive(false); }
};

TEST_F(GameObjectUtilsTest, WalksTheTree) {
    const auto part = button->Add<Part>(); // functions also accept a component instead of its object
    EXPECT_EQ(GetPath(part), "Root/Window/Button");
    EXPECT_EQ(Names(GetChildren(root, true)), "Window Button Hidden Button ");
    // The second Button is left out along with its inactive parent.
    EXPECT_EQ(Names(GetChildren(root, false)), "Window Button ");
    EXPECT_EQ(Names(GetChildrenWithoutGrandchildren(root)), "Window Hidden ");
    EXPECT_EQ(GetRoot(part), root);
    EXPECT_EQ(GetParent(part), window);
    EXPECT_FALSE(GetParent(root));
    EXPECT_EQ(GameObjectUtils::Find(root, "Hidden/Button"), below);
    EXPECT_EQ(FindDeep(root, "Root", false), root);
    EXPECT_EQ(FindDeep(hidden, "Button", true), below);
    EXPECT_FALSE(FindDeep(root, "button", true));
    EXPECT_EQ(UIInteractionExtensions::FindRecursively(root, "Hidden"), hidden);
}

TEST_F(GameObjectUtilsTest, FindsAddsAndRemovesComponents) {
    // The button has no Part yet, so this call adds one; the next finds the same one through the
    // component.
    const auto part = SafeGetComponent<Part>(button);
    EXPECT_EQ(SafeGetComponent<Part>(part), part);
    EXPECT_EQ(FindComponent<Part>(root, "Window/Button"), part);
    EXPECT_FALSE(FindComponent<Part>(root, "Nowhere"));
    root->Add<Part>();
    EXPECT_EQ(GetComponentsInChildrenWithoutSelf<Part>(root, true), std::vector{part});
    RemoveComponent<Part>(button);
    EXPECT_TRUE(HasComponent<Part>(button)); // removed only at the end of the frame
    engine.Frame();
    EXPECT_FALSE(HasComponent<Part>(button));
    RemoveComponentImmediate<Part>(root);
    EXPECT_FALSE(HasComponent<Part>(root));
    EXPECT_FALSE(UIInteractionExtensions::AddMissingComponent<Part>(nullptr));
    UIInteractionExtensions::DestroyChildren(root);
    engine.Frame();
    EXPECT_FALSE(HasChild(root));
    // Children of a destroyed object go with it, and a reference to one of them then tests as
    // false.
    EXPECT_FALSE(below);
    GameObjectUtils::SetActive(below, true); // no effect on a destroyed object
}

TEST_F(GameObjectUtilsTest, SetsLayersByName) {
    ExpectError("no layer is named");
    GameObjectUtils::SetLayerRecursively(root, "UI");
    // The recursive form reaches inactive objects as well, while SetLayer changes just the one
    // object.
    EXPECT_EQ(Layers::NameOf(below->layer), "UI");
    SetLayer(root, "3DObjects");
    // An unknown name logs the expected error and leaves the layer set before.
    SetLayer(root, "no such layer");
    EXPECT_EQ(Layers::NameOf(root->layer), "3DObjects");
    EXPECT_EQ(Layers::NameOf(window->layer), "UI");
}

TEST_F(GameObjectUtilsTest, SetsSingleCoordinates) {
    root->SetPosition({100, 100, 100});
    SetLocalPosition(window, 1, 2, 3);
    SetLocalPositionY(window, 5);
    EXPECT_EQ(window->LocalPosition(), (Vector3{1, 5, 3}));
    SetLocalPositionXY(window, 7, 8);
    SetLocalPositionZ(window, 9);
    EXPECT_EQ(window->LocalPosition(), (Vector3{7, 8, 9}));
    SetWorldPositionX(window, 0);
    SetWorldPositionZ(window, 1);
    // The parent stands at 100 on each axis, so world 0 is local -100 and world 1 is local -99; y
    // keeps its 8.
    EXPECT_EQ(window->LocalPosition(), (Vector3{-100, 8, -99}));
    SetParent(window, hidden);
    EXPECT_EQ(window->Position(), (Vector3{0, 108, 1}));
    // The factor is 7.5 in one direction and its inverse in the other: 2 * 7.5 = 15.
    EXPECT_EQ(ToUIMeter(2), 15);
    EXPECT_EQ(ToPlatformMeter(15), 2);
}

TEST_F(GameObjectUtilsTest, PreviewsDrawIntoATextureUntilTheyAreReleased) {
    const auto camera = button->Add<Camera>();
    Init(nullptr, nullptr, camera);
    ASSERT_TRUE(camera->target);
    EXPECT_EQ(camera->target->Width(), 512);
    std::shared_ptr<RenderTexture> texture;
    // The texture passed in is empty, and the camera's target is cleared all the same.
    Release(texture, nullptr, camera);
    EXPECT_FALSE(camera->target);
}

TEST_F(GameObjectUtilsTest, MapsKeepTheirFirstValue) {
    ExpectError("The key already exists");
    std::map<int, std::string> map;
    SafetyAdd(map, 1, "a");
    SafetyAdd(map, 1, "b");
    EXPECT_EQ(SafetyGet(map, 1), "a");
    EXPECT_EQ(SafetyGet(map, 2), "");
}

TEST_F(GameObjectUtilsTest, NullReferencesReturnDefaultValues) {
    const auto value = [](const Ref<Part>& part) { return part->value; };
    const auto part = button->Add<Part>();
    // Differs from the default, so the result can't be mistaken for the fallback 0.
    part->value = 7;
    bool missing = false;
    EXPECT_EQ(ExtensionMethods::IfNotNull(part, value, [&] { missing = true; }), 7);
    EXPECT_FALSE(missing);
    EXPECT_EQ(ExtensionMethods::IfNotNull(Ref<Part>(), value, [&] { missing = true; }), 0);
    EXPECT_TRUE(missing);
}

} // namespace
