#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class Turntable;
class ValueSelector;
struct PetGameData;
struct SkillData;

/// Everything about a kind of pet: a model that can be turned, and its abilities at the grade, level and skill level
/// that the player selects. The data comes from the tables, never from an owned pet.
class PetBookPetInfo : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Init(const PetGameData& pet);
    using OrvaneUIPopup::Init;
    bool PressGradeBtn(int grade);
    void SetPetBookData(const PetGameData& pet);
    void ShowAttack(int level);
    void ShowSkill(int level);
    void OnClickSkillBtn();
    void PressPlaceBtn();
    const SkillData* Skill() const;

    const PetGameData* petBookData = nullptr;
    int skillLevel = 0;
    Ref<SceneObject> modelHolder, petModel;
    Ref<Kit2dUIItem> skillBtn;
    Ref<Turntable> modelSlider;
    Ref<Kit2dSprite> typeIcon, skillBG, skill_icon;
    Ref<CustomTextMesh> petName, attackText, skillName, skillText, weaponText, monsterText;
    Ref<ValueSelector> gradeInfo, levelInfo, skillLvInfo;
};
