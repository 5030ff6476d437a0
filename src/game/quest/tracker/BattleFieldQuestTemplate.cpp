#include "game/quest/tracker/BattleFieldQuestTemplate.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/EffectManager.h"
#include "game/quest/tracker/TrackerLines.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/LoopingEffects.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/character/quests/DCharQuest.h"

static constexpr int OpensAtLevelText = 250111;

COMPONENT(BattleFieldQuestTemplate);

using enum E_QUEST_TEMPLATE_STYLE;

static constexpr float TitleHeight = 4.13333f, LineHeight = 2.93333f, LevelLimitHeight = 8.11666f;
static constexpr float HighlightUnit = 7.6f;      // the height for which the highlight was designed
static constexpr Vector2 AutoEffectSize{247, 55}; // the auto play effect's original size in pixels

void BattleFieldQuestTemplate::Init(std::shared_ptr<DCharQuest> quest, const QuestTrackerSetting& newSetting,
                                    std::function<void(int)> onClick) {
    m_Data = std::move(quest);
    setting = newSetting;
    m_btnMain->Init(this, std::function<void()>([onClick, id = QuestID()] { onClick(id); }));
    curCondition1Value = m_Data->isCompleteQuestCount_01();
    curCondition2Value = m_Data->isCompleteQuestCount_02();
    autoQuestEffect = EffectManager::Instance()->CreateUIEffect("UI_FX_Quest_W_Auto_02", completeIcon->Parent(), false);
    if (autoQuestEffect && autoQuestEffect->Child(0)) autoQuestEffect->Child(0)->SetLocalPosition({});
    SetContinuingRequiredFlag(false);
    SetAutoView(false);
    highlightingParticle.Init();
    if (const std::string text = TrackerLines::Title(*m_Data->Data); !text.empty()) title->SetText(text);
    SetCondition();
    Refresh();
}

int BattleFieldQuestTemplate::QuestID() const { return m_Data->Data->quest_id; }

// Texts.

void BattleFieldQuestTemplate::SetCondition() {
    m_eStyle = m_Data->m_bCanStart() ? NORMAL : LEVEL_LIMITATION;
    if (const QuestData& row = *m_Data->Data; m_eStyle == NORMAL) {
        condition.at(0)->SetText(TrackerLines::Condition(row, 1));
        condition.at(1)->Object().SetActive(row.quest_complete_type_id_02 != 0);
        if (row.quest_complete_type_id_02 != 0) condition[1]->SetText(TrackerLines::Condition(row, 2));
    }
    for (int style = 0; const auto& root : m_trStyle) root->SetActive(style++ == static_cast<int>(m_eStyle));
}

bool BattleFieldQuestTemplate::Refresh() {
    const float before = curHeight;
    UpdateCondition();
    UpdateDimension();
    return curHeight != before;
}

void BattleFieldQuestTemplate::UpdateCondition() {
    SetConditionCount(1);
    SetConditionCount(2);
    // colours of the current condition, and of one that only counts once the first is met
    constexpr Color now{1, 1, 1, 1}, later{0.62f, 0.62f, 0.62f, 1};
    for (const auto& text : {condition.at(1), conditionCount.at(1)})
        text->SetColor(m_Data->isCompleteQuestCount_01() ? now : later);
    if (!m_Data->CheckAllConditionClear()) return;
    condition.at(0)->SetText(TrackerLines::GoTo(*m_Data->Data));
    condition.at(1)->Object().SetActive(false);
}

void BattleFieldQuestTemplate::SetConditionCount(int number) {
    const auto asked = m_Data->Data->GetCondition(number);
    const int count = number == 1 ? m_Data->CurQuestCount_01() : m_Data->CurQuestCount_02();
    CustomTextMesh& text = *conditionCount.at(number - 1);
    text.Object().SetActive(DCharQuest::IsCountingCondition(asked.kind) && !m_Data->CheckAllConditionClear());
    text.SetText(Format("({0}/{1})", count, asked.count));
}

// Size.

void BattleFieldQuestTemplate::UpdateDimension() {
    completeIcon->SetActive(m_eStyle == NORMAL && m_Data->CheckAllConditionClear());
    if (m_eStyle == LEVEL_LIMITATION)
        m_textBlind->SetTextFormat(cText::GetText(OpensAtLevelText), m_Data->Data->quest_limit_lv);
    SetBGDimensions();
}

float BattleFieldQuestTemplate::WantedHeight() const {
    if (m_eStyle == LEVEL_LIMITATION) return LevelLimitHeight;
    if (m_Data->StateType == eQuestState::FULFILL_CONDITION) return TitleHeight + LineHeight;
    const int lines = (m_Data->Data->quest_complete_type_id_01 != 0) + (m_Data->Data->quest_complete_type_id_02 != 0);
    return TitleHeight + LineHeight * static_cast<float>(lines);
}

void BattleFieldQuestTemplate::SetBGDimensions() {
    const float height = curHeight = WantedHeight();
    const Vector2 pixels{bg.back()->Dimensions().x, height * PixelsPerUnit};
    const float width = pixels.x / PixelsPerUnit;
    highlightingParticle.SetSize(height);
    for (const auto& each : bg) each->SetDimensions({each->Dimensions().x, pixels.y});
    coll->size.y = height;
    coll->center.y = -height / 2;
    for (const auto& mark : {completeIcon, continueRequiredMark})
        mark->SetLocalPosition({width - 4, -height / 2, -0.02f});
    if (!autoQuestEffect) return;
    autoQuestEffect->SetLocalPosition({width / 2, -height / 2, -0.03f});
    const auto art = autoQuestEffect->Child(0);
    for (int i = 0; art && i < art->ChildCount(); i++)
        art->Child(i)->SetLocalScale({pixels.x / AutoEffectSize.x, pixels.y / AutoEffectSize.y, 1});
}

// Auto play.

void BattleFieldQuestTemplate::SetAutoView(bool active) {
    isThisAutoPlayingQuest = active;
    arrow->SetActive(active);
    if (active)
        SelectArrowIcon(m_Data->StateType == eQuestState::FULFILL_CONDITION ? QuestHLType::Normal
                                                                            : QuestHLType::UnFulfill);
    bg.at(0)->Object().SetActive(active);
    bg.at(1)->Object().SetActive(!active);
    if (autoQuestEffect) autoQuestEffect->SetActive(active);
}

bool BattleFieldQuestTemplate::CheckIfContinuingAutoRequired() {
    const bool first = m_Data->isCompleteQuestCount_01(), second = m_Data->isCompleteQuestCount_02();
    const bool changed = first != curCondition1Value || second != curCondition2Value;
    curCondition1Value = first;
    curCondition2Value = second;
    if (!changed || !isThisAutoPlayingQuest) return false;
    SetContinuingRequiredFlag(true);
    return true;
}

void BattleFieldQuestTemplate::SetContinuingRequiredFlag(bool value) {
    continuingRequired = value;
    continueRequiredMark->SetActive(value && !(m_Data->isCompleteQuestCount_01() && m_Data->isCompleteQuestCount_02()));
}

// Arrow and highlight.

void BattleFieldQuestTemplate::SelectArrowIcon(QuestHLType type) {
    const auto& [x, y, range, speed] = setting.ArrowOf(type);
    arrowImage->SetSprite(QuestTrackerSetting::SpriteOf(type));
    arrow->SetLocalPosition({x, y, arrow->LocalPosition().z});
    if (const auto bobbing = arrowImage->Object().Get<CloudMove>()) bobbing->Set(range, speed);
}

void BattleFieldQuestTemplate::SetActivationOfArrowEffect(bool on, QuestHLType type) {
    SelectArrowIcon(type);
    arrow->SetActive(on);
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(this, particleHLProc);
    highlightingParticle.Show(false);
    if (on && type != QuestHLType::ScenarioGuide) particleHLProc = runner->AddCoroutine(this, ParticleHLProc());
}

Routine BattleFieldQuestTemplate::ParticleHLProc() {
    for (float pause = setting.HLTimeInterval;; pause *= setting.HLIntervalMultiplier) {
        highlightingParticle.Show(true);
        co_yield CoroutineManager::Wait(setting.HLTime);
        highlightingParticle.Show(false);
        co_yield CoroutineManager::Wait(pause);
    }
}

void BattleFieldQuestTemplate::HighlightingParticle::Init() {
    squareParticleScale = square->LocalScale();
    particleLightScale = particleLight->LocalScale();
    Show(false);
}

void BattleFieldQuestTemplate::HighlightingParticle::Show(bool on) const { root->SetActive(on); }

void BattleFieldQuestTemplate::HighlightingParticle::SetSize(float height) const {
    const auto stretched = [=](Vector3 scale) { return Vector3{scale.x, scale.y * height / HighlightUnit, scale.z}; };
    square->SetLocalScale(stretched(squareParticleScale));
    particleLight->SetLocalScale(stretched(particleLightScale));
    root->SetLocalPosition({0, -(height - HighlightUnit) / 2, 0});
}

void BattleFieldQuestTemplate::HighlightingParticle::NameFields(Fields& f) {
    f("root", root);
    f("square", square);
    f("particleLight", particleLight);
}

void BattleFieldQuestTemplate::NameFields(Fields& f) {
    f("title", title);
    f("condition", condition);
    f("conditionCount", conditionCount);
    f("completeIcon", completeIcon);
    f("m_btnMain", m_btnMain);
    f("coll", coll);
    f("bg", bg);
    f("arrow", arrow);
    f("arrowImage", arrowImage);
    f("continueRequiredMark", continueRequiredMark);
    f("m_trStyle", m_trStyle);
    f("m_textBlind", m_textBlind);
    f("continueButtonStartPos", continueButtonStartPos);
    f("highlightingParticle", highlightingParticle);
}
