#pragma once
#include "game/npc/talk/NewCommonTalkUI.h"
#include "user/account/INightmareQuestService.h"

class DCharQuest;
enum class eNPCEventType : int;

/// The steps of the talk window. A step that doesn't add further steps is followed by CloseUI.
namespace TalkSteps {

using Shared = NewCommonTalkUI::SharedObject;
using Step = std::shared_ptr<Process>;
using Quest = std::shared_ptr<DCharQuest>;

/// The talk for a quest that ends here, or the greeting if there is none. Then the quest is completed, or the buttons
/// are shown.
Processes StartTalk(Shared& shared, const Quest& quest, const std::optional<NMQuestProgressingInfo>& nightmare);
/// Plays the chain of lines that starts with talkID, or nothing if the chain is broken or endless. With `waitAtLast`,
/// waits for a tap after the last line.
Step ShowTalk(Shared& shared, int talkID, bool waitAtLast, int baseTapVoice = 0);
Step ShowNPCButton(Shared& shared);
Processes MenuAgain(Shared& shared); // shows the greeting and the buttons again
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

/// The base of all steps. The window outlives its steps.
class Base : public Process, public Mortal {
public:
    explicit Base(Shared& sharedObj) : sharedObj(sharedObj) {}
    void StopTask() override { Stop(); }

protected:
    /// Ends the step, if it is still running.
    void Stop(Processes next = {});
    virtual void OnStop([[maybe_unused]] bool goesOn) {}
    /// Wraps a callback so that it does nothing after the step has ended.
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
