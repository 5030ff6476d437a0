#pragma once
#include "engine/Signal.h"
#include "game/skills/HeroSkills.h"
#include "game/skills/SkillTreeRequests.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

class UserCharacterData;
enum class JobBaseType : int;
struct SkillData;

void UpdateSkillTreeStat(); // game/character: updates the hero's stats

/// The hero's skill tree, its points, and the three skills on the buttons. The tree is rebuilt on every join.
class SkillTreeManager : public SingletonGameObject<SkillTreeManager>,
                         public SkillTreeRequests,
                         public OfHero<HeroSkills> {
public:
    Signal<> OnActivateSkill, OnSuccessSkillUpgrade;
    Signal<> OnInit; // the tree was rebuilt: after a join, a reset or a job change

    void ParseApplyedSkillPoint(const GSObject& character); // from the reply to a join
    void InitSkillLevelInfo(JobBaseType job);               // sets the levels that a job starts with
    void LoadData();
    void UnLoadData();
    void InitSkillTree();
    void ResetSkillTree(); // forgets all skills, and also empties the slots

    void ActivateSkill(const Node& node); // call after the server has agreed
    void LevelUpSkill(const Node& node);  // call after the server has agreed

    // Skill points learn a skill, enchant points raise its level.

    int SkillPoint() const { return m_nSkillPoint; }
    int SkillEnchantPoint() const { return m_nSkillEnchantPoint; }
    void SetSkillPoint(int points);
    void SetSkillEnchantPoint(int points);
    void LoadSkillPoint(); // calculates how many points are left
    void UseSkillPoint(int points) { SetSkillPoint(m_nSkillPoint - points); }
    void UseSkillEnchantPoint(int points) { SetSkillEnchantPoint(m_nSkillEnchantPoint - points); }
    Signal<> OnChangeSkillPoint, OnChangeSkillEnchantPoint;

    // The slots.

    static bool IsSlot(int nPos) { return nPos >= 1 && nPos <= Slots; }
    Signal<> OnChangeEquiped;
    const SkillData* EquippedSkillData(int slot) const; // slot from 0; ignores bonus levels; null if empty
    bool IsEquiped(int nSkill_Id) const;
    bool IsSkillEquiped() const;

    void EquipSkill(int nPos, int16_t nId); // only stores the id; the node is set when the tree is built
    void EquipSkill(int nPos, Node node);
    void UnEquipSkill(int nPos);
    void InitEquipSkill();   // empties all slots
    void InitEquipedSkill(); // updates the ids from the nodes, without raising events

    void OnWake() override;

private:
    void OnLevelUp();

    Ref<UserCharacterData> watched; // the hero whose level-ups are observed
};

inline SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
