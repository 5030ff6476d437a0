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

/// Builds the models of characters in the field from their data, changes their pieces, and hands out their clips.
class CharacterGenerator : public SingletonGameObject<CharacterGenerator> {
public:
    using Build = std::shared_ptr<CharacterAssemblyData>;
    using Template = Ref<SceneObject>;
    using BodyPartType = JobBaseData::BodyPartType;

    // Whole models (CharacterGenerator.cpp). They face the viewer, and have no clips yet.

    /// None if the head, the upper or the lower body has no template.
    static Build CreateCharacterAndBuildData(const UserCharacterData& dat, Ref<SceneObject> parent, Vector3 localPos);
    Build CreateCharacter(const UserCharacterData& dat, Ref<SceneObject> parent, Vector3 localPos) {
        return CreateCharacterAndBuildData(dat, parent, localPos);
    }
    /// Over the next frames, in place of an unfinished build of the same character. One that fails is logged and
    /// doesn't call back.
    void CreateCharacterAsync(std::shared_ptr<const UserCharacterData> dat, Ref<SceneObject> parent, Vector3 localPos,
                              std::function<void(Build)> callback);
    void CancelCreateCharacter(int cid);
    bool IsBuilding(int cid) const { return characterProcessDictionary.contains(cid); }

    /// A model for a window (preview/UICharacterBuildData.h): it faces the viewer, idles, and is `uiCharScale` units
    /// tall and about as deep. It is released with its root.
    static std::shared_ptr<UICharacterBuildData> CreateUICharacter(std::shared_ptr<UserCharacterData> dat,
                                                                   Ref<SceneObject> parent, Vector3 localPos,
                                                                   float uiCharScale, float outline = 0);

    enum class CapeKind { Ordinary, Wing, BackEffect };
    static CapeKind KindOfCape(int capeID);

    // The templates of the parts (PartTemplates.cpp). An id of 0 stands for the job's own.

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
    /// The record of a part or a dye; null for 0, and for -1, which says "none at all".
    static const GlobalMobData* RecordOf(int id);

    // The body (BodyMerge.cpp): a copy of the upper body that draws all the parts as one mesh.

    static Ref<SceneObject> CombineBody(const Build& characterData, Template upperBodyPrefab, Template lowerBodyPrefab,
                                        Template hairPrefab, Template capePrefab);
    static Ref<SceneObject> CombineBody(Template upperBodyPrefab, Template lowerBodyPrefab, Template hairPrefab);

    // What hangs on bones (Attachments.cpp). Each replaces what was there.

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

    /// For previews: all that the weapon needs, or nothing.
    static void CreateWeapon(const Ref<SceneObject>& model, WeaponType primaryWeaponType, int primaryWeaponID,
                             int secondaryWeaponID, int costumeWeaponID, bool isUIPreviewMode,
                             ItemBaseType weaponCostumeType, Ref<SceneObject>& primaryWeapon,
                             Ref<SceneObject>& secondaryWeapon);
    static bool LoadWeaponPrefab(bool isDualWeapon, bool canWieldSecondary, int firstID, int secondID, int costumeID,
                                 bool forceSecondaryWeapon, Template& right, Template& left);

    // Dyes (Dyes.cpp).

    static const Shader* BasicOutlineShader();
    static const Shader* ColorizeAlpha2Shader();
    /// Dyes those that have one of these two shaders; without a record it takes the dye out.
    static void SetMaterialColor(const GlobalMobData* colorInfo, const Materials& targets,
                                 const ColorSaverData& colorSaverData);
    static void SetHairColor(const UserCharacterData& dat, const Build& buildData, bool isUI = false);
    static void SetCostumeColor(const UserCharacterData& dat, const Build& buildData); // all five

    /// Piece, the character's costume and colour, the model's materials and dye range. Each row gives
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
    static std::shared_ptr<Texture> GetDefaultTexture(size_t slot); // by FaceType

    // Clips (Clips.cpp).

    static constexpr char DoHitEvent[] = "DoHit", CheckHitEvent[] = "CheckHit", CheckAndDoHitEvent[] = "CheckAndDoHit";
    /// Loaded once for all characters; null if there is none.
    std::shared_ptr<AnimationClip> GetAnimationClip(const std::string& clipName, std::string_view subBundleName = {});
    /// Checks and hits go in pairs: the last ones without a partner do both.
    static void SetAnimationEvents(AnimationClip* clip);

    /// Forgets what came from the bundles.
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

    std::map<int, CharacterBuildProcessItem> characterProcessDictionary; // the unfinished ones, by character
    std::map<std::string, std::shared_ptr<AnimationClip>> animationClipDictionary;
};
