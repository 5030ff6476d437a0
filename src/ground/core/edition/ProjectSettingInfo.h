#pragma once
#include "engine/Ref.h"
#include "ground/core/ValueSets.h"
#include "ground/core/edition/ProjectType.h"

#include <concepts>
#include <string>
#include <utility>
#include <vector>

struct Language;

/// The settings of an edition. ProjectSettingInfoFactory creates them; afterwards they don't change.
class ProjectSettingInfo : public Mortal {
public:
    eStoreType store{};
    std::string downloadURL; // the app's page in the store
    std::string communityURL;
    bool isWebShop = false; // whether purchases go through the publisher's shop
    std::string googleAPIKey, copyright;
    std::vector<std::pair<int, std::string>> languageDic; // a language's key and its font
    ProjectOptionType projectOptionType{};
    std::vector<ePlatformType> projectPlatformTypes; // the ways to sign in, as the title screen shows them

    // External services.
    std::string LineChannelID, AppsFlyerAppID, AppsFlyerDevKey, OneSignalAppId;
    std::string ZendeskAppId, ZendeskUrl, ZendeskClientId;

    const std::string& GoogleAPIKey() const { return googleAPIKey; }
    const std::string& Copyright() const { return copyright; }
    bool IsCheckOption(ProjectOptionType flag) const; // whether all bits of `flag` are set

    std::string GetFontName(int language) const; // empty if the edition doesn't have the language
    std::vector<int> GetLanguageList() const;
    std::vector<const Language*> GetWrappedLanguageList() const;
    bool NeedMultiLanguage() const { return languageDic.size() > 1; }

    const std::vector<ePlatformType>& GetPlatformTypes() const { return projectPlatformTypes; }
    ePlatformType GetPlatformType(int index) const; // NONE if the index is out of range
    template <std::same_as<ePlatformType>... Types>
    bool ContainPlatform(Types... types) const {
        return (HasPlatform(types) || ...);
    }

    // Only for ProjectSettingInfoFactory.
    ProjectSettingInfo& Construct(ProjectOptionType options);
    ProjectSettingInfo& Add(int language, std::string fontName); // ignored if the language already has a font
    ProjectSettingInfo& SetGoogleApiKey(std::string key);
    ProjectSettingInfo& SetCopyright(std::string text);
    ProjectSettingInfo& SetPlatformTypes(std::vector<ePlatformType> types);
    ProjectSettingInfo& SetLine(std::string channelID);
    ProjectSettingInfo& SetAppsFlyer(std::string appID, std::string devKey);
    ProjectSettingInfo& SetOneSignalAppID(std::string appID);
    ProjectSettingInfo& SetZendesk(std::string appId, std::string url, std::string clientId);

private:
    bool HasPlatform(ePlatformType type) const;
};
