#pragma once
#include "ground/ui/framework/windows/PanelPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

#include <span>

class CustomTextMesh;
struct ItemGameData;
struct MAPDATA;
struct MAPEVENT;
struct PetGameData;

/// Asks for where an item drops, where a pet is found, or else where the own character should hunt.
struct Window_Place_Detail : ScreenRequest {
    Window_Place_Detail();
    explicit Window_Place_Detail(const ItemGameData* item);
    explicit Window_Place_Detail(const PetGameData* pet);
    const ItemGameData* m_Data = nullptr;
    const PetGameData* m_petData = nullptr;
    bool isHuningGroundReco = false;
};

/// A map, a special place, or with neither the word that there is none.
struct PlaceDetailSlotData {
    const MAPDATA* MapData = nullptr;
    int DropIdx = 0;
    const MAPEVENT* gatheringPoint = nullptr; // that yields it there; without one it is hunted for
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

/// Lists places, each map with a button that walks there.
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
