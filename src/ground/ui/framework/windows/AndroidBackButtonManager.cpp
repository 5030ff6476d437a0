#include "ground/ui/framework/windows/AndroidBackButtonManager.h"

#include "engine/Engine.h"
#include "engine/device/Input.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"

#include <limits>
#include <ranges>

bool AndroidBackButtonManager::isInExceptList(int id) {
    for (const UIControlType* each :
         {UIControlType::TUTORIAL_POPUP_GAME_WORLD, UIControlType::GAME_POPUP_SOCIALMOTION_EDIT,
          UIControlType::GAME_POPUP_SOCIALMOTION_LIST, UIControlType::GAME_POPUP_SOCIALMOTION_PREVIEW,
          UIControlType::COMMON_POPUP_LOADING})
        if (each->Key == id) return true;
    return false;
}

int AndroidBackButtonManager::Add(int uiIdx, std::function<bool()> callback, Ref<SceneObject> object) {
    if (isInExceptList(uiIdx) || !isPlaying) return -1;
    uiSeq = uiSeq == INT32_MAX ? 0 : uiSeq + 1;
    m_closeCallbackList.push_back({uiSeq, uiIdx, std::move(callback), object, !object});
    return uiSeq;
}

void AndroidBackButtonManager::TryRemove(int id) {
    if (isPlaying) std::erase_if(m_closeCallbackList, [&](const Entry& each) { return each.id == id; });
}

// Doesn't reset the numbers: an old window still has its number, and would otherwise remove a newer window's entry.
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
    const bool isAnyOpen = !m_closeCallbackList.empty();
    if (MapAnswersBackKey() || TutorialAnswersBackKey(isAnyOpen)) return false;
    if (isAnyOpen) {
        Press(Front());
        return true;
    }
    const auto scene = GameSceneManager::Instance()->GameScene_Base;
    if (!scene || !scene->AskToLeave()) AlertQuitGame();
    return false;
}

float AndroidBackButtonManager::Entry::Depth() const {
    if (isOfPhone) return std::numeric_limits<float>::lowest();
    return object ? object->Position().z : 0;
}

/// The newest entry isn't always in front: a window may open behind a confirmation popup.
AndroidBackButtonManager::Entry AndroidBackButtonManager::Front() const {
    return *std::ranges::min_element(m_closeCallbackList | std::views::reverse, {}, &Entry::Depth);
}

bool AndroidBackButtonManager::PressPanel() {
    if (m_closeCallbackList.empty()) return false;
    const Entry front = Front();
    if (front.window != NoWindow) return false;
    Press(front);
    return true;
}

void AndroidBackButtonManager::Press(const Entry& entry) {
    if (!entry.callback) return;
    try {
        if (entry.callback()) TryRemove(entry.id);
        DescribedUI::Instance()->Hide();
        SimpleDescribedUI::Instance()->Hide();
    } catch (...) {
        PlatformLog::DroppedException("back key");
        TryRemove(entry.id);
    }
}

bool AndroidBackButtonManager::isAlertNow() const { return alert && !alert->isDestroyed(); }

void AndroidBackButtonManager::AlertQuitGame() {
    OnQuitQuestion(true);
    const auto stay = Bound(this, [this] { OnQuitQuestion(false); });
    alert = OrvaneUIManager::YesNoPopup(cText::GetText(ButtonTexts::QuitGame), &Engine::Quit, stay, {}, {},
                                        UIPriorType::system);
}
