#pragma once
#include "ground/core/NamedEnum.h"

#include <string>

class GSObject;

/// A game server, as the login server described it.
struct DServerInfo {
    std::string ip;
    int port = 0, updateKey = 0, zoneIndex = 0;
    bool isTossServer = false;
    int userSessionKey = 0;

    void SetData(std::string ip, int port, int updateKey, int zoneIndex, bool isTossServer, int userSessionKey);
    void SetData(const GSObject& entry, bool isTossServer, int userSessionKey);
    void Reset() { SetData("", -1, -1, -1, false, -1); }
    std::string ToString() const; // with the session key masked

    // The same values as saved on the device, which can be read without a DServerInfo. The session key is in
    // ProtectedStorage.
    NAMED_MEMBER_ENUM(E_InfoType, int, IP, PORT, UPDATE_KEY, ZONE_INDEX, TOSS_SERVER, SESSION_KEY)
    static std::string getPrefsString(E_InfoType type);
    static int getPrefsInt(E_InfoType type); // -1 if there is none
    static bool getPrefsBool(E_InfoType type) { return getPrefsInt(type) == 1; }
    static void setPrefsString(E_InfoType type, const std::string& value);
    static void setPrefsInt(E_InfoType type, int value);
    static void setPrefsBool(E_InfoType type, bool value) { setPrefsInt(type, value); }
};
