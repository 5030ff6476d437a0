#include "game/chat/OpenChatting.h"

#include "game/chat/ChattingPopupUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

static PerRun<Routine> chatOpening;

static Routine OpenPortraitChat(OpenRequest createData) {
    while (!OrvaneUIManager::Instance()->IsSafeToOpenScrnDepndntUI()) co_yield nullptr;
    const bool isAwaited = ScreenWrapper::IsOpeningChatting();
    *chatOpening = {};
    if (isAwaited) OrvaneUIManager::OpenUIControl(UIControlType::PORTRAIT_CHATTING_POPUP_UI, createData);
}

bool ScreenWrapper::IsOpeningChatting() { return *chatOpening && CurScreenMode() == ScreenMode::PortraitFolded; }

void ScreenWrapper::RequestOpenChatting(OpenRequest createData) {
    if (IsOpeningChatting() || *ChattingPopupUI::Opened || *PortraitChattingPopupUI::Opened) return;
    if (CurScreenMode() == ScreenMode::Landscape)
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_CHATTING, createData);
    else if (CurScreenMode() == ScreenMode::Portrait) {
        SetMode(ScreenMode::PortraitFolded);
        const auto routines = CoroutineManager::Instance();
        // stops an earlier call that is still waiting, if the screen was rotated in the meantime
        routines->RemoveGlobalCoroutine(*chatOpening);
        *chatOpening = OpenPortraitChat(std::move(createData));
        routines->AddGlobalCoroutine(*chatOpening);
    }
}
