#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>
#include <optional>
#include <span>

class ChatLists;
struct ChatSaveData;

/// A user's data on the device: copies of two books that are on the server, the order of the social motions, and the
/// last chat lines. A file that can't be read is treated as missing.
class SaveDataManager : public SingletonGameObject<SaveDataManager> {
public:
    void LoadAllSaveData(int cid); // called on every join

    // The account's pet book. It is requested after each sign-in, as the player may have got pets on another device. If
    // there is no file, nothing is saved before the server has replied.

    PerAccount<std::map<int16_t, uint8_t>> petBookDic; // level of each pet
    PerAccount<std::string> loadUserId;                // the user to whom petBookDic belongs
    void LoadPetBookData();
    /// Adds pets that aren't in the book yet, and tells the server.
    void AddPetBookDic(int petId, int petLevel);
    void AddPetBookDic(std::span<const int16_t> petIds, std::span<const uint8_t> petLevels);
    void SendGetPetBookListReq();
    void SendRegistPetBookListReq(std::vector<int16_t> petIds, std::function<void()> afterWork = {});
    void SavePetPookData() const;

    // The hero's monster book. The file is only used if its update key is the same as the hero's.

    PerHero<std::map<int, int>> monsterBookDic; // count for each monster
    Signal<int> OnLoadMonsterData;              // passes the cid
    void LoadMonsterBookData(int cid);
    void SendGetMonsterBookListReq(int cid);
    void SaveMonsterPookData(int cid) const;

    // Social motions.

    void SaveSocialSlotList(std::span<const int> quickSlotList);
    void SaveSocialLastSlotList(std::span<const int> quickSlotList); // only saves the last four
    const std::vector<int>& LoadSocialSlotIdList();
    const std::vector<int>& LoadSocialLastSlotIdList();

    static void SaveChatList(const ChatLists& chat); // saves its g_SaveChatList
    static void SaveChatList(std::span<const ChatSaveData> lines);
    static std::optional<std::vector<ChatSaveData>> LoadChatList();

private:
    PerAccount<bool> hasPetBook = false, isPetBookRecent = false;
    PerHero<int> monsterBookCid = 0;                                     // the hero whose monster book was requested
    PerHero<bool> hasMonsterBook = false;                                // whether that monster book has been received
    PerHero<std::optional<std::vector<int>>> slotIDList, lastSlotIDList; // nullopt until they are read
};
