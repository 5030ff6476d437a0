/*
 * Checks the fixed sets of typed rows, such as item types, gift types, jobs and tiers, and the
 * lookups that find a row by its key. Lookups hand out the rows themselves, so a result can be
 * compared directly with a named row. For an unknown key some sets give null and others a fallback
 * row, and some also log an error. The fixture collects those errors, and the tests compare them
 * with what their lookups should have logged.
 */
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/Enums.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"
#include "ground/data/tables/sets/EffectGroupPositionType.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sets/Tier.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Google Test builds a new fixture for each test, so errors from one test are not counted in
// another.
class ClosedSetsTest : public testing::Test {
protected:
    LoggedErrors errors;
};

TEST_F(ClosedSetsTest, EveryItemTypeHasARowExceptTheCostumeRing) {
    ASSERT_EQ(Enums::ToEnumList<ItemBaseType>().size(), 82u);
    // Key 45 is the only one that may give null, and the check after the loop shows that it is
    // also the only one to log an error.
    for (int key = 0; key <= 81; key++) EXPECT_EQ(ItemType::GetByKey(key) == nullptr, key == 45) << key;
    EXPECT_THAT(errors.Take(), ElementsAre("Not find key: COSTUME_RING, Check the static field: ItemType"));
    EXPECT_EQ(ItemType::GetByKey(81), ItemType::GACHA_ITEM);
    // The enum value and its row are spelled differently, so the two can be matched only by key.
    EXPECT_EQ(ItemType::GetByKey(ItemBaseType::POTION), ItemType::PORTION);
    EXPECT_EQ(ItemType::GetByKey(WeaponType::Gun), ItemType::GUN);
    EXPECT_EQ(WeaponType(*ItemType::GUN), WeaponType::Gun);
}

TEST_F(ClosedSetsTest, HowItemsAreDrawnAndUsed) {
    std::string drawn, used; // one letter for each row
    for (const ItemType& type : ItemType::Rows()) {
        // Weapons, defence and accessories get a fixed small letter. Any other row shows the first
        // letter of its value's name, in capitals.
        drawn += type.IsWeapon() ? 'w' : type.IsDefence() ? 'd' : type.IsAccessory() ? 'a' : TextOf(type.Value)[0];
        // The consume type is used as an index, so 0, 1 and 2 become "-", "o" and "u". A new enum
        // value needs a letter here, or the index runs past the text.
        used += "-ou"[static_cast<int>(type.consumeType)];
    }
    // Each group of letters covers ten keys. The fifth has only nine because key 45 has no row.
    EXPECT_EQ(drawn, "Nwwwwwwwww" "wwwdddddda" "aaNUHCwNNN" "NNLNNNNNNN" "NNNNNNUNN" "LNNNNNNNNN" "NNwwNNNNNN"
                     "NNNNNNNNNN" "NN");
    EXPECT_EQ(used, "----------" "----------" "----------" "o----uu-uu" "uuuuuu-uu" "-u-uuuuuuu" "uu-------u"
                    "-----uuuuu" "uu");
}

TEST_F(ClosedSetsTest, GiftKindsAndTheirCurrencies) {
    for (const E_GIFT_TYPE kind : Enums::ToEnumList<E_GIFT_TYPE>())
        EXPECT_EQ(GiftType::GetGiftType(static_cast<int>(kind)) != nullptr, kind >= E_GIFT_TYPE::NONE) << TextOf(kind);
    // Cut down to one byte, 258 would become 2, the key of ITEM. The lookup has to compare the
    // whole number.
    EXPECT_EQ(GiftType::GetGiftType(256 + 2), nullptr);
    EXPECT_EQ(errors.Take().size(), 3u);

    std::vector<std::string> currencies;
    for (const GiftType& type : GiftType::Rows())
        if (type.ConvertToPayType() != PayType::NONE)
            currencies.push_back(Format("{0} {1}", type.Key, type.ConvertToPayType()->Key));
    // Rows come in the order of the set, not sorted by key, which is why 47 stands before 46.
    EXPECT_THAT(currencies, ElementsAre("7 DIA", "8 MILEAGE", "9 ELLY", "10 BUDDY", "47 BLUE_DIA", "46 GUILD_COIN"));
}

TEST_F(ClosedSetsTest, GiftRecords) {
    // The spelling "GIft" is part of the text that ToString produces.
    EXPECT_EQ(GiftData(2, 1001, 3).ToString(), "[GiftData] Type:ITEM, GIft:1001, Count:3");
    // A type without a name is printed as its number, and the arguments left out count as 0.
    EXPECT_EQ(GiftData(50).ToString(), "[GiftData] Type:50, GIft:0, Count:0");
    for (const GiftType& type : GiftType::Rows())
        EXPECT_EQ(GiftData(type.Key).IsTradableType(), type.Key == 2 || type.Key == 4 || type.Key == 13) << +type.Key;
}

TEST_F(ClosedSetsTest, JobsAdvanceAndCarryWeapons) {
    // The lookup of JOBEND at the end of this test finds no row and logs this.
    ExpectError("static field: JobType");
    using enum JobBaseType;
    ASSERT_EQ(JobType::GetAll().size(), 13u);
    for (const JobType& job : JobType::GetAll()) {
        EXPECT_EQ(job.GetAdvanceJobs().size(), job.JobTier() == 1 ? 2u : 0u);
        for (const JobBaseType next : job.GetAdvanceJobs()) {
            // Both directions of the job tree must agree: a job reached by advancing names exactly
            // the job it came from as its predecessor.
            EXPECT_THAT(JobType::GetJobType(next)->GetPreviousJobs(), ElementsAre(job.Key));
            EXPECT_EQ(JobType::GetJobType(next)->energyType, job.energyType);
        }
    }
    EXPECT_THAT(JobType::KNIGHT->GetPrimaryWeaponTypes(), ElementsAre(WeaponType::Mace, WeaponType::OHS));
    EXPECT_THAT(JobType::KNIGHT->GetSubWeaponTypes(), ElementsAre(SubWeaponType::Shield));
    EXPECT_THAT(JobType::GetJobTypesFromWeapon(WeaponType::Bow), ElementsAre(EXPLORER, TREASUREHUNTER));
    EXPECT_THAT(JobType::GetJobTypesFromWeapon(WeaponType::Knuckle), ElementsAre(GUARDIAN));
    // Asking for no weapon must not return the jobs that merely have no weapon of some kind.
    EXPECT_THAT(JobType::GetJobTypesFromWeapon(WeaponType::None), IsEmpty());
    EXPECT_EQ(JobType::GetJobType(JOBEND), nullptr);
}

TEST_F(ClosedSetsTest, TiersHaveAnOrderAndColours) {
    struct Case {
        uint8_t key;
        int order;
        const char *text, *outline;
    };
    // Keys jump from 4 to 91 while the order goes on from 3 to 4, so a key cannot stand in for the
    // rank.
    const Case cases[] = {
        {0, -1, "", "533F533F"},
        {1, 0, "[FFFFDAAF]N[/c]", "533F533F"},
        {2, 1, "[FFFF6F4F]R[/c]", "353F353F"},
        {3, 2, "[FFFF49FF]SR[/c]", "335F335F"},
        {4, 3, "[FFFFD3FF]SSR[/c]", "708F708F"},
        {91, 4, "[FFFFF33F]UR[/c]", "803F803F"},
        {92, 5, "[FFFFFF3F]LR[/c]", "800F800F"},
    };
    const Tier* lower = nullptr;
    for (const Case& each : cases) {
        const Tier* tier = Tier::GetTypeByKey(each.key);
        EXPECT_EQ(tier->Order(), each.order);
        EXPECT_EQ(tier->GetColoredGradeText(), each.text);
        EXPECT_EQ(tier->Color.OutLineFontColor, each.outline);
        // The first comparison is between addresses, so the rows have to be stored from the lowest
        // tier to the highest. The plus sign prints the uint8_t key as a number instead of a
        // character.
        EXPECT_TRUE(!lower || (lower < tier && *lower < *tier && lower->CompareTo(*tier) < 0)) << +each.key;
        lower = tier;
    }
    EXPECT_TRUE(Tier::UR > Tier::SSR);
    // An unknown tier gives the NONE row and an error, where an unknown item type gives null.
    EXPECT_EQ(Tier::GetTypeByKey(5), Tier::NONE);
    EXPECT_THAT(errors.Take(), ElementsAre("Not find key: 5, Check the static field: Tier"));
}

TEST_F(ClosedSetsTest, TextColours) {
    const HexColor orange("FF6600FF");
    // A font colour keeps the first digit of each pair and writes the four digits twice: FF 66 00
    // FF gives F60F, then F60F again.
    EXPECT_EQ(orange.GetFontColor(), "F60FF60F");
    // A colour made from text has no named type, while the constants carry their own.
    EXPECT_EQ(orange.m_eType, eHexColorType::NONE);
    EXPECT_EQ(HexColor::Orange.m_eType, eHexColorType::ORANGE);
    EXPECT_EQ(HexColor::Red.ToFormat(), "[F00FF00F]");
    EXPECT_EQ(HexColor::Black.GetHexColor(), "000000FF");
    EXPECT_EQ(HexColor::Soul.GetFontColor(), "95FF95FF"); // defined separately, not converted from the hex colour
    EXPECT_EQ(HexColor::HexColorToFontColor("12345678"), "13571357");
    // Text that is empty, too short or holds a digit beyond F falls back to white.
    for (const char* broken : {"", "FF66", "FF6600FG"}) EXPECT_EQ(HexColor(broken).GetFontColor(), "FFFFFFFF");
}

TEST_F(ClosedSetsTest, UnknownEffectPositionsUseTheRootWithoutAnError) {
    using Position = EffectGroupPositionType;
    EXPECT_EQ(std::ssize(Position::GetList()), Position::Count);
    EXPECT_EQ(Position::GetBoneName(eEffectGroupPositionType::ATTACK_AREA), "ROOT");
    EXPECT_EQ(Position::GetBoneName(eEffectGroupPositionType::TAIL), "Bip001 Tail");
    for (const int key : {-1, 0, 9})
        EXPECT_EQ(Position::GetEffectGroupPositionType(eEffectGroupPositionType{key}), Position::Root);
    EXPECT_THAT(errors.Take(), IsEmpty());
}

TEST_F(ClosedSetsTest, NotificationsWithTheSameKeyStayDifferent) {
    // BASIC and BASIC_FORCE share key 10, so the lookup can return only one of them, and comparing
    // two rows must not rely on their keys.
    EXPECT_EQ(NotificationType::GetByKey(10), NotificationType::BASIC);
    EXPECT_EQ(NotificationType::GetByKey(1), NotificationType::ITEM);
    EXPECT_TRUE(NotificationType::BASIC != NotificationType::BASIC_FORCE);
}

TEST_F(ClosedSetsTest, EachDefaultAnimationHasItsOwnClip) {
    // A set drops repeated names, so two animations sharing a clip would bring the count below 33.
    std::set<std::string> clips;
    for (const auto& animation : AnimationDefaultGroup::GetBasicAnimations()) clips.insert(animation.animationName);
    EXPECT_EQ(clips.size(), 33u);
    EXPECT_EQ(AnimationDefaultGroup::SleepString->ToString(), "Std_State_Silp:4");
    EXPECT_EQ(AnimationDefaultGroup::DieEndString->wrapMode, WrapMode::ClampForever);
}

} // namespace
