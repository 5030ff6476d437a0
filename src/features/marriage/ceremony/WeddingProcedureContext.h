#pragma once
#include "engine/SceneObject.h"
#include "features/marriage/ceremony/WeddingStep.h"

class CharModelControl;
class PlayerCharacterInit;
class StageMapCamera;
class UserCharacterData;
class WeddingSceneUI;

/// One of the two who marry, with the double that acts for it.
struct Partner {
    int cid = 0;
    std::string name;                             // known once its double is made
    Ref<CharModelControl> dummy;                  // the double
    Ref<PlayerCharacterInit> character;           // the player's own; absent while that one isn't in the hall
    std::shared_ptr<UserCharacterData> dummyData; // what the double was built from
    Vector3 altarPlace;
};

/// What the scene and all steps of the ceremony share.
struct WeddingProcedureContext {
    WeddingProcedureContext(RoleType role, ::WeddingStep step, Ref<WeddingSceneUI> sceneUI, Ref<StageMapCamera> camera,
                            int groomCID, int brideCID);
    ~WeddingProcedureContext(); // the doubles and the background end with it
    WeddingProcedureContext(const WeddingProcedureContext&) = delete;

    static constexpr Vector3 GroomWorldPos{3.1f, -5.28f, -10}, BrideWorldPos{3.74f, -5.28f, -10}; // at the altar
    static constexpr Vector3 DummyMovingStartPos{5.76f, -6.08f, -10}; // where the way up begins

    WeddingStep CurWeddingStep;                                // as the server last told
    const bool IsWeddingAlreadyStart, IsMonsterAlreadySpawned; // when the player came
    bool IsMapReady = false;                                   // and the characters are in their places
    const RoleType PlayerRoleInWedding;
    Partner groom{.altarPlace = GroomWorldPos}, bride{.altarPlace = BrideWorldPos};
    std::array<Partner*, 2> Couple() { return {&groom, &bride}; }

    Ref<WeddingSceneUI> SceneUI;
    Ref<StageMapCamera> Camera;
    Ref<SceneObject> Bouquet, BaseParticle; // in the bride's double's hand; before the camera in the finale
    bool IsGroomBridePCIActive = true, IsPlayerTouchActivated = true, IsNPCActivated = true;

    bool IsPlayerGroom() const { return PlayerRoleInWedding == RoleType::Groom; }
    bool IsPlayerBride() const { return PlayerRoleInWedding == RoleType::Bride; }
    bool IsGuest() const { return PlayerRoleInWedding == RoleType::Attendant; }
    bool IsGroomConnected() const { return static_cast<bool>(groom.character); }
    bool IsBrideConnected() const { return static_cast<bool>(bride.character); }
    const std::string& LoveName() const { return IsBrideLoved() ? bride.name : groom.name; } // whom the monster wants,
    const std::string& HateName() const { return IsBrideLoved() ? groom.name : bride.name; } // and who is in its way

    void FindCouple(); // in the field
    void SetActiveGroomBridePCI(bool value);
    void SetActiveNPC(bool value);
    void SetActivePlayerTouch(bool value);

private:
    bool IsBrideLoved() const { return (groom.cid + bride.cid) % 2 != 0; }
};

namespace WeddingUtils {
void SetActiveTouch(bool value);              // the own player's controls
void SetActiveCharTouch(int cid, bool value); // whether a touch on that character opens anything
} // namespace WeddingUtils
