#pragma once
#include "engine/net/GSObject.h"

#include <functional>

class UserCharacterData;
struct DCharMultiInfo;

/// Handles what the server sends about other players (game/field/OtherPlayers.cpp), and the level-ups of all players.
struct OtherPlayers {
    using OnCharDataLoad = std::function<void(const Record& record, const std::shared_ptr<UserCharacterData>& data)>;
    /// Adds another character to the field. Returns null for the hero, and if the record has no appearance data.
    static std::shared_ptr<UserCharacterData> ProcessCharInfoPacket(const Record& record, bool asyncOperation,
                                                                    float delayedTime,
                                                                    const OnCharDataLoad& onLoad = {});
    static void ProcessCharInfoPackets(const GSArray& records, bool asyncOperation, float delayedTime,
                                       const OnCharDataLoad& onLoad = {});
    static DCharMultiInfo CreateCharMultiInfo(const GSObject& appearance);
    // only reads the data, without adding the character to the field
    static std::shared_ptr<UserCharacterData> GetUCDFromUserPacket(const GSObject& record);
    static void RemoveExitUser(int cid);
    /// Applies a level-up if `obj` contains one; otherwise adds `addExp` to the hero.
    static void ProcessCharLevelUpPacket(const Record& obj, int addExp, int cid, bool OtherPlayersOnly,
                                         bool showTokenDrop);
};
