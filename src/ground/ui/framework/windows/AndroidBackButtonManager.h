#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"

class OrvaneUIControl;

// Hooks that can handle the back key instead of the windows. They return true if they did.
inline constinit Hook<bool()> MapAnswersBackKey; // while the map loads
inline constinit Hook<bool(bool isAnyWindowOpen)> TutorialAnswersBackKey;

/// Handles the phone's back key: passes it to the front window or, if none is open, to the scene (AskToLeave).
class AndroidBackButtonManager : public SingletonGameObject<AndroidBackButtonManager> {
public:
    /// Adds an entry to the back key's stack and returns its number, or -1 if the back key doesn't affect this type of
    /// window or the manager is stopped. The entry is removed when its callback returns true. An entry without `object`
    /// is for a dialog of the phone itself, which is in front of everything.
    int Add(int uiIdx, std::function<bool()> callback, Ref<SceneObject> object = nullptr);
    static constexpr int NoWindow = -1; // passed as `uiIdx` for a panel in front of a window
    /// Passes the key to a panel that is in front of all windows. Returns false if there is none.
    bool PressPanel();
    void TryRemove(int uiSeq);
    void ResetAllBackBtnStack();
    static bool isInExceptList(int id);
    size_t Count() const { return m_closeCallbackList.size(); }

    void Init();
    void Stop() { isPlaying = false; }
    void Resume() { isPlaying = true; }

    void AlertQuitGame();
    bool isAlertNow() const;     // whether the player is being asked whether to quit
    Signal<bool> OnQuitQuestion; // true: the player is asked whether to quit; false: they chose to stay

    void OnStart() override;
    void OnFrame() override;

private:
    struct Entry {
        int id, window;
        std::function<bool()> callback;
        Ref<SceneObject> object;
        bool isOfPhone;
        float Depth() const;
    };
    Routine HandlePresses();
    bool Pop();
    Entry Front() const;
    void Press(const Entry& entry);

    std::vector<Entry> m_closeCallbackList; // newest last
    Ref<OrvaneUIControl> alert;
    int uiSeq = 0;
    bool firstInput = false, isPlaying = true;
};
