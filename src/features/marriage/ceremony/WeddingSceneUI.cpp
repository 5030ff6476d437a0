/*
 * Drives the HUD of the wedding hall. Init wires the buttons to callbacks that may be set later,
 * and InitStyle lays out the couple's panel by role. Captions, monster lines and the light are
 * each a Process that changes the widgets from Update until its time is up. They run on two
 * executers, one for the light and one shared by both kinds of speech, so a new line ends the
 * previous one while the light goes on. CreateProcessExecuter has to come first, because Replace
 * drops a step when there is no executer.
 */
#include "features/marriage/ceremony/WeddingSceneUI.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/marriage/ceremony/Steps.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/ui/framework/helpers/AlphaValueScaler.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/AnimatedTextShower.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"

COMPONENT(WeddingSceneUI);

static const HudWidgetRow hallDisplay{HudWidget::Wedding, "WeddingSceneUI", HudWidgetRow::KeepLoose<WeddingSceneUI>,
                                      HudWidgetRow::Top::Container, {0, 0, -2}};

using GameObjectUtils::ToUIMeter;

static constexpr float ShortBox = 53.97306f, TallBox = 75.18f; // heights for one line and for more

/// A caption of the master of ceremonies, in a box that fits its width.
class WeddingSceneUI::MCsTalking : public Process {
public:
    MCsTalking(WeddingSceneUI& ui, AnimatedText message, std::string text)
        : ui(ui), message(std::move(message)), text(std::move(text)) {}
    void StartTask() override {
        // Must be set before the box is sized, since GetTextMeshWidth below measures this text.
        ui.messageText->SetText(text);
        ui.messageBoxRoot->SetActive(true);
        // The margin of 10 is added before the conversion, so it is in the unit of the mesh width.
        ui.messageBoxSprite->SetDimensions(
            {ToUIMeter(ui.messageText->GetTextMeshWidth() + 10), message.LineCount() < 2 ? ShortBox : TallBox});
        ui.messageTextShower->Appear(message);
    }
    void Update(float dt) override {
        elapsedTime += dt;
        const float whole = message.TotalTime();
        // The curve is read at the share of time that has passed: 1 s into a caption of 4 s, at
        // 0.25. The last frame may overshoot, so the share is clamped to 1.
        ui.messageTextAlphaScaler->SetAlphaValue(ui.messageTextFadingCurve.Evaluate(Clamp01(elapsedTime / whole)));
        if (elapsedTime > whole) {
            SetState(ProcessState::Finish);
            StopTask();
        }
    }
    void StopTask() override {
        ui.messageTextShower->Hide();
        ui.messageBoxRoot->SetActive(false);
    }

private:
    // A plain reference, so the UI has to outlive the step.
    WeddingSceneUI& ui;
    AnimatedText message;
    std::string text;
    float elapsedTime = 0;
};

/// A line of the monster. The speech bubble grows and later shrinks; a loud one shakes.
class WeddingSceneUI::MonstersTalking : public Process {
public:
    MonstersTalking(WeddingSceneUI& ui, float appearTime, bool isNormal, AnimatedText text)
        : ui(ui), text(std::move(text)), appearTime(appearTime), isNormal(isNormal) {}
    void StartTask() override {
        ui.balloonRoot->SetActive(true);
        ui.normalBalloon->Object().SetActive(isNormal);
        ui.loudBalloon->SetActive(!isNormal);
        ui.animatedTextShower->Appear(text);
        // With an appearTime of 0 the bubble has its full size at once, and Update never reaches
        // the division by appearTime.
        SetScale(appearTime > 0 ? ui.balloonAppearCurve.Evaluate(0) : 1);
        if (!isNormal) return;
        // The sprite's object has a scale of its own, which is divided out: at a scale of 2, a
        // wanted width of 100 is set as 50. The scale must not be zero.
        const float scale = ui.normalBalloon->Object().LocalScale().x;
        ui.normalBalloon->SetDimensions(
            {ToUIMeter(ui.animatedTextShower->Width + 20) / scale, ui.normalBalloon->Dimensions().y});
    }
    void Update(float dt) override {
        constexpr float disappearTime = 0.3f;
        elapsedTime += dt;
        const float timeToFinish = text.TotalTime(), timeToDisappear = timeToFinish - disappearTime;
        // Shrinking is part of the total time and reads the growth curve backwards. With an
        // appearTime of 0.2 and a total of 3, the bubble grows until 0.2, stays until 2.7 and is
        // gone at 3; at 2.85 the curve is read at 0.5. Growth is tested first, so an appearTime
        // beyond the total delays the end until the bubble has grown.
        if (elapsedTime < appearTime) SetScale(ui.balloonAppearCurve.Evaluate(Clamp01(elapsedTime / appearTime)));
        else if (elapsedTime < timeToDisappear) SetScale(1);
        else if (elapsedTime < timeToFinish)
            SetScale(ui.balloonAppearCurve.Evaluate(1 - Clamp01((elapsedTime - timeToDisappear) / disappearTime)));
        else {
            SetState(ProcessState::Finish);
            StopTask();
        }
        if (isNormal) return;
        // Moves the balloon part of the way from its current place to a new random point in each
        // frame, which is softer than jumping there. With a weight of 0.3, an x of 0.2 and a
        // target of 0.6 give 0.32.
        const Vector2 shaken =
            Lerp(ui.loudBalloon->LocalPosition().XY(), InUnitDisc() * ui.balloonShakeRadius, ui.balloonShakeWeight);
        ui.loudBalloon->SetLocalPosition({shaken.x, shaken.y, 0});
    }
    void StopTask() override {
        ui.animatedTextShower->Hide();
        ui.balloonRoot->SetActive(false);
    }

private:
    void SetScale(float scale) { ui.balloonRoot->SetLocalScale({scale, scale, 1}); }
    WeddingSceneUI& ui;
    AnimatedText text;
    float appearTime, elapsedTime = 0;
    bool isNormal;
};

/// A light that fades in, stays for a while, and fades out.
class WeddingSceneUI::ShowBackboardProcess : public Process {
public:
    ShowBackboardProcess(WeddingSceneUI& ui, float showingTime) : ui(ui), showingTime(showingTime) {}
    void StartTask() override {
        // A copy is shown, so its alpha and layer can change without touching the template, and
        // StopTask can destroy it.
        shown = Instantiate(ui.backboard, &ui.Object());
        shown->Object().SetLocalPosition({0, 0, -3});
        GameObjectUtils::SetLayerRecursively(shown, "Default");
        shown->Object().SetActive(true);
        // Transparent before the first Update, so that the light doesn't flash at the template's
        // alpha.
        SetAlpha(0);
    }
    void Update(float dt) override {
        timer += dt;
        // `out` is the time since the fade-out began, and negative before that. With an
        // appearingTime of 0.5 and a showingTime of 2, the light rises until 0.5, stays until 2.5
        // and is gone at 3. An appearingTime of 0 skips both divisions.
        const float fade = ui.appearingTime, out = timer - fade - showingTime;
        if (timer < fade) SetAlpha(ui.apperingCurve.Evaluate(timer / fade));
        else if (out < 0) SetAlpha(ui.apperingCurve.Evaluate(1));
        else if (out < fade) SetAlpha(1 - ui.apperingCurve.Evaluate(out / fade));
        else {
            SetState(ProcessState::Finish);
            StopTask();
        }
    }
    // There is no copy yet if the step is stopped before StartTask.
    void StopTask() override { Destroy(shown ? Ref(&shown->Object()) : nullptr); }

private:
    void SetAlpha(float share) { shown->SetAlpha(share * ui.maximumAlphaValue); }
    WeddingSceneUI& ui;
    float showingTime, timer = 0;
    Ref<Kit2dSprite> shown;
};

Ref<WeddingSceneUI> WeddingSceneUI::OfField() {
    const auto object = BattleFieldUI::Instance()->ObjectOf(HudWidget::Wedding);
    return object ? object->Get<WeddingSceneUI>() : nullptr;
}

void WeddingSceneUI::NameFields(Fields& f) {
    f("upperPanelRoot", upperPanelRoot);
    f("upperPanelSprite", upperPanelSprite);
    f("startWeddingButtonRoot", startWeddingButtonRoot);
    f("startWeddingButton", startWeddingButton);
    f("disabledStartWeddingButton", disabledStartWeddingButton);
    f("readyButton", readyButton);
    f("cancelReadyButton", cancelReadyButton);
    f("inviteButton", inviteButton);
    f("upperPanelToggle", upperPanelToggle);
    InPixels(f, "upperPanelHidePos", upperPanelHidePos);
    InPixels(f, "toggleButtonPosOnTwoItem", toggleButtonPosOnTwoItem);
    InPixels(f, "toggleButtonPosOnThreeItem", toggleButtonPosOnThreeItem);
    InPixels(f, "itemDistance", itemDistance);
    f("tossPanelRoot", tossPanelRoot);
    f("tossBouquetButton", tossBouquetButton);
    f("instantInviteButton", instantInviteButton);
    f("balloonRoot", balloonRoot);
    f("normalBalloon", normalBalloon);
    f("loudBalloon", loudBalloon);
    f("animatedTextShower", animatedTextShower);
    f("balloonAppearCurve", balloonAppearCurve);
    InPixels(f, "balloonShakeRadius", balloonShakeRadius);
    f("balloonShakeWeight", balloonShakeWeight);
    f("messageBoxRoot", messageBoxRoot);
    f("messageText", messageText);
    f("messageTextShower", messageTextShower);
    f("messageTextAlphaScaler", messageTextAlphaScaler);
    f("messageBoxSprite", messageBoxSprite);
    f("messageTextFadingCurve", messageTextFadingCurve);
    f("backboard", backboard);
    f("apperingCurve", apperingCurve);
    f("maximumAlphaValue", maximumAlphaValue);
    f("appearingTime", appearingTime);
}

void WeddingSceneUI::Init() {
    Object().SetActive(false);
    // Takes a pointer to the member instead of the callback, so that each click reads its current
    // value. Callbacks can therefore be set, replaced or cleared after Init, and a click does
    // nothing while the member is empty.
    const auto wire = [this](const Ref<CommonButton>& button, Action WeddingSceneUI::*action) {
        button->Init(this, [this, action] {
            if (const Action run = this->*action) run(); // copied, since the call may clear the member
        });
    };
    // Both ready buttons share a callback without arguments, so whoever sets it has to keep track
    // of whether the player is ready.
    wire(readyButton, &WeddingSceneUI::onReadyButtonClicked);
    wire(cancelReadyButton, &WeddingSceneUI::onReadyButtonClicked);
    wire(startWeddingButton, &WeddingSceneUI::onClickStartWedding);
    wire(inviteButton, &WeddingSceneUI::onClickInviteButton);
    wire(instantInviteButton, &WeddingSceneUI::onClickInviteButton);
    wire(tossBouquetButton, &WeddingSceneUI::onClickTossBouquetButton);
    upperPanelToggle->Init(this, &WeddingSceneUI::SlidePanel);
}

// The couple's panel.

void WeddingSceneUI::SlidePanel() {
    // The second tap of a double tap would undo the slide of the first.
    if (DoubleTap::IsSecondHalf()) return;
    isPanelAway = !isPanelAway;
    upperPanelRoot->SetLocalPosition({0, isPanelAway ? upperPanelHidePos : 0, 0});
}

void WeddingSceneUI::InitStyle(RoleType roleType) {
    const bool isGuest = roleType == RoleType::Attendant, isGroom = roleType == RoleType::Groom;
    upperPanelRoot->SetActive(!isGuest);
    upperPanelToggle->Object().SetActive(!isGuest);
    if (isGuest) return;
    // SlidePanel toggles, so the flag has to be true beforehand for the panel to come into view.
    isPanelAway = true;
    SlidePanel();
    startWeddingButtonRoot->SetActive(isGroom);
    SetStyleOfReadyBtn(false, false);
    upperPanelSprite->SetSprite(isGroom ? "window_04" : "window_05");
    // Room for three buttons for the groom and two for the bride. The 16 is added after the
    // conversion, so it is already in UI metres.
    const float width = ToUIMeter(itemDistance * (isGroom ? 3 : 2)) + 16;
    upperPanelSprite->SetDimensions({width, upperPanelSprite->Dimensions().y});
    GameObjectUtils::SetLocalPositionX(upperPanelToggle,
                                       isGroom ? toggleButtonPosOnThreeItem : toggleButtonPosOnTwoItem);

    // Centred next to each other: start, ready, invite.
    const float first = isGroom ? -itemDistance : -itemDistance / 2;
    // With an itemDistance of 16, the groom's buttons are at -16, 0 and 16, and the bride's two at
    // -8 and 8.
    if (isGroom) GameObjectUtils::SetLocalPositionX(startWeddingButtonRoot, first);
    const float next = isGroom ? first + itemDistance : first;
    // Both take the same place, as SetStyleOfReadyBtn shows just one of them at a time.
    for (const auto& each : {readyButton, cancelReadyButton}) GameObjectUtils::SetLocalPositionX(each, next);
    GameObjectUtils::SetLocalPositionX(inviteButton, next + itemDistance);
}

void WeddingSceneUI::HideUpperPanel() {
    upperPanelRoot->SetActive(false);
    upperPanelToggle->Object().SetActive(false);
}

void WeddingSceneUI::SetStyleOfReadyBtn(bool isReady, bool isStartable) {
    readyButton->Object().SetActive(!isReady);
    cancelReadyButton->Object().SetActive(isReady);
    startWeddingButton->Object().SetActive(isStartable);
    disabledStartWeddingButton->SetActive(!isStartable);
}

void WeddingSceneUI::SetActiveTossBouquetButton(bool value) { tossPanelRoot->SetActive(value); }
void WeddingSceneUI::SetActiveInviteButton(bool value) { instantInviteButton->Object().SetActive(value); }

// Display.

void WeddingSceneUI::CreateProcessExecuter(Ref<Component> owner) {
    // Steps still running on the old executers are stopped first, so that their StopTask can clear
    // the screen.
    StopProcess();
    subProcessExecuter = std::make_unique<ProcessExecuter>(owner);
    processExecuter = std::make_unique<ProcessExecuter>(owner);
}

void WeddingSceneUI::StopProcess() {
    // Each pointer is moved out before its steps are stopped. If stopping a step asks for a new
    // line or light, Replace finds null and drops it.
    for (auto* each : {&subProcessExecuter, &processExecuter})
        if (const auto stopped = std::move(*each)) stopped->StopProcess();
}

void WeddingSceneUI::Replace(ProcessExecuter* player, std::shared_ptr<Process> step) {
    if (!player) return;
    // The old step has to stop before the new one starts: captions share their widgets, and a
    // later StopTask would hide the new text.
    player->StopProcess();
    player->AddProcess(std::move(step));
    player->StartProcess(true);
}

void WeddingSceneUI::ShowBackboard(float showingTime) {
    Replace(subProcessExecuter.get(), std::make_shared<ShowBackboardProcess>(*this, showingTime));
}
void WeddingSceneUI::ShowMCMessage(const AnimatedText& message, const std::string& text) {
    Replace(processExecuter.get(), std::make_shared<MCsTalking>(*this, message, text));
}
void WeddingSceneUI::ShowMonsterShouting(float balloonAppearingTime, bool useNormalBalloon, const AnimatedText& text) {
    Replace(processExecuter.get(),
            std::make_shared<MonstersTalking>(*this, balloonAppearingTime, useNormalBalloon, text));
}
void WeddingSceneUI::StopMCAndMonsterTalking() {
    // Keeps the executer, so another line can follow, whereas StopProcess gives it up until
    // CreateProcessExecuter is called again. The light goes on.
    if (processExecuter) processExecuter->StopProcess();
}
