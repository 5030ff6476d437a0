#include "app/title/intro/IntroUI.h"
#include "game/hud/NotificationUI.h"
#include "game/tutorial/TutorialSetting.h"
#include "tests/support/ground/SampleWorld.h"

static const bool quietsTheGame = QuietTheGame.Is([] {
    *IntroUI::staysBlank = true;
    *TutorialSetting::withoutGuides = true; // a test of a guide switches them on
});

static const bool showsNotices = PassingNotices.Is([]() -> Ref<SceneObject> {
    const auto notices = NotificationUI::OfField();
    return notices ? &notices->Object() : nullptr;
});
