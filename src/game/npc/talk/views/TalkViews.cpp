#include "game/npc/talk/views/TalkViews.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/ExtraDownloadUI.h"
#include "game/npc/talk/views/TalkUINpcCutIn.h"
#include "game/npc/talk/views/TimedProcess.h"
#include "game/npc/talk/views/Typewriter.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Project.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/Lessons.h"

COMPONENT(LandscapeTalkUI);
COMPONENT(PortraitTalkUI);
COMPONENT(MinigameTalkUI);

static constexpr const char* VoiceKey = "CharacterVoiceScenario";

void TalkView::NameFields(Fields& f) {
    f("background", background);
    f("colorMask", colorMask);
    f("nameText", nameText);
    f("talkText", talkText);
    f("skipButton", skipButton);
    f("buttonTemplate", buttonTemplate);
    f("buttonLayouts", buttonLayouts);
    f("textAnimationTime", textAnimationTime);
    f.Optional("touchButton", touchButton);
    f.Optional("downExtraSoundBtn", downExtraSoundBtn);
    f.Optional("cutInTemplate", cutInTemplate);
    f.Optional("talkScroll", talkScroll);
    f.Optional("upArrow", upArrow);
    f.Optional("downArrow", downArrow);
}

// Initialisation.

void TalkView::Init() {
    if (std::exchange(doOnceFlag, true)) return;
    if (upArrow && downArrow) {
        upArrow->SetColor({1, 1, 1, 0});
        downArrow->SetColor({1, 1, 1, 0});
    }
    effects.Init(&Object(), background, colorMask);
    pe.performanceHint = ProcessExecuter::ImmediateStart;
    BindTouches();
    InitForm();
}

void TalkView::BindTouches() {
    const auto bind = [this](const Ref<Kit2dUIItem>& item, TalkUIEvent event) {
        if (item) item->OnClick.Add(this, [=, this] { SendTalkUIEvent(event); });
    };
    bind(skipButton, TalkUIEvent::OnClickSkip);
    bind(touchButton, TalkUIEvent::OnTouchBG);
    bind(downExtraSoundBtn, TalkUIEvent::OnClickExtraBtn);
    const auto lacksVoices = [] {
        return Project::currentType() == ProjectType::Halden_Japan && !Lessons::isPlayingTutorial() &&
               ExtraDownloadUI::CheckUpdate();
    };
    if (downExtraSoundBtn) {
        downExtraSoundBtn->Object().SetActive(lacksVoices());
        // the voices have been downloaded
        Follow(this, lacksVoices, [this] { downExtraSoundBtn->Object().SetActive(false); });
    }
    if (!talkScroll) return;
    talkScroll->ignoreForcedTouchRelease = true;
    // The text area handles its own touches. A tap that doesn't scroll counts as a tap on the background.
    talkScroll->backgroundUIItem->OnDown.Add(this, [this] { scrollAtPress = talkScroll->Value(); });
    talkScroll->backgroundUIItem->OnClick.Add(this, [this] {
        if (IsTalking || std::fabs(talkScroll->Value() - scrollAtPress) < 0.1f) SendTalkUIEvent(TalkUIEvent::OnTouchBG);
    });
}

void TalkView::BuildStage(float Setting::*charSize, RectPos left, RectPos centre, RectPos right) {
    const Setting setting = GetUISetting() ? *GetUISetting() : Setting();
    // adapts the area to the text size, so that the line breaks stay the same
    talkText->textArea = talkText->textArea * (talkText->Size() / setting.*charSize);
    talkText->SetSize(setting.*charSize);

    const bool onSide = setting.showTalkerOnSide;
    std::vector<Ref<TalkUINpcCutIn>> cutIns;
    for (int i = 0; i < (onSide ? 2 : std::max(1, setting.talkerCount)); i++) {
        const auto cutIn = cutIns.emplace_back(Instantiate(cutInTemplate, cutInTemplate->Object().Parent()));
        cutIn->Object().SetActive(true);
        cutIn->Init();
        if (onSide) {
            cutIn->SetLocalPos(0, 0);
            cutIn->FlipX(i == 0);
        }
        cutIn->SetAnchor(!onSide ? centre : i == 0 ? left : right,
                         onSide ? SpriteAnchor::LowerRight : SpriteAnchor::LowerCenter);
    }
    cutInAnimation = onSide ? ICutInAnimation::Side(cutIns[0], cutIns[1]) : ICutInAnimation::Staged(cutIns);
}

// Disabling this component stopped the routine that plays the line.
void TalkView::OnEnable() {
    pe.Resume();
}

void TalkView::Close() {
    StopScenarioVoice();
    effects.OffFadeEffect(); // otherwise a long fade would continue
}

// Lines.

std::string TalkView::NameOf(const NpcTalkData& line) const { return cutInAnimation ? GetName(line) : line.NpcName(); }

void TalkView::SetConversation(std::vector<NpcTalkData> lines, int voice) {
    effects.OffFadeEffect();
    pe.StopProcess();
    talkDataList = std::move(lines);
    nextTalkIndex = 0;
    baseSoundEffect = voice;
    nameText->SetText("");
    talkText->SetText("");
    if (!cutInAnimation || talkDataList.empty()) return;
    talkParser.Parse(talkDataList[0]);
    cutInAnimation->SetInitialTalkers(InitialTalkers());
    nameText->SetText(NameOf(talkDataList[0]));
    talkParser.Clear(); // so that the exits in the first line aren't played before it is shown
}

/// The first line of each talker. Talkers who never speak have no picture, and are left out.
std::vector<NpcTalkData> TalkView::InitialTalkers() const {
    std::vector<int> ids = talkParser.InitialTalkerIDList;
    if (ids.empty())
        for (const NpcTalkData& line : talkDataList)
            if (!std::ranges::count(ids, line.TalkerID)) ids.push_back(line.TalkerID);
    std::vector<NpcTalkData> talks;
    for (const int id : ids)
        if (const auto first = std::ranges::find(talkDataList, id, &NpcTalkData::TalkerID); first != talkDataList.end())
            talks.push_back(*first);
    return talks;
}

bool TalkView::MoveNext() {
    if (nextTalkIndex == talkDataList.size()) return false;
    effects.OffFadeEffect();
    pe.StopProcess();
    StopScenarioVoice();
    const NpcTalkData line = talkDataList[nextTalkIndex++];
    const std::vector<int> exits = talkParser.ExitTalkerIDList; // the talkers who leave after the previous line
    const float exitInterval = talkParser.ExitAnimationInterval;
    talkParser.Parse(line);

    // Plays a line in steps. Creating a step updates the stage's state, so the order matters: a braced list is
    // evaluated from left to right.
    const int talker = line.TalkerID;
    if (!cutInAnimation) pe.AddProcess({SetUIState(true), TagStep(talker, {}), TextStep(line), SetUIState(false)});
    else
        pe.AddProcess({SetUIState(true), TagStep(talker, 0), cutInAnimation->ExitTalker(exits, exitInterval),
                       TagStep(talker, 1), cutInAnimation->EnterTalker(line), TagStep(talker, -1), TextStep(line),
                       SetUIState(false),
                       TimedProcess::Of([this, line] { SendTalkUIEvent(TalkUIEvent::OnTalkAnimEnd, line); })});
    pe.StartProcess(true);
    return nextTalkIndex < talkDataList.size();
}

std::shared_ptr<Process> TalkView::SetUIState(bool isTalking) {
    const auto set = [=, this] { IsTalking = isTalking; };
    return TimedProcess::Of(set, set);
}

/// Plays the line's tags of one timing slot, or all of them. A fade or flash with timing delays the line until it is at
/// its strongest.
std::shared_ptr<Process> TalkView::TagStep(int talkerID, std::optional<int> slot) {
    using Type = CommonTalkTag::TagType;
    std::vector<TagInfo> tags = talkParser.GetTalkTags();
    std::erase_if(tags, [&](const TagInfo& each) { return slot && each.filter != slot; });
    float waitTime = 0;
    for (const TagInfo& each : tags)
        if (slot >= 0 && (each.tag->tagType == Type::FadeFX || each.tag->tagType == Type::FlashFX))
            waitTime = each.value * 0.3f;
    const auto cutIn = cutInAnimation ? cutInAnimation->CutInOf(talkerID) : nullptr;
    const auto play = [=, this](bool playStateTagOnly) {
        for (const TagInfo& each : tags) effects.PlayTag(each, cutIn ? cutIn->ShakeRoot() : nullptr, playStateTagOnly);
    };
    return TimedProcess::Of([=] { play(false); }, [=] { play(true); }, waitTime);
}

std::shared_ptr<Process> TalkView::TextStep(const NpcTalkData& line) {
    const auto step = std::make_shared<Typewriter>();
    step->nameText = nameText;
    step->talkText = talkText;
    step->scroll = talkScroll;
    step->talkerName = NameOf(line);
    step->spanningText = talkParser.GetSpanningText();
    step->textAnimationTime = textAnimationTime;
    step->onStart = [this, line] { PlayScenarioVoice(line); };
    return step;
}

void TalkView::Skip() {
    if (talkScroll) talkScroll->StopTouch();
    effects.OffFadeEffect();
    pe.StopProcess();
    if (nextTalkIndex == talkDataList.size()) return;
    StopScenarioVoice();
    while (nextTalkIndex < talkDataList.size()) {
        const NpcTalkData& line = talkDataList[nextTalkIndex++];
        if (cutInAnimation) { // updates the stage's state, without playing the animations
            cutInAnimation->ExitTalker(talkParser.ExitTalkerIDList, 0);
            cutInAnimation->EnterTalker(line);
        }
        talkParser.Parse(line);
        for (const TagInfo& each : talkParser.GetTalkTags()) effects.PlayTag(each, nullptr, true);
    }
    if (cutInAnimation) cutInAnimation->ApplyCurStage();
    TextStep(talkDataList.back())->OnExecutorStop(); // shows the complete line
}

// The arrows show where there is more text.
void TalkView::OnFrame() {
    if (!upArrow || !downArrow || !talkScroll) return;
    const bool scrolls = talkScroll->ContentLength() > talkScroll->VisibleAreaLength();
    const auto fade = [](Kit2dSprite& arrow, bool on) {
        arrow.SetAlpha(std::lerp(arrow.Color().a, on ? 1.f : 0.f, 0.4f));
    };
    fade(*upArrow, scrolls && talkScroll->Value() != 0);
    fade(*downArrow, scrolls && talkScroll->Value() != 1);
}

// Voices.

void TalkView::PlayScenarioVoice(const NpcTalkData& talkData) const {
    using Sound = SoundManager;
    if (baseSoundEffect < 1)
        Sound::Instance()->PlayFile(Format("{0}_{1}", talkData.TalkerID, talkData.Message_id), Sound::Group::UI,
                                    Sound::Channel::CV_SCENARIO, Sound::Cache::Stop, VoiceKey);
    else if (CustomConfig::DefaultConfigSetting()->UseVoice() == DefaultConfigSetting::UseVoiceState::Halden_JapanCV)
        Sound::Instance()->Play(static_cast<E_SOUND_PLAY_CONDITION>(baseSoundEffect), Sound::Group::UI,
                                Sound::Channel::CV_2D, Sound::Cache::Map, nullptr, false,
                                std::to_string(talkData.TalkerID), 1);
}

void TalkView::StopScenarioVoice() { SoundManager::Instance()->Stop(SoundManager::Channel::CV_SCENARIO, VoiceKey); }

// Buttons.

void TalkView::SetActiveSkip(bool value) { skipButton->Object().SetActive(value); }

int TalkView::AddButton() {
    if (nextButtonID == std::ssize(buttonList)) {
        const auto& row = buttonLayouts.at(std::min(buttonList.size() / 3, buttonLayouts.size() - 1));
        buttonList.push_back(Instantiate(buttonTemplate, row));
        buttonList.back()->Init(nextButtonID, [this](int id) { SendTalkUIEvent(TalkUIEvent::OnButtonClicked, id); });
    }
    SetActiveButton(nextButtonID, false);
    return nextButtonID++;
}

void TalkView::RemoveAllButtons() {
    for (const auto& each : buttonList) each->Object().SetActive(false);
    nextButtonID = 0;
}

void TalkView::SetButtonStyle(int buttonID, const std::string& label, TalkUIButtonStyle style, int data1, int data2) {
    buttonList.at(buttonID)->SetStyle(label, style, data1, data2);
}

void TalkView::SetActiveButton(int buttonID, bool value) {
    buttonList.at(buttonID)->Object().SetActive(value);
    ExpandButtonColliderIfNeed();
}

// A single button gets a larger touch area.
void TalkView::ExpandButtonColliderIfNeed() {
    const auto shows = [](const Ref<TalkUIButton>& button) { return button->Object().ActiveSelf(); };
    const bool alone = std::ranges::count_if(buttonList, shows) == 1;
    for (const auto& each : buttonList) each->SetPadding(alone && shows(each) ? Vector2{-10, -10} : Vector2{});
}
