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
    std::vector<EventNpcDatPair> NpcEventList; // also those who stay away in this nightmare season

    /// Has the models of those who stand on a map read in the background, so that Init holds up no frame.
    static std::vector<LoadRequest> ReadModels(const MAPDATA& mapData);
    /// In place of the last map's. Of several events of one NPC the first counts.
    void Init(const MAPDATA* mapData, const std::vector<const MAPEVENT*>& npcEventList);
    void ClearData();

    // A number that isn't on the map is passed over.
    Ref<NpcControl> GetNpcControl(int no) const;
    std::vector<Ref<NpcControl>> GetNpcControlList() const;
    void StartMapEvent(const MAPEVENT& npcEvent);
    void SetVisibleNPC(int npcId); // a hidden one appears
    void OnWake() override;

    /// What NPCs wear. It is loaded at each use, so that a new download counts.
    struct NpcEffect {
        static const NpcEffect shadow, yellowQuestMark, grayQuestMark, greenQuestMark;
        const char* templateName;
        bool isCommon; // else in the bundles of effects
        /// An empty object where the template is missing.
        Ref<SceneObject> Instantiate(Ref<SceneObject> parent) const;
    };

private:
    void FollowSeason();
    void Create(const MAPDATA& mapData, const EventNpcDatPair& pair);
    Ref<SceneObject> CreateObj(const MAPDATA& mapData, const MAPEVENT& event);

    const MAPDATA* map = nullptr;
    std::map<int, Ref<NpcControl>> npcDic;
};
