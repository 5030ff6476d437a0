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

/// A product as a cell of the cash shop or the package shop shows it.
struct CashShopItemViewData {
    const CashShopData* cashShopData = nullptr;
    int purchaseCount = 0; // towards its limit
    std::optional<DateTime> nextBonus; // once a first purchase has brought one
    ProductPurchaseState PurchaseState = ProductPurchaseState::Purchasable;
    std::function<void(const CashShopData&)> onClickBuyButton, onClickSyncPurchaseButton;

    // Of packages.
    const UIControlType* detail = nullptr; // where it tells what it holds; null: that of the cash shop
    std::optional<DateTime> LimitTime;     // of its offer, by the server's clock
    std::function<void()> onTimeout;       // once
    bool isWebShop = false;                // which counts by itself

    bool BringsBonus() const; // that of a first purchase
    bool IsSoldOut() const { return cashShopData->limit_count > 0 && purchaseCount >= cashShopData->limit_count; }
};

/// What the cells of all shops say of a product.
namespace CashShopTexts {
constexpr int NotCredited = 936022; // though it is paid for
std::string NameOf(const CashShopData& product);
std::string LimitOf(const CashShopData& product, int bought); // "Daily 1/3"; empty without a limit
std::string WebLimitOf(const CashShopData& product);          // without the count
} // namespace CashShopTexts
void ShowPrice(PriceButton& button, const CashShopData& product);

/// A cell of the cash shop.
class CashShopGoodsTemplate : public Component, public IWrapContentChild<CashShopItemViewData> {
public:
    Ref<CustomTextMesh> goodsName, saleMarkLabel, buyLimitationText, mileageBonusLabel;
    Ref<CustomTextMesh> bonusLabel; // or the time left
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
