#include "engine/Format.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "tests/user/PlayingCharacter.h"
#include "user/character/BuffTimeData.h"
#include "user/character/CharacterStats.h"
#include "user/items/CanWear.h"
#include "user/records/DCharAchieve.h"
#include "user/records/DCharInfo.h"
#include "user/records/DCharMultiInfo.h"

using testing::ContainsRegex, testing::ElementsAre, testing::FieldsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs,
    testing::ThrowsMessage;
using CharacterTest = PlayingCharacter;
using Part = CharacterChangeEventType;
using Source = E_BATTLE_POWER_CONDITION;

TEST_F(CharacterTest, JoinRecordIsReadByKeyAndSetsGoldWithoutAnEvent) {
    const auto record = std::make_shared<GSObject>();
    for (const int key : {1, 6, 7, 8, 9, 10, 11, 12, 16, 17, 18, 19, 21, 22}) record->PutInt(TextOf(key), key);
    for (const int key : {3, 4, 15, 20}) record->PutByte(TextOf(key), key);
    for (const int key : {5, 13}) record->PutShort(TextOf(key), key);
    record->PutString("2", "Mira");
    record->PutLong("14", 14);
    EXPECT_EQ(DCharInfo(record).ToString(),
              " cid : 1 name : Mira job : 3 gender : 4 level : 5 exppoint : 6 hp : 7 mp : 8 map_index : 9 map_x : 10"
              " map_y : 11 gold : 12 inven_count : 13 inven_remain_milli : 14 skill_tier : 15 skill_select : 16"
              " honor_point : 17 face : 18 hair : 19 hair_color : 20 hp_potion : 21 hp_leftTime : 22");
    Hear(me->OnGoldChanged, "gold");
    Hear(me->OnLevelUp, "level");
    Hear(me->OnChangeEquipment, "look");
    me->SetPlayerData(DCharInfo(record));
    me->SetLevel(5);
    me->SetGold(me->Gold());
    EXPECT_THAT(Heard(), ElementsAre("level", "look Face", "look Hair", "look HairColor", "gold"));
    EXPECT_EQ(me->Gold(), 12);
    record->PutInt("5", 5);
    EXPECT_THAT([&] { DCharInfo{record}; }, ThrowsMessage<FormatError>(HasSubstr("DCharInfo")));
}

TEST_F(CharacterTest, OtherPlayersRecordIsReadFromBytes) {
    const auto bytes = Bytes({0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 1, 0, 0, 0, 0, 80, 0, 30, 9, 2, 3, 4, 5, 6, 0x23, 0x29, 7,
                              0x23, 0x2B, 0, 11, 0, 12, 0, 13, 9, 9, 9, 9, 9, 9,
                              0, 5, 1, 0x23, 0, 6, 0, 21, 0, 7, 0, 22, 0, 8, 0, 23, 0, 9, 0, 24});
    const DCharMultiInfo info("Odo", bytes);
    EXPECT_EQ(info.ToString(), " cid:2 name:Odo job:9 gender:2 level:30 exp:0 face:3 hair:4 hair_color:5 weapon:9001"
                               " weapon_grind:6 shield:9003 shield_grind:7 c_helmet:291 c_bag:21 c_armor:22 c_pants:23"
                               " maxhp:256 maxmp:80");
    UserCharacterData other(3, info);
    EXPECT_EQ(std::tuple(other.UID, other.MP, other.FP, other.HelmetColor(), other.WeaponColor(), info.pet3),
              std::tuple(1, 80, 0, 5, 9, 13));
    EXPECT_EQ(UserCharacterData(other).Costume_Weapon(), 24);
    other.SetJob(JobBaseType::ARTIST);
    EXPECT_EQ(std::tuple(other.PrimaryWeapon(), other.SecondaryWeapon(), other.Costume_Weapon()), std::tuple(0, 0, 0));
    bytes->Bytes.pop_back();
    EXPECT_THAT([&] { DCharMultiInfo("", bytes); }, ThrowsMessage<FormatError>(HasSubstr("DCharMultiInfo")));
}

TEST_F(CharacterTest, IncompatibleEquipmentIsTakenOff) {
    const Item sword = Wear(Sword), shield = Wear(Shield), skin = Wear(SwordSkin, 4);
    Wear(Sword);
    EXPECT_FALSE(sword->IsEquipped());
    EXPECT_EQ(std::pair(me->Costume_WeaponID(), me->WeaponColorID()), std::pair(+SwordSkin, 28504));
    const Item greatsword = Wear(Greatsword);
    EXPECT_FALSE(shield->IsEquipped());
    EXPECT_EQ(skin->m_eItemEquipPos, ITEM_POS::COS_INVEN);
    EXPECT_EQ(me->Costume_Weapon() + me->SecondaryWeapon(), 0);
    bag.EquipItem(shield);
    EXPECT_FALSE(greatsword->IsEquipped());
    Hear(bag.OnChangeEquipment, "slot");
    Hear(bag.OnRemoveItem, "gone");
    shield->Remove();
    EXPECT_THAT(Heard(), ElementsAre("slot SHIELD", "gone 9003 2"));
}

TEST_F(CharacterTest, BatchNotifiesEachChannelOnceEvenIfListenersChangeIt) {
    Hear(me->OnChangeEquipment, "look");
    me->ConvertEventTypeToChannel.Add(nullptr, [](Part change, int& channel) {
        channel = change == Part::CostumeHelmetColor ? -1 : change <= Part::FirstWeaponGrind ? 0 : 1;
    });
    me->OnChangeEquipment.Add(nullptr, [&](Part change) {
        if (change == Part::FirstWeapon) me->SetCostumeEquipment(Row(Hat), 3 << 16 | 907, 0);
    });
    me->SetCostumeEquipment(Row(Sword), 0, 5);
    EXPECT_THAT(Heard(), ElementsAre("look FirstWeapon", "look CostumeHelmet"));
    me->SetAppearCostume(AppearCostumeType::Helmet, 2 << 16 | 12);
    me->SetCostume_Helmet(5); // the other costume hides this helmet
    EXPECT_THAT(Heard(), ElementsAre("look ACostumeHelmet", "look ACostumeHelmetColor"));
    EXPECT_EQ(me->HelmetColorID(), 28502);
}

TEST_F(CharacterTest, JobLevelsOnlyRise) {
    SetRows("AttackEnchant", "job, job_level, job_exp", "(1, 1, 10), (1, 2, 110)");
    Read(OrvaneDataManager::jobBaseDataManager);
    Hear(me->OnGainJobLevel, "up");
    for (const int exp : {10, 60, 110, 20}) me->SetJobExp(exp);
    EXPECT_THAT(Heard(), SizeIs(2));
    EXPECT_EQ(me->AttackEnchantData()->job_level, 2);
    EXPECT_EQ(JobBaseDataManager::Instance()->GetJobExpPercent(me->Job(), 1, 35), 0.25f);
    EXPECT_EQ(JobBaseDataManager::Instance()->GetJobExpPercent(me->Job(), 2, 500), 1);
}

TEST_F(CharacterTest, NewJobContinuesAtItsOwnTrainingStep) {
    const int next = static_cast<int>(JobBaseType::WARLORD);
    SetRows("AttackEnchant", "job, job_level, job_exp", Format("(1, 1, 0), (1, 2, 100), ({0}, 1, 0), ({0}, 2, 100)", next));
    Read(OrvaneDataManager::jobBaseDataManager);
    me->SetJobExp(120);
    Hear(me->OnGainJobLevel, "up");
    me->SetJob(JobBaseType::WARLORD);
    EXPECT_EQ(me->AttackEnchantData()->job, next);
    me->SetJobExp(121); // as after the first kill since the job change
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(CharacterTest, PositionHealthTicketsAndCooldowns) {
    me->SetPositionMapXY(100, 50, 2, 0, 1203);
    EXPECT_EQ(std::tuple(me->MapY, me->CurMapID(), me->CurMapX(), me->CurMapY()), std::tuple(6450, 2, 100, 50));
    me->SetMaxHP(999);
    me->HPRate = 500;
    EXPECT_EQ(me->MaxHP(), 499);
    me->SpendDungeonTicket(DungeonData::Type::MultiDungeon);
    EXPECT_EQ(me->MultiDungeonTicket(), 0);
    me->SetRemainRecallableTime(5000);
    me->SetLeftNameChangeTime(5000);
    Frame(3);
    EXPECT_NEAR(me->RemainRecallableTime(), 2000, 2);
    EXPECT_FALSE(me->CanNameChange());
    Frame(3);
    EXPECT_TRUE(me->IsRecallable() && me->CanNameChange());
}

TEST_F(CharacterTest, BuffReplacesTheOneOfItsGroup) {
    BuffGameData haste;
    haste.buff_group = 4;
    Hear(me->OnBuffAdd, "add");
    Hear(me->OnBuffRemove, "remove");
    Hear(me->OnBuffRemoved, "removed");
    for (int i = 0; i < 2; i++) me->AddBuff(std::make_shared<BuffTimeData>(&haste, 1000));
    for (int i = 0; i < 2; i++) me->RemoveBuff(4);
    EXPECT_THAT(Heard(), ElementsAre("add 4 False", "remove 4 True", "add 4 False", "remove 4 False", "removed"));
}

TEST_F(CharacterTest, JobsWithANewWeaponCantEquipTheirFirstJobsItems) {
    using enum JobBaseType;
    for (const auto& [job, first, equips] :
         {std::tuple{WARLORD, WARRIOR, true}, {BLADER, WARRIOR, false}, {TEMPLEKNIGHT, KNIGHT, true},
          {GUARDIAN, KNIGHT, false}, {SORCEROR, WIZARD, true}, {ARTIST, WIZARD, false},
          {TREASUREHUNTER, EXPLORER, true}, {GUNSLINGER, EXPLORER, false}}) {
        me->SetJob(job);
        EXPECT_TRUE(CommonUtil::CanWearItem(first));
        EXPECT_EQ(CommonUtil::CanEquip_CheckJob(first), equips) << TextOf(job);
    }
    EXPECT_FALSE(CommonUtil::CanWearItem(KNIGHT));
}

TEST_F(CharacterTest, QuestWithOnlyASecondConditionCountsOnItsLine) {
    const QuestData hunt{.name_id = 101001, .quest_complete_type_02 = 2, .quest_complete_count_02 = 5,
                         .quest_complete_desc_id_02 = 101001, .complete_map_index = 101, .complete_npc_id = 7001};
    DCharQuest quest(eQuestPositionType::MAIN, &hunt, eQuestState::PROCESS, 0, 3);
    const std::string handIn = quest.GetQuestConditions().at(1).text;
    quest.AddCount(2, 9);
    EXPECT_THAT(quest.GetQuestConditions(),
                ElementsAre(FieldsAre(QuestConditionState::Accomplished, ContainsRegex("5.*5")),
                            FieldsAre(QuestConditionState::Unaccomplishable, handIn)));
    quest.SetState(eQuestState::PROCESS, 0, 5);
    EXPECT_EQ(quest.StateType, eQuestState::FULFILL_CONDITION);
}

TEST_F(CharacterTest, AchievementCanBeClaimedUntilRewarded) {
    AchieveDatas row;
    row.count = 10;
    DCharAchieve progress(&row, 9, false);
    EXPECT_FALSE(progress.canRecieve());
    progress.AddCount(1);
    EXPECT_TRUE(progress.canRecieve());
    progress.SetCount(-1);
    EXPECT_EQ(std::tuple(progress.isRewarded(), progress.canRecieve(), progress.count()), std::tuple(true, false, 10));
}

TEST_F(CharacterTest, StatsAreAddedAndScaled) {
    CharacterStats base, gear, sum, result(me.get());
    for (CharacterStats* block : {&base, &gear, &sum, &result}) block->Reset();
    base.strength = 60;
    base.hp = 100;
    base.minDamage = 100;
    base.maxDamage = 101;
    gear.ApplyOptionValue(OptionType::STR, 1, 500, Source::ITEM_RAND_OPTION);
    gear.ApplyOptionValue(OptionType::ALL_STATS, 0, 10, Source::ITEM_RAND_OPTION);
    gear.ApplyOptionValue(OptionType::CRTCAL_PER, 1, 10, Source::ITEM_RAND_OPTION); // counts only three quarters
    gear.ApplyOptionValue(OptionType::CRTCAL_PER, 0, 40, Source::ITEM_SET);
    gear.ApplyOptionValue(OptionType::PLUS_SKILL_ONE, 0, 5, Source::ITEM_SET, 77);
    sum.Add({&base, &gear, &gear});
    sum.Subtract(gear);
    result.Finalize(sum, base, false);
    EXPECT_EQ(std::tuple(result.strength, result.hp, result.attack, result.criticalChance, result.dodge),
              std::tuple(100, 1100, 130, 51, 2));
    EXPECT_THAT(result.TargetSkillPlus, ElementsAre(77));
    EXPECT_EQ(result.m_BattlePower.m_nFinalBattlePower(), 7);
}

TEST_F(CharacterTest, WeaponOptionNeedsThatWeapon) {
    for (const auto& [weapon, strength] : {std::pair{Greatsword, 0}, {Sword, 1200}}) {
        Wear(weapon);
        CharacterStats stats(me.get());
        stats.ApplyOptionValue(*OptionDataManager::Instance()->GetOptionData(WithSword), Source::ITEM_BASE, 0);
        EXPECT_EQ(stats.strength, strength);
    }
}

TEST_F(CharacterTest, BattlePowerRoundsToEvenAndShowsOnlyUnlockedChanges) {
    CharacterBattlePower power;
    std::vector<std::tuple<int, int, bool>> told;
    power.OnChangeBattlePower.Add(
        nullptr, [&](auto& now, bool show) { told.emplace_back(now.m_nFinalBattlePower(), now.m_nLastVar, show); });
    power.Reset();
    power.Add(10, E_BATTLE_POWER_TYPE::ATTACK, Source::ITEM_BASE);
    power.Add(-5, E_BATTLE_POWER_TYPE::ATTACK, Source::ITEM_BASE);
    power.AddMultipler(0.25f, E_BATTLE_POWER_TYPE::ATTACK);
    power.Finish(true);
    power.Finish(true);
    power.Lock();
    power.Finish(20, true);
    EXPECT_THAT(told, ElementsAre(FieldsAre(12, 12, true), FieldsAre(12, 0, false), FieldsAre(20, 8, false)));
}
