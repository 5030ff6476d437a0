#pragma once
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hud/placement/BFUIPlacement.h"
#include "user/character/OwnData.h"

/// A widget that shows something about the player's hero, and switches automatically when another hero is played.
template <Ref<SceneObject> BFUIPlacement::PlacementReference::*place>
class OwnCharacterWidget : public InSlot<place> {
public:
    void Init() {
        const auto characters = CharacterManager::Instance();
        characters->OnCreatePlayerCharacter.Add(this, &OwnCharacterWidget::Follow);
        characters->OnUpdateCurrUCD.Add(this, &OwnCharacterWidget::Follow); // signing in creates a new data object
        characters->OnRemoveCharEvent.Add(this, [this](int cid) {
            if (character && character == CharacterManager::Instance()->GetPlayerCharacterInit(cid)) LetGo();
        });
        Follow();
    }
    void BeforePlacementDestroy() override {
        LetGo();
        CharacterManager::Instance()->OnCreatePlayerCharacter.RemoveOwner(this);
        CharacterManager::Instance()->OnUpdateCurrUCD.RemoveOwner(this);
        CharacterManager::Instance()->OnRemoveCharEvent.RemoveOwner(this);
    }

protected:
    /// Called when another hero is played: shows `character`, and uses Watch to follow its changes.
    virtual void Bind() = 0;
    /// Calls `show` now and each time `changed` is raised, until another character is shown.
    template <class F>
    void Watch(Signal<>& changed, F show) {
        changed.Add(&*binding, show);
        show();
    }

    Ref<PlayerCharacterInit> character;

private:
    void Follow() {
        LetGo();
        character = OwnCharacter();
        if (!character) return;
        binding.emplace();
        Bind();
    }
    void LetGo() {
        binding.reset();
        character = nullptr;
    }

    std::optional<Handlers> binding;
};
