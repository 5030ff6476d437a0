#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "features/shop/purchase/PurchaseManager.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class PriceButton;
struct UIControlType;

/// The data of a product's cell in the cash shop or the package shop.
struct CashShopItemViewData {
    const CashShopData* cashShopData = nullptr;
    int purchaseCount = 0;             // counts towards the purchase limit
    std::optional<DateTime> nextBonus; // when a purchase will bring a bonus again; set after the first purchase
    ProductPurchaseState PurchaseState = ProductPurchaseState::Purchasable;
    std::function<void(const CashShopData&)> onClickBuyButton, onClickSyncPurchaseButton;

    // For packages only.
    const UIControlType* detail = nullptr; // window that shows the contents; null: the cash shop's
    std::optional<DateTime> LimitTime;     // end of the offer, in server time
    std::function<void()> onTimeout;       // called once, when the offer ends
    bool isWebShop = false;                // the web shop counts purchases itself

    bool BringsBonus() const; // whether a purchase now brings the first-purchase bonus
    bool IsSoldOut() const { return cashShopData->limit_count > 0 && purchaseCount >= cashShopData->limit_count; }
};

/// Texts about a product that the cells of all shops share.
namespace CashShopTexts {
constexpr int NotCredited = 936022; // the player has paid but hasn't received the goods
std::string NameOf(const CashShopData& product);
std::string LimitOf(const CashShopData& product, int bought); // "Daily 1/3"; empty if there is no limit
std::string WebLimitOf(const CashShopData& product);          // like LimitOf, but without the number bought
} // namespace CashShopTexts
void ShowPrice(PriceButton& button, const CashShopData& product);

/// A product's cell in the cash shop.
class CashShopGoodsTemplate : public Component, public IWrapContentChild<CashShopItemViewData> {
public:
    Ref<CustomTextMesh> goodsName, saleMarkLabel, buyLimitationText, mileageBonusLabel;
    Ref<CustomTextMesh> bonusLabel; // shows the bonus or the time left
    Ref<Kit2dSprite> sprite;
    Ref<PriceButton> buyButton;
    Ref<CommonButton> syncPurchaseButton;
    Ref<CustomTextMesh> syncPurchaseLabel;
    Ref<SceneObject> detailBtn, saleMarkRoot, hotMarkRoot, bestMarkRoot, newMarkRoot;

    void SetData(const CashShopItemViewData& data) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void ShowButtons();
    void ShowMarks();
    void ShowBonuses();
    std::string BonusText() const;
    void ShowTimeLeft();
    void OnClickBuyButton();
    void OnClickSyncPurchaseButton();
    void OnClickDetailBtn();
    CashShopItemViewData viewData;
};
