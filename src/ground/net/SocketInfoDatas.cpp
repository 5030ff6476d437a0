#include "ground/net/SocketInfoDatas.h"

#include "ground/net/SocketInfo.h"

#include <algorithm>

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
        const Ref<ServerClient> client = &socket->serverClient;
        if (std::ranges::find(leaving, client, &Leaving::client) == leaving.end()) socket->Disconnect();
        leaving.push_back({client, std::move(then)});
    } else {
        std::erase(socketList, socket);
        then();
    }
}

void SocketInfoDatas::Add(const std::shared_ptr<SocketInfo>& target, std::function<void()> action) {
    const auto old = Get([&](SocketInfo& each) { return each.socketType == target->socketType; });
    if (old) return End(old, [this, target, action] { Add(target, action); });
    socketList.push_back(target);
    if (action) action();
}

void SocketInfoDatas::Remove(Ref<ServerClient> client, std::function<void(bool)> action) {
    End(Get([&](SocketInfo& each) { return client == &each.serverClient; }), [action = std::move(action)] {
        if (action) action(true);
    });
}

void SocketInfoDatas::RemoveAll() {
    leaving.clear();
    // Destroying a connection ends it. If its event handler is running, that happens a moment later, and it raises no
    // more events.
    for (const auto& socket : std::exchange(socketList, {})) socket->serverClient.RemoveAllListeners();
}

void SocketInfoDatas::UpdateFunction() {
    // Event handlers may add and remove connections, including this one.
    for (size_t i = 0; i < socketList.size(); i++) {
        const auto socket = socketList[i];
        socket->serverClient.ProcessEvents();
    }
    for (size_t i = 0; i < leaving.size(); i++) {
        if (Find(leaving[i].client)) continue;
        const auto then = std::move(leaving[i].then);
        leaving.erase(leaving.begin() + static_cast<std::ptrdiff_t>(i--));
        then();
    }
}
