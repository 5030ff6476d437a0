/*
 * Builds a character's model from the templates that the user's data selects, either at once or
 * over several frames. Both ways run Assemble, which loads the templates, merges the body and
 * attaches the other parts, and then Finish, which dyes the costume and places the model under its
 * parent. CreateCharacterAndBuildData runs the routine to its end before it returns.
 * CreateCharacterAsync keeps the unfinished build in characterProcessDictionary, at most one for
 * each cid, until it ends or is cancelled.
 */
#include "game/character/model/CharacterGenerator.h"

#include "game/character/model/PartLoad.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/effects/EffectManager.h"
#include "game/effects/ParticleScaler.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "user/character/UserCharacterData.h"

using Build = CharacterGenerator::Build;

COMPONENT(CharacterGenerator);

void CharacterGenerator::OnWake() {
    // Clips and default textures are loaded from bundles, so they are dropped when a new download
    // starts.
    BundlePatchManager::Instance()->OnDownloadStartAssetBundles.Add(this, &CharacterGenerator::OnResetGame);
}

void CharacterGenerator::OnResetGame() {
    animationClipDictionary.clear();
    ForgetDefaultTextures();
}

// The id alone decides: 36000 to 36499 is a wing, 36501 to 36999 a back effect, and anything else,
// including 36500 and 0, is ordinary.
CharacterGenerator::CapeKind CharacterGenerator::KindOfCape(int capeID) {
    if (capeID >= 36000 && capeID < 36500) return CapeKind::Wing;
    return capeID > 36500 && capeID < 37000 ? CapeKind::BackEffect : CapeKind::Ordinary;
}

template <class T>
static Ref<T> GetOrAdd(SceneObject& object) {
    const auto present = object.Get<T>();
    return present ? present : object.Add<T>();
}

static void AddHead(CharacterAssemblyData& build, Ref<SceneObject> head) {
    build.head = CustomUtils::CreateChildObjectAtName(head, build.characterModel, Constants::headParentName);
    build.headRenderer = build.head->GetInChildren<ModelRenderer>();
    // A head without a renderer is allowed. It leaves the material null, and no null entry gets
    // into characterMaterials.
    build.headMaterial = build.headRenderer ? build.headRenderer->OwnMaterial() : nullptr;
    if (build.headMaterial) build.characterMaterials.push_back(build.headMaterial);
}

// A wing keeps its own renderers instead of being merged, but its materials go into the same list
// as an ordinary cape's, so that one function dyes both. Must run after CombineBody, which
// overwrites that list.
static void AddWing(CharacterAssemblyData& build, Ref<SceneObject> wing) {
    build.cape = CustomUtils::CreateChildObjectAtName(wing, build.characterModel, Constants::WingParentName);
    for (const auto& each : build.cape->GetAllInChildren<SkinnedMeshRenderer>())
        build.TakeMaterials(each, build.capeMaterials);
    build.capeColorSaverData = ColorSaver::Of(build.cape);
}

// Takes no materials, so capeMaterials stays empty and dyeing the cape does nothing.
static void AddBackEffect(CharacterAssemblyData& build, Ref<SceneObject> effect) {
    build.cape = CustomUtils::CreateChildObject(effect, build.characterModel);
    build.cape->Add<ParticleScaler>();
}

// Builds a model. If a template is missing, or the scene ends while waiting, build->characterModel stays null.
Routine CharacterGenerator::Assemble(Build build, const UserCharacterData* dat, bool background) {
    using Load = PartLoad<SceneObject>;
    // All five templates are requested before the loop below first waits. Without `background`,
    // they are loaded directly.
    const Load head = background ? Load(GetHeadPrefabRequest()) : GetHeadPrefab();
    const Load upper = background ? Load(GetUpperBodyPrefabRequest(*dat)) : GetUpperBodyPrefab(*dat);
    const Load lower = background ? Load(GetLowerBodyPrefabRequest(*dat)) : GetLowerBodyPrefab(*dat);
    const Load cape = background ? Load(GetCapePrefabRequest(*dat)) : GetCapePrefab(*dat);
    const Load hair = background ? Load(GetHairPrefabRequest(*dat)) : GetHairPrefab(*dat);
    const CapeKind capeKind = KindOfCape(dat->Costume_CapeID());
    for (const Load& each : {head, upper, lower, cape, hair}) co_yield each;
    // Hair and cape may be missing; the body is then merged without them.
    if (!head.Asset() || !upper.Asset() || !lower.Asset()) co_return;

    // Wings and back effects are withheld from the merge and attached further down.
    const auto model = build->characterModel = CombineBody(build, upper.Asset(), lower.Asset(), hair.Asset(),
                                                           capeKind == CapeKind::Ordinary ? cape.Asset() : nullptr);
    if (!model) co_return;
    model->SetLocalScale({}); // the model is invisible until it is complete
    build->characterAnimation = GetOrAdd<Animation>(*model);
    build->characterAnimation->animatePhysics = build->characterAnimation->alwaysAnimate = true;
    build->characterAnimationEvent = GetOrAdd<AnimationHit>(*model);
    if (cape.Asset() && capeKind == CapeKind::Wing) AddWing(*build, cape.Asset());
    if (cape.Asset() && capeKind == CapeKind::BackEffect) AddBackEffect(*build, cape.Asset());
    AddHead(*build, head.Asset());
    SetHairColor(*dat, build);
    AddHelmet(build, dat->Costume_HelmetID(), dat->Job(), dat->Gender);

    const WeaponType type = dat->primaryWeaponType;
    if (background) {
        co_yield AddWeaponAsync(build, type, dat->PrimaryWeapon(), dat->SecondaryWeapon(), dat->Costume_WeaponID());
        co_yield LoadFacialTexturesAsync(build, dat->Face() != 0 ? dat->FaceID() : 0);
    } else {
        AddWeapon(build, type, dat->PrimaryWeapon(), dat->SecondaryWeapon(), dat->Costume_WeaponID());
        SetFace(build, dat->FaceID());
    }
}

// Needs a model that Assemble has completed: the costume dyes work on the material lists filled
// there, and the layer must reach every attached part.
void CharacterGenerator::Finish(const Build& build, const UserCharacterData& dat, Ref<SceneObject> parent,
                                Vector3 localPos) {
    SetCostumeColor(dat, build);
    CustomUtils::SetChildTransform(build->characterModel, parent, localPos, Quaternion::Euler(0, 180, 0));
    CustomUtils::SetLayerRecursively("3DObjects", build->characterModel);
    EffectManager::Instance()->InitWeapon(*build, dat);
}

Build CharacterGenerator::CreateCharacterAndBuildData(const UserCharacterData& dat, Ref<SceneObject> parent,
                                                      Vector3 localPos) {
    const auto build = std::make_shared<CharacterAssemblyData>();
    // The routine only borrows `dat`, which is fine here because it ends before this function
    // returns.
    RunAtOnce(Assemble(build, &dat, false));
    if (!build->characterModel) return nullptr;
    Finish(build, dat, parent, localPos);
    return build;
}

void CharacterGenerator::CreateCharacterAsync(std::shared_ptr<const UserCharacterData> dat, Ref<SceneObject> parent,
                                              Vector3 localPos, std::function<void(Build)> callback) {
    CancelCreateCharacter(dat->CID);
    // Each attempt gets a new object: otherwise, destroying an old model would also destroy the new one's materials.
    CharacterBuildProcessItem item{dat, std::make_shared<CharacterAssemblyData>()};
    // The routine gets a copy of the item made before `process` is set, so it doesn't hold itself.
    // That copy keeps the user data and the build alive while Assemble uses a plain pointer to the
    // data.
    item.process = CharacterBuildProcess(item, parent, localPos, std::move(callback));
    // Registered before the start, because the routine erases this entry when it is done. An entry
    // added after that would make IsBuilding stay true.
    characterProcessDictionary[dat->CID] = item;
    StartRoutine(item.process);
}

Routine CharacterGenerator::CharacterBuildProcess(CharacterBuildProcessItem item, Ref<SceneObject> parent,
                                                  Vector3 localPos, std::function<void(Build)> callback) {
    const int cid = item.ucd->CID;
    co_yield Assemble(item.build, item.ucd.get(), true);
    // Must happen before the callback. If the callback starts another build of this character,
    // CancelCreateCharacter would otherwise find this entry and destroy the finished model.
    characterProcessDictionary.erase(cid);
    const auto& model = item.build->characterModel;
    // The parent went away during the build, so the model has no place to go. The callback isn't
    // called.
    if (parent.Life().Ended()) {
        DestroyNow(model);
    } else if (model) {
        Finish(item.build, *item.ucd, parent, localPos);
        if (callback) callback(item.build);
    } else if (!model.InstanceId()) {
        // Reached only if the reference has no instance id. A model that has an id but no longer
        // exists ends the build without an error or a callback.
        Debugs::LogErrorFormat("Cannot build character {0}: its head or body has no template.", cid);
    }
}

// Does nothing if no build is pending for this cid. The callback of a cancelled build isn't
// called.
void CharacterGenerator::CancelCreateCharacter(int cid) {
    const auto entry = characterProcessDictionary.extract(cid);
    if (!entry) return;
    // Stopped first, so that the routine can't go on working with a destroyed model.
    StopRoutine(entry.mapped().process);
    DestroyNow(entry.mapped().build->characterModel);
}
