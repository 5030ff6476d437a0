/*
 * Dresses a copy of a base model and lets the user pick its clip and direction from two columns of
 * buttons. OnStart reads the animation table and then calls Build, which makes the model, collects
 * its clips and shows the columns. The names in animationStrings link the two halves:
 * LoadAnimations fills the list, and the left column uses its indices to play clips. Setting reset
 * goes through Build again with the current fields.
 */
#include "devtools/character/CharacterCustomizationTest.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/CommonAnimation.h"

#include <numbers>

COMPONENT(CharacterCustomizationTest);

void CharacterCustomizationTest::NameFields(Fields& f) {
    f("characterBase", characterBase);
    f.Optional("hair", hair);
    f.Optional("helmet", helmet);
    f.Optional("weapon", weapon);
    f.Optional("shield", shield);
    f("appendToLeft", appendToLeft);
    f("weaponType", weaponType);
    f("reset", reset);
    f("classType", classType);
    f("hairObjectName", hairObjectName);
    f("leftHandName", leftHandName);
    f("rightHandName", rightHandName);
    f("shieldObjectName", shieldObjectName);
    f("animationFolder", animationFolder);
    f("commonAnimationFolder", commonAnimationFolder);
}

void CharacterCustomizationTest::OnWake() {
    globalMob.Open(SQLDataBaseType::ResourceToMEMORY, "Sample/GLOBAL_MOB");
    globalMobList = globalMob.ReadDataList<GlobalMobData>("GlobalMobData");
}

void CharacterCustomizationTest::OnStart() {
    // Has to come before Build, since LoadAnimations looks up the weapon's row in
    // basicAnimationList.
    LoadTempDB();
    Build();
}

void CharacterCustomizationTest::LoadTempDB() {
    db.Open(SQLDataBaseType::ResourceToMEMORY, "Sample/SKILL_USE_DB");
    basicAnimationList = db.ReadDataList<ANIMATION_BASIC_SETTINGS>("ANIMATION_BASIC_SETTINGS");
}

void CharacterCustomizationTest::OnFrame() {
    // Clears the flag while reading it, so that setting it once rebuilds the model once.
    if (!std::exchange(reset, false)) return;
    // SetCharacter overwrites player, so the old model has to go while it can still be reached.
    DestroyNow(player);
    Build();
}

void CharacterCustomizationTest::Build() {
    // Fills animationStrings, so it has to run before the column of clips is shown.
    SetCharacter(characterBase, hair, helmet, weapon, shield, weaponType, JobBaseType::ALL);
    // A new model starts out facing front, so the selection goes back to the first entries too.
    selected = selectedRotation = 0;
    clips.Show({0, 0, 0.2f, 1}, animationStrings, selected, [this](int index) {
        selected = index;
        // Looked up at each press, because a rebuild replaces both the player and its Animation.
        const auto animation = player->Get<Animation>();
        animation->Stop();
        animation->Play(animationStrings[static_cast<size_t>(index)]);
    });
    directions.Show({0.8f, 0, 0.2f, 1},
                    {"Front", "Right-Front", "Right", "Right-Back", "Back", "Left-Back", "Left", "Left-Front"},
                    selectedRotation, [this](int index) {
                        selectedRotation = index;
                        const Vector3 forward = GetForward(index);
                        // x comes first because an angle of 0 looks along +z: index 2 has the
                        // forward vector (-1, 0, 0) and gives -90 degrees.
                        const float angle = std::atan2(forward.x, forward.z) * 180 / std::numbers::pi_v<float>;
                        player->SetRotation(Quaternion::Euler(0, angle, 0));
                    });
}

// The model.

void CharacterCustomizationTest::SetCharacter(Object root, Object hair, Object helmet, Object weapon, Object shield,
                                              WeaponType wp, JobBaseType) {
    player = Instantiate(root, Vector3{});
    // Stays inactive until the parts and clips are in place, so that the half-built model isn't
    // shown.
    player->SetActive(false);
    CreateItem(hair, player, hairObjectName);
    // The helmet hangs on the same node as the hair, and neither replaces the other.
    CreateItem(helmet, player, hairObjectName);
    CreateItem(weapon, player, appendToLeft ? leftHandName : rightHandName);
    CreateItem(shield, player, shieldObjectName);
    LoadAnimations(player, wp);
    player->SetActive(true);
}

Ref<SceneObject> CharacterCustomizationTest::CreateItem(Object item, Object characterRoot,
                                                        const std::string& appendObjString) {
    // The optional parts may be null, which leaves their place on the model empty.
    if (!item) return nullptr;
    const auto copy = Instantiate(item, FindChildByName(appendObjString, characterRoot));
    CustomUtils::ResetTransformValues(copy);
    return copy;
}

Ref<SceneObject> CharacterCustomizationTest::FindChildByName(const std::string& name, Object current) {
    return CustomUtils::FindChildByName(current, name);
}

// The directions are 45 degrees apart, in the order of the captions in Build. The diagonals use
// about 0.707 for both parts, so they have length 1 like the others. An index outside 0 to 7 gives
// the front.
Vector3 CharacterCustomizationTest::GetForward(int dir) {
    constexpr float half = std::numbers::sqrt2_v<float> / 2;
    constexpr Vector3 all[] = {{0, 0, 1},  {-half, 0, half}, {-1, 0, 0}, {-half, 0, -half},
                               {0, 0, -1}, {half, 0, -half}, {1, 0, 0},  {half, 0, half}};
    return all[dir >= 0 && dir < 8 ? dir : 0];
}

// Its clips.

void CharacterCustomizationTest::LoadAnimations(Object playerObj, WeaponType wp) {
    // AddAnimation only appends, so names from the previous model would stay in the list.
    animationStrings.clear();
    ClearAnimations(playerObj);
    AddCommonAnimations(playerObj);
    // The common clips come first in the list, then those of the weapon. Without a row for this
    // weapon, only the common ones are there.
    const auto row = std::ranges::find(basicAnimationList, static_cast<int>(wp), &ANIMATION_BASIC_SETTINGS::Weapon_ID);
    if (row != basicAnimationList.end()) AddAnimations(playerObj, *row);
    // Runs after all clips were added, so that each of them repeats until another is picked.
    for (const auto& each : playerObj->Get<Animation>()->States()) {
        each->layer = 0;
        each->wrapMode = WrapMode::Loop;
    }
}

void CharacterCustomizationTest::ClearAnimations(Object obj) {
    // The old component goes first, so that later calls of Get find the new one, which starts
    // without the template's clips.
    DestroyNow(obj->Get<Animation>());
    obj->Add<Animation>();
}

void CharacterCustomizationTest::AddCommonAnimations(Object obj) {
    using namespace Constants::CommonAnimation;
    // As a std::string, start can be joined with "M"; two plain character pointers can't be added.
    for (const std::string start : {idleString, jumpDownString, jumpUpString})
        AddAnimation(obj, commonAnimationFolder, start + "M");
    for (const char* name : {ladderIdleString, ladderUpString, ladderDownString, ropeIdleString, ropeUpString,
                             ropeDownString, horizontalRopeMoveString, horizontalRopeIdleString, damageString,
                             knockDownString, PetEnchantFailString, PetEnchantString, PetEnchantSuccessString,
                             WeaponEnchantFailString, WeaponEnchantString, WeaponEnchantSuccessString})
        AddAnimation(obj, commonAnimationFolder, name);
}

void CharacterCustomizationTest::AddAnimations(Object obj, const ANIMATION_BASIC_SETTINGS& abs) {
    AddAnimation(obj, animationFolder, abs.Run);
    AddAnimation(obj, animationFolder, abs.JumpAttack);
    AddAnimationSet(obj, animationFolder, abs.AttackCombo);
}

bool CharacterCustomizationTest::AddAnimation(Object obj, const std::string& path, const std::string& clipName) {
    // The part after the last slash names the clip: "Orvane_Animations/Common/Idle" becomes
    // "Idle". Without a slash, rfind gives npos, and adding 1 wraps around to 0, which keeps the
    // whole string.
    const std::string file = path + clipName, name = file.substr(file.rfind('/') + 1);
    // Checked before loading, so that a missing clip adds no name to the list and AddAnimationSet
    // knows where to stop.
    if (!Resources::Has(file, AnimationClip::Kind)) return false;
    obj->Get<Animation>()->AddClip(Resources::Load<AnimationClip>(file), name);
    animationStrings.push_back(name);
    return true;
}

void CharacterCustomizationTest::AddAnimationSet(Object obj, const std::string& resourcePath,
                                                 const std::string& clipName) {
    // Stops at the first gap: with clips numbered 1, 2 and 4, it adds two and ends at 3.
    for (int number = 1; AddAnimation(obj, resourcePath, clipName + std::to_string(number));) number++;
}

std::vector<std::string> CharacterCustomizationTest::GetAnimationStrings(Animation& anim) {
    std::vector<std::string> names;
    for (const auto& each : anim.States()) names.push_back(each->name);
    return names;
}

void CharacterCustomizationTest::PlayByIndex(Animation& anim, int index) {
    const auto states = anim.States();
    // An index outside the list leaves the current clip running.
    if (index >= 0 && index < std::ssize(states)) anim.Play(states[static_cast<size_t>(index)]->name);
}
