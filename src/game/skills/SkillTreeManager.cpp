#include "game/skills/SkillTreeManager.h"

#include "game/hub/FieldEvents.h"
#include "game/skills/SkillTreeDataManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/net/wire/RecordReader.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/goods/Purse.h"

using Node = SkillTreeManager::Node;

COMPONENT(SkillTreeManager);
PURSE(SKILL_ENCHANTPOINT, SkillTreeManager::Instance, SkillEnchantPoint);

void SkillTreeManager::OnWake() { InField().OnCurrCharDataLoaded.Add(this, &SkillTreeManager::LoadData); }

// Building the tree.

void SkillTreeManager::ParseApplyedSkillPoint(const GSObject& character) {
    m_nSkillLevelInfoList = SkillLevels::Read(character, {"47", "48", "49"});
    const RecordReader read("skill points", character);
    SetSkillEnchantPoint(read.Get<int>("sp"));
    read("sm", m_nSkillEnchantMaxPoint);
}

void SkillTreeManager::InitSkillLevelInfo(JobBaseType job) {
    for (int i = 0; uint8_t & level : m_nSkillLevelInfoList)
        level = static_cast<uint8_t>(SkillTreeDataManager::Instance()->GetStartLevelInfo(job, i++));
}

void SkillTreeManager::LoadData() {
    UnLoadData();
    watched = FindOwnData().get();
    if (!watched) return;
    InitSkillTree();
    watched->OnLevelUp.Add(this, &SkillTreeManager::OnLevelUp);
    OnInit();
}

void SkillTreeManager::UnLoadData() {
    m_MySkillTreeList = nullptr;
    if (const auto character = std::exchange(watched, nullptr)) character->OnLevelUp.RemoveOwner(this);
}

void SkillTreeManager::InitSkillTree() {
    m_MySkillTreeList = SkillTreeDataManager::Instance()->GetSkillTreePageList(OwnData().Job())->Clone();
    m_MySkillTreeList->Init(m_nSkillLevelInfoList);
    LoadSkillPoint();
    for (int i = 0; i < Slots; i++)
        if ((m_EquipedSkillNode[i] = m_MySkillTreeList->FindNode(m_nEquipedSkillId[i])))
            EquipSkill(i + 1, m_EquipedSkillNode[i]);
}

void SkillTreeManager::ResetSkillTree() {
    InitEquipSkill();
    InitSkillTree();
    UpdateSkillTreeStat();
    OnChangeEquiped();
    OnInit();
}

// Learning.

void SkillTreeManager::ActivateSkill(const Node& node) {
    node->ApplyLevel(1);
    node->IsNew = true;
    UseSkillPoint(node->m_FirstData()->m_nNeedSkillPoint);
    UpdateSkillTreeStat();
    OnActivateSkill();
}

void SkillTreeManager::LevelUpSkill(const Node& node) {
    if (!node->m_NextData()) return;
    UseSkillEnchantPoint(node->m_NextData()->m_nNeedSkillEnchantPoint);
    node->IncreaseLevel();
    if (node->IsEquipped()) EquipSkill(node->m_nEquipPos, node); // each level has its own skill id
    UpdateSkillTreeStat();
    OnSuccessSkillUpgrade();
}

// Points.

void SkillTreeManager::SetSkillPoint(int points) {
    if (std::exchange(m_nSkillPoint, points) != points) OnChangeSkillPoint();
}

void SkillTreeManager::SetSkillEnchantPoint(int points) {
    if (std::exchange(m_nSkillEnchantPoint, points) != points) OnChangeSkillEnchantPoint();
}

void SkillTreeManager::LoadSkillPoint() {
    SetSkillPoint(CharDataManager::Instance()->GetTotalSkillPoint(OwnData().Job(), OwnData().Level()));
    UseSkillPoint(m_MySkillTreeList->GetTotalSkillPoint());
}

void SkillTreeManager::OnLevelUp() {
    LoadSkillPoint();
    const auto upTo = [](int level) {
        return CharDataManager::Instance()->GetTotalSkillEnchantPoint(OwnData().Job(), level);
    };
    const int granted = std::max(upTo(OwnData().Level()) - upTo(OwnData().LevelBefore()), 0);
    SetSkillEnchantPoint(m_nSkillEnchantPoint + granted);
    m_nSkillEnchantMaxPoint += granted;
}

// Slots.

const SkillData* SkillTreeManager::EquippedSkillData(int slot) const {
    return IsSlot(slot + 1) && m_EquipedSkillNode[slot] ? m_EquipedSkillNode[slot]->CurrentSkill() : nullptr;
}

bool SkillTreeManager::IsEquiped(int nSkill_Id) const {
    return nSkill_Id != 0 && std::ranges::count(m_nEquipedSkillId, nSkill_Id) > 0;
}

bool SkillTreeManager::IsSkillEquiped() const { return std::ranges::count(m_nEquipedSkillId, 0) < Slots; }

void SkillTreeManager::EquipSkill(int nPos, int16_t nId) {
    m_nEquipedSkillId.at(nPos - 1) = nId;
    OnChangeEquiped();
}

void SkillTreeManager::EquipSkill(int nPos, Node node) {
    if (!node->m_CurrData()) return;
    if (m_EquipedSkillNode.at(nPos - 1)) UnEquipSkill(nPos);
    m_EquipedSkillNode[nPos - 1] = node;
    node->Equip(nPos);
    EquipSkill(nPos, static_cast<int16_t>(node->m_CurrData()->m_nSkillId()));
}

void SkillTreeManager::UnEquipSkill(int nPos) {
    if (const Node node = std::exchange(m_EquipedSkillNode.at(nPos - 1), nullptr)) node->UnEquip();
    EquipSkill(nPos, int16_t{0});
}

void SkillTreeManager::InitEquipSkill() {
    for (Node& slot : m_EquipedSkillNode)
        if (const Node node = std::exchange(slot, nullptr)) node->UnEquip();
    m_nEquipedSkillId = {};
    OnChangeEquiped();
}

void SkillTreeManager::InitEquipedSkill() {
    for (int i = 0; i < Slots; i++)
        if (const Node& node = m_EquipedSkillNode[i]; node && node->m_CurrData())
            m_nEquipedSkillId[i] = static_cast<int16_t>(node->m_CurrData()->m_nSkillId());
}
