/*
 * Turns a question and a price into a request for the yes/no popup with a price, and opens it. A
 * text id is first resolved to its text. The price is passed as plain digits: 1500 becomes "1500".
 */
#include "ground/ui/widgets/popups/AskWithPrice.h"

#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

void AskWithPrice(const std::string& question, int price, const PayType* payType, std::function<void()> onYes) {
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE,
        std::make_shared<CommonPopup_YesOrNo_Show_Price>(question, std::move(onYes), std::to_string(price), payType));
}

void AskWithPrice(int textId, int price, const PayType* payType, std::function<void()> onYes) {
    AskWithPrice(cText::GetText(textId), price, payType, std::move(onYes));
}
