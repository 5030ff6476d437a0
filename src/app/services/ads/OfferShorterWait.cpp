#include "app/services/ads/OfferShorterWait.h"

#include "app/services/ads/AdRewardService.h"
#include "ground/data/tables/events/AdvertisementDataManager.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

void OfferShorterWait(AdRewardType reward) {
    constexpr int question = 269514, coolingDown = 269515, usedUp = 269516, noAd = 269789;
    if (!AdRewardService::IsActivated()) return;
    const auto refuse = [](int text) { OrvaneUIManager::YesPopup(cText::GetText(text)); };
    if (AdRewardService::ExceedDailyQuota(reward)) return refuse(usedUp);
    if (AdRewardService::RemainCoolTime(reward)) return refuse(coolingDown);
    if (!AdRewardService::IsLoaded()) return refuse(noAd);
    const AdvertisementData* data = AdvertisementDataManager::Instance()->Get(reward);
    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(question));
    text.AddValue(ReplacingValueType::MINUTE, data ? data->value : 0);
    OrvaneUIManager::YesNoPopup(text.Replace(), [reward] {
        if (AdRewardService::IsPossibleReward(reward)) AdRewardService::Show();
    });
}
