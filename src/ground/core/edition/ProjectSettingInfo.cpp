/*
 * Answers questions about an edition's options, languages and ways to sign in, and provides the
 * setters that fill them in. Each setter returns the object itself, so that
 * ProjectSettingInfoFactory can chain the calls. Languages are kept as a vector of pairs, so both
 * language lists come out in the order in which Add was called.
 */
#include "ground/core/edition/ProjectSettingInfo.h"

#include "ground/core/edition/Language.h"

bool ProjectSettingInfo::IsCheckOption(ProjectOptionType flag) const {
    // Comparing with `flag` requires all of its bits: options 0b01 with flag 0b11 leave 0b01, so
    // the result is false. A test for non-zero would accept that.
    return (static_cast<int>(projectOptionType) & static_cast<int>(flag)) == static_cast<int>(flag);
}

std::string ProjectSettingInfo::GetFontName(int language) const {
    for (const auto& [key, font] : languageDic)
        if (key == language) return font;
    return {};
}

std::vector<int> ProjectSettingInfo::GetLanguageList() const {
    std::vector<int> keys;
    for (const auto& [key, font] : languageDic) keys.push_back(key);
    return keys;
}

std::vector<const Language*> ProjectSettingInfo::GetWrappedLanguageList() const {
    std::vector<const Language*> languages;
    // Entries match those of GetLanguageList index by index.
    for (const auto& [key, font] : languageDic) languages.push_back(Language::GetByKey(key));
    return languages;
}

ePlatformType ProjectSettingInfo::GetPlatformType(int index) const {
    // std::ssize is signed, as the index is. With three platforms, 2 gives the last one, while 3
    // and -1 give NONE.
    return index >= 0 && index < std::ssize(projectPlatformTypes) ? projectPlatformTypes[static_cast<size_t>(index)]
                                                                  : ePlatformType::NONE;
}

bool ProjectSettingInfo::HasPlatform(ePlatformType type) const {
    return std::find(projectPlatformTypes.begin(), projectPlatformTypes.end(), type) != projectPlatformTypes.end();
}

ProjectSettingInfo& ProjectSettingInfo::Construct(ProjectOptionType options) {
    // Replaces the options rather than adding to them, so flags have to be combined with | in a
    // single call.
    projectOptionType = options;
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::Add(int language, std::string fontName) {
    const bool listed =
        std::any_of(languageDic.begin(), languageDic.end(), [&](const auto& each) { return each.first == language; });
    // Keeps the keys unique, so the first font for a language stays and NeedMultiLanguage counts
    // distinct languages.
    if (!listed) languageDic.emplace_back(language, std::move(fontName));
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetGoogleApiKey(std::string key) {
    googleAPIKey = std::move(key);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetCopyright(std::string text) {
    copyright = std::move(text);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetPlatformTypes(std::vector<ePlatformType> types) {
    // The order given here decides which index GetPlatformType expects.
    projectPlatformTypes = std::move(types);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetLine(std::string channelID) {
    LineChannelID = std::move(channelID);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetAppsFlyer(std::string appID, std::string devKey) {
    AppsFlyerAppID = std::move(appID);
    AppsFlyerDevKey = std::move(devKey);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetOneSignalAppID(std::string appID) {
    OneSignalAppId = std::move(appID);
    return *this;
}
ProjectSettingInfo& ProjectSettingInfo::SetZendesk(std::string appId, std::string url, std::string clientId) {
    ZendeskAppId = std::move(appId);
    ZendeskUrl = std::move(url);
    ZendeskClientId = std::move(clientId);
    return *this;
}
