/*
 * Declares two popups and the requests that open them. The opener fills a request with the thing
 * and the callbacks and passes it as an OpenRequest; SetScreen keeps it, and the answer comes back
 * through a callback. The count and price from the first popup go into the request for the second.
 */
#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class ExchangableItem;
class Kit2dSprite;
class NumberPadUI;

// The two popups for putting something on the market. They only collect input: MarketListing sends the request.

struct ExchangeRegistSetting : UICreateData {
    // Must be set, as SetScreen reads it without a check.
    std::shared_ptr<ExchangableItem> thing;
    std::function<void(int count, int price)> registReqEventHandler; // price per piece
};

/// Asks how many to sell, and for what price each.
class ExchangeUIRegistSettingPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void OpenCountPad();
    void OpenPricePad();
    void OpenNumberPad(int value, int min, int max, int ExchangeUIRegistSettingPopup::*into);
    void HideNumberPad();
    void Show();
    void OnClickRegistButton();

    // Kept while the popup is open, because the pads take their limits from it and the button its
    // callback.
    std::shared_ptr<ExchangeRegistSetting> request;
    // 0 means not chosen yet.
    int Count = 0, Price = 0;
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotPos, feeRoot;
    Ref<CustomTextMesh> nameText, countText, priceText, totalPriceText, feeText, maxPrice, minPrice;
    std::vector<Ref<Kit2dSprite>> priceIcons;
    Ref<CommonButton> registButton;
    Ref<NumberPadUI> numberPad;
};

struct ExchangeRegist : UICreateData {
    std::shared_ptr<ExchangableItem> thing;
    int count = 1, pricePerEach = 0;
    // registReqEventHandler must be set; onUserReqClose may stay empty.
    std::function<void()> registReqEventHandler, onUserReqClose;
};

/// Asks the player to confirm.
class ExchangeUIRegistPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void OnCloseReq();
    void RequestRegist();

    std::shared_ptr<ExchangeRegist> request;
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> nameText, countText, totalPriceText, durationText, feeText;
    std::vector<Ref<Kit2dSprite>> priceIcons;
};
