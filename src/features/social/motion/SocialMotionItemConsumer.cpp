#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/items/ItemConsumer.h"

/// An item that teaches a social motion.
class SocialMotionItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

ITEM_CONSUMER(SOCIAL_MOTION, SocialMotionItemConsumer);

void SocialMotionItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    constexpr int learned = 261497, failed = 261498;
    TellBriefly(isSuccess ? learned : failed);
    if (isSuccess) SocialMotionDataManager::Instance()->RefreshUpdateKey();
}
