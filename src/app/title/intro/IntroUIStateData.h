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

/// An entry in the title screen's list of states. The static members are the list and the current position. A change is
/// ignored while another one is in progress.
struct IntroUIStateData {
    IntroStateType type;
    std::shared_ptr<IntroUIBaseState> func;

    static void AddState(IntroStateType type); // appends a state to the list
    static void NextState();                   // after the last entry, it adds a new main screen
    static void PrevState();                   // removes the current entry and all after it
    static void GoTo(IntroStateType type) {
        AddState(type);
        NextState();
    }
    static void Clear();
    static bool GoBackWithin(); // closes something inside the current state

    inline static PerRun<IntroStateType> curUIStateType; // the last state that was fully shown
    inline static PerRun<Ref<IntroUI>> introUI;
    inline static PerRun<bool> isBackBtnBlock, isChanging;
    inline static PerRun<size_t> curIndex;
    static PerRun<std::vector<IntroUIStateData>> introUIStateList;
};
