#pragma once
#include "engine/SceneObject.h"

#include <map>
#include <optional>

class Kit2dSprite;
class Kit2dUIItem;
class MapUITemplate;
class MarkHolder;
struct MAPDATA;

/// A small picture of one map, shown in the world map. If it is larger than its window, the player can drag it, or it
/// follows the hero.
class WorldMiniMap : public Component {
public:
    Ref<SceneObject> rootHolder, dragArea, playerMarkGO, playerArrow, upArrow, downArrow, leftArrow, rightArrow;
    Ref<MarkHolder> npcMarkHolder, portalMarkHolder;
    bool isMapLocked = false; // if true, the picture follows the hero

    void Init(const MAPDATA* map); // shows nothing for dungeons and arenas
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
    Vector2 curMapPixelSize, totalMapSize; // size of the window, and of the whole picture
    std::optional<Vector2> grip;           // while dragging: offset from the finger to the picture's corner
    std::map<int, Ref<SceneObject>> portalMarkDic;
};
