#pragma once
#include "engine/Vector.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;

// What stands around a purchase with real money.

/// Says that something was paid for, and leads to the mailbox, where it is.
class PurchaseCheckPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> goodsText;
    void SetScreen(const OpenRequest& data) override;
    void OnClickNextBtn();
    void NameFields(Fields& f) override;
};
void OpenPurchaseCheck(const std::string& goodName);

/// A sheet to confirm a purchase: what it holds, its price, and two of the publisher's pages.
struct PurchaseDetailPopupData : ScreenRequest {
    struct SlotData {
        GiftData good;
        bool isBonus = false;
    };
    PurchaseDetailPopupData(std::string name, std::string price, std::vector<SlotData> goodsList,
                            std::function<void()> callback);
    std::string name, price;
    std::vector<SlotData> goodsList;
    std::function<void()> callback; // of the buy button; the sheet stays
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

/// How many diamonds were paid for and how many were free, in a note below the place that was touched. It is opened
/// with a CreateData of "UPPER_DIA_POSITION" (Vector3), "FREE_DIA_COUNT" and "PAID_DIA_COUNT" (int).
class DiaDetailPopup : public OrvaneUIPopup {
public:
    Ref<SceneObject> note;
    Ref<CustomTextMesh> _freeDiaCount, _paidDiaCount;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
