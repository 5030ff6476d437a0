#include "game/npc/NpcControl.h"
#include "game/npc/talk/NpcFunctions.h"
#include "game/npc/talk/steps/TalkSteps.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "ground/data/tables/quests/QuestData.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/slots/CustomUtilsBag.h"

namespace TalkSteps {
namespace {

using enum TalkQuestUIEvent;

/// A step that shows the quest panel instead of the talk.
class OnPanel : public Base {
protected:
    explicit OnPanel(Shared& shared, Quest questData = nullptr) : Base(shared), questData(std::move(questData)) {}
    virtual void Hear(TalkQuestUIEvent event, const std::any& data) = 0;

    TalkQuestEventHandler Handler() {
        return WhileRunning([this](TalkQuestUIEvent event, const std::any& data) { Hear(event, data); });
    }
    void Show(const OpenRequest& request, bool isDataList) {
        panel = sharedObj.ui->GetQuestUI();
        if (!panel) return Stop();
        panel->Init(request, isDataList);
        ShowView(false);
    }
    void ShowQuest(bool isAccept) {
        Show(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(Handler(), questData, isAccept), false);
    }
    void Offer(const Quest& quest) {
        Stop({ShowTalk(sharedObj, quest->Data->request_desc_start_id, true), ShowQuestAcceptUI(sharedObj, quest)});
    }
    void OnStop(bool goesOn) override {
        if (panel) panel->HideUI();
        if (goesOn) ShowView(true);
    }

    Quest questData;
    Ref<CommonTalkQuestUI> panel;
};

struct QuestListing : OnPanel {
    explicit QuestListing(Shared& shared) : OnPanel(shared) {}
    void StartTask() override {
        const auto& npc = sharedObj.NPCControl;
        if (npc && npc->QuestData) Show(NpcFunctions::QuestListOf(*npc->QuestData, Handler()), true);
        else Stop();
    }
    void Hear(TalkQuestUIEvent event, const std::any& data) override {
        if (event == Progress) Offer(std::any_cast<Quest>(data));
        if (event == Complete) Stop(StartTalk(sharedObj, std::any_cast<Quest>(data), {}));
        if (event == ReqClose) Stop();
    }
};

struct QuestAccepting : OnPanel {
    QuestAccepting(Shared& shared, Quest quest) : OnPanel(shared, std::move(quest)) {}
    void StartTask() override { ShowQuest(true); }
    void Hear(TalkQuestUIEvent event, const std::any&) override {
        if (event == Accept) Begin(questData, Stopper());
        else if (event == GiveUp && NpcFunctions::CanGiveUp(*questData))
            QuestCommands::SendQuestGiveUpReq(questData, Stopper());
        else if (event == ReqClose || (event == GiveUp && questData->StateType != eQuestState::NONE)) Stop();
    }
    // Static, because an event handler may start another talk in this window, which destroys this step.
    static void Begin(Quest quest, const std::function<void()>& stop) {
        FindOwnData()->CharQuestInfo.OnAcceptQuestForClient(quest);
        stop();
    }
};

struct QuestCompleting : OnPanel {
    QuestCompleting(Shared& shared, Quest quest) : OnPanel(shared, std::move(quest)) {}
    void StartTask() override { ShowQuest(false); }
    void Hear(TalkQuestUIEvent event, const std::any&) override {
        if (ignoreCloseReq) return;
        if (event == ReqClose) Stop();
        if (event != Complete) return;
        ignoreCloseReq = true;
        panel->HideUI();
        const bool ofTutorial = questData->Data->eQuestType() == eQuestType::TUTORIAL;
        const auto toMenu = WhileRunning([this] { Stop(MenuAgain(sharedObj)); }); // also used if the bag is full
        if (!ofTutorial && !CustomUtils::CheckInventoryCanReceiveReward(questData->Data, toMenu)) return;
        NpcFunctions::HandIn(questData, WhileRunning([this](const Quest& next) { Offer(next); }), toMenu, Stopper());
    }
    bool ignoreCloseReq = false; // true once the reward has been requested
};

} // namespace

Step ShowQuestList(Shared& shared) { return std::make_shared<QuestListing>(shared); }
Step ShowQuestAcceptUI(Shared& shared, Quest quest) {
    return std::make_shared<QuestAccepting>(shared, std::move(quest));
}
Step ShowQuestCompleteUI(Shared& shared, Quest quest) {
    return std::make_shared<QuestCompleting>(shared, std::move(quest));
}

} // namespace TalkSteps
