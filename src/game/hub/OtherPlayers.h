#pragma once
#include "engine/net/GSObject.h"

#include <functional>

class UserCharacterData;
struct DCharMultiInfo;

/// What the server tells of other players (game/field/OtherPlayers.cpp), and of anybody's growth.
struct OtherPlayers {
    using OnCharDataLoad = std::function<void(const Record& record, const std::shared_ptr<UserCharacterData>& data)>;
    /// Brings another character into the field; null for a record without a look.
    static std::shared_ptr<UserCharacterData> ProcessCharInfoPacket(const Record& record, bool asyncOperation,
                                                                    float delayedTime,
                                                                    const OnCharDataLoad& onLoad = {});
    static void ProcessCharInfoPackets(const GSArray& records, bool asyncOperation, float delayedTime,
                                       const OnCharDataLoad& onLoad = {});
    static DCharMultiInfo CreateCharMultiInfo(const GSObject& appearance);
    static std::shared_ptr<UserCharacterData> GetUCDFromUserPacket(const GSObject& record); // registered nowhere
    static void RemoveExitUser(int cid);
    /// A level gained, if `obj` tells of one; else `addExp` for the own character.
    static void ProcessCharLevelUpPacket(const Record& obj, int addExp, int cid, bool OtherPlayersOnly,
                                         bool showTokenDrop);
};
