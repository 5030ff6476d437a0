/*
 * Builds the objects that windows live under and connects them to the screen and the scenes.
 * OnWake creates the root, the background and the UI camera, whose extents signal then moves the
 * root. OnStart adds the closing of windows on scene changes, and OnFrame updates the screen
 * state.
 */
#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include "engine/Layers.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

static Ref<Kit2dCamera> MakeCamera(SceneObject& parent) {
    const auto object = SceneObject::Create("UICamera", &parent);
    object->SetActive(false); // activated after it is set up
    const auto camera = object->Add<Camera>();
    camera->clear = CameraClear::Stencil;
    // The root gets the same layer in OnWake; objects on other layers aren't drawn by this camera.
    camera->layerMask = 1 << Layers::ByName("UI");
    camera->order = 100;
    camera->nearClip = -2000;
    camera->farClip = 2000;
    const auto fitted = object->Add<Kit2dCamera>();
    fitted->isGameCamera = false;
    object->SetActive(true);
    return fitted;
}

// Clears the screen for scenes without a camera, which would otherwise still show earlier frames.
static void MakeBackground(SceneObject& parent) {
    const auto camera = SceneObject::Create("Background", &parent)->Add<Camera>();
    // With an empty mask the camera draws no objects, only its background colour.
    camera->layerMask = 0;
    camera->order = -100;
    camera->background = Color32{0x4a, 0x62, 0x72, 255};
}

// In OnWake, as a window may be opened before the first frame.
void OrvaneUIManager::OnWake() {
    uiRoot = SceneObject::Create("UIRoot", &Object());
    uiRoot->layer = Layers::ByName("UI");
    ScreenWrapper::Init();
    MakeBackground(Object());
    uiCamera = MakeCamera(Object());
    uiCamera->OnScreenExtentsChange.Add(this, &OrvaneUIManager::MoveUIRoot);
    SubscribeToBundles();
}

void OrvaneUIManager::OnStart() {
    GameSceneManager::Instance()->OnEndSceneChange.Add(this, &OrvaneUIManager::CloseAllUIIfNeed);
    AndroidBackButtonManager::Instance();
}

void OrvaneUIManager::OnFrame() { ScreenWrapper::Update(); }

bool OrvaneUIManager::IsSafeToOpenScrnDepndntUI() const {
    return uiCamera->CurAppliedScreenMode() == ScreenWrapper::CurScreenMode();
}

// Listed windows are children of the root, so they all move with it. A game area from x = 100 to x
// = 1100 puts the root at x = 600.
void OrvaneUIManager::MoveUIRoot(Rect, Rect gameScreenExt, Rect, Rect) {
    uiRoot->SetLocalPosition({CenterOf(gameScreenExt).x, CenterOf(gameScreenExt).y, 0});
}
