#pragma once
#include <memory>
#include <string>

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

/// An order put into words.
struct PushBarUINotiSlotData {
    explicit PushBarUINotiSlotData(const OrderType_PushBar& order);
    void Open() const; // what a tap on it leads to
    void Lapse();      // a question that nobody saw in time: what is left to tell of it

    E_PUSHBAR_ORDER_TYPE OrderType;
    int Index;
    std::shared_ptr<PartyInviteMember> InviteInfo;
    bool UseBasicView = true; // else the title is a question, with two buttons
    std::string Title, Description, Icon;
    float Life = 2;
    float OverAt; // in real time: it is no news any more, or who asks waits no longer
};
