#include "game/director/BD_OnScreenAlert.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/notices/NoticeRow.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/ReplacingValueType.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/NewsWorth.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using Alert = DirectorTypes::eScreenAlertType;
using Part = BD_OnScreenAlert::Part;

// The recipes.

static std::string FeverLines() {
    const auto own = FindOwnData();
    const JobBaseData* job = own ? JobBaseDataManager::Instance()->GetJobBaseData(own->Job()) : nullptr;
    if (!job) return {};
    std::string lines;
    for (const int id : {job->fever_buff1, job->fever_buff2})
        if (const auto* buff = id > 0 ? BuffDataManager::Instance()->GetBuffDatas(id) : nullptr)
            lines += (lines.empty() ? "" : "\n") + buff->name;
    return lines;
}

static std::string HotTimeLines() {
    std::string lines;
    for (const auto& [basis, text] : {std::pair{BasisType::DEFINE_HOTTIME_GET_EXP_RATE, ClientText::TEXT_5},
                                      {BasisType::DEFINE_HOTTIME_GET_ELLY_RATE, ClientText::TEXT_6},
                                      {BasisType::DEFINE_HOTTIME_GET_DROP_PET_RATE, ClientText::TEXT_7},
                                      {BasisType::DEFINE_HOTTIME_GET_DROP_ITME_RATE, ClientText::TEXT_8}}) {
        const int perMille = BasisDataManager::Instance()->GetInt(basis);
        if (perMille <= 0) continue;
        lines += lines.empty() ? "" : "\n";
        lines += TextLocalizerExtensions::GetReplacer(text)
                     .AddValue(ReplacingValueType::PERCENT, Format("{0}", perMille / 10.0))
                     .Replace();
    }
    return lines;
}

struct BD_OnScreenAlert::Recipe {
    enum Motion {
        Blink,     // blinks three times, then disappears
        Slide,     // moves from left to right
        Drop,      // drops in from above and leaves again, with the text below the picture
        Hold,      // fades in, and stays until Stop
        HoldBlink, // blinks until Stop
    };
    Alert type;
    Motion motion = Blink;
    std::vector<Part> parts;
    const char* picture = "";
    int title = 0, desc = 0;
    std::optional<E_SOUND_PLAY_CONDITION> sound;
    std::string (*lines)() = nullptr;
    const char* linesColor = "";

    bool IsHeld() const { return motion == Hold || motion == HoldBlink; }
};

static const BD_OnScreenAlert::Recipe& RecipeOf(Alert type) {
    using enum Alert;
    using enum Part;
    using enum BD_OnScreenAlert::Recipe::Motion;
    using Sound = E_SOUND_PLAY_CONDITION;
    static const BD_OnScreenAlert::Recipe recipes[] = {
        {NONE},
        {WARNING, Blink, {Window}},
        {DUNGEON_ENTER, Slide, {Text, TextBG}, "text_dungeon_b"},
        {DUNGEON_SUCCESS, Slide, {Text, TextBG}, "text_dungeon_a", 0, 0, Sound::UI_CONGRATULATION},
        {DUNGEON_FAIL, Slide, {Text, TextBG}, "text_dungeon_c", 0, 0, Sound::UI_LOSE},
        {RAID_BOSS, Blink, {Title, Desc, TextBG2, TextBG3a, TextBG3b}, "", 261898, 261899},
        {FEVER_TIME, Drop, {Text, Desc, TextBG4}, "피버 발동 시", 0, 0, {}, FeverLines, "[0FFF0FFF]"},
        {BOSS_SKILL_USE, Blink, {Window}},
        {BOSS_SKILL_CANCEL_SUCCESS},
        {DUNGEON_ENTER_TYPE0, Hold, {Title, Desc, TextBG2}, "", 261879, 261882},
        {DUNGEON_ENTER_TYPE1, Hold, {Title, Desc, TextBG2}, "", 262797, 261882},
        {DUNGEON_ENTER_TYPE2, Hold, {Title, Desc, TextBG2}, "", 262798, 261882},
        {DUNGEON_BOSS, HoldBlink, {Text2, Desc, TextBG2, TextBG3a, TextBG3b}, "", 0, 261883},
        {EPIC_BOSS, Blink, {Title, Text2, Desc, TextBG2, TextBG3a, TextBG3b, Window}, "", 261899, 261900},
        {HOTTIME, Drop, {Text, Desc, TextBG4}, "핫타임 리소스", 0, 0, {}, HotTimeLines, "[FF0FFF0F]"},
    };
    const auto found = std::ranges::find(recipes, type, &BD_OnScreenAlert::Recipe::type);
    return found != std::end(recipes) ? *found : recipes[0];
}

static bool TellsOfBoss(Alert type) { return type == Alert::RAID_BOSS || type == Alert::EPIC_BOSS; }

// Alerts triggered by lower layers.

static const bool tellsOfHotTime =
    AccountDataManager::OnStartHotTime.Add([] { BattleDisplay::Instance()->bd_OnScreenAlert.Play(Alert::HOTTIME); });

// The layout.

void BD_OnScreenAlert::Init() {
    const auto original = BundleTemplate(Constants::alertUIString);
    if (!original) return;
    StopAnimations();
    DestroyNow(alertMain);
    alertMain = Instantiate(original, &director.uiCam.camera->Object());
    alertMain->SetLayerOfTree(BattleDisplay::LayerOf(eOrvaneCameraType::UI));
    alertMain->SetLocalPosition({0, 0, -400});
    alertMain->SetActive(false);
    constexpr const char* names[] = {"UIText",   "UIText2", "TextBG", "TextBG2",    "TextBG3a",
                                     "TextBG3b", "TextBG4", "Window", "TitleTMesh", "DescTMesh"};
    for (int part = 0; part < PartCount; part++) parts[part] = alertMain->Find(names[part]);
    _visible = true;

    if (std::exchange(subscribed, true)) return;
    Lessons::OnStartGuideTutorial->Add(this, [this] { SetIsVisible(false); });
    Lessons::OnFinishGuideTutorial->Add(this, [this] { SetIsVisible(true); });
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, [this] {
        if (TellsOfBoss(playing)) Reset(); // the boss stays on the old map, so remove its alert
    });
    MapLoadingScreen::OnLoadingScreenChanged().Add(this, [this](bool shows) {
        isLoading = shows;
        if (shows && alertMain) alertMain->SetActive(false); // otherwise the alert would cover the loading screen
    });
}

void BD_OnScreenAlert::SetIsVisible(bool visible) {
    _visible = visible;
    if (!visible && alertMain) alertMain->SetActive(false);
}

bool BD_OnScreenAlert::Setup(const Recipe& recipe) {
    if (std::ranges::count(parts, nullptr)) return false;
    for (const auto& part : parts) part->SetActive(false);
    alertMain->SetActive(_visible);

    const bool drops = recipe.motion == Recipe::Drop, epic = recipe.type == Alert::EPIC_BOSS;
    Place(Text, {0, 4});
    Place(TextBG, {0, 4});
    Place(Text2, epic ? Vector2{-20, 20} : Vector2{0, 10.6f});
    Place(Desc, {0, 1.3f});
    parts[Text2]->SetLocalRotation(Quaternion::Euler(0, 0, epic ? 9 : 0));
    SpriteOf(Window).SetDimensions(SizeOf(director.uiCam.camera->ScreenExtents()) * PixelsPerUnit);
    SpriteOf(Text).SetScale(Vector3{1, 1, 1} * (drops ? 1 : 1.5f));
    SpriteOf(Text).SetSprite(recipe.picture);
    if (recipe.title) TextOf(Title).SetText(cText::GetText(recipe.title));
    if (recipe.desc) TextOf(Desc).SetText(cText::GetText(recipe.desc));
    if (recipe.sound) SoundManager::Instance()->PlayUISE(*recipe.sound);
    return true;
}

void BD_OnScreenAlert::Place(Part part, Vector2 at) const {
    parts[part]->SetLocalPosition({at.x, at.y, parts[part]->LocalPosition().z});
}

Kit2dSprite& BD_OnScreenAlert::SpriteOf(Part part) const { return *parts[part]->Get<Kit2dSprite>(); }
CustomTextMesh& BD_OnScreenAlert::TextOf(Part part) const { return *parts[part]->Get<CustomTextMesh>(); }

// Running an alert.

static Routine StayUnderWindows(Ref<SceneObject> layout, std::function<bool()> isVisible) {
    for (; layout; co_yield nullptr) layout->SetActive(isVisible() && !IsReading());
}

void BD_OnScreenAlert::Play(eScreenAlertType alertType, Action action, bool fastResponse) {
    if (alertType == Alert::RAID_BOSS && checkOverlap) return Stop();
    const bool praises = alertType == Alert::DUNGEON_SUCCESS || alertType == Alert::BOSS_SKILL_CANCEL_SUCCESS;
    if (praises && Lessons::isPlayingTutorial()) return;
    Start(Show(alertType, fastResponse), std::move(action), PutBack::Yes);
}

Routine BD_OnScreenAlert::Show(eScreenAlertType alertType, bool fastResponse) {
    playing = alertType;
    const Recipe& recipe = RecipeOf(alertType);
    checkOverlap = recipe.IsHeld();
    const bool tellsOfBoss = TellsOfBoss(alertType);
    // only some alerts wait for their turn; those about the fight itself don't
    std::optional<NoticeTurn> turn;
    if (tellsOfBoss) turn.emplace(NoticeTurn::Question); // an alert about a boss comes before the name of the place
    if (alertType == Alert::HOTTIME) turn.emplace(NoticeTurn::News);
    while (GameSettingsManager::Instance()->IsDuringMapProcess()) co_yield nullptr;
    // seconds for which the alert may wait; after that, the boss may be gone
    const NewsWorth worth(tellsOfBoss ? 15 : NewsWorth::Forever);
    while (turn && !turn->HasCome()) {
        if (!worth.IsWorthTelling()) co_return Finish(PutBack::Yes);
        co_yield nullptr;
    }
    std::vector<Part> shown;
    if (Setup(recipe)) {
        shown = recipe.parts;
        waitTime = fastResponse ? 1.7f : 7;
        if (recipe.lines) {
            const std::string lines = recipe.lines();
            TextOf(Desc).SetText(recipe.linesColor + lines + "[/c]");
            const auto count = static_cast<float>(std::ranges::count(lines, '\n') + 1);
            const float height = 20 + 26 * count;
            SpriteOf(TextBG4).SetDimensions({SpriteOf(TextBG4).Dimensions().x, height});
            // The text hangs down from its anchor: centred, it would cover the fight in the middle of the screen.
            for (const Part part : {Desc, TextBG4}) Place(part, {0, -12 - height / 2 / PixelsPerUnit});
            if (lines.empty() && alertType == Alert::FEVER_TIME) std::erase(shown, TextBG4);
        }
    }
    if (alertType == Alert::HOTTIME) waitTime = 2.5f; // shown only briefly, so that other notices get their turn
    if (checkOverlap) waitTime = 99;
    counted = true;
    director.SetIsDoingCameraEffect(director.isDoingCameraEffect() + 1);
    const Ref<SceneObject> layout = alertMain;
    if (delayTime > 0) co_yield RealWait(delayTime);

    if (!layout) shown.clear(); // the layout was replaced after a download
    const auto mayShow = [this] { return _visible && !isLoading; };
    if (turn || alertType == Alert::DUNGEON_BOSS) Animate(StayUnderWindows(layout, mayShow));
    for (const Part part : shown) {
        switch (recipe.motion) {
        case Recipe::Blink: Animate(FadeRoutine(part, 3, true)); break;
        case Recipe::Slide: Animate(MoveRoutine(part, 1, {-100, 0}, {100, 0})); break;
        case Recipe::Drop: Animate(MoveRoutine(part, 1.5f, {0, 80}, {0, 80})); break;
        case Recipe::Hold: Animate(FadeRoutine(part, 0, false)); break;
        case Recipe::HoldBlink: Animate(FadeRoutine(part, 99, false)); break;
        }
    }
    co_yield RealWait(waitTime);
    Finish(PutBack::Yes);
}

void BD_OnScreenAlert::Stop() {
    if (!checkOverlap) return;
    if (!counted) return Finish(PutBack::Yes); // still waiting for the map, so nothing is visible
    StopRoutine();
    StopAnimations();
    bdEffectRoutine = FadeOut();
    director.StartRoutine(bdEffectRoutine);
}

Routine BD_OnScreenAlert::FadeOut() {
    if (alertMain) alertMain->SetActive(true);
    for (int part = 0; part < PartCount; part++)
        if (part != Title && parts[part] && parts[part]->ActiveSelf()) Animate(Fade(static_cast<Part>(part), 0));
    co_yield RealWait(0.5f);
    Finish(PutBack::Yes);
}

void BD_OnScreenAlert::ResetValue() {
    StopAnimations();
    if (alertMain) alertMain->SetActive(false);
    playing = Alert::NONE;
    checkOverlap = false;
    if (std::exchange(counted, false)) director.SetIsDoingCameraEffect(director.isDoingCameraEffect() - 1);
}

// Animation.

void BD_OnScreenAlert::Animate(Routine routine) { director.StartRoutine(animations.emplace_back(std::move(routine))); }

void BD_OnScreenAlert::StopAnimations() {
    for (const Routine& each : std::exchange(animations, {})) director.StopRoutine(each);
}

void BD_OnScreenAlert::SetAlpha(Part part, float alpha) {
    alphas[part] = alpha;
    if (part != Title && part != Desc) return SpriteOf(part).SetAlpha(alpha);
    TextOf(part).GetLineCount(); // updates a changed text now, as a later update would reset its alpha
    TextOf(part).ForceAlpha(alpha);
}

Routine BD_OnScreenAlert::Fade(Part part, float to) {
    constexpr float seconds = 0.2f;
    const float from = alphas[part];
    for (float t = 0; t < seconds; t += Clock::DeltaTime()) {
        SetAlpha(part, Lerp(from, to, t / seconds));
        co_yield nullptr;
    }
    SetAlpha(part, to);
}

Routine BD_OnScreenAlert::FadeRoutine(Part part, int count, bool endFade) {
    parts[part]->SetActive(true);
    SetAlpha(part, 0);
    if (count == 0) co_yield Fade(part, 1);
    for (int i = 0; i < count; i++) {
        co_yield Fade(part, 0);
        co_yield Fade(part, 1);
        co_yield GameWait(0.3f);
    }
    if (!endFade) co_return;
    co_yield Fade(part, 0);
    parts[part]->SetActive(false);
}

/// Returns how far to move the word to the right, so that it doesn't cover the quest's continue button, which may
/// appear while the word is shown.
float BD_OnScreenAlert::PastButton() const {
    constexpr float half = 0.375f; // share of the picture's width; the rest is room for the glow
    return ClearOfNotices::PastButton(alertMain->Position().x - RoomOf(*parts[Text]).width * half);
}

Routine BD_OnScreenAlert::MoveRoutine(Part part, float centerWaitTime, Vector2 from, Vector2 to) {
    constexpr float in = 0.4f, out = 0.3f;
    parts[part]->SetActive(true);
    SetAlpha(part, 1);
    const Vector2 base = parts[part]->LocalPosition().XY();
    const bool isWord = part == Text && from.x == 0;
    const auto place = [&](Vector2 away) { Place(part, base + away + Vector2{isWord ? PastButton() : 0, 0}); };
    for (float t = 0; t < in; t += Clock::UnscaledDeltaTime()) {
        place(from * (1 - t / in));
        co_yield nullptr;
    }
    for (float t = 0; t < centerWaitTime; t += Clock::DeltaTime()) {
        place({});
        co_yield nullptr;
    }
    for (float t = 0; t < out; t += Clock::UnscaledDeltaTime()) {
        place(to * (t / out));
        co_yield nullptr;
    }
    parts[part]->SetActive(false);
}
