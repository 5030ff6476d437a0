#pragma once
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/TalkEffects.h"
#include "game/npc/talk/TalkStringParser.h"
#include "game/npc/talk/views/CutInAnimation.h"
#include "ground/ui/framework/layout/RectPos.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

class Kit2dUIScrollableArea;

/// The one way to play a talk. A template leaves out what its view hasn't: portraits, a scroll area, a second row.
class TalkView : public ITalkUI {
public:
    void Init() override;
    void SetConversation(std::vector<NpcTalkData> lines, int voice) override;
    bool MoveNext() override;
    void Skip() override;
    void FinishTalkAnim() override { pe.StopProcess(); }
    void SetActiveSkip(bool value) override;
    int AddButton() override;
    void RemoveAllButtons() override;
    void SetButtonStyle(int buttonID, const std::string& label, TalkUIButtonStyle style, int data1, int data2) override;
    void SetActiveButton(int buttonID, bool value) override;
    void Close() override;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFrame() override;

protected:
    /// Takes the talk setting, and makes the portraits: they stand on that edge of their parent.
    void BuildStage(float Setting::*charSize, RectPos left, RectPos centre, RectPos right);
    virtual void InitForm() {}

private:
    void BindTouches();
    std::string NameOf(const NpcTalkData& line) const;
    std::vector<NpcTalkData> InitialTalkers() const;
    std::shared_ptr<Process> TagStep(int talkerID, std::optional<int> slot);
    std::shared_ptr<Process> TextStep(const NpcTalkData& line);
    std::shared_ptr<Process> SetUIState(bool isTalking);
    void PlayScenarioVoice(const NpcTalkData& talkData) const;
    static void StopScenarioVoice();
    void ExpandButtonColliderIfNeed();

    Ref<Kit2dSprite> background, colorMask, upArrow, downArrow;
    Ref<CustomTextMesh> nameText, talkText;
    Ref<Kit2dUIScrollableArea> talkScroll;
    Ref<Kit2dUIItem> skipButton, touchButton, downExtraSoundBtn;
    Ref<TalkUIButton> buttonTemplate;
    std::vector<Ref<SceneObject>> buttonLayouts; // rows: three buttons in each, the rest in the last
    Ref<TalkUINpcCutIn> cutInTemplate;
    float textAnimationTime = 0.02f;

    ProcessExecuter pe{this};
    TalkStringParser talkParser; // between lines it holds the last one
    TalkEffects effects;
    std::unique_ptr<ICutInAnimation> cutInAnimation; // none without portraits
    std::vector<Ref<TalkUIButton>> buttonList;
    std::vector<NpcTalkData> talkDataList;
    size_t nextTalkIndex = 0;
    int nextButtonID = 0, baseSoundEffect = 0;
    float scrollAtPress = 0;
    bool doOnceFlag = false;
};

class LandscapeTalkUI : public TalkView {
    void InitForm() override {
        BuildStage(&Setting::landscapeUICharSize, RectPos::BottomLeft, RectPos::BottomCenter, RectPos::BottomRight);
    }
};

class PortraitTalkUI : public TalkView {
    void InitForm() override {
        BuildStage(&Setting::protraitUICharSize, RectPos::TopLeft, RectPos::TopCenter, RectPos::TopRight);
    }
};

/// The plainest: all tags play before the text, and it tells only of its skip and answer buttons.
class MinigameTalkUI : public TalkView {};
