/*
 * Turns the wish for a shorter wait into one popup: a reason for refusing, or a question that
 * leads to the ad. Quota, cooldown and loading are checked in that order, and the first obstacle
 * decides the text.
 */
#include "app/services/ads/OfferShorterWait.h"

#include "app/services/ads/AdRewardService.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

void OfferShorterWait(AdRewardType reward) {
    constexpr int question = 269514, coolingDown = 269515, usedUp = 269516, noAd = 269789;
    if (!AdRewardService::IsActivated()) return;
    if (AdRewardService::ExceedDailyQuota(reward)) return OrvaneUIManager::YesPopup(usedUp);
    if (AdRewardService::RemainCoolTime(reward)) return OrvaneUIManager::YesPopup(coolingDown);
    if (!AdRewardService::IsLoaded()) return OrvaneUIManager::YesPopup(noAd);
    const AdvertisementData* data = AdvertisementDataManager::Instance()->Get(reward);
    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(question));
    // Without a data row the question offers 0 minutes.
    text.AddValue(ReplacingValueType::MINUTE, data ? data->value : 0);
    OrvaneUIManager::YesNoPopup(text.Replace(), [reward] {
        // Asked again, because the quota, cooldown or loaded ad can change while the question is
        // open.
        if (AdRewardService::IsPossibleReward(reward)) AdRewardService::Show();
    });
}
