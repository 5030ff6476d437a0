#pragma once
#include "engine/SceneObject.h"

class CustomTextMesh;
struct NearbyAccountData;

/// Finds and invites the players nearby, and answers whoever invites the own character: after two seconds, and as a
/// coin falls.
class TestScene : public Component {
public:
    std::string apiKey;                                    // of the nearby service
    int senderCid = 0;                                     // who TestInvited speaks for
    bool iOSFailReceive = false;                           // the service has failed once
    Ref<CustomTextMesh> textMessageBar, textUserInterface; // the log, and who is near

    void TestCase() {}
    void TestInvited(int nSenderCid);
    void PrintNearbyUserList();
    void ClearLog();
    void InitApi();
    void NearbyApiClose() { CloseApi(); }
    void CloseApi();
    void ReStartAccount();
    void InviteAll();
    void Log(const std::string& strMsg);
    Routine iphoneStartApi();

    void NameFields(Fields& f) override;
    void OnWake() override { Object().KeepAcrossScenes(); }
    void OnStart() override;
    void OnDestroy() override;

private:
    void SetupEvents();
    void StartApi();
    Routine StartRoutine();
    Routine DealyedAccept(int nCid);
    void InviteSender() { TestInvited(senderCid); }

    void OnAddedUser(const std::shared_ptr<NearbyAccountData>& data);
    void OnRemovedUser(const std::shared_ptr<NearbyAccountData>& data);
    void OnNearbySuccess();
    void OnNearbyFail();
    void OnRequestInviteFriend(int nCid);
    void OnResultInviteFriend(int nCid, bool bAccept);
};
