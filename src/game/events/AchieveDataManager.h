#pragma once
#include "engine/Signal.h"
#include "ground/core/GlobalEvent.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "ground/net/RequestGuard.h"

class DCharAchieve;
class GSObject;
enum class AppearanceGroup : int;
enum class MonsterAIType : int;
struct Deed;

/// The achievements, and the account's progress. The server counts; between its messages the client counts too, so call
/// the matching ...Check function whenever something happens. The windows are in features/events/achievements.
class AchieveDataManager : public OrvaneDataMono<AchieveDataManager, eDataManagerType::AchieveDataManager> {
public:
    using Achieve = std::shared_ptr<DCharAchieve>;

    auto GetAchieveDatasList(eAchieveCategoryType categoryType, int groupID) const {
        return achieveDatasDic.All(PairKey(static_cast<int>(categoryType), groupID));
    }
    void ReadData(OrvaneDB& db) override;

    // The account's achievements (UserAchievements.cpp).

    const std::vector<Achieve>& UserAchievementList() const { return userAchievementList; } // sorted by category
    void SetUserAchieveData(const std::shared_ptr<class ByteArray>& data);
    void ResultUserDailyCalc(const GSObject& push); // replaces the groups of achievements for a new day, week or month
    Signal<> OnChangeAchieveList;                   // raised when ResultUserDailyCalc has replaced the groups
    /// Claims a reward. AfterWork must update the achievement; it is also called if the reply is late.
    void AchieveReward(int achieve_id, std::function<void()> AfterWork, std::function<void()> onFail);
    void UpdateInducingObj(); // shows a badge if any reward can be claimed
    /// Adds `count` to these achievements, or raises them to `count`. With `isForceSet`, the value may also decrease.
    void UpdateAcheve(std::span<const uint8_t> key_list, int count, bool isAdd, bool isForceSet);

    // Call these when something has happened (AchieveChecks.cpp).

    enum class EnchantType : int { Upgrade = 0, LevelUp = 1, Evolution = 2, SuperLevelUp = 3 };
    enum class ENTER : int { PVP = 0, DUNGEON = 1, TOWER = 2 };

    void MonsterKillCheck(MonsterAIType type, int monID);
    void FieldBossKillCheck();          // MonsterKillCheck calls it for raid bosses
    void ItemChoiceCheck(uint8_t type); // a gacha draw; `type` is its goods_type in the cash shop
    void IncreasePetGachaAchieveCount(int count);
    void ItemGetCheck(int id);
    void ItemGetCheck(AppearanceGroup type);
    void PetGetCheck();
    void EllyGetCheck(int elly);
    void ItemEnchantCheck();
    void ItemUpgradeCheck();
    void ItemGrindingCheck(int value); // value: the item's new grinding level
    void PuzzleEnchantTryCheck();
    void PuzzleEnchantSuccessCheck();
    void PuzzleEnchantFailCheck();
    void PetEnchantCheck(EnchantType type);
    void EnterEventCheck(ENTER enter, int args = 0); // TOWER: args is the cleared floor
    void SendFriendPointCheck(int nSendCount);
    void BingoGetCheck();
    void UseHPPotionCheck();
    void NameChangeCheck(int currentChangeCount);
    void MakeItemCheck(int tab);                          // tab of the crafting window
    void GatheringCheck() {}                              // not counted by any achievement
    static inline constinit GlobalEvent<const Deed&> OnDeed; // raised by the functions above

private:
    void Count(const Deed& deed, int count = 1);
    void OnLevelUp();
    void ListenToDeeds(); // called whenever the record arrives
    void ReadRecord(class ByteArray record);
    void AddAchieve(const AchieveDatas& row, int count, bool isRewarded);
    void AddLasting(int key, int step, int count);
    void ChangeGroup(eAchieveCategoryType category, int group);

    Table<&AchieveDatas::CategoryAndGroup, Duplicates::FirstWins> achieveDatasDic;
    PerAccount<std::vector<Achieve>> userAchievementList;
    PerAccount<std::unordered_map<int, Achieve>> userAchieveByKey; // the account's achievements, by content type
    RequestGuard claim;
};
