#include "features/events/titles/CallNameItemConsumer.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/UIControlType.h"

#include "game/Window.h"
#include "game/user/items/UserItemData.h"

static constexpr int RefusedText = 260497, EarnedText = 260499, HasItText = 263918;

static void Inform(int textId) {
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                   std::make_shared<CommonPopup_Infor>(cText::GetText(textId), 1.f));
}

void CallNameItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (!isSuccess) return Inform(code == ResultCode::ALREADY_USED_COUPON ? HasItText : RefusedText);
    if (!reply->ContainsKey("4")) return;
    const bool granted = reply->GetBool("4");
    Inform(granted ? EarnedText : RefusedText);
    if (granted) OwnData().AddNewTitle(static_cast<int>(baseItem->m_Data->m_nMinValue));
}
