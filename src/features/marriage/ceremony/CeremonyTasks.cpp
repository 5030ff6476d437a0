#include "features/marriage/ceremony/CeremonyTasks.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Template.h"
#include "features/marriage/ceremony/CharModelControl.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hub/OtherPlayers.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"
#include "ground/data/texts/cText.h"

using enum WeddingStep;
using Context = WeddingProcedureContext;
using Dummy = CharModelControl;

// Draws points in the square from -1 to 1 until one lies in the disc, which spreads them evenly
// over it. For example, {0.9, 0.9} has length 1.27 and is drawn again, while {0.5, 0.5} has length
// 0.71 and is taken.
Vector2 InUnitDisc() {
    Vector2 point;
    do point = {Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
    while (point.Length() > 1);
    return point;
}

namespace CeremonyTasks {

static constexpr Vector3 BeforeTheCamera{0, 0, 5}, AboveTheirHeads{0, 1, 0};

// Stand-ins.

static void MakeDummy(Partner& partner, const UserCharacterData& data) {
    partner.name = data.Name();
    // A copy, since data may belong to the live character, whose weapons must stay as they are.
    partner.dummyData = std::make_shared<UserCharacterData>(data);
    partner.dummyData->SetPrimaryWeapon(0);
    partner.dummyData->SetPrimaryWeaponGrind(0);
    partner.dummyData->SetSecondaryWeapon(0);
    partner.dummyData->SetSecondaryWeaponGrind(0);
    const auto build = CharacterGenerator::CreateCharacterAndBuildData(*partner.dummyData, nullptr, {});
    if (!build) return;
    partner.dummy = SceneObject::Create(partner.name)->Add<Dummy>();
    partner.dummy->Init(build, partner.dummyData->Gender, partner.dummyData->Job(),
                        partner.dummyData->primaryWeaponType);
}

/// The partner's position, or the altar if the partner isn't here or hasn't been placed yet.
static Vector3 PlaceOf(const Context& context, const Partner& partner) {
    return partner.character && context.IsMapReady ? partner.character->modelRoot->Position() : partner.altarPlace;
}

static void StandWhereItIs(const Context& context, Partner& partner) {
    const bool looksLeft = !partner.character || partner.character->CharacterState().facingDirection == -1;
    partner.dummy->SetPos(PlaceOf(context, partner));
    // A turning time of 0 puts the figure into its final direction on the first update.
    partner.dummy->ViewIdleDirection(looksLeft, 0);
    partner.dummy->PlayAnimation(looksLeft ? Dummy::Idle_L : Dummy::Idle_R, false);
}

static void GiveBouquet(Context& context) {
    const auto bouquet = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
        AssetBundleGroupName::PublicPlayerWeapon, "Etc_Bouquet2");
    if (bouquet && context.bride.dummy)
        context.Bouquet = CustomUtils::CreateChildObjectAtName(
            bouquet, &context.bride.dummy->Object(), Constants::rightHandParentName, {}, Quaternion::Euler(-90, 0, 0));
}

namespace {

/// Creates the stand-ins from the characters in the hall, or from the records that the server sent on entering, since a
/// partner may have just left.
class CreateDummyStep : public Process {
public:
    CreateDummyStep(Context& context, std::shared_ptr<GSArray> charDatas) : context(context), charDatas(charDatas) {}
    void StartTask() override {
        if (context.IsWeddingAlreadyStart) Build();
    }
    void Update(float) override {
        if (context.CurWeddingStep > WaitWeddingStart) Build();
    }
    void StopTask() override {}

private:
    std::shared_ptr<UserCharacterData> DataOf(const Partner& partner, size_t index) const {
        const auto live = CharacterManager::Instance()->GetUserCharacterData(partner.cid);
        // Live data wins unless the wedding had already started. Otherwise the record at this
        // index is used, 0 for the groom and 1 for the bride, and if there is none the result is
        // live, which may be null.
        if (live && !context.IsWeddingAlreadyStart) return live;
        if (!charDatas || index >= charDatas->Size()) return live;
        return OtherPlayers::GetUCDFromUserPacket(*charDatas->GetGSObject(index));
    }
    void Build() {
        // The first row is the groom's and the second the bride's, and Couple() has to give them
        // in that order. These are the clips that the acts in CeremonyScript play, so the clips of
        // a new act have to be added here as well.
        static constexpr std::array<const char*, 5> clips[] = {
            {"Wedding_Bow_L", "Wedding_RingExchageL", "Wedding_Kiss_L", "Wedding_Shock", "Wedding_Goodbye1"},
            {"Wedding_Bow_R", "Wedding_RingExchageR", "Wedding_Kiss_R", "Wedding_BouquetShoot", "Wedding_Goodbye2"}};
        for (size_t i = 0; Partner * each : context.Couple()) {
            // Read before i++ below moves on to the next partner.
            const auto& own = clips[i];
            if (const auto data = DataOf(*each, i++)) MakeDummy(*each, *data);
            if (!each->dummy) continue;
            for (const char* clip : own)
                each->dummy->LoadAnimation(clip, AssetBundleSubName::PublicAnimation::SOCIAL,
                                           AnimationLayers::ExtraAnimationLayer, WrapMode::Once);
            StandWhereItIs(context, *each);
        }
        GiveBouquet(context);
        SetState(ProcessState::Finish);
    }
    Context& context;
    std::shared_ptr<GSArray> charDatas;
};

} // namespace

Step CreateDummy(Context& context, std::shared_ptr<GSArray> charDatas) {
    return std::make_shared<CreateDummyStep>(context, std::move(charDatas));
}

static void StandIdle(const Ref<PlayerCharacterInit>& character) {
    if (!character) return;
    character->playerMovement->SetRotation();
    character->playerAnimation->PlayIdleAnimation(1);
}

void SwitchDummies(Context& context, bool dummiesAct) {
    context.SetActiveGroomBridePCI(!dummiesAct);
    for (Partner* each : context.Couple())
        if (each->dummy) each->dummy->SetActive(dummiesAct);
    if (!dummiesAct) {
        if (!context.IsGuest() && context.Camera) context.Camera->StopCameraWork();
        for (Partner* each : context.Couple()) StandIdle(each->character);
        return;
    }
    for (Partner* each : context.Couple()) {
        if (!each->dummy) continue;
        Vector3 place = PlaceOf(context, *each);
        if (place != each->altarPlace) place.y = Context::DummyMovingStartPos.y;
        each->dummy->SetPos(place);
    }
    const Partner& own = context.IsPlayerBride() ? context.bride : context.groom;
    if (!context.IsGuest() && own.dummy && context.Camera)
        context.Camera->StartCameraWork(&own.dummy->Object(), AboveTheirHeads);
}

// Records the walk instead of performing it: between StartRegist and EndRegist each call is
// queued, and EndRegist plays the queue in order. Without the recording, each new move would
// replace the one before.
static void WalkUp(const Partner& partner) {
    constexpr Vector3 topOfTheSteps{4.64f, -5.28f, -10}, left{-1, 0, 0};
    if (!partner.dummy) return;
    Dummy& dummy = *partner.dummy;
    const Vector3 way = dummy.CurPosition() - partner.altarPlace;
    dummy.StartRegist();
    // The squared distance is compared, so the walk is left out within about 0.71 units of the
    // altar: 0.6 away gives 0.36 and stays, 0.8 gives 0.64 and walks.
    if (Dot(way, way) > 0.5f) {
        dummy.PlayAnimation(Dummy::Run, false);
        dummy.ViewDirection(left, 0);
        // Each leg reads its start when its turn comes, so the legs join up. With ignoreZ, a
        // change in depth doesn't lengthen the time of a leg.
        for (const Vector3 place : {Context::DummyMovingStartPos, topOfTheSteps, partner.altarPlace})
            dummy.GoToPosWithSpeed(place, true);
    }
    dummy.PlayAnimation(Dummy::Idle_L, false);
    dummy.ViewIdleDirection(true, 1);
    dummy.EndRegist();
}

Step MoveToPos(Context& context, WeddingStep step) {
    class Walk : public AtStep {
    public:
        using AtStep::AtStep;
        // Starts the walk once, as soon as this step gets its turn, even if the server hasn't
        // reached the step yet. The walk goes on by itself, so Play has nothing to do, and the
        // step lasts until the server moves past it.
        void StartTask() override {
            AtStep::StartTask();
            if (!IsFinished())
                for (Partner* each : context.Couple()) WalkUp(*each);
        }
        void Play(float) override {}
    };
    return std::make_shared<Walk>(context, step);
}

void PlaceAtAltar(Context& context, bool groomLeft, bool brideLeft) {
    for (const auto& [partner, left] : {std::pair(&context.groom, groomLeft), std::pair(&context.bride, brideLeft)}) {
        if (!partner->dummy) continue;
        partner->dummy->StopRegistered(); // the stand-in may still be walking
        partner->dummy->SetPos(partner->altarPlace);
        partner->dummy->ViewDirection({left ? -1.f : 1.f, 0, 0}, 1);
        partner->dummy->PlayAnimation(left ? Dummy::Idle_R : Dummy::Idle_L, true);
    }
}

void MoveGroomBridePCIToDummy(Context& context) {
    for (Partner* each : context.Couple()) {
        if (!each->character) continue;
        each->character->playerMovement->SetToPosition(each->altarPlace.x, each->altarPlace.y);
        StandIdle(each->character);
    }
}

// Waiting.

Step WaitStep(Context& context, WeddingStep step) {
    class Wait : public AtStep {
    public:
        using AtStep::AtStep;
        // Checks at once, so a step that was reached before this one began needs no extra frame.
        void StartTask() override { Update(0); }
        void Play(float) override { SetState(ProcessState::Finish); }
    };
    return std::make_shared<Wait>(context, step);
}

Step Delay(Context& context, WeddingStep step, float seconds) {
    class Pause : public AtStep {
    public:
        Pause(Context& context, WeddingStep step, float seconds) : AtStep(context, step), timer(seconds) {}
        void Update(float dt) override {
            // The timer only runs while its step is current. Any other step, earlier ones too,
            // ends the pause, so a WaitStep for the same step has to come first.
            if (context.CurWeddingStep != step || (timer -= dt) < 0) SetState(ProcessState::Finish);
        }
        void Play(float) override {}

    private:
        float timer;
    };
    return std::make_shared<Pause>(context, step, seconds);
}

Step SetActiveTouch(Context& context, WeddingStep step, bool value, bool doOnStop) {
    // Not an AtStep, because that would skip the switch once the step is over; here a late arrival
    // still gets the value.
    class Switch : public Process {
    public:
        Switch(Context& context, WeddingStep step, bool value, bool doOnStop)
            : context(context), step(step), value(value), doOnStop(doOnStop) {}
        void StartTask() override {}
        void Update(float) override {
            if (context.CurWeddingStep < step) return;
            WeddingUtils::SetActiveTouch(value);
            SetState(ProcessState::Finish);
        }
        void StopTask() override {}
        void OnExecutorStop() override {
            if (doOnStop) WeddingUtils::SetActiveTouch(value);
        }

    private:
        Context& context;
        WeddingStep step;
        bool value, doOnStop;
    };
    return std::make_shared<Switch>(context, step, value, doOnStop);
}

// Captions.

AnimatedText Caption(const std::string& text) {
    const AnimatedText::Style style{.appearingTime = 0.2f, .disappearingTime = 0.2f,
                                    .appearingStyle = AnimatedText::Move | AnimatedText::AlphaFading,
                                    .timeIntervalToAppear = 0.1f};
    AnimatedText caption;
    std::istringstream lines(text);
    bool isFirst = true;
    for (std::string line; std::getline(lines, line); isFirst = false) {
        // The break goes before each line but the first, so a text of two lines gets one break and
        // no empty line at its end.
        if (!isFirst) caption.AddNewLine();
        caption.Add(style, line);
    }
    caption.SetShowingTime(1);
    caption.SetTimeIntervalToDisappear(0.1f);
    return caption;
}

static void Say(const Context& context, int textId) {
    const std::string text = cText::GetText(textId);
    if (context.SceneUI) context.SceneUI->ShowMCMessage(Caption(text), text);
}

Step NotifyStart(Context& context) {
    class Announce : public AtStep {
    public:
        using AtStep::AtStep;
        // Speaks here rather than in Play, which is called each frame and would repeat the
        // caption. The step then lasts until the server moves on, unlike MCTalk, which finishes
        // right after speaking.
        void StartTask() override {
            constexpr int text = 263804;
            AtStep::StartTask();
            if (!IsFinished()) Say(context, text);
        }
        void Play(float) override {}
    };
    return std::make_shared<Announce>(context, WeddingStep::NotifyStart);
}

Step MCTalk(Context& context, WeddingStep step, int textId) {
    class Talk : public AtStep {
    public:
        Talk(Context& context, WeddingStep step, int textId) : AtStep(context, step), textId(textId) {}
        void Play(float) override {
            Say(context, textId);
            SetState(ProcessState::Finish);
        }

    private:
        int textId;
    };
    return std::make_shared<Talk>(context, step, textId);
}

// Acts.

static Ref<SceneObject> LoadEffect(const char* name) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicEffect, name);
}

static void ShowEffect(const Context& context, const char* name, CeremonyAct::Where where) {
    constexpr float life = 20; // in seconds
    const Ref<SceneObject> effect = Instantiate(LoadEffect(name));
    if (!effect) return;
    // Without a camera, a Camera effect takes the other branch and appears at the bride, since
    // only Groom selects the groom.
    if (where == CeremonyAct::Camera && context.Camera) {
        effect->SetParent(&context.Camera->Object(), false);
        effect->SetLocalPosition(BeforeTheCamera);
    } else if (const auto dummy = (where == CeremonyAct::Groom ? context.groom : context.bride).dummy) {
        effect->SetPosition(dummy->Object().Position());
    }
    effect->SetActive(true);
    // The timer holds its own Ref, so the effect is removed after 20 seconds even if the step has
    // long ended.
    GlobalDispatchTimer::Instance()->PushTimerJob([effect] { Destroy(effect); }, life);
}

Step ShowAnimation(Context& context, const CeremonyAct& moment, std::function<void()> withIt) {
    class Show : public AtStep {
    public:
        Show(Context& context, const CeremonyAct& moment, std::function<void()> withIt)
            : AtStep(context, moment.step), moment(moment), withIt(std::move(withIt)) {}
        void Play(float) override {
            if (!std::exchange(started, true)) return Say(context, moment.textId);
            elapsedTime += Clock::DeltaTime();
            if (elapsedTime <= moment.waitTime || std::exchange(isAnimationStarted, true)) return;
            if (context.groom.dummy) context.groom.dummy->PlayAnimation(moment.groomAnimation, true);
            if (context.bride.dummy) context.bride.dummy->PlayAnimation(moment.brideAnimation, true);
            ShowEffect(context, moment.particleName, moment.whereToShow);
            if (moment.backBoardTime > 0 && context.SceneUI) context.SceneUI->ShowBackboard(moment.backBoardTime);
            if (withIt) withIt();
        }

    private:
        // A copy, so the step doesn't depend on how long the caller's act lives.
        const CeremonyAct moment;
        const std::function<void()> withIt;
        float elapsedTime = 0;
        bool started = false, isAnimationStarted = false;
    };
    return std::make_shared<Show>(context, moment, std::move(withIt));
}

void CreateSceneParticle(Context& context) {
    const auto background = LoadEffect("FX_Wedding_Background");
    if (!background || !context.Camera) return;
    // Kept in the context and not put on a timer as in ShowEffect, so it outlasts the step that
    // created it.
    context.BaseParticle = CustomUtils::CreateChildObject(background, &context.Camera->Object(), BeforeTheCamera);
    context.BaseParticle->SetActive(true);
}

// The hall.

void SetWall(bool stands) {
    constexpr int column = 18, lastRow = 37; // the last row is the bottom step, which always blocks
    ATRGrid& grid = GameSettingsManager::Instance()->atrData;
    // Rows 0 to 36 follow stands, while row 37 stays LeftWall. Taking the wall down writes None,
    // whatever the tiles held before.
    for (int row = 0; row <= lastRow; row++)
        grid.Set(column, row, static_cast<int>(stands || row == lastRow ? TILEATR::LeftWall : TILEATR::None));
}

void SetActiveSocialMotions(bool value) {
    if (const auto bar = BattleFieldUI::Instance()->ObjectOf(HudWidget::SocialMotionSlot)) bar->SetActive(value);
}

} // namespace CeremonyTasks
