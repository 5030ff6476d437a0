#pragma once
#include "ground/ui/framework/windows/PanelPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

#include <span>

class CustomTextMesh;
struct ItemGameData;
struct MAPDATA;
struct MAPEVENT;
struct PetGameData;

/// Opens the list of places where an item drops or a pet is found, or of hunting grounds for the player's level.
struct Window_Place_Detail : ScreenRequest {
    Window_Place_Detail();
    explicit Window_Place_Detail(const ItemGameData* item);
    explicit Window_Place_Detail(const PetGameData* pet);
    const ItemGameData* m_Data = nullptr;
    const PetGameData* m_petData = nullptr;
    bool isHuningGroundReco = false;
};

/// A map or a special place; if both are empty, the row says that no place is known.
struct PlaceDetailSlotData {
    const MAPDATA* MapData = nullptr;
    int DropIdx = 0;
    const MAPEVENT* gatheringPoint = nullptr; // where to gather the item; null if monsters drop it
};

class PlaceDetailSlot : public Component, public IWrapContentChild<PlaceDetailSlotData> {
public:
    Ref<CustomTextMesh> m_textPlace, m_textNeedLevel;
    Ref<SceneObject> m_btnMoveMap;
    void SetData(const PlaceDetailSlotData& data) override;
    void OnClickMoveMap();
    void NameFields(Fields& f) override;

private:
    const MAPDATA* m_MapInfoData = nullptr;
    const MAPEVENT* gatheringPoint = nullptr;
};

/// A list of places; each map has a button that walks there.
class PlaceDetailPopup : public PanelPopup {
public:
    Ref<CustomTextMesh> textTitle;
    Ref<WrapContent> scroll;

    void InitByData(const ItemGameData* item) override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void Show(const Window_Place_Detail& request);

    IWrapContentHelper<PlaceDetailSlot, PlaceDetailSlotData> helper;
};
