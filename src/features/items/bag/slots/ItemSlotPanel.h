#pragma once
#include "user/slots/CommonSlot.h"

class Cell;
class CommonSlotPanel;
class CustomTextMesh;

/// A row of the item book: a title and its items.
class ItemSlotPanel : public Component {
public:
    /// Shows only items that are visible in the books. Reserves space for `coll_size_count` slots; if negative, for the
    /// slots shown.
    void Init(std::vector<const ItemGameData*> ItemDataList, CommonSlot::OnSlot ClickEvent, int coll_size_count);
    void SetTitle(bool bValue);

    void NameFields(Fields& f) override;

private:
    Ref<Cell> room;
    Ref<CommonSlotPanel> m_CommonSlotPanel;
    Ref<CustomTextMesh> m_textTitle;
    Ref<SceneObject> m_spriteTitle;
};
