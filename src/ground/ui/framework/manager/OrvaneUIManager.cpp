#include "ground/ui/framework/manager/OrvaneUIManager.h"

#include "engine/Layers.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "game/character/player/CharacterManager.h"
#include "game/presentation/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

static Ref<Kit2dCamera> MakeCamera(SceneObject& parent) {
    const auto object = SceneObject::Create("UICamera", &parent);
    object->SetActive(false); // until it is set up
    const auto camera = object->Add<Camera>();
    camera->clear = CameraClear::Stencil;
    camera->layerMask = 1 << Layers::ByName("UI");
    camera->order = 100;
    camera->nearClip = -2000;
    camera->farClip = 2000;
    const auto fitted = object->Add<Kit2dCamera>();
    fitted->isGameCamera = false;
    object->SetActive(true);
    return fitted;
}

// Scenes without a camera of their own would show what earlier frames drew.
static void MakeBackground(SceneObject& parent) {
    const auto camera = SceneObject::Create("Background", &parent)->Add<Camera>();
    camera->layerMask = 0;
    camera->order = -100;
    camera->background = Color32{0x4a, 0x62, 0x72, 255};
}

// A window may be opened before the first frame.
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
    Protocol::onResponseProtocolCountChanged().Add(this, &OrvaneUIManager::DelayedCloseAllProcess);
    Kit2dUIManager::Instance()->OnTouchBegan.Add(this, &OrvaneUIManager::OnTouchEvent);
    AndroidBackButtonManager::Instance();
}

void OrvaneUIManager::OnFrame() { ScreenWrapper::Update(); }

bool OrvaneUIManager::IsSafeToOpenScrnDepndntUI() const {
    return uiCamera->CurAppliedScreenMode() == ScreenWrapper::CurScreenMode();
}

void OrvaneUIManager::MoveUIRoot(Rect, Rect gameScreenExt, Rect, Rect) {
    uiRoot->SetLocalPosition({CenterOf(gameScreenExt).x, CenterOf(gameScreenExt).y, 0});
}

void OrvaneUIManager::OnTouchEvent(float x, float y) {
    if (!IsActiveUIItem()) return;
    if (Project::currentType() != ProjectType::Halden_Japan && !CharacterManager::Instance()->PlayerCharacterTrans())
        return;
    Ref<SceneObject>& effect = touch_list[std::exchange(touch_cnt, (touch_cnt + 1) % std::size(touch_list))];
    if (!effect)
        effect = EffectManager::Instance()->CreateUIEffectIncludingAssets(Constants::fx_click, &Object(), false);
    if (!effect) return;
    const Vector3 world = uiCamera->ScreenCamera()->ScreenToWorld({x, y}), c = uiCamera->Object().LocalPosition();
    effect->SetLocalPosition({world.x - c.x, world.y + c.y, c.z - 701});
    effect->SetLocalRotation({});
    effect->SetLocalScale({1, 1, 1});
    effect->SetActive(false); // an effect plays from its start when it is switched on
    effect->SetActive(true);
}
