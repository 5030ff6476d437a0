#include "features/marriage/ceremony/MonsterInterrupt.h"

#include "engine/Format.h"
#include "engine/Lerp.h"
#include "engine/Template.h"
#include "engine/draw/Material.h"
#include "engine/models/Animation.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/marriage/ceremony/CeremonyTasks.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "game/character/player/UIInputManager.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

#include <numbers>

using enum WeddingStep;

namespace {

constexpr float Floor = WeddingProcedureContext::DummyMovingStartPos.y;

/// Shared by the steps of this scene. Destroys the monster at the end.
struct Cinematic {
    explicit Cinematic(WeddingProcedureContext& wedding) : wedding(wedding) {}
    ~Cinematic() { Reset(); }
    void Reset() {
        for (Ref<SceneObject>* each : {&monster, &effect, &cameraTarget}) Destroy(std::exchange(*each, nullptr));
        materials.clear();
    }
    void Paint(Color color, Color outline) {
        for (const auto& each : materials) {
            each->SetColor("_Color", color);
            each->SetColor("_OutlineColor", outline);
        }
    }
    void SetZoom(float zoom) {
        if (wedding.Camera && wedding.Camera->tkCamera) wedding.Camera->tkCamera->SetZoomFactor(zoom);
    }
    float Zoom() const {
        return wedding.Camera && wedding.Camera->tkCamera ? wedding.Camera->tkCamera->ZoomFactor() : 1;
    }
    void MoveAll(Vector3 by) {
        for (const auto& each : {monster, cameraTarget}) each->SetLocalPosition(each->LocalPosition() + by);
    }

    WeddingProcedureContext& wedding;
    Ref<SceneObject> monster; // parent of the model; this object moves and shakes
    Ref<SceneObject> effect, cameraTarget;
    std::vector<std::shared_ptr<Material>> materials; // used only by this monster
};
using Shared = std::shared_ptr<Cinematic>;

/// Base class for steps that take some time.
class Interruption : public Process {
public:
    explicit Interruption(Shared cinematic) : cinematic(std::move(cinematic)) {}
    void StartTask() override {}
    void Update(float dt) override {
        elapsedTime += dt;
        Play(dt);
    }
    void StopTask() override {}

protected:
    virtual void Play(float dt) = 0;
    void Finish() { SetState(ProcessState::Finish); }
    WeddingSceneUI* Screen() const { return cinematic->wedding.SceneUI.Get(); }
    Shared cinematic;
    float elapsedTime = 0;
};

/// Shows or hides the chat and the controls, except for the potion button, which is always hidden in the hall.
void SetActiveInteraction(bool value) {
    const auto hud = BattleFieldUI::Instance();
    if (hud->m_ChattingUI) hud->m_ChattingUI->SetActive(value);
    if (hud->m_dungeonUI) hud->m_dungeonUI->Object().SetActive(value);
    const auto controls = UIInputManager::Instance();
    if (!controls) return;
    controls->vPad.SetActiveVPad(value);
    controls->jumpButton.SetActiveButton(value);
    controls->attackButton.SetActiveButton(value);
    for (auto& each : controls->skillButton) each.SetActiveButton(value);
}

// Captions.

const AnimatedText::Style Shaking{.shakeText = true};
AnimatedText::Style Spelled(float interval, bool shakes = false) {
    return {.shakeText = shakes, .timeIntervalToAppear = interval};
}

/// The master of ceremonies stops in the middle of a sentence. Then someone shouts.
class InterruptedTalk : public Interruption {
public:
    using Interruption::Interruption;
    void StartTask() override {
        constexpr int text = 263806;
        AnimatedText message;
        message.Add({.appearingTime = 0.2f, .disappearingTime = 0.2f,
                     .appearingStyle = AnimatedText::Move | AnimatedText::AlphaFading, .timeIntervalToAppear = 0.1f},
                    cText::GetText(text));
        message.Add(Spelled(0.8f), "...");
        message.SetShowingTime(1);
        duration = message.TotalTime();
        message.SetShowingTime(2); // longer than this step, since the shout interrupts it
        if (Screen()) Screen()->ShowMCMessage(message, cText::GetText(text) + "...");
    }
    void Play(float) override {
        if (elapsedTime > duration) Finish();
    }

private:
    float duration = 0;
};

class FirstShout : public Interruption {
public:
    using Interruption::Interruption;
    void StartTask() override {
        constexpr int text = 263807;
        AnimatedText message;
        message.Add(Shaking, cText::GetText(text));
        message.SetShowingTime(2);
        duration = message.TotalTime();
        if (Screen()) Screen()->ShowMonsterShouting(0, false, message);
    }
    void Play(float) override {
        if (elapsedTime > duration) Finish();
    }

private:
    float duration = 0;
};

// Entrance.

void CreateDummyMonster(Cinematic& cinematic) {
    constexpr char model[] = "810000634";
    const auto original =
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicMonster, model);
    cinematic.monster = SceneObject::Create("WeddingMonster");
    cinematic.monster->SetLocalPosition({10.24f, 0, -4});
    if (!original) return;
    const auto body =
        CustomUtils::CreateChildObject(original, cinematic.monster, {}, Quaternion::Euler(0, -90, 0), {2, 2, 2});
    body->SetActive(true);
    cinematic.materials = CustomUtils::OwnMaterialsBelow(body, true);
    cinematic.Paint({0, 0, 0, 1}, {0, 0, 0, 1}); // only the monster's silhouette is visible
    const auto player = body->GetInChildren<Animation>(true);
    if (!player) return;
    for (const auto& state : player->States()) {
        if (!state->name.ends_with("Idle") && !state->name.ends_with("Walk")) continue;
        state->speed = 0.5f;
        state->wrapMode = WrapMode::Loop;
        state->layer = 0;
        if (state->name.ends_with("Idle")) player->Play(state->name);
    }
}

void SetupCamera(Cinematic& cinematic) {
    constexpr float aside = 1.438814f;
    cinematic.cameraTarget = SceneObject::Create("WeddingCameraTarget");
    cinematic.cameraTarget->SetLocalPosition({cinematic.monster->LocalPosition().x - aside, Floor, 0});
    if (cinematic.wedding.Camera) cinematic.wedding.Camera->StartCameraWork(cinematic.cameraTarget, {});
}

class MonsterJump : public Interruption {
public:
    using Interruption::Interruption;
    void Play(float dt) override {
        constexpr float gravity = -9.8f;
        speed += gravity * dt;
        Vector3 place = cinematic->monster->LocalPosition();
        place.y = std::max(place.y + speed * dt, Floor);
        cinematic->monster->SetLocalPosition(place);
        if (place.y <= Floor) Finish();
    }

private:
    float speed = -2;
};

/// The monster lands, and the hall shakes.
class Landing : public Interruption {
public:
    using Interruption::Interruption;
    void StartTask() override {
        constexpr float life = 30; // in seconds
        cinematic->effect = Instantiate(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
            AssetBundleGroupName::PublicEffect, "FX_Wedding_MonsterA"));
        origin = cinematic->cameraTarget->LocalPosition();
        if (!cinematic->effect) return;
        cinematic->effect->SetPosition(cinematic->monster->Position());
        cinematic->effect->SetActive(true);
        GlobalDispatchTimer::Instance()->PushTimerJob([effect = cinematic->effect] { Destroy(effect); }, life);
    }
    void Play(float) override {
        constexpr float duration = 0.5f;
        const float squash = std::sin(Clamp01(elapsedTime / duration) * std::numbers::pi_v<float>);
        cinematic->monster->SetLocalScale({1 - 0.05f * squash, 1 - 0.15f * squash, 1});
        const Vector2 shaken = InUnitDisc();
        cinematic->cameraTarget->SetLocalPosition(
            Lerp(cinematic->cameraTarget->LocalPosition(), origin + Vector3{shaken.x, shaken.y, 0}, 0.3f));
        if (elapsedTime <= duration) return;
        cinematic->cameraTarget->SetLocalPosition(origin);
        Finish();
    }

private:
    Vector3 origin;
};

// The monster's speech.

/// Part of a line. "{0}" is replaced by the name of the partner whom the monster loves.
struct Piece {
    int text; // 0: no text
    const char* after;
    float interval; // seconds between letters; 0: shows the whole text immediately
    bool shakes;
    float delay = 0;
    bool onNewLine = false;
};
struct Line {
    float start, end; // seconds since the start of the speech
    float balloonAppears;
    bool isLoud;
    std::vector<Piece> pieces;
};
const std::vector<Line>& Lines() {
    static const std::vector<Line> lines{
        {1, 5, 0.8f, false, {{263808, "...", 0.3f, false}}},
        {6, 10, 0.4f, false, {{263808, "!!", 0.08f, true}, {0, "..", 0.3f, false, 1}}},
        {11, 13, 0.1f, true, {{263809, "!!", 0, true}, {263810, "!!", 0, true, 1, true}}},
        {14, 17, 0.4f, false, {{263811, "...", 0.12f, false}}},
        {18, 21, 0.8f, false, {{263812, "...", 0.12f, false}}},
        {22, 25, 0.4f, false, {{263812, "!!!", 0.08f, true}}},
        {26, 0, 0.1f, true, {{263813, "", 0, true}}}, // stays until the next line
        {29, 0, 0, true, {{263814, "", 0.3f, false}, {263815, "", 0, true, 1.5f, true}}},
    };
    return lines;
}
constexpr size_t ShowsItself = 2, Trembles = 6, Last = 7; // lines at which something else happens

class Rant : public Interruption {
public:
    Rant(Shared cinematic, std::string beloved) : Interruption(std::move(cinematic)), beloved(std::move(beloved)) {}
    void Update(float dt) override {
        // the server has gone on, for example while the app was in the background
        if (cinematic->wedding.CurWeddingStep >= SpawnMonster) return End();
        Interruption::Update(dt);
    }
    void Play(float dt) override {
        if (next <= ShowsItself) cinematic->MoveAll({-0.1f * dt, 0, 0});
        if (next < Lines().size() && elapsedTime > Lines()[next].start) Say(next++);
        if (next == Last) {
            const Vector2 shaken = InUnitDisc() * 0.1f;
            cinematic->monster->SetLocalPosition(
                Lerp(cinematic->monster->LocalPosition(), origin + Vector3{shaken.x, shaken.y, 0}, 0.3f));
        }
        if (elapsedTime > end) End();
    }

private:
    void Say(size_t index) {
        constexpr Color32 darkRed{75, 0, 0, 255};
        const Line& line = Lines()[index];
        AnimatedText message;
        for (const Piece& piece : line.pieces) {
            if (piece.onNewLine) message.AddNewLine();
            const std::string words = piece.text ? Format(cText::GetText(piece.text), beloved) : "";
            message.Add(Spelled(piece.interval, piece.shakes), words + piece.after, piece.delay);
        }
        if (line.end > 0) message.SetTotalTime(line.end - line.start);
        if (index == Last) {
            message.SetShowingTime(2);
            end = line.start + message.TotalTime();
        }
        if (Screen()) Screen()->ShowMonsterShouting(line.balloonAppears, !line.isLoud, message);
        if (index == ShowsItself) cinematic->Paint({1, 1, 1, 1}, darkRed);
        if (index == Trembles) {
            cinematic->SetZoom(1.5f);
            origin = cinematic->monster->LocalPosition();
        }
    }
    void End() {
        if (Screen()) Screen()->StopMCAndMonsterTalking();
        Finish();
    }
    const std::string beloved;
    size_t next = 0; // index of the next line
    float end = 32;
    Vector3 origin;
};

/// The camera returns to the player's hero.
class StopCameraWork : public Interruption {
public:
    using Interruption::Interruption;
    void Play(float) override {
        constexpr float releasingTime = 1;
        cinematic->SetZoom(Lerp(cinematic->Zoom(), 1.f, elapsedTime / releasingTime));
        if (elapsedTime <= releasingTime) return;
        if (cinematic->wedding.Camera) cinematic->wedding.Camera->StopCameraWork();
        Finish();
    }
    void OnExecutorStop() override {
        if (cinematic->wedding.Camera) cinematic->wedding.Camera->StopCameraWork();
        cinematic->SetZoom(1);
    }
};

Processes Script(WeddingProcedureContext& wedding) {
    const auto cinematic = std::make_shared<Cinematic>(wedding);
    return {
        Now([] { SetActiveInteraction(false); }),
        std::make_shared<InterruptedTalk>(cinematic),
        std::make_shared<FirstShout>(cinematic),
        Now([cinematic] { CeremonyTasks::PlaceAtAltar(cinematic->wedding, false, false); }),
        Now([cinematic] { CreateDummyMonster(*cinematic); }),
        Now([cinematic] { SetupCamera(*cinematic); }),
        std::make_shared<MonsterJump>(cinematic),
        std::make_shared<Landing>(cinematic),
        std::make_shared<Rant>(cinematic, wedding.LoveName()),
        CeremonyTasks::WaitStep(wedding, SpawnMonster),
        std::make_shared<StopCameraWork>(cinematic),
        NowOrOnStop([] { SetActiveInteraction(true); }),
        NowOrOnStop([cinematic] { cinematic->Reset(); }),
    };
}

class MonsterInterruptTask : public Process {
public:
    explicit MonsterInterruptTask(WeddingProcedureContext& context)
        : context(context), skipProcess(context.CurWeddingStep > WeddingProcedure3) {}
    void StartTask() override { SetState(ProcessState::Finish, skipProcess ? Processes{} : Script(context)); }
    void StopTask() override {}

private:
    WeddingProcedureContext& context;
    const bool skipProcess;
};

} // namespace

std::shared_ptr<Process> MonsterInterrupt(WeddingProcedureContext& context) {
    return std::make_shared<MonsterInterruptTask>(context);
}
