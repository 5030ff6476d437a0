#include "sample/services/SampleAds.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/services/SampleSheet.h"

namespace {

constexpr float Length = 3; // seconds

struct SampleAdCard : Component {
    std::function<void(VideoAdService::Event)> say;
    Ref<CustomTextMesh> left;
    double startedAt = Clock::RealTime();
    bool seen = false;

    void OnFrame() override {
        const int seconds = static_cast<int>(std::ceil(startedAt + Length - Clock::RealTime()));
        if (seen) return;
        left->SetText(seconds > 0 ? std::to_string(seconds)
                                  : SampleSheet::InPlayersLanguage("Thank you for watching"));
        if (seconds > 0) return;
        seen = true;
        say(VideoAdService::Event::Rewarded);
        say(VideoAdService::Event::Completed);
    }
};

} // namespace
COMPONENT(SampleAdCard);

void SampleAds::Say(Event event, const std::string& text) const {
    if (listener) listener(event, text);
}

bool SampleAds::Initialize(const std::string& appId) {
    calls.push_back("initialize " + appId);
    return true;
}

void SampleAds::Load(const Request& request) {
    requests.push_back(request);
    loaded = mood == Mood::Works;
    if (mood != Mood::Hangs) Say(loaded ? Event::Loaded : Event::FailedToLoad, "sample");
}

void SampleAds::Show() {
    loaded = false;
    Say(Event::Opening);
    Say(Event::Started);
    const auto card = SampleSheet::OpenInFront(Json::Parse(R"({"like": "Kit/Blind", "$sprite": "backdrop", "children": {
        "Advert": {"like": "Kit/Heading", "$size": 34, "at": [0, 60, -10], "Label": {"text": "-"}},
        "Words": {"like": "Kit/Heading", "at": [0, 10, -10], "Label": {"text": "-"}},
        "Left": {"like": "Kit/Heading", "$size": 26, "at": [0, -60, -10], "Label": {"text": "3"}},
        "CloseAd": {"like": "Kit/CloseButton", "$click": null, "at": [390, 205, -10]}
    }})"));
    SampleSheet::Write(*card, "Advert", "Sample advert");
    SampleSheet::Write(*card, "Words", "Willow soap. It floats.");
    const auto counter = card->Add<SampleAdCard>();
    counter->say = [this](Event event) { Say(event); };
    counter->left = card->Find("Left")->Get<CustomTextMesh>();
    card->Find("CloseAd")->Get<CommonButton>()->Init(this, [this, card] {
        Destroy(card);
        Say(Event::Closed);
    });
}
