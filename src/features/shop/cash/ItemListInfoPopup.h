#pragma once
#include "features/shop/purchase/PurchaseManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class NewCostumeBookEquipPopup;
class PriceButton;
struct UIControlType;

/// The contents of an ItemListInfoPopup. Its buttons call `onBuy` and close it.
struct ItemListInfo : UICreateData {
    std::string title, description;
    std::function<void(PriceButton&)> showPrice;
    std::vector<GiftData> goods;
    ProductPurchaseState state = ProductPurchaseState::Purchasable;
    bool isBlocked = false; // shows the price, but can't be bought now
    std::function<void()> onBuy;
};

/// Lists everything in a product before the player buys it. The cash shop, the package shop, the nightmare exchange and
/// the guild shop each have their own window type, all with this class.
class ItemListInfoPopup : public OrvaneUIPopup {
public:
    /// `type` determines how the goods are found; `withBonus` adds the first-purchase bonus.
    static void Open(const UIControlType* type, const CashShopData& product, bool withBonus,
                     std::function<void()> onBuy, bool isSoldOut = false);
    static std::vector<GiftData> GetProducts(const UIControlType* type, const CashShopData& product, bool withBonus);

    Ref<CustomTextMesh> _titleText, _packageText, _syncPurchaseButtonLabel;
    Ref<SceneObject> well; // background of the gifts
    Ref<GiftSlots> gifts;
    Ref<PriceButton> _okButton;
    Ref<CommonButton> _syncPurchaseButton;
    Ref<NewCostumeBookEquipPopup> _costumePreview; // hidden unless the product contains costumes

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Buy();
    void SetCharacterPreview(const std::vector<GiftData>& goods);
    std::function<void()> onBuy;
};
