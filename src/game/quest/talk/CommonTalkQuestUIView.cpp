#include "game/quest/talk/CommonTalkQuestUIView.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/quest/talk/CommonTalkQuestSlot.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/Colors.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/RemainTimeText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/character/quests/DCharQuest.h"

static constexpr int ReportToText = 262880;

COMPONENT(CommonTalkQuestUIView);
COMPONENT(ResultViewer);

void CommonTalkQuestUIView::NameFields(Fields& f) {
    f("listViewer", listViewer);
    f("scrollArea", scrollArea);
    f("detailViewer", detailViewer);
    f("progressButton", progressButton);
    f("progressButtonMask", progressButtonMask);
    f("resultPopup", resultPopup);
    f("resultViewer", resultViewer);
    f("questSlotTemplate", questSlotTemplate);
    f("closeButton", closeButton);
}

void CommonTalkQuestUIView::ShowList(bool on) {
    listViewer->SetActive(on);
    closeButton->Object().SetActive(on);
    resultPopup->SetActive(!on);
}

void ResultViewer::NameFields(Fields& f) {
    f("headerTMesh", headerTMesh);
    f("remainTMesh", remainTMesh);
    f("conditionGOs", conditionGOs);
    f("clearMark", clearMark);
    f("conditionTMeshs", conditionTMeshs);
    f("indexTMeshs", indexTMeshs);
    f("bg", bg);
    f("clearTMesh", clearTMesh);
    f("rewardGOs", rewardGOs);
    f("cancelButton", cancelButton);
    f.Optional("acceptButton", acceptButton);
    f.Optional("descTMesh", descTMesh);
    f.Optional("descScroll", descScroll);
    f.Optional("autoQuestPanel", autoQuestPanel);
    f.Optional("autoQuestToggleButton", autoQuestToggleButton);
}

void ResultViewer::OnWake() {
    if (acceptButton) acceptButtonX = acceptButton->Object().LocalPosition().x;
}

void ResultViewer::ShowHeader(const QuestData& row) {
    headerTMesh->SetText(cText::GetText(row.name_id));
    constexpr double year = 365; // if the quest ends later than this, its end isn't shown
    DateTime end;
    DateTime::TryParse(row.end_date, end);
    const bool endsSoon = row.eQuestType() == eQuestType::EVENT && (end - ServerTime()).TotalDays() < year;
    remainTMesh->Object().SetActive(endsSoon);
    if (!endsSoon) return;
    RemainTimeText::Keep(*remainTMesh, ValueTexts::TimeLeft, end);
}

void ResultViewer::ShowConditions(const QuestData& row, const DCharQuest* held, const std::array<std::string, 2>& texts,
                                  Vector2 rowSize) {
    size_t used = 0;
    bool isReached = held;
    for (const int number : {1, 2}) {
        if (!row.GetCondition(number).Present()) continue;
        const bool isClear = held && (number == 1 ? held->isCompleteQuestCount_01() : held->isCompleteQuestCount_02());
        SetQuestCondition(used++, texts[number - 1], isClear, isReached || isClear);
        isReached &= isClear;
    }
    const std::string npc = CustomUtils::GetNpcName(NPCDataManager::Instance()->GetNpcDatas(row.complete_npc_id));
    SetQuestCondition(used++, FilledText(ReportToText, {{ReplacingValueType::NPC_NAME, npc}}), false, isReached);
    bg->SetDimensions({rowSize.x, rowSize.y * static_cast<float>(used)});
    for (size_t i = 0; i < conditionGOs.size(); i++) conditionGOs[i]->SetActive(i < used);
}

void ResultViewer::SetQuestCondition(size_t index, const std::string& text, bool isClear, bool isReached) {
    const Color color = isReached ? Color{0, 0, 0, 1} : Constants::COMMON_QUESTSLOT_TEXT_COLOR;
    CustomTextMesh& line = *conditionTMeshs.at(index);
    line.SetText(text);
    line.SetColor(color);
    indexTMeshs.at(index)->SetColor(color);
    const Vector3 place = line.Object().LocalPosition();
    clearMark.at(index)->SetActive(isClear);
    MoveLocally(*clearMark[index], {std::min(place.x + line.GetTextMeshWidth() + 4.5f, 39.f), place.y});
}

void ResultViewer::ShowDescription(const QuestData& row) {
    if (!descTMesh) return;
    descTMesh->SetText(cText::GetText(row.quest_desc_id));
    if (descScroll) {
        descScroll->SetContentLength(descTMesh->GetTextMeshHeight());
        descScroll->SetValue(0);
    }
}

void ResultViewer::ShowCancelButton(bool on) {
    cancelButton->SetActive(on);
    MoveLocally(acceptButton->Object(), {on ? acceptButtonX : 0, acceptButton->Object().LocalPosition().y});
}
