#include "features/growth/skilltree/SkillTreeUI.h"

#include "engine/Fields.h"
#include "game/Window.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/LineManager.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/badges/InducingObject.h"

COMPONENT(SkillTreeUI);

static constexpr int ResetText = 263275;
static constexpr char TreeLineKey[] = "AB";

void SkillTreeUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("m_SideTap", m_SideTap);
    f("m_btnBack", m_btnBack);
    f("m_btnEquipSkill", m_btnEquipSkill);
    f("m_btnReset", m_btnReset);
    f("m_SlotTepmlate", m_SlotTepmlate);
    f("m_trSlotHolder", m_trSlotHolder);
    f("m_trLineHolder", m_trLineHolder);
    f("m_ScrollArea", m_ScrollArea);
    f("skillUpMark", skillUpMark);
}

void SkillTreeUI::OnWake() {
    m_btnBack->Init(this, &SkillTreeUI::OnClickBackButton);
    m_btnReset->Init(this, &SkillTreeUI::OnClickReset);
    m_btnEquipSkill->Init(this, &SkillTreeUI::OnClickEquip);
    m_SideTap->OnChange.Add(this, [this](auto) {
        if (!isTurning) Reapint_Page(SelectedPage());
    });
    Follow(this, [this] { return m_trSlotHolder->LocalScale().x; }, &SkillTreeUI::MeasurePage); // larger in portrait
}

void SkillTreeUI::SetScreen(const OpenRequest&) {
    UpdatePageTab();
    GoToPage(1);
}

static std::array<Signal<>*, 4> ChangesOf(SkillTreeManager& skills) {
    return {&skills.OnChangeSkillEnchantPoint, &skills.OnSuccessSkillUpgrade, &skills.OnActivateSkill, &skills.OnInit};
}

void SkillTreeUI::AddEvents() {
    for (Signal<>* change : ChangesOf(*SkillTreeManager::Instance())) change->Add(this, &SkillTreeUI::RedrawWholePage);
}

void SkillTreeUI::ClearEvents() {
    const auto skills = SkillTreeManager::Instance();
    if (!skills) return; // the app is closing
    for (Signal<>* change : ChangesOf(*skills)) change->RemoveOwner(this);
}

void SkillTreeUI::Close() {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::SKILLTREE);
    ReturnPieces();
    OrvaneUIWindow::Close();
}

int SkillTreeUI::SelectedPage() const { return m_SideTap->SelectedIndex() + 1; }

void SkillTreeUI::GoToPage(int page) {
    isTurning = true;
    m_SideTap->SetSelectedIndex(page - 1);
    isTurning = false;
    Reapint_Page(page);
}

void SkillTreeUI::RedrawWholePage() {
    UpdatePageTab();
    Reapint_Page(SelectedPage());
}

void SkillTreeUI::UpdatePageTab() {
    const auto tree = Skills().m_MySkillTreeList;
    for (int number = 1; const auto& tab : m_SideTap->ToggleBtns()) {
        const SkillTreePage* page = tree ? tree->GetPage(number) : nullptr;
        tab->Object().SetActive(page != nullptr);
        if (page && number <= std::ssize(skillUpMark))
            skillUpMark[number - 1]->SetActive(
                std::ranges::any_of(page->m_NodeList, [](const auto& node) { return node->CanLevelUp(false); }));
        number++;
    }
}

void SkillTreeUI::ReturnPieces() {
    SlotPoolManager::Instance()->RemoveInstanceList(m_SlotList);
    for (const auto& piece : std::exchange(m_LineList, {})) LineManager::Instance()->DestroyLine(piece, TreeLineKey);
}

void SkillTreeUI::Reapint_Page(int number) {
    m_ScrollArea->SetValue(0);
    ReturnPieces();
    const auto tree = Skills().m_MySkillTreeList;
    const SkillTreePage* page = tree ? tree->GetPage(number) : nullptr;
    if (!page) return;
    for (const auto& node : page->m_NodeList) {
        const auto slot = m_SlotList.emplace_back(SlotPoolManager::Instance()->GetInstance(m_SlotTepmlate));
        slot->Object().SetParent(m_trSlotHolder, false);
        slot->Object().SetLayerOfTree(m_trSlotHolder->layer);
        slot->Init(node);
    }
    MeasurePage();
    DrawLines();
}

/// Leaves the same margin after the last slots as before the first.
void SkillTreeUI::MeasurePage() {
    float last = 0;
    for (const auto& slot : m_SlotList) last = std::max(last, slot->Object().LocalPosition().x);
    m_ScrollArea->SetContentLength(last * m_trSlotHolder->LocalScale().x + 2 * m_trSlotHolder->LocalPosition().x);
}

Ref<SkillTreeSlot> SkillTreeUI::GetSlot(int nGroupId) const {
    for (const auto& slot : m_SlotList)
        if (slot->m_NodeData->m_SkillGroup->m_nGroupId == nGroupId) return slot;
    return nullptr;
}

void SkillTreeUI::DrawLines() {
    for (const auto& slot : m_SlotList)
        for (const auto& parent : {slot->m_NodeData->m_ParentNode_A, slot->m_NodeData->m_ParentNode_B})
            if (const auto from = parent ? GetSlot(parent->m_SkillGroup->m_nGroupId) : nullptr) DrawLines(*slot, *from);
}

void SkillTreeUI::DrawLines(const SkillTreeSlot& child, const SkillTreeSlot& parent) {
    const auto draw = [&](Vector3 from, Vector3 to) {
        using enum E_LINE_TYPE;
        const auto pieces = LineManager::Instance()->DrawLine(
            parent.m_NodeData->IsActivated() ? E_LINE_SKILL_GREEN : E_LINE_SKILL_GRAY, from, to, m_trLineHolder,
            E_LINE_OPTION::E_LINE_OPTION_NONE, 12, TreeLineKey);
        m_LineList.insert(m_LineList.end(), pieces.begin(), pieces.end());
    };
    const Vector3 c = child.Object().LocalPosition(), p = parent.Object().LocalPosition();
    if (child.m_NodeData->m_FirstData()->m_nPositionY == parent.m_NodeData->m_FirstData()->m_nPositionY)
        return draw(c, p);
    const float middle = (c.x + p.x) * 0.5f, overlap = p.y < c.y ? 0.8f : -0.8f; // closes the gaps at the corners
    draw(c, {middle, c.y, c.z});
    draw({middle, c.y + overlap, c.z}, {middle, p.y - overlap, c.z});
    draw({middle, p.y, c.z}, p);
}

void SkillTreeUI::OnClickReset() {
    if (!Skills().HasSkillsToForget()) return;
    AskWithPrice(ResetText, BasisType::CHARACTERISTIC_INIT_DIA->GetInt(), PayType::DIA,
                 [] { Skills().Request_InitSkillTree(); });
}

void SkillTreeUI::OnClickEquip() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SKILLTREE_EQUIP); }
