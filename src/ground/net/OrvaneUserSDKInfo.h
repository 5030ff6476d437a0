#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/ValueSets.h"

struct LoginRequest;
class SocketInfo;

/// Who signs in, how, and where to. Making one starts the connection.
class OrvaneUserSDKInfo {
public:
    /// A new sign-in through an outside provider or as a guest; forgets the saved login.
    explicit OrvaneUserSDKInfo(ePlatformType nPlatformType);
    /// The same, but with the saved login if there is one.
    OrvaneUserSDKInfo(ePlatformType nPlatformType, bool flag);
    /// With an id and password, which are saved. For a guest who moves here they are the account's key and password.
    OrvaneUserSDKInfo(std::string loginID, std::string loginPW, ePlatformType platformLoginType);
    /// A guest's account, moved to this device.
    OrvaneUserSDKInfo(std::string loginID, std::string loginPW, std::string accountKey, std::string userPasswd);

    LoginRequest GetAuthLoginRequest(SocketInfo& socket);
    LoginRequest GetGameLoginRequest(SocketInfo& socket);
    std::shared_ptr<SocketInfo> GetServer() const; // a new connection to the game server

    /// Takes over the game server's address from the authentication server's push (bWrap), or from a game server that
    /// hands the user on. False, and nothing changes, where that would lead to an unknown host.
    bool SaveServerInfo(const std::shared_ptr<GSObject>& obj, bool bWrap);
    void ClearServerInfo();

    /// Keeps what isn't empty, here and saved.
    void SaveLoginInfo(const std::string& loginID, const std::string& loginPW);
    static void ClearLoginInfo(); // what is saved
    static std::string SavedLoginID();

    const std::string& LoginID() const { return loginID; }
    const std::string& LoginPW() const { return loginPW; }

    // What the device tells of itself, asked for once.
    const std::string& Uuid();
    const std::string& ImgUrl(); // of a profile picture
    const std::string& HpNum();
    static std::string CreateUUID();
    static std::string CreateImgUrl(); // a test picture in a development build, else none
    static std::string GetPhoneNumber();

    ePlatformType loginType = ePlatformType::NONE;
    int waitingTime = -1;     // seconds until the next try; -1 outside the queue
    int64_t waitingCode = -1; // the place in the queue, to be shown at the next try

    std::string AccountKey, UserPasswd; // of a guest who moves here

    // The game server.
    std::string GsIP, GsResIP, GsAppVer;
    int GsPort = -1, GsUpdateKey = -1, GsZoneKey = -1, GsUserSessionKey = -1;
    bool GsIsTossServer = false; // it is another authentication server

private:
    static void Start();
    std::string uuid, imgUrl, hpNum, loginID, loginPW;
    std::string signedInHost; // the game server that the authentication server named
};
