#include "user/saved/SaveDataManager.h"

#include "engine/device/Preferences.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/SaveFile.h"
#include "ground/data/tables/cResource.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/OrvaneUserSDKInfo.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/ChatLists.h"

COMPONENT(SaveDataManager);

using SaveFile::LoadBinaryData, SaveFile::SaveBinaryData;

namespace {

struct PetBookSaveData {
    static constexpr uint8_t Kind = 'P';
    int16_t PetID;
    uint8_t PetLevel;
    void Read(ByteArray& in) {
        PetID = in.ReadShort();
        PetLevel = in.ReadByte();
    }
    void Write(ByteArray& out) const {
        out.WriteShort(PetID);
        out.WriteByte(PetLevel);
    }
};

struct MonsterBookSaveData {
    static constexpr uint8_t Kind = 'M';
    int MonsterID, MonsterSuccessCount;
    void Read(ByteArray& in) {
        MonsterID = in.ReadInt();
        MonsterSuccessCount = in.ReadInt();
    }
    void Write(ByteArray& out) const {
        out.WriteInt(MonsterID);
        out.WriteInt(MonsterSuccessCount);
    }
};

struct SavedMotion {
    static constexpr uint8_t Kind = 'S';
    int id;
    void Read(ByteArray& in) { id = in.ReadInt(); }
    void Write(ByteArray& out) const { out.WriteInt(id); }
};

struct SavedChat : ChatSaveData {
    static constexpr uint8_t Kind = 'C';
    static constexpr std::array Texts{&ChatSaveData::senderName, &ChatSaveData::m_strReceiverName,
                                      &ChatSaveData::shortReceiverName, &ChatSaveData::m_strChat};
    void Read(ByteArray& in) {
        m_nUid = in.ReadInt();
        m_nCid = in.ReadInt();
        for (const auto text : Texts) this->*text = SaveFile::ReadText(in);
        m_eChatType = static_cast<E_CHAT_TYPE>(in.ReadByte());
        if (m_eChatType > E_CHAT_TYPE::MEGAPHONE) throw OutOfRangeError("no such kind of chat");
    }
    void Write(ByteArray& out) const {
        out.WriteInt(m_nUid);
        out.WriteInt(m_nCid);
        for (const auto text : Texts) SaveFile::WriteText(out, this->*text);
        out.WriteByte(static_cast<uint8_t>(m_eChatType));
    }
};

std::string NameOf(const std::string& start, const std::string& owner) {
    return start + SaveFile::NamePart(owner) + ".bin";
}
std::string PetPath(const std::string& login) {
    return cResource::TemporaryCachePath() + NameOf(cResource::PetBookDataSavePath, login);
}
std::string MonsterPath(int cid) {
    return cResource::TemporaryCachePath() + NameOf(cResource::MonsterBookDataSavePath, std::to_string(cid));
}
std::string StampKey(int cid) { return cResource::MonsterBookUpdateKey + std::to_string(cid); }

/// A separate path for each account on each server.
std::string AccountPath(const std::string& start) {
    const auto character = FindOwnData();
    const int uid = character ? character->UID : 0;
    const std::string owner = std::to_string(AuthServerList::defaultUserSeq()) + "_" + std::to_string(uid);
    return cResource::KeptFile(NameOf(start, owner));
}
std::string ChatPath() { return AccountPath(cResource::ChatDataSavePath + std::string("_")); }

/// If an id is repeated, its first entry counts.
template <class Book>
Book BookOf(const GSObject& reply) {
    Book book;
    if (!reply.ContainsKey("1")) return book;
    for (ByteArray bytes(reply.GetByteArray("1")->Bytes); bytes.BytesAvailable() >= 3;) {
        const int16_t id = bytes.ReadShort();
        book.try_emplace(id, bytes.ReadByte());
    }
    return book;
}

std::vector<int> SaveMotions(const char* start, std::span<const int> ids) {
    std::vector<SavedMotion> records;
    for (const int id : ids) records.push_back({id});
    SaveBinaryData(records, AccountPath(start));
    return {ids.begin(), ids.end()};
}

const std::vector<int>& LoadMotions(const char* start, std::optional<std::vector<int>>& cache) {
    if (cache) return *cache;
    cache.emplace();
    if (const auto records = LoadBinaryData<SavedMotion>(AccountPath(start)))
        for (const SavedMotion& record : *records) cache->push_back(record.id);
    return *cache;
}

} // namespace

void SaveDataManager::LoadAllSaveData(int cid) {
    LoadPetBookData();
    LoadMonsterBookData(cid);
}

// The pet book.

void SaveDataManager::LoadPetBookData() {
    petBookDic->clear();
    const auto user = SDKManager::Instance()->UserSdkInfo();
    loadUserId = user ? user->LoginID() : "";
    const auto records = LoadBinaryData<PetBookSaveData>(PetPath(loadUserId));
    hasPetBook = records.has_value();
    if (records)
        for (const auto [id, level] : *records) petBookDic->try_emplace(id, level);
    const bool isRecent = std::exchange(*isPetBookRecent, true);
    if (!records || !isRecent) SendGetPetBookListReq();
}

void SaveDataManager::SendGetPetBookListReq() {
    const NonBlockingRequests nonBlocking; // the saved file is used until then
    Protocol::REQUEST_PET_BOOK_LIST->Send(Bound(this, [this, owner = *loadUserId](bool ok, const auto& reply, auto) {
        if (!ok || owner != *loadUserId) return;
        petBookDic = BookOf<std::map<int16_t, uint8_t>>(*reply);
        hasPetBook = reply->ContainsKey("1");
        SavePetPookData();
    }));
}

void SaveDataManager::AddPetBookDic(int petId, int petLevel) {
    AddPetBookDic(std::array{static_cast<int16_t>(petId)}, std::array{static_cast<uint8_t>(petLevel)});
}

void SaveDataManager::AddPetBookDic(std::span<const int16_t> petIds, std::span<const uint8_t> petLevels) {
    std::vector<int16_t> fresh;
    std::map<int16_t, uint8_t> added;
    for (size_t i = 0; i < std::min(petIds.size(), petLevels.size()); i++)
        if (petBookDic->try_emplace(petIds[i], petLevels[i]).second) {
            fresh.push_back(petIds[i]);
            added[petIds[i]] = petLevels[i];
        }
    if (fresh.empty()) return;
    SavePetPookData();
    // Adds the pets again, in case a list without them has arrived in the meantime.
    SendRegistPetBookListReq(std::move(fresh), [this, added, owner = *loadUserId] {
        const size_t known = petBookDic->size();
        if (owner == *loadUserId) petBookDic->insert(added.begin(), added.end());
        if (petBookDic->size() > known) SavePetPookData();
    });
}

void SaveDataManager::SendRegistPetBookListReq(std::vector<int16_t> petIds, std::function<void()> afterWork) {
    const auto request = std::make_shared<GSObject>();
    request->PutShortArray("1", std::move(petIds));
    const NonBlockingRequests nonBlocking; // the hero may be fighting
    Protocol::REQUEST_REGISTER_PET_BOOK->Send(request, Bound(this, [this, afterWork](bool ok, const auto&, auto) {
        if (!ok) SendGetPetBookListReq(); // otherwise the book would contain pets that the server doesn't have
        else if (afterWork) afterWork();
    }));
}

void SaveDataManager::SavePetPookData() const {
    if (!hasPetBook) return;
    std::vector<PetBookSaveData> records;
    for (const auto [id, level] : *petBookDic) records.push_back({id, level});
    SaveBinaryData(records, PetPath(loadUserId));
}

// The monster book.

void SaveDataManager::LoadMonsterBookData(int cid) {
    monsterBookDic->clear();
    monsterBookCid = cid;
    const auto character = FindOwnData();
    const bool isFresh = character && Preferences::GetInt(StampKey(character->CID)) == character->monsterBookUpdateKey;
    const auto records = isFresh ? LoadBinaryData<MonsterBookSaveData>(MonsterPath(cid)) : std::nullopt;
    hasMonsterBook = records.has_value();
    if (!records) return SendGetMonsterBookListReq(cid);
    for (const auto [id, count] : *records) monsterBookDic->try_emplace(id, count);
    OnLoadMonsterData(cid);
}

void SaveDataManager::SendGetMonsterBookListReq(int cid) {
    Protocol::REQUEST_MONSTER_BOOK_LIST->Send(Bound(this, [this, cid](bool ok, const auto& reply, auto) {
        if (!ok || cid != monsterBookCid) return; // the player has changed characters
        monsterBookDic = BookOf<std::map<int, int>>(*reply);
        hasMonsterBook = true;
        SaveMonsterPookData(cid);
        OnLoadMonsterData(cid);
    }));
}

void SaveDataManager::SaveMonsterPookData(int cid) const {
    const auto character = FindOwnData();
    if (!IsOwnCharacter(cid)) return Debugs::LogError("캐릭터 미등록  " + std::to_string(cid));
    if (!hasMonsterBook || cid != monsterBookCid) return;
    std::vector<MonsterBookSaveData> records;
    for (const auto [id, count] : *monsterBookDic) records.push_back({id, count});
    if (SaveBinaryData(records, MonsterPath(cid))) Preferences::SetInt(StampKey(cid), character->monsterBookUpdateKey);
}

// Social motions.

void SaveDataManager::SaveSocialSlotList(std::span<const int> ids) {
    slotIDList = SaveMotions(cResource::SocialMotionDataSavePath, ids);
}
void SaveDataManager::SaveSocialLastSlotList(std::span<const int> ids) {
    lastSlotIDList = SaveMotions(cResource::LastSocialMotionDataSavePath, ids.last(std::min<size_t>(ids.size(), 4)));
}
const std::vector<int>& SaveDataManager::LoadSocialSlotIdList() {
    return LoadMotions(cResource::SocialMotionDataSavePath, slotIDList);
}
const std::vector<int>& SaveDataManager::LoadSocialLastSlotIdList() {
    return LoadMotions(cResource::LastSocialMotionDataSavePath, lastSlotIDList);
}

// The chat.

void SaveDataManager::SaveChatList(const ChatLists& chat) {
    std::vector<ChatSaveData> lines;
    for (const ChatLine& line : chat.g_SaveChatList) lines.push_back(line->m_Data);
    SaveChatList(lines);
}

void SaveDataManager::SaveChatList(std::span<const ChatSaveData> lines) {
    std::vector<SavedChat> records;
    for (const ChatSaveData& line : lines) records.push_back({line});
    SaveBinaryData(records, ChatPath());
}

std::optional<std::vector<ChatSaveData>> SaveDataManager::LoadChatList() {
    const auto records = LoadBinaryData<SavedChat>(ChatPath());
    if (!records) return {};
    return std::vector<ChatSaveData>(records->begin(), records->end());
}
