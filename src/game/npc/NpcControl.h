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

/// An NPC that stands in the field, with its plate and its quest mark. A touch or its map event opens its talk.
class NpcControl : public Component {
public:
    void Init(const MAPEVENT& mapEvent, const MAPDATA& map);

    int npcNo = 0;
    std::string npcName;
    // All three are absent for an NPC that the tables lack.
    const NpcDatas* NpcDat = nullptr;
    std::optional<NpcMapEventData> MapEvtData;
    std::optional<NpcQuestData> QuestData; // replaced with every change of the quests
    Ref<BoxCollider> NpcBoxCol;
    Ref<SceneObject> questMarkObj;

    // Its tile; y is below 0, as in the world.
    int CurrentX() const { return currentX; }
    int CurrentY() const { return currentY; }
    bool isVisible() const; // never without a body
    void Activate(bool value);
    void SetVisible();                                    // one that is hidden until it is earned appears
    void SetActiveEvent(bool value) { isActive = value; } // whether it talks
    /// Whether both have the same main function.
    bool Equals(const Ref<NpcControl>& other) const;

    void OnQuestChanged(const std::shared_ptr<DCharQuest>& dq);
    void OnTouchNpc();
    void OnStartMapEvent(bool isMet = false); // its talk opens if the hero stands in its area, or was led here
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

    Ref<SceneObject> uiHolder; // carries plate, shadow and mark
    Ref<CharacterUI> npcCharUI;
    Ref<Kit2dUIItem> npcTouchUIItem;
    std::vector<BD_OffScreenPointer::PointerObjDisposer> questPointers;
    bool isActive = true;
    int currentX = 0, currentY = 0;
};
