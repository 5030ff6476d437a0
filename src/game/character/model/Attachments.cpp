/*
 * Attaches helmets, weapons and temporary hand items to the bones of a character model.
 * AttachWeapons loads the real weapons and swaps them in the build data, CreateWeapon makes
 * weapons for previews and hands them to its caller, and AddFakeWeapon and AddFakeTool fill
 * separate fake slots, so the real weapons stay recorded. Weapon models are named by the Sequence
 * of a table record, with the endings _R, _L and _S for the right hand, the left hand and the
 * shield.
 */
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/PartLoad.h"
#include "game/character/model/components/MaterialUnloader.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "user/character/CustomUtilsAttacks.h"

using Build = CharacterGenerator::Build;
using Template = CharacterGenerator::Template;
using namespace Constants;

bool CharacterGenerator::IsDualWield(WeaponType type) { return CustomUtils::IsDualWield(type); }
bool CharacterGenerator::CanWieldSecondary(WeaponType type) { return CustomUtils::CanWieldShield(type); }

static bool HasModel(const Build& build, const char* otherwise) {
    if (build && build->characterModel) return true;
    Debugs::LogError(otherwise);
    return false;
}

/// Puts the item on the same layer as its parent, so that the same cameras show it.
static Ref<SceneObject> Attach(Template item, const Ref<SceneObject>& model, const char* bone, bool mirrored = false) {
    // An x scale of -1 mirrors the item, so that one model can serve both hands.
    const auto made = CustomUtils::CreateChildObjectAtName(item, model, bone, {}, {}, {mirrored ? -1.f : 1.f, 1, 1});
    if (made) made->SetLayerOfTree(model->layer);
    return made;
}

static Ref<ModelRenderer> RendererOf(const Ref<SceneObject>& item) {
    return item ? item->GetInChildren<ModelRenderer>() : nullptr;
}

// A costume id switches the bundle group for the whole set, shield included. A costume's shield is
// therefore named after the costume, not after the secondary weapon.
static const AssetBundleGroupName* WeaponGroup(int costumeID) {
    return costumeID != 0 ? AssetBundleGroupName::PublicPlayerCostume : AssetBundleGroupName::PublicPlayerWeapon;
}

void CharacterGenerator::AddHelmet(const Build& build, int helmetID, JobBaseType job, GenderType gender,
                                   Ref<SceneObject> target) {
    if (!HasModel(build, "buildData or characterModel is null")) return;
    // The old helmet and its materials go before the new one is looked up, so an id without a
    // prefab leaves the character bareheaded.
    build->materialUnloader->DestroyAllMaterialOfType(MaterialUnloader::PartsType::Helmet);
    DestroyNow(build->helmet);
    build->helmet = Attach(GetBodyPrefab(BodyPartType::Helmet, helmetID, job, gender),
                           target ? target : build->characterModel, headParentName);
    if (!build->helmet) return;
    build->helmetRenderer = RendererOf(build->helmet);
    build->helmetColorSaver = ColorSaver::Of(build->helmet);
    build->TakeMaterials(build->helmetRenderer, build->helmetMaterials);
}

// Weapons.

static Routine AttachWeapons(Build build, WeaponType type, int primaryID, int secondaryID, int costumeID,
                             bool background) {
    // The coroutine holds its own copy of the build, because it may continue long after the caller
    // has returned.
    if (!HasModel(build, "FAIL : Add weapon : Cannot find build data.")) co_return;
    const auto load = [=](const std::string& name) {
        return PartLoad<SceneObject>(background, WeaponGroup(costumeID), name);
    };
    // A costume replaces the primary weapon's record only if there is a primary weapon. With
    // primaryID 0 the costume is not looked up.
    const GlobalMobData* primary =
        CharacterGenerator::RecordOf(primaryID != 0 && costumeID != 0 ? costumeID : primaryID);
    const GlobalMobData* secondary = CharacterGenerator::RecordOf(secondaryID);

    PartLoad<SceneObject> right, left, shield;
    if (primary) {
        // Both hands first share one load of the plain name, so a single wait covers them. If
        // "Wpn" does not exist, "Wpn_R" and "Wpn_L" are loaded instead.
        right = left = load(primary->Sequence);
        co_yield right;
        if (!right.Asset()) {
            right = load(primary->Sequence + "_R");
            left = load(primary->Sequence + "_L");
            co_yield right;
            co_yield left;
        }
        if (!right.Asset())
            Debugs::LogErrorFormat("FAIL : AddWeapon : Cannot find primaryWeaponPrefab.\n{0}", primary->ToString());
    }
    // With a costume the shield's name is built from the primary record, so that record must
    // exist. Without one, the secondary weapon can be shown even if there is no primary.
    if (CharacterGenerator::CanWieldSecondary(type) && secondary && (primary || costumeID == 0)) {
        shield = load(costumeID != 0 ? primary->Sequence + "_S" : secondary->Sequence);
        co_yield shield;
        if (!shield.Asset())
            Debugs::LogErrorFormat("FAIL : AddWeapon : Cannot find auxilliaryWeaponPrefab.\n{0}",
                                   secondary->ToString());
    }
    // The model is read only after the waits, since it may have gone in the meantime. Leaving here
    // does not touch the weapons already recorded.
    const auto model = build->characterModel;
    if (!model) co_return;

    // The old weapons are removed only now that loading has ended, so the character keeps them in
    // hand while the new ones load.
    build->materialUnloader->DestroyAllMaterialOfType(MaterialUnloader::PartsType::Weapon);
    DestroyNow(build->primaryWeapon);
    DestroyNow(build->secondaryWeapon);
    build->primaryWeapon = Attach(right.Asset(), model, rightHandParentName);
    // A dual-wield type gets the left model mirrored in the other hand. Any other type gets the
    // shield, if one was loaded.
    build->secondaryWeapon = right.Asset() && CharacterGenerator::IsDualWield(type)
                                 ? Attach(left.Asset(), model, leftHandParentName, true)
                                 : Attach(shield.Asset(), model, shieldParentName);
    build->primaryWeaponRenderer = RendererOf(build->primaryWeapon);
    build->secondaryWeaponRenderer = RendererOf(build->secondaryWeapon);
    build->TakeMaterials(build->primaryWeaponRenderer, build->weaponMaterials);
    build->TakeMaterials(build->secondaryWeaponRenderer, build->weaponMaterials);
    // One dye source serves both weapons: the primary weapon's ColorSaver if it has one, otherwise
    // the secondary's. If neither has one, the data is reset to Null, so no colours of the
    // previous weapon remain.
    Ref<ColorSaver> dyeSource;
    for (const auto& each : {build->primaryWeapon, build->secondaryWeapon})
        if (each && !dyeSource) dyeSource = each->GetInChildren<ColorSaver>(true);
    build->weaponColorSaverData = dyeSource ? dyeSource->AsData() : ColorSaverData::Null;
}

void CharacterGenerator::AddWeapon(const Build& build, WeaponType type, int primaryID, int secondaryID,
                                   int costumeID) {
    // Both public versions run AttachWeapons, so a change to its naming or replacement rules
    // affects both.
    RunAtOnce(AttachWeapons(build, type, primaryID, secondaryID, costumeID, false));
}

Routine CharacterGenerator::AddWeaponAsync(Build build, WeaponType type, int primaryID, int secondaryID,
                                           int costumeID) {
    return AttachWeapons(std::move(build), type, primaryID, secondaryID, costumeID, true);
}

// Weapons for previews.

bool CharacterGenerator::LoadWeaponPrefab(bool isDualWeapon, bool canWieldSecondary, int firstID, int secondID,
                                          int costumeID, bool forceSecondaryWeapon, Template& right, Template& left) {
    // The result is true only if everything the chosen case needs was loaded. On false, right may
    // still hold a prefab, so callers must go by the result and not by the pointers.
    right = left = nullptr;
    const GlobalMobData* record = RecordOf(costumeID != 0 ? costumeID : firstID);
    if (!record) return false;
    const auto load = [&](const std::string& name) {
        return BundlePatchManager::Instance()->TryLoadResources<SceneObject>(WeaponGroup(costumeID), name);
    };
    const std::string& name = record->Sequence;
    right = load(name);
    if (isDualWeapon) {
        left = right;
        // A dual-wield costume goes straight to the _R and _L models, even if the plain name was
        // found. An ordinary weapon uses them only when the plain name is missing.
        if (costumeID != 0 || !right) {
            right = load(name + "_R");
            left = load(name + "_L");
        }
    } else if (canWieldSecondary && costumeID != 0 && forceSecondaryWeapon) {
        // Here the costume's shield is loaded even when secondID is 0, so that a preview can show
        // the full set.
        left = load(name + "_S");
    } else if (!canWieldSecondary || secondID == 0) {
        // No second item is expected, so the right-hand model alone decides.
        return static_cast<bool>(right);
    } else if (const GlobalMobData* second = RecordOf(secondID)) {
        left = load(costumeID != 0 ? name + "_S" : second->Sequence);
    }
    // A secondID without a record also ends here, with left still null, and so counts as a
    // failure.
    return right && left;
}

void CharacterGenerator::CreateWeapon(const Ref<SceneObject>& model, WeaponType type, int primaryWeaponID,
                                      int secondaryWeaponID, int costumeWeaponID, bool isUIPreviewMode,
                                      ItemBaseType weaponCostumeType, Ref<SceneObject>& primaryWeapon,
                                      Ref<SceneObject>& secondaryWeapon) {
    // Both results are cleared first, so the caller gets two null references if loading fails.
    primaryWeapon = secondaryWeapon = nullptr;
    // A previewed costume is held according to its own type, not that of the equipped weapon. The
    // cast relies on both enums using the same numbers for weapon types.
    if (costumeWeaponID != 0 && isUIPreviewMode) type = static_cast<WeaponType>(weaponCostumeType);
    const bool dual = IsDualWield(type);
    Template right, left;
    if (!LoadWeaponPrefab(dual, CanWieldSecondary(type), primaryWeaponID, secondaryWeaponID, costumeWeaponID,
                          isUIPreviewMode, right, left))
        return;
    primaryWeapon = Attach(right, model, rightHandParentName);
    // The dual flag chooses both the bone and the mirroring, so a shield is attached unmirrored at
    // its own bone.
    secondaryWeapon = Attach(left, model, dual ? leftHandParentName : shieldParentName, dual);
}

// Temporary items in the hands.

static Template LoadFake(std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicPlayerWeapon, name);
}

void CharacterGenerator::AddFakeWeapon(const Build& build, WeaponType type, int primaryID, int secondaryID) {
    if (!HasModel(build, "FAIL : Add fake weapon : Cannot find build data.")) return;
    // Earlier fake items go first, because the slots are about to be overwritten and the old
    // objects could no longer be reached through the build.
    RemoveFakeItems(build);
    const auto load = [](const GlobalMobData& record, const char* failure) {
        const Template item = LoadFake(record.Sequence);
        if (!item) Debugs::LogErrorFormat(failure, record.ToString());
        return item;
    };
    const auto model = build->characterModel;
    if (const GlobalMobData* primary = RecordOf(primaryID)) {
        const Template item = load(*primary, "FAIL : Add fake Weapon : Cannot find primaryWeaponPrefab.\n{0}");
        build->fakePrimaryWeapon = Attach(item, model, rightHandParentName);
        if (IsDualWield(type)) build->fakeSecondaryWeapon = Attach(item, model, leftHandParentName, true);
    }
    // The secondary item is handled independently, so it can appear even if the primary has no
    // record or prefab.
    if (const GlobalMobData* secondary = RecordOf(secondaryID); secondary && CanWieldSecondary(type)) {
        const Template item = load(*secondary, "FAIL : Add fake Weapon : Cannot find auxilliaryWeaponPrefab.\n{0}");
        build->fakeSecondaryWeapon = Attach(item, model, shieldParentName);
    }
    build->fakePrimaryWeaponRenderer = RendererOf(build->fakePrimaryWeapon);
    build->fakeSecondaryWeaponRenderer = RendererOf(build->fakeSecondaryWeapon);
}

void CharacterGenerator::AddFakeTool(const Build& build, eGatherType fakeToolType, bool leftHand) {
    if (!HasModel(build, "FAIL : Add fake tool : Cannot find build data.")) return;
    // This runs for every tool type, so Herb, which returns without a tool, still clears whatever
    // was held before.
    RemoveFakeItems(build);
    const auto hold = [&](const char* tool, bool left = false) {
        const char* hand = left ? leftHandParentName : rightHandParentName;
        // A tool uses the slot of the fake primary weapon, so a fake weapon and a tool replace
        // each other.
        build->fakePrimaryWeapon = Attach(LoadFake(tool), build->characterModel, hand);
    };
    switch (fakeToolType) {
    // Only fishing and logging honour leftHand; the other tools are held in the right hand.
    case eGatherType::Fishing: return hold("Etc_002", leftHand);
    case eGatherType::Mining: return hold("Etc_000");
    case eGatherType::Logging: return hold("Etc_001", leftHand);
    case eGatherType::Herb: return;
    case eGatherType::Digging: return hold("Etc_005");
    case eGatherType::Drill: return hold("Etc_006");
    default: hold("Etc_003"); build->fakeSupportObject = Attach(LoadFake("Etc_004"), build->characterModel, "");
    }
}

void CharacterGenerator::RemoveFakeItems(const Build& build) {
    if (!build) return;
    // These are the slots that AddFakeWeapon and AddFakeTool fill. A new kind of fake item must be
    // added here, or it would stay on the model.
    for (const auto& each : {build->fakePrimaryWeapon, build->fakeSecondaryWeapon, build->fakeSupportObject})
        DestroyNow(each);
}
