#include "engine/DateTime.h"
#include "game/chat/ChatCommands.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/net/ResultCode.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

/// Sends a chat message to all players. Has a cooldown.
class MegaphoneItemConsumer : public ItemConsumer {
public:
    bool CanUse() override;
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

ITEM_CONSUMER(MEGAPHONE_ITEM, MegaphoneItemConsumer);

static constexpr int RestingText = 269897;

bool MegaphoneItemConsumer::CanUse() {
    if (!baseItem ||
        AccountDataManager::Instance()->GetMegaphoneAvailableTime(baseItem->m_Data->m_nMinValue) <= DateTime::UtcNow())
        return true;
    ChatNotice::Popup(RestingText);
    return false;
}

void MegaphoneItemConsumer::SendRequest() {
    Ask(Keys({{"1", baseItem->m_nNo}, {"7", CommonUtil::PurificationOfLanguage(strValue)}}));
}

void MegaphoneItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (isSuccess) {
        if (baseItem) AccountDataManager::Instance()->UpdateMegaphoneAvailableTime(baseItem->m_Data->m_nMinValue);
    } else if (reply && code == ResultCode::REPORT_LIMIT && reply->ContainsKey("cl"))
        TellInField(ChatCommands::TimeLeftText(reply->GetLong("cl")));
}
