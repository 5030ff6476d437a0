#pragma once
#include "features/housing/scene/GameScene_House.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class HousingFloorPanel;
class Kit2dUIItem;
class Kit2dUIToggleButton;
class MyUIToggle;
class StageMapCamera;

/// The view of the house while its owner arranges it. The camera goes from cell to cell and from floor to floor; a
/// panel tells how full the floor is, and layers can be hidden. Each editing window opens one, says what the close
/// button does, and closes it.
class HousingScreenControlUI : public OrvaneUIControl {
public:
    enum class ToggleType : int { FloorInfo, LayerControl, CloseButton, CameraMover };
    enum class Direction : int { Left, Right, Up, Down };

    std::function<void(int centerX, bool isCalledByItem)> onScreenXChanged; // true: by an arrow button
    std::function<void(int floor)> onScreenYChanged;                        // by an arrow button
    std::function<void()> onLayerVisibilityToggled, onCloseButtonClicked;
    std::function<void()> onReachedToDest; // the camera has arrived
    bool movingControlActivation = true;   // nothing moves the view while this is off

    int CurFloor() const { return curFloor; }
    int CenterX() const { return curTileIndex + margin; } // the cell in the middle of the screen
    bool IsLayerShown(HousingLayerType layer) const;      // rugs always are

    void SetActiveUI(ToggleType toggleType, bool value, bool withoutBlending);
    void HideAllToggles();
    void MoveScreen(Direction direction);   // a cell to the left or the right
    void MoveScreen(int x, int floor = -1); // -1 keeps the floor
    void UpdateFloorInfo();
    void SetShowingLayerList(const std::vector<eFurnitureLayer>& layers); // the others all show
    void ShowHousingPointInfo(int nowPoint, int nowFurniPoint, int beforePoint = -1);
    void ShowFloorInfo();

    void OnWake() override;
    void Close() override;
    void OnDestroy() override;
    bool OnClickBackBtn() override { return true; } // the editing window decides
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
    std::vector<Ref<Kit2dUIToggleButton>> layerButtons; // wall, ceiling, curtain, back, middle and front floor

    Ref<GameScene_House> house;
    Ref<StageMapCamera> camera;
    Ref<SceneObject> showingPivot; // what the camera follows
    int margin = 0;                // cells from the screen's middle to its edge
    int curTileIndex = 0, curFloor = 0;

    Ref<Kit2dUIItem> touchingUIItemLock; // the arrow that is held
    Direction touchingDir{};
    double touchingTime = 0; // of the press, or of its last step
    bool onceEventFired = false;
};
