#pragma once
#include "game/hud/PushBarOrder.h"
#include "user/badges/NewsWorth.h"

#include <string>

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
    NewsWorth worth; // of a question: who asks waits no longer
};
