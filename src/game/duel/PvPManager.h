#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>
#include <memory>

class DuelInfo;
class UserCharacterData;

/// Whom a duel's request is for, or from.
struct SimplePlayerInfo {
    int uid = 0, cid = 0;
    std::string name;
    int roomIndex = 0;
    std::string accountKey; // of a challenge that was received: the server's ticket for it

    SimplePlayerInfo() = default;
    SimplePlayerInfo(int uid, int cid, std::string name, int roomIndex, std::string accountKey);
    SimplePlayerInfo(const UserCharacterData& player);
};

/// Duels in the field and in houses: asks for them, answers, and knows all that are fought here.
class PvPManager : public SingletonGameObject<PvPManager> {
public:
    Signal<> OnMyDuelReadyToStart, OnMyDuelStart, OnMyDuelEnd; // the countdown; the first blow; it is over
    Signal<int> OnChallengeOver;                               // that player's, as he asks anew or fights

    static bool EnableDuel();          // the settings allow them
    static bool CheckAvailableScene(); // this is a place for them, and no lesson is on
    bool isPlayingDuel(int cid) const; // or its countdown runs
    bool isThisClientPlayingDuel() const;
    bool IsCountingDown() const; // to the own one

    void ChallengeToDuel(const SimplePlayerInfo& info);
    void AccpetDuel(const SimplePlayerInfo& info);
    void DeclineDuel(const SimplePlayerInfo& info);
    void StopDuel(); // asks whether to give up

    // What the server says.
    void StartDuel(int challengerCid, int championCid);
    void OnDeclined(int cid);
    void OnGivenUp(int loserCid, int winnerCid);

    void OnStart() override;

private:
    void AbandonAll();                    // the player goes elsewhere
    std::shared_ptr<DuelInfo> myDuelInfo; // the last own one; null before the first
    std::map<std::string, std::shared_ptr<DuelInfo>> duelInfoMap;
    PerHero<std::map<int, std::string>> challenged; // by the own character, until they decline: their names
};
