#pragma once
#include "engine/Signal.h"
#include "ground/core/Occasion.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "ground/net/RequestGuard.h"

class DCharAchieve;
class GSObject;
enum class AppearanceGroup : int;
enum class MonsterAIType : int;
struct Deed;

/// The achievements: their rows, and how far the account has come. The server counts; between two of its records the
/// client counts along, so whoever did something tells the check of its name. They are in features/events/achievements.
class AchieveDataManager : public OrvaneDataMono<AchieveDataManager, eDataManagerType::AchieveDataManager> {
public:
    using Achieve = std::shared_ptr<DCharAchieve>;

    auto GetAchieveDatasList(eAchieveCategoryType categoryType, int groupID) const {
        return achieveDatasDic.All(PairKey(static_cast<int>(categoryType), groupID));
    }
    void ReadData(OrvaneDB& db) override;

    // The account's (UserAchievements.cpp).

    const std::vector<Achieve>& UserAchievementList() const { return userAchievementList; } // by category
    void SetUserAchieveData(const std::shared_ptr<class ByteArray>& data);
    void ResultUserDailyCalc(const GSObject& push); // new groups for a new day, week or month
    Signal<> OnChangeAchieveList;                   // that happened
    /// Claims a reward. The caller's work changes the achievement; it runs also for an answer that comes late.
    void AchieveReward(int achieve_id, std::function<void()> AfterWork, std::function<void()> onFail);
    void UpdateInducingObj(); // the badge of those that can be claimed
    /// Adds to what these count, or raises it; `isForceSet` also lowers it.
    void UpdateAcheve(std::span<const uint8_t> key_list, int count, bool isAdd, bool isForceSet);

    // What happened (AchieveChecks.cpp).

    enum class EnchantType : int { Upgrade = 0, LevelUp = 1, Evolution = 2, SuperLevelUp = 3 };
    enum class ENTER : int { PVP = 0, DUNGEON = 1, TOWER = 2 };

    void MonsterKillCheck(MonsterAIType type, int monID);
    void FieldBossKillCheck(); // also by the above, for one with a ranking
    void ItemChoiceCheck(uint8_t type); // a draw, by its goods_type in the cash shop
    void IncreasePetGachaAchieveCount(int count);
    void ItemGetCheck(int id);
    void ItemGetCheck(AppearanceGroup type);
    void PetGetCheck();
    void EllyGetCheck(int elly);
    void ItemEnchantCheck();
    void ItemUpgradeCheck();
    void ItemGrindingCheck(int value); // the item's new grinding
    void PuzzleEnchantTryCheck();
    void PuzzleEnchantSuccessCheck();
    void PuzzleEnchantFailCheck();
    void PetEnchantCheck(EnchantType type);
    void EnterEventCheck(ENTER enter, int args = 0); // TOWER: the floor that was cleared
    void SendFriendPointCheck(int nSendCount);
    void BingoGetCheck();
    void UseHPPotionCheck();
    void NameChangeCheck(int currentChangeCount);
    void MakeItemCheck(int tab); // of the crafting window
    void GatheringCheck() {}     // no achievement counts it
    static inline constinit Occasion<const Deed&> OnDeed; // one of these was told

private:
    void Count(const Deed& deed, int count = 1);
    void OnLevelUp();
    void ListenToDeeds(); // from the first record on
    void ReadRecord(class ByteArray record);
    void AddAchieve(const AchieveDatas& row, int count, bool isRewarded);
    void AddLasting(int key, int step, int count);
    void ChangeGroup(eAchieveCategoryType category, int group);

    Table<&AchieveDatas::CategoryAndGroup, Duplicates::FirstWins> achieveDatasDic;
    PerAccount<std::vector<Achieve>> userAchievementList;
    PerAccount<std::unordered_map<int, Achieve>> userAchieveByKey; // the one that counts a content
    RequestGuard claim;
};
