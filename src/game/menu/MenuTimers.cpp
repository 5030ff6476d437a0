// The remaining times that two entries of the field's menu show.
#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/travel/ReturnMapService.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

/// Updates its text when it becomes visible, and then every second.
class MenuTimer : public Component {
public:
    void OnEnable() override { interval = 0; }
    void OnFrame() override {
        interval -= Clock::DeltaTime();
        if (interval > 0) return;
        interval = 1;
        timerText->SetText(RemainTime());
    }
    void NameFields(Fields& f) override { f("timerText", timerText); }

private:
    virtual std::string RemainTime() const = 0;

    Ref<CustomTextMesh> timerText;
    float interval = 0;
};

/// Time until returning to town is free again.
class BFMenuReturnButton : public MenuTimer {
    std::string RemainTime() const override {
        const auto own = OwnCharacter();
        const int seconds = own ? ReturnMapService(own).GetRemainTime() : 0;
        return seconds >= 1 ? CountdownText::Show(TimeSpan(0, 0, seconds)) : "";
    }
};

/// Time until the hot time ends. Empty if no hot time is running: "0:00" next to the badge for a free hot time would
/// look as if the free one had been used.
class BFMenuHotTimeButton : public MenuTimer {
    std::string RemainTime() const override {
        const double end = AccountDataManager::Instance()->hotTimeEndTime;
        const int left = static_cast<int>(end - Clock::RealTime());
        return left > 0 ? CountdownText::Show(TimeSpan(0, 0, left)) : "";
    }
};

COMPONENT(BFMenuReturnButton);
COMPONENT(BFMenuHotTimeButton);
