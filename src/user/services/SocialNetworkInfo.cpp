/*
 * Saves, reads and clears the providers' credentials on the device, and links a provider to the
 * game's account. One table says where each part belongs: secret ones in ProtectedStorage, the
 * others in Preferences. SendLink saves the credentials only once the server has accepted the
 * link.
 */
#include "user/services/SocialNetworkInfo.h"

#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"

namespace {

struct Place {
    const char* name = nullptr; // null: nothing is saved
    bool isSecret = true;

    std::string Read() const {
        return !name ? "" : isSecret ? ProtectedStorage::GetText(name) : Preferences::GetText(name);
    }
    void Write(const std::string& value) const {
        if (!name) return;
        if (!isSecret) Preferences::SetText(name, value);
        else if (value != Read()) ProtectedStorage::SetText(name, value);
    }
};

// A provider with a single token leaves secret at its default, whose null name reads as empty and
// ignores writes.
struct Places {
    ePlatformType type;
    Place key, secret{};
};

constexpr Places table[] = {
    {ePlatformType::LINE, {"SN_KEY_LINE_ACCESS_TOKEN"}},
    {ePlatformType::FACE_BOOK, {"SN_KEY_FACEBOOK_ACCESS_TOKEN"}},
    {ePlatformType::GOOGLE_PLAY, {"SN_KEY_GOOGLE_ACCOUNT_NAME", false}, {"SN_KEY_GOOGLE_USER_ID", false}},
    {ePlatformType::GAME_CENTER, {"SN_KEY_GAMECENTER_ACCOUNT_NAME", false}, {"SN_KEY_GAMECENTER_USER_ID", false}},
    {ePlatformType::EMAIL, {"SN_KEY_EMAIL_ACCOUNT_KEY", false}, {"SN_KEY_EMAIL_ACCOUNT_SECRET"}},
    {ePlatformType::TWITTER, {"SN_KEY_TWITTER_REQUEST_TOKEN"}, {"SN_KEY_TWITTER_REQUEST_SECRET"}},
};

const Places* PlacesOf(ePlatformType type) {
    const auto found = std::ranges::find(table, type, &Places::type);
    return found == std::end(table) ? nullptr : found;
}

void Clear(const Places& places) {
    places.key.Write("");
    places.secret.Write("");
}

} // namespace

void SocialNetworkInfo::SavePrefs() {
    const Places* places = PlacesOf(config.type);
    if (!places) return;
    // An empty part is skipped and leaves the saved value alone; erasing is left to Clear, which
    // writes empty strings.
    if (!config.credential.key.empty()) places->key.Write(config.credential.key);
    if (!config.credential.secret.empty()) places->secret.Write(config.credential.secret);
    Preferences::Save();
}

void SocialNetworkInfo::ClearPrefs() {
    if (const Places* places = PlacesOf(config.type)) Clear(*places);
    Preferences::Save();
}

void SocialNetworkInfo::Refuse(const Result& callback, const std::string& why) {
    Debugs::LogError(why);
    callback(false, why);
}

void SocialNetworkInfo::SendLink(const Record& proof, Result callback) {
    proof->PutByte("1", static_cast<uint8_t>(config.type));
    const auto answered = [this, callback](const RequestGuard::Answer& answer) {
        // Comes before the callback, so the credentials are already saved, or the logout
        // requested, when the caller hears of the result.
        if (answer) SavePrefs();
        else RequestLogout();
        callback(bool(answer), answer.code ? cText::GetText(answer.code->msgID()) : "");
    };
    // When Ask returns false, the failure is reported here instead of in answered. Nothing is
    // saved then, and the user isn't signed out.
    if (!guard.Ask(Protocol::REQUEST_PLATFORM_LINK_ACCOUNT, proof, {}, answered)) callback(false, "");
}

SocialNetworkConfiguration::Credential SavedCredentials::GetSavedPrefs(ePlatformType type) {
    const Places* places = PlacesOf(type);
    if (!places) throw NotSupportedError(TextOf(type));
    return {places->key.Read(), places->secret.Read()};
}

void SavedCredentials::ClearAll() {
    // Works from the table alone, so no provider object has to exist.
    for (const Places& each : table) Clear(each);
    Preferences::Save();
}
