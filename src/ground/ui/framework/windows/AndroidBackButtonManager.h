#pragma once
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"
#include "ground/core/Singleton.h"

class OrvaneUIControl;

// Who may answer the key in place of the windows: true if he has.
inline constinit FromAbove<bool()> MapAnswersBackKey; // while it loads
inline constinit FromAbove<bool(bool isAnyWindowOpen)> TutorialAnswersBackKey;

/// What the phone's back key does: it goes to the window in front or, without one, to the scene (AskToLeave).
class AndroidBackButtonManager : public SingletonGameObject<AndroidBackButtonManager> {
public:
    /// Gives the entry's number; -1 for a window type that the key never reaches, or while the stack is stopped. The
    /// entry goes when its callback gives true. What has no object here is a sheet of the phone's own, before all others.
    int Add(int uiIdx, std::function<bool()> callback, Ref<SceneObject> object = nullptr);
    static constexpr int NoWindow = -1; // a panel over one
    /// The key for a panel that is in front of all windows; false if none is.
    bool PressPanel();
    void TryRemove(int uiSeq);
    void ResetAllBackBtnStack();
    static bool isInExceptList(int id);
    size_t Count() const { return m_closeCallbackList.size(); }

    void Init();
    void Stop() { isPlaying = false; }
    void Resume() { isPlaying = true; }

    void AlertQuitGame();
    bool isAlertNow() const;     // that question is open
    Signal<bool> OnQuitQuestion; // it opens, or the player stays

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

    std::vector<Entry> m_closeCallbackList; // the newest last
    Ref<OrvaneUIControl> alert;
    int uiSeq = 0;
    bool firstInput = false, isPlaying = true;
};
