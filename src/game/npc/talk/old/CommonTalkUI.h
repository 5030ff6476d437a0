#pragma once
#include "game/npc/talk/TalkEffects.h"
#include "game/npc/talk/old/CommonPopup_NpcTalk.h"
#include "game/quest/QuestRequests.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

#include <map>

class CommonTalkButton;
class CommonTalkQuestUI;
class CommonTalkUIView;

/// The old talk window, of guides and scenarios. It has one view, and a line's tags act at once.
///     OrvaneUIManager::OpenUIControl(std::make_shared<CommonPopup_NpcTalk>(talkID, afterwards, false));
class CommonTalkUI : public OrvaneUIWindow {
public:
    Ref<CommonTalkUIView> uiView;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void GetView() override;
    void InitObservable() override;
    void Close() override;

private:
    using Action = std::function<void()>;
    using Quest = std::shared_ptr<DCharQuest>;

    // Lines (CommonTalkUI.cpp).

    void StartTalk();
    void StartBaseTalk();
    void StartQuestTalk();
    void PlayQuest(const Quest& quest, bool isAccept); // its own lines, then the panel
    static NpcTalk ChainFrom(int id);                  // empty without its first line
    void Play(NpcTalk lines, bool isTalkAnim = true);
    /// Also where the table leads on from it, to a missing line or back to an earlier one.
    bool IsLastLine() const { return lineIndex + 1 >= talkDataList.size(); }
    void Show(bool isTalkAnim);
    void ShowCutIn(const NpcTalkData& talkData);
    void ScenarioMode();
    void ResetZPosition();
    void DropTalk();
    void CloseAfter(Action last); // unless that has started another talk in it

    std::string SetTag(const std::string& talk); // plays the tags, and gives the text without them
    void PlayTag(TagInfo tag);
    bool IsPlayTagable() const { return !isSkip && !IsLastLine(); }

    void StartTalkAnim(std::string talk);
    Routine CoTalkAnim();
    void StopTalkAnim();

    void OnNext();
    void OnSkip();
    void OnNPCEvent(); // a line is complete

    // Buttons, functions and quests (CommonTalkUIFunctions.cpp).

    /// Buttons of one label are one, which stays as it was first made. Gives the row's new width.
    float GetWidthFromCreatorButton(int id, int labelId, float width, Action onClick, std::optional<int> price = {});
    void ShowFunctionButtons();
    void OnFunction(int id); // by its place among the NPC's
    void SetEvtTalkShow(int id, Action afterWork);
    void OnJobAdvance();
    void OnTalk();
    void OnQuest();

    void OpenQuestUI();
    void OpenQuestUIList();
    void OpenQuestUIResult(bool isAccept);
    TalkQuestEventHandler QuestUIEventHandler();
    void OnProgress(const Quest& quest);
    void OnReceive();
    void OnComplete();
    void OnGiveUp();
    Action Closing(); // for callbacks, which may come after it has closed

    std::shared_ptr<CommonPopup_NpcTalk> uiData;
    const NpcDatas* npcDatas = nullptr;
    TalkEffects effects;
    Ref<CommonTalkQuestUI> questUI;
    Quest questData;
    std::map<std::string, Ref<CommonTalkButton>> DicButton;

    NpcTalk talkDataList;
    size_t lineIndex = 0;
    std::string talked; // the whole of the line that is being typed
    Routine talkAnim;
    bool isTyping = false;
    Action OnAfterWork; // what the next button does after the last line, instead of closing
    int cutInDir = -1;
    enum class Scenario { Off, Asked, Shown } isScenario = Scenario::Off;
    bool isSkip = false;
    bool isCloseTypeTalk = false; // no functions are offered after it
    double completeLockedUntil = 0;
};
