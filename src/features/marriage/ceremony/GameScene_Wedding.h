#pragma once
#include "features/marriage/service/WeddingInfo.h"
#include "game/hub/GameScene_Base.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

class UserCharacterData;
struct ResultCode;
struct WeddingProcedureContext;

/// The wedding hall. Each client plays the ceremony from a script (CeremonyScript.cpp), whose steps wait for the
/// server. There is one script for everyone, and another only for the groom and the bride.
class GameScene_Wedding : public GameScene_Base {
public:
    GameScene_Wedding();
    ~GameScene_Wedding() override;
    static Ref<GameScene_Wedding> Current(); // null in other scenes

    const WeddingInfo& CurrentWeddingInfo() const { return wedding; }
    bool CanPlayerSocialMotion() const override; // not for the couple until the ceremony is over
    /// Call this once, before the map is loaded.
    void InitWeddingHall(const WeddingInfo& wedding);
    void OnOtherCharacterEnter(const std::shared_ptr<UserCharacterData>& userCharacterData);
    bool OnOtherCharacterExit(int characterID); // returns whether the character can be removed

    WeddingProcedureContext* Procedure() const { return procedureContext.get(); } // null before InitWeddingHall

    void OnGameStateInitialized() override;
    void Leave() override;
    void LeaveThrough(const MAPEVENT&) override { Leave(); }
    bool AskToLeave() override;
    void OnDestroy() override;

private:
    void OnWeddingStepSent(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnSomeoneGetReady(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnWeddingStart(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnBouquetToss(bool isSuccess, const Record& reply, const ResultCode* code);
    void CreateMonster(const ByteArray& positions);
    void Tell(const std::string& message, const std::any& data = {}); // sends a message to the current steps

    WeddingInfo wedding;
    // declared first, since the steps use it until they are destroyed
    std::unique_ptr<WeddingProcedureContext> procedureContext;
    ProcessExecuter processExecuter{this}, groomBrideProcessExecuter{this};
};
