#pragma once
#include "engine/SceneObject.h"
#include "user/slots/ISlotShowableData.h"

class CommonSlot;
struct BGSkinInvenData;
struct FurniData;
struct HouseBG;
struct HouseShopData;
struct HouseSkinInvenData;
struct HouseThemeData;

/// Creates a new slot that belongs to the window.
Ref<CommonSlot> SlotAt(const Ref<SceneObject>& place);

/// The slot of a product in the housing shop.
class BasicHousingShop : public ISlotShowableData {
public:
    explicit BasicHousingShop(const HouseShopData& shopData);
    const HouseShopData& shopData;

    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override;

private:
    const FurniData* cachedFurniData; // null unless the product is furniture
};

/// The slot of a skin or background, whether the player owns it or not.
class SkinListSlot : public ISlotShowableData {
public:
    explicit SkinListSlot(const HouseSkinInvenData& owned);
    explicit SkinListSlot(const HouseThemeData& theme);
    explicit SkinListSlot(const BGSkinInvenData& owned);
    explicit SkinListSlot(const HouseBG& background);

    enum class SkinType : int { House, BG } skinType;
    int id, icon;
    bool isUsing = false, owning = false;
    std::string name, desc;
    std::string state() const; // in use, owned or not owned

    std::optional<std::string> GetBackgroundStyle() const override { return "slot_window_6"; }
    Icon<int> GetIconStyle() const override;
    bool ShowDeco_Equiped() const override { return isUsing; }
    bool ShowDeco_Mask() const override { return !owning; }
};

/// The slot of a skin that has no picture yet.
class HousingSkinSlot : public ISlotShowableData {
public:
    std::optional<std::string> GetBackgroundStyle() const override { return "slot_window_6"; }
    Icon<int> GetIconStyle() const override;
};
