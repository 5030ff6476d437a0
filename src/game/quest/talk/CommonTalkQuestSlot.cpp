#include "game/quest/talk/CommonTalkQuestSlot.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/Colors.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/character/quests/DCharQuest.h"

static constexpr int SideText = 260104;
static constexpr int OngoingText = 260103;

COMPONENT(CommonTalkQuestSlot);

void CommonTalkQuestSlot::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("background", background);
    f("tMeshGO", tMeshGO);
    f("typeTMesh", typeTMesh);
    f("nameTMesh", nameTMesh);
    f("stateBox", stateBox);
    f("stateTMesh", stateTMesh);
    f("selectRound", selectRound);
    f("mask", mask);
    f.Optional("curveArrow", curveArrow);
    f.Optional("completeMark", completeMark);
}

const QuestData* CommonTalkQuestSlot::questData() const { return charQuest->Data; }
void CommonTalkQuestSlot::SetSelect(bool isSelect) { selectRound->Object().SetActive(isSelect); }

void CommonTalkQuestSlot::Init(const TalkQuestList::Row& row, std::function<void(Ref<CommonTalkQuestSlot>)> onClick) {
    using enum TalkQuestList::RowKind;
    charQuest = row.quest;
    uiItem->OnClick.RemoveOwner(this);
    uiItem->OnClick.Add(this, [this, onClick] {
        if (!mask->Object().ActiveSelf()) onClick(this);
    });
    LayOut(row.kind == Relay || row.kind == MaskedRelay,
           row.kind == MaskedRelay && charQuest->StateType != eQuestState::COMPLETE);
    ShowName(row.kind == Header ? questData()->chapter_id : questData()->name_id);
    ShowState();
    SetSelect(false);
}

void CommonTalkQuestSlot::LayOut(bool isRelay, bool isMask) {
    const Vector2 back = background->Dimensions(), frame = selectRound->Dimensions();
    if (curveArrow) curveArrow->SetActive(isRelay);
    selectRound->SetDimensions({isRelay ? frame.x - back.x + 320 : 376, frame.y});
    background->SetDimensions({isRelay ? 320.f : 360.f, back.y});
    MoveLocally(*tMeshGO, {isRelay ? 5.5f : 0, tMeshGO->LocalPosition().y});
    mask->SetDimensions(background->Dimensions());
    mask->Object().SetActive(isMask);
}

/// The text id of a quest type's label; 0 if the type has the label of side quests.
static int LabelOf(eQuestType type) {
    switch (type) {
    case eQuestType::MAIN: return 262873;
    case eQuestType::TUTORIAL: return 262874;
    case eQuestType::FIELD_OPEN: return 262875;
    case eQuestType::HIDDEN_FIELD_OPEN: return 262876;
    case eQuestType::DAILY: return 262877;
    case eQuestType::EVENT: return 262878;
    default: return 0;
    }
}

void CommonTalkQuestSlot::ShowName(int nameId) {
    const int label = LabelOf(questData()->eQuestType());
    typeTMesh->SetText(label ? cText::GetText(label) : Format("[{0}]", cText::GetText(SideText)));
    typeTMesh->SetColor(label ? Constants::COMMON_QUESTSLOT_TEXT_COLOR_RELAY
                              : Constants::COMMON_QUESTSLOT_TEXT_COLOR_REPEAT);
    nameTMesh->SetText(cText::GetText(nameId));
    nameTMesh->Object().SetLocalPosition(typeTMesh->Object().LocalPosition() +
                                         Vector3{typeTMesh->GetTextMeshWidth() + 1, 0, 0});
}

void CommonTalkQuestSlot::ShowState() {
    const eQuestState state = charQuest->StateType;
    const bool isDone = state == eQuestState::FULFILL_CONDITION;
    if (completeMark) completeMark->SetActive(state == eQuestState::COMPLETE);
    stateTMesh->Object().SetActive(isDone || state == eQuestState::PROCESS);
    stateBox->SetSprite(isDone ? "c_window_58" : "c_window_45");
    stateTMesh->SetText(cText::GetText(isDone ? QuestTexts::Complete : OngoingText));
}
