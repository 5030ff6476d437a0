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

/// The window for talking to an NPC: a queue of steps (steps/TalkSteps.h), the last of which closes it. The request
/// contains "NPC_ID", an int, and "NIGHTMARE_SERVICE", an INightmareQuestService*. To play only certain talks, it
/// contains "START_TALK_ID", an int or a vector of them.
class NewCommonTalkUI : public OrvaneUIWindow {
public:
    /// Data shared by the steps of a conversation.
    struct SharedObject {
        Ref<NewCommonTalkUI> ui;
        Ref<ITalkUI> TalkingUI;
        const NpcData* NPCData = nullptr;
        Ref<NpcControl> NPCControl;
        INightmareQuestService* NMQuestService = nullptr; // only set if the NPC has quests this season
        // if true, a step handles the back button of the nightmare windows
        bool isProcessiListeningBackBtnEvent = false;
    };

    void Init(const OpenRequest& data, bool bInitLocalPos) override;

    // Created on first use, and hidden between the steps that need them.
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
