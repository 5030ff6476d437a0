/*
 * Lets the player put learned job skills on the three buttons and take them off again. JobSkills
 * supplies the nodes of a page, Repaint_Page turns them into slots, and SelectSlot hands the
 * chosen one to Choose and then to Repaint_CurrSlot, which redraws the details and, through
 * Repaint_Input, the boxes. Rebuilding the list destroys its slots, so a selection is carried over
 * as a node and looked up again with FindSlot. The result of a request arrives through signals of
 * the manager and of the watched node, which lead back to Repaint_CurrSlot.
 */
#include "features/growth/skilltree/SkillTreeEquipUI.h"

#include "engine/Fields.h"
#include "features/growth/skilltree/Game_Popup_SkillTree_Detail.h"
#include "features/growth/skilltree/SkillTreeUI.h"
#include "features/growth/skilltree/SkillTreeUIHelper.h"
#include "game/Window.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

COMPONENT(SkillTreeEquipUI);

using enum E_COMMON_BUTTON_STYLE;
using SlotNode = SkillTreeEquipSlot::Node;

static constexpr int NotLearnedText = 263147, LearnSkillText = 263148, EquipText = 263149, TakeOutText = 263150;
static constexpr int WithoutScrolling = 9;
static constexpr float ShorterThanTheList = 18, VisibleLength = 2; // three rows are visible, a fourth needs scrolling

// Gives an empty list both when there is no tree yet and when the page is not found, so callers
// need no null test. The result is a copy that shares the nodes, so it stays usable if the tree is
// replaced meanwhile.
static std::vector<SlotNode> JobSkills(int page) {
    const auto tree = Skills().m_MySkillTreeList;
    const SkillTreePage* found = tree ? tree->GetPage(page) : nullptr;
    return found ? found->m_ActiveNodeList : std::vector<SlotNode>{};
}

// One round takes 0.45 + 0.3 + 0.45 + 0.3 = 1.5 seconds. It repeats endlessly, so the window keeps
// the tween and kills it in OnDestroy. An arrow without a sprite gets an empty tween.
static Tween Blink(const Ref<SceneObject>& arrow) {
    const auto sprite = arrow->Get<Kit2dSprite>();
    if (!sprite) return {};
    return Tweens::Sequence(arrow.Get())
        .Append(Tweens::Fade(sprite, 0, 0.45f)).AppendInterval(0.3f)
        .Append(Tweens::Fade(sprite, 1, 0.45f)).AppendInterval(0.3f)
        .SetLoops(Tween::Endless);
}

void SkillTreeEquipUI::Open(const SkillTreeNode& node) {
    const auto window = As<SkillTreeEquipUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SKILLTREE_EQUIP));
    if (window) window->ShowNode(node);
}

void SkillTreeEquipUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("m_SideTap", m_SideTap);
    f("m_btnBack", m_btnBack);
    f("m_btnSkillEquip", m_btnSkillEquip);
    f("m_btnCancleMode", m_btnCancleMode);
    f("m_SlotTepmlate", m_SlotTepmlate);
    f("m_BoxTepmlate", m_BoxTepmlate);
    f("m_trSlotHolder", m_trSlotHolder);
    f("m_ObjectArrow", m_ObjectArrow);
    f("chosenInfo", chosenInfo);
    f("m_trSkillSlotHolder", m_trSkillSlotHolder);
    f("m_textSkillName", m_textSkillName);
    f("m_textSkillDesc", m_textSkillDesc);
    f("m_spriteSkill_Icon", m_spriteSkill_Icon);
    f("m_spriteElemental", m_spriteElemental);
    f("m_ScrollArea", m_ScrollArea);
    f("ArrowRoot", ArrowRoot);
    f("TopArrow", TopArrow);
    f("BottomArrow", BottomArrow);
}

void SkillTreeEquipUI::OnWake() {
    // Tabs count from 0 and pages from 1, so the tab with index 1 shows page 2. The page has to be
    // rebuilt before SelectFirst, which takes its slot from m_SlotList.
    m_SideTap->OnChange.Add(this, [this](auto tabs) {
        Repaint_Page(tabs->SelectedIndex() + 1);
        SelectFirst();
    });
    m_btnBack->Init(this, [this] { Close(); });
    m_btnCancleMode->Init(this, [this] { ChangeUIMode(E_UI_MODE::NONE); });
    m_btnSkillEquip->Init(this, &SkillTreeEquipUI::OnClickEquip);
    m_ScrollArea->OnScroll.Add(this, [this](auto area) { SetArrow(area->Value()); });
    topArrowSeq = Blink(TopArrow);
    bottomArrowSeq = Blink(BottomArrow);
}

void SkillTreeEquipUI::OnDestroy() {
    OrvaneUIWindow::OnDestroy();
    topArrowSeq.Kill();
    bottomArrowSeq.Kill();
}

void SkillTreeEquipUI::SetScreen(const OpenRequest&) {
    m_ScrollArea->SetVisibleAreaLength(VisibleLength);
    Repaint();
}

void SkillTreeEquipUI::AddEvents() {
    // Repaint_CurrSlot is enough when the buttons change, since it ends by rebuilding the boxes.
    // OnInit means that the nodes themselves were replaced, so there the list has to be built
    // again too.
    Skills().OnChangeEquiped.Add(this, &SkillTreeEquipUI::Repaint_CurrSlot);
    Skills().OnInit.Add(this, &SkillTreeEquipUI::Repaint);
}

void SkillTreeEquipUI::ClearEvents() {
    if (!SkillTreeManager::Instance()) return; // the app is closing
    Skills().OnChangeEquiped.RemoveOwner(this);
    Skills().OnInit.RemoveOwner(this);
    // Also stops watching the selected node, which would otherwise go on calling this window.
    Choose(nullptr);
}

// Pages.

void SkillTreeEquipUI::Repaint() {
    // A tab is hidden if its page holds no job skills. The counter starts at 1 because the first
    // tab stands for page 1.
    for (int page = 1; const auto& tab : m_SideTap->ToggleBtns()) tab->Object().SetActive(!JobSkills(page++).empty());
    m_SideTap->SetSelectedIndex(0);
    Repaint_Page(1);
    SelectFirst();
}

// Does not choose a slot, so callers do that afterwards. EQUIP mode ends here, but the arrow and
// the cancel button follow only at the next Repaint_Input.
void SkillTreeEquipUI::Repaint_Page(int nPageIndex) {
    m_nCurrPage = nPageIndex;
    m_eUIMode = E_UI_MODE::NONE;
    // The member is emptied before the new slots are added, so the sizes passed to Init as indexes
    // start at 0 again.
    for (const auto& slot : std::exchange(m_SlotList, {})) {
        slot->Object().SetActive(false); // destroyed only at the end of the frame: it may be the tapped slot
        Destroy(&slot->Object());
    }
    const std::vector<SlotNode> nodes = JobSkills(nPageIndex);
    for (const SlotNode& node : nodes) {
        const auto slot = Instantiate(m_SlotTepmlate, m_trSlotHolder);
        slot->Object().SetActive(true);
        slot->Init(node, static_cast<int>(m_SlotList.size()), [this](auto chosen) { SelectSlot(chosen); });
        m_SlotList.push_back(slot);
    }
    // The sign is turned because lower slots have a smaller y: a last slot at y = -90 gives 90,
    // and a content length of 90 - 18 = 72.
    const float lowest = m_SlotList.empty() ? 0 : -m_SlotList.back()->Object().LocalPosition().y;
    m_ScrollArea->SetContentLength(lowest - ShorterThanTheList);
    m_ScrollArea->SetValue(0);
    // Nine skills fill three rows of three, so the arrows first appear with the tenth.
    ArrowRoot->SetActive(nodes.size() > WithoutScrolling);
    SetArrow(m_ScrollArea->Value());
}

void SkillTreeEquipUI::SetArrow(float scrollPos) {
    TopArrow->SetActive(scrollPos > 0);
    BottomArrow->SetActive(scrollPos < 1);
}

// Selected skill.

Ref<SkillTreeEquipSlot> SkillTreeEquipUI::FindSlot(const SkillTreeNode& node) const {
    // Searches just the visible page; a skill of another page gives null until Repaint_Page has
    // built that page.
    for (const auto& slot : m_SlotList)
        if (slot->m_NodeData->m_FirstData() == node.m_FirstData()) return slot; // the skill tree may have been rebuilt
    return nullptr;
}

void SkillTreeEquipUI::ShowNode(const SkillTreeNode& node) {
    // The skill's page must be in the list before FindSlot can find it. SelectSlot then moves the
    // tab along and builds the page once more.
    Repaint_Page(node.m_FirstData()->m_nPage);
    SelectSlot(FindSlot(node));
}

void SkillTreeEquipUI::SelectFirst() {
    // An empty page must still go through both calls: they drop the previous selection and hide
    // its details.
    if (m_SlotList.empty()) {
        Choose(nullptr);
        Repaint_CurrSlot();
    } else SelectSlot(m_SlotList.front());
}

void SkillTreeEquipUI::SelectSlot(Ref<SkillTreeEquipSlot> target) {
    if (!target) return;
    const SlotNode node = target->m_NodeData; // copied, since the slot is destroyed below
    const int page = node->m_FirstData()->m_nPage;
    m_SideTap->SetSelectedIndex(page - 1);
    Repaint_Page(page);
    // The rebuilt list consists of new slots, so `target` can no longer be chosen; the slot that
    // now shows the same skill takes its place.
    Choose(FindSlot(*node));
    Repaint_CurrSlot();
}

static std::array<Signal<>*, 3> NodeChanges(SkillTreeNode& node) {
    return {&node.OnChangeActivate, &node.OnChangeEquiped, &node.OnChangeLevel};
}

// The signals belong to the node, not to the slot, so `watched` tells which node to leave even
// after its slot is gone. The old handlers must be removed before `watched` is replaced, or
// changes of an earlier skill would go on redrawing the window. Null clears the selection.
void SkillTreeEquipUI::Choose(Ref<SkillTreeEquipSlot> slot) {
    if (watched)
        for (Signal<>* change : NodeChanges(*watched)) change->RemoveOwner(this);
    if (m_CurrSlot) m_CurrSlot->SetSelect(false);
    m_CurrSlot = slot;
    watched = slot ? slot->m_NodeData : nullptr;
    if (!slot) return;
    slot->SetSelect(true);
    for (Signal<>* change : NodeChanges(*watched)) change->Add(this, &SkillTreeEquipUI::Repaint_CurrSlot);
}

void SkillTreeEquipUI::Repaint_CurrSlot() {
    chosenInfo->SetActive(m_CurrSlot != nullptr);
    if (m_CurrSlot) {
        const SkillTreeNode& node = *m_CurrSlot->m_NodeData;
        // `row` is null until the skill is learned. The first row then supplies the name and the
        // icon, and the button offers learning instead of equipping.
        const SkillTreeData &first = *node.m_FirstData(), *row = node.m_CurrData();
        m_textSkillName->SetText(node.m_strFinalLevel() + " " + first.m_strName());
        m_textSkillDesc->SetText(
            row ? SkillTreeUIHelper::GetDescriptionCurr(node, SkillTreeUIHelper::VIEW_TYPE::EQUIP, false)
                : cText::GetText(NotLearnedText));
        SkillTreeUIHelper::ShowIcon(row ? *row : first, first.m_SkillData(), m_spriteSkill_Icon, m_spriteElemental);
        m_btnSkillEquip->SetStyle(!row ? COMMON_RED_OUTLINE : node.IsEquipped() ? COMMON_NO : COMMON_YES);
        m_btnSkillEquip->SetText(!row ? LearnSkillText : node.IsEquipped() ? TakeOutText : EquipText);
    }
    // Needed without a selection too, since the boxes show what is equipped whichever page is
    // open.
    Repaint_Input();
}

void SkillTreeEquipUI::OnClickEquip() {
    // a double tap would hit "Take out" and then "Equip", which share a button
    if (!m_CurrSlot || DoubleTap::IsSecondHalf()) return;
    const SlotNode node = m_CurrSlot->m_NodeData;
    // An equipped skill is taken out, a learned one waits for the player to choose a box, and one
    // not yet learned leads to its page in the skill tree and its detail popup.
    if (node->IsActivated() && node->IsEquipped())
        return Skills().Request_UnEquipSkillBySkillId(node->m_CurrData()->m_nOptionId);
    if (node->IsActivated()) return ChangeUIMode(E_UI_MODE::EQUIP);
    const auto tree = As<SkillTreeUI>(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_SKILLTREE));
    if (tree) tree->GoToPage(node->m_FirstData()->m_nPage);
    Game_Popup_SkillTree_Detail::Open(node);
}

// Boxes.

void SkillTreeEquipUI::ChangeUIMode(E_UI_MODE mode) {
    m_eUIMode = mode;
    Repaint_Input();
}

void SkillTreeEquipUI::Repaint_Input() {
    const bool isChoosing = m_eUIMode == E_UI_MODE::EQUIP;
    m_ObjectArrow->SetActive(isChoosing);
    m_btnCancleMode->SetActive(isChoosing);
    for (const auto& box : std::exchange(m_SkillSlotList, {})) {
        box->Object().SetActive(false);
        Destroy(&box->Object());
    }
    const SkillTreeNode* chosen = m_CurrSlot ? m_CurrSlot->m_NodeData.get() : nullptr;
    // An empty slot gets a box as well, with a null node, so `index` stays in step with the
    // manager's array and the holders.
    for (int index = 0; const SlotNode& node : Skills().m_EquipedSkillNode) {
        const auto box = Instantiate(m_BoxTepmlate, m_trSkillSlotHolder.at(index));
        box->Object().SetActive(true);
        // Passes the index by value, because handling the click rebuilds the boxes and so destroys
        // the clicked one.
        box->Init(node, index, [this](auto clicked) { SelectSkillSlot(clicked->m_nIndex); });
        box->Object().SetLocalPosition({});
        box->SetSelect(chosen && node && chosen->m_FirstData() == node->m_FirstData());
        m_SkillSlotList.push_back(box);
        index++;
    }
}

void SkillTreeEquipUI::SelectSkillSlot(int nPos) {
    const SlotNode there = Skills().m_EquipedSkillNode.at(nPos);
    // Boxes count from 0 and the manager's positions from 1, so the third box, nPos 2, asks for
    // position 3. Outside EQUIP mode a filled box selects its skill in the list, and an empty one
    // selects nothing.
    if (m_eUIMode == E_UI_MODE::EQUIP && m_CurrSlot) Skills().Request_EquipSkill(nPos + 1, m_CurrSlot->m_NodeData);
    else if (there) ShowNode(*there);
    ChangeUIMode(E_UI_MODE::NONE);
}
