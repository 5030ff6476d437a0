#include "features/sharing/ShareToLinePresenter.h"

#include "features/sharing/ShareRewards.h"
#include "features/sharing/ShareWays.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

static constexpr int UnknownCodeText = 263255;

void ShareToLinePresenter::Initialize() {
    rewardLimitLevel = BasisType::LINE_FRIEND_CODE_LEVEL_LIMIT->GetInt();
    sendRewardList = {};
    invitedRewardList = {};
    maxInviteCount = 0;
    for (const MakeData* row : MakeDataManager::Instance()->LineRewardList()) {
        maxInviteCount = row->quest_complete_id;
        if (row->quest_complete_id == 0) sendRewardList = row->ToGiftDataList();
        else
            invitedRewardList.push_back({.inviteCount = row->quest_complete_id,
                                         .rewardStep = static_cast<int>(invitedRewardList.size()),
                                         .rewardLimitLevel = rewardLimitLevel,
                                         .rewardList = row->ToGiftDataList()});
    }
    inviteCode = "";
    canSendInviteCode = false;
    SetProgress(0, 0);
    Hide();
    guard.Ask(Protocol::REQUEST_FRIEND_CODE_LIST, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        Show();
        if (!answer) return;
        const RecordReader read("invitations", *answer.reply);
        SetProgress(read.Get<int>("1"), read.Get<uint8_t>("2"));
        read("3", inviteCode);
        canSendInviteCode = read.Get<int>("4") == 0;
        Repaint();
    });
}

void ShareToLinePresenter::SetProgress(int invited, int steps) {
    invitedCount = invited;
    rewardStep = steps;
    for (LineRewardData& each : invitedRewardList) {
        each.curInvitedCount = invited;
        each.curRewardStep = steps;
    }
}

void ShareToLinePresenter::SendLineFriendCodeReward(uint8_t step) {
    guard.Ask(Protocol::REQUEST_FRIEND_CODE_REWARD, Keys({{"1", step}}), ShareRewards::Gain,
              [this](const RequestGuard::Answer& answer) {
                  if (!answer) return;
                  SetProgress(invitedCount, rewardStep + 1);
                  Repaint();
              });
}

void ShareToLinePresenter::SendSendInviteCode(const std::string& inputCode) {
    guard.Ask(Protocol::REQUEST_REGISTER_FRIEND_CODE, Keys({{"1", inputCode}}), ShareRewards::Gain,
              [this](const RequestGuard::Answer& answer) {
                  if (answer.code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(UnknownCodeText);
                  if (!answer) return;
                  canSendInviteCode = false;
                  Repaint();
              });
}

void ShareToLinePresenter::SendShareToLine() { ShareWays::Invite(inviteCode); }
