#include "ground/ui/widgets/popups/TellBriefly.h"

#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

void TellBriefly(int textId, float seconds, std::function<void()> onClose) {
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INFOR_POPUP,
        std::make_shared<CommonPopup_Infor>(cText::GetText(textId), seconds, std::move(onClose)));
}
