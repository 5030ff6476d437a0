#pragma once
#include "engine/DataAsset.h"

#include <string>

namespace ProjectSwitcher {

/// What belongs to the publishers and comes with the build: addresses, the ids of the app in the stores, the keys of
/// outside services. An empty one isn't in use.
class Constants : public DataAsset {
public:
    static Ref<Constants> Get();

    struct Publisher {
        std::string COMMUNITY_URL, IMAGE_URL, Copyright;
        std::string LEGAL_URL, HELP_URL, SITE_URL; // hosts of pages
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
