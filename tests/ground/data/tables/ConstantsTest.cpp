/*
 * Checks the lookups and small rules kept as constants: display names, sprite and clip names,
 * equipment slots, rounding, sign-in patterns, layers and prefabs. Most tests are tables of a
 * call's result and the value it should have, with unknown keys mixed in to fix the fallback.
 * Display names need the sample world for their texts, while the plain ConstantsTest cases run
 * without a fixture. The asset tests write their own files to a temporary folder and remove it
 * afterwards.
 */
#include "engine/SceneObject.h"
#include "engine/device/Files.h"
#include "engine/draw/Material.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/constants/InputRules.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/constants/MonsterShaderColors.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/data/tables/items/OptionType.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/SampleWorld.h"

#include <regex>

namespace {

using namespace Constants;
using enum JobBaseType;

using ConstantsNamesTest = SampleWorld;

TEST_F(ConstantsNamesTest, KeysHaveTheirNamesOrAFallback) {
    // Unknown keys do not all end the same way. Some give a general word, such as "No job" or
    // "Other", some an empty text, and difficulty 3 reads "Easy". Callers may depend on each of
    // these, so a changed fallback should fail here.
    const std::pair<std::string, const char*> cases[] = {
        {GetJobKoreanName(EXPLORER), "Explorer"},
        {GetJobKoreanName(WARLORD), "No job"},
        {GetItemJobText(0), "All jobs"},
        {GetItemJobText(5), "Warlord"},
        {GetItemJobText(6), "Blader"},
        {GetItemJobText(12), "Gunslinger"},
        {GetItemJobText(13), ""},
        {GetItemGenderText(2), "Female"},
        {GetItemGenderText(-1), ""},
        {GetWeaponTypeName(WeaponType::None), "No weapon"},
        {GetWeaponTypeName(WeaponType::Gun), "Gun"},
        {GetMonsterTypeName(MonsterType::DEVIL), "Demon"},
        {GetMonsterTypeName(MonsterType{0}), "Unknown"},
        {GetAttributeName(AttributeType::WATER), "Water"},
        {GetAttributeName(AttributeType::FIRE), "Fire"},
        {GetAttributeName(AttributeType::DARK), "Dark"},
        {GetAttributeName(AttributeType::OTHERPLAYERS), "Neutral"},
        {GetItemTypeText(21), "Earring"},
        {GetItemTypeText(24), "Costume hat"},
        {GetItemTypeText(29), "Other"},
        {GetItemTypeText(44), "Random face"},
        {GetOptionNameByOptionType(OptionType::LUK), "Luck"},
        {GetOptionNameByOptionType(OptionType::ADD_DMG), "Extra damage"},
        {GetOptionNameByOptionType(OptionType::POTION_HP_ADD), "Potion effect"},
        {GetOptionNameByOptionType(OptionType::POTION_USE_ADD), "Potion effect"},
        {GetDifficultyText(2), "Hard"},
        {GetDifficultyText(3), "Easy"},
        {GetCharacteristicPageName(ARTIST, 3), "Page 3"},
        {GetCharacteristicPageName(ARTIST, 4), ""},
    };
    for (const auto& [name, expected] : cases) EXPECT_EQ(name, expected);
    // With a lower maximum level nobody could reach the second job advance.
    EXPECT_GT(MaxLevel(), SecondJobAdvanceLevel);
}

TEST_F(ConstantsNamesTest, SampleWorldHasEveryName) {
    // Option types without a name. Together with 84 to 94 and everything above 100, these are the
    // only keys that may give an empty text.
    const std::set<int> nameless = {24, 25, 30, 34, 46, 49, 51, 52, 54};
    for (int key = 0; key <= 101; key++) {
        const std::string option = GetOptionNameByOptionType(OptionType{key});
        EXPECT_EQ(option.empty(), nameless.contains(key) || (key >= 84 && key <= 94) || key > 100) << key;
        // The results of eight lookups are joined, so one search finds a missing text in any of
        // them. Many keys lie outside some of the enums on purpose, as a fallback needs its text
        // as well. A failure names the key but not the lookup.
        const std::string names = option + GetItemTypeText(key) + GetItemJobText(key) + GetItemGenderText(key) +
                                  GetWeaponTypeName(WeaponType{key}) + GetMonsterTypeName(MonsterType{key}) +
                                  GetAttributeName(AttributeType{key}) + GetDifficultyText(key);
        EXPECT_THAT(names, testing::Not(testing::HasSubstr("TEXT_ERROR"))) << key;
    }
}

TEST_F(ConstantsNamesTest, BasicSocialMotions) {
    const auto motion = [](int id) {
        std::string clip, name;
        // The function answers through its three reference parameters. Starting at -1 makes an
        // emoticon that was not filled in visible.
        int emoticon = -1;
        GetSocialMotionBaseData(id, clip, name, emoticon);
        return Format("{0} {1} {2}", clip, name, emoticon);
    };
    EXPECT_EQ(motion(0), "social_std_0001 Greeting 0");
    EXPECT_EQ(motion(4), "social_std_0005 Joy 8");
    // Ids outside the list get the same motion as id 5.
    for (const int id : {-1, 5, 77}) EXPECT_EQ(motion(id), "social_std_0006 Dance 10");
}

TEST(ConstantsTest, SpritesAndClipsForKnownAndUnknownKeys) {
    using enum GenderType;
    // Similar functions differ in their fallback: for the attribute NONE one sprite lookup gives
    // an empty name and the other "icon_pet_attr_a". Cut-in pictures lie in folders of a hundred,
    // so 401 is found in CutIn_0400 and 5 in CutIn_0000, with both numbers padded to four digits.
    const std::pair<std::string, const char*> cases[] = {
        {GetSpriteNameByAttribute(AttributeType::EARTH), "c_icon_land"},
        {GetSpriteNameByAttribute(AttributeType::NONE), ""},
        {GetAttributeSpriteName(AttributeType::WATER), "icon_pet_attr_b"},
        {GetAttributeSpriteName(AttributeType::NONE), "icon_pet_attr_a"},
        {GetAttributeSpriteNameField(AttributeType::DARK), "scene_icon_37"},
        {GetAttributeSpriteNameField(AttributeType::OTHERPLAYERS), "scene_icon_33"},
        {GetJopMarkIconSpriteName(WARRIOR), "icon_39"},
        {GetJopMarkIconSpriteName(GUARDIAN), "icon_36"},
        {GetWeaponEffectTypeName(WeaponType::Gun), "WE_Gun"},
        {GetWeaponEffectTypeName(WeaponType{13}), "WE_Knu"},
        {GetWeaponEffectTypeName(WeaponType{-1}), "WE_Knu"},
        {GetClassBasicHairPrefabName(WIZARD, MALE), "M_Hair_003"},
        {GetClassBasicHairPrefabName(EXPLORER, NONE), "W_Hair_004"},
        {GetClassBasicHairPrefabName(WARLORD, MALE), ""},
        {GetSkillCutIn(WIZARD, FEMALE), "cutin_magic_female"},
        {GetSkillCutIn(ARTIST, MALE), "cutin_warrior_male"},
        {GetCutInPathName(401), "Public/Cutin/CutIn_0400/0401"},
        {GetCutInPathName(5), "Public/Cutin/CutIn_0000/0005"},
        {GetRunAnimationName(WeaponType::OHS, KNIGHT), "Std_Run_Ohs_Kni"},
        {GetIdle2AnimationName(WeaponType::THS, WARLORD), "Std_Idle2_Ths_War"},
        {GetBattleIdleAnimationName(WeaponType::None, WIZARD), "Std_BattleIdle_non"},
    };
    for (const auto& [name, expected] : cases) EXPECT_EQ(name, expected);

    EXPECT_EQ(GetBasicWeaponPrefabName(WeaponType::Gun), 120001);
    // Without a weapon, and for a job without a basic weapon of its own such as SORCEROR, the
    // result is 10001.
    EXPECT_EQ(GetBasicWeaponPrefabName(WeaponType::None), 10001);
    EXPECT_EQ(GetBasicWeaponPrefabName(WIZARD), 60001);
    EXPECT_EQ(GetBasicWeaponPrefabName(SORCEROR), 10001);
    EXPECT_EQ(GetPlayerCutInImage(WARRIOR, MALE, 7), 473);
    // A job, gender or number outside the usual range must still lead to a picture.
    EXPECT_EQ(GetPlayerCutInImage(JOBEND, MALE, -3), 401);
    EXPECT_EQ(GetPlayerCutInImage(ALL, NONE, 0), 404);
    EXPECT_EQ(GetPlayerCutInImage(GUNSLINGER, FEMALE, 3), 472);
}

TEST(ConstantsTest, EquipmentSlotsOfItemTypes) {
    std::string worn;
    // Kinds 1 to 12 must all go to the weapon slot. Of the others only those with a slot are
    // written down, so kinds that stay in the inventory, such as 0, 22 and 27, are checked by
    // their absence from the text.
    for (int kind = 0; kind <= 81; kind++)
        if (const ITEM_POS place = GetItemPosByItemType(kind); kind >= 1 && kind <= 12)
            EXPECT_EQ(place, ITEM_POS::WEAPON);
        else if (place != ITEM_POS::INVEN) worn += Format("{0} {1}, ", kind, place);
    EXPECT_EQ(worn, "13 SHIELD, 14 SHIELD, 15 HELMET, 16 ARMOR, 17 GLOVES, 18 SHOES, 19 NECKLACE, 20 RING, 21 EARRING, "
                    "23 C_ARMOR, 24 C_HELMET, 25 C_CAPE, 26 C_WEAPON, 32 C_PANTS, ");
}

TEST(ConstantsTest, SmallRules) {
    // Both ends of each step are listed. Zero and below is level 1, and every five points begun
    // add a level: 1 to 5 give 2, 6 to 10 give 3, and 16 already gives 5.
    const std::pair<int, int> levels[] = {{-1, 1}, {0, 1}, {1, 2}, {5, 2}, {6, 3}, {10, 3}, {11, 4}, {15, 4}, {16, 5}};
    for (const auto& [grind, level] : levels) EXPECT_EQ(GetGrindLevel(grind), level) << grind;

    EXPECT_EQ(GetDecompensatedAttributeName(AttributeType::WATER), AttributeType::DARK);
    EXPECT_EQ(GetDecompensatedAttributeName(AttributeType::OTHERPLAYERS), AttributeType::NONE);
    EXPECT_EQ(ConvertMapEventReqCharClass(EXPLORER), eMapEventReqCharClass::FIRST_ALLCLASS);
    EXPECT_EQ(ConvertMapEventReqCharClass(WARLORD), eMapEventReqCharClass::ALL);

    using When = eMapEventRequireWhen;
    // All bits of the second value must be present. Sharing only MAPENTER is not enough, and NONE
    // asks for nothing, so it passes.
    EXPECT_TRUE(HasBit(When::MAPENTER_CHANGE, When::CHANGE));
    EXPECT_TRUE(HasBit(When::MAPENTER, When::NONE));
    EXPECT_FALSE(HasBit(When::MAPENTER, When::MAPENTER_MAPLEAVE));
}

TEST(ConstantsTest, HalvesRoundToTheEvenNeighbour) {
    // Only exact halves go to the even side, so 2.5 becomes 2 and 3.5 becomes 4. std::round would
    // turn 2.5 into 3 and -2.5 into -3.
    EXPECT_EQ(MathRound(2.5f, 1), 2);
    EXPECT_EQ(MathRound(3.5f, 1), 4);
    EXPECT_EQ(MathRound(-2.5f, 1), -2);
    EXPECT_EQ(MathRound(-2.6f, 1), -3);
    // 0.125 is exact in binary, so 12.5 hundredths is a true half and goes down to 12. For 0.135
    // the even neighbour is 14, so it goes up.
    EXPECT_EQ(MathRoundN2(0.125f), 0.12f);
    EXPECT_EQ(MathRoundN2(0.135f), 0.14f);
}

TEST(ConstantsTest, AddressesAndPasswordsForSigningIn) {
    // regex_search also accepts a match in the middle of a text, so the patterns themselves must
    // cover it from start to end. The cases with a trailing exclamation mark fail only because of
    // that.
    const std::regex address(emailIDValidPattern), password(emailPWValidPattern);
    // These cover tags and dots in the name, a quoted name that contains an at sign and an escaped
    // quote, and a numeric host in brackets.
    for (const char* text : {"a@b.example", "first.last+x@mail.b-c.example", "\"a@\\\"b\"@c.example", "a@[10.0.0.1]"})
        EXPECT_TRUE(std::regex_search(text, address)) << text;
    // Among the refused forms are a host without a dot, two dots in a row, a host part that starts
    // with a hyphen, and brackets with fewer than four numbers.
    for (const char* text : {"", "a", "a@b", "@b.example", "a..b@c.example", "a@-b.example", "a@b.example!", "a@[1.2]"})
        EXPECT_FALSE(std::regex_search(text, address)) << text;
    // A password needs at least eight characters, with both letters and digits and nothing else.
    // "abcdef1" has only seven.
    EXPECT_TRUE(std::regex_search("abcdefg1", password));
    for (const char* text : {"abcdef1", "abcdefgh", "12345678", "abcdefg1!"})
        EXPECT_FALSE(std::regex_search(text, password)) << text;
}

TEST(ConstantsTest, MapLayersAreOrderedFromFarToNear) {
    float depth = 0;
    // Each layer must lie exactly 1 behind the one before it, starting at 0. EXPECT_EQ evaluates
    // its arguments once, so the depth drops by one per layer.
    for (const GameLayers& layer : GameLayers::GetValues()) EXPECT_EQ(layer.Zoffset, depth--) << layer.LayerName;
    // Nine layers use the depths 0 to -8, so this also checks their number.
    EXPECT_EQ(depth, -9);
    EXPECT_EQ(GameLayers::GetByKey(1)->LayerName, "MAP_FOREGROUND_0");
}

/// A run with assets written by the test.
class ConstantsAssetsTest : public testing::Test {
protected:
    // Members are built before this body runs, so the folder name is ready and the engine already
    // exists when the path is set.
    ConstantsAssetsTest() { AppFolders::Set(folder); }
    // All tests here use the same folder, so files left behind could be found by the next one. The
    // engine is still alive at this point, as members are destroyed after the body.
    ~ConstantsAssetsTest() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& path, std::string_view text) {
        // Creates all the folders above the file, and does nothing if they are there already.
        std::filesystem::create_directories(std::filesystem::path(folder + "/" + path).parent_path());
        WriteFile(folder + "/" + path, text);
    }
    // TempDir ends with a separator, so the name can be appended directly.
    const std::string folder = testing::TempDir() + "ConstantsAssets";
    Engine engine;
};

TEST_F(ConstantsAssetsTest, SlotTemplatesComeFromBundlesAndCharactersFromTheApp) {
    // PlayerBase is not written below, so the last lookup logs this error and gives nothing.
    ExpectError("no template Prefabs/Base/PlayerBase");
    // An empty object is enough, as the name of the result comes from the file name.
    Write("Public/UI/TEMPLATE/PetSlotTemplate.json", "{}");
    Write("Prefabs/Base/MultiPlayerBase.json", "{}");
    // Slot templates are looked up in this mounted bundle, while the character prefabs are read
    // from the app folder.
    SampleBundles::MountFolder("Public/UI/TEMPLATE", folder + "/Public/UI/TEMPLATE");
    EXPECT_EQ(PetSlotTemplate()->name, "PetSlotTemplate");
    EXPECT_FALSE(ItemSlotTemplate());
    EXPECT_EQ(GetOtherPlayerPrefab()->name, "MultiPlayerBase");
    EXPECT_FALSE(GetPlayerPrefab());
}

TEST_F(ConstantsAssetsTest, MonsterTintsDependOnTheShader) {
    // The slash in a shader name becomes a subfolder. "Orvane/Other" gets a file too, so its null
    // result below means that it has no tints, not that the shader is absent.
    for (const std::string name : {"Custom/OrvaneAlphaShader", "Orvane/BasicOutline", "Orvane/Other"})
        Write("Shaders/" + name + ".glsl", "vec4 Shade() { return color; }");
    EXPECT_EQ(GetMonsterShaderColors(Material("Custom/OrvaneAlphaShader"))->mainColor_OnLocked.a, 130);
    EXPECT_EQ(GetMonsterShaderColors(Material("Orvane/BasicOutline")), MonsterShaderColors::OrvaneOutlineShader);
    EXPECT_EQ(GetMonsterShaderColors(Material("Orvane/Other")), nullptr);
    // A material without a shader must give null as well.
    EXPECT_EQ(GetMonsterShaderColors(Material(nullptr)), nullptr);
}

} // namespace
