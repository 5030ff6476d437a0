#pragma once
#include "engine/Ref.h"
#include "user/goods/IOrvaneGoods.h"

class FObject;
class GSObject;
struct FurniData;

/// A piece of furniture owned by the account.
class FurnitureInvenData final : public IOrvaneGoods {
public:
    enum class UsingType : uint8_t {
        None, Placed, Upgrading, PlacedUpgrading,
        Placing, // taken from its place while the player moves it
    };
    FurnitureInvenData() = default;
    explicit FurnitureInvenData(const GSObject& gained);

    int64_t seq = 0;
    UsingType usingType = UsingType::None;
    const FurniData* furniData = nullptr;
    int appearanceID = 0;
    Ref<FObject> fObject; // its object in the house that is open
    uint8_t trade = 0;

    bool IsTradable() const;
    bool IsUpgrading() const { return usingType == UsingType::PlacedUpgrading; }
    bool IsPlaced() const { return usingType == UsingType::Placed || IsUpgrading(); }
    void Upgrade(); // to the next level, if there is one

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::FURNI_ITEM; }
    std::optional<GiftData> ToGiftData() const override;
    std::string GetName() const override;
    std::string GetLog() const override;
    int GetIcon() const override;
    int CompareTo(const IOrvaneGoods* other) const override;
    void OnGain(bool isNew) override; // adds it to the account's furniture, if that is loaded
};
