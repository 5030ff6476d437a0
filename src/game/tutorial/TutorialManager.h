#pragma once
#include "game/tutorial/GuideTutorials.h"
#include "game/tutorial/MainTutorial.h"
#include "game/tutorial/OpenContents.h"
#include "ground/core/Singleton.h"

class OrvaneUIControl;
class TutorialGameWorldUI;

/// The hero's progress in the tutorials. Most functions are in the headers of the base classes; this class adds what
/// they share.
class TutorialManager : public SingletonGameObject<TutorialManager>,
                        public MainTutorial,
                        public GuideTutorials,
                        public OpenContents {
public:
    TutorialManager() : MainTutorial(*this), GuideTutorials(*this) {}

    /// Returns the window that all tutorials use, and opens it if necessary.
    Ref<TutorialGameWorldUI> TutorialUI();
    /// Returns the same window if it is open, otherwise null. Use this function to hide things.
    Ref<TutorialGameWorldUI> OpenTutorialUI() const;
    void CloseTutorialUI();

    void AlertQuitTutorial(); // tells the player that the tutorial can't be left; called for the back key
    std::string ToString() const; // the current step, for the log

private:
    Ref<TutorialGameWorldUI> _tutorialUI;
    Ref<OrvaneUIControl> alert;
};

inline Ref<TutorialManager> Tutorial() { return TutorialManager::Instance(); }
inline Ref<TutorialGameWorldUI> Overlay() { return Tutorial()->TutorialUI(); }
