/*
 * Builds the tables of bundle groups, their dependencies and the groups that need consent, and
 * answers look-ups in them. The look-ups by path or bundle name scan the rows in order and return
 * a pointer to the first match, or null. The player's answer for a group is held in a map during
 * the run and written through to the preferences when it changes.
 */
#include "ground/data/bundles/AssetBundleGroupName.h"

#include "engine/PerRun.h"
#include "engine/device/Preferences.h"
#include "ground/data/texts/cText.h"

#include <algorithm>
#include <map>

using Group = AssetBundleGroupName;
using AfterDown = Group::AssetBundleGroupAfterDown;

// A group without a list of bundles consists of one bundle named like its path, so the list is
// never empty.
static Group MakeGroup(int key, const char* path, int priority, std::vector<std::string> bundles = {}) {
    if (bundles.empty()) bundles.push_back(path);
    return {key, path, priority, std::move(bundles)};
}
// Drops the row's name, since MakeGroup needs only the values. ROW_OF_GROUP instead uses the name
// to put the group itself in front as the row's key.
#define GROUP_ROW(name, ...) MakeGroup(__VA_ARGS__),
#define ROW_OF_GROUP(name, ...) {Group::name, __VA_ARGS__},
DEFINE_ENUM_WITH(AssetBundleGroupName, ASSET_BUNDLE_GROUPS, GROUP_ROW)
DEFINE_ENUM_WITH(AfterDown, AFTER_DOWN_GROUPS, ROW_OF_GROUP)
DEFINE_ENUM_WITH(Group::AssetBundleGroupDependencies, BUNDLE_GROUP_DEPENDENCIES, ROW_OF_GROUP)

template <class T>
static std::vector<const T*> ListOfRows() {
    std::vector<const T*> all;
    for (const T& row : T::Rows()) all.push_back(&row);
    return all;
}

const Group* Group::GetByValue(std::string_view value) {
    for (const Group& group : Rows())
        if (group.Value == value) return &group;
    return nullptr;
}

// If several groups contain the bundle, the one defined first wins.
const Group* Group::GetByAssetbundleName(std::string_view assetbundleName) {
    for (const Group& group : Rows())
        if (group.IsContainAssetBundleGroup(assetbundleName)) return &group;
    return nullptr;
}

std::vector<const Group*> Group::GetValueList() { return ListOfRows<Group>(); }

// Follows the order of the rows; a bundle that belongs to two groups appears twice.
std::vector<std::string> Group::GetAllAssetbundleNames() {
    std::vector<std::string> all;
    for (const Group& group : Rows()) all.insert(all.end(), group.BundleNameList.begin(), group.BundleNameList.end());
    return all;
}

// Puts the slash only between two non-empty parts: "a" and "b" give "a/b", but "a" and "" give
// "a".
std::string Group::GetAssetBundleName(std::string_view baseName, std::string_view subBundleName) {
    return std::string(baseName) + (baseName.empty() || subBundleName.empty() ? "" : "/") + std::string(subBundleName);
}

// Compares whole names including case, so the start of a bundle's name isn't enough.
bool Group::IsContainAssetBundleGroup(std::string_view bundleName) const {
    return std::ranges::count(BundleNameList, bundleName);
}

// Null counts as no collection, so the result of a look-up can be passed on without a check.
bool Group::IsCollection(const Group* abGrp) { return abGrp && std::ranges::count(Collections, abGrp->Key); }
bool Group::IsFontRemoveTarget(const Group* abGrp) {
    return abGrp && std::ranges::count(FontRemoveTargets, abGrp->Key);
}

// Groups that need the player's consent.

static PerRun<std::map<std::string, int>> answers; // by preference key; each is read only once

// The key contains the group's path, so changing that path loses touch with the answer stored
// under the old one.
static std::string PreferenceOf(const AfterDown& entry) { return "AssetDownState_" + std::string(entry.Key->Value); }

// Checks for the key first, so that a group without an entry gives null.
const AfterDown* AfterDown::GetByKey(const Group* key) { return ContainsKey(key) ? GetBaseByKey(key) : nullptr; }
std::vector<const AfterDown*> AfterDown::GetValueList() { return ListOfRows<AfterDown>(); }
std::string AfterDown::NameText() const { return cText::GetText(NameID(), std::to_string(NameID())); }

int AfterDown::AfterDownState() const {
    const std::string key = PreferenceOf(*this);
    // try_emplace leaves an existing entry alone, so an answer already in the map takes precedence
    // over the stored one. -1 means that no answer is stored.
    return answers->try_emplace(key, Preferences::GetInt(key, -1)).first->second;
}

void AfterDown::SetAfterDownState(int state) const {
    // Skips the write if nothing changes. Setting -1 for a group without an answer therefore
    // stores nothing.
    if (state == AfterDownState()) return;
    (*answers)[PreferenceOf(*this)] = state;
    // Stored in addition to the map, which alone wouldn't carry the answer beyond this run.
    Preferences::SetInt(PreferenceOf(*this), state);
}
