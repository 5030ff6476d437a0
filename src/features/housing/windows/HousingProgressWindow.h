#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/slots/CommonSlot.h"

class HouseUpgradeTimer;
class PriceButton;

/// Shows the remaining time of an upgrade, and lets the player finish it immediately for diamonds.
class HousingProgressWindow : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;

protected:
    /// `format` has placeholders for hours, minutes and seconds.
    void Watch(std::shared_ptr<HouseUpgradeTimer> running, std::string format);
    void SetContent(CommonSlot::Showable data);
    // sends the request; offered: the price in diamonds that the player has accepted
    virtual void Finish(int offered) = 0;
    /// Call this after the reply: deducts the diamonds and announces the upgrade.
    static void TakeCharge(const Record& reply, int offered);
    RequestGuard guard;

private:
    void OnTimeChanged(int left);
    void OnBuyButtonClicked();

    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> timer;
    Ref<PriceButton> buyButton;
    Ref<CommonSlot> slot;
    std::shared_ptr<HouseUpgradeTimer> upgradeTimer;
    std::string remainTimeFormat;
    int price = 0;
};
