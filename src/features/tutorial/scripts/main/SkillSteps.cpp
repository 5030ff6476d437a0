#include "features/growth/skilltree/SkillTreeDetailUI.h"
#include "features/growth/skilltree/SkillTreeEquipUI.h"
#include "features/growth/skilltree/SkillTreeUI.h"
#include "features/tutorial/scripts/main/Rows.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/menu/BFMenuUI.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/ui/framework/manager/UIControlType.h"

using namespace TutorialRows;
using W = UIControlType;
using Node = std::shared_ptr<SkillTreeNode>;

static Node LessonNode() {
    const auto* page = Skills().m_MySkillTreeList->GetPage(1);
    return page && !page->m_ActiveNodeList.empty() ? page->m_ActiveNodeList[0] : nullptr;
}

static auto MenuContainerOf(MenuItemType type) {
    return [type](const Window& menu) { return As<BFMenuUI>(menu)->GetTutoContainerButton(type); };
}

/// The slot of that skill in any window with a list of skills.
template <class UI>
static auto SlotOfSkill(const Node& node) {
    return [node](const Window& window) -> Button {
        for (const auto& slot : As<UI>(window)->m_SlotList)
            if (slot->m_NodeData == node) return TouchOf(slot);
        return nullptr;
    };
}
template <class UI>
static bool HasSlots(const Window& window) {
    return !As<UI>(window)->m_SlotList.empty();
}

void MainTutorialStepController::SkillTree() {
    AddTracking();
    TalkIsOver();
    const Node node = LessonNode();
    if (IsFulfilled() || !node) return SetQuestFinished();
    // Everything below only happens on the client, and is reverted afterwards.
    tutoActiveSkill.Init(node);
    OwnStats().m_BattlePower.Lock();

    AddStep(HudButton(TutorialTag::MenuButton), {.then = W::BFMenuUI, .dir = 2});
    AddStep(MenuContainerOf(MenuItemType::SkillTree), {.dir = 2});
    AddMsg(166055, 1);
    AddStep(InWindow(TutorialTag::SkillTree), {.dir = 2});
    RemoveUI();
    AddStep([this] { tutoActiveSkill.SetTutoLevel(0); });
    AddDelay(W::WINDOW_SKILLTREE, true);
    RemoveMsg();
    AddStep(SlotOfSkill<SkillTreeUI>(node), {.when = HasSlots<SkillTreeUI>, .then = W::GAME_POPUP_SKILLTREE_DETAIL});
    AddMsg(166057);
    AddFakeStep([](const Window& detail) { return TouchOf(As<SkillTreeDetailUI>(detail)->m_btnActivate); });
    AddStep([node](const Window& detail) {
        Skills().ActivateSkill(node);
        detail->CloseIfNotDestoried();
    });
    RemoveUI();
    AddMsg(166056);
    AddStep(SlotOfSkill<SkillTreeUI>(node), {.then = W::GAME_POPUP_SKILLTREE_DETAIL});
    AddMsg(166058);
    AddFakeStep([](const Window& detail) {
        const auto button = As<SkillTreeDetailUI>(detail)->m_btnLevelUp;
        button->SetBlock(false); // the tutorial costs nothing
        return TouchOf(button);
    });
    AddStep([node] { Skills().LevelUpSkill(node); });
    SetQuestFinished();
    AddMsg(166059);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
    AddStep([this] {
        tutoActiveSkill.RollBack();
        CharacterManager::Instance()->UpdateSkillTreeStat();
    });
}

void MainTutorialStepController::SkillBatch() {
    AddTracking();
    TalkIsOver();
    const Node node = LessonNode();
    if (IsFulfilled() || !node || Skills().IsSkillEquiped()) return SetQuestFinished();
    tutoActiveSkill.Init(node);

    AddStep(HudButton(TutorialTag::MenuButton), {.then = W::BFMenuUI, .dir = 2});
    AddStep(MenuContainerOf(MenuItemType::SkillEquiptment), {.dir = 2});
    AddMsg(166063, 1);
    AddStep(InWindow(TutorialTag::SkillBatch), {.dir = 2});
    RemoveUI();
    AddDelay(W::GAME_POPUP_SKILLTREE_EQUIP, true);
    AddMsg(166065);
    AddStep(SlotOfSkill<SkillTreeEquipUI>(node), {.when = HasSlots<SkillTreeEquipUI>});
    AddMsg(166066);
    AddStep([](const Window& equip) { return TouchOf(As<SkillTreeEquipUI>(equip)->m_btnSkillEquip); });
    AddMsg(166067);
    AddStep([](const Window& equip) {
        As<SkillTreeEquipUI>(equip)->m_ObjectArrow->SetActive(false);
        As<SkillTreeEquipUI>(equip)->m_btnCancleMode->Object().SetActive(false);
    });
    AddStep([](const Window& equip) { return TouchOf(As<SkillTreeEquipUI>(equip)->m_SkillSlotList.at(0)->m_btnMain); });
    SetQuestFinished();
    AddMsg(166016);
    AddStep(InWindow(TutorialTag::CloseButton), {.dir = 1});
    RemoveUI();
    RemoveMsg();
    // take back the lent points now, since the quest's reward may raise the hero's level, which adds points
    AddStep([this] { tutoActiveSkill.RollBack(); });
}
