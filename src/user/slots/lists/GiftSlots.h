#pragma once
#include "user/slots/CommonSlot.h"

/// Shows gifts next to each other. Tapping one shows its details (Kit/Gifts). The slots are taken from the pool and
/// returned to it.
///     gifts->Show(event.gifts);                          // GiftData
///     gifts->Show(TakeGains(reply, {.goods = "1"}));     // or goods
class GiftSlots : public Component {
public:
    int columns = 7;
    float slotSize = 0; // in pixels; 0 keeps the original size

    void Show(const std::vector<GiftData>& gifts);
    void Show(const std::vector<std::shared_ptr<IOrvaneGoods>>& goods);
    void Clear();
    const std::vector<Ref<CommonSlot>>& Slots() const { return slots; } // for example to mark a gift as claimed

    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    template <class T>
    void Fill(const std::vector<T>& contents);
    std::vector<Ref<CommonSlot>> slots;
};
