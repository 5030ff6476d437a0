#include "ground/ui/framework/windows/AndroidBackButtonManager.h"

#include "features/dungeon/DungeonCommands.h"

#include "app/title/intro/TermsWindow.h"
#include "engine/device/Input.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/tutorial/TutorialManager.h"
#include "game/field/WayOut.h"
#include "game/hud/notices/TellInField.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/effects/DescribedUI.h"

static constexpr int MapStillLoadsText = 264106;
static constexpr int LeaveHouseText = 261831, LeaveArenaText = 261832, LeaveWeddingHallText = 263830,
                     QuitGameText = 261492;
static constexpr int NotDuringTutorialText = 262430;

namespace {

bool InScene(std::initializer_list<const GameScene*> scenes) {
    return std::ranges::count(scenes, GameSceneManager::Instance()->CurScene());
}

} // namespace

bool AndroidBackButtonManager::isInExceptList(int id) {
    for (const UIControlType* each :
         {UIControlType::TUTORIAL_POPUP_GAME_WORLD, UIControlType::GAME_POPUP_SOCIALMOTION_EDIT,
          UIControlType::GAME_POPUP_SOCIALMOTION_LIST, UIControlType::GAME_POPUP_SOCIALMOTION_PREVIEW,
          UIControlType::COMMON_POPUP_LOADING})
        if (each->Key == id) return true;
    return false;
}

int AndroidBackButtonManager::Add(int uiIdx, std::function<bool()> callback, const OrvaneUIControl* window) {
    if (isInExceptList(uiIdx) || !isPlaying) return -1;
    uiSeq = uiSeq == INT32_MAX ? 0 : uiSeq + 1;
    m_closeCallbackList.push_back({uiSeq, std::move(callback), window});
    return uiSeq;
}

void AndroidBackButtonManager::MoveToFront(const OrvaneUIControl& window) {
    std::ranges::stable_partition(m_closeCallbackList, [&](const Entry& each) { return each.window != &window; });
}

void AndroidBackButtonManager::TryRemove(int id) {
    if (isPlaying) std::erase_if(m_closeCallbackList, [&](const Entry& each) { return each.id == id; });
}

// The numbers go on: a window from before still holds its own, and would take a newer one's entry away.
void AndroidBackButtonManager::ResetAllBackBtnStack() { m_closeCallbackList.clear(); }

void AndroidBackButtonManager::Init() {
    Resume();
    ResetAllBackBtnStack();
}

void AndroidBackButtonManager::OnStart() { StartRoutine(HandlePresses()); }

void AndroidBackButtonManager::OnFrame() { firstInput |= Input::KeyDown(Input::Key::Escape); }

Routine AndroidBackButtonManager::HandlePresses() {
    while (true) {
        const bool handled = firstInput && isPlaying;
        try {
            if (handled) Pop();
        } catch (...) {
            PlatformLog::CurrentException("back key");
        }
        co_yield YieldInstructionCache::WaitForSeconds(0.05f);
        if (handled) firstInput = false;
    }
}

bool AndroidBackButtonManager::Pop() {
    if (!isPlaying || OrvaneUIManager::Instance()->isNetworkLoadingOn) return false;
    if (GameSettingsManager::Instance()->IsDuringMapProcess()) {
        WarnInField(MapStillLoadsText);
        return false;
    }
    const bool reachesWindows = !TutorialManager::Instance()->isPlayingTutorial() ||
                                InScene({GameScene::Lobby, GameScene::Login, GameScene::DataCheck});
    if (m_closeCallbackList.empty() || !reachesWindows) {
        AskToLeave();
        return false;
    }
    PressTopWindow();
    return true;
}

void AndroidBackButtonManager::PressTopWindow() {
    const Entry top = m_closeCallbackList.back();
    if (!top.callback) return;
    try {
        if (top.callback()) TryRemove(top.id);
        DescribedUI::Instance()->Hide();
        SimpleDescribedUI::Instance()->Hide();
    } catch (...) {
        PlatformLog::DroppedException("back key");
        TryRemove(top.id);
    }
}

bool AndroidBackButtonManager::isAlertNow() const { return alert && !alert->isDestroyed(); }

void AndroidBackButtonManager::AskToLeave() {
    if (TutorialManager::Instance()->isPlayingTutorial() && !InScene({GameScene::Login, GameScene::DataCheck})) {
        if (!isAlertNow()) AlertQuitTutorial();
    } else if (InScene({GameScene::House})) AlertQuitHousing();
    else if (InScene({GameScene::MultiDungeon, GameScene::LocalDungeon})) AlertQuitDungeon();
    else if (InScene({GameScene::PVP})) AlertQuitPVP();
    else if (InScene({GameScene::Wedding})) AlertQuitWedding();
    else AlertQuitGame();
}

void AndroidBackButtonManager::RestoreTerms() {
    if (reopenTerms) TermsWindow::ShowTerms();
}

void AndroidBackButtonManager::AlertQuitTutorial() {
    alert = OrvaneUIManager::YesPopup(cText::GetText(NotDuringTutorialText), Bound(this, [this] { RestoreTerms(); }),
                                      UIPriorType::system);
}

void AndroidBackButtonManager::AlertQuitHousing() {
    const auto leave = [] {
        if (const auto house = GameScene_House::Shown()) house->ExitHouse();
    };
    WayOut::Ask(LeaveHouseText, leave, UIPriorType::system);
}

void AndroidBackButtonManager::AlertQuitDungeon() {
    const auto local = GameScene_PlayLocal::Current();
    if (!local || !local->isDungeonFinished) DungeonCommands::AskToLeave(UIPriorType::system);
}

void AndroidBackButtonManager::AlertQuitPVP() {
    const auto leave = [] {
        if (const auto arena = GameScene_MultiBrawl::Current()) arena->ExitPVP();
    };
    WayOut::Ask(LeaveArenaText, leave, UIPriorType::system);
}

void AndroidBackButtonManager::AlertQuitWedding() {
    const auto leave = [] { WeddingManager::Instance()->RequestExitWeddingHall(); };
    WayOut::Ask(LeaveWeddingHallText, leave, UIPriorType::system);
}

void AndroidBackButtonManager::AlertQuitGame() {
    reopenTerms = TermsWindow::GetState();
    TermsWindow::HideTerms();
    const auto quit = [] { NetworkManager::Instance()->Execute_QuitApp(0); };
    alert = OrvaneUIManager::YesNoPopup(cText::GetText(QuitGameText), quit, Bound(this, [this] { RestoreTerms(); }), {},
                                        {}, UIPriorType::system);
}
