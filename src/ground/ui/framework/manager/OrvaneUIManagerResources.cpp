/*
 * Connects the window manager to the bundle downloads and holds the templates and sprite
 * collections that windows share. SubscribeToBundles registers the handlers and the caching
 * routines, which wait for their bundle before they load from it. CacheTemplates fills UIItemDic,
 * from which new windows are copied, and Shared loads a collection on first use and keeps it by
 * name. When a download starts, Cleanup empties both maps, so that later calls load from the new
 * bundles.
 */
#include "engine/sprites/SpriteCollection.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/ui/framework/manager/DrawShop.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIBoundary.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"

namespace {

using Group = AssetBundleGroupName;
using T = UIControlType;

// Templates to preload.
const std::vector<const T*> effectCacheList = {T::UIEFFECT_POPUP_UPGRADE};
// Both gacha shops are listed, and CacheTemplates picks by edition.
const std::vector<const T*> windowCacheList = {
    T::WINDOW_CHARACTER_SELECT, T::WINDOW_ITEM, T::WINDOW_PET, T::WINDOW_GACHA_SHOP, T::WINDOW_RENEWAL_GACHA_SHOP,
};
const std::vector<const T*> popupCacheList = {
    T::GAME_POPUP_ATTENDANCE, T::GAME_POPUP_REBIRTH, T::GAME_POPUP_TOWN_WARP, T::GAME_POPUP_TELEPORT,
    T::GAME_POPUP_BINGO, T::GAME_POPUP_SOCIALMOTION, T::GAME_POPUP_MONSTER_BOOK, T::GAME_POPUP_DUNDEON_ENTER_NPC,
    T::GAME_POPUP_MINIMAP, T::GAME_POPUP_DUNGEON_SELECT, T::GAME_POPUP_PET_BOOK, T::GAME_POPUP_CHATTING,
    T::GAME_POPUP_FRIEND_DETAIL, T::GAME_POPUP_COMMON_RESULT, T::GAME_POPUP_DUNGEON_TYPE_SELECT,
    T::GAME_POPUP_ACHIEVEMENT, T::GAME_POPUP_MAIL, T::GAME_POPUP_FRIEND, T::GAME_POPUP_QUEST,
    T::GAME_POPUP_CHARACTER_STATUS, T::GAME_POPUP_NPC_AUTO, T::TUTORIAL_POPUP_GAME_WORLD, T::GAME_POPUP_PLAYER_TOUCH,
};

// Only the two gacha shops can be skipped. If the hook returns neither of them, both are.
bool IsOfAnotherEdition(const T* type) {
    return (type == T::WINDOW_GACHA_SHOP || type == T::WINDOW_RENEWAL_GACHA_SHOP) && type != DrawShopOfEdition();
}

template <class C>
Ref<C> SharedTemplate(const char* name) {
    return BundlePatchManager::Instance()->ResourcesLoad<C>(Group::PublicUI, name);
}

// Bundles that the server doesn't list will never arrive, so they aren't awaited.
Routine WaitForUIResource(std::string bundle) {
    const auto bundles = BundlePatchManager::Instance();
    // The shared resources are awaited first, then the bundle itself. Both conditions are tested
    // again after each yield, so the wait also ends if the server no longer lists the bundle.
    for (const std::string& each : {std::string(Group::PublicUIResourcest->Value), bundle})
        while (bundles->HasServerBundleVersion(each) && !bundles->AssetBundle_Contains(each)) co_yield nullptr;
}

// A missing collection is logged but still returned as null, so callers have to check the result.
OrvaneUIManager::Collection Required(OrvaneUIManager::Collection collection, std::string_view name) {
    if (!collection) PlatformLog::Error("no sprite collection " + std::string(name));
    return collection;
}

} // namespace

void OrvaneUIManager::SubscribeToBundles() {
    const auto bundles = BundlePatchManager::Instance();
    bundles->OnDownloadStartAssetBundles.Add(this, &OrvaneUIManager::Cleanup);
    bundles->OnCachingEnd.Add(this, &OrvaneUIManager::OnCachingEnd);
    bundles->OnDownloadEndAssetBundles.Add(this, &OrvaneUIManager::OnAssetBundlesLoaded);
    const Ref self = this;
    // The list takes functions instead of running routines. Each call creates a new routine, so
    // caching can be repeated.
    bundles->assetCachingList.push_back([self] { return self->CacheTemplates("Public/UI/EFFECT", effectCacheList); });
    bundles->assetCachingList.push_back([self] { return self->CacheTemplates("Public/UI/POPUP", popupCacheList); });
    bundles->assetCachingList.push_back([self] { return self->Download_Template(); });
    bundles->assetCachingList.push_back([self] { return self->CacheTemplates("Public/UI/WINDOW", windowCacheList); });
}

// The parameters are taken by value because a coroutine goes on after the call returns, when
// references to temporary arguments would dangle.
Routine OrvaneUIManager::CacheTemplates(std::string bundle, std::vector<Type> types) {
    co_yield WaitForUIResource(bundle);
    for (const Type type : types) {
        if (IsOfAnotherEdition(type)) continue; // its pictures would use memory for nothing
        const auto request =
            BundlePatchManager::Instance()->ResourcesLoadAsyncReq<SceneObject>(Group::PublicUI, type->Value);
        // A template that is skipped here or fails to load gets no entry, and CreateUIItemGO then
        // loads it when the window is opened.
        if (!request) continue;
        co_yield request;
        if (const auto loaded = request.Asset<SceneObject>()) UIItemDic[type] = loaded;
    }
}

Routine OrvaneUIManager::Download_Template() {
    co_yield WaitForUIResource("Public/UI/TEMPLATE");
    // The wait also ends for a bundle that the server doesn't list, so its presence has to be
    // checked separately.
    if (!BundlePatchManager::Instance()->AssetBundle_Contains("Public/UI/TEMPLATE")) co_return;
    StockedSlot();
    for (const auto load : {Constants::ItemSlotTemplate, Constants::PetSlotTemplate, Constants::TokenSlotTemplate}) {
        // Yields before each load, so that the three templates aren't all loaded in one go.
        co_yield nullptr;
        load();
    }
}

void OrvaneUIManager::OnCachingEnd() {
    // Until this is set, the two button accessors return null.
    g_bCanLoad = true;
    // The results aren't used. The calls fill `collections` in advance, so that the first window
    // with such icons needn't load them. Others, such as the housing icons, still load on first
    // use.
    WeaponCollectionData();
    ArmorCollectionData();
    g_SocialMotionCollectionData();
    EtcCollectionData();
    CostumeCollectionData();
    PetCollectionData();
    MobCollectionData();
    BeautifulCollectionData();
}

void OrvaneUIManager::OnEndGoToTitle() {
    // In test mode the buttons remain available after the return to the title.
    if (!g_bTestMode) g_bCanLoad = false;
}

void OrvaneUIManager::OnAssetBundlesLoaded() {
    // Replaces the network popup with the one from the bundle.
    CreateNetworkLoadingUI(true);
    boundaryTemplate = SharedTemplate<OrvaneUIBoundary>("OrvaneUIBoundary");
}

// The boundary template and the craft pool are kept. A window that still holds a collection keeps
// it alive through its shared pointer.
void OrvaneUIManager::Cleanup() {
    UIItemDic.clear();
    collections.clear();
}

OrvaneUIManager::Collection OrvaneUIManager::Shared(const Group* group, const char* name) {
    // A reference into the map, so the assignment below stores the result. A failed load leaves
    // null there and is tried again on the next call. The key is the name alone, so one name must
    // not be used with two groups.
    auto& held = collections[name];
    if (!held) held = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(group, name);
    return held;
}

// Defines one accessor for each use. A collection missing here is returned as null without a log
// entry, unlike with REQUIRED below.
#define ICONS(accessor, name) \
    OrvaneUIManager::Collection OrvaneUIManager::accessor() { return Shared(Group::PublicIcon, name); }
ICONS(WeaponCollectionData, Constants::ITEM_WEAPON_SPRITE_COLLECTION_DATA_PATH)
ICONS(ArmorCollectionData, Constants::ITEM_ARMOR_SPRITE_COLLECTION_DATA_PATH)
ICONS(g_SocialMotionCollectionData, Constants::ITEM_SOCIALMOTION_SPRITE_COLLECTION_DATA_PATH)
ICONS(EtcCollectionData, Constants::ITEM_ETC_SPRITE_COLLECTION_DATA_PATH)
ICONS(CostumeCollectionData, Constants::COSTUME_SPRITE_COLLECTION_DATA_PATH)
ICONS(PetCollectionData, "UI_PET_IMG")
ICONS(HousingCollectionData, "UI_Icon_Housing")
ICONS(MobCollectionData, "UI_Icon_Mob")
ICONS(BeautifulCollectionData, Constants::ITEM_BEAUTY_SPRITE_COLLECTION_DATA_PATH)

#define REQUIRED(accessor, group, name) \
    OrvaneUIManager::Collection OrvaneUIManager::accessor() { return Required(Shared(Group::group, name), name); }
REQUIRED(SkillIconCollectionData, PublicIcon, "UI_Icon_Skill")
REQUIRED(SceneUICollectionData, PublicUIResourcest, "A_Scene_UI")

// Comes with the app, as popups before the download need it.
OrvaneUIManager::Collection OrvaneUIManager::CommonUICollectionData() { return SpriteCollection::Common(); }

OrvaneUIManager::Collection OrvaneUIManager::CraftPoolCollectionData() {
    // This second pointer keeps the collection when Cleanup clears the map.
    if (!craftPool) craftPool = Shared(Group::PublicUIResourcest, "A_CraftPool_UI");
    return craftPool;
}

// The template isn't kept here, so each call asks the bundle manager for it.
Ref<CommonButton> OrvaneUIManager::g_CommonButton_Collider() {
    return g_bCanLoad ? SharedTemplate<CommonButton>("CommonButton_Collider") : nullptr;
}

Ref<CommonButton> OrvaneUIManager::g_CommonButton_Sprite() {
    return g_bCanLoad ? SharedTemplate<CommonButton>("CommonButton_Sprite") : nullptr;
}

const IOrvaneUISetting* OrvaneUIManager::GetUISetting(UISettingType settingType) {
    const auto settings = CustomConfig::OrvaneUISettings();
    // Null without a configuration, so callers have to check the result.
    return settings ? settings->GetSetting(settingType) : nullptr;
}
