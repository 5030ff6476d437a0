#include "game/hub/FieldPush.h"
#include "game/hud/PushBarOrder.h"
#include "user/badges/ContentsAlarm.h"

/// Received when something of the player's has been sold. The money is in the mailbox.
FIELD_PUSH(RESULT_MARKET_SELL_ALARM, OnSold) {
    ContentsAlarm::ApplyAlarm(AlarmContentsType::MAIL_GIFT, true);
    AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::EXCHANGE});
}
