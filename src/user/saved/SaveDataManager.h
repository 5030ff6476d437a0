#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>
#include <optional>
#include <span>

class ChatLists;
struct ChatSaveData;

/// What is kept on the device for a user: copies of the server's two books, the order of the social motions, and the
/// last chat lines. A file that can't be read counts as missing.
class SaveDataManager : public SingletonGameObject<SaveDataManager> {
public:
    void LoadAllSaveData(int cid); // on every join

    // The account's pet book. The server is asked after each sign-in, as pets may have been won on another device.
    // Without a file nothing is saved until it has answered.

    PerAccount<std::map<int16_t, uint8_t>> petBookDic; // the level of each pet
    PerAccount<std::string> loadUserId;                // whose it is
    void LoadPetBookData();
    /// Enters those that are new, and tells the server.
    void AddPetBookDic(int petId, int petLevel);
    void AddPetBookDic(std::span<const int16_t> petIds, std::span<const uint8_t> petLevels);
    void SendGetPetBookListReq();
    void SendRegistPetBookListReq(std::vector<int16_t> petIds, std::function<void()> afterWork = {});
    void SavePetPookData() const;

    // The playing character's monster book. Its file counts only while its stamp is the character's.

    PerHero<std::map<int, int>> monsterBookDic; // the count of each monster
    Signal<int> OnLoadMonsterData;              // with the cid
    void LoadMonsterBookData(int cid);
    void SendGetMonsterBookListReq(int cid);
    void SaveMonsterPookData(int cid) const;

    // Social motions.

    void SaveSocialSlotList(std::span<const int> quickSlotList);
    void SaveSocialLastSlotList(std::span<const int> quickSlotList); // its last four
    const std::vector<int>& LoadSocialSlotIdList();
    const std::vector<int>& LoadSocialLastSlotIdList();

    static void SaveChatList(const ChatLists& chat); // what it keeps for this
    static void SaveChatList(std::span<const ChatSaveData> lines);
    static std::optional<std::vector<ChatSaveData>> LoadChatList();

private:
    PerAccount<bool> hasPetBook = false, isPetBookRecent = false;
    PerHero<int> monsterBookCid = 0;                                     // whose book is wanted,
    PerHero<bool> hasMonsterBook = false;                                // and whether it is there
    PerHero<std::optional<std::vector<int>>> slotIDList, lastSlotIDList; // after they have been read
};
