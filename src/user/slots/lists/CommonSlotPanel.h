#pragma once
#include "user/slots/CommonSlot.h"

class Kit2dSlicedSprite;

/// A row of up to six items on a background that grows to the right.
class CommonSlotPanel : public Component {
public:
    static constexpr float D_COMMONSLOT_WIDTH = 80, D_COMMONSLOT_HEIGHT = 80, D_COMMONSLOT_MARGIN_WIDTH = 1;
    static constexpr float D_BASIC_MARGIN_WIDTH = 8, D_BASIC_MARGIN_HEIGHT = 8, D_PIXEL_PER_MOVE = 0.0666666f;
    static constexpr int m_nMaxSlotCount = 6;

    /// `colliderSlotLength`: the width that a list reserves for the panel, in slots. If negative, the number of slots
    /// shown.
    void Init(const std::vector<const ItemGameData*>& ItemDataList, CommonSlot::OnSlot ClickEvent,
              int colliderSlotLength = -1);
    const std::vector<Ref<CommonSlot>>& SlotList() const { return m_SlotList; }
    static float GetXSize(int count); // in pixels
    Vector2 GetAddSize() const;       // in world units
    void RemoveSlotList();

    void NameFields(Fields& f) override;
    void OnDestroy() override { RemoveSlotList(); }

private:
    std::vector<Ref<CommonSlot>> m_SlotList;
    Ref<Kit2dSlicedSprite> m_spritePanel;
    int colliderSlotCount = 0;
};
