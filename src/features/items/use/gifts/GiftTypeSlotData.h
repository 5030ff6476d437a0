#pragma once
#include "engine/Format.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/slots/CommonSlot.h"

/// Shows a kind of gift and its amount in a CommonSlot.
class GiftTypeSlotData : public ISlotShowableData {
public:
    GiftTypeSlotData(const GiftType* giftType, int count) : giftType(giftType), count(count) {}

    std::optional<std::string> GetBackgroundStyle() const override { return "slot_window_6"; }
    Icon<std::string> GetIconStyleByName() const override {
        return {OrvaneUIManager::Instance()->EtcCollectionData(), CommonSlot::GetGiftTypeSpriteName(giftType->Key)};
    }
    TextStyle GetLowerRightTextStyle() const override { return {Format("{0:n0}", count)}; }

private:
    const GiftType* giftType;
    int count;
};
