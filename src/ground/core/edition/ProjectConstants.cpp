/*
 * Ties the publishers' constants to the keys of their data and fetches them as one object. Get
 * falls back to a new object, so its callers can read `publishers` even if the build has no such
 * data.
 */
#include "ground/core/edition/ProjectConstants.h"

#include "engine/Fields.h"

namespace ProjectSwitcher {

void Constants::Publisher::NameFields(Fields& f) {
    f("COMMUNITY_URL", COMMUNITY_URL);
    f("IMAGE_URL", IMAGE_URL);
    f("Copyright", Copyright);
    f("LEGAL_URL", LEGAL_URL);
    f("HELP_URL", HELP_URL);
    f("SITE_URL", SITE_URL);
    // The nested structs have no NameFields of their own, so their members are named here, with
    // the struct's name as a prefix.
    f("Google.PACKAGE_NAME", Google.PACKAGE_NAME);
    f("APPLE.APP_ID", APPLE.APP_ID);
    f("APPLE.GOOGLE_API_KEY", APPLE.GOOGLE_API_KEY);
    f("OneStore.PACKAGE_NAME", OneStore.PACKAGE_NAME);
    f("OneStore.APP_ID", OneStore.APP_ID);
    f("OneStore.PROJECT_ID", OneStore.PROJECT_ID);
    f("ThirdParty.DOWNLOAD_URL", ThirdParty.DOWNLOAD_URL);
    f("ZenDesk.AppId", ZenDesk.AppId);
    f("ZenDesk.Url", ZenDesk.Url);
    f("ZenDesk.ClientId", ZenDesk.ClientId);
    f("OneSignalAppID", OneSignalAppID);
    f("LineChannelID", LineChannelID);
    f("AppsFlyerDevKey", AppsFlyerDevKey);
}

void Constants::NameFields(Fields& f) {
    // The keys leave out the enclosing `publishers`.
    f("Tessary", publishers.Tessary);
    f("Pollworth", publishers.Pollworth);
    f("Marlowe_TH", publishers.Marlowe_TH);
    f("Castor", publishers.Castor);
    f("Halden", publishers.Halden);
}

Ref<Constants> Constants::Get() {
    // Loads only what is known to exist. If that fails too, the line after next creates an object
    // whose strings start out empty.
    const bool exists = Resources::Has("ProjectConstants", Resources::KindOf<Constants>());
    const auto constants = exists ? Resources::Load<Constants>("ProjectConstants") : nullptr;
    return constants ? constants : Resources::Create<Constants>();
}

} // namespace ProjectSwitcher
