#include "game/skills/SkillTreeRequests.h"

#include "engine/PerRun.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"

static bool MayChangeSlot(int nPos) {
    constexpr int coolingText = 263151;
    const bool cools = IsJobSkillCooling(nPos - 1);
    if (cools) TellInField(coolingText);
    return !cools;
}

static void Ask(const Protocol* command, std::vector<GSObject::Entry> keys, std::function<void(const Record&)> done) {
    static PerRun<RequestGuard> guard; // one request at a time, as a reset would undo the others
    guard->Ask(command, std::make_shared<GSObject>(std::move(keys)), std::move(done));
}

/// A join may rebuild the tree before the reply arrives, so the node is looked up again by its row.
static void AskAbout(const SkillTreeData& row, const Protocol* command, std::vector<GSObject::Entry> moreKeys,
                     std::function<void(const SkillTreeRequests::Node&)> done) {
    moreKeys.insert(moreKeys.begin(), {"1", row.m_nId});
    Ask(command, std::move(moreKeys), [&row, done](const Record&) {
        const auto tree = Skills().m_MySkillTreeList;
        if (const auto node = tree ? tree->NodeOf(row) : nullptr) done(node);
    });
}

void SkillTreeRequests::Request_ActivateSkill(const Node& node) {
    if (!node->CanActivate()) return;
    AskAbout(*node->m_FirstData(), Protocol::CHARACTERISTIC_ACTIVE, {}, [](const Node& now) {
        if (!now->IsActivated()) Skills().ActivateSkill(now);
    });
}

void SkillTreeRequests::Request_LevelUpSkill(const Node& node) {
    if (!node->CanLevelUp(true)) return;
    const SkillTreeData* next = node->m_NextData();
    AskAbout(*next, Protocol::CHARACTERISTIC_UPDATE, {}, [next](const Node& now) {
        if (now->m_nLevel() < next->m_nCurrLevel) Skills().LevelUpSkill(now);
    });
}

void SkillTreeRequests::Request_EquipSkill(int nPos, const Node& node) {
    constexpr int sameSeriesText = 269363;
    const SkillTreeData* row = node->m_CurrData();
    if (!SkillTreeManager::IsSlot(nPos) || !row || !row->IsEquipable() || !row->m_SkillData() || node->IsEquipped())
        return;
    for (int slot = 0; slot < SkillTreeManager::Slots; slot++)
        if (const SkillData* other = Skills().EquippedSkillData(slot);
            other && other->skill_series == row->m_SkillData()->skill_series)
            return OrvaneUIManager::YesPopup(sameSeriesText);
    if (!MayChangeSlot(nPos)) return;
    AskAbout(*row, Protocol::REQUEST_REGISTER_SKILL, {{"2", static_cast<uint8_t>(nPos)}}, [nPos](const Node& now) {
        Skills().EquipSkill(nPos, now);
        OnChooseSkill(nPos - 1, true);
    });
}

void SkillTreeRequests::Request_UnEquipSkill(int nPos) {
    if (!SkillTreeManager::IsSlot(nPos) || Skills().m_nEquipedSkillId[nPos - 1] == 0 || !MayChangeSlot(nPos)) return;
    Ask(Protocol::REQUEST_UNREGISTER_SKILL, {{"1", static_cast<uint8_t>(nPos)}}, [nPos](const Record&) {
        Skills().UnEquipSkill(nPos);
        OnChooseSkill(nPos - 1, false);
    });
}

void SkillTreeRequests::Request_UnEquipSkillBySkillId(int nSkillId) {
    const auto& equipped = Skills().m_nEquipedSkillId;
    Request_UnEquipSkill(static_cast<int>(std::ranges::find(equipped, nSkillId) - equipped.begin()) + 1);
}

bool SkillTreeRequests::HasSkillsToForget() {
    constexpr int nothingToForgetText = 994102;
    const auto tree = Skills().m_MySkillTreeList;
    for (const Node& node : tree ? tree->Nodes() : std::vector<Node>())
        if (node->m_nLevel() > node->m_FirstData()->m_nStartLevel) return true;
    OrvaneUIManager::YesPopup(nothingToForgetText);
    return false;
}

void SkillTreeRequests::Request_InitSkillTree() {
    constexpr int tooFewDiamondsText = 263152;
    if (AccountDataManager::Instance()->Dia() < BasisType::CHARACTERISTIC_INIT_DIA->GetInt())
        return TellInField(tooFewDiamondsText);
    Ask(Protocol::CHARACTERISTIC_INIT, {}, [](const Record& reply) {
        const RecordReader read("skill reset", *reply);
        const int paid = read.Get<int>("ud"), points = read.Get<int>("2");
        Skills().m_nSkillLevelInfoList = SkillLevels::Read(*reply, {"3", "4", "5"});
        DeductPrice(PayType::DIA, paid);
        Skills().SetSkillEnchantPoint(points);
        Skills().ResetSkillTree();
    });
}
