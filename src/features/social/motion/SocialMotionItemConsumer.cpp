#include "features/social/motion/SocialMotionItemConsumer.h"

#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"

void SocialMotionItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    constexpr int learned = 261497, failed = 261498;
    TellBriefly(isSuccess ? learned : failed);
    if (isSuccess) SocialMotionDataManager::Instance()->RefreshUpdateKey();
}
