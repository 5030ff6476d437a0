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

/// The old talk window, used by guide tutorials and scenarios. It has only one view, and applies all tags of a line
/// immediately.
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
    void PlayQuest(const Quest& quest, bool isAccept); // plays the quest's own lines, then shows the quest panel
    static NpcTalk ChainFrom(int id);                  // empty if the first line doesn't exist
    void Play(NpcTalk lines, bool isTalkAnim = true);
    /// Whether the current line is the last one. Also true if the table continues with a missing line or goes back to
    /// an earlier one.
    bool IsLastLine() const { return lineIndex + 1 >= talkDataList.size(); }
    void Show(bool isTalkAnim);
    void ShowCutIn(const NpcTalkData& talkData);
    void ScenarioMode();
    void ResetZPosition();
    void DropTalk();
    void CloseAfter(Action last); // calls `last`, then closes the window, unless `last` started another talk in it

    std::string SetTag(const std::string& talk); // plays the tags and returns the text without them
    void PlayTag(TagInfo tag);
    bool IsPlayTagable() const { return !isSkip && !IsLastLine(); }

    void StartTalkAnim(std::string talk);
    Routine CoTalkAnim();
    void StopTalkAnim();

    void OnNext();
    void OnSkip();
    void OnNPCEvent(); // called when a line is complete

    // Buttons, functions and quests (CommonTalkUIFunctions.cpp).

    /// Adds a button and returns the row's new width. If there is already a button with this label, shows that one,
    /// unchanged.
    float GetWidthFromCreatorButton(int id, int labelId, float width, Action onClick, std::optional<int> price = {});
    void ShowFunctionButtons();
    void OnFunction(int id); // `id` is the index in the NPC's functions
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
    Action Closing(); // a callback for Close, safe to call after it has closed

    std::shared_ptr<CommonPopup_NpcTalk> uiData;
    const NpcDatas* npcDatas = nullptr;
    TalkEffects effects;
    Ref<CommonTalkQuestUI> questUI;
    Quest questData;
    std::map<std::string, Ref<CommonTalkButton>> DicButton;

    NpcTalk talkDataList;
    size_t lineIndex = 0;
    std::string talked; // the complete text of the line being typed
    Routine talkAnim;
    bool isTyping = false;
    Action OnAfterWork; // called by the next button after the last line, instead of closing
    int cutInDir = -1;
    enum class Scenario { Off, Asked, Shown } isScenario = Scenario::Off;
    bool isSkip = false;
    bool isCloseTypeTalk = false; // if true, the NPC's functions aren't offered after the talk
    double completeLockedUntil = 0;
};
