#include "features/sharing/ShareToFacebookUI.h"

#include "engine/Clock.h"
#include "features/sharing/ShareToFacebookPresenter.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"

COMPONENT(ShareToFacebookUI);

static constexpr int RemainText = 263262;

void ShareToFacebookUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("btnPost", btnPost);
    f("textRemainTime", textRemainTime);
    f("rewards", rewards);
}

void ShareToFacebookUI::OnStart() {
    OrvaneUIPopup::OnStart();
    presenter = std::make_shared<ShareToFacebookPresenter>();
    btnPost->Init(this, [this] { presenter->OnTryPostToFacebook(); });
    presenter->onActive.Add(this, [this](bool shows) {
        DeactivateIntentionally = !shows;
        SetVisible(shows);
    });
    presenter->onChanged.Add(this, &ShareToFacebookUI::Repaint);
    presenter->Init();
}

void ShareToFacebookUI::Repaint() {
    rewards->Show(presenter->GetRewardInfo());
    repaintedAt = Clock::UnscaledTime();
    UpdateTimer(0);
}

/// The countdown starts one second late: the first tick, after a second, still counts as 0.
void ShareToFacebookUI::OnFrame() {
    UpdateTimer(std::max<int64_t>(static_cast<int64_t>(Clock::UnscaledTime() - repaintedAt) - 1, 0));
}

void ShareToFacebookUI::UpdateTimer(int64_t tick) {
    const int64_t next = presenter->GetNextRewardTime(), left = next - tick;
    btnPost->SetBlock(next < 0 || left > 0);
    if (next < 0 || left <= 0) return textRemainTime->SetText("");
    textRemainTime->SetText(TimeWords::Filled(RemainText, TimeSpan(left * TimeSpan::PerSecond)));
}
