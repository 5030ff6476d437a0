#pragma once
#include "game/npc/talk/NewCommonTalkUI.h"
#include "user/account/INightmareQuestService.h"

class DCharQuest;
enum class eNPCEventType : int;

/// The steps of the talk window. One that names no next steps leaves the queue to CloseUI.
namespace TalkSteps {

using Shared = NewCommonTalkUI::SharedObject;
using Step = std::shared_ptr<Process>;
using Quest = std::shared_ptr<DCharQuest>;

/// The talk that fits the quest which ends here, else the greeting; then the hand-in or the buttons.
Processes StartTalk(Shared& shared, const Quest& quest, const std::optional<NMQuestProgressingInfo>& nightmare);
/// The lines from that one on; nothing of a chain that breaks or never ends. With `waitAtLast` the last needs a touch.
Step ShowTalk(Shared& shared, int talkID, bool waitAtLast, int baseTapVoice = 0);
Step ShowNPCButton(Shared& shared);
Processes MenuAgain(Shared& shared); // the greeting and the buttons
Step DoNPCEvent(Shared& shared, eNPCEventType npcEventType);
Step CloseUI(Shared& shared);

// QuestSteps.cpp
Step ShowQuestList(Shared& shared);
Step ShowQuestAcceptUI(Shared& shared, Quest quest);
Step ShowQuestCompleteUI(Shared& shared, Quest quest);

// NightmareSteps.cpp
Step ShowNMQuestList(Shared& shared);
Step ShowNMQuestAcceptUI(Shared& shared, INightmareQuestService::Offer quest, bool isProgressingQuest);
Step ShowNMQuestCompeleteUI(Shared& shared, const NMQuestProgressingInfo& progress);

/// What they have in common. The window outlives its steps.
class Base : public Process, public Mortal {
public:
    explicit Base(Shared& sharedObj) : sharedObj(sharedObj) {}
    void StopTask() override { Stop(); }

protected:
    /// Ends it, unless it has ended.
    void Stop(Processes next = {});
    virtual void OnStop([[maybe_unused]] bool goesOn) {}
    /// A callback that does nothing once the step has ended.
    auto WhileRunning(auto function) {
        return Bound(this, [this, function](const auto&... args) {
            if (IsRunning()) function(args...);
        });
    }
    std::function<void()> Stopper() { return Bound(this, [this] { Stop(); }); }
    void ShowView(bool on) const;

    Shared& sharedObj;
};

} // namespace TalkSteps
