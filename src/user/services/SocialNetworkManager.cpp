/*
 * Keeps the sign-in providers and remembers which ones the account is linked with.
 * AddSocialNetwork puts a new provider in the registry's starting list, and its reply moves it to
 * registered or drops it. The linked types are saved separately, as one number under USER_SN_IDX,
 * from which SetAllPrefs brings the providers back with their saved credentials. LinkSocialNetwork
 * adds a type to that number, and Init drops the registry and signs out the registered providers.
 */
#include "user/services/SocialNetworkManager.h"

#include "engine/Observable.h"
#include "engine/device/Preferences.h"
#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SignInServices.h"
#include "user/badges/Notices.h"
#include "user/services/EmailSN.h"
#include "user/services/FaceBookSN.h"
#include "user/services/GameCenterSN.h"
#include "user/services/GooglePlaySN.h"
#include "user/services/LineSN.h"
#include "user/services/PW.h"
#include "user/services/PollworthSN.h"
#include "user/services/TwitterSN.h"

static constexpr int AccountLinkedText = 262027;

// In the order of their digits, from the left of a nine-digit number.
static constexpr ePlatformType kindAt[] = {
    ePlatformType::TWITTER,     ePlatformType::NONE,      ePlatformType::EMAIL, ePlatformType::GAME_CENTER,
    ePlatformType::GOOGLE_PLAY, ePlatformType::FACE_BOOK, ePlatformType::LINE};

// Each type has its own decimal digit, and the two lowest digits stay 0: EMAIL and LINE give
// 1000000 + 100 = 1000100. The list must not hold a type twice, since LINE twice would give 200,
// and DeserializeSdkList accepts only the digit 1. A type that isn't in kindAt, such as
// POLL_WORTH, adds nothing.
int SocialNetworkUtils::SeralizeSdkList(const std::vector<ePlatformType>& types) {
    int number = 0, digit = 100'000'000;
    for (const ePlatformType kind : kindAt) {
        if (kind != ePlatformType::NONE) number += digit * static_cast<int>(std::ranges::count(types, kind));
        digit /= 10;
    }
    return number;
}

std::vector<ePlatformType> SocialNetworkUtils::DeserializeSdkList(int number) {
    // The padding keeps each digit at its type's index: 1000100 becomes "001000100", with EMAIL at
    // 2 and LINE at 6.
    const std::string digits = Format("{0:D9}", number);
    std::vector<ePlatformType> types;
    for (size_t i = 0; i < std::size(kindAt); i++)
        if (digits[i] == '1' && kindAt[i] != ePlatformType::NONE) types.push_back(kindAt[i]);
    return types;
}

namespace SocialNetworkManager {
namespace {

/// The providers since the last Init. Replies that arrive after the next Init are ignored.
struct Registry : Mortal {
    std::vector<Provider> registered, starting;
};
PerRun<std::shared_ptr<Registry>> current;

Registry& TheRegistry() {
    if (!*current) *current = std::make_shared<Registry>();
    return **current;
}

// The pointer leads into the vector and is good only until registered changes.
Provider* FindProvider(ePlatformType type) {
    for (Provider& each : TheRegistry().registered)
        if (each->config.type == type) return &each;
    return nullptr;
}

Provider Create(const SocialNetworkConfiguration& config) {
    switch (config.type) {
    case ePlatformType::LINE: return std::make_shared<LineSN>(config);
    case ePlatformType::FACE_BOOK: return std::make_shared<FaceBookSN>(config);
    case ePlatformType::GOOGLE_PLAY: return std::make_shared<GooglePlaySN>(config);
    case ePlatformType::GAME_CENTER: return std::make_shared<GameCenterSN>(config);
    case ePlatformType::EMAIL: return std::make_shared<EmailSN>(config);
    case ePlatformType::POLL_WORTH: return std::make_shared<PollworthSN>(config);
    case ePlatformType::TWITTER: return std::make_shared<TwitterSN>(config);
    default: return nullptr;
    }
}

SocialNetworkConfiguration Saved(ePlatformType type, bool initializeWithoutLogin) {
    // GetSavedPrefs throws for a type that saves nothing, but each type that DeserializeSdkList
    // can return has its places there.
    return {.type = type, .credential = SavedCredentials::GetSavedPrefs(type),
            .initializeWithoutLogin = initializeWithoutLogin, .silentMode = true};
}

} // namespace

int userIdx() { return Preferences::GetInt("USER_SN_IDX"); }

void SetuserIdx(int index) {
    Preferences::SetInt("USER_SN_IDX", index);
    Preferences::Save();
}

std::vector<ePlatformType> userSocialNetworks() { return SocialNetworkUtils::DeserializeSdkList(userIdx()); }

void Init(bool clear) {
    // The copy keeps the providers alive, so that they can be signed out after the registry has
    // been dropped.
    const std::vector<Provider> leaving = GetSocialNetworks();
    // nobody is waiting for the reply any more
    if (!TheRegistry().starting.empty()) *NetworkManager::IsHighPriorityResponseTime = false;
    *current = nullptr;
    // Without clear the number stays, and SetAllPrefs can restore the same providers later.
    if (clear) SetuserIdx(0);
    for (const Provider& each : leaving) {
        each->RequestLogout();
        if (clear) each->ClearPrefs();
    }
    if (clear) SavedCredentials::ClearAll(); // also those of providers that aren't registered
}

void AddSocialNetwork(const SocialNetworkConfiguration& config, OnAdded onComplete) {
    *NetworkManager::IsHighPriorityResponseTime = false;
    if (!onComplete) onComplete = [](auto&&...) {};
    // A provider that is already registered answers at once, and the new config isn't used. The
    // copy stays valid even if onComplete changes the registry.
    if (const Provider* known = FindProvider(config.type))
        return onComplete(true, TextOf(config.type) + " is already exist", Provider(*known));

    *NetworkManager::IsHighPriorityResponseTime = true;
    const Provider made = Create(config);
    if (!made)
        return NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::RECONNECT,
                                                              cText::GetText(RefusalTexts::NoSuchSignIn));
    // A new request for the same provider replaces the earlier one.
    std::erase_if(TheRegistry().starting, [&](const Provider& each) { return each->config.type == config.type; });
    // Must come before Init, because a provider may answer inside that call, and its reply is
    // dropped unless it is found in starting.
    TheRegistry().starting.push_back(made);
    made->Init(
        Bound(&TheRegistry(), [weak = std::weak_ptr(made), onComplete](bool success, const std::string& message) {
            // The callback holds only a weak pointer, so a provider that stores it doesn't keep
            // itself alive. The local pointer is needed because the erase below gives up the one
            // in starting.
            const Provider provider = weak.lock();
            // Nothing is erased if a later request has replaced this provider or it has already
            // answered, so onComplete runs at most once for each reply that counts.
            if (!std::erase(TheRegistry().starting, provider)) return;
            *NetworkManager::IsHighPriorityResponseTime = false;
            if (success) {
                // Keeps one provider per type, as FindProvider returns only the first match.
                if (Provider* earlier = FindProvider(provider->config.type)) *earlier = provider;
                else TheRegistry().registered.push_back(provider);
            }
            onComplete(success, message, provider);
        }));
}

bool IsSigningIn() { return !TheRegistry().starting.empty(); }

void LinkSocialNetwork(ePlatformType targetPlatform, std::string credentialKey, std::string credentialSecret,
                       OnAdded onComplete) {
    const auto added = [=](bool success, const std::string& message, const Provider& provider) {
        if (success) {
            std::vector<ePlatformType> linked = userSocialNetworks();
            // A second entry would turn the type's digit into 2. With LINE saved as 100, adding
            // EMAIL gives 1000100.
            if (!std::ranges::count(linked, targetPlatform)) linked.push_back(targetPlatform);
            SetuserIdx(SocialNetworkUtils::SeralizeSdkList(linked));
            AddNotice({NotificationType::BASIC, 0, 2, cText::GetText(AccountLinkedText)});
        } else if (!message.empty()) {
            NetworkManager::Instance()->Execute_ErrorPopup(message, {}, {});
        }
        if (onComplete) onComplete(success, message, provider);
    };
    AddSocialNetwork({targetPlatform, {std::move(credentialKey), std::move(credentialSecret)}, true}, added);
}

Provider GetSocialNetwork(ePlatformType type) {
    // The type must be linked in the saved number, and its provider must also have started
    // successfully since the last Init. Each failure has its own log text, and both give null.
    if (!std::ranges::count(userSocialNetworks(), type))
        return Debugs::LogErrorFormat("ERROR : Is trying to get unknown platformtype. {0}", type), nullptr;
    if (const Provider* provider = FindProvider(type)) return *provider;
    return Debugs::LogErrorFormat("ERROR : Is trying to get unauthenticated platformtype. {0}", type), nullptr;
}

std::vector<Provider> GetSocialNetworks() { return TheRegistry().registered; }

void SetAllPrefs(int newIdx) {
    SetuserIdx(newIdx);
    for (const ePlatformType type : userSocialNetworks()) AddSocialNetwork(Saved(type, false), {});
}

void SetAllPrefs(int newIdx, std::function<void(const std::vector<Restored>&)> onComplete) {
    SetuserIdx(newIdx);
    std::vector<Observable<Restored>> sources;
    for (const ePlatformType type : userSocialNetworks())
        sources.emplace_back([config = Saved(type, true)](const Observer<Restored>& out) {
            AddSocialNetwork(config,
                             [out, type = config.type](bool success, const std::string& message, const Provider&) {
                                 out.Next({success, message, type});
                                 out.Complete();
                             });
        });
    // With no linked types there is nothing to wait for, and this counts as a success.
    if (sources.empty()) return onComplete({{true, "", ePlatformType::NONE}});
    constexpr float patience = 10; // seconds that the title screen waits for the providers
    // A timeout gives a single failed entry in place of the providers' results. A provider that
    // replies later can still be registered, since AddSocialNetwork does that in its own callback.
    WhenAll(std::move(sources))
        .TimeOut(patience)
        .Subscribe(&TheRegistry(), onComplete, [onComplete](const Failure& failure) {
            Debugs::LogError(failure.Message());
            onComplete({{false, failure.Message(), ePlatformType::NONE}});
        });
}

// Hooks for the connection.

IMPLEMENT_HOOK(SignOutOfProviders, [](bool forget) {
    if (forget && Project::IsPublisherEdition()) PW::Logout();
    else Init(forget);
});
IMPLEMENT_HOOK(RestoreProviders, [](int linked, std::function<void()> onDone) {
    // -1 keeps the number saved on the device. The results are ignored, so onDone runs after a
    // failure or timeout too.
    SetAllPrefs(linked == -1 ? userIdx() : linked, [onDone](const auto&) { onDone(); });
});
IMPLEMENT_HOOK(SignWithProviders, [](SocketInfo& socket, GSObject& request) {
    // Only registered providers add their credentials, so they must be restored or added before
    // the request is signed.
    for (const Provider& each : GetSocialNetworks()) each->SignAuth(socket, request);
});

} // namespace SocialNetworkManager
