/*
 * Ties together the data, state and components of one player's character, so that code holding
 * this root can reach them all. The data and the state are held by shared pointers and the sibling
 * components by Ref.
 */
#pragma once
#include "character/player/CharacterManager.h"
#include "character/player/CharacterStateContainer.h"
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

class PlayerAnimation;
class PlayerBaseAttack;
class PlayerBaseMovement;
class PlayerHealth;
class PlayerSocialMotion;
class UserCharacterData;
struct CharacterAssemblyData;
struct SocialMotionData;

/// The root of a player's character in the field.
class PlayerCharacterInit : public Component {
public:
    std::shared_ptr<CharacterManager::ACharacterStats> playerStats; // absent until they are first worked out
    std::shared_ptr<UserCharacterData> userCharacterData;
    // Created with the object, so components can share it from the start, while the other shared
    // pointers here begin as null.
    std::shared_ptr<CharacterStateContainer> characterState = std::make_shared<CharacterStateContainer>();
    std::shared_ptr<CharacterAssemblyData> charAssemblyData;
    Ref<PlayerBaseMovement> playerMovement;
    Ref<PlayerBaseAttack> playerAttack;
    Ref<PlayerHealth> playerHealth;
    // The class is declared in place, as a Ref member needs only its name.
    Ref<class CharacterUI> charUIManager;
    Ref<PlayerSocialMotion> playerSocialMotion;
    Ref<PlayerAnimation> playerAnimation;
    bool m_bAlreadyCharacterCallBackCalled = false; // the model is built
    Signal<> OnResumeCharacter;

    void SetSocialMotion(const SocialMotionData& Data) { PENDING("the clips of social motions"); }
};
