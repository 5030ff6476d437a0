#pragma once
#include <memory>

struct PartyInviteMember;

/// The kinds of notices in the push bar. The comments say what the order's index means for each.
enum class E_PUSHBAR_ORDER_TYPE : int {
    ITEM, PET,   // number of free slots
    ACHIEVEMENT, // text id of its name
    QUEST,       // quest id
    JOBLVUP,
    CALLNAME,    // title id
    PARTY, BLUETHOOTH, GUILD_JOIN_REQUEST, GUILD_QUEST_CLEAR, HOUSING_UPDATE, EXCHANGE, GUILD_HARVEST,
    GROUP_PURCHASE_CALCULATION,
    NONE = 999999,
};

struct OrderData_PushBar {
    int m_nIndex = 0;
    std::shared_ptr<PartyInviteMember> m_PartyInviteMemberData = {};
};

struct OrderType_PushBar {
    E_PUSHBAR_ORDER_TYPE m_eOrderType;
    OrderData_PushBar m_OrderData = {};
};

/// Queues a short notice for the field's push bar. Dropped if there is no push bar.
///     AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::CALLNAME, {titleId}});
void AddPushBarOrder(const OrderType_PushBar& order); // game/menu
