#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/npcs/NpcDatas.h"

class NPCDataManager : public OrvaneDataMono<NPCDataManager, eDataManagerType::NPCDataManager> {
public:
    // These return null for an unknown number, and log it.
    const NpcData* GetNpcData(int no) const;
    const NpcTalkData* GetNpcTalkData(int no) const;
    const NpcDatas* GetNpcDatas(int no) const;
    /// Calls `onError`, if set, instead of logging.
    const NpcDatas* GetNpcDatas(int no, const std::function<void()>& onError) const;

    /// The whole talk that begins with a certain line; for 0, a single empty line. The talk ends early, and that is
    /// logged, if the next line is missing or already part of the talk.
    NpcTalk GetTalkChain(int start) const;

    void ReadData(OrvaneDB& db) override;

private:
    NpcDatas Derive(const NpcData& row) const;

    Table<&NpcData::No> npcDataDic;
    Table<&NpcTalkData::No> npcTalkDic;
    Table<&NpcDatas::no> npcDatasDic;
    const NpcTalkData emptyLine;
};
