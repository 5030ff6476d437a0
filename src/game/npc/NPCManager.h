#pragma once
#include "game/npc/NpcControl.h"
#include "ground/core/Singleton.h"

#include <map>

class LoadRequest;
struct NpcData;

/// The NPCs of the current map.
class NPCManager : public SingletonGameObject<NPCManager> {
public:
    struct EventNpcDatPair {
        const MAPEVENT* MapEvent;
        const NpcData* NpcDat;
    };
    std::vector<EventNpcDatPair> NpcEventList; // including those hidden in this nightmare season

    /// Starts loading the models of the map's NPCs in the background, so that Init doesn't have to wait for them.
    static std::vector<LoadRequest> ReadModels(const MAPDATA& mapData);
    /// Replaces the NPCs of the previous map. If an NPC has several events, the first is used.
    void Init(const MAPDATA* mapData, const std::vector<const MAPEVENT*>& npcEventList);
    void ClearData();

    // Functions to find NPCs. They return null for NPCs that aren't on the map, or leave them out.
    Ref<NpcControl> GetNpcControl(int no) const;
    std::vector<Ref<NpcControl>> GetNpcControlList() const;
    void StartMapEvent(const MAPEVENT& npcEvent);
    void SetVisibleNPC(int npcId); // shows a hidden NPC
    void OnWake() override;

    /// Effects attached to NPCs. The template is loaded for each use, so that newly downloaded ones are used
    /// immediately.
    struct NpcEffect {
        static const NpcEffect shadow, yellowQuestMark, grayQuestMark, greenQuestMark;
        const char* templateName;
        bool isCommon; // if false, the template is in the effect bundles
        /// If the template is missing, creates an empty object.
        Ref<SceneObject> Instantiate(Ref<SceneObject> parent) const;
    };

private:
    void FollowSeason();
    void Create(const MAPDATA& mapData, const EventNpcDatPair& pair);
    Ref<SceneObject> CreateObj(const MAPDATA& mapData, const MAPEVENT& event);

    const MAPDATA* map = nullptr;
    std::map<int, Ref<NpcControl>> npcDic;
};
