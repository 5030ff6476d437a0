#pragma once
#include "core/Singleton.h"
#include "data/user/character/UserCharacterData.h"
#include "engine/Pending.h"

#include <memory>

class PlayerCharacterInit;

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
    void SetCurrentUserCharacterData(std::shared_ptr<UserCharacterData> character) { current = std::move(character); }
    /// The own character's object in the field; absent where there is none.
    Ref<SceneObject> PlayerCharacterTrans() const { return PENDING("own character", Ref<SceneObject>()); }
    Ref<PlayerCharacterInit> GetPlayerCharacterInit(int cid) const { return PENDING("character registry", nullptr); }
    void CreateMyCharacter() { PENDING("own character"); }
    void RemoveAllCharGameObjects(bool removeCurrentUser) { PENDING("character registry"); }
    void UpdateItemStat() { PENDING("stats in the field"); }

    // The code that players see in place of a character's id.
    static int EncodeCID(int cid) { return PENDING("scrambled user codes", cid); }
    static std::string EncodedCIDToString(int encodedCid);
    static std::string GetUserNameFormat(const std::string& name, const std::string& userCode) { return name; }

private:
    std::shared_ptr<UserCharacterData> current;
};
