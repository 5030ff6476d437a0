#pragma once
#include "features/marriage/service/WeddingInfo.h"
#include "game/hub/GameScene_Base.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

class UserCharacterData;
struct ResultCode;
struct WeddingProcedureContext;

/// The wedding hall. Each client plays the ceremony by itself, from a script (CeremonyScript.cpp) whose steps wait for
/// the server: one line for everybody, another for the groom and the bride alone.
class GameScene_Wedding : public GameScene_Base {
public:
    GameScene_Wedding();
    ~GameScene_Wedding() override;
    static Ref<GameScene_Wedding> Current(); // absent in any other scene

    const WeddingInfo& CurrentWeddingInfo() const { return wedding; }
    bool CanPlayerSocialMotion() const override; // the couple may not before all is over
    /// Once, before the map is loaded.
    void InitWeddingHall(const WeddingInfo& wedding);
    void OnOtherCharacterEnter(const std::shared_ptr<UserCharacterData>& userCharacterData);
    bool OnOtherCharacterExit(int characterID); // true: it may be removed

    WeddingProcedureContext* Procedure() const { return procedureContext.get(); } // null before that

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
    void Tell(const std::string& message, const std::any& data = {}); // the steps that run now

    WeddingInfo wedding;
    std::unique_ptr<WeddingProcedureContext> procedureContext; // it must outlive the steps
    ProcessExecuter processExecuter{this}, groomBrideProcessExecuter{this};
};
