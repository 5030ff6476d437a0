#pragma once
#include "engine/Ref.h"
#include "ground/core/NamedEnum.h"

#include <memory>
#include <string>
#include <vector>

class AuthServerList;
class Fields;
class Json;
class SocketInfo;
enum class eStoreType : int;

/// The kind of servers that a build is for.
NAMED_ENUM(eOrvaneServerType, int,
    DEV = 0,
    CBT = 1,
    SERVICE = 2,
    LOCAL = 3,
    TEST = 4,
    QUOLL_SERVER = 5,
    TW_TEST = 6,
    TW_SERVICE = 7,
    TW_BETA = 8,
    TH_TEST = 9,
    TH_SERVICE = 10,
    TH_BETA = 11,
    GLOBAL_TEST = 12,
    GLOBAL_STAGING = 13,
    GLOBAL_SERVICE = 14,
    GLOBAL_BETA = 15,
    JPN_TEST = 16,
    JPN_STAGING = 17,
    JPN_SERVICE = 18,
    JPN_BETA = 19,
    SKINK_SERVER = 999,
)

enum class E_AssetBundleType : int { None = 0, AssetBundle = 1, StreamingAsset = 2, Animation = 3 };
enum class CloudMessagingType : int { NONE = 0, GCM = 1, FCM = 2, OneSignal = 3 };
enum class LocalMessagingType : int { NONE = 0, DEFAULT = 1 };

/// Where this build finds its servers, and the URLs of everything that it downloads.
struct OrvaneServerInfo {
    // Build settings: assets/OrvaneServerInfo.json.

    void Load();
    /// Applies the settings in the JSON and keeps the others.
    void Configure(const Json& settings);
    void NameFields(Fields& f);

    std::string BUNDLE_VERSION;
    int APP_VERSION = 0; // sent with the login to each of the two servers
    eOrvaneServerType serverType = eOrvaneServerType::DEV;
    bool IsLiveBuild = false;

    std::string IP; // address of the authentication server
    int PORT = 0, WebPORT = 0;
    std::string ResDownIP; // address of the resource server
    int ResDownPORT = 0;
    std::string ORVANE_AUTH_ZONE = "orvane_auth";
    std::string ORVANE_GAME_ZONE = "orvane"; // the number of the zone is appended to this

    /// Hosts that a server may send the client to. One that starts with a dot allows all hosts of that domain.
    std::vector<std::string> serverHosts;
    /// Whether the host is one of serverHosts, or one of the two servers in use.
    bool IsServerHost(const std::string& host) const;
    std::string trustedAuthority; // certificate file of the authority to trust; empty: the system's authorities

    std::string assetVersion;
    std::string qualityName; // quality of the bundles; empty for the best
    int maxAssetSimultaneousDownload = 5, maxDBSimultaneousDownload = 5;
    E_AssetBundleType assetBundleMode = E_AssetBundleType::AssetBundle;
    CloudMessagingType cloudMessagingType = CloudMessagingType::NONE;
    LocalMessagingType localMessagingType = LocalMessagingType::NONE;

    // Settings of the edition.

    eStoreType storeType() const;
    std::string storeURL() const;
    std::string communityURL() const;
    std::string googleApiKey() const;

    // The chosen group of servers.

    /// Uses the addresses of this group. Returns false and changes nothing if the entry is invalid.
    bool SetBaseInfo(const AuthServerList& chosen);
    std::string desc;       // the group's name
    std::string serverCode; // the group's id

    std::shared_ptr<SocketInfo> GetSocketInfo(); // a new connection to the authentication server
    Ref<SocketInfo> gsInfo;                      // the latest connection that GetSocketInfo created

    // URLs, all HTTPS.

    /// Builds the URLs again. Call it after a change of the asset version or the quality.
    void RefreshInfo();
    void SetQuality(const std::string& quality); // "High", "Mid" or "Low"
    static std::string GetBaseWebURL(const std::string& resourceIp, int resourcePort);

    std::string serverListURL, serverStatusURL;
    std::string tos01_URL, tos02_URL, withdrawal_URL;
    std::string dataDownURL, assetDownURL, imageURL; // folders of databases, bundles and event images
    std::string assetPatchListURL;
    std::string webImgFormat, webImgFormat2, packageImgFormat; // format strings for Format

private:
    void CreateURLs(const std::string& resourceIp, int resourcePort, const std::string& resourceVersion);
};
