#pragma once
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonTalkQuestUI;
class CreateData;
class INightmareQuestService;
class ITalkUI;
class NightmareQuestDescUI;
class NightmareQuestListUI;
class NpcControl;
struct NpcData;

/// The talk with an NPC: a queue of steps (steps/TalkSteps.h), the last of which closes it. Its request has "NPC_ID",
/// an int, and "NIGHTMARE_SERVICE", an INightmareQuestService*; or "START_TALK_ID", an int or a vector of them, to play
/// only those talks.
class NewCommonTalkUI : public OrvaneUIWindow {
public:
    /// What the steps of one conversation work on.
    struct SharedObject {
        Ref<NewCommonTalkUI> ui;
        Ref<ITalkUI> TalkingUI;
        const NpcData* NPCData = nullptr;
        Ref<NpcControl> NPCControl;
        INightmareQuestService* NMQuestService = nullptr; // only if the NPC has quests in this season
        bool isProcessiListeningBackBtnEvent = false;     // a step answers the nightmare windows' back button
    };

    void Init(const OpenRequest& data, bool bInitLocalPos) override;

    // Each is made when first asked for, and hidden between its steps.
    Ref<CommonTalkQuestUI> GetQuestUI();
    Ref<NightmareQuestListUI> GetNMQuestListUI();
    Ref<NightmareQuestDescUI> GetNMQuestDescUI();

    void NameFields(Fields& f) override;
    void OnEnable() override;

private:
    void MakeView();
    bool QueueSteps(const CreateData& request);
    bool QueueConversation(int npcNo, INightmareQuestService* service);
    void StartListenNMServiceEvent();
    void OnNMBackButton();
    void CloseProc();

    Ref<SceneObject> landscapeView, portraitView, japanLandscapeView, japanPortraitView, questUIParent;

    SharedObject sharedObj;
    ProcessExecuter pe{this};
    Ref<CommonTalkQuestUI> questUI;
    Ref<NightmareQuestListUI> nmQuestListUI;
    Ref<NightmareQuestDescUI> nmQuestDescUI;
    bool nowListeningNM = false;
};
