#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/ValueSets.h"

struct LoginRequest;
class SocketInfo;

/// The user's sign-in: who, by which method, and to which server. Creating one starts the connection.
class OrvaneUserSDKInfo {
public:
    /// A new sign-in through an external provider or as a guest. Deletes the saved login.
    explicit OrvaneUserSDKInfo(ePlatformType nPlatformType);
    /// Uses the saved login if there is one; otherwise like the constructor above. `flag` has no effect.
    OrvaneUserSDKInfo(ePlatformType nPlatformType, bool flag);
    /// Signs in with an id and password, and saves them. For a guest account that moves to this device, these are the
    /// account's key and its password.
    OrvaneUserSDKInfo(std::string loginID, std::string loginPW, ePlatformType platformLoginType);
    /// Signs in with a guest's account that was moved to this device.
    OrvaneUserSDKInfo(std::string loginID, std::string loginPW, std::string accountKey, std::string userPasswd);

    LoginRequest GetAuthLoginRequest(SocketInfo& socket);
    LoginRequest GetGameLoginRequest(SocketInfo& socket);
    std::shared_ptr<SocketInfo> GetServer() const; // a new connection to the game server

    /// Saves the game server's address, which comes from the authentication server (bWrap) or from a game server that
    /// sends the user to another one. Returns false and changes nothing if the host is unknown.
    bool SaveServerInfo(const std::shared_ptr<GSObject>& obj, bool bWrap);
    void ClearServerInfo();

    /// Stores the values that aren't empty, in memory and on the device.
    void SaveLoginInfo(const std::string& loginID, const std::string& loginPW);
    static void ClearLoginInfo(); // deletes the login saved on the device
    static std::string SavedLoginID();

    const std::string& LoginID() const { return loginID; }
    const std::string& LoginPW() const { return loginPW; }

    // Data about the device, determined on first use.
    const std::string& Uuid();
    const std::string& ImgUrl(); // URL of a profile picture
    const std::string& HpNum();
    static std::string CreateUUID();
    static std::string CreateImgUrl(); // a test picture in a development build, otherwise empty
    static std::string GetPhoneNumber();

    ePlatformType loginType = ePlatformType::NONE;
    int waitingTime = -1;     // seconds until the next try; -1 if not in the queue
    int64_t waitingCode = -1; // position in the queue, sent with the next try

    std::string AccountKey, UserPasswd; // only for a guest whose account moves to this device

    // The game server.
    std::string GsIP, GsResIP, GsAppVer;
    int GsPort = -1, GsUpdateKey = -1, GsZoneKey = -1, GsUserSessionKey = -1;
    bool GsIsTossServer = false; // whether the address is that of another authentication server

private:
    static void Start();
    std::string uuid, imgUrl, hpNum, loginID, loginPW;
    std::string signedInHost; // the game server named by the authentication server
};
