#pragma once
#include "features/housing/scene/GameScene_House.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class HousingFloorPanel;
class Kit2dUIItem;
class Kit2dUIToggleButton;
class MyUIToggle;
class StageMapCamera;

/// Controls the view while the owner arranges the house. The camera moves between cells and floors, a panel shows how
/// full the floor is, and layers can be hidden. Each editing window opens one, defines its close button's action, and
/// closes it.
class HousingScreenControlUI : public OrvaneUIControl {
public:
    enum class ToggleType : int { FloorInfo, LayerControl, CloseButton, CameraMover };
    enum class Direction : int { Left, Right, Up, Down };

    // isCalledByItem: whether the player used an arrow button
    std::function<void(int centerX, bool isCalledByItem)> onScreenXChanged;
    std::function<void(int floor)> onScreenYChanged;                        // called for arrow buttons
    std::function<void()> onLayerVisibilityToggled, onCloseButtonClicked;
    std::function<void()> onReachedToDest; // called when the camera has arrived
    bool movingControlActivation = true;   // if false, the view can't be moved

    int CurFloor() const { return curFloor; }
    int CenterX() const { return curTileIndex + margin; } // the cell in the centre of the screen
    bool IsLayerShown(HousingLayerType layer) const;      // always true for rugs

    void SetActiveUI(ToggleType toggleType, bool value, bool withoutBlending);
    void HideAllToggles();
    void MoveScreen(Direction direction);   // moves one cell to the left or right
    void MoveScreen(int x, int floor = -1); // floor -1: keeps the current floor
    void UpdateFloorInfo();
    void SetShowingLayerList(const std::vector<eFurnitureLayer>& layers); // only these layers can be hidden
    void ShowHousingPointInfo(int nowPoint, int nowFurniPoint, int beforePoint = -1);
    void ShowFloorInfo();

    void OnWake() override;
    void Close() override;
    void OnDestroy() override;
    bool OnClickBackBtn() override { return true; } // the editing window handles the back key
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void LeaveHouse();
    void MoveToCharacter();
    void MoveTo(int floor, int tileIndex);
    void MoveScreenByButton(Direction direction);
    void Listen(const Ref<Kit2dUIItem>& arrow, Direction direction);
    void OnLayerToggled(HousingLayerType layer, bool shows);
    void CloseByButton();
    void Help();

    Ref<HousingFloorPanel> floorPanel;
    Ref<MyUIToggle> floorInfoToggle, layerControlToggle, closeButtonToggle, cameraMovingToggle;
    Ref<Kit2dUIItem> left, right, up, down;
    Ref<SceneObject> layerControl, help;
    std::vector<Ref<Kit2dUIToggleButton>> layerButtons; // order: wall, ceiling, curtain, back, middle and front floor

    Ref<GameScene_House> house;
    Ref<StageMapCamera> camera;
    Ref<SceneObject> showingPivot; // the camera follows this object
    int margin = 0;                // number of cells from the centre of the screen to its edge
    int curTileIndex = 0, curFloor = 0;

    Ref<Kit2dUIItem> touchingUIItemLock; // the arrow that is held
    Direction touchingDir{};
    double touchingTime = 0; // when the press started, or last moved the view
    bool onceEventFired = false;
};
