#include "game/chat/ChattingUI.h"
#include "game/events/HotPackageManager.h"
#include "game/field/JoinReply.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/tables/constants/TrackingEvents.h"
#include "ground/net/BackToTheTitle.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/PriorityQueueingType.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/AppsFlyerPlugin.h"

/// The part of the request that all three ways of joining have in common. Also restarts the chat.
static Record JoinRequest(int cid) {
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    if (chat) chat->Init();
    const auto request = std::make_shared<GSObject>();
    request->PutInt("1", cid);
    if (NetworkManager::Instance()->netPlayMode == eGamePlayMode::SINGLE) request->PutBool("3", true);
    request->PutInt("4", chat ? chat->fixedNotiVersion : 0);
    return request;
}

/// Returns to the title, because the hero isn't in any field.
static void LeaveForTheTitle(const ResultCode* code) {
    NetworkManager::Instance()->StopWaitingPriorityQueueing(PriorityQueueingType::Join_Game, 1);
    BackToTheTitle(Protocol::JOIN_GAME_MAP, code);
}

// The first join.

void MultiGameManager::SendJoinGameMap(const DCharSimpleInfo& charSimpleInfo) {
    const Record request = JoinRequest(charSimpleInfo.cid);
    if (!channelInfo.OnRequest()) return;
    if (!HotPackageManager::Instance()->skipShowing()) request->PutByte("5", 0);
    const auto answered = [this, charSimpleInfo](bool isSuccess, const Record& reply, const ResultCode*) {
        OnSendJoinGameMap(isSuccess, reply, charSimpleInfo);
    };
    if (!Protocol::JOIN_GAME_MAP->Send(request, Bound(this, answered))) channelInfo.OnResponse(false);
    AppsFlyerPlugin::CompleteRegist(Constants::Adbrix_JoinGame);
}

void MultiGameManager::OnSendJoinGameMap(bool isSuccess, const Record& reply, const DCharSimpleInfo& charSimpleInfo) {
    if (isSuccess && JoinReply::Enter(*this, reply, charSimpleInfo)) return;
    channelInfo.OnRefused();
    if (isSuccess) LeaveForTheTitle(nullptr); // the server has put the hero into a field that the client can't show
}

// After a reconnect, or on another server.

void MultiGameManager::SendReJoinGameMap() {
    const auto character = FindOwnData();
    if (!character) return;
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode* code) {
        if (isSuccess) OnSendRejoinGameMap(reply);
        else LeaveForTheTitle(code);
    };
    channelInfo.OnRequest(); // the room's contents will follow
    Protocol::JOIN_GAME_MAP->Send(JoinRequest(character->CID), Bound(this, answered));
}

void MultiGameManager::SendJoinGameMap_ServerChange(bool skipFieldMapInfo) {
    const auto character = FindOwnData();
    if (!character) return;
    const Record request = JoinRequest(character->CID);
    if (skipFieldMapInfo) request->PutByte("2", 1);
    channelInfo.OnRequest(); // the room's contents will follow
    const auto answered = [this, skipFieldMapInfo](bool isSuccess, const Record& reply, const ResultCode* code) {
        if (!isSuccess) return LeaveForTheTitle(code);
        const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
        if (!skipFieldMapInfo) OnSendRejoinGameMap(reply);
        // the room's contents will follow; the client's other data is still valid
        else if (chat) chat->SetFixedNotiData(*reply);
        std::exchange(NetworkManager::Instance()->OnCompleteChangeServer, {})();
        using Type = UIControlType;
        for (const Type* type : {Type::GAME_POPUP_PACKAGEAD, Type::GAME_POPUP_HOT_PACKAGE, Type::GAME_POPUP_ATTENDANCE,
                                 Type::GAME_POPUP_REST_REWARD})
            CommonUtil::CloseUIByType(type);
    };
    Protocol::JOIN_GAME_MAP->Send(request, Bound(this, answered));
}

void MultiGameManager::OnSendRejoinGameMap(const Record& reply) {
    const auto character = FindOwnData();
    if (character) JoinReply::Return(*this, reply, *character);
    else LeaveForTheTitle(nullptr);
}

// The server moves the player to another server.

/// Ignores an order without an address, which would only end the current connection, and any order outside the game,
/// where there is no map to continue on.
static bool ChangeServer(const Record& order) {
    if (NetworkManager::Instance()->NetState() != NetworkStateType::InGame) return false;
    const RecordReader read("change of server", *order);
    if (read.Get<std::string>("1").empty() || read.Get<int>("2") <= 0) return false;
    return NetworkManager::Instance()->Execute_ChangeServer(order, false);
}

FIELD_PUSH(REQUEST_CHANGE_DUNGEONROOM, OnResult_ChangeServer) { ChangeServer(push); }
static const FieldPush promoted(Protocol::REQUEST_CHANGE_DUNGEONROOM_PROMOTION, OnResult_ChangeServer);

FIELD_PUSH(DEBUG_MOVE_SERVER_INFO, OnReceiveDebugMoveServer) {
    const auto network = NetworkManager::Instance();
    if (!ChangeServer(push)) return;
    hub.channelInfo.OnRequest();
    network->OnCompleteChangeServer.Add(&hub, [network] {
        GameSceneManager::Instance()->LoadScene(GameScene::Field);
        network->RemoveResponseCheck(Protocol::DISCONNECT_GAME);
    });
}
