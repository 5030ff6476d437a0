#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

#include <array>

class CommonButton;
class CommonMarqueeText;
class CommonSlot;
class CustomTextMesh;
class FittingModel;
struct GiftType;
struct ItemShopData;

/// A wedding outfit: hat, top and bottom, which are sold together.
struct WeddingDressInfo {
    std::string Name;
    std::array<const ItemShopData*, 3> pieces{}; // hat, top, bottom
    const GiftType* PriceType = nullptr;         // null: free
    int Price = 0;                               // total price

    /// All outfits on sale for that gender, in display order. Incomplete outfits are left out.
    static std::vector<WeddingDressInfo> AllFor(bool isMale);
    bool operator==(const WeddingDressInfo& other) const { return pieces == other.pieces; }
};

/// A row of the list.
struct WeddingDressLine {
    WeddingDressInfo dress;
    bool isSelected;
    std::function<void(const WeddingDressInfo*)> onChoose; // passes null to deselect
};
class WeddingDressUISlot : public Component, public IWrapContentChild<WeddingDressLine> {
public:
    void SetData(const WeddingDressLine& line) override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    std::vector<Ref<SceneObject>> slotRoots;
    std::vector<Ref<CommonSlot>> slots;
    Ref<CommonMarqueeText> nameText;
    Ref<CommonButton> previewButton, cancelButton;
    Ref<SceneObject> selectedViewRoot;
    WeddingDressLine line;
};

/// Lets the player try on and buy wedding outfits.
class WeddingDressUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Choose(const WeddingDressInfo* dress);
    void ShowList();
    void Buy();
    static void BuyPieces(WeddingDressInfo dress, size_t next, bool hasAll, Ref<WeddingDressUI> window);
    void OnCloseClicked();

    Ref<WrapContent> scroll;
    Ref<SceneObject> emptyScrollNoti, priceShowerRoot;
    Ref<FittingModel> figure;
    Ref<CommonButton> resetButton, buyButton;
    Ref<Kit2dSprite> priceTokenSprite;
    Ref<CustomTextMesh> priceText;
    std::vector<Ref<SceneObject>> slotRoots;
    std::vector<Ref<CommonSlot>> slots;
    IWrapContentHelper<WeddingDressUISlot, WeddingDressLine> list;
    std::vector<WeddingDressInfo> dresses;
    std::optional<WeddingDressInfo> nowSelectedDress;
    bool isBuying = false;
};
