#include "features/social/friends/FriendShipAccept.h"

#include "game/friends/FriendManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/badges/ContentsAlarm.h"

COMPONENT(FriendShipAcceptSlot);
COMPONENT(FriendShipAccept);

void FriendShipAcceptSlot::NameFields(Fields& f) {
    FriendSlotBase::NameFields(f);
    f.Action("Accept", &FriendShipAcceptSlot::Accept);
    f.Action("Refuse", &FriendShipAcceptSlot::Refuse);
}

void FriendShipAcceptSlot::SendResult(bool result) {
    if (std::exchange(isAlreadySent, true) && Protocol::FRIEND_REQUEST_PROC->IsRequesting()) return;
    FriendManager::Instance()->Request_AcceptFriend(Data(), result);
}

void FriendShipAccept::NameFields(Fields& f) {
    slots.NameFields(f);
    f("acceptAllButton", acceptAllButton);
    f.Action("AcceptAllRequest", &FriendShipAccept::AcceptAllRequest);
}

void FriendShipAccept::OnWake() {
    AcceptFriendList& requests = FriendManager::Instance()->m_AcceptFriendList;
    requests.OnAddFriend.Add(this, [this](const Friend& player) {
        slots.Add(player);
        UpdateAcceptAll();
    });
    requests.OnRemoveFriend.Add(this, [this](const Friend& player) {
        slots.Remove(player);
        UpdateAcceptAll();
    });
    requests.OnClearList.Add(this, [this] {
        slots.Clear();
        UpdateAcceptAll();
    });
    ContentsAlarm::On(AlarmContentsType::FRIEND_REQUEST, this, &FriendShipAccept::OnNewRequest);
    slots.Show(*requests.MainList);
    UpdateAcceptAll();
}

void FriendShipAccept::UpdateAcceptAll() { acceptAllButton->SetBlock(slots.list.empty()); }

void FriendShipAccept::RefreshUpdateKey() { FriendManager::Instance()->m_AcceptFriendList.TryUpdate(); }

void FriendShipAccept::OnNewRequest(bool isNew) {
    if (isNew && Object().ActiveInScene()) RefreshUpdateKey();
}

void FriendShipAccept::AcceptAllRequest() {
    for (const auto& each : std::vector(slots.list)) each->SendResult(true);
}
