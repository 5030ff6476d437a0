/*
 * Chooses sprite, model and cut-in names for elements, jobs and weapons. Most functions read a
 * constant table through RowOf, which uses the enum value as an index, so the tables must keep the
 * order of their enums. A value outside a table gets a fallback row instead of an error. For a
 * cut-in image, GetPlayerCutInImage gives the id, and GetCutInPathName turns such an id into a
 * path.
 */
#include "ground/data/tables/constants/SpriteNames.h"

#include "engine/Format.h"

#include <algorithm>

namespace Constants {
namespace {

/// The row for a key, in a table whose first row is for the key `first`; `otherwise` if the key is out of range.
template <class Key, class Row, size_t Count>
const Row& RowOf(const Row (&rows)[Count], Key key, Key first, const Row& otherwise) {
    // The subtraction is unsigned, so a key below `first` wraps round to a huge number. The single
    // comparison in the next line thus rejects keys on both sides of the table. The result is a
    // reference, so the rows and `otherwise` must outlive the call.
    const size_t place = static_cast<size_t>(key) - static_cast<size_t>(first);
    return place < Count ? rows[place] : otherwise;
}

struct ElementSprites {
    const char *common, *pet, *field;
};
const ElementSprites& SpritesOf(AttributeType attribute) {
    static constexpr ElementSprites elements[] = {
        {"c_icon_water", "icon_pet_attr_b", "scene_icon_34"}, {"c_icon_fire", "icon_pet_attr_a", "scene_icon_33"},
        {"c_icon_wind", "icon_pet_attr_c", "scene_icon_35"},  {"c_icon_land", "icon_pet_attr_d", "scene_icon_36"},
        {"c_icon_dark", "icon_pet_attr_e", "scene_icon_37"},
    };
    // Without an element there is no common icon, but the pet and field icons fall back to those
    // of fire.
    static constexpr ElementSprites none{"", "icon_pet_attr_a", "scene_icon_33"};
    return RowOf(elements, attribute, AttributeType::WATER, none);
}

struct JobLook {
    const char* mark;
    int weapon;
    const char *maleHair, *femaleHair, *cutIn;
};
// Has rows for the first four jobs only. Any other job gets `other`, which has no hair models and
// mixes the knight's mark and weapon with the warrior's cut-in.
const JobLook& LookOf(JobBaseType job) {
    static constexpr JobLook firstJobs[] = {
        {"icon_39", 40001, "M_Hair_001", "W_Hair_001", "cutin_warrior"},
        {"icon_36", 10001, "M_Hair_002", "W_Hair_002", "cutin_knight"},
        {"icon_37", 60001, "M_Hair_003", "W_Hair_003", "cutin_magic"},
        {"icon_38", 80001, "M_Hair_004", "W_Hair_004", "cutin_explo"},
    };
    static constexpr JobLook other{"icon_36", 10001, "", "", "cutin_warrior"};
    return RowOf(firstJobs, job, JobBaseType::WARRIOR, other);
}

struct CutIns {
    int male[5], female[5];
};
// One row for each job, including the advanced ones that LookOf lacks. In every row the first two
// images are the same, so places 0 and 1 look alike.
constexpr CutIns pChar_CutIn[] = {
    {{401, 401, 402, 403, 473}, {404, 404, 405, 406, 474}}, // WARRIOR
    {{407, 407, 408, 409, 475}, {410, 410, 411, 412, 476}}, // KNIGHT
    {{413, 413, 414, 415, 477}, {416, 416, 417, 418, 478}}, // WIZARD
    {{419, 419, 420, 421, 479}, {422, 422, 423, 424, 480}}, // EXPLORER
    {{425, 425, 426, 427, 483}, {428, 428, 429, 430, 484}}, // WARLORD
    {{431, 431, 432, 433, 481}, {434, 434, 435, 436, 482}}, // BLADER
    {{437, 437, 438, 439, 487}, {440, 440, 441, 442, 488}}, // TEMPLEKNIGHT
    {{443, 443, 444, 445, 485}, {446, 446, 447, 448, 486}}, // GUARDIAN
    {{449, 449, 450, 451, 489}, {452, 452, 453, 454, 490}}, // SORCEROR
    {{455, 455, 456, 457, 491}, {458, 458, 459, 460, 492}}, // ARTIST
    {{461, 461, 462, 463, 493}, {464, 464, 465, 466, 494}}, // TREASUREHUNTER
    {{467, 467, 468, 469, 495}, {470, 470, 471, 472, 496}}, // GUNSLINGER
};

} // namespace

std::string GetSpriteNameByAttribute(AttributeType attribute) { return SpritesOf(attribute).common; }
std::string GetAttributeSpriteName(AttributeType attribute) { return SpritesOf(attribute).pet; }
std::string GetAttributeSpriteNameField(AttributeType attribute) { return SpritesOf(attribute).field; }
std::string GetJopMarkIconSpriteName(JobBaseType job) { return LookOf(job).mark; }

std::string GetWeaponEffectTypeName(WeaponType weapon) {
    // Starts at WeaponType::None, which shares its name with the fourth entry and also serves as
    // the fallback.
    static constexpr const char* names[] = {"WE_Knu", "WE_Ohs", "WE_Blw", "WE_Knu", "WE_Ths", "WE_Spr", "WE_Stf",
                                            "WE_Shs", "WE_Bow", "WE_Crs", "WE_Dhs", "WE_Gui", "WE_Gun"};
    return RowOf(names, weapon, WeaponType::None, names[0]);
}

int GetBasicWeaponPrefabName(WeaponType weapon) {
    // Values outside OHS to Gun, None among them, become OHS, so the result is a number for a
    // weapon in that range.
    if (weapon < WeaponType::OHS || weapon > WeaponType::Gun) weapon = WeaponType::OHS;
    // A value of 4 gives 40001, the form of the weapon numbers in LookOf.
    return static_cast<int>(weapon) * 10000 + 1;
}

int GetBasicWeaponPrefabName(JobBaseType job) { return LookOf(job).weapon; }

std::string GetClassBasicHairPrefabName(JobBaseType job, GenderType gender) {
    // Every gender other than MALE gets the female model, here and in the two cut-in functions
    // below.
    return gender == GenderType::MALE ? LookOf(job).maleHair : LookOf(job).femaleHair;
}

std::string GetSkillCutIn(JobBaseType job, GenderType gender) {
    return std::string(LookOf(job).cutIn) + (gender == GenderType::MALE ? "_male" : "_female");
}

int GetPlayerCutInImage(JobBaseType job, GenderType gender, int cutInImage) {
    const CutIns& cutIns = RowOf(pChar_CutIn, job, JobBaseType::WARRIOR, pChar_CutIn[0]);
    // Keeps the index inside the five images: for a male warrior, 7 becomes 4 and gives 473, and a
    // negative number gives 401.
    const int place = std::clamp(cutInImage, 0, 4);
    return gender == GenderType::MALE ? cutIns.male[place] : cutIns.female[place];
}

std::string GetCutInPathName(int cutInId) {
    // Integer division finds the folder, one for each hundred ids: 473 / 100 * 100 is 400, so the
    // path is "Public/Cutin/CutIn_0400/0473".
    return Format("Public/Cutin/CutIn_{0:D4}/{1:D4}", cutInId / 100 * 100, cutInId);
}

// Comparing with 0 also works for negative rows, where an odd row has the remainder -1.
const char* GetStripeSpriteName(int row) { return row % 2 == 0 ? "c_window_35" : "c_window_251"; }

} // namespace Constants
