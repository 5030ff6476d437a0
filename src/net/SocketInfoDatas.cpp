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

void SocketInfoDatas::Add(const std::shared_ptr<SocketInfo>& target, std::function<void()> action) {
    const auto old = Get([&](SocketInfo& each) { return each.socketType == target->socketType; });
    const auto finish = [this, target, action, client = Ref(old ? &old->serverClient : nullptr)](bool result) {
        std::erase_if(socketList, [&](const auto& each) { return client == &each->serverClient; });
        if (result) socketList.push_back(target);
        if (action) action();
    };
    if (old && old->isConnected()) old->Disconnect(finish);
    else finish(true);
}

void SocketInfoDatas::Remove(Ref<ServerClient> client, std::function<void(bool)> action) {
    const auto finish = [this, client, action](bool result) {
        std::erase_if(socketList, [&](const auto& each) { return client == &each->serverClient; });
        if (action) action(result);
    };
    const auto socket = Find(client);
    if (socket && socket->isConnected()) socket->Disconnect(finish);
    else finish(true);
}

void SocketInfoDatas::RemoveAll() {
    const auto ended = std::move(socketList); // each says goodbye as it goes
    socketList.clear();
}

void SocketInfoDatas::UpdateFunction() {
    // Listeners may add and remove connections, this one too.
    for (size_t i = 0; i < socketList.size(); i++) {
        const auto socket = socketList[i];
        socket->serverClient.ProcessEvents();
    }
}
