// The end of the main tutorial: the story begins, and the player can open a reward box.
#include "game/Window.h"
#include "game/character/player/UIInputManager.h"
#include "game/effects/EffectManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/tutorial/TutorialCompletionPopup.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "user/items/UserItemData.h"
#include "user/services/InAppTracker.h"

static constexpr int CompletionIcon = 35, GiftByMailText = 260946;

static void AskForName() { OrvaneUIManager::OpenUIControl(UIControlType::NameChangeAlertPopup); }

void MainTutorial::ContinueStory() {
    if (CustomConfig::ContentsActivationSetting()->HideNameInTutorial()) {
        hero->OnFinishTutorialReward = [] {
            OwnData().SetName(OwnData().Name()); // notifies the name plate, which now shows the name
            AskForName();
        };
    } else if (Project::ContainProjectType(ProjectType::Halden_Japan)) {
        AskForName();
    } else if (const auto tracker = BattleFieldUI::Instance()->questUI) {
        const auto story = tracker->GetBattleFieldQuestSlotByIdx(tracker->QueryIndexOfMainQuest());
        if (story) story->m_btnMain->m_btnButton->SimulateClick();
    }
}

static Routine OnceNothingIsRead(std::function<void()> action) {
    co_yield CoroutineManager::WWW([] { return !IsReading(); });
    action();
}

void MainTutorial::OnTutorialCompleteReward() {
    AccountDataManager::Instance()->isCheckAttendanceReward = false;
    ContinueStory();
    const auto greet = [] { MultiGameManager::Instance()->OpenFirstEnterUI(); };
    if (hero->completeReward) {
        greet();
        CoroutineManager::Instance()->AddCoroutine(&manager, OnceNothingIsRead([this] { OpenRewardBox(); }));
    } else {
        if (const auto notices = NotificationUI::OfField())
            notices->ShowMailedGift(
                GiftData(E_GIFT_TYPE::PET_TICKET, BasisType::TUTORIAL_FINISH_PET_TICKET->GetInt(), 1),
                cText::GetText(GiftByMailText), greet);
    }
    manager.OnCloseLevelUpNotice(); // announces what has been unlocked in the meantime
    if (const auto tracker = BattleFieldUI::Instance()->questUI)
        tracker->AssertShowArrowEffect(tracker->QueryIndexOfMainQuest());
    UIInputManager::Instance()->SetJobSkillIcons();
}

void MainTutorial::OpenRewardBox() {
    const auto show = Bound(&manager, [this](const TutorialReward& reward) {
        const Action after = std::exchange(hero->OnFinishTutorialReward, {});
        if (reward.items)
            EffectManager::CreateTreasureUI(0, reward.gold, reward.items, after, eGachaType::RandomBox, CompletionIcon,
                                            true);
        else if (after) after();
    });
    const Unasked unasked; // the player didn't ask for this window, and may already be in the first fight of the story
    OrvaneUIManager::OpenUIControl(
        UIControlType::GAME_POPUP_TUTORIAL_COMPLETION_POPUP,
        std::make_shared<GamePopupTutorialCompletionPopup>(
            Bound(&manager, [this](std::function<void(const TutorialReward&)> received) { RequestBoxOpen(received); }),
            show));
    hero->completeReward = nullptr;
    InAppTracker::TutorialReward();
}

void MainTutorial::RequestBoxOpen(const std::function<void(const TutorialReward&)>& afterReceived) {
    const auto box = OwnData().CharItemInfo.GetUserItem(BasisType::TUTORIAL_FINISH_PET_TICKET->GetInt());
    if (!box) return afterReceived({});
    const auto take = [serial = box->m_nNo](const Record& reply) {
        OwnData().CharItemInfo.RemoveUserItemData(serial);
        TakeGains(reply, {.goods = "ia", .gold = "g"});
    };
    const auto tell = [afterReceived](const RequestGuard::Answer& answer) {
        if (!answer) return afterReceived({});
        const RecordReader read("reward box", *answer.reply);
        afterReceived({read.Get<int>("g"), read.Or("ia", std::make_shared<GSArray>())});
    };
    AskAndTell(*boxRequest, Protocol::REQUEST_USE_ITEM, Keys({{"1", box->m_nNo}}), take, tell);
}
