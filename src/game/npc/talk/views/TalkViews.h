#pragma once
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/TalkEffects.h"
#include "game/npc/talk/TalkStringParser.h"
#include "game/npc/talk/views/CutInAnimation.h"
#include "ground/ui/framework/layout/RectPos.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

class Kit2dUIScrollableArea;

/// Plays talks. All talk views use this class; a template leaves out the parts it doesn't need: portraits, a scroll
/// area, or a second row of buttons.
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
    /// Applies the talk settings, and creates the portraits at the given edges of their parent.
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
    std::vector<Ref<SceneObject>> buttonLayouts; // three buttons per row; the last row takes the rest
    Ref<TalkUINpcCutIn> cutInTemplate;
    float textAnimationTime = 0.02f;

    ProcessExecuter pe{this};
    TalkStringParser talkParser; // the current line; between two lines, the previous one
    TalkEffects effects;
    std::unique_ptr<ICutInAnimation> cutInAnimation; // null if there are no portraits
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

/// The simplest view: plays all tags before the text, and only raises events for its skip and answer buttons.
class MinigameTalkUI : public TalkView {};
