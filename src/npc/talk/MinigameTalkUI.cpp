/*
 * Shows a conversation line by line, with typed text, voice and screen effects. SetConversation
 * stores the lines, MoveNext starts one of them and OnFrame types it out. FinishTalkAnim completes
 * the typing, while Skip runs through all that is left. Tags in a line change masks, remove NPCs
 * or start effects before its text appears. Init must come before a mask is taken away, since it
 * saves the background's own colour.
 */
#include "npc/talk/MinigameTalkUI.h"

#include "core/config/CustomConfig.h"
#include "core/config/DefaultConfigSetting.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "npc/NPCManager.h"
#include "presentation/BattleDisplay.h"
#include "presentation/SoundManager.h"
#include "ui/widgets/text/CustomTextMesh.h"
#include "ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(MinigameTalkUI);

// This types 50 steps a second. A line counts as talking for at least 0.3 seconds, the time of 15
// steps.
static constexpr float SecondsPerCharacter = 0.02f, ShortestLine = 0.3f;
static constexpr const char* VoiceKey = "CharacterVoiceScenario";

void MinigameTalkUI::NameFields(Fields& f) {
    f("background", background);
    f("colorMask", colorMask);
    f("nameText", nameText);
    f("talkText", talkText);
    f("skipButton", skipButton);
    f("buttonTemplate", buttonTemplate);
    f("buttonLayout", buttonLayout);
}

void MinigameTalkUI::Init() {
    // A second call does nothing, so the click isn't registered twice and a masked background
    // isn't saved as the original.
    if (std::exchange(doOnceFlag, true)) return;
    originBackMaskColor = background->Color();
    skipButton->OnClick.Add(this, [this] { SendTalkUIEvent(TalkUIEvent::OnClickSkip); });
}

// ---- Lines

void MinigameTalkUI::SetConversation(std::vector<NpcTalkData> lines, int voice) {
    OffFadeEffect();
    // Nothing is shown yet; the first line waits for MoveNext.
    talkDataList = std::move(lines), nextTalkIndex = 0, baseSoundEffect = voice;
    IsTalking = false;
    nameText->SetText(""), talkText->SetText("");
}

// Tells whether another line follows the one just started. With two lines the calls give true,
// then false; a third gives false and changes nothing.
bool MinigameTalkUI::MoveNext() {
    if (nextTalkIndex == talkDataList.size()) return false;
    // The old fade ends before PlayTags, which may start a new one.
    OffFadeEffect();
    StopScenarioVoice();
    const NpcTalkData& line = talkDataList[nextTalkIndex++];
    talkParser.Parse(line);
    PlayTags(false);
    PlayScenarioVoice(line);
    nameText->SetText(line.NpcName()), talkText->SetText("");
    spanningText = talkParser.GetSpanningText(), elapsedTime = 0;
    IsTalking = true;
    return nextTalkIndex < talkDataList.size();
}

void MinigameTalkUI::OnFrame() {
    if (!IsTalking) return;
    elapsedTime += Clock::UnscaledDeltaTime();
    // At 0.05 seconds, 0.05 / 0.02 = 2.5 makes 2 steps, so entry 1 is shown. Each entry is a whole
    // text to show, not a piece to append. The cap keeps the index in range after the last step.
    const size_t typed = std::min(static_cast<size_t>(elapsedTime / SecondsPerCharacter), spanningText.size());
    if (typed) talkText->SetText(spanningText[typed - 1]);
    // Even an empty line stays in the talking state until ShortestLine has passed.
    IsTalking = typed < spanningText.size() || elapsedTime < ShortestLine;
}

void MinigameTalkUI::FinishTalkAnim() {
    // A line that has already finished, or has no text, is left as it is.
    if (std::exchange(IsTalking, false) && !spanningText.empty()) talkText->SetText(spanningText.back());
}

void MinigameTalkUI::Skip() {
    OffFadeEffect();
    FinishTalkAnim();
    // With the last line already begun, skipping just completes its typing and lets its voice go
    // on.
    if (nextTalkIndex == talkDataList.size()) return;
    // The tags of the passed lines still play, in order, so masks and removed NPCs end up as if
    // each line had been shown.
    StopScenarioVoice();
    while (nextTalkIndex < talkDataList.size()) talkParser.Parse(talkDataList[nextTalkIndex++]), PlayTags(true);
    nameText->SetText(talkDataList.back().NpcName());
    // The parser was last given the final line, so this is that line's full text.
    talkText->SetText(talkParser.GetTalkText());
}

// ---- Tags

void MinigameTalkUI::PlayTags(bool playStateTagOnly) {
    using Type = CommonTalkTag::TagType;
    // Tags run in their order in the line, so of several masks the last one stays.
    for (const TagInfo& each : talkParser.GetTalkTags()) {
        const Type type = each.tag->tagType;
        if (type == Type::FrontMask) SetColorMask(2, each.strValue);
        if (type == Type::MidMask) SetColorMask(1, each.strValue);
        if (type == Type::BackMask) SetColorMask(0, each.strValue);
        if (type == Type::RemoveNPC)
            if (const auto npc = NPCManager::Instance()->GetNpcControl(static_cast<int>(each.value)))
                npc->Object().SetActive(false);
        // When skipping, shakes, fades and flashes are left out, as they would pile up in one
        // frame.
        if (playStateTagOnly) continue;
        const auto display = BattleDisplay::Instance();
        if (type == Type::ShakeScreen)
            display->bd_ShakeObj.Play(&Object(), BattleDisplay::AnimCurveType::EXPONENTIAL, each.value);
        if (type != Type::FadeFX && type != Type::FlashFX) continue;
        (type == Type::FadeFX ? display->bd_FadeEffect : display->bd_FlashEffect)
            .Play(BattleDisplay::eOrvaneCameraType::UI, BattleDisplay::AnimCurveType::POSITIVE_SKEW, each.value, 0, 1,
                  Object().Position().z - 100);
        // Remembered so that OffFadeEffect knows there is something to reset.
        isFadeFlash = true;
    }
}

void MinigameTalkUI::OffFadeEffect() {
    // Without a fade or flash from this talk, the shared effects are left alone. The flag doesn't
    // tell which of the two ran, so both are reset.
    if (!std::exchange(isFadeFlash, false)) return;
    BattleDisplay::Instance()->bd_FadeEffect.Reset();
    BattleDisplay::Instance()->bd_FlashEffect.Reset();
}

// Letters count from 11, so that F is full.
static bool GetHexToDecimal(char ch, float& color) {
    // A negative char would be undefined behaviour in isxdigit, hence the cast.
    const auto digit = static_cast<unsigned char>(ch);
    if (!std::isxdigit(digit)) return false;
    // '8' gives 8 / 16 = 0.5 and 'F' gives (5 + 11) / 16 = 1. The comma stores the colour first
    // and then returns true.
    return color = static_cast<float>(std::isdigit(digit) ? digit - '0' : std::toupper(digit) - 'A' + 11) / 16, true;
}

void MinigameTalkUI::SetColorMask(int maskArrIndex, const std::string& maskColor) {
    constexpr Color clear{0, 0, 0, 0};
    constexpr float maskArr[] = {-1, -3, -6};
    // Gives the background its saved colour back and clears the mask, whichever index was passed.
    if (maskColor.empty() || maskColor == "-1") return background->SetColor(originBackMaskColor), colorMask->SetColor(clear);
    const Vector3 place = colorMask->Object().LocalPosition();
    // Only the depth changes: index 0 goes to -1, 1 to -3 and 2 to -6. Other indices would read
    // outside the array.
    colorMask->Object().SetLocalPosition({place.x, place.y, maskArr[maskArrIndex]});
    Color color;
    // "F008" reads as red 1, green 0, blue 0 and alpha 0.5. Characters after the fourth are
    // ignored. A short text or a wrong digit makes the mask clear, and the background is cleared
    // too.
    const bool reads = maskColor.size() >= 4 && GetHexToDecimal(maskColor[0], color.r) &&
                       GetHexToDecimal(maskColor[1], color.g) && GetHexToDecimal(maskColor[2], color.b) &&
                       GetHexToDecimal(maskColor[3], color.a);
    background->SetColor(clear);
    colorMask->SetColor(reads ? color : clear);
}

// ---- Voice

void MinigameTalkUI::PlayScenarioVoice(const NpcTalkData& talkData) {
    using Sound = SoundManager;
    // A voice below 1 means one file for each line: talker 12 with message 345 plays "12_345".
    // From 1 up, the number is a sound condition, played only with the voice setting tested below.
    if (baseSoundEffect < 1)
        Sound::Instance()->PlayFile(Format("{0}_{1}", talkData.TalkerID, talkData.Message_id), Sound::Group::UI,
                                    Sound::Channel::CV_SCENARIO, Sound::Cache::Stop, VoiceKey);
    else if (CustomConfig::DefaultConfigSetting()->UseVoice() == DefaultConfigSetting::UseVoiceState::Halden_JapanCV)
        Sound::Instance()->Play(static_cast<E_SOUND_PLAY_CONDITION>(baseSoundEffect), Sound::Group::UI,
                                Sound::Channel::CV_2D, Sound::Cache::Map, nullptr, false,
                                std::to_string(talkData.TalkerID), 1);
}

void MinigameTalkUI::StopScenarioVoice() {
    // Channel and key must match those that PlayScenarioVoice gives to the voice files.
    SoundManager::Instance()->Stop(SoundManager::Channel::CV_SCENARIO, VoiceKey);
}

// ---- Buttons

void MinigameTalkUI::SetActiveSkip(bool value) { skipButton->Object().SetActive(value); }

// Returns the button's index in buttonList, which the other button methods take. Buttons are
// reused: after RemoveAllButtons the next call gives 0 again and makes no new instance. The button
// starts hidden.
int MinigameTalkUI::AddButton() {
    if (nextButtonID == std::ssize(buttonList)) {
        buttonList.push_back(Instantiate(buttonTemplate, buttonLayout));
        // The id is fixed here for good, which holds because buttons are never taken out of the
        // list.
        buttonList.back()->Init(nextButtonID, [this](int id) { SendTalkUIEvent(TalkUIEvent::OnButtonClicked, id); });
    }
    SetActiveButton(nextButtonID, false);
    return nextButtonID++;
}

void MinigameTalkUI::RemoveAllButtons() {
    // The instances stay in the list, hidden, for AddButton to hand out again.
    for (const auto& each : buttonList) each->Object().SetActive(false);
    nextButtonID = 0;
}

void MinigameTalkUI::SetButtonStyle(int buttonID, const std::string& label, TalkUIButtonStyle style, int data1,
                                    int data2) {
    // An id outside the list throws, here and in SetActiveButton.
    buttonList.at(buttonID)->SetStyle(label, style, data1, data2);
}

void MinigameTalkUI::SetActiveButton(int buttonID, bool value) { buttonList.at(buttonID)->Object().SetActive(value); }
