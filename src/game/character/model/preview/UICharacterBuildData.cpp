/*
 * Builds the separate parts of a character's window model under one root and keeps them in line
 * with the character's data. CreateUICharacter makes the root and then runs the setters, the upper
 * body first, because the head, helmet and weapons hang from its bones. The body, hair, helmet and
 * cape setters share BuildPart, which replaces the old part, sorts its materials, and dyes and
 * scales the new one. After AddChangeEvent, each change is looked up in a table that names either
 * the setter to run or the slot to dye. When the root is destroyed, OnDestroy empties the slots.
 */
#include "game/character/model/preview/UICharacterBuildData.h"

#include "engine/Errors.h"
#include "engine/draw/Texture.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/effects/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/ui/scenes/SceneComponents.h"
#include "user/character/UserCharacterData.h"

using namespace Constants;
using Model = UICharacterBuildData;
using Generator = CharacterGenerator;

std::shared_ptr<Model> Generator::CreateUICharacter(std::shared_ptr<UserCharacterData> dat, Ref<SceneObject> parent,
                                                    Vector3 localPos, float uiCharScale, float) {
    // The root's destroy callback below holds a shared pointer too, so the model lives on with its
    // root even if the caller drops the returned pointer.
    const auto model = std::make_shared<Model>(std::move(dat), uiCharScale);
    const auto root = SceneObject::Create("UICharacter");
    // Added before the root gets a parent: if the parent is hidden, the component wouldn't wake, and components that
    // never woke aren't notified when they are destroyed.
    root->Add<DestoryEventDispatcher>()->onDestory = [model] { model->OnDestroy(); };
    root->Add<FigureOfParts>();
    root->SetParent(parent);
    CustomUtils::ResetTransform(root, localPos, Quaternion::Euler(0, 180, 0), Vector3{1, 1, 1} * uiCharScale);
    CustomUtils::SetLayerRecursively("UI", root);
    // Must be set, and the root scaled, before the setters run: they attach parts to it and read
    // its world scale for the particles.
    model->characterModel = root;
    // The order matters: the upper body supplies the bones for the parts that hang from it, and
    // SetFace needs the material of the head that MakeHead creates.
    for (const auto step : {&Model::SetUpperBody, &Model::SetLowerBody, &Model::SetHelmet, &Model::SetHair,
                            &Model::SetCape, &Model::MakeHead, &Model::SetFace, &Model::SetWeapon})
        (*model.*step)();
    model->PlayAnimation(Model::IdleAnimationKey, 0, WrapMode::Loop);
    return model;
}

Model::UICharacterBuildData(std::shared_ptr<UserCharacterData> dat, float uiCharScale)
    : m_UCD(std::move(dat)), charUIScale(uiCharScale) {
    // One project type uses the same clip for both genders; elsewhere the prefix follows the
    // gender. The clip is the one for a character without a weapon.
    const char* who = Project::currentType() == ProjectType::Halden_Japan ? "A_"
                      : m_UCD->Gender == GenderType::MALE               ? "M_"
                                                                        : "W_";
    const std::string name = CommonAnimation::idleString + (who + CommonUtil::GetWeaponString(WeaponType::None));
    idleAnimation =
        BundlePatchManager::Instance()->ResourcesLoad<AnimationClip>(AssetBundleGroupName::PublicAnimation, name);
    // Fails early because every animated part gets this clip, and ChangeEvent relies on its state
    // in the upper body.
    if (!idleAnimation) throw std::runtime_error("A preview needs the clip " + name);
}

Model::BodyPartInfo Model::BodyPartInfo::GetPartsInfo(Ref<SceneObject> part, PartType type) {
    BodyPartInfo info;
    info.Type = type;
    info.Part = part;
    info.AnimationComp = part->Get<Animation>();
    info.AnimationHit = part->Get<::AnimationHit>();
    // Animated parts need this component, whose signals InitAnimationEventListners connects to the
    // expressions.
    if (info.AnimationComp && !info.AnimationHit) info.AnimationHit = part->Add<::AnimationHit>();
    for (const auto& renderer : part->GetAllInChildren<ModelRenderer>(true)) {
        // The saver is looked up per renderer, so the renderers of one part can have different dye
        // ranges.
        const auto saver = renderer->Object().Get<ColorSaver>();
        for (const auto& material : renderer->OwnMaterials()) {
            const std::string shader = material && material->shader ? material->shader->Name() : "";
            // Materials are sorted by their plain shader names, so this must happen before a
            // stencil shader is set: the prefixed name would match neither. A null material or
            // shader has the name "" and counts as undyeable.
            if (shader == dyeableShader || shader == dyeableShader2)
                info.dyeableMaterialList.emplace_back(material, saver ? saver->AsData() : ColorSaverData::Null);
            else info.undyeableMaterialList.push_back(material);
            // Keeps every material in the renderers' order, nulls included. Entry 0 of the head is
            // the one that shows the face.
            info.materialList.push_back(material);
        }
    }
    info.particleHandleList = ParticleHandle::AllBelow(part);
    return info;
}

// Returns pointers into the slots of the parts that exist, so they must not be kept after a slot
// is rebuilt or emptied.
std::vector<Model::BodyPartInfo*> Model::BodyParts() {
    std::vector<BodyPartInfo*> filled;
    for (Slot* slot : {&upperBodyPart, &lowerBodyPart, &capePart, &hairPart, &headPart, &helmetPart, &primaryWeaponPart,
                       &secondaryWeaponPart})
        if (*slot) filled.push_back(&**slot);
    return filled;
}

// Building parts.

/// Attaches the part to a bone of the upper body or, if `bone` is null, to the root.
bool Model::BuildPart(Slot& slot, PartType type, Ref<SceneObject> original, const char* bone, int colorID) {
    // The old part goes even if there is no new one, so taking off an item leaves the slot empty.
    RemoveParts(slot);
    if (!original || (bone && !upperBodyPart)) return false;
    const auto part = bone ? CustomUtils::CreateChildObjectAtName(original, upperBodyPart->Part, bone)
                           : CustomUtils::CreateChildObject(original, characterModel);
    if (!bone && !part->Get<Animation>()) part->Add<Animation>(); // the part has its own skeleton
    slot = BodyPartInfo::GetPartsInfo(part, type);
    // Sets the stencil variant of the dyeable materials as well, so the next line only has to
    // handle the undyeable ones.
    ChangeColorOfParts(slot, colorID);
    ToggleStencilling(slot->undyeableMaterialList);
    SetScaleOfParticles(*slot);
    CustomUtils::SetLayerRecursively("UI", part);
    return true;
}

void Model::AddIdle(const Slot& part) {
    // Stored under the common key, so that StateOf finds it at once and doesn't try to load a clip
    // called "Idle".
    if (part->AnimationComp) part->AnimationComp->AddClip(idleAnimation, IdleAnimationKey)->wrapMode = WrapMode::Loop;
}

bool Model::HasWing() const { return Generator::KindOfCape(m_UCD->Costume_CapeID()) == Generator::CapeKind::Wing; }

// Replaces the body without rebuilding what hangs from it: the other parts are parked at the root,
// the body is swapped, and they are hung on the new bones.
void Model::SetUpperBody() {
    const bool dual = Generator::IsDualWield(m_UCD->primaryWeaponType);
    const bool shield = Generator::CanWieldSecondary(m_UCD->primaryWeaponType);
    struct Hanging {
        const Slot& slot;
        const char* bone;
        float side = 1;
    };
    // A null bone means that the part stays at the root, as a cape does that isn't a wing. The
    // side -1 mirrors the second weapon of a pair for the left hand.
    const Hanging hanging[] = {
        {headPart, headParentName},
        {helmetPart, headParentName},
        {capePart, HasWing() ? WingParentName : nullptr},
        {primaryWeaponPart, rightHandParentName},
        {secondaryWeaponPart, dual ? leftHandParentName : shield ? shieldParentName : nullptr, dual ? -1.f : 1.f},
    };
    // BuildPart destroys the old body with everything below it, so the hanging parts must be moved
    // away first.
    for (const Hanging& each : hanging)
        if (each.slot) each.slot->Part->SetParent(characterModel);

    // If no body can be built, the parked parts remain at the root until a later call succeeds.
    if (!BuildPart(upperBodyPart, PartType::Upper, Generator::GetUpperBodyPrefab(*m_UCD), nullptr,
                   m_UCD->UpperArmorColorID()))
        return;
    AddIdle(upperBodyPart);
    // The new body has a new AnimationHit, so the expressions must be connected again.
    InitAnimationEventListners();
    m_EffectTransDic.clear(); // the bones were destroyed with the old body
    for (const Hanging& each : hanging)
        if (each.slot && each.bone)
            CustomUtils::SetChildTransform(each.slot->Part, upperBodyPart->Part, each.bone, {}, {}, {each.side, 1, 1});
}

void Model::SetLowerBody() {
    const auto original = Generator::GetLowerBodyPrefab(*m_UCD);
    if (BuildPart(lowerBodyPart, PartType::Lower, original, nullptr, m_UCD->LowerArmorColorID()))
        AddIdle(lowerBodyPart);
}

void Model::SetHair() {
    if (BuildPart(hairPart, PartType::Hair, Generator::GetHairPrefab(*m_UCD), nullptr, m_UCD->Hair_color()))
        AddIdle(hairPart);
}

void Model::SetHelmet() {
    const auto original = Generator::GetBodyPrefab(Generator::BodyPartType::Helmet, m_UCD->Costume_HelmetID(),
                                                   m_UCD->Job(), m_UCD->Gender);
    // Gets no idle clip, because the helmet is carried by the head bone. Without an upper body,
    // nothing is built.
    BuildPart(helmetPart, PartType::Helmet, original, headParentName, m_UCD->HelmetColorID());
}

void Model::SetCape() {
    const auto original =
        Generator::GetBodyPrefab(Generator::BodyPartType::Cape, m_UCD->Costume_CapeID(), m_UCD->Job(), m_UCD->Gender);
    // A wing hangs from a bone of the upper body; any other cape hangs from the root with its own
    // Animation and plays idle in step with the body.
    if (BuildPart(capePart, PartType::Cape, original, HasWing() ? WingParentName : nullptr, m_UCD->CapeColorID()))
        AddIdle(capePart);
}

void Model::MakeHead() {
    const auto original = Generator::GetHeadPrefab();
    // Without a head the slot stays empty, and SetFace then returns at once.
    if (!original || !upperBodyPart) return;
    const auto head = CustomUtils::CreateChildObjectAtName(original, upperBodyPart->Part, headParentName);
    headPart = BodyPartInfo::GetPartsInfo(head, PartType::Head);
    ChangeColorOfParts(headPart, 0); // sets the outline of the head
    CustomUtils::SetLayerRecursively("UI", head);
}

void Model::SetFace() {
    if (!headPart || headPart->materialList.empty()) return;
    const auto load = [](const std::string& name) {
        return BundlePatchManager::Instance()->TryLoadResources<Texture>(AssetBundleGroupName::PublicPlayerFace, name);
    };
    const GlobalMobData* record = Generator::RecordOf(m_UCD->FaceID());
    // The base texture decides for the whole set: if it loads, all faces are taken from the
    // record, otherwise all are defaults.
    const bool own = record && load(record->Sequence);
    for (size_t slot = 0; slot < faces.size(); slot++)
        faces[slot] = own ? load(record->Sequence + FaceSuffixes[slot]) : Generator::GetDefaultTexture(slot);
    // A new face starts with the first texture; the others wait in faces until an expression asks
    // for them.
    ShowFace(*headPart->materialList[0], faces[0]);
}

/// Uses the large version of the face if there is one.
void Model::ShowFace(Material& material, const std::shared_ptr<Texture>& face) {
    // A null face skips the search, since its name is needed to find the large version.
    const auto large = face ? BundlePatchManager::Instance()->TryLoadResources<Texture>(
                                  AssetBundleGroupName::PublicPlayerFace, face->name + LargeFaceSuffix)
                            : nullptr;
    material.SetMainTexture(large ? large : face);
}

void Model::SetWeapon() {
    // Both weapons go together, because CreateWeapon decides anew which hands are filled. Either
    // result can stay null, which leaves that slot empty.
    RemoveParts(primaryWeaponPart);
    RemoveParts(secondaryWeaponPart);
    if (!upperBodyPart) return;
    const UserCharacterData& dat = *m_UCD;
    Ref<SceneObject> primary, secondary;
    Generator::CreateWeapon(upperBodyPart->Part, dat.primaryWeaponType, dat.PrimaryWeapon(), dat.SecondaryWeapon(),
                            dat.Costume_WeaponID(), dat.isUIPreviewMode, dat.weaponCostumeType, primary, secondary);
    // A character without a weapon item counts as grade 0.
    const int grade = dat.primaryWeaponItem ? dat.primaryWeaponItem->m_nItemGrade : 0;
    const auto take = [&](Slot& slot, Ref<SceneObject> weapon, bool rightHand) {
        if (!weapon) return;
        // A costume weapon gets no weapon effect. Otherwise the right hand gets one, and the other
        // hand only for a pair, so a shield has none. This comes before GetPartsInfo, so that
        // particles already added below the weapon are collected and scaled.
        if (dat.Costume_WeaponID() == 0 && (rightHand || Generator::IsDualWield(dat.primaryWeaponType)))
            EffectManager::Instance()->CreateWeaponEffect(rightHand, weapon, dat.PrimaryWeapon(), dat.primaryWeaponType,
                                                          grade, dat.PrimaryWeaponGrind());
        slot = BodyPartInfo::GetPartsInfo(weapon, PartType::Weapon);
        ChangeColorOfParts(slot, dat.WeaponColorID());
        SetScaleOfParticles(*slot);
        CustomUtils::SetLayerRecursively("UI", weapon);
    };
    take(primaryWeaponPart, primary, true);
    take(secondaryWeaponPart, secondary, false);
}

void Model::RemoveParts(Slot& part) {
    // The slot is emptied as well, so that BodyParts and the checks for a filled slot no longer
    // see the destroyed object.
    if (part) DestroyNow(part->Part);
    part.reset();
}

// Only drops references: the objects of the parts lie below the root and are destroyed with it.
void Model::OnDestroy() {
    upperBodyPart = lowerBodyPart = hairPart = headPart = helmetPart = capePart = std::nullopt;
    primaryWeaponPart = secondaryWeaponPart = std::nullopt;
    faceMat = nullptr;
}

// Size and visible weapons.

void Model::SetScaleOfParticles(BodyPartInfo& part) {
    // Particles are sized by number from the root's x scale, so this must run again after each new
    // part and each resize.
    for (ParticleHandle& handle : part.particleHandleList) handle.SetSize(characterModel->WorldScale().x);
}

void Model::ResizeCharacterModel(float x, float y, float z) {
    // Effects added later are scaled by x alone, even if y and z differ.
    charUIScale = x;
    // Must come before the loop, which reads the new world scale.
    characterModel->SetLocalScale({x, y, z});
    for (BodyPartInfo* part : BodyParts()) SetScaleOfParticles(*part);
}

void Model::ShowWeapon(bool show) {
    for (const Slot* weapon : {&primaryWeaponPart, &secondaryWeaponPart})
        if (*weapon) (*weapon)->Part->SetActive(show);
}

void Model::SetHideWeapenForSocial(bool hide) {
    // A repeated call changes nothing. Otherwise a second hide would save the weapons as inactive,
    // and they would never come back.
    if (std::exchange(isHideBySocial, hide) == hide) return;
    if (hide)
        for (const Slot* weapon : {&primaryWeaponPart, &secondaryWeaponPart})
            if (*weapon) activeWeaponSetting = (*weapon)->Part->ActiveSelf();
    // Weapons that were already hidden before the motion stay hidden after it.
    ShowWeapon(!hide && activeWeaponSetting);
}

// Following changes of the character.

namespace {

/// How the model reacts to a change of appearance: it rebuilds a part, or dyes it.
struct Reaction {
    // A row has either rebuild, or both dyed and colorID; ChangeEvent tests dyed to tell them
    // apart.
    std::vector<CharacterChangeEventType> changes;
    void (Model::*rebuild)() = nullptr;
    Model::Slot Model::*dyed = nullptr;
    int (UserCharacterData::*colorID)() const = nullptr;
};

using enum CharacterChangeEventType;
using Dat = UserCharacterData;

/// The index of a row is its channel: if several changes of a channel come together, the model reacts only once.
const Reaction reactions[] = {
    {{FirstWeapon, FirstWeaponGrind, SecondWeapon, SecondWeaponGrind, CostumeWeapon, ACostumeWeapon},
     &Model::SetWeapon},
    {{Face}, &Model::SetFace},
    {{Hair}, &Model::SetHair},
    {{HairColor}, nullptr, &Model::hairPart, &Dat::Hair_colorID},
    {{CostumeHelmet, ACostumeHelmet}, &Model::SetHelmet},
    {{CostumeHelmetColor}, nullptr, &Model::helmetPart, &Dat::HelmetColorID},
    {{ACostumeHelmetColor}, nullptr, &Model::helmetPart, &Dat::AHelmetColorID},
    {{CostumeCape, ACostumeCape}, &Model::SetCape},
    {{CostumeCapeColor}, nullptr, &Model::capePart, &Dat::CapeColorID},
    {{ACostumeCapeColor}, nullptr, &Model::capePart, &Dat::ACapeColorID},
    {{CostumeUpperBody, ACostumeUpperBody}, &Model::SetUpperBody},
    {{CostumeUpperBodyColor}, nullptr, &Model::upperBodyPart, &Dat::UpperArmorColorID},
    {{ACostumeUpperBodyColor}, nullptr, &Model::upperBodyPart, &Dat::AUpperArmorColorID},
    {{CostumeLowerBody, ACostumeLowerBody}, &Model::SetLowerBody},
    {{CostumeLowerBodyColor}, nullptr, &Model::lowerBodyPart, &Dat::LowerArmorColorID},
    {{ACostumeLowerBodyColor}, nullptr, &Model::lowerBodyPart, &Dat::ALowerArmorColorID},
    {{CostumeWeaponColor}, nullptr, &Model::primaryWeaponPart, &Dat::WeaponColorID},
    {{ACostumeWeaponColor}, nullptr, &Model::primaryWeaponPart, &Dat::AWeaponColorID},
};

} // namespace

int Model::ConvertEventTypeToChannel(CharacterChangeEventType type) {
    // The position in the table is the result: FirstWeaponGrind gives 0 and HairColor gives 3. A
    // change that isn't listed gives -1, and ChangeEvent ignores it.
    for (const Reaction& row : reactions)
        if (std::ranges::count(row.changes, type)) return static_cast<int>(&row - reactions);
    return -1;
}

void Model::AddChangeEvent() {
    // Removing first keeps a second call from registering the handlers twice, which would rebuild
    // each part twice.
    RemoveChangeEvent();
    m_UCD->OnChangeEquipment.Add(this, &Model::ChangeEvent);
    // Lets the character's data ask for the channel of a change, so that changes of one channel
    // can be merged.
    m_UCD->ConvertEventTypeToChannel.Add(this, &Model::SetChannel);
}

void Model::RemoveChangeEvent() {
    m_UCD->OnChangeEquipment.Remove(this, &Model::ChangeEvent);
    m_UCD->ConvertEventTypeToChannel.Remove(this, &Model::SetChannel);
}

void Model::ChangeEvent(CharacterChangeEventType type) {
    const int channel = ConvertEventTypeToChannel(type);
    // The root may be gone while the handlers are still registered.
    if (channel < 0 || !characterModel) return;
    const Reaction& row = reactions[channel];
    if (row.dyed) {
        const int colorID = (*m_UCD.*row.colorID)();
        ChangeColorOfParts(this->*row.dyed, colorID);
        // The table names only the primary weapon, but both weapons share a dye.
        if (row.dyed == &Model::primaryWeaponPart) ChangeColorOfParts(secondaryWeaponPart, colorID);
        return;
    }
    const auto player = upperBodyPart ? upperBodyPart->AnimationComp : nullptr;
    // Must be read before the rebuild, which may destroy this player: if idle was at 1.3, all
    // parts go on from 1.3. Restarting idle also ends a social motion, removes its effects and
    // shows the weapons again.
    const float time = player ? player->State(IdleAnimationKey)->time : 0;
    (this->*row.rebuild)();
    // Plays the new part's idle clip in sync with the other parts.
    if (row.rebuild != &Model::SetWeapon && row.rebuild != &Model::SetFace)
        PlayAnimation(IdleAnimationKey, time, WrapMode::Loop);
}
