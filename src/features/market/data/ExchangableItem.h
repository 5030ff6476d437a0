#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "user/slots/ISlotShowableData.h"

class FurnitureInvenData;
class UserItemData;
class UserPetData;
struct GiftData;

/// Something that can be put on the market, with the data for its listing. `slotViewData` determines how its slot
/// looks.
class ExchangableItem : public ISlotShowableData {
public:
    explicit ExchangableItem(std::shared_ptr<UserItemData> item);
    explicit ExchangableItem(std::shared_ptr<UserPetData> pet);
    explicit ExchangableItem(std::shared_ptr<FurnitureInvenData> furniture);
    explicit ExchangableItem(const GiftData& choice); // a reward that the player can choose

    // MaxCount 0: the thing isn't a stack, so the player isn't asked for a number
    int Count = 1, MinCount = 0, MaxCount = 0;
    std::string Name;
    int MaxPrice = 0, MinPrice = 0; // price per piece
    int64_t Seq = 0;
    E_GIFT_TYPE ItemType{};
    std::shared_ptr<UserItemData> item;
    std::shared_ptr<UserPetData> pet;
    std::shared_ptr<FurnitureInvenData> furniture;
    bool isLocked = false;
    std::shared_ptr<ISlotShowableData> slotViewData;

    void UpdateData(); // call when the size of the stack may have changed

    E_OUTLINE_OPTION GetFXOutlineStyle() const override { return slotViewData->GetFXOutlineStyle(); }
    std::optional<std::string> GetBackgroundStyle() const override { return slotViewData->GetBackgroundStyle(); }
    std::string GetGradeStyle() const override { return slotViewData->GetGradeStyle(); }
    Icon<int> GetIconStyle() const override { return slotViewData->GetIconStyle(); }
    Icon<std::string> GetIconStyleByName() const override { return slotViewData->GetIconStyleByName(); }
    TextStyle GetCenterTextStyle() const override { return slotViewData->GetCenterTextStyle(); }
    TextStyle GetLowerLeftTextStyle() const override { return slotViewData->GetLowerLeftTextStyle(); }
    TextStyle GetLowerRightTextStyle() const override { return slotViewData->GetLowerRightTextStyle(); }
    TextStyle GetOverSlotLowerCenterTextStyle() const override {
        return slotViewData->GetOverSlotLowerCenterTextStyle();
    }
    bool ShowDeco_New() const override { return slotViewData->ShowDeco_New(); }
    bool ShowDeco_Lock() const override { return slotViewData->ShowDeco_Lock(); }
    bool ShowDeco_Equiped() const override { return slotViewData->ShowDeco_Equiped(); }
    bool ShowDeco_Mask() const override { return slotViewData->ShowDeco_Mask(); }
    bool IsClickable() const override { return slotViewData->IsClickable(); }

private:
    void Wrap(std::shared_ptr<UserItemData> owned);
    void Wrap(std::shared_ptr<UserPetData> owned);
};
