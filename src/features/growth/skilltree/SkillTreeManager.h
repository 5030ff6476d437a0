#pragma once
#include "engine/Signal.h"
#include "features/growth/skilltree/SkillLevels.h"
#include "ground/core/Singleton.h"

class SkillTreePageList;
class UserCharacterData;
enum class JobBaseType : int;
struct AuraPacketData;
struct SkillData;
struct SkillTreeNode;

/// The playing character's skill tree, its points, and the three skills on its buttons. Every join builds the tree
/// anew.
class SkillTreeManager : public SingletonGameObject<SkillTreeManager> {
public:
    using Node = std::shared_ptr<SkillTreeNode>;
    static constexpr int Slots = 3;

    std::shared_ptr<SkillTreePageList> m_MySkillTreeList; // none before the first join
    SkillLevels m_nSkillLevelInfoList{};                  // what it is built from
    Signal<> OnActivateSkill, OnSuccessSkillUpgrade;
    Signal<> OnInit; // all nodes are new: after a join, a reset, a new job

    void ParseApplyedSkillPoint(const GSObject& character); // of a join's reply
    void InitSkillLevelInfo(JobBaseType job);               // the levels that the job begins with
    void LoadData();
    void UnLoadData();
    void InitSkillTree();
    void ResetSkillTree(); // with empty slots

    // ---- Skill points learn a skill, enchant points raise its level.

    int SkillPoint() const { return m_nSkillPoint; }
    int SkillEnchantPoint() const { return m_nSkillEnchantPoint; }
    void SetSkillPoint(int points);
    void SetSkillEnchantPoint(int points);
    void LoadSkillPoint(); // what the learned skills leave
    void UseSkillPoint(int points) { SetSkillPoint(m_nSkillPoint - points); }
    void UseSkillEnchantPoint(int points) { SetSkillEnchantPoint(m_nSkillEnchantPoint - points); }
    int m_nSkillEnchantMaxPoint = 0; // all that were ever granted
    Signal<> OnChangeSkillPoint, OnChangeSkillEnchantPoint;

    // ---- The slots. A position (nPos) counts from 1, the arrays from 0.

    std::array<int16_t, Slots> m_nEquipedSkillId{}; // 0: empty
    std::array<Node, Slots> m_EquipedSkillNode;
    Signal<> OnChangeEquiped;
    const SkillData* EquipedSkillData(int slot) const; // from 0; without plus levels; null for an empty one
    bool IsEquiped(int nSkill_Id) const;
    bool IsSkillEquiped() const;

    void EquipSkill(int nPos, int16_t nId); // its node is found when the tree is built
    void EquipSkill(int nPos, Node node);
    void UnEquipSkill(int nPos);
    void InitEquipSkill();   // empties all
    void InitEquipedSkill(); // the ids follow the nodes; nobody is told

    // ---- Each asks the server if the rules allow it, and follows its answer.

    void Request_ActivateSkill(const Node& node);
    void Request_LevelUpSkill(const Node& node);
    void Request_EquipSkill(int nPos, const Node& node);
    void Request_UnEquipSkill(int nPos);
    void Request_UnEquipSkillBySkillId(int nSkillId);
    void Request_InitSkillTree(); // for diamonds
    void ActivateSkill(const Node& node);
    void LevelUpSkill(const Node& node);

    // ---- What a join brings, kept until the character's object is there

    std::vector<int> CooltimeList;
    void SaveAuraPacketData(std::shared_ptr<AuraPacketData> aura) { m_AuraPacketData = std::move(aura); }
    std::shared_ptr<AuraPacketData> LoadAuraPacketData() const { return m_AuraPacketData; }

    void OnWake() override;

private:
    void OnLevelUp();

    int m_nSkillPoint = 0, m_nSkillEnchantPoint = 0;
    std::shared_ptr<AuraPacketData> m_AuraPacketData;
    Ref<UserCharacterData> watched; // for its level-ups
};

inline SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
