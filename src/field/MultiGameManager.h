#pragma once
#include "core/Singleton.h"
#include "engine/DateTime.h"

#include <memory>

class ByteArray;
class GSObject;
struct ResultCode;

/// The hub of the shared field: what the own player does goes to the server through it, and what others do comes back.
class MultiGameManager : public SingletonGameObject<MultiGameManager> {
public:
    struct ChannelInfo {
        bool isWaitingMapLoad = false; // since a join or a move
    };
    ChannelInfo channelInfo;

    // The server's clock.
    float ServerTimeReqTime = 0, ServerTimeResTime = 0; // real time at which the account's data were asked for, and came
    DateTime GetServerDayTime() const; // the device's own time until the server's is known
    void ResetServerDayTime();
    int8_t GetTimeZoneOffset() const; // in hours

    void UpdateDungeonInducing(); // the dungeon menu's badge
    // The timer that works the stats out anew when an option of a worn item ends.
    void AddUpdateStat_ByTimeLimitOption();
    void RemoveUpdateStat_ByTimeLimitOption();

    void onResponseUserInfo(bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode* resultCode);
    void SendReJoinGameMap();
    void ExitMultiDungeon();
    void SendJoinGameMap_ServerChange(bool skipFieldMapInfo);

    void SendChargeDot(int attackIndex, std::shared_ptr<ByteArray> clientInfo);
    void SendChargeStart();
    void SendChargeStop();
    void SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection, Vector2 finalPosition);
};
