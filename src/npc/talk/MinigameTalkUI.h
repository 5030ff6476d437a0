#pragma once
#include "engine/Vector.h"
#include "npc/talk/ITalkUI.h"
#include "npc/talk/TalkStringParser.h"

/// The plainest talk: a name and a typed line, without portraits. It tells only of its skip and answer buttons.
class MinigameTalkUI : public ITalkUI {
public:
    void Init() override;
    void SetConversation(std::vector<NpcTalkData> lines, int voice) override;
    bool MoveNext() override;
    void Skip() override;
    void FinishTalkAnim() override;
    void SetActiveSkip(bool value) override;
    int AddButton() override;
    void RemoveAllButtons() override;
    void SetButtonStyle(int buttonID, const std::string& label, TalkUIButtonStyle style, int data1, int data2) override;
    void SetActiveButton(int buttonID, bool value) override;
    void Close() override { StopScenarioVoice(); }

    /// Four digits, red to alpha, in sixteenths; "-1" or nothing takes the mask away.
    void SetColorMask(int maskArrIndex, const std::string& maskColor);

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void PlayTags(bool playStateTagOnly);
    void OffFadeEffect();
    void PlayScenarioVoice(const NpcTalkData& talkData);
    void StopScenarioVoice();

    Ref<Kit2dSprite> background, colorMask;
    Ref<CustomTextMesh> nameText, talkText;
    Ref<Kit2dUIItem> skipButton;
    Ref<TalkUIButton> buttonTemplate;
    Ref<SceneObject> buttonLayout; // a row

    std::vector<Ref<TalkUIButton>> buttonList;
    TalkStringParser talkParser;
    std::vector<NpcTalkData> talkDataList;
    std::vector<std::string> spanningText;
    size_t nextTalkIndex = 0;
    int nextButtonID = 0, baseSoundEffect = 0;
    float elapsedTime = 0;
    bool doOnceFlag = false, isFadeFlash = false;
    Color originBackMaskColor;
};
