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

/// What an item-list popup shows. Its buttons call `onBuy` and close it.
struct ItemListInfo : UICreateData {
    std::string title, description;
    std::function<void(PriceButton&)> showPrice;
    std::vector<GiftData> goods;
    ProductPurchaseState state = ProductPurchaseState::Purchasable;
    bool isBlocked = false; // it shows its price, but can't be bought now
    std::function<void()> onBuy;
};

/// All that a product gives, before it is bought. The cash shop, the package shop, the exchange of the nightmare quests
/// and the guild's shop have a window type each, with this class.
class ItemListInfoPopup : public OrvaneUIPopup {
public:
    /// The type says how the goods are found. `withBonus`: those of a first purchase are to come.
    static void Open(const UIControlType* type, const CashShopData& product, bool withBonus,
                     std::function<void()> onBuy, bool isSoldOut = false);
    static std::vector<GiftData> GetProducts(const UIControlType* type, const CashShopData& product, bool withBonus);

    Ref<CustomTextMesh> _titleText, _packageText, _syncPurchaseButtonLabel;
    Ref<SceneObject> well; // where the gifts lie
    Ref<GiftSlots> gifts;
    Ref<PriceButton> _okButton;
    Ref<CommonButton> _syncPurchaseButton;
    Ref<NewCostumeBookEquipPopup> _costumePreview; // hidden unless there are costumes among the goods

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Buy();
    void SetCharacterPreview(const std::vector<GiftData>& goods);
    std::function<void()> onBuy;
};
