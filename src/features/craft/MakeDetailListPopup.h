/*
 * Declares a popup that pages through the recipes for an item, and the row that shows one
 * material. The popup keeps the recipes and the current index, and its rows are filled anew on
 * every turn.
 */
#pragma once
#include "ground/data/tables/items/MakeData.h"
#include "ground/ui/framework/windows/PanelPopup.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;

/// A material, and where to find it.
class MakeDetailSlot : public Component {
public:
    void Init(const MakeData::MaterialInfo& material);
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void OnClickPlaceDetail();
    // Null for a group of materials.
    const ItemGameData* m_ItemData = nullptr;
    Ref<SceneObject> m_CommonSlotPos;
    Ref<CustomTextMesh> m_textItemName, m_textNeedCount;
    Ref<Kit2dUIItem> m_btnPlaceDetail;
    Ref<CommonSlot> m_CommonSlot;
};

/// The recipes for an item, one page each.
class MakeDetailListPopup : public PanelPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void InitByData(const ItemGameData* item) override;
    void NameFields(Fields& f) override;

private:
    void OnClickNext() { Turn(1); }
    void OnClickPrev() { Turn(-1); }
    void Turn(int pages);

    // Pointers to recipes that the popup doesn't own.
    std::vector<const MakeData*> makeDataList;
    // Counted from 0; Turn keeps it within the list, and the page text adds 1.
    int currentMakeDataListIndex = 0;
    std::vector<Ref<MakeDetailSlot>> rows;
    Ref<SceneObject> m_btnMoveNext, m_btnMovePrev;
    Ref<CustomTextMesh> m_textPage;
};
