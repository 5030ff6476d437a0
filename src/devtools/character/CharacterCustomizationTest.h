/*
 * Holds the templates and names that describe a model, and the state of the model built from them.
 * Edits to the templates, names or weapon take effect at the next rebuild, which reset requests.
 * The private columns of buttons change only the clip and the direction of the current player.
 */
#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "engine/SceneObject.h"
#include "ground/core/ValueSets.h"
#include "ground/data/db/SQLDataBase.h"
#include "ground/data/tables/monsters/GlobalMobData.h"

class Animation;

/// Dresses a model, and lists its clips and the directions it can face.
class CharacterCustomizationTest : public Component {
public:
    using Object = Ref<SceneObject>;
    struct ANIMATION_BASIC_SETTINGS { // clips below `animationFolder`; those of a combo are numbered from 1
        // Compared with the number of weaponType to find the row.
        int Weapon_ID;
        std::string Idle, Run, JumpUp, JumpDown, JumpAttack, AttackCombo;
        COLUMNS(Weapon_ID, Idle, Run, JumpUp, JumpDown, JumpAttack, AttackCombo)
    };
    struct CustomizationData {
        Object hair, helmet, weapon, shield, cape;
    };

    // Templates, of which only characterBase is required; the parts may be null.
    Object characterBase, hair, helmet, weapon, shield;
    bool appendToLeft = true; // the hand that holds the weapon
    bool reset = false;       // rebuilds the model
    WeaponType weaponType{};
    JobBaseType classType{};
    // Names of the nodes that the parts are attached to; hairObjectName also serves for the
    // helmet. The two folders end in a slash because clip names are appended directly.
    std::string hairObjectName = "Bip001 HeadNub", leftHandName = "L_Wep_Dummy", rightHandName = "R_Wep_Dummy",
                shieldObjectName = "Shd_Dummy", animationFolder = "Orvane_Animations/",
                commonAnimationFolder = "Orvane_Animations/Common/";

    // The current copy of characterBase, replaced by each rebuild.
    Object player;
    // Indices into animationStrings and the eight directions; both return to 0 on a rebuild.
    int selected = 0, selectedRotation = 0;
    std::vector<ANIMATION_BASIC_SETTINGS> basicAnimationList;
    std::vector<GlobalMobData> globalMobList;
    // Names without their folder, in the order of the buttons, so a button's index is also an
    // index here.
    std::vector<std::string> animationStrings; // the model's clips

    // Doesn't destroy the previous player, so do that before calling it again.
    void SetCharacter(Object root, Object hair, Object helmet, Object weapon, Object shield, WeaponType wp,
                      JobBaseType job);
    static Object CreateItem(Object item, Object characterRoot, const std::string& appendObjString);
    static Object FindChildByName(const std::string& name, Object current);
    // Replaces the Animation component, so don't keep a reference to the old one.
    void LoadAnimations(Object playerObj, WeaponType wp);
    static void ClearAnimations(Object obj);
    void AddCommonAnimations(Object obj);
    void AddAnimations(Object obj, const ANIMATION_BASIC_SETTINGS& abs);
    // false if there is no such clip
    bool AddAnimation(Object obj, const std::string& path, const std::string& clipName);
    void AddAnimationSet(Object obj, const std::string& resourcePath, const std::string& clipName);
    static Vector3 GetForward(int dir);
    static std::vector<std::string> GetAnimationStrings(Animation& anim);
    static void PlayByIndex(Animation& anim, int index);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void LoadTempDB();
    void Build();
    SQLDataBase db, globalMob;
    ScreenChoice clips{this}, directions{this};
};
