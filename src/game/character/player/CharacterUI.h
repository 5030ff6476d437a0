#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "ground/core/ValueSets.h"

#include <optional>

class CustomTextMesh;
class FieldMonsterUI;
class FieldNpcUI;
class FieldPlayerUI;
class MonsterAI;
class PlayerCharacterInit;
enum class eNPCEventType : int;

/// Holds the plate over a character's head. It needs an object of its own in the character, which may be switched off.
class CharacterUI : public Component {
public:
    Ref<SceneObject> uiholder, pvpUIHolder; // above the normal plate, and above the arena's
    Ref<FieldPlayerUI> playerFieldUI;
    Ref<FieldNpcUI> npcFieldUI;
    Ref<FieldMonsterUI> monsterFieldUI;
    Ref<SceneObject> pvpPlayerUI;
    Faction characterFaction = Faction::None;

    // Each makes its plate once, beside that plate's class. Called again, the last two draw it anew.
    Ref<SceneObject> Init(const Ref<PlayerCharacterInit>& playerInit);
    void Init(const Ref<MonsterAI>& monAI);
    /// Without a forced sprite the icon is the type's; an empty name shows none.
    void Init(const std::string& npcNameString, eNPCEventType npcType, Faction faction,
              const std::optional<std::string>& spriteNameToForce = {});

    void SetState(bool state); // shows or hides the normal plate
    /// Shows the arena's plate in its place, and gives it; absent without one.
    Ref<SceneObject> TogglePVPUI();
    void TurnOffPVPUI();
    void HandleOnStartGame();

    // Of all characters but the own one. What SetState has hidden stays so.
    static void ToggleMonsterUI(bool visible) { Toggle(Faction::Monster, visible); }
    static void ToggleNPCUI(bool visible) { Toggle(Faction::NPC, visible); }
    static void ToggleOtherPlayerUI(bool visible) { Toggle(Faction::OtherPlayer, visible); }
    static void PrepareScreenshot() {
        ToggleMonsterUI(false);
        ToggleNPCUI(false);
        ToggleOtherPlayerUI(false);
    }
    static void EndScreenshot() {
        ToggleMonsterUI(true);
        ToggleNPCUI(true);
        ToggleOtherPlayerUI(true);
    }

    Ref<CustomTextMesh> CreateTextMesh(std::string_view fontResPath);
    static Color GetMonsterNameColor(AttributeType atr);

    void OnWake() override {
        Holder(pvpUIHolder);
        Holder(uiholder);
    }

private:
    static void Toggle(Faction faction, bool visible);
    /// The first one over its head; absent without a template.
    Ref<SceneObject> MakePlate(const char* name, Faction faction);
    /// A character that is made hidden gets its plate before this wakes.
    Ref<SceneObject> Holder(Ref<SceneObject>& holder);
};
