#include "game/quest/talk/CommonTalkQuestUI.h"

#include "game/quest/QuestCommands.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "game/quest/talk/CommonTalkQuestSlot.h"
#include "game/quest/talk/CommonTalkQuestUIView.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/slots/CommonSlot.h"

COMPONENT(CommonTalkQuestUI);

static constexpr int AllDoneTodayText = 261930, NotAgainTodayText = 261931, EventOverText = 263080,
                     NotAcceptedText = 260452;

static const CharacterQuestInfo& OwnQuests() { return FindOwnData()->CharQuestInfo; }

Ref<CommonTalkQuestUI> CommonTalkQuestUI::Create(Ref<SceneObject> parent, bool upright) {
    const auto panel = Instantiate(
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, "CommonTalkQuestUI"),
        parent);
    if (!panel) return nullptr;
    panel->SetLocalPosition({});
    const auto ui = panel->Get<CommonTalkQuestUI>();
    if (upright) ui->viewTemplate = ui->uprightViewTemplate;
    return ui;
}

void CommonTalkQuestUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("uprightViewTemplate", uprightViewTemplate);
}

void CommonTalkQuestUI::GetView() {
    uiView = viewObject->Get<CommonTalkQuestUIView>();
    uiView->progressButton->OnClick.Add(this, [this] { OnProgressButton(); });
    uiView->closeButton->OnClick.Add(this, [this] { Send(EventType::ReqClose); });
}

void CommonTalkQuestUI::Init(const OpenRequest& createData, bool isDataList) {
    OrvaneUIBase::Init(createData, true);
    quests = {};
    if (!createData || !uiView) return;
    ShowUI();
    uiView->ShowList(isDataList);
    Deselect();
    if (isDataList) {
        const auto& request = RequestAs<CommonPopup_NpcTalk_Quest_List>(createData);
        uiEventHandler = request.uiEventHandler;
        quests = {request.questDataList, request.acceptaleQuestDataList};
        quests.Prepare(OwnQuests());
        ShowList();
    } else {
        const auto& request = RequestAs<CommonPopup_NpcTalk_Quest_Result>(createData);
        uiEventHandler = request.uiEventHandler;
        ShowResult(*request.questData, request.isAccept);
    }
}

void CommonTalkQuestUI::OnDestroy() {
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(rewardSlots);
    OrvaneUIBase::OnDestroy();
}

void CommonTalkQuestUI::Send(EventType event, const std::any& data) {
    if (const auto handler = uiEventHandler) handler(event, data); // a copy, as the handler may replace uiEventHandler
}

// The list.

void CommonTalkQuestUI::ShowList() {
    for (const auto& row : std::exchange(questSlotList, {})) {
        row->Object().SetActive(false);
        Destroy(&row->Object());
    }
    const auto area = uiView->scrollArea;
    Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(area, [&] {
        area->InitializeNormalScrollArea();
        for (const TalkQuestList::Row& row : quests.Rows(chapterList)) {
            const auto slot = Instantiate(uiView->questSlotTemplate, area->contentContainer);
            const bool isHeader = row.kind == TalkQuestList::RowKind::Header;
            slot->Init(row, Bound(this, [=, this](Ref<CommonTalkQuestSlot> touched) {
                           isHeader ? OnChapter(touched) : OnDetailView(touched);
                       }));
            area->AddScrollItem(&slot->Object(), Axes::YAxis, slot->Object().Get<BoxCollider>()->size.XY(),
                                static_cast<int>(questSlotList.size()), 2, 1, 0);
            questSlotList.push_back(slot);
        }
    });
}

void CommonTalkQuestUI::Deselect() {
    if (const auto row = std::exchange(selectData, nullptr)) row->SetSelect(false);
    GetDetail(nullptr);
}

void CommonTalkQuestUI::OnDetailView(Ref<CommonTalkQuestSlot> row) {
    const bool again = row == selectData;
    Deselect();
    if (again) return;
    selectData = row;
    row->SetSelect(true);
    GetDetail(row->questData());
}

void CommonTalkQuestUI::OnChapter(Ref<CommonTalkQuestSlot> row) {
    Deselect();
    if (const int group = row->questData()->daily_group_id; !chapterList.erase(group)) chapterList.insert(group);
    ShowList();
}

/// Returns the text id of the reason why the quest can't be accepted now, or 0 if it can.
static int RefusalOf(const QuestData& row) {
    const CharacterQuestInfo& info = OwnQuests();
    if (row.eQuestType() == eQuestType::DAILY) {
        if (info.IsDailyQuestRanOut()) return AllDoneTodayText;
        if (info.GetQuestConsumeCount(row.daily_group_id) >= row.daily_max_count) return NotAgainTodayText;
    } else if (row.eQuestType() == eQuestType::EVENT) {
        if (info.IsEventQuestRanOut()) return AllDoneTodayText;
        DateTime end;
        if (DateTime::TryParse(row.end_date, end) && end < ServerTime()) return EventOverText;
    }
    return 0;
}

void CommonTalkQuestUI::OnProgressButton() {
    if (!selectData) return;
    const QuestData& row = *selectData->questData();
    if (const Quest held = quests.Held(row.quest_id)) {
        const bool isDone = held->StateType == eQuestState::FULFILL_CONDITION;
        return GoOnWith(held, isDone ? EventType::Complete : EventType::Progress);
    }
    if (const int refusal = RefusalOf(row)) return Refuse(cText::GetText(refusal));
    QuestCommands::SendQuestAcceptReq(row.quest_id, Bound(this, [this](const Quest& taken) { GoOnWith(taken); }),
                                      Bound(this, [this](const ResultCode* why) {
                                          const bool isKnown = why && why->showUserMsg;
                                          const std::string reason = isKnown ? cText::GetText(why->msgID()) : "";
                                          Refuse(cText::GetTextMessage(NotAcceptedText, reason));
                                      }));
}

void CommonTalkQuestUI::GoOnWith(const Quest& quest, EventType how) {
    HideUI(); // hide the panel first, as the handler may show it again
    Send(how, quest);
}

void CommonTalkQuestUI::Refuse(const std::string& text) {
    OrvaneUIManager::YesPopup(text, Sender(EventType::ReqClose));
}
