#pragma once
#include "features/shop/package/PackageShopContents.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/widgets/controls/ClaimButton.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class PriceButton;

/// A day, level or chapter of a package that is delivered in steps.
struct PackageSlotData {
    std::string description;
    std::vector<GiftData> goods;
    ClaimButton::State receiveType = ClaimButton::NotYet;
    bool needArrow = true; // arrow to the next step
    std::function<void()> onReceive;
};

class PackageShopSlotTemplate : public Component, public IWrapContentChild<PackageSlotData> {
public:
    Ref<CustomTextMesh> goodsName2;
    Ref<CustomTextMesh> isFreeText; // whether diamonds count as free or as paid
    Ref<GiftSlots> gifts;
    Ref<ClaimButton> buyButton2;
    Ref<SceneObject> arrowObject;
    void SetData(const PackageSlotData& data) override;
    void NameFields(Fields& f) override;

private:
    void Receive();
    PackageSlotData slotData;
};

/// A tab with one package, which is bought once and then collected step by step.
class PackageSteps : public PackageShopContents {
public:
    Ref<CustomTextMesh> titleTMesh, descTMesh, syncPurchaseTMesh;
    Ref<PriceButton> buyBtn;
    Ref<CommonButton> syncPurchaseButton;
    Ref<WrapContent> scroll;
    void Repaint() override;
    void NameFields(Fields& f) override;

protected:
    struct Kind {
        ShopTabType tab; // the first row of this tab describes the package
        int product;     // id of the product to buy; 0: the product in the tab's first row
        int question;    // text id of the confirmation
    };
    virtual Kind Type() const = 0;
    virtual bool IsOwned() const = 0;
    virtual std::vector<PackageSlotData> Steps() = 0;
    virtual size_t FirstShown() const { return 0; } // the step to scroll to when the tab opens
    void Build() override;
    void TurnOn() override;
    const CashShopData* Product() const; // null if there is no such product

    /// Requests the goods of a step, which arrive by mail. `toAccount` must mark them as collected.
    void Collect(const Protocol* command, int step, std::function<void()> toAccount, const std::string& message);

private:
    void OnClickBuyBtn();
    void OnClickSyncPurchaseBtn();
    RequestGuard guard;
    IWrapContentHelper<PackageShopSlotTemplate, PackageSlotData> slots;
};

/// Goods for a number of days. A day's goods stay available until they are collected.
class PackageShop_Daily : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
    size_t FirstShown() const override;
};

/// Rewards for levels that the hero has reached.
class PackageShop_Level : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
};

/// Rewards for chapters of the main story that the hero has completed.
class PackageShop_Quest : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
};
