// The members and invited players of a party dungeon's room.
#include "features/dungeon/party/CropPartySidebar.h"
#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/guild/GuildManager.h"
#include "game/hub/OtherPlayers.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "game/party/PartySidebar.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"

#include <algorithm>

using eSlotType = DungeonMember::eSlotType;

static constexpr int WaitingForText = 926019;
static constexpr int PartyNameText = 262800, NoCropText = 263531, CropOverText = 263532, PlaceTakenText = 260440;
static constexpr int InvitedAlready = 99, HereAlready = 100;

bool DungeonMember::IsReady() const {
    return SlotType == eSlotType::LEADER || IsOwnCharacter(CID) || (isEnterRoom && isReady);
}

void GameScene_PlayDungeon::RefreshRoom() {
    if (waitingRoomUI) waitingRoomUI->DoRefreshUI();
}

// Places.

void GameScene_PlayDungeon::SetDungeonMembers(const std::vector<int>& slots, int leaderIndex) {
    const auto before = std::exchange(dungeonMemberArr, {});
    for (int i = 0; i < std::ssize(dungeonMemberArr); i++) {
        const int cid = i < std::ssize(slots) ? slots[i] : 0;
        Member& member = dungeonMemberArr[i];
        member.Init(cid < 0 ? eSlotType::INVITING : i == leaderIndex ? eSlotType::LEADER : eSlotType::PLAYER, i, cid);
        for (const Member& each : before) // members may have moved to other places
            if (each.CID != 0 && each.CID == member.CID) member.isReady = each.isReady;
        if (member.SlotType == eSlotType::LEADER && party) party->ChangePartyLeader(member.CID);
    }
    OnChangeDungeonMember();
}

void GameScene_PlayDungeon::SetDungeonMember(eSlotType type, int index, int cid) {
    if (index < 0 || index >= std::ssize(dungeonMemberArr)) return;
    dungeonMemberArr[index].Init(type, index, cid);
    OnChangeDungeonMember();
}

void GameScene_PlayDungeon::SetDungeonLeader(int index) {
    for (Member& member : dungeonMemberArr) {
        if (!member.IsPlayer()) continue;
        member.SlotType = member.Index == index ? eSlotType::LEADER : eSlotType::PLAYER;
        if (member.SlotType == eSlotType::LEADER && party) party->ChangePartyLeader(member.CID);
    }
    RefreshRoom();
}

void GameScene_PlayDungeon::RemoveDungeonMember(int cid) {
    for (int i = 0; i < std::ssize(dungeonMemberArr); i++)
        if (dungeonMemberArr[i].CID == cid) dungeonMemberArr[i].Init(eSlotType::EMPTY, i, 0);
    OnChangeDungeonMember();
}

const DungeonMember* GameScene_PlayDungeon::FindDungeonMemberByCID(int cid) const {
    const auto found = std::ranges::find(dungeonMemberArr, cid, &Member::CID);
    return found == dungeonMemberArr.end() ? nullptr : &*found;
}
const DungeonMember* GameScene_PlayDungeon::FindDungeonLeader() const {
    const auto found = std::ranges::find(dungeonMemberArr, eSlotType::LEADER, &Member::SlotType);
    return found == dungeonMemberArr.end() ? nullptr : &*found;
}
bool GameScene_PlayDungeon::IsLeader() const {
    const Member* leader = FindDungeonLeader();
    return leader && IsOwnCharacter(leader->CID);
}
bool GameScene_PlayDungeon::IsAllMemberReady() const {
    return std::ranges::all_of(dungeonMemberArr,
                               [](const Member& each) { return each.SlotType == eSlotType::EMPTY || each.IsReady(); });
}
bool GameScene_PlayDungeon::IsFullParty() const {
    const size_t places = std::min<size_t>(dungeonCreateData->createData->max_user_count, dungeonMemberArr.size());
    return std::ranges::none_of(std::span(dungeonMemberArr).first(places),
                                [](const Member& each) { return each.SlotType == eSlotType::EMPTY; });
}

std::string GameScene_PlayDungeon::WaitingText() const {
    std::string names;
    for (const int cid : late)
        if (const auto data = CharacterManager::Instance()->GetUserCharacterData(cid))
            names += (names.empty() ? "" : ", ") + CustomTextMesh::StripSymbols(data->Name());
    return names.empty() ? cText::GetText(WaitingForAllText)
                         : FilledText(WaitingForText, {{ReplacingValueType::USER_NAME, names}});
}

// Joining and leaving.

void GameScene_PlayDungeon::OnResult_OtherPlayer_Enter(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    int cid = 0;
    if (reply->ContainsKey("1")) {
        const auto newcomer = OtherPlayers::ProcessCharInfoPacket(reply->GetGSObject("1"), true, 0);
        if (newcomer) cid = newcomer->CID;
    }
    if (reply->ContainsKey("2")) {
        const Member* leader = FindDungeonLeader();
        SetDungeonMembers(reply->GetIntArray("2"), leader ? leader->Index : 0);
    }
    if (reply->ContainsKey("3")) dungeonCreateData->isPublicRoom = reply->GetBool("3");
    if (cid != 0) AddPartyMember(cid);
}

void GameScene_PlayDungeon::OnResult_OtherPlayer_Exit(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    const int cid = reply->GetInt("1"), leader = reply->GetInt("2");
    if (IsOwnCharacter(cid)) return;
    if (cid == 0) return SetDungeonLeader(leader); // nobody has left: the former leader has returned
    RemoveDungeonMember(cid);
    SetDungeonLeader(leader);
    CharacterManager::Instance()->RemoveCharGameObject(cid);
    CharacterManager::Instance()->RemoveCharacterData(cid);
    if (party) PartyManager::Instance()->LeaveParty(cid, E_PARTY_TYPE::DUNGEON);
}

void GameScene_PlayDungeon::OnResultReadyClientInfo(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess || !reply->ContainsKey("1")) return;
    const int cid = reply->GetInt("1");
    for (Member& member : dungeonMemberArr)
        if (member.CID == cid && cid != 0) member.isEnterRoom = member.isReady = true;
    OnChangeDungeonMember();
}

// The room as a party, for the sidebar.

void GameScene_PlayDungeon::ShowParty(const std::shared_ptr<Party>& shown) const {
    const auto hud = BattleFieldUI::Instance();
    if (IsCropDungeon()) {
        if (hud->cropPartySidebar) hud->cropPartySidebar->SetParty(shown);
    } else if (hud->m_PartySidebar) {
        hud->m_PartySidebar->SetParty(shown ? shown : PartyManager::Instance()->GetClientFieldParty());
    }
}

void GameScene_PlayDungeon::CreatePartyMember() {
    const auto parties = PartyManager::Instance();
    const Member* leader = FindDungeonLeader();
    const auto leading = leader ? CharacterManager::Instance()->GetUserCharacterData(leader->CID) : nullptr;
    if (!leading) return;
    if (!party) {
        const std::string name = FilledText(PartyNameText, {{ReplacingValueType::USER_NAME, leading->Name()}});
        party = parties->CreateParty(-1, name, E_PARTY_TYPE::DUNGEON);
        ShowParty(party);
        AddPartyMember(leader->CID);
    }
    for (const Member& member : dungeonMemberArr)
        if (member.CID != leader->CID) AddPartyMember(member.CID);
}

void GameScene_PlayDungeon::AddPartyMember(int cid) {
    const auto character = cid ? CharacterManager::Instance()->GetUserCharacterData(cid) : nullptr;
    if (!party || !character || party->FindPartyMember(cid)) return;
    PartyManager::Instance()->JoinParty(std::make_shared<PartyMember>(*character), party);
    if (const Member* leader = FindDungeonLeader(); leader && leader->CID == cid) party->ChangePartyLeader(cid);
}

void GameScene_PlayDungeon::DestroyParty() {
    if (party) PartyManager::Instance()->DestroyParty(std::exchange(party, nullptr));
    ShowParty(nullptr);
}

// Public or private.

void GameScene_PlayDungeon::Request_ChangePublicRoom() {
    if (!IsLeader()) return;
    Protocol::REQUEST_CHANGE_PUBLIC_DUNGEON->Send(Keys({{"1", !dungeonCreateData->isPublicRoom}}));
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_LOCK);
}

void GameScene_PlayDungeon::OnResult_ChangePublicRoom(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    dungeonCreateData->isPublicRoom = reply->GetBool("1");
    if (waitingRoomUI) waitingRoomUI->SetRoomTypeUI(dungeonCreateData->isPublicRoom);
}

// Invitations.

/// The text that explains why nobody can be invited to the harvest; 0 if inviting is possible.
static int WhyNoHarvest() {
    constexpr int secondsToGetThere = 2;
    const GuildCropInfoData* crop = GuildManager::Instance()->CropInfo();
    if (!crop || !crop->Info) return NoCropText;
    return crop->State() == CropState::Harvest && crop->Info->RemainSeconds > secondsToGetThere ? 0 : CropOverText;
}

void GameScene_PlayDungeon::Request_InviteFriend(int cid, int uid, uint8_t slot) {
    if (const int text = IsCropDungeon() ? WhyNoHarvest() : 0) return OrvaneUIManager::YesPopup(text);
    if (dungeonMemberArr.at(slot).SlotType != eSlotType::EMPTY) return OrvaneUIManager::YesPopup(PlaceTakenText);
    if (const Member* member = cid ? FindDungeonMemberByCID(cid) : nullptr)
        return RefuseInvitation(member->SlotType == eSlotType::INVITING ? InvitedAlready
                                : member->SlotType == eSlotType::PLAYER ? HereAlready
                                                                        : 0);
    Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", cid}, {"2", uid}, {"4", slot}}));
}

void GameScene_PlayDungeon::OnResult_InviteFriend(bool isSuccess, const Record& reply, const ResultCode*) {
    if (isSuccess) {
        SetDungeonMember(eSlotType::INVITING, reply->GetInt("1"), -reply->GetInt("2"));
        if (waitingRoomUI) waitingRoomUI->CloseFriendList(); // the place is taken now
        return;
    }
    RefuseInvitation(reply && reply->ContainsKey("1") ? reply->GetInt("1") : 0);
}

void GameScene_PlayDungeon::RefuseInvitation(int reason) {
    constexpr std::pair<int, int> texts[] = {{1, 260435}, {2, 260436},  {3, 260437},  {4, 260438},
                                             {5, 260439}, {6, 260440},  {7, 262086},  {9, 269426},
                                             {InvitedAlready, 260441}, {HereAlready, 260442}, {-1, 260813}};
    constexpr int otherwise = 260376;
    const auto found = std::ranges::find(texts, reason, &std::pair<int, int>::first);
    OrvaneUIManager::YesPopup(found == std::end(texts) ? otherwise : found->second);
    if (waitingRoomUI) waitingRoomUI->CloseFriendList();
}

void GameScene_PlayDungeon::Request_InviteCancel(int cid) {
    const auto answered = [this, cid](bool, const Record&, const ResultCode* code) {
        const Member* member = FindDungeonMemberByCID(cid);
        // the player accepted before the server processed the cancellation
        const bool isIn = member && member->IsPlayer();
        if (code == ResultCode::RESULT_PROTOCOL_FAIL_OK && !isIn) RemoveDungeonMember(cid);
    };
    Protocol::REQUEST_DUNGEON_FRIEND_CANCEL->Send(Keys({{"1", cid}}), Bound(this, answered));
}

void GameScene_PlayDungeon::Request_InviteCancelAll() {
    for (const Member& member : dungeonMemberArr)
        if (member.SlotType == eSlotType::INVITING) Request_InviteCancel(member.CID);
}

// The invitation was declined or cancelled.
void GameScene_PlayDungeon::OnInvitationOver(bool isSuccess, const Record& reply, const ResultCode*) {
    if (isSuccess && reply->ContainsKey("1")) RemoveDungeonMember(reply->GetInt("1"));
}
