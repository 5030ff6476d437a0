/*
 * Holds a character's learned skills, points and three skill slots, and applies the player's
 * changes once the server has agreed. Loaded character data triggers LoadData, which builds the
 * tree from the stored levels and finds the nodes for the stored slot ids, so both must be set
 * beforehand. A request checks the rules locally, sends through Ask or AskAbout, and on success
 * runs the method that changes nodes, points and slots. The slots' ids and nodes are parallel
 * arrays that have to change together. Listeners hear of the results through signals.
 */
#include "features/growth/skilltree/SkillTreeManager.h"

#include "features/growth/skilltree/SkillTreePageList.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/auto/PlayerAutoSettings.h"
#include "game/combat/attacks/PlayerBaseAttack.h"
#include "game/field/MultiGameManager.h"
#include "game/hud/notices/TellInField.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/tables/jobs/SkillTreeDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using Node = SkillTreeManager::Node;

COMPONENT(SkillTreeManager);

// Accepts positions 1 to 3. Request_UnEquipSkillBySkillId relies on 4 being refused.
static bool IsSlot(int nPos) { return nPos >= 1 && nPos <= SkillTreeManager::Slots; }

void SkillTreeManager::OnWake() {
    MultiGameManager::Instance()->OnCurrCharDataLoaded.Add(this, &SkillTreeManager::LoadData);
}

// Building the tree.

void SkillTreeManager::ParseApplyedSkillPoint(const GSObject& character) {
    // The levels are merely stored here; nodes get them when InitSkillTree next runs.
    m_nSkillLevelInfoList = SkillLevels::Read(character, {"47", "48", "49"});
    const RecordReader read("skill points", character);
    SetSkillEnchantPoint(read.Get<int>("sp"));
    read("sm", m_nSkillEnchantMaxPoint);
}

void SkillTreeManager::InitSkillLevelInfo(JobBaseType job) {
    for (int i = 0; uint8_t& level : m_nSkillLevelInfoList)
        level = static_cast<uint8_t>(OrvaneDataManager::skilltreeDataManager->GetStartLevelInfo(job, i++));
}

void SkillTreeManager::LoadData() {
    // Must come first: it ends the subscription to the previous character while `watched` still
    // points to it. Without a current character the tree then stays null and OnInit is not raised.
    UnLoadData();
    watched = CharacterManager::Instance()->CurrentUserCharacterData().get();
    if (!watched) return;
    InitSkillTree();
    watched->OnLevelUp.Add(this, &SkillTreeManager::OnLevelUp);
    OnInit();
}

void SkillTreeManager::UnLoadData() {
    m_MySkillTreeList = nullptr;
    // `watched` is cleared in the same step, so a second call finds null and removes nothing. The
    // slot ids are kept, because InitSkillTree needs them to fill the slots again.
    if (const auto character = std::exchange(watched, nullptr)) character->OnLevelUp.RemoveOwner(this);
}

void SkillTreeManager::InitSkillTree() {
    // Levels are set on a clone, as the page list itself belongs to the data manager and is
    // fetched again for each build.
    m_MySkillTreeList = OrvaneDataManager::skilltreeDataManager->GetSkillTreePageList(OwnData().Job())->Clone();
    m_MySkillTreeList->Init(m_nSkillLevelInfoList);
    LoadSkillPoint();
    // An id that has no node in this tree leaves its slot's node null.
    for (int i = 0; i < Slots; i++)
        if ((m_EquipedSkillNode[i] = m_MySkillTreeList->FindNode(m_nEquipedSkillId[i])))
            EquipSkill(i + 1, m_EquipedSkillNode[i]);
}

void SkillTreeManager::ResetSkillTree() {
    // The slots are emptied before the build, or InitSkillTree would put the skills of the old ids
    // back. The signals come last, when tree, points and stats agree.
    InitEquipSkill();
    InitSkillTree();
    CharacterManager::Instance()->UpdateSkillTreeStat();
    OnChangeEquiped();
    OnInit();
}

// Points.

void SkillTreeManager::SetSkillPoint(int points) {
    // Stores the new value and compares the old one with it, so setting 5 over 5 raises no signal.
    if (std::exchange(m_nSkillPoint, points) != points) OnChangeSkillPoint();
}

void SkillTreeManager::SetSkillEnchantPoint(int points) {
    if (std::exchange(m_nSkillEnchantPoint, points) != points) OnChangeSkillEnchantPoint();
}

void SkillTreeManager::LoadSkillPoint() {
    // Starts from everything granted up to this level and takes off what the learned skills cost:
    // 20 granted and 8 spent leave 12. The tree must exist already.
    SetSkillPoint(OrvaneDataManager::charDataManager->GetTotalSkillPoint(OwnData().Job(), OwnData().Level()));
    UseSkillPoint(m_MySkillTreeList->GetTotalSkillPoint());
}

void SkillTreeManager::OnLevelUp() {
    LoadSkillPoint();
    // Enchant points are added to the current number instead of being worked out anew: 7 left and
    // 2 granted make 9. A negative table value counts as no grant.
    const int granted =
        std::max(OrvaneDataManager::charDataManager->GetSkillEnchantPoint(OwnData().Job(), OwnData().Level()), 0);
    SetSkillEnchantPoint(m_nSkillEnchantPoint + granted);
    m_nSkillEnchantMaxPoint += granted;
}

// Slots.

const SkillData* SkillTreeManager::EquipedSkillData(int slot) const {
    // `slot` counts from 0 but IsSlot from 1, hence the + 1. So -1 and 3 give null instead of
    // reaching outside the array.
    return IsSlot(slot + 1) && m_EquipedSkillNode[slot] ? m_EquipedSkillNode[slot]->CurrentSkill() : nullptr;
}

bool SkillTreeManager::IsEquiped(int nSkill_Id) const {
    // Id 0 marks an empty slot, so without the first test it would count as equipped whenever a
    // slot is free.
    return nSkill_Id != 0 && std::ranges::count(m_nEquipedSkillId, nSkill_Id) > 0;
}

bool SkillTreeManager::IsSkillEquiped() const { return std::ranges::count(m_nEquipedSkillId, 0) < Slots; }

void SkillTreeManager::EquipSkill(int nPos, int16_t nId) {
    m_nEquipedSkillId.at(nPos - 1) = nId;
    OnChangeEquiped();
}

// `node` is taken by value on purpose of safety in use: InitSkillTree and LevelUpSkill pass a node
// that already sits in this slot, and UnEquipSkill empties the slot before the node is stored
// again. A skill not yet learned has no current row and is ignored.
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

// Clears all slots before raising one signal, so listeners do not see a half-emptied set.
void SkillTreeManager::InitEquipSkill() {
    for (Node& slot : m_EquipedSkillNode)
        if (const Node node = std::exchange(slot, nullptr)) node->UnEquip();
    m_nEquipedSkillId = {};
    OnChangeEquiped();
}

void SkillTreeManager::InitEquipedSkill() {
    // A slot without a learned node keeps the id it had.
    for (int i = 0; i < Slots; i++)
        if (const Node& node = m_EquipedSkillNode[i]; node && node->m_CurrData())
            m_nEquipedSkillId[i] = static_cast<int16_t>(node->m_CurrData()->m_nSkillId());
}

// Requests.

static bool MayChangeSlot(int nPos) {
    constexpr int CoolingText = 263151;
    const auto own = CharacterManager::Instance()->PlayerCharacter();
    // Without a player character there is no cooldown to respect, so the change is allowed.
    const bool cools = own && own->playerAttack->IsJobSkillCoolTime(nPos - 1);
    if (cools) TellInField(CoolingText);
    return !cools;
}

static void Ask(const Protocol* command, std::vector<GSObject::Entry> keys, std::function<void(const GSObject&)> done) {
    command->Send(std::make_shared<GSObject>(std::move(keys)), [done](bool isSuccess, const auto& reply, const auto*) {
        // A failed request ends here: `done` is not called, and the local state stays as it was.
        if (isSuccess) done(*reply);
    });
}

/// A join may build the tree anew before the answer comes, so the node is found again by its row.
static void AskAbout(const SkillTreeData& row, const Protocol* command, std::vector<GSObject::Entry> moreKeys,
                     std::function<void(const Node&)> done) {
    // The row's id goes in front of the other keys. The answer's handler refers to `row` itself,
    // not to a copy, so the row has to outlive the request.
    moreKeys.insert(moreKeys.begin(), {"1", row.m_nId});
    Ask(command, std::move(moreKeys), [&row, done](const GSObject&) {
        const auto tree = SkillTreeManager::Instance()->m_MySkillTreeList;
        if (const Node node = tree ? tree->NodeOf(row) : nullptr) done(node);
    });
}

void SkillTreeManager::Request_ActivateSkill(const Node& node) {
    if (!node->CanActivate()) return;
    AskAbout(*node->m_FirstData(), Protocol::CHARACTERISTIC_ACTIVE, {}, Bound(this, [this](const Node& now) {
        // Tested again on arrival, because a tree rebuilt meanwhile may already contain the
        // learned skill, and its points would then be taken twice.
        if (!now->IsActivated()) ActivateSkill(now);
    }));
}

void SkillTreeManager::ActivateSkill(const Node& node) {
    node->ApplyLevel(1);
    node->IsNew = true;
    UseSkillPoint(node->m_FirstData()->m_nNeedSkillPoint);
    CharacterManager::Instance()->UpdateSkillTreeStat();
    OnActivateSkill();
}

void SkillTreeManager::Request_LevelUpSkill(const Node& node) {
    if (!node->CanLevelUp(true)) return;
    const SkillTreeData* next = node->m_NextData();
    AskAbout(*next, Protocol::CHARACTERISTIC_UPDATE, {}, Bound(this, [this, next](const Node& now) {
        // With `next` at level 4, a node still at 3 is raised, while one that a rebuilt tree
        // already has at 4 is left alone.
        if (now->m_nLevel() < next->m_nCurrLevel) LevelUpSkill(now);
    }));
}

void SkillTreeManager::LevelUpSkill(const Node& node) {
    if (!node->m_NextData()) return;
    // The price is read before IncreaseLevel, since it belongs to the step being taken and not to
    // the one after it.
    UseSkillEnchantPoint(node->m_NextData()->m_nNeedSkillEnchantPoint);
    node->IncreaseLevel();
    if (node->IsEquipped()) EquipSkill(node->m_nEquipPos, node); // the slot's id follows the level
    CharacterManager::Instance()->UpdateSkillTreeStat();
    OnSuccessSkillUpgrade();
}

// Positions 1, 2 and 3 become indexes 3, 4 and 5.
static constexpr int AutoSettingOf(int nPos) { return nPos + 2; } // after the pets' three

void SkillTreeManager::Request_EquipSkill(int nPos, const Node& node) {
    constexpr int SameSeriesText = 269363;
    const SkillTreeData* row = node->m_CurrData();
    if (!IsSlot(nPos) || !row || !row->IsEquipable() || !row->m_SkillData() || node->IsEquipped()) return;
    // Two skills of one series may not be equipped together. The popup then replaces the request,
    // so nothing is sent.
    for (int slot = 0; slot < Slots; slot++)
        if (const SkillData* other = EquipedSkillData(slot);
            other && other->skill_series == row->m_SkillData()->skill_series)
            return static_cast<void>(OrvaneUIManager::YesPopup(cText::GetText(SameSeriesText)));
    if (!MayChangeSlot(nPos)) return;
    AskAbout(*row, Protocol::REQUEST_REGISTER_SKILL, {{"2", static_cast<uint8_t>(nPos)}},
             Bound(this, [this, nPos](const Node& now) {
                 EquipSkill(nPos, now);
                 const auto settings = PlayerAutoSettings::Instance()->m_CurrAutoSetting;
                 const auto own = CharacterManager::Instance()->PlayerCharacter();
                 // If the settings or the character are absent, the skill is still equipped and
                 // just the priority is left as it is.
                 if (settings && own)
                     settings->m_AutoSettingList[AutoSettingOf(nPos)].SetPriority(own->playerAttack->GetAutoPriority());
             }));
}

void SkillTreeManager::Request_UnEquipSkill(int nPos) {
    if (!IsSlot(nPos) || m_nEquipedSkillId[nPos - 1] == 0 || !MayChangeSlot(nPos)) return;
    Ask(Protocol::REQUEST_UNREGISTER_SKILL, {{"1", static_cast<uint8_t>(nPos)}},
        Bound(this, [this, nPos](const GSObject&) {
            UnEquipSkill(nPos);
            if (const auto settings = PlayerAutoSettings::Instance()->m_CurrAutoSetting)
                settings->Rearrange(AutoSettingOf(nPos));
        }));
}

void SkillTreeManager::Request_UnEquipSkillBySkillId(int nSkillId) {
    // With ids 11, 22, 33, looking for 22 gives index 1 and so position 2. An id that is not there
    // gives 3 + 1 = 4, which Request_UnEquipSkill refuses.
    Request_UnEquipSkill(static_cast<int>(std::ranges::find(m_nEquipedSkillId, nSkillId) - m_nEquipedSkillId.begin()) +
                         1);
}

void SkillTreeManager::Request_InitSkillTree() {
    constexpr int TooFewDiamondsText = 263152;
    if (AccountDataManager::Instance()->Dia() < BasisType::CHARACTERISTIC_INIT_DIA->GetInt())
        return TellInField(TooFewDiamondsText);
    Ask(Protocol::CHARACTERISTIC_INIT, {}, Bound(this, [this](const GSObject& reply) {
        const RecordReader read("skill reset", reply);
        const int paid = read.Get<int>("ud"), points = read.Get<int>("2");
        // Levels and points must be in place before ResetSkillTree, which builds the new tree from
        // them. The diamonds taken are those the reply names, not the price tested above.
        m_nSkillLevelInfoList = SkillLevels::Read(reply, {"3", "4", "5"});
        if (paid > 0) AccountDataManager::Instance()->UseDia(paid);
        SetSkillEnchantPoint(points);
        ResetSkillTree();
    }));
}
