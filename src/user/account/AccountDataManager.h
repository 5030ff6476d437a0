#pragma once
#include "ground/core/GlobalEvent.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/net/AnswerLock.h"
#include "user/account/AccountNightmareInfo.h"
#include "user/records/AccountState.h"

class GSObject;
class IOrvaneGoods;
struct Protocol;
struct ResultCode;
enum class E_GIFT_TYPE : int;

enum class CharacterSlotState : int { EMPTY = 0, PLAYABLE = 1, LOCKED = 2, DELETABLE = 3 };

/// RequestCharList has been answered; after a refusal, the list is empty. Windows use OnChangedCharList instead.
inline constinit GlobalEvent<> OnCharacterList;

/// The signed-in account. Its plain values are in AccountState.
class AccountDataManager : public OrvaneDataMono<AccountDataManager, eDataManagerType::AccountDataManager>,
                           public OfAccount<AccountState>,
                           public IAccountService,
                           public ICostumeBookRepository {
public:
    using Goods = std::shared_ptr<IOrvaneGoods>;
    void OnStart() override;
    void ReadData(OrvaneDB& db) override;

    // Identity.

    const std::string& MainCharName() const { return mainCharName; }
    void SetMainCharName(std::string name) { mainCharName = std::move(name); }
    void ChangeMainChar(int newCID, std::string newName);
    Signal<> OnChangeMainChar;

    // Possessions.

    AccountPetInfo& AccountPet();
    ::AccountLimitInfo& AccountLimitInfo();
    DailyTradeInfo& DailyTradeCount();
    AccountNightmareInfo NightmareInfo;

    // Currencies.

    int Dia() const { return freeDia + paidDia; }
    int FreeDia() const { return freeDia; }
    int PaidDia() const { return paidDia; }
    int64_t BlueDia() const { return blueDia; }
    int Mileage() const { return mileage; }
    void SetFreeDia(int count);
    void SetPaidDia(int count);
    void SetBlueDia(int64_t count);
    void SetMileage(int count);
    /// Uses free diamonds first. If there are too few in total, this is logged and the paid ones go below 0.
    void UseDia(int useCount);
    Signal<> OnChangeGoods; // a currency's setter was called
    /// If false, bought diamonds count as free ones.
    static bool KeepsPaidDiaApart();

    // Progress and the day's counters.

    bool m_bAccountBoardDataIsGet(int n) const; // `n` is 1 to 128
    int getDungeonInitCount(DungeonData::Type kind) const;
    int BonusCount() const { return bonusCount; }
    bool IsDailyPurchase() const { return canRecieveDailyGoods || dailyGoodsCount != 0; }
    void SetIsDailyPurchase(bool value) {
        canRecieveDailyGoods = false;
        dailyGoodsCount = value;
    }

    bool SetAttendanceRewardID(uint8_t count, int16_t groupId); // false and no change if there is no such row

    std::vector<bool> hiddenPortalQuestClear() const;               // always 32 flags
    void SetHiddenPortalQuestClear(const std::vector<bool>& flags); // does nothing unless there are 32 flags
    static bool BitCheck(int source, int n) { return source >> (n & 31) & 1; }
    static int BoolArray_ParseTo_Int(const std::vector<bool>& flags);

    // Daily missions: a count is -1 once its reward has been claimed. The setters also update the badge.

    int8_t DailyMissionDailyCnt() const { return missionCounts[0]; }
    int8_t DailyMissionSubCnt() const { return missionCounts[1]; }
    int8_t DailyMissionMultCnt() const { return missionCounts[2]; }
    int8_t DailyMissionCollectCnt() const { return missionCounts[3]; }
    int8_t IsGetAllClearReward() const { return isGetAllClearReward; }
    void SetDailyMissionDailyCnt(int8_t count) {
        missionCounts[0] = count;
        UpdateDailyMissionInducing();
    }
    void SetDailyMissionSubCnt(int8_t count) {
        missionCounts[1] = count;
        UpdateDailyMissionInducing();
    }
    void SetDailyMissionMultCnt(int8_t count) {
        missionCounts[2] = count;
        UpdateDailyMissionInducing();
    }
    void SetDailyMissionCollectCnt(int8_t count) {
        missionCounts[3] = count;
        UpdateDailyMissionInducing();
    }
    void SetIsGetAllClearReward(int8_t state) {
        isGetAllClearReward = state;
        UpdateDailyMissionInducing();
    }
    void UpdateDailyMissionInducing() const;

    // When the channel can be changed and a megaphone used again, as UTC times. Type 0 is the basic megaphone, all
    // others are the luxury one.

    DateTime GetNextChangeChannelTime() const { return nextChangeChannelTime; }
    void SetNextChangeChannelTime(int64_t leftMilliseconds);
    std::string GetMegaphoneTimeKey(int megaphoneType) const;
    void InitMegaphoneCoolTime(); // loads the cooldowns that the device has saved for this user
    DateTime GetMegaphoneAvailableTime(int megaphoneType) const;
    void UpdateMegaphoneAvailableTime(int megaphoneType); // starts the cooldown

    // Characters (AccountCharacters.cpp). While one request is waiting for its reply, others are ignored.

    Characters& OwnCharterList() override { return ownCharterList; }
    bool IsPlayerCharacter(std::string_view name) const;
    bool IsPlayerCharacter(int cid) const { return FindCharacter(cid) != nullptr; }
    int16_t GetMostLevel() const; // the characters' highest level; 0 without characters
    bool IsMostLevelChar(int cid) const;

    void RequestCharList();
    void RequestCharCreate(const Record& sendObj);
    void RequestCharDelete_Pre(int cid);
    void RequestCharDelete_Cancel(int cid);
    void RequestCharDelete_Complete(int cid);
    Signal<> OnChangedCharList;
    Signal<int, CharacterSlotState> OnChangedCharState;
    // whether the character was created; after a refusal, this fires when the player has closed the message
    Signal<bool> OnResultCreateChar;

    // Received items and currencies (AccountGoods.cpp). These functions never return null: for a null record or an
    // unknown kind they return NothingGoods. A record with wrong types throws before anything is changed. For diamonds,
    // the new balance is calculated during the conversion, so call OnGain for each result before you convert the next
    // record.

    static Goods ConvertGoods(const Record& record);
    // the same for something that the player has sold and can buy back
    static Goods ConvertGoodsFromByteArray(const Record& record, E_GIFT_TYPE kind);
    // the same for the record of a purchase on the market
    static Goods ConvertExchangeGoods(const Record& record, uint8_t itemKind);
    static Goods ConvertMonsterReward(const Record& record);
    static Goods GainGoods(const Record& record) { return GainGoods(ConvertGoods(record)); }
    static Goods GainGoods(Goods goods) { return GainProcess(std::move(goods), true); }
    static Goods TakeGoods(Goods goods) { return GainProcess(std::move(goods), false); }
    static Goods GainExchangeGoods(const Record& record, uint8_t itemKind, bool isNew);
    static Goods GainMonsterReward(const Record& record) { return GainGoods(ConvertMonsterReward(record)); }
    static Goods GainProcess(Goods goods, bool isNew);
    static Goods ReplaceGainedItem(const Goods& goods);

    // Hot time and limited packages (AccountOffers.cpp).

    static inline constinit GlobalEvent<> OnStartHotTime; // doesn't fire if the current hot time only gets longer
    Signal<> OnUpdateHotTime;
    bool IsFreeHotTime() const { return freeHotTime == 1; }
    void SetIsFreeHotTime(bool isFree) { freeHotTime = isFree; }
    void Request_HotTime(int dia);
    void OnReceiveHotTimeRequest(bool isSuccess, const Record& reply, const ResultCode*);
    void OnReceiveHotTimeRequest_ConsumableItem(bool isSuccess, const Record& reply, const ResultCode*);
    void OnReceiveHotTimeRequest_AdReward(int leftMilliseconds);
    void StartHotTime(int leftMilliseconds);

    void AddLimitPackageTimes(const std::vector<DateTime>& times); // replaces the old times
    void AddLimitPackageTime(DateTime time);
    void OnLimitPackageStart(DateTime endTime);
    Signal<const std::set<DateTime>&> OnLimitPackages; // the times when the packages end; fires after additions
    void RefreshLimitItemTime();

    // The costume book (AccountCostumeBook.cpp).

    GSPromise<Costumes> GetRegisteredCostumeList() override;
    GSPromise<bool> IsRegistered(int16_t appearId, uint8_t itemType) override;
    GSPromise<int> GetLastRewardedLevel();
    bool CheckRegisteredCostume(int16_t appearId, uint8_t itemType) const;
    void RegistCostume(int regKey, CostumeData costume);
    void UpdateCostumeColor(int appearKey, int16_t color) override;

    int GetBeautyScore() const override;
    int GetBeautyScoreLevel() const override;
    void UpdateBeautyScore(int newScore);
    void GainBeautyScore(int gainScore);
    Signal<> OnGainBeautyScore; // the beauty level increases the hero's stats
    const CostumeBookRewards& GetCostumeBookRewardDB() const override { return CostumeBookRewardTable; }
    void UpdateLastRewardedLevel(int level) { lastRewardedLevel = level; }
    void CheckUnSyncCostumeReward(); // claims rewards that the score has reached but the server hasn't given yet

private:
    using OnReply = std::function<void(bool isSuccess, const Record& reply, const ResultCode* code)>;
    AnswerLock asking;
    bool SendAlone(const Protocol* command, const Record& payload, OnReply onReply);
    void SendDeleteStep(const Protocol* command, int cid, CharacterSlotState next,
                        std::function<void(DCharSimpleInfo&, const Record& reply)> apply);
    void InitializeLimitPackageAlarm();
    void ReadCostumeBookRewardData(OrvaneDB& db);
    void WithCostumeBook(std::function<void(bool hasCome)> then);
    void TakeCostumeBook(const GSObject& reply);

    CostumeBookRewards CostumeBookRewardTable;
};
