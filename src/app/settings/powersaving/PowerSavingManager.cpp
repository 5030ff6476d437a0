/*
 * Counts the time without input and, once it reaches the player's chosen minutes, switches to a
 * dark screen until the window is closed. Init reads the configuration and hooks up scene changes,
 * and AutoStartRoutine then does the counting and hands over to EnterSavingMode. While the mode is
 * on, event handlers collect gold, experience, items and pets, and Exit shows them as a result.
 * isWatching, isEntering and InPowerSavingMode mark the stages of counting, waiting to enter and
 * being dark, and the methods check them to avoid starting a stage twice.
 */
#include "app/settings/powersaving/PowerSavingManager.h"

#include "app/settings/powersaving/PowerSavingWindows.h"
#include "engine/Clock.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Camera.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/field/JoinReply.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NotificationBase.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/account/AccountDataManager.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/services/WebViewPopup.h"

static constexpr const char* KeyForAutoStartTime = "PowerSavingAutoStartTime";
static constexpr int CountDown = 10, CountDownText = 264208;

// Needs map data, a scene of the field or house, and one of three map types. While no map is
// loaded the answer is false, so callers needn't check for that themselves.
static bool IsApplicableMap() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || (scene != GameScene::Field && scene != GameScene::House)) return false;
    using enum MapInfoType;
    return map->eMapInfoType == FIELD || map->eMapInfoType == SAFETY_ZONE || map->eMapInfoType == HOUSE;
}

static Camera& FieldCamera() { return *StageMapCamera::Main()->tkCamera->ScreenCamera(); }

// Starting.

/// Starts counting idle time at the first join. A reconnect needs no new start, as counting continues, and the screen
/// may already be dark.
static const bool startsWithPlay = OnFirstJoin.Add([] { PowerSavingManager::Instance()->DoAutoStartCheck(); });

void PowerSavingManager::OnWake() { CustomConfig::OnConfigLoadedActions().Add(this, &PowerSavingManager::Init); }

static const bool isThereFromTheStart = OnClientStart.Add([](NetworkManager&) { PowerSavingManager::Instance(); });

void PowerSavingManager::Init() {
    const auto bundled = CustomConfig::LoadFromBundles<PowerSavingSetting>("PowerSavingSetting");
    Setting = bundled ? bundled : PowerSavingSetting::CreateDefault();
    // The order matters: the elements are read only once Setting is known to exist, and a list
    // that isn't empty is required before the default element is taken below.
    IsOpenFeature = Setting && !Setting->Elements().empty() && Setting->IsOpen();
    Debugs::LogFormat("[Power] IsOpenFeature is {0}.", IsOpenFeature);
    IsEnable = IsOpenFeature && UserGameSettings::IsPowerSavingModeEnable();
    if (!IsOpenFeature) return;
    // The default is stored once. Afterwards the saved minutes win, even if the configuration's
    // default changes.
    if (!Preferences::Has(KeyForAutoStartTime))
        Preferences::SetInt(KeyForAutoStartTime, Setting->GetDefaultElement().Minutes);
    autoStartWaitMinutes = Preferences::GetInt(KeyForAutoStartTime);
    // Init runs on the configs-loaded event, so it can run more than once. Removing the old
    // handler first keeps OnMapChange from being called twice for one event.
    const auto listen = [this](auto& event) {
        event.RemoveOwner(this);
        event.Add(this, [this](auto&&...) { OnMapChange(); });
    };
    listen(GameSceneManager::Instance()->OnSceneReady);
    listen(GameSettingsManager::Instance()->OnStartGame);
    // A restart closes all windows. The mode continues when the player is back in the field, or ends on the title
    // screen.
    NetworkManager::Instance()->OnRestartApp.RemoveOwner(this);
    // With the pointer dropped, OnClosed no longer recognises the closing window and doesn't end
    // the mode. It also makes IsGaining false until ShowWindow opens a new window.
    NetworkManager::Instance()->OnRestartApp.Add(this, [this] { powerSavingUI = nullptr; });
}

// Stops a running count first, so at most one routine is counting and the idle time starts again
// from zero.
void PowerSavingManager::StartAutoStartCheck() {
    StopAutoStartCheck();
    Debugs::Log("[Power] START AutoStartCheck.");
    isWatching = true;
    StartRoutine(autoStartCheckRoutine = AutoStartRoutine());
}

void PowerSavingManager::StopAutoStartCheck() {
    // Clearing the flag and testing its old value in one step makes a second call harmless.
    if (!std::exchange(isWatching, false)) return;
    StopRoutine(autoStartCheckRoutine);
    Debugs::Log("[Power] STOP AutoStartCheck.");
}

void PowerSavingManager::DoAutoStartCheck() {
    if (!IsEnable) return;
    if (Lessons::isPlayingTutorial()) StartRoutine(WaitForFinishTutorial());
    else StartAutoStartCheck();
}

Routine PowerSavingManager::WaitForFinishTutorial() {
    while (Lessons::isPlayingTutorial()) co_yield Yield{Yield::Until::Seconds, 5};
    // The player may have switched the feature off during the tutorial, so the setting is read
    // again after the wait.
    if (IsEnable) StartAutoStartCheck();
}

void PowerSavingManager::SetEnabled(bool enabled) {
    // With the feature closed, the first test returns before IsEnable is touched. Otherwise the
    // exchange stores the new value, and an unchanged one ends here without restarting the count.
    if (!IsOpenFeature || std::exchange(IsEnable, enabled) == enabled) return;
    enabled ? StartAutoStartCheck() : StopAutoStartCheck();
}

void PowerSavingManager::Unlock() {
    // Stops at 0, so an Unlock without a Lock can't leave a negative count that would cancel a
    // later Lock.
    locks = std::max(locks - 1, 0);
    // The idle time starts when the lock is released, so the screen doesn't go dark right after
    // it.
    recentlyUserInputTime = Clock::Time();
    prevNotificationSeconds = CountDown;
}

IMPLEMENT_HOOK(KeepScreenLit, [](bool on) {
    if (const auto power = PowerSavingManager::Instance()) on ? power->Lock() : power->Unlock();
});

static void NotifyRemainSeconds(int seconds) {
    const auto notices = NotificationUI::OfField();
    if (!notices) return;
    notices->AddNotification({NotificationType::BASIC, 0, 0.95f, FilledText(CountDownText, {{"{second}", seconds}})});
}

// With 5 minutes, wait is 300 seconds. After 290.5 idle seconds remain is 9.5, so the first notice
// says 9, as 10 isn't below the starting value of 10. The notices go down to 1, nothing is shown
// in the last second, and at 0 the mode begins.
Routine PowerSavingManager::AutoStartRoutine() {
    const float wait = static_cast<float>(autoStartWaitMinutes) * 60;
    recentlyUserInputTime = Clock::Time();
    prevNotificationSeconds = CountDown;
    // A setting of 0 minutes skips the loop, which means no automatic start.
    while (autoStartWaitMinutes > 0) {
        const float remain = wait - (Clock::Time() - recentlyUserInputTime);
        // A held lock counts as constant input, so the full wait begins again once it is gone.
        if (locks > 0 || !Input::Touches().empty() || Input::KeyDown(Input::Key::Any)) {
            recentlyUserInputTime = Clock::Time();
            prevNotificationSeconds = CountDown;
        } else if (remain <= 0) {
            // Cleared before entering, so that a StopAutoStartCheck during the entry finds nothing
            // to stop and doesn't cut off this routine, which is waiting for EnterSavingMode.
            isWatching = false;
            co_yield EnterSavingMode();
            co_return;
        } else if (remain >= 1 && static_cast<int>(remain) < prevNotificationSeconds) {
            // Remembering the second last shown gives one notice per second instead of one per
            // frame.
            prevNotificationSeconds = static_cast<int>(remain);
            NotifyRemainSeconds(prevNotificationSeconds);
        }
        co_yield nullptr;
    }
    isWatching = false;
}

int PowerSavingManager::GetIndexAutoStartElement() const {
    const auto& choices = Setting->Elements();
    const auto found = std::ranges::find(choices, autoStartWaitMinutes, &PowerSavingSetting::WaitTimeElement::Minutes);
    // The saved minutes may not be among the configured choices; the caller then gets -1, which
    // SetWaitTimeIndex ignores.
    return found == choices.end() ? -1 : static_cast<int>(found - choices.begin());
}

void PowerSavingManager::SetWaitTimeIndex(int index) {
    if (!IsEnable || index < 0 || index >= std::ssize(Setting->Elements())) return;
    const int minutes = Setting->Elements()[static_cast<size_t>(index)].Minutes;
    if (minutes != autoStartWaitMinutes) SetAutoStartTime(minutes);
}

void PowerSavingManager::SetAutoStartTime(int minutes) {
    autoStartWaitMinutes = minutes;
    Preferences::SetInt(KeyForAutoStartTime, minutes);
    Preferences::Save();
    // The new time is already saved here. A running count has to be restarted, as the routine
    // works out its wait once at its start; otherwise the value is used at the next start.
    if (InPowerSavingMode || !isWatching) return;
    StopAutoStartCheck();
    if (IsApplicableMap()) StartAutoStartCheck();
}

void PowerSavingManager::OnMapChange() {
    if (!IsEnable || Lessons::isPlayingTutorial()) return;
    const bool isOnTheWay = *NetworkManager::NETWORK_CONNECT_TYPE != eNetworkConnectType::DEFAULT;
    if (CurScene() == GameScene::Login && isOnTheWay) return; // reconnecting to the field
    if (!IsApplicableMap()) {
        if (InPowerSavingMode) Exit();
        StopAutoStartCheck();
    } else if (InPowerSavingMode) {
        ShowWindow();
        ApplyCurrentPowerSavingMode(true); // the new map's camera shows all layers again
    } else if (!isWatching && !isEntering) {
        // Reached only with no count running and no entry under way, since EnterSavingMode may
        // still be waiting for the map to finish.
        StartAutoStartCheck();
    }
}

// While the mode is on.

void PowerSavingManager::Enter() {
    // Stopped first, or the count could run out later and try to enter a second time.
    StopAutoStartCheck();
    StartRoutine(EnterSavingMode());
}

Routine PowerSavingManager::EnterSavingMode() {
    if (InPowerSavingMode || isEntering) {
        Debugs::LogError("[Power] Already PowerSaving mode.");
        co_return;
    }
    Debugs::Log("[Power] EnterSavingMode()");
    // Covers the wait below, during which InPowerSavingMode is still false and a second call would
    // otherwise get through.
    isEntering = true;
    // Waits at least one frame, and then for as long as the map is being processed.
    do co_yield nullptr;
    while (GameSettingsManager::Instance()->IsDuringMapProcess());
    co_yield Yield{Yield::Until::Seconds, 0.1f};
    isEntering = false;
    const auto own = FindOwnData();
    // The map or the character data may have changed during the wait, so both are looked up only
    // now.
    if (!IsApplicableMap() || !own) co_return;

    SetEventHandlers();
    const auto hero = OwnCharacter();
    IsCharcterAlive = !hero || !hero->characterState->isDying;
    // The starting amounts are the base for the gains: the handlers subtract them from the current
    // values.
    StartEly = own->Gold();
    StartExp = own->EXP();
    GainEly = GainExp = 0;
    GainItems.clear();
    GainPets.clear();
    savedScreenMode = ScreenWrapper::CurScreenMode();
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    // Must be read before the mode is applied, which sets the mask to 0. Saved afterwards, Exit
    // would restore 0 and the field would stay blank.
    savedLayers = FieldCamera().layerMask;
    // Opened before the mode is applied, because applying it also brings this window to the front.
    ShowWindow();
    ApplyCurrentPowerSavingMode(true);
}

void PowerSavingManager::ShowWindow() {
    if (!powerSavingUI)
        powerSavingUI = As<PowerSavingUI>(OrvaneUIManager::OpenUIControl(UIControlType::POWER_SAVING_UI));
}

void PowerSavingManager::OnClosed(const PowerSavingUI& window) {
    // Only the current window ends the mode. One closed by Exit no longer counts, as the mode is
    // off and the pointer empty by then.
    if (InPowerSavingMode && powerSavingUI && powerSavingUI.Get() == &window) Exit();
}

/// Notifications are in front of almost every window, so they would be visible on the dark screen.
static void SetNoticesBehind(bool behind) {
    // A depth of 500 puts the notices behind, and 0 brings them back.
    if (const auto notices = NotificationUI::OfField())
        notices->Object().SetLocalPosition({0, 0, behind ? 500.f : 0.f});
}

/// Without any layers, the field's camera draws nothing, and the models' bones aren't updated. Animation clips and the
/// game itself continue.
void PowerSavingManager::ApplyCurrentPowerSavingMode(bool modeOn) {
    InPowerSavingMode = modeOn;
    FieldCamera().layerMask = modeOn ? 0 : savedLayers;
    SetNoticesBehind(modeOn);
    if (powerSavingUI && modeOn) powerSavingUI->ComeToFront();
}

void PowerSavingManager::Exit() {
    if (!InPowerSavingMode) return Debugs::LogError("[Power] Not in PowerSaving Mode.");
    Debugs::Log("[Power] Exit.");
    // Comes before the result window opens. While the mode counted as on, the UI change would
    // apply it again and cover the result.
    ApplyCurrentPowerSavingMode(false);
    using enum ScreenWrapper::ScreenMode;
    // The mode runs in landscape, so portrait is the one that has to be restored.
    if (savedScreenMode == Portrait && FindOwnData()) ScreenWrapper::SetMode(Portrait);
    if (IsEnable && autoStartWaitMinutes >= 1 && IsApplicableMap()) StartAutoStartCheck();
    // Gold that was only spent opens no result: from 1000 down to 900, GainEly is -100.
    if (GainEly > 0 || GainExp > 0 || !GainItems.empty() || !GainPets.empty()) {
        OrvaneUIManager::OpenUIControl(
            UIControlType::POWER_SAVING_RESULT_UI,
            std::make_shared<PowerSavingResultData>(GainItems, GainPets, GainEly, GainExp));
        if (const auto notices = NotificationUI::OfField()) notices->notification_Bottom->QuitShowingCoroutine();
    }
    if (const auto window = std::exchange(powerSavingUI, nullptr)) window->CloseIfNotDestoried();
}

// Items and pets received while the mode is on.

void PowerSavingManager::SetEventHandlers() {
    // SetEventHandlers runs again whenever the hero changes. Removing this owner's handler before
    // adding the new one keeps a gain from being counted twice.
    const auto listen = [this](auto& event, auto handler) {
        event.RemoveOwner(this);
        event.Add(this, handler);
    };
    const auto characters = CharacterManager::Instance();
    // After both of these, the hero may have a new object in the field.
    listen(characters->OnUpdateCurrUCD, [this] { SetEventHandlers(); });
    listen(characters->OnCreatePlayerCharacter, [this] { SetEventHandlers(); });
    if (const auto hero = characters->PlayerCharacter(); hero && hero->playerHealth) {
        listen(hero->playerHealth->OnDeath, [this] { IsCharcterAlive = false; });
        listen(hero->playerHealth->OnRevival, [this] { IsCharcterAlive = true; });
    }
    if (const auto own = characters->CurrentUserCharacterData()) {
        // The handlers are stored in events of this same data, so a shared pointer in them would
        // keep the data alive through itself.
        const std::weak_ptr weak = own;
        listen(own->OnGoldChanged, [this, weak] {
            // A net amount since the start, not a sum of gains: from 1000 to 1500 it is 500, and
            // after spending 300 it is 200.
            if (const auto data = weak.lock(); data && InPowerSavingMode) GainEly = data->Gold() - StartEly;
        });
        listen(own->OnGainEXP, [this, weak] {
            if (const auto data = weak.lock(); data && InPowerSavingMode) GainExp = data->EXP() - StartExp;
        });
        listen(own->CharItemInfo.OnAddItem, [this](int, int64_t serial) { OnHandleAddItem(serial); });
    }
    listen(AccountDataManager::Instance()->AccountPet().OnAddNewPet, [this](const std::shared_ptr<UserPetData>& pet) {
        // A clone keeps the pet as it was received, apart from the account's own object.
        if (IsGaining() && pet) GainPets.push_back(pet->Clone());
    });
    listen(OrvaneUIManager::Instance()->OnAfterChangeUI, [this] {
        // keeps the power-saving window in front of the new one
        if (InPowerSavingMode) ApplyCurrentPowerSavingMode(true);
    });
}

/// False during a reconnect, as all items are then reported as new. The window only opens afterwards.
bool PowerSavingManager::IsGaining() const { return InPowerSavingMode && powerSavingUI; }

void PowerSavingManager::OnHandleAddItem(int64_t serial) {
    const auto own = FindOwnData();
    const auto item = IsGaining() && own ? own->CharItemInfo.GetUserItemByTempKey(serial) : nullptr;
    if (!item) return;
    const auto known = std::ranges::find(GainItems, serial, [](const auto& each) { return each->GetSequence(); });
    // Countable items with the same serial are merged into one entry; others get an entry for each
    // report.
    const bool isMore = item->IsCountable() && known != GainItems.end();
    const auto entry = isMore ? *known : GainItems.emplace_back(item->Clone());
    // Entry points to the object in the list, so the change is kept there. Gains of 3 and then 2
    // make 5.
    entry->Increase = item->Increase + (isMore ? entry->Increase : 0); // total since the mode started
    // Shows the gain instead of the whole stack: a stack that grew from 50 to 53 is listed as 3.
    if (item->IsCountable()) entry->m_nItemCount = static_cast<int16_t>(entry->Increase);
}
