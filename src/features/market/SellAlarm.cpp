#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/ContentsAlarm.h"
#include "game/menu/PushBarUI.h"

/// Something of the player's has been sold: the proceeds wait in the mailbox.
FIELD_PUSH(RESULT_MARKET_SELL_ALARM, OnSold) {
    ContentsAlarm::ApplyAlarm(AlarmContentsType::MAIL_GIFT, true);
    const auto field = BattleFieldUI::Instance();
    if (field && field->m_pushBarUI) field->m_pushBarUI->AddOrder({E_PUSHBAR_ORDER_TYPE::EXCHANGE, {0}});
}
