#pragma once
#include "ground/core/Singleton.h"

class OrvaneUIControl;

/// What the phone's back key does: it goes to the newest window or, without one, asks whether to leave.
class AndroidBackButtonManager : public SingletonGameObject<AndroidBackButtonManager> {
public:
    /// Gives the entry's number; -1 for a window type that the key never reaches, or while the stack is stopped. The
    /// entry goes when its callback gives true.
    int Add(int uiIdx, std::function<bool()> callback, const OrvaneUIControl* window = nullptr);
    void TryRemove(int uiSeq);
    /// The key goes to that window first, as if it were the newest.
    void MoveToFront(const OrvaneUIControl& window);
    void ResetAllBackBtnStack();
    static bool isInExceptList(int id);
    size_t Count() const { return m_closeCallbackList.size(); }

    void Init();
    void Stop() { isPlaying = false; }
    void Resume() { isPlaying = true; }

    void AlertQuitTutorial();
    void AlertQuitHousing();
    void AlertQuitDungeon();
    void AlertQuitPVP();
    void AlertQuitWedding();
    void AlertQuitGame();
    bool isAlertNow() const; // its own question is open

    void OnStart() override;
    void OnFrame() override;

private:
    struct Entry {
        int id;
        std::function<bool()> callback;
        const OrvaneUIControl* window; // only compared
    };
    Routine HandlePresses();
    bool Pop();
    void PressTopWindow();
    void AskToLeave();
    void RestoreTerms();

    std::vector<Entry> m_closeCallbackList; // the newest last
    Ref<OrvaneUIControl> alert;             // the question about the tutorial or the game
    int uiSeq = 0;
    bool firstInput = false, reopenTerms = false, isPlaying = true;
};
