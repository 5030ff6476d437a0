/*
 * Leads the player from the offer of an ad to its reward. OfferShorterWait checks whether an ad is
 * possible, asks, and shows it. RewardShorterWait sets the handlers that request the reward, so a
 * page calls it beforehand.
 */
#include "user/account/OfferShorterWait.h"

#include "engine/Promise.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AdRewardService.h"

void OfferShorterWait(AdRewardType reward) {
    constexpr int question = 269514, coolingDown = 269515;
    if (!AdRewardService::IsActivated()) return;
    if (AdRewardService::ExceedDailyQuota(reward)) return OrvaneUIManager::YesPopup(RefusalTexts::AdsUsedUp);
    // Comes after the daily limit, so that nobody is told to wait for an ad that the limit would
    // refuse anyway.
    if (AdRewardService::RemainCoolTime(reward)) return OrvaneUIManager::YesPopup(coolingDown);
    if (!AdRewardService::IsLoaded()) return OrvaneUIManager::YesPopup(RefusalTexts::NoAd);
    const AdvertisementData* data = AdvertisementDataManager::Instance()->Get(reward);
    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(question));
    text.AddValue(ReplacingValueType::MINUTE, data ? data->value : 0);
    OrvaneUIManager::YesNoPopup(text.Replace(), [reward] {
        // Checked again, because the popup may have been open for a while.
        if (AdRewardService::IsPossibleReward(reward)) AdRewardService::Show();
    });
}

void RewardShorterWait(AdRewardType reward, const Mortal* page, std::function<void()> onReady,
                       std::function<void()> onAnswer) {
    if (!AdRewardService::HasReward(reward)) return;
    // Without a page there is nobody to tell, but the handler still requests the reward. A handler
    // bound to the closed page would not.
    if (!page) return AdRewardService::SetEventHandler([reward] { AdRewardService::RequestReward(reward); }, {});
    const auto answered = [onAnswer](const std::shared_ptr<AdRewardResultArgs>& result) {
        const auto* error = dynamic_cast<const AdRewardErrorArgs*>(result.get());
        // A result that isn't an error gives null here. An error without a text shows no popup,
        // but `onAnswer` is called in each case.
        if (error && error->ErrorLangID != ClientText{})
            OrvaneUIManager::YesPopup(ClientTextExtensions::GetText(error->ErrorLangID));
        onAnswer();
    };
    AdRewardService::SetEventHandler(
        Bound(page, [=] { AdRewardService::RequestReward(reward).Then(page, answered); }), Bound(page, onReady));
}
