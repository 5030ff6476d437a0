#include "tests/playable/hour/Newcomer.h"

#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "tests/support/Pad.h"
#include "tests/support/ground/Sight.h"
#include "user/character/UserCharacterData.h"

#include <iostream>

namespace {

constexpr double mostIdleSeconds = 150; // killing six hornets for a quest takes less time
constexpr double mostDeafSeconds = 10, mostUntoldSeconds = 10;

Ref<PlayerCharacterInit> Me() { return CharacterManager::Instance()->PlayerCharacter(); }

/// Why a button wouldn't react to a player, who taps its middle; empty if it would.
std::string WhyDeaf(const Kit2dUIItem& button) {
    const std::string whyNot = Sight::ReachOf(button).whyNot;
    if (!whyNot.empty()) return whyNot;
    const auto met = Kit2dUIManager::ItemAt(CenterOf(Sight::TouchArea(button)));
    const bool answers = met == &button || (met && met->Object().IsBelow(button.Object()));
    return answers ? "" : "is covered by " + (met ? Sight::PathOf(met->Object()) : "something");
}

/// Whether the tutorial shows a text, an NPC, a button or a hand.
bool IsLed() {
    const auto overlay = Tutorial()->OpenTutorialUI();
    return overlay &&
           (overlay->HasFakeButton() || overlay->IsFingerShown() || overlay->Object().Find("infoMsg")->ActiveSelf() ||
            overlay->Object().Find("npcTouch")->ActiveSelf());
}

bool IsIn(const GameScene* scene) {
    return GameSceneManager::Instance()->CurScene() == scene && !GameSceneManager::Instance()->SceneChanging;
}

} // namespace

UserCharacterData& Newcomer::Own() { return *CharacterManager::Instance()->CurrentUserCharacterData(); }

int Newcomer::Level() { return CharacterManager::Instance()->CurrentUserCharacterData() ? Own().Level() : 0; }

// Sight and touch.

void Newcomer::Step(double seconds) {
    RealClient::Step(seconds);
    const bool isLoading = GameSettingsManager::Instance()->IsDuringMapProcess();
    if (isLoading && IsLed() && ++framesLedTooEarly == 5) Stumble("the tutorial starts while the map is still loading");
}

void Newcomer::Look() {
    Step(0);
    seen.clear();
    for (const auto& item : Scene::FindAll<Kit2dUIItem>())
        if (item) seen.emplace(item->Object().name, item);
    for (const auto& text : Scene::FindAll<CustomTextMesh>())
        if (const auto item = text ? text->Object().GetInParents<Kit2dUIItem>() : nullptr)
            seen.emplace(text->Text(), item);
}

Newcomer::Button Newcomer::Find(std::initializer_list<const char*> captionsOrNames) {
    if (!Kit2dUIManager::Instance()->InputFinalEnabled()) return nullptr;
    for (const char* each : captionsOrNames)
        for (auto [at, end] = seen.equal_range(each); at != end; ++at)
            if (at->second && WhyDeaf(*at->second).empty()) return at->second;
    return nullptr;
}

bool Newcomer::TapAny(std::initializer_list<const char*> captionsOrNames) {
    const Button button = Find(captionsOrNames);
    if (!button) return false;
    Note("taps " + Sight::PathOf(button->Object()));
    return TryTap(button);
}

/// Waits even for a long download.
void Newcomer::TapWhenThere(const Target& target) {
    for (int looks = 0; looks < 1500 && !CanTap(target); looks++) Wait(0.2);
    Tap(target);
}

void Newcomer::Push(Vector2 way, double seconds, bool jumps) {
    Note(Format("pushes {0}, {1}", way.x, way.y));
    const Vector2 pad = PadPlace();
    Press(pad);
    Move(pad + way);
    if (const auto jump = UIInputManager::Instance()->jumpButton.RootObject(); jumps && CanTap(jump)) {
        Press(PlaceOf(jump), 1);
        Wait(0.1);
        Lift(1);
    }
    Wait(seconds);
    Lift();
}

/// The hand moves from the middle of the joystick in the right direction, again and again.
Vector2 Newcomer::WayOfTheHand() {
    const auto hand = Tutorial()->OpenTutorialUI()->Object().Find("moveFinger");
    Vector2 way;
    for (int looks = 0; looks < 10 && hand->ActiveSelf(); looks++) {
        const Vector2 before = hand->Position().XY();
        Wait(0.1);
        const Vector2 moved = hand->Position().XY() - before;
        way = {std::max(way.x, moved.x), std::max(way.y, moved.y)};
    }
    return way.x > way.y ? Vector2{40, 0} : Vector2{0, 40};
}

// The way through the game.

void Newcomer::MakeHero(const std::string& job) {
    TapWhenThere("Term1/checkBox");
    const bool isPublishers = Project::IsPublisherEdition();
    if (!isPublishers) TapWhenThere("Term2/checkBox");
    TapWhenThere("acceptBtn");
    TapWhenThere("startBtn");
    if (isPublishers) TapWhenThere("rowan");
    else if (Project::currentType() != ProjectType::Halden_Japan) TapWhenThere("Play as a guest");
    TapWhenThere("OK"); // starts the download
    TapWhenThere("jobBtnGroupView/" + job);
    Wait(1);
    TapWhenThere("Next");
    Type("inputTxt", "Rowan");
    TapWhenThere("Next");
    progressedAt = Played();
}

void Newcomer::PlayUntil(const std::function<bool()>& holds) {
    while (!holds()) {
        Look();
        if (IsLed()) untoldSince = 0;
        Stray() || Survive() || Answer() || Dream() || FollowTheLesson() || WatchTheDraw() || PutAside() ||
            FollowTheTracker();
        Wait(0.4);
        ExpectProgress();
        ExpectPanelsInPlace();
    }
}

bool Newcomer::Answer() { return TapAny({"Complete", "Accept", "Next", "Close", "Wake up"}); }

/// Walks to the right, jumps over obstacles and fights the monsters on the way.
bool Newcomer::Dream() {
    if (!IsIn(GameScene::Tutorial) || !Me()) return false;
    if (!MonsterSpawnManager::Instance()->GetMonsterAIList().empty()) {
        for (const auto& skill : UIInputManager::Instance()->skillButton)
            if (const auto button = skill.RootObject(); button && TryTap(button)) return true;
        return TapAny({"Attack"});
    }
    const auto overlay = Tutorial()->OpenTutorialUI();
    const bool isShown = overlay && overlay->IsFingerShown();
    if (!isShown && !(overlay && overlay->Object().Find("forwardArrow")->ActiveSelf())) return true;
    const Vector2 way = isShown ? WayOfTheHand() : Vector2{40, 0};
    const auto x = [] { return Me() ? Me()->characterState->playerPosition.x : 0; };
    const float before = x();
    Push(way, 0.6);
    if (way.x > 0 && x() - before < 0.1f) Push(way, 0.6, true);
    return true;
}

bool Newcomer::FollowTheLesson() {
    const auto overlay = Tutorial()->OpenTutorialUI();
    if (!overlay) return false;
    if (overlay->HasFakeButton()) {
        const std::string whyNot = WhyDeaf(*overlay->FakeButtonItem());
        if (whyNot.empty()) {
            Note("taps the highlighted button");
            TryTap(overlay->FakeButtonItem());
            deafSince = 0;
        } else if (PutAside()) return true; // a greeting window covers the button
        else if (!deafSince) deafSince = Played();
        else if (Played() - deafSince > mostDeafSeconds) Stumble("a highlighted button " + whyNot);
        return true;
    }
    deafSince = 0;
    if (TapAny({"npcTouch"})) return true;
    if (overlay->IsFingerShown()) return Push(WayOfTheHand(), 0.3), true;
    const auto person = overlay->Object().Find("npcTouch");
    if (!person || !person->ActiveSelf()) return overlay->IsMasking() && (PutAside(), true);
    Push({person->Position().x > 0 ? 40.f : -40.f, 0}, 1); // the NPC is off the screen, so walk there
    return true;
}

/// Pulls the lever of the capsule machine, then taps the prize.
bool Newcomer::WatchTheDraw() {
    const auto isOpen = [](const UIControlType* type) { return bool(OrvaneUIManager::FindUIControlByUIView(type)); };
    if (isOpen(UIControlType::THIRD_GACHA_RESULT)) { // the prize shows an information box, so tap beside it
        if (!TapAny({"Show all"})) TapAt({135, -110});
        return true;
    }
    if (!isOpen(UIControlType::GAME_POPUP_GACHA_RESULT_UI) && !isOpen(UIControlType::UIEFFECT_POPUP_GACHA))
        return false;
    PullTheLever(*this);
    Wait(0.2);
    TapAt({0, -60});
    Wait(0.2);
    Look();
    TapAny({"Show all"});
    return true;
}

/// Closes greetings and messages. If they have no button, a tap on the middle closes them.
bool Newcomer::PutAside() {
    const auto windows = OrvaneUIManager::Instance();
    if (!windows->IsActiveUIItem() && windows->SystemUIItemList().empty()) return false;
    if (!TapAny({"CloseButton", "OK"})) Note("taps the middle"), TapAt({0, 0});
    return true;
}

bool Newcomer::Survive() {
    if (TapAny({"VillageReBirthButton"})) return ++falls, true;
    return Me() && Me()->playerHealth->HpPercent() < 0.5f && TapAny({"potion"});
}

bool Newcomer::FollowTheTracker() {
    const auto tracker = BattleFieldUI::Instance() ? BattleFieldUI::Instance()->questUI : nullptr;
    const auto top = tracker ? tracker->GetBattleFieldQuestSlotByIdx(0) : nullptr;
    if (!top || !CanTap(top)) return false;
    if (top->m_eStyle == E_QUEST_TEMPLATE_STYLE::LEVEL_LIMITATION) Stumble("the first quest in the tracker is locked");
    if (Tutorial()->isPlayingMainTutorial() && !tracker->nowPlayingAutoQuestID()) {
        if (!untoldSince) untoldSince = Played();
        if (Played() - untoldSince > mostUntoldSeconds) Stumble("the tutorial doesn't say what to do");
        return false;
    }
    if (top->QuestID() == tracker->nowPlayingAutoQuestID() && !top->isContinuingRequired()) return true;
    Note(Format("taps quest {0}", top->QuestID()));
    return TryTap(top);
}

/// Pauses to read while auto play continues, or walks away.
bool Newcomer::Stray() {
    if (manner == Manner::Straight || !IsIn(GameScene::Field)) return false;
    if (DreamAmidMonsters()) return true;
    if (Played() < straysAt) return false;
    straysAt = Played() + 40;
    if (strays++ % 2 == 0) {
        Note("reads");
        Wait(20);
    } else if (Find({"Jump"})) Push({strays % 4 ? 40.f : -40.f, 0}, 5);
    return true;
}

/// After the tutorial, in which the hero can't die, stops in the middle of a fight until the hero is dead or the
/// monsters stop attacking.
bool Newcomer::DreamAmidMonsters() {
    const auto health = [] { return Me() ? Me()->playerHealth->HP() : 0; };
    const auto tracker = BattleFieldUI::Instance()->questUI;
    const bool isFighting = Me() && Me()->playerHealth->HpPercent() < 1 && tracker->nowPlayingAutoQuestID();
    if (falls || Played() < dreamsAt || !isFighting || Tutorial()->isPlayingMainTutorial() || !Find({"Jump"}))
        return false;
    if (!TryTap(tracker->GetBattleFieldQuestSlot(tracker->nowPlayingAutoQuestID()))) return false; // stops auto play
    Note("dreams among monsters");
    int before = health();
    for (double hitAt = Played(); health() > 0 && Played() - hitAt < 20; before = health()) {
        Wait(1);
        if (health() < before) hitAt = Played();
    }
    progressedAt = Played(); // weak monsters may need minutes to kill the hero
    dreamsAt = Played() + 20;
    return true;
}

// Conditions that must hold all the time.

std::string Newcomer::Progress() {
    std::string now = std::string(GameSceneManager::Instance()->CurScene()->ResName) +
                      Format(" step {0}", Tutorial()->tutorialStep());
    if (!CharacterManager::Instance()->CurrentUserCharacterData()) return now;
    now += Format(", level {0}", Own().Level());
    for (const auto& quest : Own().CharQuestInfo.GetDCharQuestList())
        if (quest)
            now +=
                Format(", {0}: {1}+{2}", quest->Data->quest_id, quest->CurQuestCount_01(), quest->CurQuestCount_02());
    return now;
}

void Newcomer::ExpectProgress() {
    const std::string now = Progress();
    if (std::exchange(progress, now) != now) {
        progressedAt = Played();
        std::cout << static_cast<int>(Played()) << " s: " << now << std::endl;
        static const bool takesPictures = std::getenv("HOUR_PICTURES");
        if (takesPictures) Picture(Format("hour-{0}", static_cast<int>(Played())), {"BattleFieldUI"});
    }
    if (Played() - progressedAt > mostIdleSeconds * (manner == Manner::Dawdles ? 2 : 1))
        Stumble("there is no progress");
}

/// Lays out all panels again. If one of them moves, it was in the wrong place before, and the test fails.
void Newcomer::ExpectPanelsInPlace() {
    if (!IsIn(GameScene::Field) || Played() - lookedOverAt < 3 || GameSettingsManager::Instance()->IsDuringMapProcess())
        return;
    lookedOverAt = Played();
    for (const auto& root : Scene::FindAll<RootRectTransform>()) {
        std::vector<std::pair<Ref<SceneObject>, Vector2>> places;
        for (const auto& node : root->Object().GetAllInChildren<IRectTransform>(false))
            places.emplace_back(&node->Object(), node->Object().Position().XY());
        root->Refresh();
        for (const auto& [panel, place] : places)
            if (panel && (panel->Position().XY() - place).Length() * PixelsPerUnit > 2)
                Stumble("a panel is in the wrong place: " + Sight::PathOf(*panel));
    }
}

void Newcomer::Note(const std::string& deed) {
    deeds.push_back(Format("{0} s: {1}", static_cast<int>(Played()), deed));
    if (deeds.size() > 15) deeds.pop_front();
}

void Newcomer::Stumble(const std::string& over) {
    Picture("hour-stumble", {"BattleFieldUI"});
    throw std::runtime_error(Format("After {0} s: {1}. State: {2}. On the screen: ",
                                    static_cast<int>(Played()), over, progress) +
                             testing::PrintToString(Shown()) + "\nLast actions: " + testing::PrintToString(deeds));
}
