#pragma once
#include "features/social/friends/FriendSlotBase.h"
#include "features/social/friends/FriendTab.h"

class CommonButton;

/// A friend request from another player. The player can answer once, or again if the server refuses, since there may be
/// room later.
class FriendShipAcceptSlot : public FriendSlotBase {
public:
    void SendResult(bool result);
    void NameFields(Fields& f) override;

private:
    void Accept() { SendResult(true); }
    void Refuse() { SendResult(false); }
    bool isAlreadySent = false;
};

class FriendShipAccept : public FriendTab {
public:
    void RefreshUpdateKey() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void OnNewRequest(bool isNew);
    void AcceptAllRequest();
    void UpdateAcceptAll();
    FriendSlots<FriendShipAcceptSlot> slots;
    Ref<CommonButton> acceptAllButton;
};
