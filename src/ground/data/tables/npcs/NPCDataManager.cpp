/*
 * Loads the NPC and talk tables and builds a ready-to-use NpcDatas for each NPC row, with every
 * talk already followed to its end. ReadData has to read both tables before it calls Derive,
 * because Derive looks up talk lines through GetTalkChain. Talks hold pointers to table rows or to
 * emptyLine, not copies.
 */
#include "ground/data/tables/npcs/NPCDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/npcs/NpcKind.h"
#include "ground/data/tables/sound/SoundDataManager.h"

TABLE_MANAGER(NPCDataManager);

template <class Row>
static const Row* Reported(const Row* found, int no) {
    if (!found) Debugs::LogErrorFormat("Cannot find {0}. {1}", DefaultTableName(typeid(Row)), no);
    return found;
}

const NpcData* NPCDataManager::GetNpcData(int no) const { return Reported(npcDataDic.Find(no), no); }
const NpcTalkData* NPCDataManager::GetNpcTalkData(int no) const { return Reported(npcTalkDic.Find(no), no); }
const NpcDatas* NPCDataManager::GetNpcDatas(int no) const { return Reported(npcDatasDic.Find(no), no); }

// Logs nothing itself, so with an empty onError a failed look-up is silent.
const NpcDatas* NPCDataManager::GetNpcDatas(int no, const std::function<void()>& onError) const {
    const NpcDatas* npc = npcDatasDic.Find(no);
    if (!npc && onError) onError();
    return npc;
}

NpcTalk NPCDataManager::GetTalkChain(int start) const {
    // Only the number 0 gives the empty line. An unknown start gives a talk without any lines.
    if (start == 0) return {&emptyLine};
    NpcTalk talk;
    for (int no = start; no != 0; no = talk.back()->EventTypeID1) {
        const NpcTalkData* line = GetNpcTalkData(no);
        if (!line) break;
        if (std::find(talk.begin(), talk.end(), line) != talk.end()) {
            Debugs::LogErrorFormat("The talk that starts at NpcTalkData {0} comes back to line {1}.", start, no);
            break;
        }
        talk.push_back(line);
    }
    return talk;
}

NpcDatas NPCDataManager::Derive(const NpcData& row) const {
    NpcDatas npc{.no = row.No,
                 .icon = row.icon,
                 .baseTalkData = GetTalkChain(row.BaseTalkID),
                 .mainTalkData = GetTalkChain(row.MainTalkID),
                 .questTalkData = GetTalkChain(row.QuestTalkID),
                 .evtTypeArr = row.GetEventTypeArr(),
                 .m_nSoundEffect = row.sound_id};
    npc.m_nSoundEffectData = SoundDataManager::Instance()->GetSoundDataByCondition(row.sound_id, [] {});
    // Only happens if BaseTalkID isn't 0 but its line is missing.
    if (npc.baseTalkData.empty()) npc.baseTalkData = {&emptyLine}; // needed for the NPC's name
    for (size_t i = 0; i < npc.evtTypeArr.size(); i++) {
        npc.evtTalkArr[i] = GetTalkChain(row.GetEventTalkIDs()[i]);
        // With STORAGE (5), RESTORE_HP (12) and CRAFT_FURNI (7), RESTORE_HP wins. On a tie the
        // earlier slot stays.
        if (CommonUtil::GetNpcEventPriority(npc.evtTypeArr[i]) > CommonUtil::GetNpcEventPriority(npc.type))
            npc.type = npc.evtTypeArr[i];
    }
    return npc;
}

void NPCDataManager::ReadData(OrvaneDB& db) {
    npcDataDic.Read(db.GameDB());
    npcTalkDic.Read(db.GameDB());
    Records<NpcDatas> npcs(npcDataDic.Rows().size());
    for (const NpcData& row : npcDataDic.Rows()) npcs.Add() = Derive(row);
    npcDatasDic.Set(std::move(npcs));
}
