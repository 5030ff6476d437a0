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

/// How services reach the characters without naming their manager.
class IUserInfoService {
public:
    virtual std::shared_ptr<UserCharacterData> GetCurrentUserCharacterData() const = 0;
    virtual std::shared_ptr<UserCharacterData> GetUserCharacterData(int cid) const = 0;
    virtual void CalculateStat() = 0;

protected:
    ~IUserInfoService() = default;
};

/// The characters that the client knows, by their ids: the data of each, and the objects of those in the field.
/// What isn't there is null or absent.
class CharacterManager : public SingletonGameObject<CharacterManager>, public IUserInfoService, public UserCodes {
public:
    using Data = std::shared_ptr<UserCharacterData>;

    /// A character's object.
    struct PlayerInfo {
        PlayerInfo(Data data, Ref<SceneObject> object);
        Data userCharacterData; // as it was when the object was made
        Ref<PlayerMulti> playerMulti;
        Ref<PlayerCharacterInit> playerGameData;
        Ref<SceneObject> playerTransform;
    };

    Signal<> OnUpdateCurrUCD;                         // another character plays, or a reconnect has refreshed him
    Signal<int, const PlayerInfo&> OnCreateCharEvent; // any character has its object, still hidden
    Signal<> OnCreatePlayerCharacter;                 // after that, for the own one
    Signal<int> OnRemoveCharEvent;                    // its object still stands

    Signal<> OnLevelUp, OnJobLevelUp; // of the own character

    // The own character.

    Data CurrentUserCharacterData() const { return FindOwnData(); }
    Data GetCurrentUserCharacterData() const override { return FindOwnData(); }
    void SelectCharacterData(const DCharSimpleInfo& charSpInfo, const DCharInfo& charInfo);
    /// Registers data that is filled already, as the playing character's. It raises nothing.
    void SetCurrentUserCharacterData(Data character);
    /// Where it is to stand when it is shown next; false without a playing character.
    bool SetMyCharacterPosition(int curMapIndex, int curMapX, int curMapY, int curMapID, int mapLink);

    const PlayerInfo* MyCharacterInfo() const { return Find(MyCid()); } // use it at once
    Ref<PlayerCharacterInit> PlayerCharacter() const { return GetPlayerCharacterInit(MyCid()); }
    Ref<SceneObject> PlayerCharacterTrans() const { return GetPlayerTransform(MyCid()); }
    Ref<PlayerMulti> PlayerCharacterMulti() const { return GetPlayerMulti(MyCid()); }

    /// Makes its object if there is none, then shows and places it. Where that fails the app restarts.
    void CreateMyCharacter();
    void SetActiveMyCharacter(bool isActive);

    // Data. Adding replaces what the id had.

    Data AddCharacterData(const DCharSimpleInfo& charSpInfo);
    Data AddCharacterData(int roomIndex, const DCharMultiInfo& charSpInfo, float x, float y);
    void RemoveCharacterData(int cid);
    Data GetUserCharacterData(int cid) const override;
    int CurUserCount() const { return static_cast<int>(userCharDataDic.size()); }
    std::vector<Data> GetAllUserCharacterDatas() const;
    std::vector<Data> GetNearbyUserCharacterDatas() const; // those of other accounts

    // Objects.

    /// Hidden, for a character that has data. Another player's model may be built over the next frames.
    void CreatePlayerGameObject(int cid, bool isMine, bool asyncOperation);
    /// Showing also places it, if a map is ready.
    void SetActiveCharacter(int cid, bool isActive);
    void SetActiveAllCharacter(bool isActive); // all but the own one
    void SetCanControlAllCharacter(bool value);
    void HandleOnStartGame();
    void RemoveCharGameObject(int cid);                    // its data stays
    void RemoveAllCharGameObjects(bool removeCurrentUser); // with their data

    std::vector<int> GetPlayerKeyList() const;
    Data GetPlayerCharacterData(int cid) const;
    Ref<PlayerCharacterInit> GetPlayerCharacterInit(int cid) const;
    Ref<SceneObject> GetPlayerTransform(int cid) const;
    Ref<PlayerMulti> GetPlayerMulti(int cid) const;

    // Stats (stats/). After a change a feature calls one of these; without the own object they do nothing.

    class ACharacterStats;
    class MyCharacterStats;
    class OtherCharacterStats;
    std::shared_ptr<MyCharacterStats> MyStats() const { return myStats; }
    std::shared_ptr<ACharacterStats> AddMyStat();
    std::shared_ptr<ACharacterStats> AddStat(const Data& ucd);
    static std::shared_ptr<OtherCharacterStats> CalculateStat(std::shared_ptr<const CharDetailData> cdd);
    // 0 for one who isn't in the field.
    int GetMaxHP(int cid) const;
    int GetMaxMP(int cid) const;
    int GetMaxFP(int cid) const;

    void CalculateStat() override; // all sources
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

    // The experience at which the own level and the next begin.
    int GetMyCurrentLevelEXP() const;
    int GetMyNextLevelEXP() const;
    void CharacterLevelUp(int cid, int16_t newLV, int newEXP, int newHP); // an HP of 0 changes none
    static void ApplyCharacterLevelExp(UserCharacterData& character);     // shows a level-up, and stores nothing
    void PlayerCharacterJobLevelUp();
    void SetOtherPlayerCharacterHP(int cid, int newHP); // its maximum

    // Any character's profile, from the server (CharacterProfiles.cpp). An unknown name calls neither callback.

    using OnProfile = std::function<void(std::shared_ptr<CharDetailData>)>;
    static void GetCharacterInfo(int uid, int cid, OnProfile afterWork, std::function<void()> afterFail = {});
    static void GetCharacterInfo(const std::string& charName, int cid, OnProfile afterWork,
                                 std::function<void()> afterWorkFail = {});
    static std::shared_ptr<CharDetailData> CreateCharDetailData(const GSObject& record); // throws FormatError

    // Names (CharacterNames.cpp).

    bool IsAvailableFreeNameChange() const;
    /// Asks the player before the last free one is spent, or checks the balance; then asks the server.
    void RequestChangeCharName(const std::string& newName);
    void RequestChangeCharName(const std::string& newName, const PayType* payType, int payCost);
    void ChangeName(int targetCid, const std::string& newName); // of one in the field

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

/// The figure of the character that is being played; absent without one.
inline Ref<PlayerCharacterInit> OwnCharacter() { return CharacterManager::Instance()->PlayerCharacter(); }
