/*
 * Sorts the downloadable bundles into groups and records which groups need the player's consent.
 * Each macro table supplies the rows of one struct. The first defines the groups, while the other
 * two use pointers to those rows as keys and add a text id or an ordering number. A bundle name is
 * first resolved to its group, and the group's pointer then finds the consent row, if there is
 * one. A new group therefore starts in the first table, and the later tables can refer to it only
 * by its key name.
 */
#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/data/bundles/AssetBundleSubName.h"

// Key, base path, priority, and the names of the bundles, unless the base path is the only one.
#define ASSET_BUNDLE_GROUPS(ROW)                                                                              \
    ROW(PublicAnimation, 10, "Public/ANI", -1, AssetBundleSubName::PublicAnimation::BundleNames())            \
    ROW(PublicEffect, 11, "Public/EFFECT", -1)                                                                \
    ROW(PublicMapBG, 12, "Public/MAP/BG", -1)                                                                 \
    ROW(PublicMapStage, 13, "Public/MAP/STAGE", -1, AssetBundleSubName::PublicMapStage::BundleNames())        \
    ROW(PublicIcon, 14, "Public/ICON", -1)                                                                    \
    ROW(PublicPlayerFace, 16, "Public/PLAYER_FACE", 1)                                                        \
    ROW(PublicPlayerHair, 17, "Public/PLAYER_HAIR", 1)                                                        \
    ROW(PublicPlayerWeapon, 19, "Public/PLAYER_WEAPON", -1)                                                   \
    ROW(PublicPlayerCostume, 20, "Public/COSTUME", 1, AssetBundleSubName::PublicPlayerCostume::BundleNames()) \
    ROW(PublicPlayerHelmet, 21, "Public/PLAYER_HELMET", 1)                                                    \
    ROW(PublicNPC, 30, "Public/NPC", -1)                                                                      \
    ROW(PublicMonster, 31, "Public/MONSTER", -1, AssetBundleSubName::PublicMonster::BundleNames())            \
    ROW(PublicPet, 32, "Public/PET", -1, AssetBundleSubName::PublicPet::BundleNames())                        \
    ROW(PublicCutIn, 40, "Public/Cutin", -1, AssetBundleSubName::PublicCutIn::BundleNames())                  \
    ROW(PublicHouseSprites, 41, "Public/Housing", -1)                                                         \
    ROW(PublicFurnitureSprites, 42, "Public/Furniture", -1)                                                   \
    ROW(PublicSound, 50, "Public/SOUND", -1, AssetBundleSubName::PublicSound::BundleNames())                  \
    ROW(PublicCV, 51, "Public/CV", -1, AssetBundleSubName::PublicCv::BundleNames())                           \
    ROW(PublicMinimapStage, 70, "Public/MAP/MINIMAP", -1)                                                     \
    ROW(PublicCommon, 110, "Public/COMMON", -1)                                                               \
    ROW(PublicUI, 120, "Public/UI", 1, AssetBundleSubName::PublicUi::BundleNames())                           \
    ROW(PublicUIResourcest, 131, "Public/UIRESOURCE", 2)                                                      \
    ROW(PublicLoadingTips, 140, "Public/LOADING_TIPS", -1)                                                    \
    ROW(PublicCustomConfig, 141, "Public/CUSTOM_CONFIG", -1)                                                  \
    ROW(PublicEvent, 142, "Public/EVENT_RS", -1, AssetBundleSubName::PublicEvent::BundleNames())              \
    ROW(PublicLimitPackage, 143, "Public/LimitPackageCollectionData", -1)                                     \
    ROW(PublicCVScenario, 200, "Public/Voice", -1, AssetBundleSubName::PublicCVScenario::BundleNames())

/// The groups of downloadable bundles. The value is the path that they share.
struct AssetBundleGroupName : EnumBaseTypeDic<AssetBundleGroupName, int, std::string_view> {
    // The table uses 1 and 2 for the groups that come first, for example 1 for PublicUI and 2 for
    // PublicUIResourcest.
    int priority;                            // -1 for an ordinary group
    // GetAssetListForBundleVersion compares these names with the server's list for exact equality,
    // so a deferred download doesn't pick up a bundle that is missing here.
    std::vector<std::string> BundleNameList; // in search order
    ENUM_ROWS(AssetBundleGroupName, ASSET_BUNDLE_GROUPS)

    static const AssetBundleGroupName* GetByKey(int key) { return GetBaseByKey(key); }
    static const AssetBundleGroupName* GetByValue(std::string_view value);
    static const AssetBundleGroupName* GetByAssetbundleName(std::string_view assetbundleName);
    // AsyncImageLoader walks these rows backwards when it looks for a sprite collection. If two
    // groups hold a collection of the same name, the order of the rows decides which one is used.
    static std::span<const AssetBundleGroupName> GetValues() { return Rows(); }
    static std::vector<const AssetBundleGroupName*> GetValueList();
    static std::vector<std::string> GetAllAssetbundleNames();
    /// Joins the two names with a slash, or returns the one that isn't empty.
    static std::string GetAssetBundleName(std::string_view baseName, std::string_view subBundleName);

    bool IsContainAssetBundleGroup(std::string_view bundleName) const;
    const std::vector<std::string>& GetBundleNameToList() const { return BundleNameList; }
    // The test is only against -1, so 1 and 2 both pass, and a new row with 0 would pass too.
    bool IsHighPriorityDownload() const { return priority != -1; }

    // These numbers are keys of the group table: 14 is PublicIcon, 131 PublicUIResourcest, 140
    // PublicLoadingTips, 142 PublicEvent and 143 PublicLimitPackage, while 110 is PublicCommon and
    // 120 PublicUI. Nothing ties them to the table, so a key that changes there must change here
    // as well.
    static constexpr int Collections[] = {14, 131, 140, 142, 143}, FontRemoveTargets[] = {110, 120};
    static bool IsCollection(const AssetBundleGroupName* abGrp);
    static bool IsFontRemoveTarget(const AssetBundleGroupName* abGrp);

    // Both use pointers to rows of the outer struct as keys and are defined below it.
    struct AssetBundleGroupAfterDown;
    struct AssetBundleGroupDependencies;
};

// With -1 the patch never asks about this group. GetDownloadPatchAssetDataList adds its bundles to
// the main list once the saved answer is 1 and otherwise leaves them out of both lists. The
// question then comes from DownloadAfter.
#define AFTER_DOWN_GROUPS(ROW) ROW(PublicCVScenario, 264004, -1)

/// Groups that are downloaded only after the player has agreed. The value is the text id of the group's name.
struct AssetBundleGroupName::AssetBundleGroupAfterDown
    : EnumBaseTypeDic<AssetBundleGroupAfterDown, const AssetBundleGroupName*, int> {
    // What the data check does with this group: -1 leaves it out, 0 asks the player about all such groups together,
    // 1 about this one only.
    int FrontDownload;
    ENUM_ROWS(AssetBundleGroupAfterDown, AFTER_DOWN_GROUPS)

    static const AssetBundleGroupAfterDown* GetByKey(const AssetBundleGroupName* key); // null for most groups
    // PatchRun goes through this list twice, first for the groups with FrontDownload 0, then for
    // those with 1.
    static std::vector<const AssetBundleGroupAfterDown*> GetValueList();

    int NameID() const { return Value; }
    std::string NameText() const;
    /// The player's saved answer: -1 not asked yet, 0 no, 1 yes.
    int AfterDownState() const;
    // Besides the player's own answer, the patch stores 1 when a bundle of the group was
    // downloaded before. A stored 0 or 1 keeps AskAndFetch from asking again, but DownloadAfter
    // asks whatever is stored.
    void SetAfterDownState(int state) const;
};

// The numbers rise from row to row, in steps of 1000 inside a block and with larger jumps between
// blocks. The five groups without a row are the same five whose keys are in Collections, so a new
// group belongs either here or there if that split is to hold.
#define BUNDLE_GROUP_DEPENDENCIES(ROW)   \
    ROW(PublicSound, 1000)               \
    ROW(PublicCV, 2000)                  \
    ROW(PublicCVScenario, 3000)          \
    ROW(PublicMapBG, 4000)               \
    ROW(PublicMinimapStage, 5000)        \
    ROW(PublicMapStage, 6000)            \
    ROW(PublicCustomConfig, 7000)        \
    ROW(PublicCutIn, 8000)               \
    ROW(PublicAnimation, 9000)           \
    ROW(PublicEffect, 10000)             \
    ROW(PublicCommon, 11000)             \
    ROW(PublicPlayerFace, 100000)        \
    ROW(PublicPlayerHair, 101000)        \
    ROW(PublicPlayerWeapon, 102000)      \
    ROW(PublicPlayerCostume, 103000)     \
    ROW(PublicPlayerHelmet, 104000)      \
    ROW(PublicHouseSprites, 1000000)     \
    ROW(PublicFurnitureSprites, 1001000) \
    ROW(PublicMonster, 10000000)         \
    ROW(PublicPet, 20000000)             \
    ROW(PublicNPC, 30000000)             \
    ROW(PublicUI, 100000000)

/// The order in which groups depend on each other.
struct AssetBundleGroupName::AssetBundleGroupDependencies
    : EnumBaseType<AssetBundleGroupDependencies, const AssetBundleGroupName*, int> {
    ENUM_ROWS(AssetBundleGroupDependencies, BUNDLE_GROUP_DEPENDENCIES)
    static std::span<const AssetBundleGroupDependencies> GetValues() { return Rows(); }
};
