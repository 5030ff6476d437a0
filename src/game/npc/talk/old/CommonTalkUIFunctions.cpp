// What an NPC offers in the old talk window: functions, talk and quests.
#include "engine/Clock.h"
#include "game/npc/NpcControl.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/NpcFunctions.h"
#include "game/npc/talk/old/CommonTalkUI.h"
#include "game/npc/talk/old/CommonTalkUIView.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/slots/CustomUtilsBag.h"

using enum eNPCEventType;

static constexpr const char* ButtonSprite = "c_btn_6";
static constexpr double CompleteLockSeconds = 1;

// Buttons.

float CommonTalkUI::GetWidthFromCreatorButton(int id, int labelId, float width, Action onClick,
                                              std::optional<int> price) {
    const std::string key = cText::GetText(labelId);
    auto& button = DicButton[key];
    if (button) button->Object().SetActive(true);
    else if (price) button = uiView->CreateGoodsButton(id, *price, ButtonSprite, key, std::move(onClick));
    else button = uiView->CreateButton(id, ButtonSprite, key, std::move(onClick));
    return uiView->ButtonAlign(button, width);
}

void CommonTalkUI::ShowFunctionButtons() {
    float width = 0;
    for (int i = 0; i < std::ssize(npcDatas->evtTypeArr); i++) {
        const eNPCEventType type = npcDatas->evtTypeArr[i];
        const int label = NpcFunctions::CaptionOf(type);
        if (!label || type == NIGHTMARE_QUEST_BLACK || type == NIGHTMARE_QUEST_WHITE) continue;
        const auto price = type == RESTORE_HP ? std::optional(NpcFunctions::HealPrice()) : std::nullopt;
        const int id = type == JOB_ADVANCE ? 0 : i;
        width = GetWidthFromCreatorButton(id, label, width, [this, i] { OnFunction(i); }, price);
    }
    if (const auto npc = uiData->npcControl; npc && npc->QuestData->questMarkType() != eQuestMarkType::NONE)
        width = GetWidthFromCreatorButton(0, TalkTexts::Quests, width, [this] { OnQuest(); });
    if (NPCDataManager::Instance()->GetNpcData(npcDatas->no)->MainTalkID != 0)
        width = GetWidthFromCreatorButton(0, TalkTexts::Talk, width, [this] { OnTalk(); });
    uiView->ButtonAlign(uiView->next, width);
}

// Functions.

void CommonTalkUI::OnFunction(int id) {
    switch (const eNPCEventType type = npcDatas->evtTypeArr[id]) {
    case RESTORE_HP: return NpcFunctions::OfferHeal(Closing());
    case JOB_ADVANCE: return OnJobAdvance();
    case HOUSING_RANKING: NpcFunctions::ShowHousingRanking(); return Close();
    default:
        return SetEvtTalkShow(id, [this, type] {
            NpcFunctions::OpenWindow(type, npcDatas->no);
            Close();
        });
    }
}

void CommonTalkUI::SetEvtTalkShow(int id, Action afterWork) {
    const NpcTalk& lines = npcDatas->evtTalkArr[id];
    if (lines.empty() || lines[0]->Message_id == 0) return afterWork();
    OnAfterWork = std::move(afterWork);
    Play(lines);
}

void CommonTalkUI::OnJobAdvance() {
    if (!NpcFunctions::CanAdvanceJob()) return NpcFunctions::ExplainNoJobAdvance(Closing());
    Close();
    NpcFunctions::OpenJobAdvance(0);
}

void CommonTalkUI::OnTalk() {
    if (npcDatas->mainTalkData.empty()) return Close();
    isCloseTypeTalk = true;
    Play(npcDatas->mainTalkData);
}

// Quests.

void CommonTalkUI::OnQuest() {
    if (npcDatas->questTalkData.empty()) return Close();
    OnAfterWork = [this] { OpenQuestUIList(); };
    isCloseTypeTalk = false;
    Play(npcDatas->questTalkData);
}

void CommonTalkUI::OpenQuestUI() {
    if (!questUI) questUI = CommonTalkQuestUI::Create(uiView->questHolder);
    uiView->SetQuestMode(true);
}

void CommonTalkUI::OpenQuestUIList() {
    if (!uiData->npcControl) return Close(); // the NPC was removed by a change of map
    OpenQuestUI();
    questUI->Init(NpcFunctions::QuestListOf(*uiData->npcControl->QuestData, QuestUIEventHandler()), true);
}

void CommonTalkUI::OpenQuestUIResult(bool isAccept) {
    OpenQuestUI();
    questUI->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(QuestUIEventHandler(), questData, isAccept),
                  false);
    uiView->ShowCutIn_QuestView(npcDatas->baseTalkData[0]->CutInImage);
}

TalkQuestEventHandler CommonTalkUI::QuestUIEventHandler() {
    return Bound(this, [this](TalkQuestUIEvent eventType, const std::any& data) {
        if (isDestroyed()) return;
        switch (eventType) {
        case TalkQuestUIEvent::ReqClose: return Close();
        case TalkQuestUIEvent::Progress: return OnProgress(data.has_value() ? std::any_cast<Quest>(data) : nullptr);
        case TalkQuestUIEvent::Accept: return OnReceive();
        case TalkQuestUIEvent::Complete:
            if (!data.has_value()) return OnComplete();
            uiView->SetQuestMode(false);
            return PlayQuest(std::any_cast<Quest>(data), false);
        case TalkQuestUIEvent::GiveUp: return OnGiveUp();
        }
    });
}

void CommonTalkUI::OnProgress(const Quest& quest) {
    if (!quest) return Close();
    uiView->SetQuestMode(false);
    PlayQuest(quest, true);
}

void CommonTalkUI::OnReceive() {
    CloseAfter([quest = questData] { FindOwnData()->CharQuestInfo.OnAcceptQuestForClient(quest); });
}

void CommonTalkUI::OnComplete() {
    if (Clock::RealTime() < completeLockedUntil) return;
    completeLockedUntil = Clock::RealTime() + CompleteLockSeconds;
    if (!CustomUtils::CheckInventoryCanReceiveReward(questData->Data, Closing())) return;
    const auto goOn = [this](const Quest& next) {
        if (isDestroyed()) return;
        questUI->HideUI();
        OnProgress(next);
    };
    NpcFunctions::HandIn(questData, Bound(this, goOn), Closing(), {}); // if the server refuses, the panel is still open
}

void CommonTalkUI::OnGiveUp() {
    if (NpcFunctions::CanGiveUp(*questData)) QuestCommands::SendQuestGiveUpReq(questData, Closing());
}
