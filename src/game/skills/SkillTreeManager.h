#pragma once
#include "engine/Signal.h"
#include "game/skills/HeroSkills.h"
#include "game/skills/SkillTreeRequests.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

class UserCharacterData;
enum class JobBaseType : int;
struct SkillData;

void UpdateSkillTreeStat(); // game/character: his stats follow

/// The playing character's skill tree, its points, and the three skills on its buttons. Every join builds the tree
/// anew.
class SkillTreeManager : public SingletonGameObject<SkillTreeManager>,
                         public SkillTreeRequests,
                         public OfHero<HeroSkills> {
public:
    Signal<> OnActivateSkill, OnSuccessSkillUpgrade;
    Signal<> OnInit; // all nodes are new: after a join, a reset, a new job

    void ParseApplyedSkillPoint(const GSObject& character); // of a join's reply
    void InitSkillLevelInfo(JobBaseType job);               // the levels that the job begins with
    void LoadData();
    void UnLoadData();
    void InitSkillTree();
    void ResetSkillTree(); // with empty slots

    void ActivateSkill(const Node& node); // the server has agreed
    void LevelUpSkill(const Node& node);  // so too

    // Skill points learn a skill, enchant points raise its level.

    int SkillPoint() const { return m_nSkillPoint; }
    int SkillEnchantPoint() const { return m_nSkillEnchantPoint; }
    void SetSkillPoint(int points);
    void SetSkillEnchantPoint(int points);
    void LoadSkillPoint(); // what the learned skills leave
    void UseSkillPoint(int points) { SetSkillPoint(m_nSkillPoint - points); }
    void UseSkillEnchantPoint(int points) { SetSkillEnchantPoint(m_nSkillEnchantPoint - points); }
    Signal<> OnChangeSkillPoint, OnChangeSkillEnchantPoint;

    // The slots.

    static bool IsSlot(int nPos) { return nPos >= 1 && nPos <= Slots; }
    Signal<> OnChangeEquiped;
    const SkillData* EquippedSkillData(int slot) const; // from 0; without plus levels; null for an empty one
    bool IsEquiped(int nSkill_Id) const;
    bool IsSkillEquiped() const;

    void EquipSkill(int nPos, int16_t nId); // its node is found when the tree is built
    void EquipSkill(int nPos, Node node);
    void UnEquipSkill(int nPos);
    void InitEquipSkill();   // empties all
    void InitEquipedSkill(); // the ids follow the nodes; nobody is told

    void OnWake() override;

private:
    void OnLevelUp();

    Ref<UserCharacterData> watched; // for its level-ups
};

inline SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
