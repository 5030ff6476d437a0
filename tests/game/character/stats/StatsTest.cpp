/*
 * Checks how the character's stats and battle power are put together from level, items, sets,
 * pets, skills, buffs and account bonuses, and how level-ups, profiles and name changes reach the
 * client. Most tests join, change one source, trigger the matching update and compare Real() or
 * Power() with a sum written out by hand. Stats change only after such an update, so data edited
 * directly need an explicit call. The last test covers the text form of character ids and needs no
 * session.
 */
#include "game/character/player/CharDetailData.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/character/player/stats/OtherCharacterStats.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/Packed.h"
#include "sample/server/growth/LearnedSkills.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/BuffTimeData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/items/UserItemData.h"
#include "user/saved/SaveDataManager.h"

namespace {

class StatsTest : public FieldTest {
protected:
    static CharacterManager& Characters() { return *CharacterManager::Instance(); }
    static CharacterStats& Real() { return Characters().MyStats()->RealStat(); }
    static int Power() { return Real().m_BattlePower.m_nFinalBattlePower(); }
    // Acts as the server's message. The experience is the new total, not a gain, and the player's
    // own CID makes it count for him.
    void LevelUp(int16_t level, int exp) {
        Push(Protocol::RESULT_FIELDMAP_USER_LEVELUP,
             Keys({{"lv2", Keys({{"1", Own().CID}, {"2", level}, {"3", exp}, {"4", 0}})}}));
    }
};

// A knight of level 1 has 140 HP, 7 strength and 3 intelligence. The sword does 8 to 12 damage, and the vest adds 40
// defence.
TEST_F(StatsTest, StatsIncludeLevelItemsOptionsAndSets) {
    // The vest is worn, while item 1002 stays in the bag. Both get the same option, so counting
    // the bag as well would add 30 HP too many.
    Join({.job = 2, .items = {{2002, 1, ITEM_POS::ARMOR}, {1002}}, .more = [](::User&, OwnedCharacter& c) {
              for (OwnedItem& item : c.items)
                  if (item.id == 2002 || item.id == 1002) item.options[0] = {1503, 2}; // 30 HP if the item is equipped
              // Comes after the options, since they raise the maximum.
              c.hp = c.MaxHp();
          }});
    const int twoOfTheSet = 20;
    // The 70 are 7 strength at 10 HP each. With the vest's 30 and the set's 20 this makes 260.
    EXPECT_EQ(Real().hp, 140 + 70 + 30 + twoOfTheSet);
    EXPECT_EQ(std::tuple(Real().minDamage, Real().maxDamage, Real().attack), std::tuple(8, 12, 10));
    // Each point of strength adds 2 physical defence and each point of intelligence 2 magical
    // defence: 7 * 2 = 14 and 3 * 2 = 6.
    EXPECT_EQ(std::tuple(Real().physicalDefense, Real().magicalDefense), std::tuple(40 + 14, 6));
    EXPECT_EQ(std::tuple(Me().playerHealth->HP(), Me().playerHealth->MaxHP(), Own().BaseExp), std::tuple(260, 260, 50));

    int messages = 0;
    // Counts only those changes that are to be shown to the player, so recalculating without
    // notice adds 0.
    Real().m_BattlePower.OnChangeBattlePower.Add(nullptr, [&](const auto&, bool show) { messages += show; });
    Own().CharItemInfo.UnEquipItem(Own().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON));
    // Without the weapon the set is broken, so its 20 HP go as well: 260 - 20 = 240.
    EXPECT_EQ(std::tuple(Real().attack, Me().playerHealth->HP(), messages), std::tuple(0, 240, 1));
}

TEST_F(StatsTest, PartialUpdatesEqualAFullCalculation) {
    Join({.job = 2});
    const auto account = AccountDataManager::Instance();
    // The changes pile up from case to case, so each row gives the difference to the state just
    // before it.
    const struct {
        const char* source;
        std::function<void()> change;
        int hp;
        bool raisesPower;
    } cases[] = {
        {"board",
         [&] {
             // Bits 0 and 3 mark two entries of the board, worth 50 and 30 HP.
             account->accountBoardDataArr[0] = 0b1001;
             Characters().UpdateAccountStat();
         },
         50 + 30, true},
        {"book",
         [] {
             *SaveDataManager::Instance()->monsterBookDic = {{1, 3}};
             Characters().UpdateMonsterBookStat();
         },
         30, true},
        {"title",
         [] {
             Own().SetCallNameID(1);
             Characters().UpdatePrefixNameStat();
         },
         20, true},
        {"house",
         [&] {
             account->AccountHouse->SetHouse_deco_point(199);
             Characters().UpdateHouseOptionStat();
         },
         20, true},
        {"health",
         [] {
             Own().HealthEXP = 300;
             Characters().CalculateStat();
         },
         20 + 10, true},
        {"costumes",
         [] {
             Own().CostumeBookScore = 30;
             Characters().CalculateStat();
         },
         20 + 40, true},
    };
    // The house case writes through this pointer, which can still be empty after joining.
    if (!account->AccountHouse) account->AccountHouse = std::make_shared<AccountHouseInfo>();
    for (const auto& each : cases) {
        const int hp = Real().hp, power = Power();
        each.change();
        EXPECT_EQ(Real().hp - hp, each.hp) << each.source;
        EXPECT_EQ(Power() > power, each.raisesPower) << each.source;
        const auto updated = std::pair(Real().ToString(), Power());
        // A full calculation on top of the partial one must change nothing. A difference would
        // mean that the update forgot a source or counted one twice.
        Characters().CalculateStat();
        EXPECT_EQ(std::pair(Real().ToString(), Power()), updated) << each.source;
    }

    const int defence = Real().physicalDefense, power = Power();
    Own().CurrentUserMarryInfo.MarryRing = {ItemDataManager::Instance()->GetItemData(2101), 1};
    Characters().CalculateStat();
    Own().BuffList.push_back(std::make_shared<BuffTimeData>(BuffDataManager::Instance()->GetBuffDatas(12004), 5000, 8));
    Characters().UpdateBuffStat();
    // The ring gives 30 defence and the buff 8, but neither counts towards battle power.
    EXPECT_EQ(std::pair(Real().physicalDefense - defence, Power()), std::pair(30 + 8, power));
    // Emptying the list has no effect on the stats until UpdateBuffStat runs. The ring's 30 must
    // survive it.
    Own().BuffList.clear();
    Characters().UpdateBuffStat();
    EXPECT_EQ(Real().physicalDefense - defence, 30);
}

TEST_F(StatsTest, PetBonusesCountOnlyWhileEquipped) {
    Join({.job = 2, .more = [](::User& user, OwnedCharacter& c) {
              OwnedPet& pip = Belongings::Of(user).GivePet(user.world, 9001);
              pip.cid = c.cid;
              // Being bound to the character and having a position makes the first pet count. The
              // second only belongs to the account and must add nothing.
              pip.position = 1;
              Belongings::Of(user).GivePet(user.world, 9002);
          }});
    // The division is between integers: 24 / 10 is 2, so the pet gives 8 at level 1. The sword's
    // 8, these 8 and the option's 5 make 21 damage.
    const int level1 = 6 + 24 / 10, option = 5;
    EXPECT_EQ(std::pair(Real().minDamage, Real().skillBaseDamage), std::pair(8 + level1 + option, 8));
}

TEST_F(StatsTest, WeaponPassiveNeedsItsWeaponButKeepsBattlePower) {
    Join({.job = 2, .level = 5, .items = {{1005}}});
    const int power = Power();
    const auto skills = SkillTreeManager::Instance();
    skills->Request_ActivateSkill(skills->m_MySkillTreeList->GetPage(2)->GetNode(0));
    Wait(0.2);
    // The passive skill adds 5 to the sword's 8.
    EXPECT_EQ(std::pair(Real().minDamage, Power() - power), std::pair(8 + 5, 15));

    // Fetched before the swap and kept for the comparison below: with the mace in hand, its own
    // damage must be all there is.
    const auto mace = Own().CharItemInfo.GetUserItem(1005);
    Own().CharItemInfo.UnEquipItem(Own().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON));
    Own().CharItemInfo.EquipItem(mace);
    EXPECT_EQ(Real().minDamage, mace->m_nMinDamage());
}

TEST_F(StatsTest, OptionRaisesEquippedSkillsWhileItsItemIsWorn) {
    Join({.job = 2});
    // The option line gets the address of this local object, so it is emptied again before the
    // test ends.
    OptionGameData plus(1);
    plus.optionType = OptionType::PLUS_SKILL_ONE;
    plus.optionValueExtra = 11001;
    auto& line = Own().CharItemInfo.GetEquippedItem(ITEM_POS::ARMOR)->m_BasicOptionDataList[0];
    line = {1, 0, &plus};
    const auto& slots = SkillTreeManager::Instance()->m_EquipedSkillNode;
    Characters().UpdateItemStat();
    // The second call is deliberate: the bonus must be set anew and not added again, giving level
    // 2 and not 3. The other slot keeps level 1.
    Characters().UpdateItemStat();
    EXPECT_EQ(std::pair(slots[0]->m_nFinalLevel(), slots[1]->m_nFinalLevel()), std::pair(2, 1));
    line = {};
    Characters().UpdateItemStat();
    EXPECT_FALSE(slots[0]->isEnhanced());
}

TEST_F(StatsTest, LevelUpHealsGrantsPointsAndOpensOneWindow) {
    Join({.job = 2, .map = 102});
    // Nearly dead, so that full HP can only come from the level-up.
    Me().playerHealth->SetHP(1);
    int boundAtGain = 0, told = 0;
    // Looks up the bound while the event runs. A listener must already see that of the new level,
    // 150, and not the old one.
    Own().OnGainEXP.Add(nullptr, [&] { boundAtGain = Characters().GetMyNextLevelEXP(); });
    Characters().OnLevelUp.Add(nullptr, [&] { told++; });
    LevelUp(2, 60);
    // The 80 are 8 strength at 10 HP each, on top of 157 for level 2.
    EXPECT_EQ(std::tuple(Me().playerHealth->HP(), Own().EXP(), boundAtGain), std::tuple(157 + 80, 60, 150));
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::SKILLTREE));
    // Skips two levels. The points must cover them all: 4 skill points and 4 * 2 = 8 enchant
    // points at level 5.
    LevelUp(5, 500);
    const auto skills = SkillTreeManager::Instance();
    EXPECT_EQ(std::pair(skills->SkillPoint(), skills->SkillEnchantPoint()), std::pair(4, 8)) << "two points per level";
    Wait(5); // until the map's name has disappeared
    WaitFor("Level up!");
    // Two level-ups have happened by now, but they share one window.
    EXPECT_EQ(OrvaneUIManager::Instance()->nowShowingCount(UIControlType::LEVELUP_POPUP), 1);
    Wait(0.5);
    Picture("level_up", {"bright"});

    ExpectError("Prev level and next level is same");
    LevelUp(5, 520);
    // The repeated level raises no event, so two remain, but its experience is still taken over.
    EXPECT_EQ(std::pair(told, Own().EXP()), std::pair(2, 520));
    LevelUp(80, 158000);
    EXPECT_EQ(Own().BaseExp, 158000) << "the highest level has no next one";
}

TEST_F(StatsTest, ProfileShowsItsOwnSkillTreeAndBattlePower) {
    Join({.job = 2});
    FieldBot isa(server, {.name = "Isa", .job = 2, .level = 5, .map = 103,
                          .more = [](::User&, OwnedCharacter& c) { LearnedSkills::Of(c).Learn(221); }});
    std::shared_ptr<CharDetailData> profile;
    int failures = 0;
    const auto keep = [&](std::shared_ptr<CharDetailData> got) { profile = got; };
    // Looks up by name. An unknown one must call the failure handler and leave the profile empty.
    Characters().GetCharacterInfo("Nobody", 0, keep, [&] { failures++; });
    Wait(0.2);
    EXPECT_EQ(std::pair(bool(profile), failures), std::pair(false, 0));

    // Replaces the bonuses of Isa's monster book with the numbers 1 to 16. As they all differ, a
    // value read from the wrong place shows up in the sums below.
    ChangeAnswer(Protocol::FRIEND_INTO_BY_NAME, [](::User&, const GSObject&, GSObject& reply) {
        const auto book = std::make_shared<ByteArray>();
        for (int16_t value = 1; value <= 16; value++) Append(*book, value);
        reply.GetGSObject("1")->PutByteArray("6", book);
    });
    Characters().GetCharacterInfo("Isa", 0, keep);
    Wait(0.2);
    ASSERT_TRUE(profile);
    EXPECT_EQ(std::tuple(profile->ucd->CID, profile->ucd->Name(), profile->ucd->PrimaryWeapon()),
              std::tuple(isa.cid, "Isa", 1001));
    const CharacterStats& book = profile->monBookStats;
    // Dexterity is the second number and intelligence the third, while the critical chance adds up
    // the 14th and the 16th.
    EXPECT_EQ(std::tuple(book.dexterity, book.intelligence, book.criticalChance), std::tuple(2, 3, 14 + 16));
    const auto stats = CharacterManager::CalculateStat(profile);
    // Isa's 14 strength and 1 from the book give 150 HP, and her set gives 20 as in the first
    // test: 385 in all.
    EXPECT_EQ(stats->RealStat().hp, 210 + (14 + 1) * 10 + 5 + 20);
    EXPECT_EQ(stats->RealStat().m_BattlePower.m_nFinalBattlePower(), 258);
    // Isa's skills belong to the profile's own tree. Calculating her stats must leave the player's
    // tree and weapon alone.
    EXPECT_FALSE(SkillTreeManager::Instance()->m_MySkillTreeList->GetPage(1)->GetNode(2)->IsActivated());
    EXPECT_EQ(Own().PrimaryWeapon(), 1001);

    Characters().GetCharacterInfo(0, 4242, keep, [&] { failures++; });
    Wait(0.2);
    EXPECT_EQ(failures, 1);

    for (const char* block : {"1", "5", "6", "c2"}) {
        // Asks for a new record in each round, so that exactly one block is damaged at a time.
        GSObject record = *isa.Ask(Protocol::FRIEND_INTO, Keys({{"2", isa.cid}}))->GetGSObject("1");
        // Far shorter than a real block, so reading it must end in a FormatError and not run past
        // its end.
        record.PutByteArray(block, Packed(1, 2, 3));
        EXPECT_THROW(CharacterManager::CreateCharDetailData(record), FormatError) << block;
    }
}

TEST_F(StatsTest, FirstNameChangeIsFreeTheNextWaitsAndCosts) {
    Join({.more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 600; }});
    const auto account = AccountDataManager::Instance();
    account->SetFreeDia(600);
    account->SetPaidDia(0);
    // The renamed character is the account's main one, so its name there has to change as well.
    account->MainCharCID = Own().CID;
    FieldBot isa(server, {.name = "Isa"});
    // This name is taken by the bot. The failed attempt must not use up the free change.
    Characters().RequestChangeCharName("Isa");
    Tap("OK");
    WaitFor(260897);
    Tap("OK");
    EXPECT_TRUE(Characters().IsAvailableFreeNameChange());

    Characters().RequestChangeCharName("Bram");
    Tap("OK");
    WaitFor(269541);
    Tap("OK");
    // Still 600 diamonds, as the first change is free.
    EXPECT_EQ(std::tuple(Own().Name(), account->MainCharName(), account->Dia()), std::tuple("Bram", "Bram", 600));
    EXPECT_EQ(isa.Await(Protocol::RESULT_CHANGE_NAME)->GetString("2"), "Bram");

    // Clears the waiting time on the client only. The server still insists on it, so the name
    // stays and the client has to wait again.
    Own().SetLeftNameChangeTime(0);
    Characters().RequestChangeCharName("Cato");
    Wait(0.2);
    EXPECT_EQ(std::pair(Own().Name(), Own().CanNameChange()), std::pair(std::string("Bram"), false));
    Step(90);
    Characters().RequestChangeCharName("Cato");
    Wait(0.2);
    // This change costs 500 of the 600 diamonds. The count of 2 shows that failed attempts aren't
    // included.
    EXPECT_EQ(std::tuple(Own().Name(), account->Dia(), account->TotalNameChangeCount), std::tuple("Cato", 100, 2));
}

TEST(UserCodeTest, IdIsEncodedAndDecoded) {
    using M = CharacterManager;
    // Includes zero and a negative id. Each must give exactly eight characters and come back
    // unchanged.
    for (const int cid : {0, 1, 101, 123456789, -5}) {
        const std::string code = M::EncodedCIDToString(M::EncodeCID(cid));
        EXPECT_EQ(code.size(), 8u);
        EXPECT_NE(M::EncodeCID(cid), cid);
        EXPECT_EQ(M::DecodeCID(M::StringToEncodedCID(code)), cid) << code;
    }
    // Too short and with a G in it, so it must be rejected and not turned into some other id.
    EXPECT_THROW(M::StringToEncodedCID("12G4"), FormatError);
}

} // namespace
