#pragma once
#include "engine/SceneObject.h"

#include <map>
#include <optional>

class Kit2dSprite;
class Kit2dUIItem;
class MapUITemplate;
class MarkHolder;
struct MAPDATA;

/// One map of the world map as a small picture. A large one is dragged under its window, or follows the player.
class WorldMiniMap : public Component {
public:
    Ref<SceneObject> rootHolder, dragArea, playerMarkGO, playerArrow, upArrow, downArrow, leftArrow, rightArrow;
    Ref<MarkHolder> npcMarkHolder, portalMarkHolder;
    bool isMapLocked = false; // it follows the player

    void Init(const MAPDATA* map); // dungeons and arenas show nothing
    void HandleOnClickLockBtn();
    void HandleOnPortalVisibleChange(int mapEvent_No, bool isVisible);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnLateFrame() override;

private:
    void LayOutWindow();
    void CreateMarks();
    void ShowLock();
    void OnMapTouchDown();
    void ScrollTo(Vector2 offset);
    void ShowPlayerArrow(Vector2 inWindow);
    Vector2 FingerPlace() const;
    bool IsCurrentMap() const;

    Ref<SceneObject> mapHolder, lockedLook, unlockedLook;
    Ref<MapUITemplate> mapUITemplateGO;
    Ref<Kit2dUIItem> LockBtn, dragItem;
    Ref<Kit2dSprite> uiSprite_Bg;

    const MAPDATA* mapData = nullptr;
    Vector2 curMapPixelSize, totalMapSize; // of the window, and of the picture
    std::optional<Vector2> grip;           // from the finger to the picture's corner, while it is held
    std::map<int, Ref<SceneObject>> portalMarkDic;
};
