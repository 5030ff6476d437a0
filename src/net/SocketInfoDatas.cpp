/*
 * Keeps the list of connections and ends them in two steps. A connected socket is told to
 * disconnect and its follow-up waits in `leaving`; UpdateFunction runs it once the socket has gone
 * from the list. One that is null or not connected is dropped and followed up at once.
 */
#include "net/SocketInfoDatas.h"

#include "net/SocketInfo.h"

std::shared_ptr<SocketInfo> SocketInfoDatas::Get(const std::function<bool(SocketInfo&)>& wanted) const {
    for (const auto& socket : socketList)
        if (wanted(*socket)) return socket;
    return nullptr;
}

Ref<SocketInfo> SocketInfoDatas::Find() const { return socketList.empty() ? nullptr : socketList.front().get(); }
Ref<SocketInfo> SocketInfoDatas::Find(Ref<ServerClient> client) const {
    return Get([&](SocketInfo& each) { return client == &each.serverClient; }).get();
}
Ref<SocketInfo> SocketInfoDatas::Find(eSocketType socketType) const {
    return Get([&](SocketInfo& each) { return each.socketType == socketType; }).get();
}

void SocketInfoDatas::End(const std::shared_ptr<SocketInfo>& socket, std::function<void()> then) {
    if (socket && socket->isConnected()) {
        socket->Disconnect();
        leaving.push_back({&socket->serverClient, std::move(then)});
    } else {
        std::erase(socketList, socket);
        then();
    }
}

void SocketInfoDatas::Add(const std::shared_ptr<SocketInfo>& target, std::function<void()> action) {
    const auto old = Get([&](SocketInfo& each) { return each.socketType == target->socketType; });
    // The new socket joins after the old one has left, so a search by type can't find the old one
    // in its place.
    End(old, [this, target, action = std::move(action)] {
        socketList.push_back(target);
        if (action) action();
    });
}

void SocketInfoDatas::Remove(Ref<ServerClient> client, std::function<void(bool)> action) {
    End(Get([&](SocketInfo& each) { return client == &each.serverClient; }), [action = std::move(action)] {
        if (action) action(true);
    });
}

void SocketInfoDatas::RemoveAll() {
    // Follow-ups that still wait are dropped, not run.
    leaving.clear();
    const auto ended = std::exchange(socketList, {}); // each says goodbye as it goes
}

void SocketInfoDatas::UpdateFunction() {
    // Listeners may add and remove connections, this one too.
    for (size_t i = 0; i < socketList.size(); i++) {
        // This copy keeps the socket alive if a listener takes it from the list.
        const auto socket = socketList[i];
        socket->serverClient.ProcessEvents();
    }
    for (size_t i = 0; i < leaving.size(); i++) {
        if (Find(leaving[i].client)) continue;
        const auto then = std::move(leaving[i].then);
        // The next entry moves into this slot, so the index steps back. At 0 it wraps round, and
        // the loop's increment brings it to 0 again.
        leaving.erase(leaving.begin() + static_cast<std::ptrdiff_t>(i--));
        then();
    }
}
