/*
 * Attaches particle effects to the weapons of a built character, depending on the weapon's grade
 * and grinding. InitWeapon decides which hands are served; CreateWeaponEffect walks the attachment
 * points in the weapon's model, skips those whose condition is not met and loads an effect for the
 * others. The weapon models must be attached beforehand, because the points are looked up inside
 * them.
 */
#include "engine/Template.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/effects/EffectManager.h"
#include "game/effects/ParticleHandle.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

/// Returns the points of a weapon's model to which effects are attached. Each is named after the condition for its
/// effect.
static std::vector<SceneObject*> GetWeaponEffectRootList(Ref<SceneObject> wpnPrefab) {
    const auto model = wpnPrefab ? wpnPrefab->Child(0) : nullptr;
    const auto holder = model ? model->Find("WpnEffect") : nullptr;
    if (!holder) return {};
    const auto all = holder->Tree(true);
    // The first entry is the holder itself, so only the points below it are returned.
    return {all.begin() + 1, all.end()};
}

// With grade 5 and grind level 2, the points U, P and G pass, but T needs level 3. Other names are
// refused.
static bool IsWorthyEnough(std::string_view rootName, int grade, int grindLevel) {
    return rootName == "U" || (rootName == "P" && grindLevel > 1) || (rootName == "T" && grindLevel > 2) ||
           (rootName == "G" && grade > 4);
}

void EffectManager::InitWeapon(CharacterAssemblyData& buildData, const UserCharacterData& ucd) {
    const WeaponType type = ucd.primaryWeaponType;
    if (ucd.Costume_WeaponID() != 0 || type == WeaponType::None) return;
    const int grade = ucd.primaryWeaponItem ? ucd.primaryWeaponItem->m_nItemGrade : 0;
    CreateWeaponEffect(true, buildData.primaryWeapon, ucd.PrimaryWeapon(), type, grade, ucd.PrimaryWeaponGrind());
    if (!CharacterGenerator::IsDualWield(type)) return;
    // The left hand holds the same weapon again, so it takes the primary weapon's id, grade and
    // grinding.
    CreateWeaponEffect(false, buildData.secondaryWeapon, ucd.PrimaryWeapon(), type, grade, ucd.PrimaryWeaponGrind());
}

std::vector<ParticleHandle> EffectManager::CreateWeaponEffect(bool rightHand, Ref<SceneObject> targetWeapon,
                                                              int weaponID, WeaponType weaponType, int grade,
                                                              int grind) {
    std::vector<ParticleHandle> handles;
    const auto points = GetWeaponEffectRootList(targetWeapon);
    const GlobalMobData* model = points.empty() ? nullptr : GlobalMobDataManager::Instance()->GetMobDataByNo(weaponID);
    if (!model) return handles;
    const int level = Constants::GetGrindLevel(grind);
    for (SceneObject* point : points) {
        const std::string& code = point->name;
        if (!IsWorthyEnough(code, grade, level)) continue;
        // Effects named after the model come before those named after the weapon type, except at
        // G, which goes by type. An ImageResource of "W7" gives "W7_P" at point P.
        const bool byType = model->ImageResource.empty() || code == "G";
        const std::string prefix = byType ? Constants::GetWeaponEffectTypeName(weaponType) : model->ImageResource;
        const auto effect = Instantiate(LoadEffect(Format("{0}_{1}", prefix, code)), point);
        if (!effect) continue;
        CustomUtils::ResetTransformValues(effect);
        // IsWorthyEnough has already ruled out lower levels, so this covers P at levels 2 and 3,
        // and T at levels 3 and 4.
        const bool thin = (code == "P" && level <= 3) || (code == "T" && level <= 4);
        for (const auto& system : effect->GetAllInChildren<ParticleSystem>(true)) {
            ParticleHandle& handle = handles.emplace_back(system);
            SceneObject& part = system->Object();
            if (thin && part.name == "R") handle.SetEmissionRate(0.5f);
            if (code == "U" && !rightHand && handle.ScalingMode() == ParticleScaling::Local)
                part.SetLocalScale(Scale(part.LocalScale(), {-1, 1, 1}));
        }
    }
    return handles;
}
