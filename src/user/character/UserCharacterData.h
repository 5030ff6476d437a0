#pragma once
#include "ground/core/Hook.h"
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

inline constinit Hook<void()> UpdateDungeonInducing; // updates the badge after a change of tickets

/// A character as last reported by the server: the hero (CharacterManager::CurrentUserCharacterData), another player's
/// character, or a copy on which a window tries out looks. Only handlers of replies should change it; other code reacts
/// to its events.
class UserCharacterData : public Mortal {
public:
    UserCharacterData(); // a warrior without a weapon
    UserCharacterData(JobBaseType eJob, GenderType eGender);
    explicit UserCharacterData(const DCharSimpleInfo& playerInfo);
    UserCharacterData(int roomIndex, const DCharMultiInfo& playerInfo);
    /// Copies only identity, level and look.
    explicit UserCharacterData(const UserCharacterData& srcData);
    ~UserCharacterData();

    // Of this class's events, these only raise OnLevelUp and OnChangeEquipment.
    void SetPlayerDataWithoutDefaultWeapon(JobBaseType eJob, GenderType eGender);
    void SetPlayerData(JobBaseType eJob, GenderType eGender);
    void SetPlayerData(const DCharSimpleInfo& playerInfo);
    void SetPlayerData(int rIndex, const DCharMultiInfo& playerInfo);
    void SetPlayerData(const DCharInfo& playerInfo);

    CharacterItemInfo CharItemInfo{*this};
    CharacterQuestInfo CharQuestInfo;
    ::CurrentUserMarryInfo CurrentUserMarryInfo;
    std::vector<std::shared_ptr<UserPetData>> UserPetList; // only the visible ones; the account has the hero's pets
    void AddUserPetEquipDataList(std::span<const int> petList); // replaces the pets at the three positions

    // Identity.

    int UID = 0, CID = 0, RoomIndex = 0;
    GenderType Gender{};
    std::string GuildName;
    GuildEmblem Emblem;
    int8_t GuildRank = 0;
    Signal<> OnGuildChanged; // fire this after changing GuildName, Emblem or GuildRank
    uint8_t CostumeRank = 0;
    int CostumeBookScore = 0;
    bool IsAlreadyMarry = false;
    E_DELETE_WAITING_STATE m_eWaitingState{};

    std::string Name() const; // the tutorial may hide the hero's name
    void SetName(std::string value);
    Signal<int, const std::string&> OnChangeName; // cid and name
    std::string FullName() const;
    std::string UserCode() const;
    Faction CharacterFaction() const { return characterFaction; }
    void SetFaction(Faction faction) { characterFaction = faction; }

    // Growth. These events are only raised if something changes.

    JobBaseType Job() const { return job; }
    void SetJob(JobBaseType value); // also removes the weapons
    int nJobTear() const;
    int16_t Level() const { return level; }
    int16_t LevelBefore() const { return levelBefore; } // level before the last level-up, which can skip levels
    void SetLevel(int16_t value);
    int EXP() const { return exp; }
    void SetEXP(int value);
    int BaseExp = 0; // experience needed for the next level
    int JobExp() const { return jobExp; }
    void SetJobExp(int value);
    const AttackEnchant* AttackEnchantData() const { return attackEnchantData; } // last step reached; never decreases
    Signal<> OnJobAdvance, OnLevelUp, OnGainEXP, OnGainJobExp, OnGainJobLevel;
    void MultiCharacterLevelUp(int16_t nextLevel);

    // Vitals. Each job has either mana (MP) or fury (FP).

    int HP = 0, MP = 0, MaxMP = 0, FP = 0, MaxFP = 0;
    int fv = 0;        // fever gauge
    int HPRate = 1000; // factor for MaxHP in thousandths, for fights against players
    int MaxHP() const; // including HPRate
    void SetMaxHP(int value) { maxHP = value; }
    int hp_potion = 0;
    Signal<> OnGainPotions;
    float hp_leftTime = 0; // seconds until the next potion is refilled
    int HealthEXP = 0;     // experience from eating food
    DateTime CanEatFoodTime;

    // Possessions.

    int Gold() const { return gold; }
    void SetGold(int value); // an increase plays a sound and counts for achievements
    Signal<> OnGoldChanged;  // at every SetGold, but not when a reconnect refreshes the data
    int honor_point = 0, monsterBookUpdateKey = 0;
    int16_t levelRwdPackageRwdStep = -1;    // last step collected in the level package; -1: not bought
    uint8_t packagePurchaseInfoVal = 0;     // one bit for each package bought
    int16_t inven_count = 0;                // extra bag slots
    // how long after `inven_remain_milli_rcv_time` the next extra slots are free of charge
    int64_t inven_remain_milli = 0;
    double inven_remain_milli_rcv_time = 0; // real time at which `inven_remain_milli` was received
    int TotalInventorySlotCount() const;
    int EmptyInventorySlotCount() const; // negative if the bag is overfull
    int TotalPetInvenSlotCount() const;
    int EmptyPetInvenSlotCount() const;

    // Position. MapX or MapY also contains the id of the linked map; CurMapX() and so on separate the two.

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

    /// Changes are reported once the whole operation is done, and only the first one of each channel.
    Signal<CharacterChangeEventType> OnChangeEquipment;
    /// Lets a listener of OnChangeEquipment group the changes: it sets the channel to any number from 0 on, or to -1
    /// to ignore the change. The last handler decides; without any, each kind of change has its own channel.
    Signal<CharacterChangeEventType, int&> ConvertEventTypeToChannel;

    const ItemGameData *primaryWeaponItem = nullptr, *secondaryWeaponItem = nullptr; // always match the weapons' ids
    WeaponType primaryWeaponType{};
    bool CanWieldSecondary() const;
    bool IsDualWield() const;
    bool isUIPreviewMode = false;     // for previews: shows the costume weapon as a `weaponCostumeType`
    ItemBaseType weaponCostumeType{}; // only used in previews

    // The hero equips or removes an item. Items that can't be worn together with it are removed.
    void SetEquipment(const std::shared_ptr<UserItemData>& item);
    void SetUnEquipment(const std::shared_ptr<UserItemData>& item); // always changes the hero, not this character
    // Another player equips or removes an item. `appearInfo` is a packed AppearanceValue.
    void SetCostumeEquipment(const ItemGameData* item, int appearInfo, int grinding);
    void UnsetCostumeEquipment(const ItemGameData* item, int appearInfo);
    void SetAppearCostume(AppearCostumeType pos, int appearDataBit);
    void UnSetAppearCostume(AppearCostumeType pos) { SetAppearCostume(pos, 0); }
    void AutoUnEquip();

    // Item ids for building the model. Each row of COSTUME_SLOTS has four functions, for example Costume_HelmetID() and
    // HelmetColorID() for what is visible, and ACostume_HelmetID() and AHelmetColorID() for the appearance costume
    // alone.
    static int ConvertAppearanceCodeToItem(AppearanceGroup group, int code);
    int FaceID() const { return ConvertAppearanceCodeToItem(AppearanceGroup::FACE, Face()); }
    int HairID() const { return ConvertAppearanceCodeToItem(AppearanceGroup::HAIR, Hair()); }
    int Hair_colorID() const { return Hair_color(); }
#define SHOWN_IDS(Costume, Color, ...) \
    int Costume##ID() const, Color##ID() const, A##Costume##ID() const, A##Color##ID() const;
    COSTUME_SLOTS(SHOWN_IDS)
#undef SHOWN_IDS

    // Buffs, recall and dungeon tickets (UserCharacterDataBuffs.cpp).

    std::vector<std::shared_ptr<BuffTimeData>> BuffList; // oldest first; one per group
    void AddBuff(std::shared_ptr<BuffTimeData> buff);
    void RemoveBuff(int type); // removes the buff of this group
    // the buff's group, and whether a new buff replaces it; BuffList still contains it
    Signal<int, bool> OnBuffAdd, OnBuffRemove;
    Signal<> OnBuffRemoved; // RemoveBuff is done
    Signal<> OnChangeBuffs; // fires after all other events of a buff: update the stats now

    int64_t RemainRecallableTime() const; // milliseconds; negative when the wait is over
    void SetRemainRecallableTime(int64_t value);
    bool IsRecallable() const { return RemainRecallableTime() <= 0; }
    Signal<> OnChangeRecallTime; // a new wait has started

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

    // Renaming, and titles (UserCharacterDataTitles.cpp).

    DateTime CanNameChangeTime; // server time
    int nameChangeCnt = 0;
    void SetLeftNameChangeTime(int64_t leftMil);
    void SetLeftNameChangeTimeByTimeStamp(int64_t timestamp);
    bool CanNameChange() const;
    int LeftFreeNameChangeCnt() const;

    int CallNameID() const { return callNameID; } // the current title; 0 is none
    void SetCallNameID(int value);
    std::string CallName() const;
    void SetCallName(std::string value); // if empty, the text of CallNameID is used
    Signal<> OnCallNameChanged;

    using TitleBits = std::optional<std::vector<uint8_t>>; // one bit for each title_mem_index, lowest first
    TitleBits achievedTitleInfo;                           // nullopt until the server has sent them
    /// Sends a request if the titles aren't loaded yet. If a request is already waiting, the callback is never called.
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

    std::array<int, 30> look{};  // indexed by the CharacterChangeEventType that a change of the field raises
    int doBufferChangeEvent = 0; // number of open ChangeBatches
    std::vector<CharacterChangeEventType> changeEventList;

    int64_t remainRecallableTime = 0;
    double remainRecallableTime_RcvTime = 0;
    uint8_t multiDungeonTicket = 0, eventMultiDungeonTicket = 0;
};
