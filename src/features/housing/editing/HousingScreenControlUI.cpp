/*
 * Moves the view around the house during editing, and holds the toggles for layers, floor info and
 * closing. Arrow touches, MoveScreen calls and the hero's position all end in MoveTo, which clamps
 * the target and shifts a pivot that the camera follows. Callbacks then tell the window about the
 * change; the window swaps them as its mode changes, and can hold the view still with
 * movingControlActivation. OnWake has to prepare camera, margin and pivot before the first move,
 * and LeaveHouse releases them.
 */
#include "features/housing/editing/HousingScreenControlUI.h"

#include "engine/Clock.h"
#include "features/housing/editing/HousingFloorPanel.h"
#include "features/housing/hud/HousingSceneUI.h"
#include "features/tutorial/HousingGuides.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/character/OwnData.h"

COMPONENT(HousingScreenControlUI);

using enum HousingLayerType;
using Constants::HousingValues::CellWidth;

static constexpr float FloorHeight = 5.12f, GroundFloorTop = -10.88f;
// Matches layerButtons by index, so both need the same order, as does the list of families in
// SetShowingLayerList.
static constexpr HousingLayerType ButtonLayers[] = {Wall, Ceiling, Curtain, BackFloor, MidFloor, FrontFloor};

void HousingScreenControlUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("floorPanel", floorPanel);
    f("floorInfoToggle", floorInfoToggle);
    f("layerControlToggle", layerControlToggle);
    f("closeButtonToggle", closeButtonToggle);
    f("cameraMovingToggle", cameraMovingToggle);
    f("left", left);
    f("right", right);
    f("up", up);
    f("down", down);
    f("layerControl", layerControl);
    f("layerButtons", layerButtons);
    f.Action("CloseEditing", &HousingScreenControlUI::CloseByButton);
    f("Help", help);
    f.Action("Help", &HousingScreenControlUI::Help);
}

void HousingScreenControlUI::OnWake() {
    house = GameScene_House::Shown();
    for (const auto type :
         {ToggleType::FloorInfo, ToggleType::CloseButton, ToggleType::LayerControl, ToggleType::CameraMover}) {
        // Hidden at once and then switched on, so that each toggle blends in from the hidden
        // state.
        SetActiveUI(type, false, true);
        SetActiveUI(type, true, false);
    }
    Listen(left, Direction::Left);
    Listen(right, Direction::Right);
    Listen(up, Direction::Up);
    Listen(down, Direction::Down);
    for (size_t i = 0; i < layerButtons.size(); i++)
        layerButtons[i]->OnToggle.Add(
            this, [this, i](Ref<Kit2dUIToggleButton> button) { OnLayerToggled(ButtonLayers[i], button->IsOn()); });

    camera = StageMapCamera::Main();
    // Half the screen's width in whole cells, rounded down. It converts between the view's centre
    // column and curTileIndex.
    margin = static_cast<int>(camera->tkCamera->ScreenExtents().width / (2 * CellWidth));
    // The camera works towards this object, so moving the view means moving the pivot. It has to
    // exist before MoveToCharacter.
    showingPivot = SceneObject::Create("ScreenShowingPivot");
    showingPivot->SetPosition(camera->Object().Position());
    camera->StartCameraWork(showingPivot, {});
    camera->onReachedToDest.Add(this, [this] {
        // Called through a copy, because the window may replace the callback while it is running.
        // The other callbacks are handled the same way.
        if (const auto tell = onReachedToDest) tell();
    });
    MoveToCharacter();
    const auto display = HousingSceneUI::OfField(); // the only guide is for placing furniture
    help->SetActive(display && display->housingMode == HousingSceneUI::HousingMode::FurniturePlacing);
    floorPanel->Init(floorInfoToggle);
    UpdateFloorInfo();
}

/// Moves the camera back to the hero, and shows hidden layers again.
void HousingScreenControlUI::LeaveHouse() {
    // Close and OnDestroy both come here; the missing pivot makes the second call do nothing.
    if (!showingPivot) return;
    if (camera) camera->StopCameraWork();
    Destroy(std::exchange(showingPivot, nullptr));
    if (!house) return;
    for (const auto& node : house->GetPlacedNodeList()) node->Object().SetActive(true);
}

void HousingScreenControlUI::Close() {
    LeaveHouse();
    OrvaneUIControl::Close();
}

void HousingScreenControlUI::OnDestroy() {
    LeaveHouse();
    OrvaneUIControl::OnDestroy();
}

void HousingScreenControlUI::CloseByButton() {
    if (const auto tell = onCloseButtonClicked) tell();
}

void HousingScreenControlUI::Help() { TutorialGuides::ShowHousingGuide_Furniture(); }

void HousingScreenControlUI::SetActiveUI(ToggleType toggleType, bool value, bool withoutBlending) {
    // Indexed by the numeric value of ToggleType, so the order here has to match the enum.
    const Ref<MyUIToggle> toggles[] = {floorInfoToggle, layerControlToggle, closeButtonToggle, cameraMovingToggle};
    const auto& toggle = toggles[static_cast<int>(toggleType)];
    withoutBlending ? toggle->SetValueWithoutBlending(value) : toggle->SetIsOn(value);
}

void HousingScreenControlUI::HideAllToggles() {
    for (const auto type :
         {ToggleType::FloorInfo, ToggleType::CloseButton, ToggleType::LayerControl, ToggleType::CameraMover})
        SetActiveUI(type, false, false);
}

// Moving the view. Its centre stays half a screen away from both ends of the house.

void HousingScreenControlUI::MoveTo(int floor, int tileIndex) {
    curFloor = std::clamp(floor, 0, house->FloorCount() - 1);
    // The index is the first column in view. A house 60 cells wide with margin 12 allows 0 to 36.
    // If the house is narrower than the screen, the upper limit becomes 0, as clamp requires a
    // limit not below the lower one.
    curTileIndex = std::clamp(tileIndex, 0, std::max(house->HouseWidth() - 2 * margin, 0));
    camera->SetOnArrivalEvent();
    // The height is the middle of the floor: -13.44 for floor 0 and -8.32 for floor 1.
    showingPivot->SetPosition({static_cast<float>(CenterX()) * CellWidth,
                               GroundFloorTop + (static_cast<float>(curFloor) - 0.5f) * FloorHeight, 0});
}

void HousingScreenControlUI::MoveToCharacter() {
    const auto player = OwnCharacter();
    const Vector3 place = player ? player->Object().Position() : Vector3{};
    constexpr float tolerance = 0.1f; // the hero's feet may be slightly below the floor
    // Measures from just below the lowest floor, at -16.1. Feet at -10.9, slightly under the
    // ground of floor 1, give 5.2, and 5.2 / 5.12 still rounds down to 1. The max keeps a lower
    // position on floor 0.
    const float above = std::max(place.y - (GroundFloorTop - FloorHeight - tolerance), 0.f);
    MoveTo(static_cast<int>(above / FloorHeight), static_cast<int>(std::nearbyint(place.x / CellWidth)) - margin);
}

// Handles sideways steps alone; up and down leave the view where it is. The callback is skipped
// when the end of the house stops the step.
void HousingScreenControlUI::MoveScreen(Direction direction) {
    if (!movingControlActivation) return;
    const int before = curTileIndex;
    if (direction == Direction::Left || direction == Direction::Right)
        MoveTo(curFloor, curTileIndex + (direction == Direction::Left ? -1 : 1));
    if (const auto tell = onScreenXChanged; tell && curTileIndex != before) tell(CenterX(), false);
}

// Here x is the wanted centre, and a negative floor keeps the current one. A change of floor
// updates the panel but doesn't raise onScreenYChanged, unlike the arrows.
void HousingScreenControlUI::MoveScreen(int x, int floor) {
    if (!movingControlActivation) return;
    const int tileBefore = curTileIndex, floorBefore = curFloor;
    MoveTo(floor < 0 ? curFloor : floor, x - margin);
    if (curFloor != floorBefore) UpdateFloorInfo();
    if (const auto tell = onScreenXChanged; tell && curTileIndex != tileBefore) tell(CenterX(), false);
}

// Passes true to onScreenXChanged, by which a window can tell the arrows from other movement.
// Changes are compared after clamping, so pressing up on the top floor reports nothing.
void HousingScreenControlUI::MoveScreenByButton(Direction direction) {
    if (!movingControlActivation) return;
    const int tileBefore = curTileIndex, floorBefore = curFloor;
    const int aside = direction == Direction::Right ? 1 : direction == Direction::Left ? -1 : 0;
    const int upwards = direction == Direction::Up ? 1 : direction == Direction::Down ? -1 : 0;
    MoveTo(curFloor + upwards, curTileIndex + aside);
    if (const auto tell = onScreenXChanged; tell && curTileIndex != tileBefore) tell(CenterX(), true);
    if (curFloor == floorBefore) return;
    UpdateFloorInfo();
    if (const auto tell = onScreenYChanged) tell(curFloor);
}

// Arrows: a tap moves one step, holding repeats it.

void HousingScreenControlUI::Listen(const Ref<Kit2dUIItem>& arrow, Direction direction) {
    arrow->OnDown.Add(this, [this, arrow, direction] {
        // The first arrow pressed keeps the lock until its release; others are ignored meanwhile.
        if (touchingUIItemLock) return;
        touchingUIItemLock = arrow;
        touchingDir = direction;
        touchingTime = Clock::RealTime();
        onceEventFired = false;
    });
    arrow->OnRelease.Add(this, [this, arrow] {
        if (touchingUIItemLock != arrow) return;
        touchingUIItemLock = nullptr;
        // A tap takes its step on release. If holding has already moved the view, release adds no
        // further step.
        if (!onceEventFired) MoveScreenByButton(touchingDir);
    });
}

void HousingScreenControlUI::OnFrame() {
    if (!touchingUIItemLock) return;
    const bool isAside = touchingDir == Direction::Left || touchingDir == Direction::Right;
    // Sideways steps repeat after 0.05 seconds, floors after 0.7. Holding up for 1.5 seconds
    // climbs two floors, if the house has them, and the time restarts with each step.
    if (Clock::RealTime() - touchingTime <= (isAside ? 0.05f : 0.7f)) return;
    touchingTime = Clock::RealTime();
    onceEventFired = true;
    MoveScreenByButton(touchingDir);
}

// Layers.

bool HousingScreenControlUI::IsLayerShown(HousingLayerType layer) const {
    const auto found = std::ranges::find(ButtonLayers, layer);
    // A layer without a button counts as shown.
    return found == std::end(ButtonLayers) || layerButtons[found - std::begin(ButtonLayers)]->IsOn();
}

void HousingScreenControlUI::OnLayerToggled(HousingLayerType layer, bool shows) {
    // The window hears of the change before the house switches the layer's nodes.
    if (const auto tell = onLayerVisibilityToggled) tell();
    if (house) house->SetActiveLayer(layer, shows);
}

void HousingScreenControlUI::SetShowingLayerList(const std::vector<eFurnitureLayer>& layers) {
    // The last three buttons share one family, so offering Floor shows the back, middle and front
    // buttons together.
    static constexpr eFurnitureLayer families[] = {eFurnitureLayer::Wall,    eFurnitureLayer::Ceiling,
                                                   eFurnitureLayer::Curtain, eFurnitureLayer::Floor,
                                                   eFurnitureLayer::Floor,   eFurnitureLayer::Floor};
    bool any = false;
    for (size_t i = 0; i < layerButtons.size(); i++) {
        const bool offered = std::ranges::count(layers, families[i]) > 0;
        any |= offered;
        layerButtons[i]->Object().SetActive(offered);
        // A button that disappears is switched on first; otherwise its layer could stay hidden
        // with no way to show it.
        if (!offered) layerButtons[i]->SetIsOn(true);
    }
    layerControl->SetActive(any);
}

// Panel.

void HousingScreenControlUI::UpdateFloorInfo() {
    const auto there = [this](const Ref<FObject>& node) { return node->Floor() == curFloor; };
    const HouseGradeData& grade = *house->houseGradeData;
    floorPanel->SetFloor(curFloor);
    // Furniture is counted and limited for the current floor, but pets for the whole house. This
    // has to run again after curFloor or the placed nodes change.
    floorPanel->SetFurnitureLimit(static_cast<int>(std::ranges::count_if(house->GetPlacedFurniNodeList(), there)),
                                  grade.GetLimitFurnitureCount(curFloor));
    floorPanel->SetPetLimit(static_cast<int>(house->GetPlacedPetNodeList().size()), grade.house_pet_limit);
}

void HousingScreenControlUI::ShowHousingPointInfo(int nowPoint, int nowFurniPoint, int beforePoint) {
    floorPanel->ShowHousingPointInfo(nowPoint, nowFurniPoint, beforePoint);
}
void HousingScreenControlUI::ShowFloorInfo() { floorPanel->ShowFloorInfo(); }
