#pragma once
#include "ground/core/FromAbove.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "user/character/CharacterLook.h"
#include "user/character/CurrentUserMarryInfo.h"
#include "user/character/quests/CharacterQuestInfo.h"
#include "user/items/CharacterItemInfo.h"
#include "user/records/GuildEmblem.h"

#include <optional>

class UserPetData;
enum class E_DELETE_WAITING_STATE : int;
struct AppearanceValue;
struct AttackEnchant;
struct BuffTimeData;
struct DCharInfo;
struct DCharMultiInfo;
struct DCharSimpleInfo;
struct ItemGameData;

inline constinit FromAbove<void()> UpdateDungeonInducing; // the badge of the dungeons follows the tickets

/// One character as the servers last told it: the playing one (CharacterManager::CurrentUserCharacterData), another
/// player, or a copy that a window tries looks on. Handlers of replies write it; all else follows its events.
class UserCharacterData : public Mortal {
public:
    UserCharacterData(); // a warrior without a weapon
    UserCharacterData(JobBaseType eJob, GenderType eGender);
    explicit UserCharacterData(const DCharSimpleInfo& playerInfo);
    UserCharacterData(int roomIndex, const DCharMultiInfo& playerInfo);
    /// Takes only who it is, its level and its look.
    explicit UserCharacterData(const UserCharacterData& srcData);
    ~UserCharacterData();

    // These raise OnLevelUp and OnChangeEquipment, and no other event.
    void SetPlayerDataWithoutDefaultWeapon(JobBaseType eJob, GenderType eGender);
    void SetPlayerData(JobBaseType eJob, GenderType eGender);
    void SetPlayerData(const DCharSimpleInfo& playerInfo);
    void SetPlayerData(int rIndex, const DCharMultiInfo& playerInfo);
    void SetPlayerData(const DCharInfo& playerInfo);

    CharacterItemInfo CharItemInfo{*this};
    CharacterQuestInfo CharQuestInfo;
    ::CurrentUserMarryInfo CurrentUserMarryInfo;
    std::vector<std::shared_ptr<UserPetData>> UserPetList; // those it shows; the account has the playing character's
    void AddUserPetEquipDataList(std::span<const int> petList); // the ids at the three positions, in place of the old

    // Who it is.

    int UID = 0, CID = 0, RoomIndex = 0;
    GenderType Gender{};
    std::string GuildName;
    GuildEmblem Emblem;
    int8_t GuildRank = 0;
    Signal<> OnGuildChanged; // who writes one of these three raises it
    uint8_t CostumeRank = 0;
    int CostumeBookScore = 0;
    bool IsAlreadyMarry = false;
    E_DELETE_WAITING_STATE m_eWaitingState{};

    std::string Name() const; // the tutorial may hide the playing character's
    void SetName(std::string value);
    Signal<int, const std::string&> OnChangeName; // with the cid
    std::string FullName() const;
    std::string UserCode() const;
    Faction CharacterFaction() const { return characterFaction; }
    void SetFaction(Faction faction) { characterFaction = faction; }

    // Growth. These events come only with a change.

    JobBaseType Job() const { return job; }
    void SetJob(JobBaseType value); // takes the weapons off
    int nJobTear() const;
    int16_t Level() const { return level; }
    int16_t LevelBefore() const { return levelBefore; } // the latest level-up, which may pass several
    void SetLevel(int16_t value);
    int EXP() const { return exp; }
    void SetEXP(int value);
    int BaseExp = 0; // at which the next level begins
    int JobExp() const { return jobExp; }
    void SetJobExp(int value);
    const AttackEnchant* AttackEnchantData() const { return attackEnchantData; } // the step reached; it never goes down
    Signal<> OnJobAdvance, OnLevelUp, OnGainEXP, OnGainJobExp, OnGainJobLevel;
    void MultiCharacterLevelUp(int16_t nextLevel);

    // Vitals. A job has either mana (MP) or fury (FP).

    int HP = 0, MP = 0, MaxMP = 0, FP = 0, MaxFP = 0;
    int fv = 0;        // the fever gauge
    int HPRate = 1000; // thousandths, for fights between players
    int MaxHP() const; // with the rate
    void SetMaxHP(int value) { maxHP = value; }
    int hp_potion = 0;
    Signal<> OnGainPotions;
    float hp_leftTime = 0; // seconds until the next potion
    int HealthEXP = 0;     // from food
    DateTime CanEatFoodTime;

    // What it has.

    int Gold() const { return gold; }
    void SetGold(int value); // a gain sounds, and counts for the achievements
    Signal<> OnGoldChanged;  // at every SetGold, but not when a reconnect refreshes the data
    int honor_point = 0, monsterBookUpdateKey = 0;
    int16_t levelRwdPackageRwdStep = -1;    // reached in the level package
    uint8_t packagePurchaseInfoVal = 0;     // a bit for each package bought
    int16_t inven_count = 0;                // bag slots beyond the basic ones
    int64_t inven_remain_milli = 0;         // until the next ones are free,
    double inven_remain_milli_rcv_time = 0; // from this real time
    int TotalInventorySlotCount() const;
    int EmptyInventorySlotCount() const; // below 0 where it is overfull
    int TotalPetInvenSlotCount() const;
    int EmptyPetInvenSlotCount() const;

    // Where it is. MapX or MapY also holds which of the linked maps that is; CurMap... take them apart.

    int MapIndex = 0, MapX = 0, MapY = 0;
    void SetPositionMapXY(int mapX, int mapY, int mapID, int mapLink, int mapIndex);
    int MapStageID() const { return MapIndex / 100; }
    int MapGroupID() const { return MapIndex % 100; }
    int CurMapID() const;
    int CurMapX() const;
    int CurMapY() const;
    std::string ToString() const;

    // The look (UserCharacterDataLook.cpp): Face() and SetFace(), and so on for each row of LOOK_FIELDS.

#define LOOK_FIELD(Property, Type, change)                                                      \
    Type Property() const { return static_cast<Type>(Look(CharacterChangeEventType::change)); } \
    void Set##Property(Type value) { SetLook(CharacterChangeEventType::change, value); }
    LOOK_FIELDS(LOOK_FIELD)
#undef LOOK_FIELD

    /// What one operation changes comes at its end, and only the first change of each channel.
    Signal<CharacterChangeEventType> OnChangeEquipment;
    /// A listener of those changes also adds one of these, which sets a change's channel: 0 to 19, or -1 to drop it.
    /// The last one added decides; without any, each kind of change is a channel of its own.
    Signal<CharacterChangeEventType, int&> ConvertEventTypeToChannel;

    const ItemGameData *primaryWeaponItem = nullptr, *secondaryWeaponItem = nullptr; // follow their ids
    WeaponType primaryWeaponType{};
    bool CanWieldSecondary() const;
    bool IsDualWield() const;
    bool isUIPreviewMode = false;     // the model's costume weapon is built,
    ItemBaseType weaponCostumeType{}; // for this kind of weapon

    // The playing character put an item on or took it off. What can't be worn with it then comes off.
    void SetEquipment(const std::shared_ptr<UserItemData>& item);
    void SetUnEquipment(const std::shared_ptr<UserItemData>& item); // changes the playing character, whoever this is
    // Another player did; `appearInfo` is the word of an AppearanceValue.
    void SetCostumeEquipment(const ItemGameData* item, int appearInfo, int grinding);
    void UnsetCostumeEquipment(const ItemGameData* item, int appearInfo);
    void SetAppearCostume(AppearCostumeType pos, int appearDataBit);
    void UnSetAppearCostume(AppearCostumeType pos) { SetAppearCostume(pos, 0); }
    void AutoUnEquip();

    // The item ids that the model is built from: Costume_HelmetID() and HelmetColorID() of what is shown,
    // ACostume_HelmetID() and AHelmetColorID() of the appearance costume alone, and so on for each of COSTUME_SLOTS.
    static int ConvertAppearanceCodeToItem(AppearanceGroup group, int code);
    int FaceID() const { return ConvertAppearanceCodeToItem(AppearanceGroup::FACE, Face()); }
    int HairID() const { return ConvertAppearanceCodeToItem(AppearanceGroup::HAIR, Hair()); }
    int Hair_colorID() const { return Hair_color(); }
#define SHOWN_IDS(Costume, Color, ...) \
    int Costume##ID() const, Color##ID() const, A##Costume##ID() const, A##Color##ID() const;
    COSTUME_SLOTS(SHOWN_IDS)
#undef SHOWN_IDS

    // Buffs, the recall and the dungeon tickets (UserCharacterDataBuffs.cpp).

    std::vector<std::shared_ptr<BuffTimeData>> BuffList; // oldest first, one of a group
    void AddBuff(std::shared_ptr<BuffTimeData> buff);
    void RemoveBuff(int type);                 // of that group
    Signal<int, bool> OnBuffAdd, OnBuffRemove; // the group, and whether a new buff replaces it; it is in the list then
    Signal<> OnBuffRemoved;                    // after RemoveBuff
    Signal<> OnChangeBuffs;                    // after all that: the stats follow

    int64_t RemainRecallableTime() const; // milliseconds; below 0 once it is over
    void SetRemainRecallableTime(int64_t value);
    bool IsRecallable() const { return RemainRecallableTime() <= 0; }
    Signal<> OnChangeRecallTime; // a wait began

    eLocalGameType LastEnterDungeonType = eLocalGameType::ELLY_DUNGEON;
    uint8_t MultiDungeonTicket() const { return multiDungeonTicket; }
    uint8_t EventMultiDungeonTicket() const { return eventMultiDungeonTicket; }
    void SetMultiDungeonTicket(uint8_t value) { SetTicket(multiDungeonTicket, value); }
    void SetEventMultiDungeonTicket(uint8_t value) { SetTicket(eventMultiDungeonTicket, value); }
    uint8_t GetDungeonTicket(DungeonData::Type dungeonType) const;
    void SpendDungeonTicket(DungeonData::Type dungeonType);
    void DayResetMultiDungeon();
    void DayResetEventMultiDungeon();
    static void DayResetMultiDungeonBonus();
    Signal<> OnRefreshMultiDungeonTicket;

    // Changes of name, and titles (UserCharacterDataTitles.cpp).

    DateTime CanNameChangeTime; // by the server's clock
    int nameChangeCnt = 0;
    void SetLeftNameChangeTime(int64_t leftMil);
    void SetLeftNameChangeTimeByTimeStamp(int64_t timestamp);
    bool CanNameChange() const;
    int LeftFreeNameChangeCnt() const;

    int CallNameID() const { return callNameID; } // the title that it wears; 0 is none
    void SetCallNameID(int value);
    std::string CallName() const;
    void SetCallName(std::string value); // the empty text gives way to that of the id
    Signal<> OnCallNameChanged;

    using TitleBits = std::optional<std::vector<uint8_t>>; // a bit for each title_mem_index, the lowest first
    TitleBits achievedTitleInfo;                           // absent until the server has told them
    /// Asks the server if need be. While an earlier request waits, the callback is dropped.
    void GetAchievedTitleInfo(const std::function<void(const TitleBits&)>& callback);
    static void CheckAlreadyAchievedTitle(const TitleBits& titleInfo, int titleId,
                                          const std::function<void(bool)>& callback);
    void AddNewTitle(int titleId);

private:
    class ChangeBatch;
    void SetIdentity(int cid, const std::string& newName, int newJob, int gender, int16_t newLevel, int newExp);
    void SetDefaultFace();
    int Look(CharacterChangeEventType field) const { return look[static_cast<int>(field)]; }
    void SetLook(CharacterChangeEventType field, int value);
    void SetWornCostume(ItemBaseType type, AppearanceValue value);
    void ClearWeaponCostumes();
    void TakeOffWeaponCostumes(UserCharacterData& wearer);
    void TakeOff(ITEM_POS slot);
    bool DropBuff(int group, bool force);
    void SetTicket(uint8_t& ticket, uint8_t value);

    std::string name, callName;
    Faction characterFaction = Faction::OtherPlayer;
    JobBaseType job{};
    int16_t level = 0, levelBefore = 0;
    int exp = 0, jobExp = 0, maxHP = 0, gold = 0, callNameID = 0;
    const AttackEnchant* attackEnchantData = nullptr;

    std::array<int, 30> look{};  // by the change that each field raises
    int doBufferChangeEvent = 0; // how many batches are open
    std::vector<CharacterChangeEventType> changeEventList;

    int64_t remainRecallableTime = 0;
    double remainRecallableTime_RcvTime = 0;
    uint8_t multiDungeonTicket = 0, eventMultiDungeonTicket = 0;
};
