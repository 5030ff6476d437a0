/*
 * Registers the phone for push messages, keeps the token that comes back, and schedules or cancels
 * alarms on the device. The server's settings in orvaneServerInfo choose the push service and
 * decide whether there are alarms. Asking for the token starts the registration if Start hasn't
 * run yet, and the token arrives later through TakeToken. Alarms pass from Send through SendCustom
 * to LocalNotificationService.
 */
#include "user/services/PushNotificationManager.h"

#include "engine/Format.h"
#include "engine/Lerp.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SignInServices.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/NotificationServices.h"

namespace PushNotificationManager {

static constexpr int SetUpFailedText = 260945;
static constexpr const char* SenderId = "100000000001";

namespace {
struct PushState {
    bool started = false;
    std::string token;
};
PerRun<PushState> pushState;
} // namespace

// Even the first call starts the registration, through pushToken, so it can return an empty string
// and a later call the token.
IMPLEMENT_HOOK(PushToken, [] { return IsInitialized() ? pushToken() : std::string(); });

static CloudMessagingType Cloud() { return NetworkManager::Instance()->orvaneServerInfo.cloudMessagingType; }
static bool HasAlarms() {
    return NetworkManager::Instance()->orvaneServerInfo.localMessagingType != LocalMessagingType::NONE;
}

// Push messages from the server.

static void TakeToken(const std::string& token) {
    pushState->token = token;
    // The token is kept whatever the service, but the topics and the AppsFlyer token are handled
    // only for FCM.
    if (Cloud() != CloudMessagingType::FCM) return;
    AppsFlyerPlugin::UpdateServerUninstallToken(token);
    // The player's choice about event messages is read when a token arrives; "notice" is
    // subscribed regardless.
    if (UserGameSettings::AllowEventPush()) CloudMessagingService::Instance().Subscribe("event");
    CloudMessagingService::Instance().Subscribe("notice");
}

static void StartAgain(const std::string& errorId) {
    const std::string text = cText::GetText(SetUpFailedText);
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                   errorId.empty() ? text : Format("{0}\n[{1}]", text, errorId));
}

// Resets the state first, so a repeated call forgets the old token until a new one arrives.
// started is set even if the service is NONE, which keeps pushToken from coming back here each
// time.
void Start() {
    *pushState = {.started = true};
    const CloudMessagingType type = Cloud();
    if (type == CloudMessagingType::NONE) return;
    const auto edition = Project::curProjectInfo();
    CloudMessagingService::Listener listener{.onToken = OnMain(nullptr, TakeToken)};
    // With the other services no failure is listened for, and the token just stays empty.
    if (type == CloudMessagingType::GCM) listener.onError = OnMain(nullptr, StartAgain);
    CloudMessagingService::Instance().Begin({.type = type,
                                             .senderIds = {SenderId},
                                             .appId = edition ? edition->OneSignalAppId : "",
                                             .showsInFront = type == CloudMessagingType::OneSignal,
                                             .sharesLocation = false},
                                            listener);
}

std::string pushToken() {
    if (!pushState->started) Start();
    return pushState->token;
}
// With NONE the answer is true without touching pushToken; otherwise the question itself starts
// the registration.
bool IsInitialized() { return Cloud() == CloudMessagingType::NONE || !pushToken().empty(); }

// Alarms.

const PushNotification* PushNotification::Get(PushNotificationType type) {
    using enum PushNotificationType;
    static const PushNotification rows[] = {
        {POTION_FULL, "모험 준비는 포션부터!", "물약이 가득 모였습니다.", {1, 0, 0, 1}, SmallIcon::Heart, true},
        {PET_INVENTORY_EXPAND, "새 펫을 위한 자리를 준비했어~", "지금 무료로 펫 가방을 확장할 수 있습니다.", {0, 0, 1, 1},
         SmallIcon::Star, true},
        {ITEM_INVENTORY_EXPAND, "가방의 빈 자리는 충분해?", "지금 무료로 아이템 가방을 확장할 수 있습니다.", {0, 1, 0, 1},
         SmallIcon::Event, true},
    };
    const auto row = std::ranges::find(rows, type, &PushNotification::type);
    return row == std::end(rows) ? nullptr : row;
}

void EnlistPotion(int curCount, float leftTime) {
    constexpr int full = 5;
    constexpr float refill = 1800; // seconds per potion
    if (!HasAlarms()) return;
    if (curCount >= full) return Cancel(PushNotificationType::POTION_FULL);
    // leftTime covers the potion now refilling, so only those after it take the full time: with 3
    // potions and 600 seconds left, (5 - 1 - 3) * 1800 + 600 = 2400 seconds, passed on as 2400000
    // milliseconds.
    const float seconds = static_cast<float>(full - 1 - curCount) * refill + leftTime;
    SendPushAlarm(PushNotificationType::POTION_FULL, static_cast<int64_t>(seconds * 1000));
}

void Send(int id, TimeSpan delay, const std::string& title, const std::string& message, Color smallIconColor,
          SmallIcon smallIcon, bool useAppIcon) {
    if (!HasAlarms() || !UserGameSettings::UsePushAlarm()) return;
    SendCustom({.Id = id, .Delay = delay, .Title = title, .Message = message, .Ticker = message, .Sound = true,
                .Vibrate = UserGameSettings::UseVibration(), .Light = true, .SmallIcon = smallIcon,
                .SmallIconColor = smallIconColor, .LargeIcon = useAppIcon ? "app_icon" : ""});
}

int SendCustom(const LocalNotificationRequest& request) {
    if (!UserGameSettings::UsePushAlarm()) return 0;
    // The player's choice is checked before the edition, so an edition without alarms still
    // returns the request's id though nothing was scheduled.
    if (HasAlarms())
        LocalNotificationService::Instance().Schedule({
            .id = request.Id,
            .delay = static_cast<int64_t>(request.Delay.TotalMilliseconds()),
            .title = request.Title,
            .message = request.Message,
            .ticker = request.Ticker,
            .sound = request.Sound,
            .vibrate = request.Vibrate,
            .light = request.Light,
            .largeIcon = request.LargeIcon,
            .smallIcon = GetSmallIconName(request.SmallIcon),
            .color = ColotToInt(request.SmallIconColor),
        });
    return request.Id;
}

void Cancel(int id) {
    if (HasAlarms()) LocalNotificationService::Instance().Cancel(id);
}
void CancelAll() {
    if (HasAlarms()) LocalNotificationService::Instance().CancelAll();
}

std::string GetSmallIconName(SmallIcon icon) {
    // The order must follow the numbers of SmallIcon, as the value is the index: Heart is 3 and
    // gives "anp_heart".
    constexpr const char* names[] = {"bell", "clock", "event", "heart", "message", "star"};
    return std::string("anp_") + names[static_cast<size_t>(icon)];
}

// Parts outside 0 to 1 are clamped, so none can spill into its neighbour's bits, and alpha is
// dropped. {1, 0, 0, 1} gives 0xFF0000, and a part of 0.5 rounds from 127.5 to 128.
int ColotToInt(Color color) {
    const auto byte = [](float part) { return static_cast<int>(std::lround(Clamp01(part) * 255)); };
    return byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

} // namespace PushNotificationManager
