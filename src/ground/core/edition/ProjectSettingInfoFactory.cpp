/*
 * Builds the settings of an edition from choices made in code and from the publishers' data in
 * ProjectConstants. Create selects the edition's case, where a helper sets the store and the
 * addresses, and chained setters add the options, sign-in platforms, fonts and services. What a
 * case doesn't set keeps its default; a Line channel, for example, is present only where SetLine
 * is called. An edition without a case causes an ArgumentError, which Project::Init lets through
 * to its caller.
 */
#include "ground/core/edition/ProjectSettingInfoFactory.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/ProjectConstants.h"

namespace ProjectSettingInfoFactory {

ProjectSettingInfo CreateGoogleProject(const std::string& packageName, const std::string& communityURL) {
    ProjectSettingInfo info;
    info.store = eStoreType::GOOGLE;
    // The market scheme opens the store app at the page of this package.
    info.downloadURL = Format("market://details?id={0}", packageName);
    info.communityURL = communityURL;
    return info;
}

ProjectSettingInfo CreateOneStoreProject(const std::string&, const std::string& projectID,
                                         const std::string& communityURL) {
    ProjectSettingInfo info;
    info.store = eStoreType::T_STORE;
    // The page is addressed by the project ID, not by a package name as on Google Play.
    info.downloadURL = Format("onestore://common/product/{0}?view_type=3", projectID);
    info.communityURL = communityURL;
    return info;
}

// The caller chooses the store and gives the complete download address, whereas the other two
// helpers fix the store and build the address from an ID.
ProjectSettingInfo CreateThirdPartyProject(eStoreType store, const std::string& downloadURL,
                                           const std::string& communityURL) {
    ProjectSettingInfo info;
    info.store = store;
    info.downloadURL = downloadURL;
    info.communityURL = communityURL;
    // Only this helper sets the flag, so editions made by the others keep false.
    info.isWebShop = true;
    return info;
}

ProjectSettingInfo Create(ProjectType projectType) {
    using enum ProjectOptionType;
    using enum ePlatformType;
    const int KOREAN = Language::KOREAN->Key, ENGLISH = Language::ENGLISH->Key, JAPANESE = Language::JAPANESE->Key;
    const std::string nanum = "NANUMBARUNGOTHICBOLD", notoKr = "NotoSansCJKkr-Bold", noto = "NotoSans-Regular";
    const auto constants = ProjectSwitcher::Constants::Get();
    // The names are bound by position, in the order in which `publishers` declares its members.
    // Reordering them there would give these names to the wrong publishers without a compile
    // error, since they all have the same type.
    const auto& [Tessary, Pollworth, Marlowe_TH, Castor, Halden] = constants->publishers;

    switch (projectType) {
    case ProjectType::Tessary_KR:
        // The chain yields a reference to the helper's temporary object. Returning by value copies
        // it before the temporary is destroyed; a reference to the chain's result would be left
        // dangling.
        return CreateGoogleProject(Tessary.Google.PACKAGE_NAME, Tessary.COMMUNITY_URL)
            .Construct(Achievement | NaverCafe)
            .SetPlatformTypes({GUEST_LOGIN, EMAIL, GOOGLE_PLAY})
            .Add(KOREAN, nanum);
    // Differs from Tessary_KR only in the store and its download address.
    case ProjectType::Tessary_KR_OneStore:
        return CreateOneStoreProject(Tessary.OneStore.APP_ID, Tessary.OneStore.PROJECT_ID, Tessary.COMMUNITY_URL)
            .Construct(Achievement | NaverCafe)
            .SetPlatformTypes({GUEST_LOGIN, EMAIL, GOOGLE_PLAY})
            .Add(KOREAN, nanum);
    case ProjectType::Pollworth_TW:
        return CreateGoogleProject(Pollworth.Google.PACKAGE_NAME, Pollworth.COMMUNITY_URL)
            .Construct(ShareLine | ShareFacebook)
            .SetPlatformTypes({ePlatformType::POLL_WORTH})
            .Add(KOREAN, nanum)
            .Add(Language::CHINESE_TRADITIONAL->Key, notoKr);
    // Shares its options, sign-in and fonts with Pollworth_TW; the store, the download address and
    // isWebShop differ.
    case ProjectType::Pollworth_TW_WebShop:
        return CreateThirdPartyProject(eStoreType::POLL_WORTH, Pollworth.ThirdParty.DOWNLOAD_URL,
                                       Pollworth.COMMUNITY_URL)
            .Construct(ShareLine | ShareFacebook)
            .SetPlatformTypes({ePlatformType::POLL_WORTH})
            .Add(KOREAN, nanum)
            .Add(Language::CHINESE_TRADITIONAL->Key, notoKr);
    case ProjectType::Tessary_ENG:
        // Korean is added first, so GetLanguageList gives {1, 2}.
        return CreateGoogleProject(Pollworth.Google.PACKAGE_NAME, Pollworth.COMMUNITY_URL)
            .Construct(ShareLine | ShareFacebook)
            .SetPlatformTypes({GUEST_LOGIN, EMAIL, GOOGLE_PLAY})
            .Add(KOREAN, nanum)
            .Add(ENGLISH, notoKr);
    case ProjectType::Tessary_JPN:
        // Here Japanese comes first, and GetLanguageList gives {5, 1}.
        return CreateGoogleProject(Pollworth.Google.PACKAGE_NAME, Pollworth.COMMUNITY_URL)
            .Construct(ShareLine | ShareFacebook)
            .SetPlatformTypes({GUEST_LOGIN, EMAIL, GOOGLE_PLAY})
            .Add(JAPANESE, notoKr)
            .Add(KOREAN, nanum);
    case ProjectType::Marlowe_TH:
        // With Thai as the only language, NeedMultiLanguage is false. The Google package name also
        // serves as the app ID for AppsFlyer.
        return CreateGoogleProject(Marlowe_TH.Google.PACKAGE_NAME, Marlowe_TH.COMMUNITY_URL)
            .Construct(NaverCafe | ShareLine | ShareFacebook | AppsFlyer)
            .SetPlatformTypes({GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK, LINE})
            .Add(Language::THAI->Key, "NotoSansThai-SemiCondensedLight")
            .SetLine(Marlowe_TH.LineChannelID)
            .SetAppsFlyer(Marlowe_TH.Google.PACKAGE_NAME, Marlowe_TH.AppsFlyerDevKey);
    case ProjectType::Castor_Global:
        // GetLanguageList gives {1, 8, 7, 2}. With that list,
        // Language::GetDefaultLanguageBySystemLanguage chooses French on a French device, but
        // English, the edition's default, on a Thai one.
        return CreateGoogleProject(Castor.Google.PACKAGE_NAME, Castor.COMMUNITY_URL)
            .Construct(ShareFacebook)
            .SetPlatformTypes({GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK})
            .Add(KOREAN, notoKr)
            .Add(Language::GERMAN->Key, noto)
            .Add(Language::FRENCH->Key, noto)
            .Add(ENGLISH, noto)
            .SetCopyright(Castor.Copyright)
            .SetOneSignalAppID(Castor.OneSignalAppID)
            .SetZendesk(Castor.ZenDesk.AppId, Castor.ZenDesk.Url, Castor.ZenDesk.ClientId);
    case ProjectType::Halden_Japan:
        // The platforms are in index order, so GetPlatformType(3) gives LINE.
        return CreateGoogleProject(Halden.Google.PACKAGE_NAME, Halden.COMMUNITY_URL)
            .Construct(NOTHING)
            .SetPlatformTypes({GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK, LINE, TWITTER})
            .Add(JAPANESE, "FOT-SeuratPro-DB")
            .SetCopyright(Halden.Copyright)
            .SetLine(Halden.LineChannelID);
    // Pollworth_HK, for example, ends up here. A new edition needs a case above before
    // Project::Init can succeed for it.
    default: throw ArgumentError("wrong projectType : " + TextOf(projectType));
    }
}

} // namespace ProjectSettingInfoFactory
