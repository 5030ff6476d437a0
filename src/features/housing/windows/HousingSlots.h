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

/// A new slot for a window's own use.
Ref<CommonSlot> SlotAt(const Ref<SceneObject>& place);

/// What the housing shop sells, in a slot.
class BasicHousingShop : public ISlotShowableData {
public:
    explicit BasicHousingShop(const HouseShopData& shopData);
    const HouseShopData& shopData;

    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override;

private:
    const FurniData* cachedFurniData; // null for all but furniture
};

/// A skin or a background in the list of them, owned or not.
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
    std::string state() const; // in use, owned or not

    std::optional<std::string> GetBackgroundStyle() const override { return "slot_window_6"; }
    Icon<int> GetIconStyle() const override;
    bool ShowDeco_Equiped() const override { return isUsing; }
    bool ShowDeco_Mask() const override { return !owning; }
};

/// A skin's slot before it has a picture.
class HousingSkinSlot : public ISlotShowableData {
public:
    std::optional<std::string> GetBackgroundStyle() const override { return "slot_window_6"; }
    Icon<int> GetIconStyle() const override;
};
