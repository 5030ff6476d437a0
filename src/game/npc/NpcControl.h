#pragma once
#include "engine/Component.h"
#include "game/director/Pointers.h"
#include "game/npc/NpcMapEventData.h"
#include "game/npc/NpcQuestData.h"

#include <optional>

class BoxCollider;
class CharacterUI;
class Kit2dUIItem;
struct NpcDatas;

/// An NPC in the field, with its name plate and quest mark. Tapping it, or its map event, starts a talk.
class NpcControl : public Component {
public:
    void Init(const MAPEVENT& mapEvent, const MAPDATA& map);

    int npcNo = 0;
    std::string npcName;
    // These three are empty if the tables don't have the NPC.
    const NpcDatas* NpcDat = nullptr;
    std::optional<NpcMapEventData> MapEvtData;
    std::optional<NpcQuestData> QuestData; // recreated whenever the quests change
    Ref<BoxCollider> NpcBoxCol;
    Ref<SceneObject> questMarkObj;

    // The NPC's tile. As in the world, y is negative.
    int CurrentX() const { return currentX; }
    int CurrentY() const { return currentY; }
    bool isVisible() const; // false if the NPC has no body
    void Activate(bool value);
    void SetVisible();                                    // shows an NPC that is hidden until the player earns it
    void SetActiveEvent(bool value) { isActive = value; } // whether the player can talk to this NPC
    /// Whether both NPCs have the same main function.
    bool Equals(const Ref<NpcControl>& other) const;

    void OnQuestChanged(const std::shared_ptr<DCharQuest>& dq);
    void OnTouchNpc();
    void OnStartMapEvent(bool isMet = false); // starts the talk if the hero is in the NPC's area, or if isMet is set
    void OpenNpcTalkUI();

    void OnWake() override;
    void OnDestroy() override;

private:
    bool IsEarned() const;
    bool IsDungeonExit() const;
    void PlayIdleClips();
    void ShowQuests();
    void SetQuestPointerEffect(bool createObj);
    void SetQuestMarkEffect(eQuestMarkType type);
    void ShowTypeIcon(bool on);
    void PlaySound() const;
    void Execute_DEPRECATED();
    void OnEndNpcTalkUI();

    Ref<SceneObject> uiHolder; // parent of plate, shadow and mark
    Ref<CharacterUI> npcCharUI;
    Ref<Kit2dUIItem> npcTouchUIItem;
    std::vector<BD_OffScreenPointer::PointerObjDisposer> questPointers;
    bool isActive = true;
    int currentX = 0, currentY = 0;
};
