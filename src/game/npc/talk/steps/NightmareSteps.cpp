#include "game/npc/talk/steps/TalkSteps.h"
#include "game/quest/nightmare/NightmareQuestDescUI.h"
#include "game/quest/nightmare/NightmareQuestListUI.h"
#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

static constexpr int TwoAtATimeText = 269458, FullyClearedText = 269450, LevelTooLowText = 260481;

namespace TalkSteps {
namespace {

using Offer = INightmareQuestService::Offer;
using Answer = INightmareQuestService::Answer;

const QuestData* RowOf(int questID) { return QuestDataManager::Instance()->GetQuestData_ByQuestID(questID); }

/// A step that shows one of the nightmare windows instead of the talk, and handles its back button.
template <class Window>
class OnWindow : public Base {
protected:
    using Base::Base;
    using Event = Window::Event;
    INightmareQuestService& Service() const { return *sharedObj.NMQuestService; }
    int NpcNo() const { return sharedObj.NPCData->No; }

    /// If the window is null, ends the step.
    bool Take(Ref<Window> shown, auto hear) {
        window = shown;
        if (!window) {
            Stop();
            return false;
        }
        window->UIEventHandler.Add(this, std::move(hear));
        sharedObj.isProcessiListeningBackBtnEvent = true;
        ShowView(false);
        return true;
    }
    void StopAtAnswer(const Observable<Answer>& request) { request.Subscribe(this, [this] { Stop(); }); }
    void OfferQuest(const Offer& quest, bool isProgressing) {
        Stop({ShowTalk(sharedObj, quest->questData->request_desc_start_id, true),
              ShowNMQuestAcceptUI(sharedObj, quest, isProgressing)});
    }
    void OnStop(bool goesOn) override {
        sharedObj.isProcessiListeningBackBtnEvent = false;
        if (window) {
            window->UIEventHandler.RemoveOwner(this);
            window->HideUI();
        }
        if (goesOn) ShowView(true);
    }

    Ref<Window> window;
};

class NightmareListing : public OnWindow<NightmareQuestListUI> {
public:
    explicit NightmareListing(Shared& shared) : OnWindow(shared) {}
    void StartTask() override {
        if (!Take(sharedObj.ui->GetNMQuestListUI(), [this](Event event, const Offer& quest) { Hear(event, quest); }))
            return;
        Service().RequestNPCQuestList(NpcNo()).Subscribe(this, [this](bool isSuccess) {
            if (!isSuccess || !IsRunning()) return Stop();
            window->ShowUI();
            window->ResetUI();
            window->SetData(Service().GetNextPeriodTime(), Service().GetMorpSeedCount(), Service().GetNPCQuestList());
        });
    }

private:
    bool EndsHere(const Offer& quest) const {
        const auto running = std::dynamic_pointer_cast<ProgressingNMQuestData>(quest);
        const int npcNo = quest->questData->complete_npc_id;
        return running && running->isCleared && !running->isExpired && (npcNo == 0 || npcNo == NpcNo());
    }

    void Hear(Event event, const Offer& quest) {
        if (event == Event::OnClickBackBtn || event == Event::ReqClose) Stop();
        if (event == Event::ReqDeselect) window->DeselectQuest();
        if (event == Event::ReqSelect && quest) {
            window->SelectQuest(quest);
            const int endText = EndsHere(quest) ? QuestTexts::Complete : QuestTexts::GiveUp;
            window->SetOkButtonLabel(cText::GetText(quest->IsProgressing() ? endText : ButtonTexts::Choose));
        }
        if (event != Event::OnClickOK || !quest) return;
        if (EndsHere(quest)) HandIn(quest);
        else if (quest->IsProgressing()) AskToGiveUp(quest->questID);
        else if (const int refusal = RefusalOf(*quest)) OrvaneUIManager::YesPopup(refusal);
        else OfferQuest(quest, false);
    }

    void HandIn(const Offer& quest) {
        for (const NMQuestProgressingInfo& each : Service().GetProgressingInfo())
            if (each.questID == quest->questID)
                return Stop({ShowTalk(sharedObj, quest->questData->complete_desc_start_id, true),
                             ShowNMQuestCompeleteUI(sharedObj, each)});
    }

    void AskToGiveUp(int questID) {
        OrvaneUIManager::YesNoPopup(cText::GetText(QuestTexts::GiveUpQuestion),
                                    WhileRunning([=, this] { StopAtAnswer(Service().RequestGiveUpQuest(questID)); }));
    }

    int RefusalOf(const NPCNMQuestData& quest) const {
        if (Service().GetProgressingInfo().size() >= 2) return TwoAtATimeText;
        if (quest.IsFullyCleared()) return FullyClearedText;
        const int level = FindOwnData()->Level();
        return level < quest.questData->quest_limit_lv ? LevelTooLowText : 0;
    }

    void OnStop(bool goesOn) override {
        OnWindow::OnStop(goesOn);
        Service().ClearNPCQuestList();
    }
};

class Describing : public OnWindow<NightmareQuestDescUI> {
protected:
    using OnWindow::OnWindow;
    virtual void Hear(bool isOk) = 0;
    void Show(const Offer& quest, int okText) {
        if (!Take(sharedObj.ui->GetNMQuestDescUI(), [this](Event event) { Hear(event == Event::OnClickOk); })) return;
        window->ShowUI();
        window->SetShowingQuest(quest);
        window->SetOkButtonLabel(cText::GetText(okText));
    }
};

struct NightmareAccepting : Describing {
    NightmareAccepting(Shared& shared, Offer quest, bool isProgressing)
        : Describing(shared), questData(std::move(quest)), IsProgressingQuest(isProgressing) {}
    void StartTask() override { Show(questData, ButtonTexts::Accept); }
    void Hear(bool isOk) override {
        if (isOk == IsProgressingQuest) Stop();
        else if (isOk) StopAtAnswer(Service().RequestAcceptQuest(NpcNo(), questData->questID));
        else StopAtAnswer(Service().RequestGiveUpQuest(questData->questID));
    }
    Offer questData;
    bool IsProgressingQuest;
};

struct NightmareCompleting : Describing {
    NightmareCompleting(Shared& shared, const NMQuestProgressingInfo& progress)
        : Describing(shared), questData(progress) {}

    void StartTask() override {
        const auto quest = std::make_shared<ProgressingNMQuestData>();
        quest->questID = questData.questID;
        quest->questData = RowOf(questData.questID);
        quest->condition1 = questData.questCondition1;
        quest->condition2 = questData.questCondition2;
        quest->isCleared = questData.isCleared;
        quest->isExpired = questData.isExpired;
        Show(quest, QuestTexts::Complete);
    }

    void Hear(bool isOk) override {
        if (!isOk) return Stop();
        Service().RequestClearQuest(questData.questID).Subscribe(this, [this](const Answer& answer) {
            if (!answer.isSuccess || !IsRunning()) return Stop();
            if (!answer.gains.empty()) ShowGains(answer.gains);
            const auto next = std::make_shared<NPCNMQuestData>();
            if (answer.next) {
                next->questID = answer.next->questID;
                next->questData = RowOf(next->questID);
            }
            next->questData ? OfferQuest(next, true) : Stop(MenuAgain(sharedObj));
        });
    }

    void ShowGains(const std::vector<std::shared_ptr<IOrvaneGoods>>& gains) const {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_NIGHTMARE_REWARD_NOTI);
        request->Put("NIGHTMARE_SERVICE", &Service());
        request->Put("ITEM_LIST", gains);
        OrvaneUIManager::OpenUIControl(request, NpcNo());
    }

    NMQuestProgressingInfo questData;
};

} // namespace

Step ShowNMQuestList(Shared& shared) { return std::make_shared<NightmareListing>(shared); }
Step ShowNMQuestAcceptUI(Shared& shared, Offer quest, bool isProgressingQuest) {
    return std::make_shared<NightmareAccepting>(shared, std::move(quest), isProgressingQuest);
}
Step ShowNMQuestCompeleteUI(Shared& shared, const NMQuestProgressingInfo& progress) {
    return std::make_shared<NightmareCompleting>(shared, progress);
}

} // namespace TalkSteps
