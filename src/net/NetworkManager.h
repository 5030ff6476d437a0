#pragma once
#include "core/Singleton.h"
#include "engine/Device.h"
#include "net/NetworkStateType.h"
#include "net/OrvaneServerInfo.h"
#include "net/Protocol.h"
#include "net/SocketInfoDatas.h"

/// The connection to the servers.
class NetworkManager : public SingletonGameObject<NetworkManager> {
public:
    OrvaneServerInfo orvaneServerInfo;
    SocketInfoDatas socketInfoDatas;
    static std::string OrvaneGameVersion(); // "v" and the bundle's version
    static eNetworkConnectType NETWORK_CONNECT_TYPE(); // how the connection last started again
    Device::Reachability curNetReachability = Device::Reachability::NotReachable;

    const NetworkStateType* NetState() const { return netState; }
    void SetNetState(const NetworkStateType* state);

    // The key and initial vector of the game's data, as hexadecimal texts; empty before the server has sent them.
    std::string AES_KEY, AES_IV;

    // The road of every command.
    bool SendProtocol(const Protocol* protocol);
    bool IsSendPriorityQueueingType(const Protocol* protocol) const;
    void RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply);
    /// Watches for a reply; with the mask the player can touch nothing meanwhile.
    void AddResponseCheck(const Protocol* protocol, bool enableMask);
    void RemoveResponseCheck(const Protocol* protocol);
    /// Delivers the replies that waited while a map or a scene was loading.
    void DequeueDelayedProtocol();

    /// Back to the title, or to the game server if that will do; with a message, once the player has read it.
    void Execute_RestartApp(eNetworkConnectType connectType);
    void Execute_RestartApp(eNetworkConnectType connectType, const std::string& message);
    /// Queues a message of the connection. Without a cancel action it has one button.
    void Execute_ErrorPopup(const std::string& message, std::function<void()> confirm, std::function<void()> cancel);
    void Execute_QuitApp(float delayTime);

    void OnFrame() override { socketInfoDatas.UpdateFunction(); }

private:
    const NetworkStateType* netState = NetworkStateType::None;
};
