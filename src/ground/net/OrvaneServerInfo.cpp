#include "ground/net/OrvaneServerInfo.h"

#include "engine/Fields.h"
#include "engine/Text.h"
#include "engine/net/TrustedAuthority.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/SocketInfo.h"

#include <algorithm>

// Build settings.

void OrvaneServerInfo::NameFields(Fields& f) {
    f("BUNDLE_VERSION", BUNDLE_VERSION);
    f("android_app_version", APP_VERSION);
    f("serverType", serverType);
    f("IsLiveBuild", IsLiveBuild);
    f("IP", IP);
    f("PORT", PORT);
    f("WebPORT", WebPORT);
    f("ResDownIP", ResDownIP);
    f("ResDownPORT", ResDownPORT);
    f("ORVANE_AUTH_ZONE", ORVANE_AUTH_ZONE);
    f("ORVANE_GAME_ZONE", ORVANE_GAME_ZONE);
    f("serverHosts", serverHosts);
    f("trustedAuthority", trustedAuthority);
    f("android_asset_version", assetVersion);
    f("qualityName", qualityName);
    f("maxAssetSimultaneousDownload", maxAssetSimultaneousDownload);
    f("maxDBSimultaneousDownload", maxDBSimultaneousDownload);
    f("assetBundleMode", assetBundleMode);
    f("cloudMessagingType", cloudMessagingType);
    f("localMessagingType", localMessagingType);
}

void OrvaneServerInfo::Load() {
    if (const auto file = Resources::Load<TextResource>("OrvaneServerInfo")) Configure(Json::Parse(file->text));
}

void OrvaneServerInfo::Configure(const Json& settings) {
    FromJson(*this, settings, "OrvaneServerInfo");
    if (settings.Has("trustedAuthority")) TrustedAuthority::SetFile(trustedAuthority);
    RefreshInfo();
}

bool OrvaneServerInfo::IsServerHost(const std::string& host) const {
    // Otherwise "other.example/.game.example" would pass as a host of the game, but lead to other.example.
    const auto isOfAName = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-'; };
    if (host.empty() || !std::ranges::all_of(host, isOfAName)) return false;
    return host == IP || host == ResDownIP || std::ranges::any_of(serverHosts, [&](const std::string& allowed) {
               return allowed.starts_with('.') ? host.ends_with(allowed) : host == allowed;
           });
}

// Settings of the edition.

template <class T>
static T OfTheEdition(T ProjectSettingInfo::*setting) {
    const auto edition = Project::curProjectInfo();
    return edition ? (*edition).*setting : T{};
}
eStoreType OrvaneServerInfo::storeType() const { return OfTheEdition(&ProjectSettingInfo::store); }
std::string OrvaneServerInfo::storeURL() const { return OfTheEdition(&ProjectSettingInfo::downloadURL); }
std::string OrvaneServerInfo::communityURL() const { return OfTheEdition(&ProjectSettingInfo::communityURL); }
std::string OrvaneServerInfo::googleApiKey() const { return OfTheEdition(&ProjectSettingInfo::googleAPIKey); }

// The chosen group of servers.

bool OrvaneServerInfo::SetBaseInfo(const AuthServerList& chosen) {
    // Without this check, the entry's missing addresses would make even the server list unreachable for the rest of the
    // run.
    if (chosen.isError) return Debugs::LogError("No server is named by the entry ", chosen.originalData), false;
    desc = chosen.seqName;
    serverCode = std::to_string(chosen.seqID);
    IP = chosen.ip;
    PORT = chosen.port;
    WebPORT = chosen.webPort;
    ResDownIP = chosen.resDownIP;
    ResDownPORT = chosen.resDownPort;
    RefreshInfo();
    return true;
}

std::shared_ptr<SocketInfo> OrvaneServerInfo::GetSocketInfo() {
    const auto socket = std::make_shared<SocketInfo>(IP, PORT, eSocketType::AUTH);
    gsInfo = socket.get();
    return socket;
}

// Addresses.

void OrvaneServerInfo::SetQuality(const std::string& quality) { qualityName = quality == "High" ? "" : quality; }

std::string OrvaneServerInfo::GetBaseWebURL(const std::string& resourceIp, int resourcePort) {
    return "https://" + resourceIp + (resourcePort ? ":" + std::to_string(resourcePort) : "");
}

void OrvaneServerInfo::RefreshInfo() {
    CreateURLs(ResDownIP, ResDownPORT, assetVersion);
    serverStatusURL = GetBaseWebURL(IP, WebPORT) + "/servers.jsp";
}

void OrvaneServerInfo::CreateURLs(const std::string& resourceIp, int resourcePort, const std::string& resourceVersion) {
    const std::string base = GetBaseWebURL(resourceIp, resourcePort);
    const std::string quality = qualityName.empty() ? "" : "_" + Text::ToLower(qualityName);
    dataDownURL = base + "/resources/";
    imageURL = dataDownURL + "eventimg/";
    tos01_URL = dataDownURL + "tos_01.txt";
    tos02_URL = dataDownURL + "tos_02.txt";
    withdrawal_URL = dataDownURL + "withdrawal.txt";
    serverListURL = dataDownURL + "server_list.txt";
    webImgFormat = dataDownURL + "{0}.png";
    webImgFormat2 = dataDownURL + "webimages/{0}_{1}.png";
    packageImgFormat = dataDownURL + "image/PackageAD/{0}";
    assetDownURL = base + "/assetbundles/" + resourceVersion + "/android" + quality + "/";
    assetPatchListURL = assetDownURL + "android_patch_list.txt";
}
