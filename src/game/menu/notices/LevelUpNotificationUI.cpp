#include "game/menu/notices/LevelUpNotificationUI.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/LevelUp.h"
#include "game/hud/notices/NoticeRow.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "user/character/Lessons.h"

COMPONENT(StatShower);
COMPONENT(LevelUpNotificationUIView);
COMPONENT(LevelUpNotificationUI);

namespace {

constexpr int DefenceText = 261131;
constexpr int SkillPointText = 262431, SkillUpPointText = 262432;
constexpr float DelaySeconds = 1.5f, MoveSeconds = 0.75f, StartHeight = 80;
constexpr float RowPixels = 20;

std::vector<StatChangeData> StatContentsList(int prevDamage, int newDamage, int prevDef, int newDef, int prevBP,
                                             int newBP, int skillPoint, int skillUpPoint) {
    using enum StatChangeType;
    std::vector<StatChangeData> lines = {
        {Stat, cText::GetText(ThingTexts::Attack), prevDamage, newDamage},
        {Stat, cText::GetText(DefenceText), prevDef, newDef},
        {Stat, cText::GetText(ThingTexts::BattlePower), prevBP, newBP},
        {Point, cText::GetText(SkillPointText), skillPoint, 0, "c_icon_106"},
        {Point, cText::GetText(SkillUpPointText), skillUpPoint, 0, "c_icon_105"},
    };
    std::erase_if(lines, [](const StatChangeData& line) { return line.prevValue == line.newValue; });
    return lines;
}

} // namespace

void StatShower::SetStatWithName(const StatChangeData& line) {
    const bool isChange = line.type == StatChangeType::Stat;
    statName->SetText(line.name);
    prevStat->SetText(Format("{0:n0}", line.prevValue));
    prevStat->Object().SetLocalPosition(isChange ? Vector3{22.5f, 0, -0.1f} : Vector3{25.6f, -0.8f, -0.1f});
    MoveLocally(statName->Object(), {0, prevStat->Object().LocalPosition().y});
    currStat->SetText(Format("{0:n0}", line.newValue));
    currStat->Object().SetActive(isChange);
    arrowObject->SetActive(isChange);
    icon->SetSprite(line.iconName);
    icon->Object().SetActive(!isChange);
}

void StatShower::NameFields(Fields& f) {
    f("statName", statName);
    f("prevStat", prevStat);
    f("currStat", currStat);
    f("icon", icon);
    f("arrowObject", arrowObject);
}

// The view.

void LevelUpNotificationUIView::Show(int newLevel, const std::vector<StatChangeData>& lines) {
    Refresh(newLevel, lines);
    Object().SetActive(false);
    AfterGuide([this] { PlayAnimation(); });
}

void LevelUpNotificationUIView::Refresh(int newLevel, const std::vector<StatChangeData>& lines) {
    waited = 0;
    worth = LevelUp::Worth();
    isRead = playerTouchTheScreen = false; // the new text hasn't been read yet
    level->SetText(std::to_string(newLevel));
    for (size_t i = 0; i < statShower.size(); i++) {
        statShower[i]->Object().SetActive(i < lines.size());
        if (i < lines.size()) statShower[i]->SetStatWithName(lines[i]);
    }
    SetLayout(static_cast<int>(std::min(lines.size(), statShower.size())));
}

void LevelUpNotificationUIView::SetLayout(int changedStatCount) {
    if (background_size < 0) background_size = background->Dimensions().y;
    const auto unused = static_cast<float>(std::ssize(statShower) - changedStatCount);
    background->SetDimensions({background->Dimensions().x, background_size - RowPixels * unused});
}

// Calls `action` now or, if a guide tutorial is playing, when it ends. Replaces an earlier action that is still
// waiting.
void LevelUpNotificationUIView::AfterGuide(std::function<void()> action) {
    Lessons::OnStartGuideTutorial->RemoveOwner(this);
    Lessons::OnFinishGuideTutorial->RemoveOwner(this);
    if (!Lessons::isPlayingGuideTutorial()) return action();
    Lessons::OnFinishGuideTutorial->Add(this, [this, action] {
        Lessons::OnFinishGuideTutorial->RemoveOwner(this);
        action();
    });
}

void LevelUpNotificationUIView::PlayAnimation() {
    Object().SetActive(true);
    CoroutineManager::Instance()->AddCoroutine(this, Slide());
}

float LevelUpNotificationUIView::ShowIfFree() {
    const auto isItself = [](const OrvaneUIControl& each) { return each.UIType == UIControlType::LEVELUP_POPUP; };
    const bool isFree = !Lessons::isPlayingGuideTutorial() && IsFieldQuiet() && !IsReading(isItself);
    Object().SetActive(isFree);
    return isFree ? Clock::DeltaTime() : 0;
}

/// True if the card was hidden after the player had time to read it, or after it became outdated: then it doesn't come
/// back.
bool LevelUpNotificationUIView::IsPast() const {
    return !Object().ActiveSelf() && (waited >= NewsWorth::ReadIn || !worth.IsWorthTelling());
}

float LevelUpNotificationUIView::GetAssertZPosition(float originValue) {
    return originValue - 100 * static_cast<float>(OrvaneUIManager::Instance()->CountActiveUIItem());
}

/// Returns x, or a place to the right of the quest's continue button if the card would cover it.
float LevelUpNotificationUIView::RightOfButton(float x) const {
    constexpr float medal = 28 / PixelsPerUnit; // how far the medal sticks out of the card
    const float left = background->Object().Get<ClearOfNotices>()->Place().x + x - Object().LocalPosition().x;
    return x + ClearOfNotices::PastButton(left - medal);
}

Routine LevelUpNotificationUIView::Slide() {
    const Vector3 origin = Object().LocalPosition();
    const auto place = [&](float share) { // share 1: the card is at the top, out of sight; 0: at its place
        Object().SetLocalPosition({RightOfButton(origin.x), StartHeight * share, GetAssertZPosition(origin.z)});
    };
    place(1);
    co_yield CoroutineManager::Wait(DelaySeconds);
    for (float in = 0; !isRead;) { // another level-up may bring the card back while it is sliding out
        while (in < MoveSeconds && !IsPast()) {
            in += ShowIfFree();
            place(1 - appearContainerMove.Evaluate(in / MoveSeconds));
            co_yield nullptr;
        }
        uiIsWaitingTouch = true;
        for (; !playerTouchTheScreen && waited <= MaxTouchWaitingTime; waited += ShowIfFree()) {
            if (IsPast()) break;
            place(0);
            co_yield nullptr;
        }
        uiIsWaitingTouch = false;
        isRead = true;
        // wait while a window covers the card, as the tap may have opened one
        for (; isRead && in > 0 && Object().ActiveSelf(); in -= ShowIfFree()) {
            place(disappearContainerMove.Evaluate(1 - in / MoveSeconds));
            co_yield nullptr;
        }
    }
    Object().SetLocalPosition(origin);
    Object().SetActive(false);
    AfterGuide(onUIAnimationFinished);
}

void LevelUpNotificationUIView::OnFrame() {
    bright->SetLocalRotation(bright->LocalRotation() * Quaternion::Euler(0, 0, 1.5f));
}

// Starts the tutorials for features that the new level has unlocked.
void LevelUpNotificationUIView::OnDestroy() {
    if (const auto tutorials = TutorialManager::Instance()) tutorials->OnCloseLevelUpNotice();
}

void LevelUpNotificationUIView::NameFields(Fields& f) {
    f("MaxTouchWaitingTime", MaxTouchWaitingTime);
    f("bright", bright);
    f("level", level);
    f("background", background);
    f("statShower", statShower);
    f("appearContainerMove", appearContainerMove);
    f("disappearContainerMove", disappearContainerMove);
}

// The window.

void ShowLevelUp(const LevelUp& gain) {
    const auto& [job, from, to, before, after] = gain;
    const auto levels = CharDataManager::Instance();
    const auto open = OrvaneUIManager::FindUIControlByUIView(UIControlType::LEVELUP_POPUP);
    const auto show = open ? &LevelUpNotificationUI::Refresh : &LevelUpNotificationUI::Show;
    if (const auto window =
            As<LevelUpNotificationUI>(open ? open : OrvaneUIManager::OpenUIControl(UIControlType::LEVELUP_POPUP)))
        ((*window).*show)(job, to, before.attack, after.attack, before.defence, after.defence, before.battlePower,
                          after.battlePower,
                          levels->GetTotalSkillPoint(job, to) - levels->GetTotalSkillPoint(job, from),
                          levels->GetTotalSkillEnchantPoint(job, to) - levels->GetTotalSkillEnchantPoint(job, from));
}

void LevelUpNotificationUI::OnStart() {
    Kit2dUIManager::Instance()->OnTouchBegan.Add(this, [this](float, float) { view->OnPlayerTouchScreen(); });
}

void LevelUpNotificationUI::Show(JobBaseType, int16_t newLevel, int prevDamage, int newDamage, int prevDef, int newDef,
                                 int prevBP, int newBP, int skillPoint, int skillUpPoint) {
    view->onUIAnimationFinished = Bound(this, [this] { CloseIfNotDestoried(); });
    view->Show(newLevel,
               StatContentsList(prevDamage, newDamage, prevDef, newDef, prevBP, newBP, skillPoint, skillUpPoint));
}

void LevelUpNotificationUI::Refresh(JobBaseType, int16_t newLevel, int prevDamage, int newDamage, int prevDef,
                                    int newDef, int prevBP, int newBP, int skillPoint, int skillUpPoint) {
    view->Refresh(newLevel,
                  StatContentsList(prevDamage, newDamage, prevDef, newDef, prevBP, newBP, skillPoint, skillUpPoint));
}

void LevelUpNotificationUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("view", view);
}
