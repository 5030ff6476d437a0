/*
 * Shows one skill of the skill tree and lets the player learn it or raise its level. SetScreen
 * takes the node from the request and calls Repaint, which also runs after each change that
 * AddEvents or Follow subscribes to. Repaint first has Follow find the current node, then fills
 * the common parts and the view that fits the node's style. The buttons only send requests to the
 * SkillTreeManager; the popup changes when its signals arrive.
 */
#include "features/growth/skilltree/SkillTreeDetailUI.h"

#include "engine/Fields.h"
#include "features/growth/skilltree/Game_Popup_SkillTree_Detail.h"
#include "features/growth/skilltree/SkillTreeEquipUI.h"
#include "features/growth/skilltree/SkillTreeUIHelper.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/Lessons.h"

COMPONENT(SkillTreeDetailUI);

using enum E_SKILLTREE_SLOT_STYLE;
using SkillTreeUIHelper::VIEW_TYPE;

static constexpr int WeaponText = 263143, LearnAtLevelText = 263144, LevelAndSkillsText = 263145;
static constexpr int EquipNowText = 262410, SkillSlotsText = 262141;
static constexpr char LastLevel[] = "LV.MAX";
static constexpr float HalfSpace = 6; // half of the space between two required skills
static constexpr Color Lacking{0.69f, 0.29f, 0.17f, 1};

Game_Popup_SkillTree_Detail::Game_Popup_SkillTree_Detail(std::shared_ptr<SkillTreeNode> node)
    : ScreenRequest(UIScreen::GAME_POPUP_SKILLTREE_DETAIL), m_Node(std::move(node)) {}

void Game_Popup_SkillTree_Detail::Open(std::shared_ptr<SkillTreeNode> node) {
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_SkillTree_Detail>(std::move(node)));
}

void SkillTreeDetailUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_spriteSkillIcon", m_spriteSkillIcon);
    f("m_spriteElemental", m_spriteElemental);
    f("m_textSkillName", m_textSkillName);
    f("m_textSkillDesc", m_textSkillDesc);
    f("m_textMainDesc", m_textMainDesc);
    f("skillPointAmount", skillPointAmount);
    f("enchantPointAmount", enchantPointAmount);
    f("m_textPoint", m_textPoint);
    f("enchantPointText", enchantPointText);
    f("m_ActivatedView", m_ActivatedView);
    f("currentLevelText", currentLevelText);
    f("nextLevelText", nextLevelText);
    f("m_textNeedLevel_B", m_textNeedLevel_B);
    f("m_btnLevelUp", m_btnLevelUp);
    f("m_RequireView", m_RequireView);
    f("parentSkillA", parentSkillA);
    f("parentSkillB", parentSkillB);
    f("m_spriteParentSkill_A", m_spriteParentSkill_A);
    f("m_spriteParentSkill_B", m_spriteParentSkill_B);
    f("m_textParentSkill_A", m_textParentSkill_A);
    f("m_textParentSkill_B", m_textParentSkill_B);
    f("m_CanActivateView", m_CanActivateView);
    f("m_btnActivate", m_btnActivate);
}

// The handlers read m_Node when tapped, so they are set once and still act on the skill shown at
// that time.
void SkillTreeDetailUI::OnWake() {
    m_btnLevelUp->Init(this, [this] {
        if (!DoubleTap::IsSecondHalf()) Skills().Request_LevelUpSkill(m_Node); // resetting costs diamonds
    });
    m_btnActivate->Init(this, [this] { Skills().Request_ActivateSkill(m_Node); });
}

void SkillTreeDetailUI::SetScreen(const OpenRequest& data) {
    m_Node = RequestAs<Game_Popup_SkillTree_Detail>(data).m_Node;
    // The effect was chosen for the previous skill. Clearing the field makes ShowActivated create
    // a fitting one for the new skill.
    if (skillEnchantEffect) Destroy(std::exchange(skillEnchantEffect, nullptr));
    Repaint();
}

void SkillTreeDetailUI::AddEvents() {
    Skills().OnActivateSkill.Add(this, [this] {
        // Repaint comes first, since it may replace m_Node, which ShowPopup then checks.
        Repaint();
        ShowPopup();
    });
    Skills().OnSuccessSkillUpgrade.Add(this, [this] {
        // Repaint comes first here too: it creates the effect if there is none yet, and
        // ActiveSuccessEffect does nothing without one.
        Repaint();
        ActiveSuccessEffect();
    });
    Skills().OnChangeSkillEnchantPoint.Add(this, &SkillTreeDetailUI::Repaint);
    Skills().OnInit.Add(this, &SkillTreeDetailUI::Repaint);
}

void SkillTreeDetailUI::ClearEvents() {
    if (!SkillTreeManager::Instance()) return; // the app is closing
    // These are the signals that AddEvents subscribes to. One that is added there has to be added
    // here as well, or it would go on calling this popup after the events are cleared.
    for (Signal<>* change : {&Skills().OnActivateSkill, &Skills().OnSuccessSkillUpgrade,
                             &Skills().OnChangeSkillEnchantPoint, &Skills().OnInit})
        change->RemoveOwner(this);
    if (m_Node) m_Node->OnChangeLevel.RemoveOwner(this);
}

// Needs a node, so SetScreen must have run. The subscription is removed from the old node before
// m_Node is replaced, and this also keeps it from piling up, as each Repaint comes through here.
// If the tree is null or doesn't have the skill, the old node stays.
void SkillTreeDetailUI::Follow() {
    m_Node->OnChangeLevel.RemoveOwner(this);
    const auto tree = Skills().m_MySkillTreeList;
    if (const auto now = tree ? tree->NodeOf(*m_Node->m_FirstData()) : nullptr) m_Node = now;
    m_Node->OnChangeLevel.Add(this, &SkillTreeDetailUI::Repaint);
}

void SkillTreeDetailUI::Repaint() {
    Follow();
    const E_SKILLTREE_SLOT_STYLE style = m_Node->GetUIStyle();
    const bool isRequiring = style == REQUIRE_LEVEL || style == REQUIRE_PARENT_SKILL;
    m_ActivatedView->SetActive(style == ACTIVATED);
    // Hidden at first; ShowRequired turns it on again if the skill needs parent skills.
    m_RequireView->SetActive(false);
    m_CanActivateView->SetActive(style == CAN_ACTIVATE);
    ShowHead();
    ShowWeapon();
    // This has to come after ShowWeapon, because ShowRequired writes to the same m_textMainDesc:
    // while a level or a parent skill is lacking, that text takes the place of the weapon text.
    if (style == ACTIVATED) ShowActivated();
    else if (isRequiring) ShowRequired();
    else m_btnActivate->SetText(Format("{0:n0}", m_Node->m_FirstData()->m_nNeedSkillPoint));
}

void SkillTreeDetailUI::ShowHead() {
    const SkillTreeData& first = *m_Node->m_FirstData();
    const bool isLearned = m_Node->IsActivated();
    SkillTreeUIHelper::ShowIcon(first, first.m_SkillData(), m_spriteSkillIcon, m_spriteElemental);
    std::string name = first.m_strName();
    // The level goes before the name. With a final level of 5 and a plus level of 2, the prefix is
    // "LV.5(+2)", all of it in green; without a plus level it is a plain "LV.5".
    if (isLearned) {
        std::string level = Format("LV.{0}", m_Node->m_nFinalLevel());
        if (m_Node->m_nPlusLevel >= 1)
            level = GameObjectUtils::ColorForm(level + Format("(+{0})", m_Node->m_nPlusLevel), Color{0, 1, 0, 1});
        name = level + " " + name;
    }
    m_textSkillName->SetText(name);
    // the description of a learned skill is shown next to that of its next level
    m_textSkillDesc->Object().SetActive(!isLearned);
    if (!isLearned)
        m_textSkillDesc->SetText(SkillTreeUIHelper::GetDescription(first, VIEW_TYPE::DETAIL, m_Node->m_FirstSkillData(),
                                                                   first.m_OptionData(), false));
    // Learning uses skill points and raising the level uses enchant points, so only the matching
    // amount is visible. The numbers are what the player has; the costs are on the buttons.
    skillPointAmount->SetActive(!isLearned);
    enchantPointAmount->SetActive(isLearned);
    m_textPoint->SetText(Format("{0:n0}", Skills().SkillPoint()));
    enchantPointText->SetText(Format("{0:n0}", Skills().SkillEnchantPoint()));
}

void SkillTreeDetailUI::ShowWeapon() {
    const SkillData* skill = m_Node->m_FirstData()->m_SkillData();
    // The skill row can be null, and a weapon_limit of 0 means that no weapon is required. In both
    // cases the text is hidden.
    const bool needsWeapon = skill && skill->weapon_limit != 0;
    m_textMainDesc->Object().SetActive(needsWeapon);
    if (needsWeapon)
        m_textMainDesc->SetText(FilledText(
            WeaponText, {{ReplacingValueType::TYPE_NAME, Constants::GetWeaponTypeName(skill->m_eWeaponType())}}));
}

void SkillTreeDetailUI::ShowActivated() {
    const SkillTreeData* next = m_Node->m_NextData();
    currentLevelText->SetText(SkillTreeUIHelper::GetDescriptionCurr(*m_Node, VIEW_TYPE::DETAIL, true));
    nextLevelText->SetText(next && m_Node->hasNextSkillData()
                                 ? SkillTreeUIHelper::GetDescriptionNext(*m_Node, VIEW_TYPE::DETAIL, true)
                                 : LastLevel);
    m_textNeedLevel_B->Object().SetActive(next != nullptr);
    m_btnLevelUp->SetActive(next != nullptr);
    // At the last level there is no next row, so the level requirement and the button stay hidden
    // and their contents aren't touched.
    if (next) {
        const bool isHighEnough = OwnData().Level() >= next->m_nNeedLevel;
        m_textNeedLevel_B->SetText(isHighEnough ? next->GetNeedLevel()
                                                : GameObjectUtils::ColorForm(next->GetNeedLevel(), Lacking));
        m_btnLevelUp->SetText(Format("{0:n0}", next->m_nNeedSkillEnchantPoint));
        // The cost is shown even while the button is blocked, so the player can see what is
        // needed.
        m_btnLevelUp->SetBlock(!m_Node->CanLevelUp(false));
    }
    // Created once per opened skill and kept through repaints. It has to wait until here, since
    // MakeSuccessEffect reads the node's current row.
    if (!skillEnchantEffect) MakeSuccessEffect();
}

void SkillTreeDetailUI::ShowRequired() {
    const SkillTreeData& first = *m_Node->m_FirstData();
    m_textMainDesc->Object().SetActive(true);
    // Replaces the weapon text and shows it even for a skill without a weapon. The text with
    // parent skills is chosen by the skill's row, not by the parent nodes.
    m_textMainDesc->SetText(FilledText(first.NeedParent() ? LevelAndSkillsText : LearnAtLevelText,
                                       {{ReplacingValueType::LEVEL, first.m_nNeedLevel}}));
    m_RequireView->SetActive(first.NeedParent());
    const auto a = m_Node->m_ParentNode_A, b = m_Node->m_ParentNode_B;
    // Fills the place of one parent skill, or hides it if there is no such node. Only x is
    // changed, so the height and depth from the layout are kept.
    const auto show = [](const Ref<SkillTreeNode>& node, SceneObject& place, const Ref<Kit2dSprite>& icon,
                         CustomTextMesh& name, float x) {
        place.SetActive(node != nullptr);
        if (!node) return;
        icon->SetSprite(OrvaneUIManager::Instance()->SkillIconCollectionData(), node->m_FirstData()->m_nIconId);
        name.SetText(node->m_FirstData()->m_strName());
        place.SetLocalPosition({x, place.LocalPosition().y, place.LocalPosition().z});
    };
    // With two parents, A goes to x = -6 and B to x = 6. A single one goes to 0, whichever of the
    // two it is.
    const bool both = a && b;
    show(a, *parentSkillA, m_spriteParentSkill_A, *m_textParentSkill_A, both ? -HalfSpace : 0);
    show(b, *parentSkillB, m_spriteParentSkill_B, *m_textParentSkill_B, both ? HalfSpace : 0);
}

// The shape of the effect follows that of the icon: passive skills get the rectangle, others a
// circle that depends on whether the elemental sprite is on. ShowHead must therefore have set up
// the icon for this node before.
void SkillTreeDetailUI::MakeSuccessEffect() {
    const char* name = m_Node->m_CurrData()->IsPassive()       ? "UI_FX_Skill_UpGrade_Rectangle"
                       : m_spriteElemental->Object().ActiveSelf() ? "UI_FX_Skill_UpGrade_Circle"
                                                                  : "UI_FX_Skill_UpGrade_Circle_02";
    skillEnchantEffect = EffectManager::Instance()->CreateUIEffect(name, &m_spriteSkillIcon->Object(), false);
    // Kept inactive until an upgrade succeeds.
    if (skillEnchantEffect) skillEnchantEffect->SetActive(false);
}

void SkillTreeDetailUI::ActiveSuccessEffect() {
    if (!skillEnchantEffect) return;
    // Switched off first, so that an effect still active from the last upgrade starts again.
    skillEnchantEffect->SetActive(false);
    skillEnchantEffect->SetActive(true);
}

// The second button opens the skill slots. The first one only closes the popup, since players often tap it out of
// habit.
void SkillTreeDetailUI::ShowPopup() {
    // Checked again here, because the signal comes from the manager and isn't tied to the skill
    // shown.
    if (!m_Node->m_FirstData()->IsEquipable() || !m_Node->IsActivated()) return;
    if (Lessons::isPlayingMainTutorial()) return;
    // The callback holds its own pointer to the node instead of this popup, so it still works if
    // the popup closes or shows another skill in the meantime.
    OrvaneUIManager::YesNoPopup(
        cText::GetText(EquipNowText), {}, [node = m_Node] { SkillTreeEquipUI::Open(*node); },
        cText::GetText(ButtonTexts::Ok), cText::GetText(SkillSlotsText), OrvaneUIManager::normal, true);
}
