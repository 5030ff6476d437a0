#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/npcs/NpcDatas.h"

class NPCDataManager : public OrvaneDataMono<NPCDataManager, eDataManagerType::NPCDataManager> {
public:
    // An unknown number is logged and gives null.
    const NpcData* GetNpcData(int no) const;
    const NpcTalkData* GetNpcTalkData(int no) const;
    const NpcDatas* GetNpcDatas(int no) const;
    /// Tells of an unknown number through `onError`, if there is one, and not in the log.
    const NpcDatas* GetNpcDatas(int no, const std::function<void()>& onError) const;

    /// The talk that begins at a line; 0 gives one empty line. It ends before a line that is missing or that it holds
    /// already, which is logged.
    NpcTalk GetTalkChain(int start) const;

    void ReadData(OrvaneDB& db) override;

private:
    NpcDatas Derive(const NpcData& row) const;

    Table<&NpcData::No> npcDataDic;
    Table<&NpcTalkData::No> npcTalkDic;
    Table<&NpcDatas::no> npcDatasDic;
    const NpcTalkData emptyLine;
};
