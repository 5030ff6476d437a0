#pragma once
#include "engine/SceneObject.h"
#include "features/marriage/ceremony/WeddingStep.h"

class CharModelControl;
class PlayerCharacterInit;
class StageMapCamera;
class UserCharacterData;
class WeddingSceneUI;

/// The groom or the bride, with the stand-in for the ceremony.
struct Partner {
    int cid = 0;
    std::string name;                             // set when the stand-in is created
    Ref<CharModelControl> dummy;                  // the stand-in
    Ref<PlayerCharacterInit> character;           // the real character; null while that player isn't in the hall
    std::shared_ptr<UserCharacterData> dummyData; // used to create the stand-in
    Vector3 altarPlace;

    void ShowCharacter(bool value) const; // the real one, if it is in the hall
};

/// Data shared by the scene and all steps of the ceremony.
struct WeddingProcedureContext {
    WeddingProcedureContext(RoleType role, ::WeddingStep step, Ref<WeddingSceneUI> sceneUI, Ref<StageMapCamera> camera,
                            int groomCID, int brideCID);
    ~WeddingProcedureContext(); // also destroys the stand-ins and the background
    WeddingProcedureContext(const WeddingProcedureContext&) = delete;

    static constexpr Vector3 GroomWorldPos{3.1f, -5.28f, -10}, BrideWorldPos{3.74f, -5.28f, -10}; // at the altar
    static constexpr Vector3 DummyMovingStartPos{5.76f, -6.08f, -10}; // start of the walk to the altar

    WeddingStep CurWeddingStep;                                // as last sent by the server
    // whether the ceremony had started, and the monster had appeared, when the player entered
    const bool IsWeddingAlreadyStart, IsMonsterAlreadySpawned;
    bool IsMapReady = false;                                   // the characters are in their places
    const RoleType PlayerRoleInWedding;
    Partner groom{.altarPlace = GroomWorldPos}, bride{.altarPlace = BrideWorldPos};
    std::array<Partner*, 2> Couple() { return {&groom, &bride}; }

    Ref<WeddingSceneUI> SceneUI;
    Ref<StageMapCamera> Camera;
    Ref<SceneObject> Bouquet, BaseParticle; // in the hand of the bride's stand-in; in front of the camera at the end
    bool IsGroomBridePCIActive = true, IsPlayerTouchActivated = true, IsNPCActivated = true;

    bool IsPlayerGroom() const { return PlayerRoleInWedding == RoleType::Groom; }
    bool IsPlayerBride() const { return PlayerRoleInWedding == RoleType::Bride; }
    bool IsGuest() const { return PlayerRoleInWedding == RoleType::Attendant; }
    bool IsGroomConnected() const { return static_cast<bool>(groom.character); }
    bool IsBrideConnected() const { return static_cast<bool>(bride.character); }
    // name of the partner whom the monster loves
    const std::string& LoveName() const { return IsBrideLoved() ? bride.name : groom.name; }
    // name of the other partner, whom the monster hates
    const std::string& HateName() const { return IsBrideLoved() ? groom.name : bride.name; }

    void FindCouple(); // finds the couple's characters in the scene
    void SetActiveGroomBridePCI(bool value);
    void SetActiveNPC(bool value);
    void SetActivePlayerTouch(bool value);

private:
    bool IsBrideLoved() const { return (groom.cid + bride.cid) % 2 != 0; }
};

namespace WeddingUtils {
void SetActiveTouch(bool value);              // enables the player's controls
void SetActiveCharTouch(int cid, bool value); // whether tapping that character opens anything
} // namespace WeddingUtils
