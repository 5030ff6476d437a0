#pragma once
#include "engine/PerRun.h"
#include "engine/Ref.h"

#include <memory>
#include <vector>

class IntroUI;
class IntroUIBaseState;

enum class IntroStateType : int {
    NONE, TESSARY_LOGO, SPLASH_LOGO, SDK_INIT, TERMS_OF_SERVICE, MAIN_SCREEN, SELECT_LOGIN_TYPE, SELECT_SERVER_TYPE,
    WAIT_SERVER_CONNECT, DOWNLOAD_PROGRESS,
};

/// An entry of the title's list of states. Class-wide: the list, and the way through it. A move that is asked for while
/// another is under way is dropped.
struct IntroUIStateData {
    IntroStateType type;
    std::shared_ptr<IntroUIBaseState> func;

    static void AddState(IntroStateType type); // at the end
    static void NextState();                   // past the end comes a new main screen
    static void PrevState();                   // drops the current entry and all after it
    static void GoTo(IntroStateType type) {
        AddState(type);
        NextState();
    }
    static void Clear();
    static bool GoBackWithin(); // in the current state

    inline static PerRun<IntroStateType> curUIStateType; // the state last shown
    inline static PerRun<Ref<IntroUI>> introUI;
    inline static PerRun<bool> isBackBtnBlock, isChanging;
    inline static PerRun<size_t> curIndex;
    static PerRun<std::vector<IntroUIStateData>> introUIStateList;
};
