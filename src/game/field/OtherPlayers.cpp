#include "engine/Format.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/FieldPush.h"
#include "game/hub/GameScene_Base.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/party/PartyManager.h"
#include "game/pets/PetManager.h"
#include "game/quest/QuestCommands.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"
#include "user/records/DCharMultiInfo.h"

using OtherCharacter = std::shared_ptr<UserCharacterData>;

// Entering and leaving.

DCharMultiInfo OtherPlayers::CreateCharMultiInfo(const GSObject& appearance) {
    return {appearance.GetString("n"), appearance.GetByteArray("1")};
}

/// The parts of a player's appearance that aren't in the packed byte array.
struct Standing {
    explicit Standing(const GSObject& appearance) {
        RecordReader("look", appearance)("g", guild)("e", emblem)("g_h", guildRank)("c_r", costumeRank)("ms", married);
    }
    void GiveTo(UserCharacterData& data) const {
        data.GuildName = ChatText::Name(guild);
        data.Emblem = GuildEmblem(emblem);
        data.GuildRank = static_cast<int8_t>(guildRank);
        data.CostumeRank = costumeRank;
        data.IsAlreadyMarry = married;
    }
    std::string guild;
    int16_t emblem;
    uint8_t guildRank, costumeRank;
    bool married;
};

OtherCharacter OtherPlayers::GetUCDFromUserPacket(const GSObject& record) {
    const GSObject& appearance = *record.GetGSObject("a");
    const auto data = std::make_shared<UserCharacterData>(OwnChannel().roomID, CreateCharMultiInfo(appearance));
    Standing(appearance).GiveTo(*data);
    return data;
}

static OtherCharacter Create(const Record& record, bool async, const OtherPlayers::OnCharDataLoad& onLoad) {
    const RecordReader read("character", *record);
    const GSObject& appearance = *record->GetGSObject("a");
    const DCharMultiInfo info = MultiGameManager::CreateCharMultiInfo(appearance);
    const Standing standing(appearance);
    const float x = read.Get<float>("x"), y = read.Get<float>("y");
    const int hp = read.Get<int>("c"), title = read.Get<int16_t>("t");
    if (IsOwnCharacter(info.cid)) return nullptr;

    const auto characters = CharacterManager::Instance();
    characters->RemoveCharGameObject(info.cid); // the server may send a player twice
    const OtherCharacter data = characters->AddCharacterData(OwnChannel().roomID, info, x, y);
    data->AddUserPetEquipDataList(std::array<int, 3>{info.pet1, info.pet2, info.pet3});
    if (read.Has("c")) data->HP = hp;
    standing.GiveTo(*data);
    if (read.Has("t")) data->SetCallNameID(title);
    if (const auto scene = GameScene_Base::Current()) data->HPRate = scene->OthersHPRate();
    characters->CreatePlayerGameObject(info.cid, false, async);
    if (onLoad) onLoad(record, data);
    PetManager::Instance()->AddPlayerMultiPet(data, async);
    if (!OwnChannel().isWaitingMapLoad) characters->SetActiveCharacter(info.cid, true);
    if (data->HP <= 0) characters->GetPlayerCharacterInit(info.cid)->playerHealth->StartPlayDeath();
    EffectManager::Instance()->CreateTeleportEffect(info.cid);
    return data;
}

OtherCharacter OtherPlayers::ProcessCharInfoPacket(const Record& record, bool asyncOperation, float delayedTime,
                                                   const OnCharDataLoad& onLoad) {
    const OtherCharacter data = record->ContainsKey("a") ? Create(record, asyncOperation, onLoad) : nullptr;
    if (record->ContainsKey("b")) FightResults::ProcessBuffPacket(*record->GetByteArray("b"), delayedTime);
    return data;
}

void OtherPlayers::ProcessCharInfoPackets(const GSArray& records, bool asyncOperation, float delayedTime,
                                          const OnCharDataLoad& onLoad) {
    for (const GSDataWrapper& each : records)
        CatchAndLog("another player",
                    [&] { ProcessCharInfoPacket(each.GetGSObject(), asyncOperation, delayedTime, onLoad); });
}

FIELD_PUSH(RESULT_ENTER_FIELDMAP, OnResult_EnterFieldMap) {
    if (push->GetInt("2") != hub.channelInfo.roomID || !push->ContainsKey("1")) return;
    if (const OtherCharacter data = hub.ProcessCharInfoPacket(push->GetGSObject("1"), true, 0))
        hub.OnOtherPlayerEnter(data->CID);
}

void OtherPlayers::RemoveExitUser(int cid) {
    if (IsOwnCharacter(cid) || !CharacterManager::Instance()->GetUserCharacterData(cid)) return;
    InField().OnOtherPlayerExit(cid);
    EffectManager::Instance()->CreateTeleportEffect(cid);
    CharacterManager::Instance()->RemoveCharGameObject(cid);
    CharacterManager::Instance()->RemoveCharacterData(cid);
}

FIELD_PUSH(RESULT_EXIT_FIELDMAP, OnResult_ExitFieldMap) {
    const int cid = push->GetInt("1");
    if (push->GetInt("2") != hub.channelInfo.roomID)
        return Debugs::LogError(Format("ERROR; Recieved previous exit packet. {0}", cid));
    if (push->ContainsKey("l"))
        CatchAndLog("a player's exit",
                    [&] { MonsterSpawnManager::Instance()->SetMonsterAggro(*push->GetGSArray("l")); });
    hub.RemoveExitUser(cid);
}

// Movement.

static void Relay(const GSObject& push, float serverTime) {
    ByteArray bytes(push.GetByteArray("1")->Bytes);
    const int cid = bytes.ReadInt();
    if (IsOwnCharacter(cid)) return;
    if (const auto copy = CharacterManager::Instance()->GetPlayerMulti(cid)) copy->OnReceivePacket(bytes, serverTime);
}

FIELD_PUSH(REQUEST_FIELD_MOVE_USER, OnRequest_FieldMoveUser) { Relay(*push, push->GetFloat("t")); }
FIELD_PUSH(REQUEST_FIELDMAP_ALLSEND, OnRequestFieldMapAllSend) { Relay(*push, static_cast<float>(push->GetLong("t"))); }

// Levels and experience.

void OtherPlayers::ProcessCharLevelUpPacket(const Record& obj, int addExp, int cid, bool OtherPlayersOnly,
                                            bool showTokenDrop) {
    const auto characters = CharacterManager::Instance();
    const Record gained = obj && obj->ContainsKey("lv2") ? obj->GetGSObject("lv2") : nullptr;
    if (gained) cid = gained->GetInt("1");
    // The new experience is a total that includes the rewards for killed monsters whose death hasn't been shown yet.
    // Grant those rewards first.
    if (gained && !OtherPlayersOnly && IsOwnCharacter(cid)) FightResults::ClearMonsterDeathInfo();
    if (gained && !(OtherPlayersOnly && IsOwnCharacter(cid)))
        characters->CharacterLevelUp(cid, gained->GetShort("2"), gained->GetInt("3"), gained->GetInt("4"));
    if (OtherPlayersOnly || !IsOwnCharacter(cid)) return;
    if (gained) QuestCommands::BeginToldPortalQuest(*obj);
    const OtherCharacter own = characters->CurrentUserCharacterData();
    if (!gained) own->SetEXP(own->EXP() + addExp);
    if (const auto place = characters->PlayerCharacterTrans(); place && showTokenDrop)
        EffectManager::Instance()->StartTokenDropEffect(eTokenDropType::Exp, addExp, 0, place->Position());
}
IMPLEMENT_HOOK(GainExperience, [](const Record& reply, int exp) {
    OtherPlayers::ProcessCharLevelUpPacket(reply, exp, OwnData().CID, false, exp != 0);
});

FIELD_PUSH(RESULT_FIELDMAP_USER_LEVELUP, OnResult_FieldMapUserLevelUp) {
    hub.ProcessCharLevelUpPacket(push, 0, 0, false, true);
}

static void SetMaxHP(int cid, const GSObject& push) {
    if (!push.ContainsKey("h")) return;
    const int maxHP = push.GetInt("h");
    CharacterManager::Instance()->SetOtherPlayerCharacterHP(cid, maxHP);
    if (const auto member = PartyManager::Instance()->FindPartyMember(cid)) member->ChangeMaxHp(maxHP);
}

FIELD_PUSH(RESULT_GET_MONSTER_BOOK_OTHER, OnOtherPlayerRegisterMonsterBook) {
    SetMaxHP(push->GetInt("3"), *push);
}

// Names and appearance.

FIELD_RESULT(RESULT_CHANGE_NAME, OnReceiveChangeName) {
    const int cid = push->GetInt("1");
    if (!IsOwnCharacter(cid)) CharacterManager::Instance()->ChangeName(cid, push->GetString("2"));
}

FIELD_PUSH(RESULT_OTHER_CHANGE_TITLE, OnResultOtherChangeTitle) {
    if (const OtherCharacter data = CharacterManager::Instance()->GetUserCharacterData(push->GetInt("1")))
        data->SetCallNameID(push->GetShort("2"));
}

/// Returns the other player that a push is about. Null for the hero, and for players without a model.
static OtherCharacter Dressed(const GSObject& push) {
    const int cid = push.GetInt("1");
    const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    if (IsOwnCharacter(cid) || !root || !root->charAssemblyData) return nullptr;
    return CharacterManager::Instance()->GetUserCharacterData(cid);
}

FIELD_PUSH(RESULT_EQUIP_ITEM, OnResult_PlayerEquip) {
    const OtherCharacter data = Dressed(*push);
    const ItemGameData* item = data ? ItemDataManager::Instance()->GetItemData(push->GetInt("2"), [] {}) : nullptr;
    if (!item) return;
    data->SetCostumeEquipment(item, push->GetInt("3"), push->GetByte("4"));
    SetMaxHP(data->CID, *push);
}

FIELD_PUSH(RESULT_UNEQUIP_ITEM, OnResult_PlayerUnEquip) {
    const OtherCharacter data = Dressed(*push);
    const ItemGameData* item = data ? ItemDataManager::Instance()->GetItemData(push->GetInt("2"), [] {}) : nullptr;
    if (!item) return;
    data->UnsetCostumeEquipment(item, push->GetInt("3"));
    SetMaxHP(data->CID, *push);
}

FIELD_PUSH(REQUEST_CONFIRM_HAIR_FACE, OnResult_ConfirmHairFace) {
    constexpr uint8_t hair = 1, face = 2;
    const OtherCharacter data = Dressed(*push);
    if (data && push->GetByte("3") == hair) data->SetHair(push->GetByte("2"));
    if (data && push->GetByte("3") == face) data->SetFace(push->GetByte("2"));
}

FIELD_PUSH(GUILD_JOIN_BROADCAST, Guild_Join_Broadcast) {
    const RecordReader read("guild of another player", *push);
    const auto character =
        read.Has("1") ? CharacterManager::Instance()->GetPlayerCharacterData(read.Get<int>("1")) : nullptr;
    if (!character) return;
    character->GuildName = ChatText::Name(read.Get<std::string>("2"));
    character->Emblem = GuildEmblem(read.Get<int16_t>("3"));
    character->OnGuildChanged();
}
