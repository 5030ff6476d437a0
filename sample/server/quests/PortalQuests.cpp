#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/quests/Quests.h"

static const QuestData* PortalQuestRow(eQuestType type, int step) {
    for (const QuestData& row : SampleTable<&QuestData::quest_id>().Rows())
        if (row.eQuestType() == type && row.quest_title_count == step) return &row;
    return nullptr;
}

static uint8_t StateOf(const QuestInHand& quest) { return !quest.row ? 0 : quest.Done() ? 2 : 1; }
static int StepOf(const QuestInHand& quest) { return quest.row ? quest.row->quest_title_count : 0; }
static int HiddenFlag(const MAPEVENT& portal) {
    return portal.ObjectTerrain == 0 && portal.ObjectFlip >= 1 && portal.ObjectFlip <= 32 ? 1 << (portal.ObjectFlip - 1)
                                                                                          : 0;
}

/// Whether the quest's portal leads to that map. Being there, by whatever route, fulfils the quest's last condition.
static bool Opens(const QuestData& quest, int mapIndex) {
    const MAPEVENT* opened = SampleTable<&MAPEVENT::No>().Find(quest.complete_npc_id);
    const EVENTPORTAL* way = opened ? SampleTable<&EVENTPORTAL::No>().Find(opened->EventTypeID) : nullptr;
    return way && way->MapIndex() == mapIndex;
}

void PortalQuests::WriteTo(ByteArray& block) const {
    block.WriteInt(step);
    block.WriteByte(StateOf(open));
    block.WriteInt(hiddenCleared);
    block.WriteByte(StateOf(hidden));
    block.WriteByte(static_cast<uint8_t>(StepOf(hidden)));
}

void PortalQuests::Pass(const MAPEVENT& portal, int toMapIndex, int level, GSObject& reply) {
    if (portal.ObjectTerrain > step) throw Refused{ResultCode::NOT_CLEAR_PORTAL_QUEST};
    if (open.row && portal.ObjectTerrain == step && !open.Done()) throw Refused{ResultCode::NOT_CLEAR_PORTAL_QUEST};
    if (open.row && open.Done() && (Opens(*open.row, toMapIndex) || Opens(*open.row, portal.MapIndex())))
        reply.PutInt("pq", std::exchange(open, {}).row->quest_id);
    if (HiddenFlag(portal) & ~hiddenCleared) {
        if (StepOf(hidden) != portal.ObjectFlip || !hidden.Done()) throw Refused{ResultCode::NOT_CLEAR_HIDDEN_QUEST};
        hiddenCleared |= HiddenFlag(portal);
        reply.PutByte("hq", static_cast<uint8_t>(StepOf(std::exchange(hidden, {}))));
    }
    if (const int begun = Begin(toMapIndex, level)) reply.PutInt("4", begun);
}

int PortalQuests::Begin(int mapIndex, int level) {
    const QuestData* next = PortalQuestRow(eQuestType::FIELD_OPEN, step + 1);
    if (open.row || !next || next->request_map_index != mapIndex || level < next->quest_limit_lv) return 0;
    open = {next};
    return ++step;
}

/// The client counts these kills itself, and is told only when the quest is complete.
ON_FIELD(Kill, CountForPortals) {
    PortalQuests& quests = user.account->Of<PortalQuests>();
    for (const auto& [key, quest] : {std::pair("pq", &quests.open), std::pair("hq", &quests.hidden)})
        if (quest->row && PlayedBy(user).level >= quest->row->quest_limit_lv &&
            quest->CountKill(message.GetInt("id"), PlayedBy(user).map) && quest->Done())
            message.PutByte(key, StateOf(*quest));
}

/// Players who arrived by a warp haven't passed a portal, so the quest is checked here too.
ON_FIELD(Contents, SettleQuestsOfTheWay) {
    PortalQuests& quests = user.account->Of<PortalQuests>();
    const int here = Room::Of(user).map.Map;
    if (quests.open.row && quests.open.Done() && Opens(*quests.open.row, here))
        message.PutInt("pq", std::exchange(quests.open, {}).row->quest_id);
    if (const int begun = quests.Begin(here, PlayedBy(user).level)) message.PutInt("fq", begun);
}

/// A join message can't contain the counts, so they are sent on the next arrival, as one step per kill.
struct UntoldHunts {
    bool any = false;
};
ON_FIELD(Join, RememberPortalHunts) { user.Of<UntoldHunts>().any = true; }
ON_FIELD(Contents, TellOfPortalHunts) {
    using enum eQuestPositionType;
    if (!std::exchange(user.Of<UntoldHunts>().any, false)) return;
    const PortalQuests& quests = user.account->Of<PortalQuests>();
    const auto steps = std::make_shared<GSArray>();
    for (const auto& [place, quest] : {std::pair(PORTAL_QUEST, &quests.open), {HIDDEN_PORTAL_QUEST, &quests.hidden}})
        for (uint8_t number = 1; StateOf(*quest) == 1 && number <= 2; number++)
            for (int i = 0; i < quest->counts[number - 1]; i++)
                steps->AddGSObject(
                    Keys({{"1", static_cast<uint8_t>(place)}, {"2", number}, {"5", quest->row->quest_id}}));
    if (steps->Size() > 0) message.PutGSArray("q", steps);
}

COMMAND(HIDDEN_QUEST_ACCEPT) {
    PortalQuests& quests = user.account->Of<PortalQuests>();
    const MAPEVENT* portal = SampleTable<&MAPEVENT::No>().Find(request.GetInt("1"));
    const bool isHere = portal && portal->MapIndex() == Room::Of(user).map.Map && HiddenFlag(*portal);
    const QuestData* row = isHere ? PortalQuestRow(eQuestType::HIDDEN_FIELD_OPEN, portal->ObjectFlip) : nullptr;
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    if (PlayedBy(user).level < row->quest_limit_lv) throw Refused{ResultCode::LEVEL_CUT};
    if (quests.hidden.row || quests.hiddenCleared & HiddenFlag(*portal)) throw Refused{ResultCode::ALREADY_EXISTS};
    quests.hidden = {row};
}

COMMAND(HIDDEN_QUEST_GIVEUP) {
    if (!std::exchange(user.account->Of<PortalQuests>().hidden, {}).row) throw Refused{ResultCode::NOT_EXISTS};
}
