#include "app/title/intro/IntroUI.h"
#include "game/hud/NotificationUI.h"
#include "game/tutorial/TutorialSetting.h"
#include "tests/support/ground/SampleWorld.h"

ANSWER(QuietTheGame, [] {
    *IntroUI::staysBlank = true;
    *TutorialSetting::withoutGuides = true; // tests of guides switch them on again
});

ANSWER(PassingNotices, []() -> Ref<SceneObject> {
    const auto notices = NotificationUI::OfField();
    return notices ? &notices->Object() : nullptr;
});
