/*
 * Lists the bundles of each group that is split into several. Every struct pairs the group's base
 * path with a function that returns the full bundle names, and the group table calls that function
 * to fill a row's name list. Each name is the base path plus one more part, and PATH repeats the
 * path given in the group table, so a renamed folder has to change in both places. Where the names
 * are separate constants, a new bundle needs a constant and an entry in BundleNames, because only
 * the returned list reaches the group.
 */
#pragma once
#include <string>
#include <vector>

/// The bundle names of groups with several bundles. BundleNames returns them in search order.
namespace AssetBundleSubName {

using Names = std::vector<std::string>;

struct PublicAnimation {
    static constexpr const char* PATH = "Public/ANI";
    // Upper and lower case matter here. Names are compared with the server's list letter by
    // letter, so "Public/ANI/atk" would match nothing. Only the download address is turned into
    // lower case.
    static constexpr const char *STD = "Public/ANI/Std", *ATK = "Public/ANI/Atk", *SKILL = "Public/ANI/Skill",
        *SOCIAL = "Public/ANI/Social", *CHARGE = "Public/ANI/Charge";
    // Each call builds a new vector with its own copies of the strings, so a caller may keep or
    // change the result.
    static Names BundleNames() { return {STD, ATK, SKILL, SOCIAL, CHARGE}; }
};

struct PublicMapStage {
    static constexpr const char* PATH = "Public/MAP/STAGE";
    // The stages count from 001, whereas costumes, pets and sounds start at 000.
    static constexpr const char *STAGE001 = "Public/MAP/STAGE/001", *STAGE002 = "Public/MAP/STAGE/002",
        *STAGE003 = "Public/MAP/STAGE/003", *STAGE004 = "Public/MAP/STAGE/004", *STAGE005 = "Public/MAP/STAGE/005",
        *STAGE006 = "Public/MAP/STAGE/006";
    static Names BundleNames() { return {STAGE001, STAGE002, STAGE003, STAGE004, STAGE005, STAGE006}; }
};

struct PublicPlayerCostume {
    static constexpr const char* PATH = "Public/COSTUME";
    static constexpr const char *COSTUME000 = "Public/COSTUME/000", *COSTUME001 = "Public/COSTUME/001",
        *COSTUME002 = "Public/COSTUME/002", *COSTUME003 = "Public/COSTUME/003";
    static Names BundleNames() { return {COSTUME000, COSTUME001, COSTUME002, COSTUME003}; }
};

struct PublicMonster {
    static constexpr const char* PATH = "Public/MONSTER";
    // The numbers run from 001 to 025 without a gap. The compiler doesn't notice a constant that
    // is missing from the list below, so compare the two after each addition.
    static constexpr const char *MONSTER001 = "Public/MONSTER/001", *MONSTER002 = "Public/MONSTER/002",
        *MONSTER003 = "Public/MONSTER/003", *MONSTER004 = "Public/MONSTER/004", *MONSTER005 = "Public/MONSTER/005",
        *MONSTER006 = "Public/MONSTER/006", *MONSTER007 = "Public/MONSTER/007", *MONSTER008 = "Public/MONSTER/008",
        *MONSTER009 = "Public/MONSTER/009", *MONSTER010 = "Public/MONSTER/010", *MONSTER011 = "Public/MONSTER/011",
        *MONSTER012 = "Public/MONSTER/012", *MONSTER013 = "Public/MONSTER/013", *MONSTER014 = "Public/MONSTER/014",
        *MONSTER015 = "Public/MONSTER/015", *MONSTER016 = "Public/MONSTER/016", *MONSTER017 = "Public/MONSTER/017",
        *MONSTER018 = "Public/MONSTER/018", *MONSTER019 = "Public/MONSTER/019", *MONSTER020 = "Public/MONSTER/020",
        *MONSTER021 = "Public/MONSTER/021", *MONSTER022 = "Public/MONSTER/022", *MONSTER023 = "Public/MONSTER/023",
        *MONSTER024 = "Public/MONSTER/024", *MONSTER025 = "Public/MONSTER/025";
    static Names BundleNames() {
        return {MONSTER001, MONSTER002, MONSTER003, MONSTER004, MONSTER005, MONSTER006, MONSTER007,
                MONSTER008, MONSTER009, MONSTER010, MONSTER011, MONSTER012, MONSTER013, MONSTER014,
                MONSTER015, MONSTER016, MONSTER017, MONSTER018, MONSTER019, MONSTER020, MONSTER021,
                MONSTER022, MONSTER023, MONSTER024, MONSTER025};
    }
};

struct PublicPet {
    static constexpr const char* PATH = "Public/PET";
    static constexpr const char *PET000 = "Public/PET/000", *PET001 = "Public/PET/001", *PET002 = "Public/PET/002";
    static Names BundleNames() { return {PET000, PET001, PET002}; }
};

struct PublicCutIn {
    static constexpr const char* PATH = "Public/Cutin";
    // The constants have three digits but the names have four: CUT_IN_100 stands for "CutIn_0100".
    // The numbers go up by one hundred per bundle.
    static constexpr const char *CUT_IN_000 = "Public/Cutin/CutIn_0000", *CUT_IN_100 = "Public/Cutin/CutIn_0100",
        *CUT_IN_200 = "Public/Cutin/CutIn_0200", *CUT_IN_300 = "Public/Cutin/CutIn_0300",
        *CUT_IN_400 = "Public/Cutin/CutIn_0400", *CUT_IN_500 = "Public/Cutin/CutIn_0500",
        *CUT_IN_600 = "Public/Cutin/CutIn_0600", *CUT_IN_700 = "Public/Cutin/CutIn_0700",
        *COMBO_IMG = "Public/Cutin/Combo_Image";
    static Names BundleNames() {
        // COMBO_IMG is last, so the numbered bundles are searched before it.
        return {CUT_IN_000, CUT_IN_100, CUT_IN_200, CUT_IN_300, CUT_IN_400,
                CUT_IN_500, CUT_IN_600, CUT_IN_700, COMBO_IMG};
    }
};

struct PublicSound {
    static constexpr const char* PATH = "Public/SOUND";
    // The numbers jump from 002 to 010, so the names can't be produced by counting.
    static constexpr const char *SOUND000 = "Public/SOUND/000", *SOUND001 = "Public/SOUND/001",
        *SOUND002 = "Public/SOUND/002", *SOUND010 = "Public/SOUND/010";
    static Names BundleNames() { return {SOUND000, SOUND001, SOUND002, SOUND010}; }
};

struct PublicCv {
    static constexpr const char* PATH = "Public/CV";
    // The struct is spelled PublicCv while its group is PublicCV. PublicUi and PublicUI differ in
    // the same way.
    static constexpr const char *CV000 = "Public/CV/000", *CV001 = "Public/CV/001";
    static Names BundleNames() { return {CV000, CV001}; }
};

struct PublicUi {
    static constexpr const char* PATH = "Public/UI";
    static constexpr const char *EFFECT = "Public/UI/EFFECT", *POPUP = "Public/UI/POPUP",
        *TEMPLATE = "Public/UI/TEMPLATE", *WINDOW = "Public/UI/WINDOW", *WORLD = "Public/UI/WORLD",
        *BATTLE = "Public/UI/BATTLE";
    // This order differs from that of the constants: TEMPLATE and BATTLE come before POPUP, and
    // WINDOW is last. The search follows this list, so sorting it would change which bundle is
    // tried first.
    static Names BundleNames() { return {EFFECT, TEMPLATE, BATTLE, POPUP, WORLD, WINDOW}; }
};

struct PublicEvent {
    static constexpr const char* PATH = "Public/EVENT_RS";
    // BundleNames copies the whole array, so a new bundle is added in this one place. After 004
    // the numbers go on with 010 and 020.
    static constexpr const char* bundleNames[] = {
        "Public/EVENT_RS/000", "Public/EVENT_RS/001", "Public/EVENT_RS/002", "Public/EVENT_RS/003",
        "Public/EVENT_RS/004", "Public/EVENT_RS/010", "Public/EVENT_RS/020"};
    static Names BundleNames() { return {std::begin(bundleNames), std::end(bundleNames)}; }
};

struct PublicCVScenario {
    static constexpr const char* PATH = "Public/Voice";
    // These twenty names belong to the group listed in AFTER_DOWN_GROUPS. DownloadAfter takes from
    // the server's list only names that equal one of these.
    static constexpr const char* bundleNames[] = {
        "Public/Voice/000", "Public/Voice/001", "Public/Voice/002", "Public/Voice/003", "Public/Voice/004",
        "Public/Voice/005", "Public/Voice/006", "Public/Voice/007", "Public/Voice/008", "Public/Voice/009",
        "Public/Voice/010", "Public/Voice/011", "Public/Voice/012", "Public/Voice/013", "Public/Voice/014",
        "Public/Voice/015", "Public/Voice/016", "Public/Voice/017", "Public/Voice/018", "Public/Voice/019"};
    static Names BundleNames() { return {std::begin(bundleNames), std::end(bundleNames)}; }
};

} // namespace AssetBundleSubName
