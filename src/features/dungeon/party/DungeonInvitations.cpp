// Invitations into party dungeons, and rooms advertised in the chat, as received in the field. If the room is on
// another game server, the client first switches to that server, and then sends the player's acceptance again.
#include "engine/PerRun.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/chat/ChattingUI.h"
#include "game/chat/ui/ChattingTemplate.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"

namespace {

constexpr int InvitedText = 262802, NotStartableText = 260889, NoRoomText = 260890;

struct OtherServer {
    int channel = 0;
    std::string accountKey;
};

struct Invitation {
    int inviter = 0, room = 0;
    const DungeonData* dungeon = nullptr;
    std::optional<OtherServer> server;
};
using InvitationKey = std::pair<int, int>; // the inviting player's cid, and the room

PerRun<std::map<InvitationKey, Ref<OrvaneUIControl>>> asked; // open invitation popups
// handlers that send the acceptance again after the change of server
PerHero<std::shared_ptr<Handlers>> waitsForServer;

Record AnswerTo(const Invitation& invitation) {
    const Record answer = Keys({{"1", invitation.room}, {"2", invitation.inviter}});
    if (invitation.server) {
        answer->PutInt("3", invitation.server->channel);
        answer->PutString("4", invitation.server->accountKey);
    }
    return answer;
}

void Reject(const Invitation& invitation) { Protocol::RESULT_DUNGEON_INVITE_REJECT->Send(AnswerTo(invitation)); }

void ForgetWaiting() { *waitsForServer = nullptr; }

/// Sends the acceptance again as soon as the game has started on the other server.
void AcceptThere(std::function<void()> accept) {
    *waitsForServer = std::make_shared<Handlers>();
    const auto onceItPlays = [accept] {
        GameSettingsManager::Instance()->OnStartGame.Add(waitsForServer->get(), [accept] {
            ForgetWaiting();
            // process the delayed messages of the join first, since another change of map would drop them
            NetworkManager::Instance()->DequeueDelayedProtocol();
            accept();
        });
    };
    NetworkManager::Instance()->OnCompleteChangeServer.Add(waitsForServer->get(), onceItPlays);
}

/// Requests to enter a room; the room's description arrives in a later message. If refused, the player stays where they
/// are.
void AskForRoom(const Protocol* command, const Record& payload, std::function<void(const ResultCode*)> onRefused) {
    OwnChannel().OnRequest();
    const auto refuse = [=](const ResultCode* code) {
        ForgetWaiting();
        OwnChannel().OnRefused();
        onRefused(code);
    };
    const auto answered = [=](bool isSuccess, const Record&, const ResultCode* code) {
        if (!isSuccess) refuse(code);
    };
    if (!command->Send(payload, answered)) refuse(nullptr);
}

void Accept(const Invitation& invitation) {
    if (!DungeonTerms::HoldsWeapon()) return Reject(invitation);
    const Record answer = AnswerTo(invitation);
    answer->PutInt("5", invitation.dungeon->dungeon_id);
    if (invitation.server) {
        Invitation there = invitation;
        there.server.reset();
        AcceptThere([there] { Accept(there); });
    } else {
        *GameScene_PlayDungeon::dungeonCreateData = DungeonCreateData(*invitation.dungeon);
    }
    AskForRoom(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE, answer, [](const ResultCode*) {});
}

// Asking the player.

void AskInvited(const Invitation& invitation, const std::string& inviterName) {
    const InvitationKey key{invitation.inviter, invitation.room};
    const std::string question =
        FilledText(InvitedText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(inviterName)},
                                 {ReplacingValueType::DUNGEON_NAME, invitation.dungeon->GetDungeonName()}});
    const auto popup = OrvaneUIManager::YesNoPopup(question, [=] {
        asked->erase(key);
        for (const auto& [other, open] : std::map(*asked))
            if (open) open->Close(); // closing a popup rejects its invitation
        Accept(invitation);
    });
    if (!popup) return Reject(invitation);
    (*asked)[key] = popup;
    popup->OnClose.Add(nullptr, [=] { // closed in any way except "yes"
        if (asked->erase(key)) Reject(invitation);
    });
}

bool HasTicket(const DungeonData& dungeon) {
    return !DungeonCreateData(dungeon).CostsTicket() || OwnData().GetDungeonTicket(dungeon.DungeonType()) > 0;
}

bool MayBeAsked(const std::string& inviter, int cid) {
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    return GameSceneManager::Instance()->CurScene() == GameScene::Field &&
           !GameSettingsManager::Instance()->IsTimeLimitField && !(chat && chat->IsBlackUser(inviter, cid));
}

} // namespace

FIELD_PUSH(RESULT_DUNGEON_REQUEST_FRIEND, OnResult_InviteFriend) {
    const RecordReader read("invitation", *push);
    Invitation invitation;
    read("2", invitation.inviter)("4", invitation.room);
    const std::string inviter = read.Get<std::string>("3");
    if (read.Has("6") && read.Has("7")) invitation.server = OtherServer{read.Get<int>("7"), read.Get<std::string>("6")};
    invitation.dungeon = DungeonDataManager::Instance()->GetDungeonInfoDataByID(read.Get<int>("5"));
    if (asked->contains({invitation.inviter, invitation.room})) return; // the popup is already open
    if (!invitation.dungeon || !MayBeAsked(inviter, invitation.inviter)) return Reject(invitation);
    if (!HasTicket(*invitation.dungeon)) return DungeonTerms::OfferReset(*invitation.dungeon);
    AskInvited(invitation, inviter);
}

// Rooms advertised in the chat.

void DungeonCommands::RequestDungeonPromotion(const DungeonData* dungeon) {
    if (dungeon) Protocol::DUNGEON_PROMOTION->Send(Keys({{"1", dungeon->dungeon_id}}));
}

FIELD_PUSH(DUNGEON_PROMOTION, DungeonPromotionHandler) {
    const RecordReader read("promotion", *push);
    if (!read.Has("2")) return; // the reply to the player's own advertisement
    DungeonPromoteData promotion;
    read("2", promotion.inviterName)("3", promotion.dungeonKey)("4", promotion.currentCount)("5", promotion.uid)(
        "6", promotion.cid);
    if (read.Has("7") && read.Has("9")) promotion.changeServerInfo = {read.Get<int>("7"), read.Get<std::string>("9")};
    promotion.dungeonData = DungeonDataManager::Instance()->GetDungeonInfoDataByID(read.Get<int>("1"));
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    if (promotion.dungeonData && chat) chat->AddChatDic(ChatData::DungeonPromotion(promotion));
}

static void OnPromotionRefused(const ResultCode* code) {
    if (code == ResultCode::DUNGEON_NOT_START_CONDITION) OrvaneUIManager::YesPopup(NotStartableText);
    if (code == ResultCode::DUNGEON_CREATE_FAIL) OrvaneUIManager::YesPopup(NoRoomText);
}

void DungeonCommands::SendAcceptDungeonPromotion(int dungeonKey, int dungeonId, bool needServerChange,
                                                 const std::string& accountKey, int channel) {
    const DungeonData* dungeon = DungeonDataManager::Instance()->GetDungeonInfoDataByID(dungeonId);
    if (!dungeon || !DungeonTerms::HoldsWeapon()) return;
    const Record payload = Keys({{"1", dungeonKey}, {"2", dungeonId}});
    if (needServerChange) {
        payload->PutInt("3", channel);
        payload->PutString("4", accountKey);
        AcceptThere([=] { SendAcceptDungeonPromotion(dungeonKey, dungeonId, false, {}, 0); });
    } else {
        *GameScene_PlayDungeon::dungeonCreateData = DungeonCreateData(*dungeon);
    }
    AskForRoom(Protocol::REQUEST_DUNGEON_ENTER_PROMOTION, payload, OnPromotionRefused);
}

IMPLEMENT_HOOK(JoinPromotedDungeon, [](const DungeonPromoteData& promotion) {
    if (!OwnChannel().MayChoose()) return;
    const auto& server = promotion.changeServerInfo;
    DungeonCommands::SendAcceptDungeonPromotion(promotion.dungeonKey, promotion.dungeonData->dungeon_id,
                                                server.has_value(), server ? server->accountKey : "",
                                                server ? server->serverKey : 0);
});
