/*
 * Turns numeric keys such as jobs, item types and options into localized text. Each kind of key
 * has a table of runs that NameOf searches for the text id, which cText then resolves. The public
 * functions mostly just pair a table with an optional general text. Social motions work
 * differently: an id is first forced into range and then yields a clip, a text and a sprite
 * together.
 */
#include "ground/data/tables/constants/DisplayNames.h"

#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/texts/cText.h"

#include <span>

namespace Constants {
namespace {

/// Maps the keys from `first` to `last` to consecutive text ids, starting with `text`.
struct TextRun {
    // Both ends are inclusive, so a single key has first equal to last.
    int first, last, text;
};

// The cast lets enums, int and uint8_t share one search. An `otherwise` of 0 means there is no
// general text, and an unmatched key then gives an empty string.
template <class Key>
std::string NameOf(Key key, std::span<const TextRun> runs, int otherwise = 0) {
    const int number = static_cast<int>(key);
    // The first matching run wins, so runs in a table must not overlap. Option 20 falls in {17,
    // 23, 261134} and gives text 261137.
    for (const TextRun& run : runs)
        if (number >= run.first && number <= run.last) return cText::GetText(run.text + number - run.first);
    return otherwise ? cText::GetText(otherwise) : "";
}

constexpr TextRun firstJobs[] = {{1, 4, 260967}};
// Jobs 5 and 6 have their text ids in reverse order, so they can't share a run.
constexpr TextRun itemJobs[] = {{0, 0, 261059}, {1, 4, 260967}, {5, 5, 260972}, {6, 6, 260971}, {7, 12, 260973}};
constexpr TextRun genders[] = {{0, 0, 260054}, {1, 2, 261124}};
constexpr TextRun weapons[] = {{0, 0, 262544}, {1, 12, 260297}};
constexpr TextRun races[] = {{1, 8, 261110}};
constexpr TextRun elements[] = {{1, 1, 261120}, {2, 2, 261119}, {3, 5, 261121}};
constexpr TextRun difficulties[] = {{1, 1, 260026}, {2, 2, 260025}};
constexpr TextRun pages[] = {{1, 3, 262328}};

// Key 29 has no run; GetItemTypeText gives it the general text 261089, the id between those of 28
// and 30.
constexpr TextRun itemTypes[] = {
    {1, 21, 261065},  {22, 22, 260955}, {23, 23, 261062}, {24, 24, 261061}, {25, 25, 261064},
    {26, 26, 264323}, {27, 27, 261087}, {28, 28, 261088}, {30, 30, 261090}, {31, 31, 261038},
    {32, 32, 261063}, {33, 37, 261091}, {38, 38, 261039}, {39, 44, 261096}, {74, 74, 263793},
};

// Gaps such as 24, 25 and 30 have no text, and GetOptionNameByOptionType returns an empty string
// for them. A new option inside a run would take the id its position implies, so split the run if
// its text lies elsewhere.
constexpr TextRun options[] = {
    {0, 0, 260042},     // NONE
    {1, 4, 260958},     // STR to LUK
    {5, 8, 261126},     // MAX_HP to MAX_ATK
    {9, 9, 260953},     // BAS_ATK
    {10, 11, 261130},   // ALL_SKL_ATK to DFN
    {12, 12, 260957},   // MAG_DFN
    {13, 14, 261132},   // ACR to DODGE
    {15, 16, 260962},   // CRTCAL_PER to CRTCAL_DMG
    {17, 23, 261134},   // MOVE_SPD_UP to DROP_PER_UP
    {26, 29, 261141},   // OPTION_ADD to SKILL_KNOCK_X
    {31, 33, 261145},   // STUN to MOVE_NON
    {35, 39, 261148},   // PUT_LMT_LV to DEBUFF_IMMUNE
    {40, 40, 261723},   // DOT
    {41, 45, 261715},   // NEED_MP to MAX_FP
    {47, 48, 261720},   // SKILL_COOLTIME to ADD_MONSTER_LIMIT
    {50, 50, 261153},   // BUFF
    {53, 53, 261724},   // SKILL_ADD
    {55, 61, 261725},   // SKILL_TYPE_DAMAGE to WEAPON_CRITICAL_DAMAGE
    {62, 62, 264233},   // MULIT_DUNGEON_REWARD_BONUS
    {63, 83, 261733},   // GUARDIAN_DEVO to ADD_DMG
    {95, 99, 263414},   // ADD_SKILL_DMG_DODGE_DOWN to POTION_HP_ADD
    {100, 100, 263418}, // POTION_USE_ADD
};

} // namespace

std::string GetJobKoreanName(JobBaseType job) { return NameOf(job, firstJobs, 261060); }
std::string GetItemJobText(int job) { return NameOf(job, itemJobs); }
std::string GetItemGenderText(int gender) { return NameOf(gender, genders); }
std::string GetWeaponTypeName(WeaponType weapon) { return NameOf(weapon, weapons); }
std::string GetMonsterTypeName(MonsterType type) { return NameOf(type, races, 261109); }
std::string GetAttributeName(AttributeType attribute) { return NameOf(attribute, elements, 261118); }
std::string GetItemTypeText(int type) { return NameOf(type, itemTypes, 261089); }
std::string GetOptionNameByOptionType(OptionType option) { return NameOf(option, options); }
std::string GetDifficultyText(uint8_t value) { return NameOf(value, difficulties, 260027); }
// The job has no influence: pages 1 to 3 read the same for every job, and other pages give an
// empty string.
std::string GetCharacteristicPageName(JobBaseType, int page) { return NameOf(page, pages); }

void GetSocialMotionBaseData(int id, std::string& resourceName, std::string& motionName, int& emoticonSpriteID) {
    using namespace CommonAnimation;
    static constexpr const char* clips[] = {strSocial_Greeting, strSocial_Smile,     strSocial_Sadness,
                                            strSocial_Rage,     strSocial_Enjoyment, strSocial_Dance_1};
    // Keeps the index inside the six clips. An id of 5 passes through here unchanged, and -1 or 9
    // becomes 5 as well.
    if (id < 0 || id > 4) id = 5;
    resourceName = clips[id];
    constexpr int firstMotionText = 240111;
    motionName = cText::GetText(firstMotionText + id);
    // Sprites advance in steps of two: id 3 gives clip "social_std_0004", text 240114 and sprite
    // 6.
    emoticonSpriteID = id * 2;
}

} // namespace Constants
