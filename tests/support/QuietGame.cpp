#include "app/title/intro/IntroUI.h"
#include "game/hud/NotificationUI.h"
#include "game/tutorial/TutorialSetting.h"
#include "tests/support/ground/SampleWorld.h"

ANSWER(QuietTheGame, [] {
    *IntroUI::staysBlank = true;
    *TutorialSetting::withoutGuides = true; // a test of a guide switches them on
});

ANSWER(PassingNotices, []() -> Ref<SceneObject> {
    const auto notices = NotificationUI::OfField();
    return notices ? &notices->Object() : nullptr;
});
