#include "engine/Clock.h"
#include "ground/data/texts/cText.h"
#include "ground/net/MapStart.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/PriorityQueueingType.h"
#include "ground/net/Protocol.h"
#include "ground/net/SocketInfo.h"
#include "ground/net/wire/GSCustom.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

static constexpr int NetworkChangedText = 260537;

static constexpr std::string_view DelayKey = "isOutOfOrder"; // the client's own, never sent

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

bool NetworkManager::isGameLoading() { return IsMapAwaited() || GameSceneManager::Instance()->SceneChanging; }

// Out.

bool NetworkManager::IsSendPriorityQueueingType(const Protocol* protocol) const {
    return isQueueingProtocol() && PriorityQueueingType::GetPriorityQueueingType(protocol->Key);
}

bool NetworkManager::SendProtocol(const Protocol* protocol) {
    const auto game = socketInfoDatas.Find(eSocketType::GAME);
    if (!game || !game->takesCommands() || !CheckNetworkReachability(true)) {
        protocol->DequeuePayload();
        return false;
    }
    std::vector<ProtocolData> overtaken;
    if (const auto* move = PriorityQueueingType::GetPriorityQueueingType(protocol->Key)) {
        overtaken = ClearPriorityQueue();
        for (const std::string_view key : move->rcvKeyArr) {
            const Protocol* awaited = key.empty() ? nullptr : Protocol::GetByKey(key);
            if (!awaited) continue;
            // A catch is only an answer: whoever fishes goes on tapping.
            if (awaited->type != Protocol::Client) AddResponseCheck(awaited, awaited->type != Protocol::ReqRes_N);
            waitingProtocolList.push_back(awaited->Key);
        }
        // After a server change that keeps the map nobody tells who is on it.
        const auto payload = protocol->OldestPayload();
        if (protocol == Protocol::JOIN_GAME_MAP && payload && payload->ContainsKey("2") && !m_bPartyMapMove)
            RemoveWaitingProtocolList(Protocol::RESULT_FIELDMAP_ALL_CHARINFO->Key);
    }
    game->Send(protocol);
    Drop(overtaken); // last: their callbacks may do anything
    return true;
}

// In.

/// Whose step it is, by cid; 0 for anything else.
static int WalkerOf(const Protocol* protocol, const GSObject& message) {
    if (protocol != Protocol::REQUEST_FIELD_MOVE_USER && protocol != Protocol::REQUEST_FIELDMAP_ALLSEND) return 0;
    const auto step = message.ContainsKey("1") ? message.GetByteArray("1") : nullptr;
    return step && step->Bytes.size() >= sizeof(int) ? ByteArray(step->Bytes).ReadInt() : 0;
}

/// Nobody misses it later: a gesture, but neither where somebody stands nor what he is called.
static bool IsFleeting(const Protocol* protocol, const GSObject& message) {
    return protocol->priorityLevel == Protocol::LOW && protocol != Protocol::RESULT_OTHER_CHANGE_TITLE &&
           !WalkerOf(protocol, message);
}

/// Out of what waits, those of one walker or of all.
static void ForgetSteps(auto& waiting, int ofWhom = 0) {
    std::erase_if(waiting, [=](const auto& each) {
        const int walker = WalkerOf(each.protocol, *each.savedGsObject);
        return walker && (!ofWhom || walker == ofWhom);
    });
}

void NetworkManager::RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply) {
    const ResultCode* rCode = GSCustom::GetResultCode(reply);
    // Time that the answer to a ping spends parked is not the network's.
    if (protocol == Protocol::REQUEST_PING && !reply->ContainsKey(DelayKey)) pongTime = Clock::Time();

    if (isQueueingProtocol() && rCode == ResultCode::FAIL)
        if (const auto* move = PriorityQueueingType::GetPriorityQueueingType(protocol->Key))
            StopWaitingPriorityQueueing(move, 0);
    // A change of server waits for nothing. What waits is dropped once the order proves good (Execute_ChangeServer).
    const bool canWait = !protocol->IsServerChange;
    const bool isNew = !reply->ContainsKey(DelayKey);
    const bool tellsOfNewPlace = protocol->type == Protocol::ResOnly && protocol->priorityLevel == Protocol::HIGH;
    if (isNew && tellsOfNewPlace) ForgetSteps(delayedMidPriorityList); // they were taken in the old one
    if (canWait && isGameLoading()) return EnqueueDelayedProtocol(protocol, reply);
    // Nothing that counts overtakes what waited for the map.
    const bool othersWait = !delayedHighPriorityList.empty() || !delayedMidPriorityList.empty();
    if (canWait && othersWait && isNew && !isQueueingProtocol() && !IsFleeting(protocol, *reply)) {
        EnqueueDelayedProtocol(protocol, reply);
        if (!IsMapStarting()) DequeueDelayedProtocol();
        return;
    }
    if (canWait && isQueueingProtocol()) {
        if (protocol->Key != waitingProtocolList.front()) return EnqueueDelayedProtocol(protocol, reply);
        RemoveResponseCheck(protocol);
        const bool goesOn = rCode == ResultCode::SUCCESS;
        if (!goesOn) RemoveAllWaitingProtocolList(); // of a refused move nothing more comes
        protocol->Receive(reply, rCode);
        if (goesOn && isQueueingProtocol()) RemoveWaitingProtocolList(waitingProtocolList.front());
        return DequeueDelayedProtocol();
    }
    RemoveResponseCheck(protocol);
    protocol->Receive(reply, rCode);
}

void NetworkManager::EnqueueDelayedProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply) {
    if (IsFleeting(protocol, *reply)) {
        RemoveResponseCheck(protocol);
        return protocol->Drop(reply);
    }
    // A walker's last step counts: who stands still then sends no other, and would be seen elsewhere for ever.
    if (const int walker = WalkerOf(protocol, *reply)) ForgetSteps(delayedMidPriorityList, walker);
    auto& list = protocol->priorityLevel == Protocol::HIGH ? delayedHighPriorityList : delayedMidPriorityList;
    list.push_back({protocol, reply, Clock::ExactRealTime()});
}

void NetworkManager::Drop(const std::vector<ProtocolData>& replies) {
    for (const ProtocolData& each : replies) {
        if (each.protocol == Protocol::REQUEST_PING) ReceivedPong(); // or no ping would ever follow
        each.protocol->Drop(each.savedGsObject);
    }
}

void NetworkManager::DequeueDelayedProtocol() {
    const auto replay = [this](std::vector<ProtocolData>& list, std::vector<ProtocolData>::iterator place) {
        const ProtocolData data = std::move(*place);
        list.erase(place);
        ExecProtocolData(data);
    };
    while (!isGameLoading()) {
        auto& high = delayedHighPriorityList;
        if (!high.empty()) {
            const auto next = std::ranges::find_if(high, [this](const ProtocolData& each) {
                return !isQueueingProtocol() || each.protocol->Key == waitingProtocolList.front();
            });
            if (next == high.end()) break;
            replay(high, next);
        } else {
            if (isQueueingProtocol() || delayedMidPriorityList.empty()) break;
            replay(delayedMidPriorityList, delayedMidPriorityList.begin());
        }
    }
    if (masked) UpdateMask(); // a reconnect may have ended with this map
    if (restartAfterLoading != eNetworkConnectType::NONE && !isGameLoading())
        Execute_RestartApp(std::exchange(restartAfterLoading, eNetworkConnectType::NONE));
}

void NetworkManager::ExecProtocolData(const ProtocolData& data) {
    const float waited = static_cast<float>(Clock::ExactRealTime() - data.t);
    data.savedGsObject->PutFloat(DelayKey, waited + GetProtocolDelayedTime(data.savedGsObject));
    RecvProtocol(data.protocol, data.savedGsObject);
}

float NetworkManager::GetProtocolDelayedTime(const std::shared_ptr<GSObject>& reply) {
    return reply && reply->ContainsKey(DelayKey) ? reply->GetFloat(DelayKey) : 0;
}

// The replies of a move.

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

std::vector<NetworkManager::ProtocolData> NetworkManager::ClearPriorityQueue() {
    RemoveAllWaitingProtocolList();
    auto parked = std::exchange(delayedHighPriorityList, {});
    for (ProtocolData& each : std::exchange(delayedMidPriorityList, {})) parked.push_back(std::move(each));
    for (const ProtocolData& each : parked) RemoveResponseCheck(each.protocol);
    return parked;
}

// Waiting for replies.

void NetworkManager::AddResponseCheck(const Protocol* protocol, bool enableMask) {
    curNetReachability = Device::NetworkReachability();
    responseWaitList.push_back({protocol, nullptr, Clock::Time(), enableMask});
    if (enableMask) UpdateMask();
}

void NetworkManager::RemoveResponseCheck(const Protocol* protocol) {
    const auto place = std::ranges::find(responseWaitList, protocol, &ProtocolData::protocol);
    if (place != responseWaitList.end()) responseWaitList.erase(place);
    if (responseWarningUI && responseWarningUI->NpcNo == protocol->msgID())
        std::exchange(responseWarningUI, nullptr)->Close();
    UpdateMask();
}

void NetworkManager::UpdateMask() {
    const bool awaited = std::ranges::any_of(responseWaitList, &ProtocolData::useMask);
    // A reconnect holds the mask until it is through. The connection's own popups can always be pressed.
    SetMask((awaited || (masked && isReconnnecting)) && !responseWarningUI && !errorMsgUI);
}

void NetworkManager::SetMask(bool on) {
    masked = on;
    OrvaneUIManager::Instance()->TurnOnNetworkLoadingUI(on);
    if (const auto input = Kit2dUIManager::Instance()) input->SetInputEnabled(!on);
}
