#include "features/social/motion/SocialMotionItemConsumer.h"

#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

void SocialMotionItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    constexpr int learned = 261497, failed = 261498;
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INFOR_POPUP,
        std::make_shared<CommonPopup_Infor>(cText::GetText(isSuccess ? learned : failed), 2.f));
    if (isSuccess) SocialMotionDataManager::Instance()->RefreshUpdateKey();
}
