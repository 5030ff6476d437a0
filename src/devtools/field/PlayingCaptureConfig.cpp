/*
 * Steps through three independent settings that hide the field's interface, hide its scenery and
 * replace its background colour. Each toggle advances its own setting with Next and applies the
 * new state to objects found through the scene or the managers. OnStart has to run first, since it
 * looks up the objects and remembers the camera's original background, which the default colour
 * step restores.
 */
#include "devtools/field/PlayingCaptureConfig.h"

#include "engine/Fields.h"
#include "engine/Scene.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterUI.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/pets/PetManager.h"
#include "game/travel/MapEventManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(PlayingCaptureConfig);

void PlayingCaptureConfig::NameFields(Fields& f) {
    f.Action("ToggleUI", &PlayingCaptureConfig::ToggleUI);
    f.Action("ToggleBG", &PlayingCaptureConfig::ToggleBG);
    f.Action("ToggleBGColor", &PlayingCaptureConfig::ToggleBGColor);
}

void PlayingCaptureConfig::OnStart() {
    battleFileUI = BattleFieldUI::Instance();
    gameSettingManager = GameSettingsManager::Instance();
    const auto camera = Scene::Find("Main Camera");
    bgCamera = camera ? camera->Get<Kit2dCamera>() : nullptr;
    if (!bgCamera) return;
    defaultColorOfBgCamera = bgCamera->ScreenCamera()->background;
    defaultClear = bgCamera->ScreenCamera()->clear;
}

/// Switches to the next value, and from the last one to the first.
template <class T>
static T Next(T& setting) {
    // Relies on values without gaps and on Max being the last. For BGColorType, Magenta is 2, the
    // next value 3 equals Max, and so the setting returns to 0, Default.
    const T next{static_cast<int>(setting) + 1};
    return setting = next == T::Max ? T{} : next;
}

void PlayingCaptureConfig::ToggleUI() {
    const auto showPlates = [](bool show) {
        CharacterUI::ToggleMonsterUI(show);
        CharacterUI::ToggleNPCUI(show);
        CharacterUI::ToggleOtherPlayerUI(show);
    };
    // The hiding steps build on each other: Hide_All only adds the plates, because Hide_BF has
    // already hidden the rest. Show has to undo both.
    switch (Next(uiConfig)) {
    case UIConfigType::Show:
        showPlates(true);
        GameObjectUtils::SetActive(battleFileUI, true);
        ShowFieldPlayerUI(true);
        break;
    case UIConfigType::Hide_BF:
        GameObjectUtils::SetActive(battleFileUI, false);
        ShowFieldPlayerUI(false);
        break;
    case UIConfigType::Hide_All: showPlates(false); break;
    case UIConfigType::Max: break;
    }
}

void PlayingCaptureConfig::ToggleBG() {
    const BGConfigType now = Next(bgConfig);
    if (now > BGConfigType::Max) return;
    // Unlike in ToggleUI, each step sets all three groups, using the order of the enum. For Hide
    // (2), 2 < 1 and 2 < 2 are false but 2 < 3 is true, so only the objects remain visible.
    ShowGround(now < BGConfigType::Hide_ShowTile);
    ShowTile(now < BGConfigType::Hide);
    ShowObjects(now < BGConfigType::Hide_All);
}

void PlayingCaptureConfig::ToggleBGColor() {
    const BGColorType now = Next(bgColor);
    // Without a camera the setting still advances, but nothing is drawn differently.
    if (!bgCamera || now > BGColorType::Max) return;
    Camera& camera = *bgCamera->ScreenCamera();
    camera.background = now == BGColorType::Green     ? Color{0, 1, 0}
                        : now == BGColorType::Magenta ? Color{1, 0, 1}
                                                      : defaultColorOfBgCamera;
    // Normally the field's camera doesn't clear the background, as the map's sky covers it.
    camera.clear = now == BGColorType::Default ? defaultClear : CameraClear::Everything;
}

void PlayingCaptureConfig::ShowFieldPlayerUI(bool bShow) {
    // Objects that an earlier step deactivated must be among the results, or they could never be
    // shown again.
    for (const auto& each : Scene::FindAll<FieldPlayerUI>(true)) each->Object().SetActive(bShow);
}

void PlayingCaptureConfig::ShowLayers(std::initializer_list<const char*> names, bool show) {
    if (!gameSettingManager) return;
    for (const char* name : names) GameObjectUtils::SetActive(GameObjectUtils::Find(gameSettingManager, name), show);
}
void PlayingCaptureConfig::ShowGround(bool bShow) { ShowLayers({"MAP_BACKGROUND", "MAP_FORGROUND"}, bShow); }
void PlayingCaptureConfig::ShowTile(bool bShow) { ShowLayers({"MAP_BACKTILE", "MAP_FORTILE", "MAP_ANITILE"}, bShow); }

void PlayingCaptureConfig::ShowObjects(bool bShow) {
    GameObjectUtils::SetActive(MapEventManager::Instance(), bShow);
    GameObjectUtils::SetActive(NPCManager::Instance(), bShow); // NPCs aren't below the map's events
    PetManager::Instance()->SetPetState(bShow);
    // Only the group below the spawn manager is switched, so the manager's own object stays
    // active.
    GameObjectUtils::SetActive(GameObjectUtils::Find(MonsterSpawnManager::Instance(), "MonsterGroup"), bShow);
    CharacterManager::Instance()->SetActiveAllCharacter(bShow);
}
