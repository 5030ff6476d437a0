#include "features/sharing/ShareToFacebookPresenter.h"

#include "features/sharing/ShareRewards.h"
#include "features/sharing/ShareWays.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"

void ShareToFacebookPresenter::Initialize() {
    nextRewardTime = -1;
    rewardList = ShareRewards::GiftsOf(MakeDataManager::Instance()->GetFacebookReward());
    Hide();
    guard.Ask(Protocol::REQUEST_FACEBOOK_REWARD_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        Show();
        if (answer) SetNextRewardTime(answer.reply);
    });
}

void ShareToFacebookPresenter::SetNextRewardTime(const Record& reply) {
    nextRewardTime = RecordReader("share", *reply).Get<int64_t>("2");
    Repaint();
}

void ShareToFacebookPresenter::OnTryPostToFacebook() {
    // The player may return from the network's page after the window has closed; the post is still rewarded.
    const auto posted = [window = Ref(this)] {
        if (window) return window->RequestReward();
        RequestGuard().Ask(Protocol::REQUEST_FACEBOOK_REWARD, Keys({}), ShareRewards::Gain);
    };
    ShareWays::Post(NetworkManager::Instance().Get(), posted);
}

void ShareToFacebookPresenter::RequestReward() {
    guard.Ask(Protocol::REQUEST_FACEBOOK_REWARD, Keys({}), ShareRewards::Gain,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) SetNextRewardTime(answer.reply);
              });
}
