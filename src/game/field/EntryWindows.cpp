#include "game/events/AccountGuideAchieveInfo.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/events/HotPackageManager.h"
#include "game/events/RestRewardDataManager.h"
#include "game/field/WayBack.h"
#include "game/guild/GuildManager.h"
#include "game/hub/FieldPush.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/PerHero.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/ContentsAlarm.h"
#include "user/character/Lessons.h"
#include "user/house/AccountHouseInfo.h"
#include "user/requests/Game_Popup_Attendance.h"
#include "user/requests/Game_Popup_PackageAD.h"
#include "user/requests/Window_Random_Item.h"

#include <deque>

using Action = MultiGameManager::Action;
using Reset = MultiGameManager::IResetter::Type;

// Start of a new day.

FIELD_PUSH(RESULT_USER_DAILY_CALC, OnResult_UserDailyCalculate) {
    const auto account = AccountDataManager::Instance();
    if (push->ContainsKey("2")) hub.Resetter(Reset::DailyMission).DoReset();
    account->isCheckAttendanceReward = !push->ContainsKey("1");
    if (push->ContainsKey("1")) {
        account->AttendanceRewardID = push->GetInt("1");
        // The attendance window only opens after the next map change, but the mail arrives now.
        ContentsAlarm::ApplyAlarm(AlarmContentsType::MAIL_GIFT, true);
        if (account->AttendanceRewardID != 0 && !Lessons::isPlayingTutorial())
            Resubscribe(GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete, Ref(&hub),
                        &MultiGameManager::OpenAttendanceEnterUI);
    }
    if (push->ContainsKey("e") && push->GetBool("e")) EventManager::Instance()->MarkLoginBonusReward();
    if (push->ContainsKey("ea")) EventManager::Instance()->MarkAllocEventReward();
    if (push->ContainsKey("w") && account->AccountHouse) account->AccountHouse->how_much_use_like = 0; // a new week
    AchieveDataManager::Instance()->ResultUserDailyCalc(*push);
}

FIELD_PUSH(RESULT_CHAR_DAILY_CALC, OnResult_CharDailyCalculate) {
    hub.Resetter(Reset::MultiDungeon).DoReset();
    const auto guild = GuildManager::Instance();
    if (!push->ContainsKey("gq") || !guild->g_ClientHasGuild()) return;
    guild->guildQuestID = push->GetShort("gq");
    guild->guildQuestCount = 0;
    guild->SetNewQuestReward(false); // yesterday's reward may not have been claimed
    guild->OnRefreshQuest();
}

FIELD_RESULT(RESULT_GUIDE_QUEST_INFO, OnReceiveGuideAchieveInfo) {
    if (push->ContainsKey("c")) GuideAchieveInfo().ClearGuideQuest(push->GetByteArray("c")->Bytes);
}

// Opens the windows one after another: each step continues when its window closes, or immediately if it opened none.

static bool IsFieldFree() {
    const auto& stage = GameSceneManager::Instance()->BaseScene; // null after the client has returned to the title
    return stage && CurScene() == GameScene::Field && !NetworkManager::Instance()->isReconnnecting && !IsOnTheWay() &&
           !IsReading() && !WayBack::Waits();
}

/// Windows still to be shown to the hero. A lost connection closes the windows that are open; those in this list open
/// after the reconnect.
static PerHero<std::deque<Action>> greetings;

/// Opens the waiting windows in the field, while the player isn't reading anything. If the hero enters a dungeon in the
/// meantime, the remaining windows open after the return.
static Routine GreetInTheField() {
    while (!greetings->empty()) {
        std::optional<NoticeTurn> turn; // holds notices back, as the next window would cover them
        while (!greetings->empty() && !IsFieldFree()) {
            if (CurScene() != GameScene::Field || WayBack::Waits()) turn.reset();
            else if (!turn) turn.emplace(NoticeTurn::Question);
            co_yield nullptr;
        }
        turn.reset();
        if (greetings->empty()) co_return; // the player has switched to another hero
        const Action open = std::move(greetings->front());
        greetings->pop_front();
        open();
    }
}

static void Greet(Action open) {
    greetings->push_back(std::move(open));
    if (greetings->size() == 1)
        CoroutineManager::Instance()->AddCoroutine(MultiGameManager::Instance().Get(), GreetInTheField());
}

static void After(const Ref<OrvaneUIControl>& window, Action next) {
    if (!window) return next();
    window->OnClose.Add(MultiGameManager::Instance().Get(), [next]() mutable {
        if (next) Greet(std::exchange(next, {}));
    });
}

static void OpenAllocationEvent() {
    if (EventManager::Instance()->CheckAllocEventReward())
        OrvaneUIManager::OpenUIControl(UIControlType::ALLOCATION_EVENT_POPUP);
}

static void OpenLoginBonus() {
    const bool due = EventManager::Instance()->CheckLoginBonusReward();
    After(due ? OrvaneUIManager::OpenUIControl(UIControlType::DAILY_BONUS_POPUP) : nullptr, OpenAllocationEvent);
}

static void OpenRestreward() { After(RestRewardDataManager::Instance()->AutoOpenRestUI(false), OpenLoginBonus); }

static void OpenAttendance() {
    const auto account = AccountDataManager::Instance();
    if (account->isCheckAttendanceReward) return OpenRestreward();
    After(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Attendance>(account->AttendanceRewardID)),
          OpenRestreward);
}

static void OpenPackage() {
    const auto advert = std::make_shared<Game_Popup_PackageAD>([] { Greet(OpenAttendance); });
    if (!OrvaneUIManager::OpenUIControl(advert)) OpenAttendance();
}

static void OpenHotPackage() {
    const auto packages = HotPackageManager::Instance();
    if (!packages->reserved || !packages->existHotPackage()) return OpenPackage();
    After(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Hot_Package>()), OpenPackage);
}

void MultiGameManager::OpenFirstEnterUI() {
    const auto world = GameSettingsManager::Instance();
    world->OnStartGame.Remove(this, &MultiGameManager::OpenFirstEnterUI);
    world->OnProcessAfterMapChangeComplete.Remove(this, &MultiGameManager::OpenAttendanceEnterUI);
    firstUI_flag = false;
    if (!Lessons::isPlayingTutorial()) Greet(OpenHotPackage);
}

void MultiGameManager::OpenAttendanceEnterUI() {
    if (!firstUI_flag && GameSceneManager::Instance()->CurScene() != GameScene::Field) return; // wait for the next map
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Remove(this,
                                                                            &MultiGameManager::OpenAttendanceEnterUI);
    if (!firstUI_flag && !Lessons::isPlayingTutorial()) Greet(OpenAttendance);
}

void MultiGameManager::OpenRandomItemPopup() {
    GameSettingsManager::Instance()->OnStartGame.Remove(this, &MultiGameManager::OpenRandomItemPopup);
    const bool isFace = rhf >= 20000;
    rhf = static_cast<int16_t>(rhf - (isFace ? 20000 : 10000));
    const RandomItem kind = isFace ? RandomItem::Face : RandomItem::Hair;
    Greet([kind, look = rhf] {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANDOM_ITEM,
                                       std::make_shared<Window_Random_Item>(kind, nullptr, look, true));
    });
}
