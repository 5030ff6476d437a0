/*
 * Keeps the data of the playing character in one shared pointer and answers questions about
 * characters from it. SelectCharacterData replaces that pointer with a new object and fills it,
 * and the getter, the lookup by id and SetMyCharacterPosition all read it. Before a selection it
 * is null, so callers have to check what they get.
 */
#pragma once
#include "core/Singleton.h"
#include "data/user/character/UserCharacterData.h"
#include "engine/Pending.h"

#include <memory>

// Declared rather than included, because PlayerCharacterInit.h includes this header and needs
// ACharacterStats from it.
class PlayerCharacterInit;
class PlayerMulti;

/// The characters of the account and of the field.
class CharacterManager : public SingletonGameObject<CharacterManager> {
public:
    /// Works out the stats of a character in the field.
    class ACharacterStats {
    public:
        void UpdateBuffStat() { PENDING("stats in the field"); }
    };

    /// The playing character; none before one is selected.
    std::shared_ptr<UserCharacterData> CurrentUserCharacterData() const { return current; }
    // Null is allowed and leaves no playing character. Whoever still holds the previous pointer
    // keeps that object alive.
    void SetCurrentUserCharacterData(std::shared_ptr<UserCharacterData> character) { current = std::move(character); }
    /// The own character's object in the field; absent where there is none.
    Ref<SceneObject> PlayerCharacterTrans() const { return PENDING("own character", Ref<SceneObject>()); }
    Ref<PlayerCharacterInit> GetPlayerCharacterInit(int cid) const { return PENDING("character registry", nullptr); }
    void CreateMyCharacter() { PENDING("own character"); }
    void RemoveAllCharGameObjects(bool removeCurrentUser) { PENDING("character registry"); }
    void SelectCharacterData(const DCharSimpleInfo& charSpInfo, const DCharInfo& charInfo) {
        // A new object is made instead of changing the old one, so holders of the earlier pointer
        // don't see the new character's data.
        current = std::make_shared<UserCharacterData>(charSpInfo);
        // The detailed data goes in after the pointer is switched, so code that asks for the
        // current character meanwhile already gets the new one.
        current->SetPlayerData(charInfo);
        PENDING("character registry");
    }
    bool SetMyCharacterPosition(int mapIndex, int x, int y, int mapID, int mapLink) {
        return PENDING("own character", current != nullptr);
    }
    Ref<PlayerCharacterInit> PlayerCharacter() const { return PENDING("own character", nullptr); }
    Ref<PlayerMulti> GetPlayerMulti(int cid) const { return PENDING("character registry", nullptr); }
    std::shared_ptr<UserCharacterData> GetUserCharacterData(int cid) const {
        // Only the playing character's id can match; the null check comes first, as CID is read
        // through the pointer.
        return PENDING("character registry", current && current->CID == cid ? current : nullptr);
    }
    std::shared_ptr<UserCharacterData> AddCharacterData(int roomIndex, const DCharMultiInfo& info, float x, float y) {
        // The object is built from the room index and the info alone, and the playing character
        // stays as it is.
        return PENDING("character registry", std::make_shared<UserCharacterData>(roomIndex, info));
    }
    void RemoveCharacterData(int cid) { PENDING("character registry"); }
    void CreatePlayerGameObject(int cid, bool isMine, bool asyncOperation) { PENDING("character registry"); }
    void RemoveCharGameObject(int cid) { PENDING("character registry"); }
    void SetActiveCharacter(int cid, bool isActive) { PENDING("character registry"); }
    void SetActiveAllCharacter(bool isActive) { PENDING("character registry"); }
    void CharacterLevelUp(int cid, int16_t level, int exp, int hp) { PENDING("stats in the field"); }
    void PlayerCharacterJobLevelUp() { PENDING("stats in the field"); }
    void SetOtherPlayerCharacterHP(int cid, int maxHP) { PENDING("stats in the field"); }
    void ChangeName(int cid, const std::string& name) { PENDING("changes of name"); }
    void UpdateMonsterBookStat() { PENDING("stats in the field"); }
    void UpdateItemStat() { PENDING("stats in the field"); }

    // The code that players see in place of a character's id.
    static int EncodeCID(int cid) { return PENDING("scrambled user codes", cid); }
    // The lowest digit comes first and zeros fill the end: 255 is "000000FF" and becomes
    // "FF000000".
    static std::string EncodedCIDToString(int encodedCid);
    // The result is the name alone, whatever the code is.
    static std::string GetUserNameFormat(const std::string& name, const std::string& userCode) { return name; }

private:
    // Shared with callers, so a character that has been replaced lives on until its last holder
    // lets go.
    std::shared_ptr<UserCharacterData> current;
};
