/*
 * Collects the names by which models, skeleton nodes, templates, sprite collections and sounds are
 * looked up. They are plain text that the compiler can't check against the assets, so renaming an
 * asset means changing its constant too. Some are complete names, while those with {0} are
 * patterns that must be formatted first.
 */
#pragma once

/// The names of models, templates and sprite collections.
namespace Constants {

// Parts of character models, and the skeleton nodes that they are attached to.
inline constexpr char DEFAULT_MONSTER_PREFAB_PATH[] = "810000101"; // for a pet without a model
inline constexpr char baseHeadPrefabName[] = "Cha_Base_Head";
inline constexpr char headParentName[] = "Bip001 HeadNub";
// The numbers run against the usual order: the left hand is Prop2 and the right hand Prop1.
inline constexpr char leftHandParentName[] = "Bip001 Prop2";
inline constexpr char rightHandParentName[] = "Bip001 Prop1";
// Shields have a node of their own instead of sharing the one of the left hand.
inline constexpr char shieldParentName[] = "Shd_Dummy";
// The same node as WingParentName. The two are separate constants because they serve different
// uses, so check both if the skeleton's spine is renamed.
inline constexpr char blendTransformName[] = "Bip001 Spine1";
inline constexpr char WingParentName[] = "Bip001 Spine1";

// Templates that come with the app.
inline constexpr char playerPrefabString[] = "Prefabs/Base/PlayerBase";
// Other templates than the PlayerBase one above, so a change to that template has to be considered
// for this one too.
inline constexpr char multiPlayerPrefabString[] = "Prefabs/Base/MultiPlayerBase";
inline constexpr char petPrefabString[] = "Prefabs/Base/PetBase";
inline constexpr char enemyPrefabString[] = "Prefabs/Base/EnemyBase";
inline constexpr char fx_blackBG_string[] = "Prefabs/Common/Camera/BlackbgFX";
inline constexpr char fx_commonFilter_string[] = "Prefabs/Common/Camera/CommonFilterFX";
inline constexpr char fx_pointer_string[] = "Prefabs/Common/Camera/PointerFX";
inline constexpr char fx_click[] = "Prefabs/Common/Effect/UI_FX_Click";
inline constexpr char mapLoadingScreen_String[] = "Prefabs/Common/MapLoadingScreen/MapLoadingScreen";
// The loading screen has three templates: the plain one above, this one and the JPN one. A change
// to the layout may be needed in all of them.
inline constexpr char mapLoadingScreen_Glolobal_String[] = "Prefabs/Common/MapLoadingScreen/MapLoadingScreen_Global";
inline constexpr char mapLoadingScreen_JPN_String[] = "Prefabs/Common/MapLoadingScreen/MapLoadingScreen_JPN";
inline constexpr char uiPath[] = "Prefabs/OrvaneUI";

// Field objects and sprite collections.
inline constexpr char PortalPath[] = "PortalPrefab_T";
// The field portal has one template for each state: locked, open or in progress. The names share
// the prefix PortalPrefab_F_, which sets them apart from PortalPrefab_T.
inline constexpr char PortalFieldLockPath[] = "PortalPrefab_F_Lock";
inline constexpr char PortalFieldOpenPath[] = "PortalPrefab_F_Open";
inline constexpr char PortalFieldQuestPath[] = "PortalPrefab_F_Progress";
inline constexpr char GahteringFishingPath[] = "Gathering_Fishing";
inline constexpr char GatheringHerbPath[] = "Gathering_Herb";
inline constexpr char GatheringLoggingPath[] = "Gathering_Logging";
inline constexpr char GatheringMiningPath[] = "Gathering_Mining";
inline constexpr char GatheringDiggingPath[] = "Gathering_Digging";
inline constexpr char GatheringDrillPath[] = "Gathering_Drill";
// Item sprites are split over several collections by the kind of item, so a sprite's name is not
// enough to find it; the collection has to be chosen first.
inline constexpr char COSTUME_SPRITE_COLLECTION_DATA_PATH[] = "UI_COSTUME_IMG";
inline constexpr char ITEM_WEAPON_SPRITE_COLLECTION_DATA_PATH[] = "UI_Icon_Weapon";
inline constexpr char ITEM_ARMOR_SPRITE_COLLECTION_DATA_PATH[] = "UI_Icon_Armor";
inline constexpr char ITEM_SOCIALMOTION_SPRITE_COLLECTION_DATA_PATH[] = "UI_Icon_SocialMotion";
inline constexpr char ITEM_ETC_SPRITE_COLLECTION_DATA_PATH[] = "UI_ITEM_ETC";
inline constexpr char ITEM_BEAUTY_SPRITE_COLLECTION_DATA_PATH[] = "UI_Icon_Beauty";
// Formatting this with 3 gives "Minimap_Stage3".
inline constexpr char mapCollectionDataPath[] = "Minimap_Stage{0}"; // for a stage
// Takes three values, joined by hyphens: 1, 2 and 3 give "1-2-3".
inline constexpr char mapCollectionDataSpriteNameFormat[] = "{0}-{1}-{2}";
inline constexpr char monsterFieldUIResPath[] = "FieldUI_Monster";
inline constexpr char playerFieldUIResPath[] = "FieldUI_Player";
inline constexpr char npcFieldUIResPath[] = "FieldUI_NPC";
inline constexpr char pvpFieldUIResPath[] = "FieldUI_PlayerPVP";
inline constexpr char chattingBalloonPath[] = "FieldUI_ChattingBalloon";
inline constexpr char alertUIString[] = "AlertUI";
// An array, although it has one entry, so code that loops over it picks up further bundles without
// a change.
inline constexpr const char* CVScenarioSoundBundleNames[] = {"Public/SOUND/010"};
inline constexpr char CVScenarioKey[] = "CharacterVoiceScenario";
inline constexpr char NullName[] = "";

/// The key of the re-buy service in the request that opens a shop window.
inline constexpr char SHOP_REBUY_SERVICE[] = "SHOP_REBUY_SERVICE";

} // namespace Constants
