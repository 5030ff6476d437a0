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

/// A day, level or chapter of a package that gives by steps.
struct PackageSlotData {
    std::string description;
    std::vector<GiftData> goods;
    ClaimButton::State receiveType = ClaimButton::NotYet;
    bool needArrow = true; // to the next
    std::function<void()> onReceive;
};

class PackageShopSlotTemplate : public Component, public IWrapContentChild<PackageSlotData> {
public:
    Ref<CustomTextMesh> goodsName2;
    Ref<CustomTextMesh> isFreeText; // whether diamonds count as free or as paid ones
    Ref<GiftSlots> gifts;
    Ref<ClaimButton> buyButton2;
    Ref<SceneObject> arrowObject;
    void SetData(const PackageSlotData& data) override;
    void NameFields(Fields& f) override;

private:
    void Receive();
    PackageSlotData slotData;
};

/// A tab with one package that is bought once and then collected step by step.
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
        ShopTabType tab; // its first row tells of the package
        int product;     // what is sold; 0: that row
        int question;    // asked before it is bought
    };
    virtual Kind Type() const = 0;
    virtual bool IsOwned() const = 0;
    virtual std::vector<PackageSlotData> Steps() = 0;
    virtual size_t FirstShown() const { return 0; } // when the tab opens
    void Build() override;
    void TurnOn() override;
    const CashShopData* Product() const; // null without one

    /// Asks for a step's goods, which come by mail. `toAccount` notes that they were collected.
    void Collect(const Protocol* command, int step, std::function<void()> toAccount, const std::string& message);

private:
    void OnClickBuyBtn();
    void OnClickSyncPurchaseBtn();
    RequestGuard guard;
    IWrapContentHelper<PackageShopSlotTemplate, PackageSlotData> slots;
};

/// So many days of goods. A day that isn't collected waits.
class PackageShop_Daily : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
    size_t FirstShown() const override;
};

/// Rewards for levels that the character has reached.
class PackageShop_Level : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
};

/// Rewards for chapters of the main story that the character has left behind.
class PackageShop_Quest : public PackageSteps {
protected:
    Kind Type() const override;
    bool IsOwned() const override;
    std::vector<PackageSlotData> Steps() override;
};
