#include "app/title/intro/IntroUI.h"
#include "game/hud/NotificationUI.h"
#include "game/tutorial/TutorialSetting.h"
#include "tests/support/ground/SampleWorld.h"

IMPLEMENT_HOOK(QuietTheGame, [] {
    *IntroUI::staysBlank = true;
    *TutorialSetting::withoutGuides = true; // tests of guides switch them on again
});

IMPLEMENT_HOOK(PassingNotices, []() -> Ref<SceneObject> {
    const auto notices = NotificationUI::OfField();
    return notices ? &notices->Object() : nullptr;
});
