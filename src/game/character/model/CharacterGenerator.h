#pragma once
#include "game/character/model/CharacterAssemblyData.h"
#include "ground/core/Singleton.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/sets/ItemBaseType.h"

#include <map>

class LoadRequest;
class UICharacterBuildData;
class UserCharacterData;
struct AnimationClip;
struct GlobalMobData;

/// Builds the models of characters in the field, changes their parts, and provides their animation clips.
class CharacterGenerator : public SingletonGameObject<CharacterGenerator> {
public:
    using Build = std::shared_ptr<CharacterAssemblyData>;
    using Template = Ref<SceneObject>;
    using BodyPartType = JobBaseData::BodyPartType;

    // Complete models (CharacterGenerator.cpp). They face the viewer, and have no clips yet.

    /// Returns null if the template for the head, upper body or lower body is missing.
    static Build CreateCharacterAndBuildData(const UserCharacterData& dat, Ref<SceneObject> parent, Vector3 localPos);
    Build CreateCharacter(const UserCharacterData& dat, Ref<SceneObject> parent, Vector3 localPos) {
        return CreateCharacterAndBuildData(dat, parent, localPos);
    }
    /// Builds the model over the next frames, and cancels an unfinished build of the same character. If it fails, that
    /// is logged, and `callback` isn't called.
    void CreateCharacterAsync(std::shared_ptr<const UserCharacterData> dat, Ref<SceneObject> parent, Vector3 localPos,
                              std::function<void(Build)> callback);
    void CancelCreateCharacter(int cid);
    bool IsBuilding(int cid) const { return characterProcessDictionary.contains(cid); }

    /// Builds a model for a window (preview/UICharacterBuildData.h). It faces the viewer and plays the idle clip; it is
    /// `uiCharScale` units tall and about as deep. Destroying its root also releases the model.
    static std::shared_ptr<UICharacterBuildData> CreateUICharacter(std::shared_ptr<UserCharacterData> dat,
                                                                   Ref<SceneObject> parent, Vector3 localPos,
                                                                   float uiCharScale, float outline = 0);

    enum class CapeKind { Ordinary, Wing, BackEffect };
    static CapeKind KindOfCape(int capeID);

    // Templates of the parts (PartTemplates.cpp). Id 0 means the job's default part.

    static Template GetHeadPrefab();
    static Template GetUpperBodyPrefab(const UserCharacterData& dat);
    static Template GetLowerBodyPrefab(const UserCharacterData& dat);
    static Template GetHairPrefab(const UserCharacterData& dat);
    static Template GetCapePrefab(const UserCharacterData& dat);
    static Template GetBodyPrefab(BodyPartType type, int id, JobBaseType job, GenderType gender);
    static Template GetBaseBodyPrefab(BodyPartType type, JobBaseType job, GenderType gender);
    static Template LoadItemByGlobalMob(BodyPartType type, int id);
    static LoadRequest GetHeadPrefabRequest();
    static LoadRequest GetUpperBodyPrefabRequest(const UserCharacterData& dat);
    static LoadRequest GetLowerBodyPrefabRequest(const UserCharacterData& dat);
    static LoadRequest GetHairPrefabRequest(const UserCharacterData& dat);
    static LoadRequest GetCapePrefabRequest(const UserCharacterData& dat);
    /// Returns the record of a part or dye. Null for 0, and for -1, which means no part at all.
    static const GlobalMobData* RecordOf(int id);

    // The body (BodyMerge.cpp): a copy of the upper body that draws all parts as one mesh.

    static Ref<SceneObject> CombineBody(const Build& characterData, Template upperBodyPrefab, Template lowerBodyPrefab,
                                        Template hairPrefab, Template capePrefab);
    static Ref<SceneObject> CombineBody(Template upperBodyPrefab, Template lowerBodyPrefab, Template hairPrefab);

    // Items attached to bones (Attachments.cpp). Each function replaces the previous item.

    static void AddHelmet(const Build& buildData, int helmetID, JobBaseType job, GenderType gender,
                          Ref<SceneObject> target = nullptr);
    static void AddWeapon(const Build& buildData, WeaponType primaryWeaponType, int primaryWeaponID,
                          int auxilliaryWeaponID, int costumeWeaponID);
    static Routine AddWeaponAsync(Build buildData, WeaponType primaryWeaponType, int primaryWeaponID,
                                  int auxilliaryWeaponID, int costumeWeaponID);
    static void AddFakeWeapon(const Build& buildData, WeaponType primaryFakeWeaponType, int primaryFakeWeaponID,
                              int auxilliaryFakeWeaponID);
    static void AddFakeTool(const Build& buildData, eGatherType fakeToolType, bool leftHand);
    static void RemoveFakeItems(const Build& buildData);
    static bool IsDualWield(WeaponType type);
    static bool CanWieldSecondary(WeaponType type);

    /// Attaches a weapon to a model in a preview. If any template that the weapon needs is missing, attaches nothing.
    static void CreateWeapon(const Ref<SceneObject>& model, WeaponType primaryWeaponType, int primaryWeaponID,
                             int secondaryWeaponID, int costumeWeaponID, bool isUIPreviewMode,
                             ItemBaseType weaponCostumeType, Ref<SceneObject>& primaryWeapon,
                             Ref<SceneObject>& secondaryWeapon);
    static bool LoadWeaponPrefab(bool isDualWeapon, bool canWieldSecondary, int firstID, int secondID, int costumeID,
                                 bool forceSecondaryWeapon, Template& right, Template& left);

    // Dyes (Dyes.cpp).

    static const Shader* BasicOutlineShader();
    static const Shader* ColorizeAlpha2Shader();
    /// Dyes the materials that use one of the two shaders above. If colorInfo is null, removes the dye.
    static void SetMaterialColor(const GlobalMobData* colorInfo, const Materials& targets,
                                 const ColorSaverData& colorSaverData);
    static void SetHairColor(const UserCharacterData& dat, const Build& buildData, bool isUI = false);
    static void SetCostumeColor(const UserCharacterData& dat, const Build& buildData); // dyes all five pieces

    /// For each piece: the character's costume and colour, and the model's materials and dye range. Each row declares
    /// Set<Piece>CostumeColor and SetAppear<Piece>CostumeColor.
#define DYED_PIECES(ROW)                                                                           \
    ROW(Helmet, Costume_Helmet, HelmetColor, helmetMaterials, helmetColorSaver)                    \
    ROW(Upper, Costume_Upper_Armor, UpperArmorColor, upperBodyMaterials, upperBodyColorSaverData)  \
    ROW(Lower, Costume_Lower_Armor, LowerArmorColor, lowerBodyMaterials, lowerBodyColorSaverData)  \
    ROW(Cloak, Costume_Cape, CapeColor, capeMaterials, capeColorSaverData)                         \
    ROW(Weapon, Costume_Weapon, WeaponColor, weaponMaterials, weaponColorSaverData)
#define ROW(Piece, ...)                                                                       \
    static void Set##Piece##CostumeColor(const UserCharacterData& dat, const Build& buildData); \
    static void SetAppear##Piece##CostumeColor(const UserCharacterData& dat, const Build& buildData);
    DYED_PIECES(ROW)
#undef ROW

    // Faces (Faces.cpp).

    static void SetFace(const Build& buildData, int faceID);
    static std::shared_ptr<Texture> GetDefaultTexture(size_t slot); // slot: a FaceType

    // Animation clips (Clips.cpp).

    static constexpr char DoHitEvent[] = "DoHit", CheckHitEvent[] = "CheckHit", CheckAndDoHitEvent[] = "CheckAndDoHit";
    /// Loads the clip once for all characters. Returns null if the clip doesn't exist.
    std::shared_ptr<AnimationClip> GetAnimationClip(const std::string& clipName, std::string_view subBundleName = {});
    /// Pairs the clip's CheckHit and DoHit events. If there are more of one kind, the last ones of that kind are
    /// changed to do both.
    static void SetAnimationEvents(AnimationClip* clip);

    /// Releases everything loaded from the bundles.
    void OnResetGame();
    void OnWake() override;

private:
    struct CharacterBuildProcessItem {
        std::shared_ptr<const UserCharacterData> ucd;
        Build build;
        Routine process;
    };
    Routine CharacterBuildProcess(CharacterBuildProcessItem item, Ref<SceneObject> parent, Vector3 localPos,
                                  std::function<void(Build)> callback);
    static Routine Assemble(Build build, const UserCharacterData* dat, bool background);
    static void Finish(const Build& build, const UserCharacterData& dat, Ref<SceneObject> parent, Vector3 localPos);
    static Routine LoadFacialTexturesAsync(Build build, int faceID);
    static void ForgetDefaultTextures();

    std::map<int, CharacterBuildProcessItem> characterProcessDictionary; // unfinished builds, by cid
    std::map<std::string, std::shared_ptr<AnimationClip>> animationClipDictionary;
};
