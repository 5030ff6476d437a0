/*
 * Checks how numbers, colours and enum values become text, and how the icon setters put sprites on
 * one shared Kit2dSprite. The formatting test compares plain return values, while the other two
 * run on SampleWorld. The icon test walks ranges of enum values through the setters, so a name
 * checked after a loop belongs to the loop's last value.
 */
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "tests/support/ground/SampleWorld.h"

namespace {

using namespace GameObjectUtils;
using enum AttributeType;
using DisplayFormatsTest = SampleWorld;

TEST(DisplayFormats, NumbersAreTruncatedAsFloatsAndColoursBecomeTags) {
    EXPECT_EQ(PutComma(-1234567), "-1,234,567");
    // As a float, 0.53 is slightly too small, so the product stays just under 53 and truncation
    // gives 52.
    EXPECT_EQ(ToPercentInt(0.53f), 52);
    EXPECT_EQ(ToPermilInt(0.125f), 125);
    // Channels are clamped first: 2 becomes FF and -1 becomes 00, while 0.5 gives 127.5, cut to
    // 7F. The alpha of 0 is ignored and FF is written.
    EXPECT_EQ(ToRGBHex({2, 0.5f, -1, 0}), "FF7F00FF");
    // The tag has one hex digit per channel, alpha last, first for the top colour and then for the
    // bottom one.
    EXPECT_EQ(ColorForm("x", Color{1, 0.5f, 0}), "[F70FF70F]x[/c]");
    EXPECT_EQ(ColorForm("", Color{}), "");
    EXPECT_EQ(SizeForm("x", 24), "[f24]x[/f]");
}

TEST_F(DisplayFormatsTest, AttributesHaveNamesTabsAndTargets) {
    const std::tuple<AttributeType, const char*, LIST_TYPE, AttributeType> cases[] = {
        {WATER, "Water", LIST_TYPE::WATER, FIRE},      {FIRE, "Fire", LIST_TYPE::FIRE, WIND},
        {WIND, "Wind", LIST_TYPE::WIND, EARTH},        {EARTH, "Earth", LIST_TYPE::LAND, WATER},
        {DARK, "Dark", LIST_TYPE::DARK, OTHERPLAYERS}, {NONE, "NONE", LIST_TYPE::ALL, OTHERPLAYERS}};
    for (const auto& [type, name, tab, victim] : cases) {
        EXPECT_EQ(GetName(type), name);
        EXPECT_THAT(GetFullName(type), testing::StartsWith(name));
        EXPECT_EQ(ToListType(type), tab);
        // NONE maps to the ALL tab, but that tab maps back to OTHERPLAYERS, so this pair does not
        // round-trip.
        EXPECT_EQ(ToAttributeType(tab), type == NONE ? OTHERPLAYERS : type);
        EXPECT_TRUE(AdvantageOn(type, victim) && DisadvantageOn(victim, type) && !AdvantageOn(victim, type));
    }
    EXPECT_EQ(GetName(MonsterType::UNDEAD), "Undead");
    EXPECT_EQ(GetName(MonsterType{9}), "NONE");
}

// A missing sprite logs an error, which fails the test.
TEST_F(DisplayFormatsTest, EveryIconExists) {
    const auto sprite = SceneObject::Create("icon")->Add<Kit2dSprite>();
    for (int i = 1; i <= 8; i++) SetMonsterTypeIcon(sprite, MonsterType{i});
    EXPECT_EQ(sprite->SpriteName(), "c_mon_type_8");
    for (int i = 1; i <= 12; i++) {
        SetPetWeaponTypeIcon(sprite, WeaponType{i});
        SetJobIcon(sprite, JobBaseType{i});
    }
    for (int i = 0; i <= 3; i++) SetSkillGradeIcon(sprite, E_SKILL_GRADE{i});
    EXPECT_EQ(sprite->SpriteName(), "c_grade_4");
    for (int i = 0; i <= 64; i++) SetOption(sprite, OptionType{i});
    EXPECT_EQ(sprite->SpriteName(), "AB_icon_16");
    SetJobSelectIcon(sprite, JobBaseType::WIZARD, GenderType::FEMALE);
    EXPECT_EQ(sprite->SpriteName(), "select_3_2");
    SetFaceIcon(sprite, 2, 2);
    EXPECT_EQ(sprite->SpriteName(), "c_icon_char_4");
    SetArrowIcon(sprite, false);
    EXPECT_NEAR(sprite->Object().LocalRotation().EulerAngles().z, 180, 0.1);

    // Counting down makes 0 the last value: it leaves a visible fire icon when the last argument
    // is 0, and a hidden object when it is 1.
    for (int i = 7; i >= 0; i--) SetAttrubuteIcon(sprite, AttributeType{i}, 0);
    EXPECT_EQ(sprite->SpriteName(), "c_icon_fire");
    EXPECT_TRUE(sprite->Object().ActiveSelf());
    for (int i = 7; i >= 0; i--) SetAttrubuteIcon(sprite, AttributeType{i}, 1);
    EXPECT_EQ(sprite->SpriteName(), "skill_attr_water");
    EXPECT_FALSE(sprite->Object().ActiveSelf());
}

} // namespace
