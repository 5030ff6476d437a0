#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/Deeds.h"
#include "game/friends/FriendManager.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/monster/MonsterSpawn.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"
#include "tests/support/SameDeeds.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharAchieve.h"

namespace {

using Check = AchieveDataManager;

class AchievementsTest : public FieldTest {
protected:
    static AchieveDataManager& Achieves() { return *AchieveDataManager::Instance(); }
    static DCharAchieve& Find(int id) {
        for (const auto& each : Achieves().UserAchievementList())
            if (each->data->id == id) return *each;
        throw std::runtime_error("the account doesn't have this achievement");
    }
    /// Reads the achievements from the server, as at the next sign-in.
    void ReadAgain() {
        std::shared_ptr<ByteArray> record;
        OnServer([&](::User& user) { record = Achievements::Of(user).Record(); });
        Achieves().SetUserAchieveData(record);
    }
    void Claim(int id) {
        Achieves().AchieveReward(id, [this] { heard.push_back("claimed"); }, [this] { heard.push_back("refused"); });
        Frame(0);
        Settle();
        Frame(0);
    }
    static bool Marked() { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::ACHIEVEMENT); }
};

TEST_F(AchievementsTest, ClientAndServerCountAlike) {
    Join();
    struct Case {
        const char* what;
        void (*check)(AchieveDataManager&);
        const Deed& deed;
        int times = 1;
    };
    using Pet = Check::EnchantType;
    const Case cases[] = {
        {"monster", [](Check& a) { a.MonsterKillCheck(MonsterAIType::FIELD_NORMAL_HYBRID, 1); }, Deeds::MonsterKill},
        {"field boss", [](Check& a) { a.MonsterKillCheck(MonsterAIType::FIELD_RAID_BOSS, 1); }, Deeds::FieldBossKill},
        {"one pet", [](Check& a) { a.ItemChoiceCheck(21); }, Deeds::PetDraw},
        {"eleven pets", [](Check& a) { a.ItemChoiceCheck(2); }, Deeds::PetDraw, 11},
        {"five pets", [](Check& a) { a.ItemChoiceCheck(29); }, Deeds::PetDraw, 5},
        {"pets of a machine", [](Check& a) { a.IncreasePetGachaAchieveCount(10); }, Deeds::PetDraw, 10},
        {"eleven items", [](Check& a) { a.ItemChoiceCheck(17); }, Deeds::ItemDraw, 11},
        {"weapon", [](Check& a) { a.ItemGetCheck(1001); }, Deeds::WeaponGain},
        {"armour", [](Check& a) { a.ItemGetCheck(2002); }, Deeds::DefenceGain},
        {"ring", [](Check& a) { a.ItemGetCheck(2101); }, Deeds::AccessoryGain},
        {"pet", [](Check& a) { a.PetGetCheck(); }, Deeds::PetGain},
        {"elly", [](Check& a) { a.EllyGetCheck(INT_MAX); }, Deeds::EllyGain, INT_MAX},
        {"more elly than a count holds", [](Check& a) { a.EllyGetCheck(5); }, Deeds::EllyGain, 5},
        {"enchant", [](Check& a) { a.ItemEnchantCheck(); }, Deeds::ItemEnchant},
        {"upgrade", [](Check& a) { a.ItemUpgradeCheck(); }, Deeds::ItemUpgrade},
        {"grinding", [](Check& a) { a.ItemGrindingCheck(8); }, Deeds::ItemGrinding, 8},
        {"pet's skill", [](Check& a) { a.PetEnchantCheck(Pet::Upgrade); }, Deeds::PetSkillUpgrade},
        {"pet's level", [](Check& a) { a.PetEnchantCheck(Pet::LevelUp); }, Deeds::PetLevelUp},
        {"pet's evolution", [](Check& a) { a.PetEnchantCheck(Pet::Evolution); }, Deeds::PetEvolution},
        {"pet's transcendence", [](Check& a) { a.PetEnchantCheck(Pet::SuperLevelUp); }, Deeds::PetSuperLevelUp},
        {"dungeon", [](Check& a) { a.EnterEventCheck(Check::ENTER::DUNGEON); }, Deeds::PartyDungeonEntry},
        {"floor 8", [](Check& a) { a.EnterEventCheck(Check::ENTER::TOWER, 8); }, Deeds::TowerFloor, 8},
        {"floor 3 after 8", [](Check& a) { a.EnterEventCheck(Check::ENTER::TOWER, 3); }, Deeds::TowerFloor, 3},
        {"bingo", [](Check& a) { a.BingoGetCheck(); }, Deeds::BingoRegistration},
        {"potion", [](Check& a) { a.UseHPPotionCheck(); }, Deeds::PotionUse},
        {"name", [](Check& a) { a.NameChangeCheck(1); }, Deeds::NameChange},
        {"costume", [](Check& a) { a.MakeItemCheck(4); }, Deeds::CostumeCraft},
    };
    for (const auto& [what, check, deed, times] : cases) {
        const auto before = AchievementCounts();
        check(Achieves());
        const auto counted = AchievementCounts();
        EXPECT_TRUE(counted != before || times == 5) << what << " doesn't count";
        OnServer([&](::User& user) { Happened(user, deed, times); });
        ReadAgain();
        EXPECT_EQ(AchievementCounts(), counted) << what;
    }
    const auto counted = AchievementCounts();
    Achieves().ItemGrindingCheck(5); // less than the current value
    Achieves().ItemChoiceCheck(6);
    Achieves().MakeItemCheck(1);
    Achieves().ItemGetCheck(3001);
    Achieves().MonsterKillCheck(MonsterAIType::DUNGEON_BOSS, 1); // doesn't count outside dungeons
    EXPECT_EQ(AchievementCounts(), counted);
}

TEST_F(AchievementsTest, HuntingCountsTheSameOnClientAndServer) {
    Join({.level = 4, .map = 102, .items = {{1001, 1, ITEM_POS::WEAPON}}});
    const auto before = AchievementCounts();
    Tap("autoButton");
    for (int i = 0; i < 90 && Find(1).count() < 10; i++) Wait(1);
    Tap("autoButton");
    Wait(4);
    EXPECT_GE(Find(1).count(), 10) << "ten monsters were killed";
    EXPECT_GT(Find(561).count(), 0) << "elly";
    OnServer(ExpectSameDeeds);
    Claim(1);
    EXPECT_EQ(Heard(), std::vector<std::string>{"claimed"});
}

/// Two field bosses: the King in the woods has no ranking; the Behemoth has one, and is in a cave that opens from the
/// woods.
struct FieldBossDeedTest : AchievementsTest, testing::WithParamInterface<std::tuple<const char*, const char*>> {
    static constexpr int woods = 103, hollow = 202;

    void GoIntoTheHollow() {
        constexpr int mouth = 6;
        const auto gathering = GatheringManager::Instance();
        const int key = gathering->PointOfKind(mouth)->EventNo;
        const Vector3 at = gathering->Point(key)->Object().Position();
        Me().playerMovement->SetToPosition(at.x - 0.2f, at.y + 0.3f);
        Wait(0.7);
        gathering->ExeGathering(key);
        Wait(1);
        UntilPlaying(hollow);
    }
    /// The hero takes part in the fight, but another player kills the boss.
    void Fell(int boss, FieldBot& other) {
        for (bool isAlive = true; isAlive; other.Settle()) { // the boss may evade attacks
            OnServer([&](::User& user) {
                Monster& monster = Monsters::Of(Room::Of(user)).all.at(boss);
                isAlive = monster.hp > 0;
                monster.hp = isAlive;
                monster.wounds[PlayedBy(user).cid] = 100;
            });
            if (isAlive) other.StrikeMonsters({boss}, true);
        }
    }
};

TEST_P(FieldBossDeedTest, CountsOnceForEveryPlayerInTheFight) {
    const auto [boss, then] = GetParam();
    const bool isKing = boss == std::string("King");
    const int map = isKing ? woods : hollow;
    Join({.level = 60, .map = woods});
    Wait(6);
    if (!isKing) GoIntoTheHollow();
    FieldBot isa(server, {.name = "Isa", .level = 60, .map = map, .x = isKing ? 6180 : 1260, .y = 784});
    Wait(1);
    Fell(isKing ? 24000 : 33000, isa);
    if (then == std::string("Seen")) {
        Wait(4);
        EXPECT_EQ(AccountDataManager::Instance()->FieldBossKillCount, 1);
        OnServer(ExpectSameDeeds);
    }
    LoseConnection();
    UntilPlaying(map);
    Wait(4);
    EXPECT_EQ(AccountDataManager::Instance()->FieldBossKillCount, 1);
    OnServer(ExpectSameDeeds);
}
INSTANTIATE_TEST_SUITE_P(, FieldBossDeedTest,
                         testing::Combine(testing::Values("King", "Behemoth"), testing::Values("Seen", "CutOff")),
                         [](const auto& each) {
                             return std::get<0>(each.param) + std::string(std::get<1>(each.param));
                         });

TEST_F(AchievementsTest, ReachedAchievementIsClaimedOnce) {
    Join();
    constexpr int tenMonsters = 1;
    EXPECT_FALSE(Marked());
    for (int i = 0; i < 12; i++) Achieves().MonsterKillCheck(MonsterAIType::FIELD_NORMAL, 1);
    EXPECT_TRUE(Marked());
    WaitFor("Day's Work");
    Wait(0.3);
    Picture("achievement-notice");

    const int gold = Own().Gold();
    Claim(tenMonsters);
    EXPECT_EQ(Heard(), std::vector<std::string>{"refused"}) << "the server knows of no killed monster";
    EXPECT_THAT(Popups(), testing::Contains(Text(261932)));
    while (!Popups().empty()) Popup().Close();

    OnServer([](::User& user) { Happened(user, Deeds::MonsterKill, 12); });
    Claim(tenMonsters);
    EXPECT_EQ(Heard(), std::vector<std::string>{"claimed"});
    EXPECT_EQ(Own().Gold(), gold + 200);
    ReadAgain();
    EXPECT_TRUE(Find(tenMonsters).isRewarded());
    EXPECT_FALSE(Marked());
    Claim(tenMonsters);
    EXPECT_EQ(Heard(), std::vector<std::string>{"refused"});
}

TEST_F(AchievementsTest, ClaimedAchievementIsNotAnnounced) {
    Join();
    Wait(5);
    std::optional<NoticeTurn> other(NoticeTurn::Question);
    for (int i = 0; i < 10; i++) Achieves().MonsterKillCheck(MonsterAIType::FIELD_NORMAL, 1);
    Find(1).SetRewarded(true); // in the game, the achievements' window does this
    other.reset();
    for (int i = 0; i < 30; i++) {
        Wait(0.1);
        ASSERT_FALSE(Sees("Day's Work"));
    }
}

TEST_F(AchievementsTest, LastingAchievementContinuesStepByStep) {
    Join();
    constexpr int steps[] = {531, 532, 533}; // floors 5, 10 and 20 of the tower
    OnServer([](::User& user) { Happened(user, Deeds::TowerFloor, 12); });
    for (int i = 0; i < 2; i++) {
        ReadAgain();
        EXPECT_TRUE(Find(steps[i]).canRecieve());
        Claim(steps[i]);
    }
    ReadAgain();
    EXPECT_FALSE(Find(steps[2]).canRecieve());
    EXPECT_EQ(Find(steps[2]).count(), 12);
    OnServer([](::User& user) { Happened(user, Deeds::TowerFloor, 20); });
    Claim(steps[2]);
    ReadAgain();
    EXPECT_TRUE(Find(steps[2]).isRewarded()) << "after the last step, the achievement stays claimed";
    EXPECT_EQ(Heard(), std::vector<std::string>(3, "claimed"));
}

TEST_F(AchievementsTest, NewPeriodBringsNewAchievements) {
    Join();
    const auto contents = [](eAchieveCategoryType category) {
        std::vector<int> ids;
        for (const auto& each : Achieves().UserAchievementList())
            if (each->data->categoryType == category) ids.push_back(each->data->id);
        return ids;
    };
    using enum eAchieveCategoryType;
    using testing::ElementsAre;
    int changes = 0;
    Achieves().OnChangeAchieveList.Add(nullptr, [&] { changes++; });
    OnServer([](::User& user) { Happened(user, Deeds::PetLevelUp, 3); });
    ReadAgain();
    EXPECT_THAT(contents(Daily), ElementsAre(1, 2, 11, 12));

    Achieves().ResultUserDailyCalc(*Keys({{"d", uint8_t{2}}}));
    EXPECT_THAT(contents(Daily), ElementsAre(13, 14, 15, 16));
    EXPECT_THAT(contents(Weekly), ElementsAre(3, 21, 22, 23, 24));
    EXPECT_EQ(Find(24).count(), 3);

    // The month's second group contains the same achievements, each with an id that is one higher.
    Achieves().ResultUserDailyCalc(*Keys({{"m", uint8_t{2}}}));
    EXPECT_THAT(contents(Monthly), ElementsAre(37, 38, 39, 40, 41, 36));
    EXPECT_EQ(Find(41).count(), 0);
    Achieves().PetEnchantCheck(Check::EnchantType::LevelUp);
    Achieves().MonsterKillCheck(MonsterAIType::FIELD_RAID_BOSS, 1);
    for (const int id : {41, 36}) EXPECT_EQ(Find(id).count(), 1) << id;

    Achieves().ResultUserDailyCalc(*Keys({{"w", uint8_t{99}}})); // a group without rows
    EXPECT_THAT(contents(Weekly), ElementsAre(3, 21, 22, 23, 24));
    EXPECT_EQ(changes, 3);
}

TEST_F(AchievementsTest, ServerRestartsDailyCountsAtMidnight) {
    constexpr int64_t second = 1000, hour = 3600 * second, day = 24 * hour;
    const int64_t left = day - (Clock::UtcMilliseconds() + 9 * hour) % day;
    Frame(static_cast<double>((left + day) / second - 60)); // one minute before the server's midnight
    Join();
    OnServer([](::User& user) { Happened(user, Deeds::MonsterKill, 4); });
    ReadAgain();
    EXPECT_EQ(Find(1).count(), 4);
    Frame(90);
    Settle();
    Frame(0);
    EXPECT_EQ(Find(13).count(), 0) << "the message about the new day contains the next group";
    OnServer([](::User& user) { Happened(user, Deeds::MonsterKill, 4); });
    ReadAgain();
    EXPECT_EQ(Find(13).count(), 4);
    EXPECT_EQ(Find(411).count(), 8);

    FieldBot isa(server, {.name = "Isa"});
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa.cid); });
    const auto friendly = std::make_shared<FriendData>();
    friendly->m_nCid = isa.cid;
    FriendManager::Instance()->Request_SendBuddyPoint(friendly);
    Settle();
    Frame(0);
    EXPECT_EQ(Find(16).count(), 1);
    OnServer(ExpectSameDeeds);
}

TEST_F(AchievementsTest, TooShortRecordResultsInNoAchievements) {
    Join();
    ExpectError("too short");
    Achieves().SetUserAchieveData(std::make_shared<ByteArray>(std::vector<uint8_t>(191, 1)));
    EXPECT_TRUE(Achieves().UserAchievementList().empty());
    Achieves().UseHPPotionCheck();
}

} // namespace
