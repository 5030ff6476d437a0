#pragma once
#include "game/hud/PushBarOrder.h"
#include "user/badges/NewsWorth.h"

#include <string>

/// The text of an order, as shown on the push bar.
struct PushBarUINotiSlotData {
    explicit PushBarUINotiSlotData(const OrderType_PushBar& order);
    void Open() const; // called when the notice is tapped
    void Lapse();      // turns a question that wasn't seen in time into a note about it

    E_PUSHBAR_ORDER_TYPE OrderType;
    int Index;
    std::shared_ptr<PartyInviteMember> InviteInfo;
    bool UseBasicView = true; // if false, the notice is a question with two buttons
    std::string Title, Description, Icon;
    float Life = 2;
    NewsWorth worth; // for a question: how long the other player waits
};
