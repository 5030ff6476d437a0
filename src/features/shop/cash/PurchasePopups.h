#pragma once
#include "engine/Vector.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;

// Popups before and after a purchase with real money.

/// Confirms that a product was paid for, and leads to the mailbox, where the goods are.
class PurchaseCheckPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> goodsText;
    void SetScreen(const OpenRequest& data) override;
    void OnClickNextBtn();
    void NameFields(Fields& f) override;
};
void OpenPurchaseCheck(const std::string& goodName);

/// Asks the player to confirm a purchase; shows the goods, the price, and links to two of the publisher's pages.
struct PurchaseDetailPopupData : ScreenRequest {
    struct SlotData {
        GiftData good;
        bool isBonus = false;
    };
    PurchaseDetailPopupData(std::string name, std::string price, std::vector<SlotData> goodsList,
                            std::function<void()> callback);
    std::string name, price;
    std::vector<SlotData> goodsList;
    std::function<void()> callback; // called by the buy button; the popup stays open
};

class PurchaseDetailPopupSlot : public Component, public IWrapContentChild<PurchaseDetailPopupData::SlotData> {
public:
    Ref<SceneObject> slotPos, bonusPanel;
    Ref<CustomTextMesh> titleText, countText;
    void SetData(const PurchaseDetailPopupData::SlotData& data) override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    Ref<CommonSlot> slot;
};

class PurchaseDetailPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> descText;
    Ref<WrapContent> scroll;
    std::string tradeLawURL, fundLawURL;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Buy();
    void OpenTradeLaw();
    void OpenFundLaw();
    std::function<void()> callback;
    IWrapContentHelper<PurchaseDetailPopupSlot, PurchaseDetailPopupData::SlotData> helper;
};

/// A note below the tapped place, with the numbers of paid and of free diamonds. Open it with a CreateData of
/// "UPPER_DIA_POSITION" (Vector3), "FREE_DIA_COUNT" and "PAID_DIA_COUNT" (int).
class DiaDetailPopup : public OrvaneUIPopup {
public:
    Ref<SceneObject> note;
    Ref<CustomTextMesh> _freeDiaCount, _paidDiaCount;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
