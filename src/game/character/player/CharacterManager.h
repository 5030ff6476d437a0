#pragma once
#include "ground/core/Singleton.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/character/UserCharacterData.h"

#include <map>
#include <memory>

class PlayerCharacterInit;
class PlayerMulti;
struct CharDetailData;
struct PayType;

/// Lets services use the characters without depending on CharacterManager.
class IUserInfoService {
public:
    virtual std::shared_ptr<UserCharacterData> GetCurrentUserCharacterData() const = 0;
    virtual std::shared_ptr<UserCharacterData> GetUserCharacterData(int cid) const = 0;
    virtual void CalculateStat() = 0;

protected:
    ~IUserInfoService() = default;
};

/// All characters known to the client, by id: their data, and the objects of those in the field. Getters return null if
/// there is no such character.
class CharacterManager : public SingletonGameObject<CharacterManager>, public IUserInfoService, public UserCodes {
public:
    using Data = std::shared_ptr<UserCharacterData>;

    /// A character's object, and its main data.
    struct PlayerInfo {
        PlayerInfo(Data data, Ref<SceneObject> object);
        Data userCharacterData; // the character's data at the time when the object was created
        Ref<PlayerMulti> playerMulti;
        Ref<PlayerCharacterInit> playerGameData;
        Ref<SceneObject> playerTransform;
    };

    // another hero is being played, or a reconnect updates the hero's data (not yet items and quests)
    Signal<> OnUpdateCurrUCD;
    Signal<int, const PlayerInfo&> OnCreateCharEvent; // a character's object was created, and is still hidden
    Signal<> OnCreatePlayerCharacter;                 // raised after OnCreateCharEvent, only for the hero
    Signal<int> OnRemoveCharEvent;                    // raised before a character's object is destroyed

    Signal<> OnLevelUp, OnJobLevelUp; // raised for the hero only

    // The hero.

    Data CurrentUserCharacterData() const { return FindOwnData(); }
    Data GetCurrentUserCharacterData() const override { return FindOwnData(); }
    void SelectCharacterData(const DCharSimpleInfo& charSpInfo, const DCharInfo& charInfo);
    /// Makes this character the hero. Its CID must already be set. Raises no events.
    void SetCurrentUserCharacterData(Data character);
    /// Sets where the hero appears next. Returns false if there is no hero.
    bool SetMyCharacterPosition(int curMapIndex, int curMapX, int curMapY, int curMapID, int mapLink);

    // don't keep the pointer, which may become invalid
    const PlayerInfo* MyCharacterInfo() const { return Find(MyCid()); }
    Ref<PlayerCharacterInit> PlayerCharacter() const { return GetPlayerCharacterInit(MyCid()); }
    Ref<SceneObject> PlayerCharacterTrans() const { return GetPlayerTransform(MyCid()); }
    Ref<PlayerMulti> PlayerCharacterMulti() const { return GetPlayerMulti(MyCid()); }

    /// Creates the hero's object if necessary, then shows and places it. If that fails, the app restarts.
    void CreateMyCharacter();
    void SetActiveMyCharacter(bool isActive);

    // Character data. Adding replaces existing data with the same id.

    Data AddCharacterData(const DCharSimpleInfo& charSpInfo);
    Data AddCharacterData(int roomIndex, const DCharMultiInfo& charSpInfo, float x, float y);
    void RemoveCharacterData(int cid);
    Data GetUserCharacterData(int cid) const override;
    int CurUserCount() const { return static_cast<int>(userCharDataDic.size()); }
    std::vector<Data> GetAllUserCharacterDatas() const;
    std::vector<Data> GetNearbyUserCharacterDatas() const; // excludes the player's own account

    // Objects.

    /// Creates a hidden object for a character that has data. If asynchronous, another player's model is built during
    /// the next frames.
    void CreatePlayerGameObject(int cid, bool isMine, bool asyncOperation);
    /// Showing a character also places it, if a map is ready.
    void SetActiveCharacter(int cid, bool isActive);
    void SetActiveAllCharacter(bool isActive); // shows or hides all characters except the hero
    void SetCanControlAllCharacter(bool value);
    void HandleOnStartGame();
    void RemoveCharGameObject(int cid);                    // keeps the character's data
    void RemoveAllCharGameObjects(bool removeCurrentUser); // also removes their data

    std::vector<int> GetPlayerKeyList() const;
    Data GetPlayerCharacterData(int cid) const;
    Ref<PlayerCharacterInit> GetPlayerCharacterInit(int cid) const;
    Ref<SceneObject> GetPlayerTransform(int cid) const;
    Ref<PlayerMulti> GetPlayerMulti(int cid) const;

    // Stats (stats/). Features call one of these functions after changing something that affects the hero's stats. They
    // do nothing if the hero has no object.

    class ACharacterStats;
    class MyCharacterStats;
    class OtherCharacterStats;
    std::shared_ptr<MyCharacterStats> MyStats() const { return myStats; }
    std::shared_ptr<ACharacterStats> AddMyStat();
    std::shared_ptr<ACharacterStats> AddStat(const Data& ucd);
    static std::shared_ptr<OtherCharacterStats> CalculateStat(std::shared_ptr<const CharDetailData> cdd);
    // 0 if the character isn't in the field.
    int GetMaxHP(int cid) const;
    int GetMaxMP(int cid) const;
    int GetMaxFP(int cid) const;

    void CalculateStat() override; // recalculates all sources
    void UpdateBaseStat();
    void UpdateItemStat();
    void UpdatePetStat();
    void UpdateBuffStat();
    void UpdateSkillTreeStat();
    void UpdateMonsterBookStat();
    void UpdateAccountStat();
    void UpdatePrefixNameStat();
    void UpdateGuildSkillStat();
    void UpdateHouseOptionStat();

    // Levels (CharacterLevelUps.cpp).

    // The experience at which the hero's level and the next one begin.
    int GetMyCurrentLevelEXP() const;
    int GetMyNextLevelEXP() const;
    void CharacterLevelUp(int cid, int16_t newLV, int newEXP, int newHP); // an HP of 0 changes nothing
    static void ApplyCharacterLevelExp(UserCharacterData& character);     // shows a level-up without storing anything
    void PlayerCharacterJobLevelUp();
    void SetOtherPlayerCharacterHP(int cid, int newHP); // sets the character's maximum HP

    // Requests any character's profile from the server (CharacterProfiles.cpp). If the name is unknown, neither
    // callback is called.

    using OnProfile = std::function<void(std::shared_ptr<CharDetailData>)>;
    static void GetCharacterInfo(int uid, int cid, OnProfile afterWork, std::function<void()> afterFail = {});
    static void GetCharacterInfo(const std::string& charName, int cid, OnProfile afterWork,
                                 std::function<void()> afterWorkFail = {});
    static std::shared_ptr<CharDetailData> CreateCharDetailData(const GSObject& record); // throws FormatError

    // Names (CharacterNames.cpp).

    bool IsAvailableFreeNameChange() const;
    /// Requests a new name. If the change is free because of a free name change, the player must confirm it first; if
    /// it has a price, the balance is checked first.
    void RequestChangeCharName(const std::string& newName);
    void RequestChangeCharName(const std::string& newName, const PayType* payType, int payCost);
    void ChangeName(int targetCid, const std::string& newName); // changes the name of a character in the field

    void OnStart() override;

private:
    void PlayerMineCharacterLevelUp(int16_t newLV, int newEXP);
    void OtherPlayerCharacterLevelUp(int cid, int newHP, int16_t newLv);
    ACharacterStats* StatsOf(int cid) const;
    static int MyCid() { return FindOwnData() ? FindOwnData()->CID : -1; }
    const PlayerInfo* Find(int cid) const;
    void Show(PlayerCharacterInit& root, bool isActive, bool canPlace);
    void FollowWithCameras(PlayerCharacterInit& root);

    std::map<int, Data> userCharDataDic;
    std::map<int, PlayerInfo> playerDictionary;
    std::shared_ptr<MyCharacterStats> myStats;
    std::map<int, std::shared_ptr<ACharacterStats>> playerStatList;
};

/// The hero's root component; null if there is no hero.
inline Ref<PlayerCharacterInit> OwnCharacter() { return CharacterManager::Instance()->PlayerCharacter(); }
