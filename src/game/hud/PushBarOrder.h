#pragma once
#include <memory>

struct PartyInviteMember;

/// With what an order's index means, where it has one.
enum class E_PUSHBAR_ORDER_TYPE : int {
    ITEM, PET,   // free slots
    ACHIEVEMENT, // its name's text id
    QUEST,       // its id
    JOBLVUP,
    CALLNAME,    // the title's id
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

/// Queues a short notice for the field's push bar. Where none is shown, nobody is told.
///     AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::CALLNAME, {titleId}});
void AddPushBarOrder(const OrderType_PushBar& order); // game/menu
