#pragma once
#include "engine/SceneObject.h"

class CustomTextMesh;
struct NearbyAccountData;

/// Finds and invites nearby players. If one of them invites the hero, the invitation is accepted or declined at random
/// after two seconds.
class TestScene : public Component {
public:
    std::string apiKey;                                    // for the nearby service
    int senderCid = 0;                                     // the player from whom TestInvited simulates an invitation
    bool iOSFailReceive = false;                           // the service has failed at least once
    Ref<CustomTextMesh> textMessageBar, textUserInterface; // the log, and the list of nearby players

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
