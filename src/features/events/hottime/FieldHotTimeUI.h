#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class PriceButton;

/// Hot time, during which monsters give more rewards: the remaining time, and ways to start it. The day's free hot time
/// must be used before the player can pay for more.
class FieldHotTimeUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void OnFrame() override;
    void Close() override;
    void NameFields(Fields& f) override;

    static int GetCurrentNeedDia();                           // price of the next hot time, in diamonds
    static std::string ConvertIntTimeToTextTime(int seconds); // for example "1:02:05"

private:
    void SetUI();
    void SetLeftTime();
    void Charge();
    void UpdateAdRewardButton();
    void OfferAd();
    void ReceiveAdRewardHandler();

    bool useAdReward = false, wasRunning = false;
    Ref<CustomTextMesh> leftTime, m_plusText, m_remainAdRewardCount;
    Ref<CommonButton> m_startBtn, m_adRewardBtn;
    Ref<PriceButton> m_chargeBtn;
};
