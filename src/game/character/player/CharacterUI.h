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

/// Holds the name plate above a character's head. Must be on its own child object of the character. The character may
/// be inactive.
class CharacterUI : public Component {
public:
    Ref<SceneObject> uiholder, pvpUIHolder; // parents of the normal plate, and of the arena's
    Ref<FieldPlayerUI> playerFieldUI;
    Ref<FieldNpcUI> npcFieldUI;
    Ref<FieldMonsterUI> monsterFieldUI;
    Ref<SceneObject> pvpPlayerUI;
    Faction characterFaction = Faction::None;

    // These functions create the plates of players, NPCs and monsters; the code is next to each plate's class. Calling
    // one of the last two again updates the plate.
    Ref<SceneObject> Init(const Ref<PlayerCharacterInit>& playerInit);
    void Init(const Ref<MonsterAI>& monAI);
    /// `spriteNameToForce` replaces the icon of `npcType`; an empty string hides the icon.
    void Init(const std::string& npcNameString, eNPCEventType npcType, Faction faction,
              const std::optional<std::string>& spriteNameToForce = {});

    void SetState(bool state); // shows or hides the normal plate
    /// Shows the arena's plate instead of the normal one, and returns it; null if there is none.
    Ref<SceneObject> TogglePVPUI();
    void TurnOffPVPUI();
    void HandleOnStartGame();

    // These are for all characters except the hero. Plates hidden by SetState stay hidden.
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
    /// Creates the character's plate; null if the template is missing.
    Ref<SceneObject> MakePlate(const char* name, Faction faction);
    /// Creates the holder if necessary: a character that is created hidden gets its plate before OnWake.
    Ref<SceneObject> Holder(Ref<SceneObject>& holder);
};
