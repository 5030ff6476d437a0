#include "game/npc/talk/NewCommonTalkUI.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "game/character/player/UIInputManager.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "game/npc/NpcQuestData.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/steps/TalkSteps.h"
#include "game/quest/nightmare/NightmareQuestDescUI.h"
#include "game/quest/nightmare/NightmareQuestListUI.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/quests/QuestLines.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(NewCommonTalkUI);

void NewCommonTalkUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("landscapeView", landscapeView);
    f("portraitView", portraitView);
    f("japanLandscapeView", japanLandscapeView);
    f("japanPortraitView", japanPortraitView);
    f("questUIParent", questUIParent);
}

void NewCommonTalkUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    pe.StopProcess(); // stop the current talk, if the window is already open
    if (sharedObj.TalkingUI) {
        sharedObj.TalkingUI->Close();
        DestroyNow(&sharedObj.TalkingUI->Object());
    } else {
        OnClose.Add(this, &NewCommonTalkUI::CloseProc);
    }
    MakeView();
    UIInputManager::Instance()->vPad.ForceTouchEnd();

    const auto request = dynamic_cast<const CreateData*>(data.get());
    if (!request || !QueueSteps(*request)) return Close();
    pe.AddProcess(TalkSteps::CloseUI(sharedObj));
    pe.StartProcess(true);
}

void NewCommonTalkUI::MakeView() {
    const bool japan = Project::currentType() == ProjectType::Halden_Japan;
    const auto view = Instantiate(ScreenWrapper::UseLandscapeView() ? (japan ? japanLandscapeView : landscapeView)
                                                                    : (japan ? japanPortraitView : portraitView),
                                  &Object());
    view->SetLocalPosition({0, 0, -1});
    sharedObj = {};
    sharedObj.ui = this;
    sharedObj.TalkingUI = view->Get<ITalkUI>();
    sharedObj.TalkingUI->Init();
}

// Continues the talk. Windows on top of this one disable it, which stops the routine of its steps.
void NewCommonTalkUI::OnEnable() {
    if (!isDestroyed()) pe.Resume();
}

bool NewCommonTalkUI::QueueSteps(const CreateData& request) {
    if (const auto start = request.data.find("START_TALK_ID"); start != request.data.end()) {
        const int* single = std::any_cast<int>(&start->second);
        for (const int id : single ? std::vector{*single} : request.Get<std::vector<int>>("START_TALK_ID"))
            pe.AddProcess(TalkSteps::ShowTalk(sharedObj, id, true));
        return true;
    }
    return request.data.contains("NPC_ID") &&
           QueueConversation(request.Get<int>("NPC_ID"), request.Get<INightmareQuestService*>("NIGHTMARE_SERVICE"));
}

static bool OffersNightmareQuests(const NpcData& npc, NightmareType season) {
    const auto offer =
        season == NightmareType::Black ? eNPCEventType::NIGHTMARE_QUEST_BLACK : eNPCEventType::NIGHTMARE_QUEST_WHITE;
    return season != NightmareType::NotInProgress && std::ranges::count(npc.GetEventTypeArr(), offer);
}

/// A quest that ends at this NPC, preferably one that can be completed now. Ignores quests that need a higher level.
static std::shared_ptr<DCharQuest> QuestFor(int npcNo) {
    const auto character = FindOwnData();
    if (!character) return nullptr;
    if (const NpcQuestData here(npcNo); here.isExistCompleteQuest()) return here.curCompleteQuestList[0];
    for (const auto& quest : character->CharQuestInfo.GetDCharQuestList_byCompleteNpc(npcNo))
        if (quest->StateType == eQuestState::PROCESS && quest->m_bCanStart()) return quest;
    return nullptr;
}

static std::optional<NMQuestProgressingInfo> NightmareQuestFor(int npcNo, const INightmareQuestService& service) {
    std::optional<NMQuestProgressingInfo> found;
    for (const NMQuestProgressingInfo& each : service.GetProgressingInfo()) {
        const QuestData* row = QuestDataManager::Instance()->GetQuestData_ByQuestID(each.questID);
        if (row && row->complete_npc_id == npcNo && (!found || (each.isCleared && !each.isExpired))) found = each;
    }
    return found;
}

bool NewCommonTalkUI::QueueConversation(int npcNo, INightmareQuestService* service) {
    sharedObj.NPCData = NPCDataManager::Instance()->GetNpcData(npcNo);
    sharedObj.NPCControl = NPCManager::Instance()->GetNpcControl(npcNo);
    if (!sharedObj.NPCData) return false;
    if (service && !OffersNightmareQuests(*sharedObj.NPCData, service->GetNightmareType())) service = nullptr;
    sharedObj.NMQuestService = service;
    pe.AddProcess(
        TalkSteps::StartTalk(sharedObj, QuestFor(npcNo), service ? NightmareQuestFor(npcNo, *service) : std::nullopt));
    return true;
}

void NewCommonTalkUI::CloseProc() {
    sharedObj.TalkingUI->Close();
    if (nmQuestListUI) nmQuestListUI->CloseIfNotDestoried();
    if (nmQuestDescUI) nmQuestDescUI->CloseIfNotDestoried();
}

// Panels shown instead of the talk.

Ref<CommonTalkQuestUI> NewCommonTalkUI::GetQuestUI() {
    StartListenNMServiceEvent();
    if (!questUI) questUI = CommonTalkQuestUI::Create(questUIParent, !ScreenWrapper::UseLandscapeView());
    return questUI;
}

Ref<NightmareQuestListUI> NewCommonTalkUI::GetNMQuestListUI() {
    StartListenNMServiceEvent();
    if (nmQuestListUI) return nmQuestListUI;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_NIGHTMARE_LIST);
    nmQuestListUI = As<NightmareQuestListUI>(OrvaneUIManager::OpenUIControl(request, sharedObj.NPCData->No));
    if (!nmQuestListUI) return nullptr;
    nmQuestListUI->HideUI();
    nmQuestListUI->UIEventHandler.Add(this, [this](NightmareQuestListUI::Event event, const auto&) {
        if (event == NightmareQuestListUI::Event::OnClickBackBtn) OnNMBackButton();
    });
    return nmQuestListUI;
}

Ref<NightmareQuestDescUI> NewCommonTalkUI::GetNMQuestDescUI() {
    StartListenNMServiceEvent();
    if (nmQuestDescUI) return nmQuestDescUI;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_NIGHTMARE_DESC);
    request->Put("NIGHTMARE_SERVICE",
                 static_cast<INightmareQuestService*>(&AccountDataManager::Instance()->NightmareInfo));
    nmQuestDescUI = As<NightmareQuestDescUI>(OrvaneUIManager::OpenUIControl(request, sharedObj.NPCData->No));
    if (!nmQuestDescUI) return nullptr;
    nmQuestDescUI->HideUI();
    nmQuestDescUI->UIEventHandler.Add(this, [this](NightmareQuestDescUI::Event event) {
        if (event == NightmareQuestDescUI::Event::OnClickBackBtn) OnNMBackButton();
    });
    return nmQuestDescUI;
}

void NewCommonTalkUI::OnNMBackButton() {
    if (!sharedObj.isProcessiListeningBackBtnEvent) CloseIfNotDestoried();
}

void NewCommonTalkUI::StartListenNMServiceEvent() {
    if (!sharedObj.NMQuestService || std::exchange(nowListeningNM, true)) return;
    const auto endWith = [this](int textId) {
        return [=, this] {
            OrvaneUIManager::YesPopup(textId);
            pe.StopProcess();
            CloseIfNotDestoried();
        };
    };
    sharedObj.NMQuestService->GetDayChangeObservable().Subscribe(this, endWith(QuestTexts::NewDay));
    sharedObj.NMQuestService->GetNMSeqChangeObservable().Subscribe(this, endWith(QuestTexts::NewSeason));
}
