// The times left that two entries of the field's menu show.
#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/travel/ReturnMapService.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

/// Writes its text when it comes to show, and then once a second.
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

/// Until the return to town is free.
class BFMenuReturnButton : public MenuTimer {
    std::string RemainTime() const override {
        const auto own = OwnCharacter();
        const int seconds = own ? ReturnMapService(own).GetRemainTime() : 0;
        return seconds >= 1 ? CountdownText::Show(TimeSpan(0, 0, seconds)) : "";
    }
};

/// Until the hot time ends. Without one it says nothing: a "0:00" would look used up beside the free one's dot.
class BFMenuHotTimeButton : public MenuTimer {
    std::string RemainTime() const override {
        const double end = AccountDataManager::Instance()->hotTimeEndTime;
        const int left = static_cast<int>(end - Clock::RealTime());
        return left > 0 ? CountdownText::Show(TimeSpan(0, 0, left)) : "";
    }
};

COMPONENT(BFMenuReturnButton);
COMPONENT(BFMenuHotTimeButton);
