/*
 * Shows the outcome of using a piece, which is already decided when the window opens. SetScreen
 * fills in the texts from the request, then queues steps in pe: with animation, the sparks and the
 * darkening mask run side by side, and after them the popup grows. TimedStep drives the mask and
 * the popup through callbacks, and ends both in their final look even when cut short. Closing the
 * window stops the queue, and the back button waits for it.
 */
#include "features/items/improve/puzzle/PuzzleEnchantResultUI.h"

#include "engine/Lerp.h"
#include "features/items/improve/puzzle/SparkFlight.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

COMPONENT(PuzzleEnchantResultUI);

static constexpr int GrownText = 269623, BrokenText = 269625;

namespace {

/// Calls `show` with the elapsed fraction of its time. The last call always passes 1, even if the step is interrupted.
class TimedStep : public Process {
public:
    using Show = std::function<void(float)>;
    TimedStep(float time, std::function<void()> begin, Show show, std::function<void()> end)
        : time(time), begin(std::move(begin)), show(std::move(show)), end(std::move(end)) {}
    void StartTask() override {
        begin();
        show(0);
    }
    // With a time of 0.5 and frames of 0.2, this shows 0.4, then 0.8, and finishes on the third
    // frame, when 0.6 has passed. A time of 0 finishes on the first update, before the division is
    // reached.
    void Update(float dt) override {
        elapsed += dt;
        if (elapsed >= time) return Finish();
        show(elapsed / time);
    }
    void StopTask() override { Finish(); }
    void OnExecutorStop() override { Finish(); }

private:
    // Reached when the time is up, when the step is stopped and when its executor stops. The check
    // lets the final show and end run just once, and the state is set before them so that a call
    // back into here returns at once.
    void Finish() {
        if (IsFinished()) return;
        SetState(ProcessState::Finish);
        show(1);
        end();
    }
    float time, elapsed = 0;
    std::function<void()> begin;
    Show show;
    std::function<void()> end;
};

// A socket at level 0 gets a dash and the option's name without a value. At level 2 the line reads
// "LV 2. name : value", with the level and the value coloured.
std::string SocketLine(const OptionGameData& option, const PuzzleEnchantInfo& socket) {
    std::string name, value;
    option.GetOptionStr(socket.Accumulation, name, value);
    if (socket.Level == 0) return Format("LV -. {0}", name);
    return Format("LV [0F3F0F3F]{0}[/c]. {1} : [0F3F0F3F]{2}[/c]", socket.Level, name, value);
}

} // namespace

void PuzzleEnchantResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("slotRoot", slotRoot);
    f("resultPopupRoot", resultPopupRoot);
    f("changeInfoPanel", changeInfoPanel);
    f("particleRoot", particleRoot);
    f("resultParticleRoot", resultParticleRoot);
    f("bgMask", bgMask);
    f("uiNameBGSprite", uiNameBGSprite);
    f("uiNameText", uiNameText);
    f("nameText", nameText);
    f("optionTexts", optionTexts);
    f("maskAnimationTime", maskAnimationTime);
    f("maskAlphaCurve", maskAlphaCurve);
    f("slotEffectTime", slotEffectTime);
    f("particleArivingTime", particleArivingTime);
    f("particleAnimationTime", particleAnimationTime);
    f("particleShootAngle", particleShootAngle);
    f("particleShootSpeedFactor", particleShootSpeedFactor);
    f("totalParticleCount", totalParticleCount);
    f("particleCountPerSec", particleCountPerSec);
    f("popupAnimationTime", popupAnimationTime);
    f("popupShowingCurve", popupShowingCurve);
}

// The request must hold IS_SUCCESS, TARGET_ITEM and USE_ANIMATION. The three option entries are
// read only on success, and the two slot positions only with animation, so a caller may leave them
// out otherwise.
void PuzzleEnchantResultUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    const bool isSuccess = request.GetValue<bool>("IS_SUCCESS");
    const auto item = request.GetValue<std::shared_ptr<UserItemData>>("TARGET_ITEM");
    // The slot is created once and filled again when the window is reused.
    if (!slot) slot = Instantiate(CommonSlotTemplate(), slotRoot);
    slot->Object().SetLocalPosition({});
    slot->Init(item);
    nameText->SetText(item->m_Data->m_strName);
    uiNameBGSprite->SetSprite(isSuccess ? "c_tag_2" : "c_tag_1");
    uiNameText->SetText(cText::GetText(isSuccess ? GrownText : BrokenText));
    changeInfoPanel->SetActive(isSuccess);
    if (isSuccess) {
        const auto& option = *request.GetValue<const OptionGameData*>("OPTION");
        optionTexts[0]->SetText(SocketLine(option, request.GetValue<PuzzleEnchantInfo>("PREV_OPTION")));
        optionTexts[1]->SetText(SocketLine(option, request.GetValue<PuzzleEnchantInfo>("NEXT_OPTION")));
    }

    // Both stay hidden until the step that owns them begins. Without animation the mask isn't
    // shown at all.
    resultPopupRoot->SetActive(false);
    bgMask->Object().SetActive(false);
    if (request.GetValue<bool>("USE_ANIMATION")) {
        const SparkFlight::Look sparks{totalParticleCount,      particleCountPerSec, particleAnimationTime,
                                       particleArivingTime,     slotEffectTime,      particleShootAngle,
                                       particleShootSpeedFactor};
        // The mask follows its curve until the time is up, then gets an alpha of exactly 1,
        // whatever value the curve ends on.
        pe.AddParallelProcesses(
            {std::make_shared<SparkFlight>(particleRoot, request.GetValue<Vector3>("PUZZLE_SLOT_POS"),
                                           request.GetValue<Vector3>("TARGET_SLOT_POS"), sparks),
             std::make_shared<TimedStep>(
                 maskAnimationTime, [this] { bgMask->Object().SetActive(true); },
                 [this](float part) { bgMask->SetAlpha(part < 1 ? maskAlphaCurve.Evaluate(part) : 1); }, [] {})});
    }
    // Runs when the popup's step begins, so neither the panel nor the sound gives the outcome away
    // while the sparks are flying.
    const auto appear = [this, isSuccess] {
        resultPopupRoot->SetActive(true);
        SoundManager::Instance()->PlayUISE(isSuccess ? E_SOUND_PLAY_CONDITION::UI_ENCHANT_SUCCESS
                                                     : E_SOUND_PLAY_CONDITION::UI_ENCHANT_FAILURE);
    };
    // The clamp keeps a curve that overshoots to 1.2 at full size, and the last call sets exactly
    // 1 without asking the curve.
    const auto grow = [this](float part) {
        const float size = part < 1 ? Clamp01(popupShowingCurve.Evaluate(part)) : 1;
        resultPopupRoot->SetLocalScale({size, size, 1});
    };
    // Comes after the popup has reached full size. A broken piece gets no effect, just its sound.
    const auto celebrate = [this, isSuccess] {
        if (isSuccess)
            EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Result_Yellow", resultParticleRoot, false);
    };
    pe.AddProcess(std::make_shared<TimedStep>(popupAnimationTime, appear, grow, celebrate));
    pe.StartProcess(true);
}

// The steps are stopped before the base class closes the window, because stopping a TimedStep
// still calls its show and end, which use the window's objects.
void PuzzleEnchantResultUI::Close() {
    pe.StopProcess();
    OrvaneUIControl::Close();
}

// Does nothing while steps are running, so the player can't skip the animation with the back
// button.
bool PuzzleEnchantResultUI::OnClickBackBtn() {
    if (!pe.IsRunning()) Close();
    return false;
}
