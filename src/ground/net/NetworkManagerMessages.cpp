#include "engine/Clock.h"
#include "ground/data/texts/cText.h"
#include "ground/net/MapState.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NewsOfOthers.h"
#include "ground/net/PriorityQueueingType.h"
#include "ground/net/Protocol.h"
#include "ground/net/SocketInfo.h"
#include "ground/net/wire/GSCustom.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

static constexpr int NetworkChangedText = 260537;

static constexpr std::string_view DelayKey = "isOutOfOrder"; // added by the client, never sent

bool NetworkManager::CheckNetworkReachability(bool showMsg) {
    const auto now = Device::NetworkReachability();
    const bool reachable = now != Device::Reachability::NotReachable;
    const bool same = reachable && now == curNetReachability;
    if (!same && showMsg)
        Execute_RestartApp(eNetworkConnectType::RECONNECT,
                           cText::GetText(reachable ? NetworkChangedText : NoNetworkText));
    curNetReachability = now;
    return same;
}

bool NetworkManager::isGameLoading() {
    const MapState map = CurrentMapState();
    return map == MapState::Awaited || map == MapState::Building || GameSceneManager::Instance()->SceneChanging;
}

// Sending.

bool NetworkManager::IsSendPriorityQueueingType(const Protocol* protocol) const {
    return isQueueingProtocol() && PriorityQueueingType::GetPriorityQueueingType(protocol->Key);
}

bool NetworkManager::SendProtocol(const Protocol* protocol) {
    const auto game = socketInfoDatas.Find(eSocketType::GAME);
    if (!game || !game->takesCommands() || !CheckNetworkReachability(true)) {
        protocol->DequeuePayload();
        return false;
    }
    std::vector<WaitingReplies::Reply> overtaken;
    if (const auto* move = PriorityQueueingType::GetPriorityQueueingType(protocol->Key)) {
        overtaken = ClearPriorityQueue();
        for (const std::string_view key : move->rcvKeyArr) {
            const Protocol* awaited = key.empty() ? nullptr : Protocol::GetByKey(key);
            if (!awaited) continue;
            // Some replies don't block input: while fishing, the player must be able to keep tapping.
            if (awaited->type != Protocol::Client) AddResponseCheck(awaited, awaited->type != Protocol::ReqRes_N);
            waitingProtocolList.push_back(awaited->Key);
        }
        // After a change of server that keeps the map, the server doesn't send who is on it.
        const auto payload = protocol->OldestPayload();
        if (protocol == Protocol::JOIN_GAME_MAP && payload && payload->ContainsKey("2") && !m_bPartyMapMove)
            RemoveWaitingProtocolList(Protocol::RESULT_FIELDMAP_ALL_CHARINFO->Key);
    }
    game->Send(protocol);
    Drop(overtaken); // last, as their callbacks may do anything
    return true;
}

// Receiving.

void NetworkManager::RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply) {
    const ResultCode* rCode = GSCustom::GetResultCode(reply);
    const bool isNew = !reply->ContainsKey(DelayKey);
    // The time that a ping's reply is held back here isn't network latency.
    if (protocol == Protocol::REQUEST_PING && isNew) pongTime = Clock::Time();

    if (isQueueingProtocol() && rCode == ResultCode::FAIL)
        if (const auto* move = PriorityQueueingType::GetPriorityQueueingType(protocol->Key))
            StopWaitingPriorityQueueing(move, 0);
    const bool tellsOfNewPlace = protocol->type == Protocol::ResOnly && protocol->priorityLevel == Protocol::HIGH;
    if (isNew && tellsOfNewPlace) waitingReplies.ForgetSteps();

    // A change of server is handled immediately. If it succeeds, replies that were held back are dropped
    // (Execute_ChangeServer).
    if (!protocol->IsServerChange) {
        if (isGameLoading()) return EnqueueDelayedProtocol(protocol, reply);
        if (isQueueingProtocol())
            return protocol->Key == waitingProtocolList.front() ? ReceiveOfMove(protocol, reply, rCode)
                                                                : EnqueueDelayedProtocol(protocol, reply);
        // Replies that were held back while the map was loading are handled before this one, unless this one is
        // unimportant.
        if (isNew && !waitingReplies.Empty() && !WaitingReplies::IsFleeting(*protocol, *reply)) {
            EnqueueDelayedProtocol(protocol, reply);
            if (CurrentMapState() != MapState::Starting) DequeueDelayedProtocol();
            return;
        }
    }
    RemoveResponseCheck(protocol, *reply);
    protocol->Receive(reply, rCode);
}

/// Handles the next reply that a change of map needs.
void NetworkManager::ReceiveOfMove(const Protocol* protocol, const std::shared_ptr<GSObject>& reply,
                                   const ResultCode* rCode) {
    RemoveResponseCheck(protocol);
    const bool goesOn = rCode == ResultCode::SUCCESS;
    if (!goesOn) RemoveAllWaitingProtocolList(); // the change was refused: no more replies will come
    protocol->Receive(reply, rCode);
    if (goesOn && isQueueingProtocol()) RemoveWaitingProtocolList(waitingProtocolList.front());
    DequeueDelayedProtocol();
}

void NetworkManager::EnqueueDelayedProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply) {
    if (!WaitingReplies::IsFleeting(*protocol, *reply)) return waitingReplies.Keep(protocol, reply);
    RemoveResponseCheck(protocol, *reply);
    protocol->Drop(reply);
}

void NetworkManager::Drop(const std::vector<WaitingReplies::Reply>& replies) {
    for (const auto& each : replies) {
        if (each.protocol == Protocol::REQUEST_PING) ReceivedPong(); // otherwise no ping would ever be sent again
        each.protocol->Drop(each.message);
    }
}

void NetworkManager::DequeueDelayedProtocol() {
    while (!isGameLoading()) {
        const auto next = waitingReplies.Next(isQueueingProtocol() ? waitingProtocolList.front() : "");
        if (!next) break;
        ExecProtocolData(*next);
    }
    if (masked) UpdateMask(); // the new map may have completed a reconnect
    if (restartAfterLoading != eNetworkConnectType::NONE && !isGameLoading())
        Execute_RestartApp(std::exchange(restartAfterLoading, eNetworkConnectType::NONE));
}

void NetworkManager::ExecProtocolData(const WaitingReplies::Reply& data) {
    const float waited = static_cast<float>(Clock::RealTime() - data.since);
    data.message->PutFloat(DelayKey, waited + GetProtocolDelayedTime(data.message));
    RecvProtocol(data.protocol, data.message);
}

float NetworkManager::GetProtocolDelayedTime(const std::shared_ptr<GSObject>& reply) {
    return reply && reply->ContainsKey(DelayKey) ? reply->GetFloat(DelayKey) : 0;
}

// The replies of a change of map.

void NetworkManager::RemoveWaitingProtocolList(std::string_view key) {
    const Protocol* protocol = Protocol::GetByKey(key);
    if (protocol && protocol->type != Protocol::Client) RemoveResponseCheck(protocol);
    const auto place = std::ranges::find(waitingProtocolList, key);
    if (place != waitingProtocolList.end()) waitingProtocolList.erase(place);
}

void NetworkManager::StopWaitingPriorityQueueing(const PriorityQueueingType* type, size_t removeStartIndex) {
    for (size_t i = removeStartIndex; i < type->rcvKeyArr.size() && !type->rcvKeyArr[i].empty(); i++)
        RemoveWaitingProtocolList(type->rcvKeyArr[i]);
}

void NetworkManager::RemoveAllWaitingProtocolList() {
    while (isQueueingProtocol()) RemoveWaitingProtocolList(waitingProtocolList.front());
}

std::vector<WaitingReplies::Reply> NetworkManager::ClearPriorityQueue() {
    RemoveAllWaitingProtocolList();
    auto parked = waitingReplies.TakeAll();
    for (const auto& each : parked) RemoveResponseCheck(each.protocol, *each.message);
    return parked;
}

// Waiting for replies.

void NetworkManager::AddResponseCheck(const Protocol* protocol, bool enableMask) {
    curNetReachability = Device::NetworkReachability();
    responseWaitList.push_back({protocol, Clock::Time(), enableMask});
    if (enableMask) UpdateMask();
}

void NetworkManager::RemoveResponseCheck(const Protocol* protocol) {
    const auto place = std::ranges::find(responseWaitList, protocol, &ProtocolData::protocol);
    if (place != responseWaitList.end()) responseWaitList.erase(place);
    if (responseWarningUI && responseWarningUI->NpcNo == protocol->msgID())
        std::exchange(responseWarningUI, nullptr)->Close();
    UpdateMask();
}

void NetworkManager::RemoveResponseCheck(const Protocol* protocol, const GSObject& reply) {
    if (!IsNewsOfOthers(protocol, reply)) RemoveResponseCheck(protocol);
}

void NetworkManager::UpdateMask() {
    const bool awaited = std::ranges::any_of(responseWaitList, &ProtocolData::useMask);
    // During a reconnect, the mask stays until the new map has loaded. The connection's own popups can always be
    // pressed.
    SetMask((awaited || (masked && isReconnnecting)) && !responseWarningUI && !errorMsgUI);
}

void NetworkManager::SetMask(bool on) {
    masked = on;
    OrvaneUIManager::Instance()->TurnOnNetworkLoadingUI(on);
    if (const auto input = Kit2dUIManager::Instance()) input->SetInputEnabled(!on);
}
