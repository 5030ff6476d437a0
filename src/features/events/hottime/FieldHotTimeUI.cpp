/*
 * Shows how much hot time is left and lets the player start it for free, extend it for dia or get
 * it for an ad. The state lives in AccountDataManager: the buttons only send requests, and
 * OnUpdateHotTime brings the result back to SetUI, which chooses the buttons, while OnFrame keeps
 * the countdown current. The handlers for ads are shared with other windows, so Init sets them and
 * Close replaces them.
 */
#include "features/events/hottime/FieldHotTimeUI.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "game/hub/FieldEvents.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "user/account/AdRewardService.h"
#include "user/account/Balance.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"

COMPONENT(FieldHotTimeUI);

namespace Place = ReplacingValueType;

static constexpr int ChargeText = 262902, OverText = 262311, NewDayText = 262312, WatchText = 269517,
                     ChargedMinutes = 15;
static constexpr AdRewardType Ad = AdRewardType::CHARGE_HOT_TIME;

static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
// The end time is on the scale of Clock::RealTime. The result is negative once the time is over.
static float SecondsLeft() { return Account().hotTimeEndTime - Clock::RealTime(); }

void FieldHotTimeUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("leftTime", leftTime);
    f("m_plusText", m_plusText);
    f("m_remainAdRewardCount", m_remainAdRewardCount);
    f("m_startBtn", m_startBtn);
    f("m_chargeBtn", m_chargeBtn);
    f("m_adRewardBtn", m_adRewardBtn);
}

static std::string Bonuses() {
    std::string lines;
    for (const auto& [rate, text] : {std::pair{BasisType::DEFINE_HOTTIME_GET_EXP_RATE, 262632},
                                     {BasisType::DEFINE_HOTTIME_GET_ELLY_RATE, 262633},
                                     {BasisType::DEFINE_HOTTIME_GET_DROP_PET_RATE, 262634},
                                     {BasisType::DEFINE_HOTTIME_GET_DROP_ITME_RATE, 262635}})
        if (rate->GetInt() >= 1)
            lines += (lines.empty() ? "" : "\n") + FilledText(text, {{"{percent}", TextOf(rate->GetInt() / 10.f)}});
    return lines;
}

void FieldHotTimeUI::OnWake() {
    // A price of 0 asks for the free start, while Charge sends the price in dia through the same
    // request.
    m_startBtn->Init(this, [] { Account().Request_HotTime(0); });
    m_chargeBtn->Init(this, &FieldHotTimeUI::Charge);
    m_adRewardBtn->Init(this, &FieldHotTimeUI::OfferAd);
    m_plusText->SetText(Bonuses());
    Account().OnUpdateHotTime.Add(this, &FieldHotTimeUI::SetUI);
    InField().OnResetHotTime.Add(this, [this] {
        SetUI();
        TellInField(NewDayText);
    });
}

void FieldHotTimeUI::Init(const OpenRequest& data, bool) {
    // The caller's choice for the position is ignored, and the base class is always given true.
    OrvaneUIPopup::Init(data, true);
    // Decided once per opening. SetUI shows the ad button only if this holds, and Close replaces
    // the handlers only if they were set here.
    useAdReward = AdRewardService::IsActivated() && AdRewardService::HasReward(Ad);
    if (useAdReward)
        AdRewardService::SetEventHandler(Bound(this, [this] { ReceiveAdRewardHandler(); }),
                                         Bound(this, [this] { UpdateAdRewardButton(); }));
    SetUI();
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::HotTime, false);
}

// The handler set here captures nothing of the window, so it can still run after the window is
// gone.
void FieldHotTimeUI::Close() {
    // Make sure that an ad that is still running will be rewarded. This can't be in OnDestroy, since another window may
    // have set its own handler by then.
    if (useAdReward) AdRewardService::SetEventHandler([] { AdRewardService::RequestReward(Ad); }, {});
    OrvaneUIPopup::Close();
}

// The price rises with each paid charge. With a default of 50 and a rate of 10, the third charge
// costs 50 + 10 * 2 = 70.
int FieldHotTimeUI::GetCurrentNeedDia() {
    return BasisType::HOTTIME_DIA_DEFAULT_PRICE->GetInt() +
           BasisType::HOTTIME_DIA_RATE_PRICE->GetInt() * Account().hot_pay_cnt;
}

std::string FieldHotTimeUI::ConvertIntTimeToTextTime(int seconds) {
    return CountdownText::Show(TimeSpan(0, 0, std::max(seconds, 0)));
}

void FieldHotTimeUI::SetUI() {
    const bool isFree = Account().IsFreeHotTime();
    m_startBtn->SetActive(isFree);
    m_chargeBtn->SetActive(!isFree);
    m_chargeBtn->SetPrice(PayType::DIA, GetCurrentNeedDia());
    // Once the number of paid charges reaches the maximum, the button is blocked.
    m_chargeBtn->SetBlock(Account().hot_pay_cnt >= BasisType::HOTTIME_DIA_MAX_COUNT->GetInt());
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::HOTTIME, isFree);
    // This must come before UpdateAdRewardButton, which does nothing while the button is hidden.
    m_adRewardBtn->SetActive(useAdReward && !isFree);
    UpdateAdRewardButton();
    SetLeftTime();
}

void FieldHotTimeUI::OnFrame() { SetLeftTime(); }

void FieldHotTimeUI::SetLeftTime() {
    const float left = SecondsLeft();
    // The table holds milliseconds: 900000 gives 900 seconds. Without a free start, nothing is
    // offered and the text falls to zero.
    const int offered = Account().IsFreeHotTime() ? BasisType::HOTTIME_FREE_CHARGE_MILESEC->GetInt() / 1000 : 0;
    // While no time is running, the text shows how much the free start would give.
    leftTime->SetText(ConvertIntTimeToTextTime(left > 0 ? static_cast<int>(left) : offered));
    // The exchange stores the new state and returns the old one, so the message appears once, when
    // the time runs out, and not in the frames after it.
    if (std::exchange(wasRunning, left > 0) && left <= 0) TellInField(OverText);
}

void FieldHotTimeUI::Charge() {
    const auto charge = [] {
        // The price is worked out again when the player agrees, since the number of paid charges
        // may have changed while the question was open. The balance is also checked only then.
        const int price = GetCurrentNeedDia();
        if (HasEnough(PayType::DIA, price)) Account().Request_HotTime(price);
    };
    const std::string question = FilledText(ChargeText, {{Place::MINUTE, ChargedMinutes}});
    AskWithPrice(question, GetCurrentNeedDia(), PayType::DIA, charge);
}

// Ads.

void FieldHotTimeUI::UpdateAdRewardButton() {
    if (!useAdReward || !m_adRewardBtn->activeSelf()) return;
    const auto status = AdRewardService::GetStatus(Ad);
    m_remainAdRewardCount->SetText(Format("{0}/{1}", status.showCount, status.dailyQuota));
    // OfferAd tests the same condition and tells the player why there is no ad.
    m_adRewardBtn->SetBlockDisplay(!AdRewardService::IsPossibleReward(Ad));
}

void FieldHotTimeUI::OfferAd() {
    // Two reasons are told apart: the quota for the day is used up, or there is no ad to show at
    // the moment.
    if (!AdRewardService::IsPossibleReward(Ad))
        return OrvaneUIManager::YesPopup(AdRewardService::ExceedDailyQuota(Ad) ? RefusalTexts::AdsUsedUp
                                                                               : RefusalTexts::NoAd);
    const AdvertisementData* ad = AdvertisementDataManager::Instance()->Get(Ad);
    // The value is in milliseconds, and part of a minute is dropped: 90000 gives 1. If the table
    // has no entry for this ad, the question says 0.
    const int minutes = ad ? ad->value / 60'000 : 0;
    OrvaneUIManager::YesNoPopup(FilledText(WatchText, {{Place::MINUTE, minutes}}), [] { AdRewardService::Show(); });
}

void FieldHotTimeUI::ReceiveAdRewardHandler() {
    AdRewardService::RequestReward(Ad).Then(this, [this](const std::shared_ptr<AdRewardResultArgs>& result) {
        const auto error = std::dynamic_pointer_cast<AdRewardErrorArgs>(result);
        // An error without a text of its own shows no popup. The button is updated after success
        // and failure alike, as the count may have changed.
        if (error && error->ErrorLangID != ClientText{})
            OrvaneUIManager::YesPopup(static_cast<int>(error->ErrorLangID));
        UpdateAdRewardButton();
    });
}
