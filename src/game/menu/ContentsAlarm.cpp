#include "game/menu/ContentsAlarm.h"

#include "engine/PerRun.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/hub/MultiGameManager.h"
#include "ground/net/NetworkManager.h"
#include "user/badges/InducingObject.h"

#include <map>

#define ALARM_ROW(name, key, keptFor) {{ServerAlarmContentsType::key, ServerAlarmType::keptFor}},
DEFINE_ENUM_WITH(AlarmContentsType, ALARM_CONTENTS, ALARM_ROW)

namespace ContentsAlarm {
namespace {

struct Context {
    bool isOn = false;
    Signal<bool> listeners;
};
PerRun<std::map<const AlarmContentsType*, Context>> contentsAlarmDic;

Context& ContextOf(const AlarmContentsType* type) {
    if (contentsAlarmDic->empty()) {
        NetworkManager::Instance()->OnLoadUserInfo.Add(nullptr, [] { ResetAllAlarm(ServerAlarmType::User); });
        MultiGameManager::Instance()->OnCurrCharDataLoaded.Add(nullptr,
                                                               [] { ResetAllAlarm(ServerAlarmType::Character); });
    }
    return (*contentsAlarmDic)[type];
}

bool Matches(const AlarmContentsType& type, ServerAlarmType targetType) {
    return targetType == ServerAlarmType::All || targetType == type.Value;
}

// The game's own reactions, which outlast every reset.
void React(const AlarmContentsType& type, bool on) {
    using enum ServerAlarmContentsType;
    switch (type.Key) {
    case MailGift:
    case MailTicket:
    case MailBuddy:
        return InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::MAIL,
                                        GetContensAlarm(AlarmContentsType::MAIL_GIFT) ||
                                            GetContensAlarm(AlarmContentsType::MAIL_TICKET) ||
                                            GetContensAlarm(AlarmContentsType::MAIL_BUDDY));
    case FriendRequest:
        InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::COMMUNITY, on);
        return FriendManager::Instance()->SetInducing(FriendManager::TabType::FriendRequest, on);
    case GuildRequest: return GuildManager::Instance()->SetNewJoinList(on);
    case GuildBoard: return GuildManager::Instance()->SetNewBoard(on);
    default: return;
    }
}

} // namespace

void ApplyAlarms(ServerAlarmType targetType, int bits) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (Matches(type, targetType)) ApplyAlarm(&type, bits >> static_cast<int>(type.Key) & 1);
}

void RaiseAlarms(int bits) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (bits >> static_cast<int>(type.Key) & 1) ApplyAlarm(&type, true);
}

void ApplyAlarm(const AlarmContentsType* type, bool on) {
    if (!type) return;
    ContextOf(type).isOn = on;
    ContextOf(type).listeners(on);
    React(*type, on);
}

bool GetContensAlarm(const AlarmContentsType* type) { return ContextOf(type).isOn; }

void ResetAllAlarm(ServerAlarmType targetType) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (Matches(type, targetType)) ContextOf(&type) = {};
}

Signal<bool>& Listeners(const AlarmContentsType* type) { return ContextOf(type).listeners; }

} // namespace ContentsAlarm
