#pragma once
#include "engine/DataAsset.h"

#include <string>

namespace ProjectSwitcher {

/// Data about the publishers that comes with the build: web addresses, the app's ids in the stores, and the keys of
/// external services. An empty value means that the service isn't used.
class Constants : public DataAsset {
public:
    static Ref<Constants> Get();

    struct Publisher {
        std::string COMMUNITY_URL, IMAGE_URL, Copyright;
        std::string LEGAL_URL, HELP_URL, SITE_URL; // hosts of web pages
        struct {
            std::string PACKAGE_NAME;
        } Google;
        struct {
            std::string APP_ID, GOOGLE_API_KEY;
        } APPLE;
        struct {
            std::string PACKAGE_NAME, APP_ID, PROJECT_ID;
        } OneStore;
        struct {
            std::string DOWNLOAD_URL;
        } ThirdParty;
        struct {
            std::string AppId, Url, ClientId;
        } ZenDesk;
        std::string OneSignalAppID, LineChannelID, AppsFlyerDevKey;
        void NameFields(Fields& f);
    };
    struct {
        Publisher Tessary, Pollworth, Marlowe_TH, Castor, Halden;
    } publishers;

    void NameFields(Fields& f) override;
};

} // namespace ProjectSwitcher
