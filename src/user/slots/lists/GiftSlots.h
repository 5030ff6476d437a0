#pragma once
#include "user/slots/CommonSlot.h"

/// Shows gifts side by side, and tells of the one that is touched (Kit/Gifts). It takes its slots from the pool and
/// hands them back.
///     gifts->Show(event.gifts);                          // GiftData
///     gifts->Show(TakeGains(reply, {.goods = "1"}));     // or goods
class GiftSlots : public Component {
public:
    int columns = 7;
    float slotSize = 0; // in pixels; 0 leaves a slot as large as it is

    void Show(const std::vector<GiftData>& gifts);
    void Show(const std::vector<std::shared_ptr<IOrvaneGoods>>& goods);
    void Clear();
    const std::vector<Ref<CommonSlot>>& Slots() const { return slots; } // to mark one as taken, say

    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    template <class T>
    void Fill(const std::vector<T>& contents);
    std::vector<Ref<CommonSlot>> slots;
};
