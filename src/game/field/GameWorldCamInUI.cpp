#include "game/field/GameWorldCamInUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Layers.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "game/character/player/CharacterManager.h"
#include "game/npc/NPCManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(GameWorldCamInUI);

using ScreenWrapper::ScreenMode;

/// Characters closer to the hero than this would look like part of the hero.
static constexpr float Elbow = 1.6f; // world units
/// How far the hero may be from their normal place in the window, so that less of the area outside the map is visible.
static constexpr float MostAside = 0.5f;

static void LeaveOutNeighbours(const SceneObject& own) {
    const auto characters = CharacterManager::Instance();
    std::vector<Ref<SceneObject>> others;
    for (const auto& npc : NPCManager::Instance()->GetNpcControlList()) others.push_back(&npc->Object());
    for (const auto& data : characters->GetNearbyUserCharacterDatas())
        others.push_back(characters->GetPlayerTransform(data->CID));
    for (const auto& each : others)
        if (each && std::fabs(each->Position().x - own.Position().x) < Elbow)
            // the field's own camera also shows this layer, so the neighbour only disappears from the close-up
            each->SetLayerOfTree(Layers::ByName("NOT_IN_CLOSE_UPS"));
}

void GameWorldCamInUI::Init() {
    if (const auto window = Object().GetInParents<GrowsUpright>()) window->Grow(); // the window opens in this frame
    const auto field = StageMapCamera::Main();
    const bool landscape = ScreenWrapper::CurScreenMode() == ScreenMode::Landscape;
    projectionMatrix = landscape ? field->tkCamera->ScreenCamera()->Projection() : GetProjection();
    originM00 = projectionMatrix[0][0];
    originM11 = projectionMatrix[1][1];
    cameraZ = field->Object().Position().z;
    UpdateRect();
    worldCamera->SetProjection(projectionMatrix);
    worldCamera->Object().SetPosition(field->Object().Position());

    const Rect ui = Kit2dCamera::OfUI()->MainUIExtents();
    Vector2 place{targetPos.x / (ui.width / 2), targetPos.y / (ui.height / 2)};
    if (const auto view = UprightView()) {
        const Vector2 way = uprightPos * Object().WorldScale().x - CenterOf(*view);
        place = {way.x / (view->width / 2), way.y / (view->height / 2)};
    }
    Matrix4 zoomed = projectionMatrix;
    zoomed[0][0] *= targetZoomFactor;
    zoomed[1][1] *= targetZoomFactor;
    const Vector3 seen = zoomed.Inverse().Point({place.x, place.y, 0});
    offset = {-seen.x, -seen.y, 0};

    followCharacter = CharacterManager::Instance()->PlayerCharacterTrans();
    if (followCharacter) LeaveOutNeighbours(*followCharacter);
    SetBatcher();
    auto& mapChanged = GameSettingsManager::Instance()->OnCompletedMapChange;
    mapChanged.RemoveOwner(this); // remove the handler that was added when the window was last opened
    mapChanged.Add(this, &GameWorldCamInUI::SetBatcher);
}

std::optional<Rect> GameWorldCamInUI::UprightView() const {
    if (uprightEdges == Vector2{} || ScreenWrapper::CurScreenMode() != ScreenMode::Portrait) return {};
    const Rect screen = Kit2dCamera::OfUI()->GameScreenExtents();
    const Vector2 edges = uprightEdges * Object().WorldScale().y;
    return Rect{screen.x, edges.x, screen.width, edges.y - edges.x};
}

Matrix4 GameWorldCamInUI::GetProjection() {
    constexpr float pixelsPerWorldUnit = 90;
    Vector2 size = SizeOf(ScreenWrapper::NativeResolution);
    if (const auto view = UprightView()) size = SizeOf(*view) * (PixelsPerUnit / Object().WorldScale().x);
    const float w = size.x / pixelsPerWorldUnit, h = size.y / pixelsPerWorldUnit;
    screenExt = {-w / 2, -h / 2, w, h};
    Matrix4 projection;
    projection[0][0] = 2 / w;
    projection[1][1] = 2 / h;
    projection[2][2] = -0.05f;
    return projection;
}

void GameWorldCamInUI::UpdateRect() {
    const auto ui = Kit2dCamera::OfUI();
    const bool folded = ScreenWrapper::CurScreenMode() == ScreenMode::PortraitFolded;
    const Rect band = folded ? ui->GameScreenExtents() : ui->GetScreenRect(RectSize::NativeOnPortrait);
    const Rect game = UprightView().value_or(band);
    const Rect all = ui->ScreenExtents();
    worldCamera->viewport = {(game.x - all.x) / all.width, (game.y - all.y) / all.height, game.width / all.width,
                             game.height / all.height};
}

void GameWorldCamInUI::SetBatcher() {
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData()) {
        const Vector2 size = StageMapCamera::RangeOf(*map);
        mapWidth = size.x;
        mapHeight = size.y;
    }
    UpdateAvailablePos();
}

void GameWorldCamInUI::SetZoomFactor(float value) {
    const float m00 = projectionMatrix[0][0] = originM00 * value;
    const float m11 = projectionMatrix[1][1] = originM11 * value;
    if (worldCamera) worldCamera->SetProjection(projectionMatrix);
    screenExt = {-1 / m00, -1 / m11, 2 / m00, 2 / m11};
    UpdateAvailablePos();
}

void GameWorldCamInUI::UpdateAvailablePos() {
    const float w = screenExt.width, h = screenExt.height;
    availablePosRect = {w / 2, h / 2 - mapHeight, mapWidth - w, mapHeight - h};
}

void GameWorldCamInUI::SetCameraPosition() {
    if (followCharacter) MoveInsideMap(followCharacter->Position() + offset);
}

void GameWorldCamInUI::MoveInsideMap(Vector3 wanted) {
    // Not std::clamp, because the map may be smaller than the view.
    const auto within = [](float v, float low, float high) { return v < low ? low : v > high ? high : v; };
    const Rect& range = availablePosRect;
    // At the edge of the map, the window's lists would cover the hero, so the view may go beyond the edge.
    const float aside = within(wanted.x, range.x, range.Right()) - wanted.x;
    if (worldCamera)
        worldCamera->Object().SetPosition({wanted.x + std::clamp(aside, -MostAside, MostAside),
                                           within(wanted.y, range.y, range.Top()), cameraZ});
}

void GameWorldCamInUI::StartCameraDramatic(std::function<void()> afterProcess) {
    if (!Object().ActiveInScene()) return;
    // stop the previous close-up, if the window is already open
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    CoroutineManager::Instance()->AddCoroutine(this, CloseUp(std::move(afterProcess)));
}

Routine GameWorldCamInUI::CloseUp(std::function<void()> afterProcess) {
    isCompleteCoroutine = false;
    Vector3 place = worldCamera->Object().Position();
    SetBatcher();
    for (float time = 0, zoom = 1;;) {
        time += Clock::DeltaTime();
        if (followCharacter) place = Lerp(place, followCharacter->Position() + offset, time / animationTime);
        zoom = Lerp(zoom, targetZoomFactor, time / animationTime);
        SetZoomFactor(zoom);
        MoveInsideMap(place);
        if (time >= animationTime || std::fabs(targetZoomFactor - zoom) <= 0.01f) break;
        do co_yield CoroutineManager::Pass();
        while (!Object().ActiveInScene()); // the window is covered by others, or closed and about to be destroyed
    }
    Settle();
    if (afterProcess) afterProcess();
}

void GameWorldCamInUI::ForceCamera() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    SetBatcher();
    Settle();
}

void GameWorldCamInUI::Settle() {
    SetZoomFactor(targetZoomFactor);
    isCompleteCoroutine = true;
    SetCameraPosition();
}

void GameWorldCamInUI::OnStart() {
    // In portrait, the chat can shrink the game and enlarge it again while the window is open.
    Kit2dCamera::OfUI()->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) {
        UpdateRect();
        if (!Object().ActiveInScene() || !followCharacter) return;
        Init();
        if (isCompleteCoroutine) ForceCamera();
    });
}

void GameWorldCamInUI::OnFixedStep() {
    if (isCompleteCoroutine) SetCameraPosition();
}

void GameWorldCamInUI::NameFields(Fields& f) {
    f("worldCamera", worldCamera);
    f("targetZoomFactor", targetZoomFactor);
    f("animationTime", animationTime);
    f("targetPos", targetPos);
    InPixels(f, "uprightPos", uprightPos);
    InPixels(f, "uprightEdges", uprightEdges);
}
