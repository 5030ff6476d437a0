#pragma once
#include "game/tutorial/GuideTutorials.h"
#include "game/tutorial/MainTutorial.h"
#include "game/tutorial/OpenContents.h"
#include "ground/core/Singleton.h"

class OrvaneUIControl;
class TutorialGameWorldUI;

/// Where the playing character stands in its tutorials. Each theme has a header of its own; here is what they share.
class TutorialManager : public SingletonGameObject<TutorialManager>,
                        public MainTutorial,
                        public GuideTutorials,
                        public OpenContents {
public:
    TutorialManager() : MainTutorial(*this), GuideTutorials(*this) {}

    /// What all tutorials draw with; it opens on first use.
    Ref<TutorialGameWorldUI> TutorialUI();
    /// The same if it is open: for whoever only takes something away.
    Ref<TutorialGameWorldUI> OpenTutorialUI() const;
    void CloseTutorialUI();

    /// Tells that it can't be left. The back key asks for it, also with windows open; but not on the title's scenes.
    void AlertQuitTutorial();
    std::string ToString() const; // the step that plays, for the log

private:
    Ref<TutorialGameWorldUI> _tutorialUI;
    Ref<OrvaneUIControl> alert;
};

inline Ref<TutorialManager> Tutorial() { return TutorialManager::Instance(); }
inline Ref<TutorialGameWorldUI> Overlay() { return Tutorial()->TutorialUI(); }
