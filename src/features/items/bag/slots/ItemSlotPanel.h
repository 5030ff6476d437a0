#pragma once
#include "user/slots/CommonSlot.h"

class Cell;
class CommonSlotPanel;
class CustomTextMesh;

/// A titled strip of items of the table: a row of the item book.
class ItemSlotPanel : public Component {
public:
    /// Only what the books show. It takes the room of `coll_size_count` slots; below 0, of those that it shows.
    void Init(std::vector<const ItemGameData*> ItemDataList, CommonSlot::OnSlot ClickEvent, int coll_size_count);
    void SetTitle(bool bValue);

    void NameFields(Fields& f) override;

private:
    Ref<Cell> room;
    Ref<CommonSlotPanel> m_CommonSlotPanel;
    Ref<CustomTextMesh> m_textTitle;
    Ref<SceneObject> m_spriteTitle;
};
