#include "sample/server/quests/Quests.h"

#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/quests/DailyMissions.h"
#include "sample/server/tutorial/FirstSteps.h"

using Place = eQuestPositionType;
using enum eQuestType;

// The same values as in the table BasisData
static constexpr int FirstQuest = 8001, DailiesADay = 5, EventsADay = 5;

static const QuestData& Row(int questId) {
    const QuestData* row = SampleTable<&QuestData::quest_id>().Find(questId);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    return *row;
}

int QuestInHand::OpenCondition() const {
    for (const int number : {1, 2})
        if (const auto asked = row->GetCondition(number); asked.Present() && counts[number - 1] < asked.count)
            return number;
    return 0;
}

int QuestInHand::Count(eQuestCompleteType kind, int target, int map) {
    const int number = row ? OpenCondition() : 0;
    if (!number) return 0;
    const auto asked = row->GetCondition(number);
    const bool isAnywhere = asked.mapIndex == 0 || kind == eQuestCompleteType::MAKE;
    if (asked.kind != kind || asked.target != target || (asked.mapIndex != map && !isAnywhere)) return 0;
    counts[number - 1]++;
    return number;
}

/// Every monster drops the items that a quest collects from it. Harder dungeon maps count too, and so do their tougher
/// monsters, which have the same names.
int QuestInHand::CountKill(int monsterId, int map) {
    if (const int number = row ? OpenCondition() : 0) {
        const auto asked = row->GetCondition(number);
        const auto& monsters = SampleTable<&MonsterData::monster_id>();
        const MonsterData *wanted = monsters.Find(asked.target), *slain = monsters.Find(monsterId);
        if (wanted && slain && wanted->name_id == slain->name_id) monsterId = asked.target;
        const auto& maps = SampleTable<&MapInfoData::Map>();
        const MapInfoData *there = maps.Find(asked.mapIndex), *here = maps.Find(map);
        if (there && here && there->map_resource == here->map_resource) map = asked.mapIndex;
    }
    const int hunted = Count(eQuestCompleteType::HUNT, monsterId, map);
    return hunted ? hunted : Count(eQuestCompleteType::COLLECT, monsterId, map);
}

QuestLog::QuestLog() { Take(Place::MAIN, FirstQuest); }
QuestInHand& QuestLog::Take(Place place, int questId) { return held[place] = {&Row(questId)}; }

QuestLog::Day& QuestLog::Today(const World& world) {
    constexpr long long hour = 3'600'000;
    const long long number = (world.Now() + 9 * hour) / (24 * hour);
    if (day.number != number) day = {number};
    return day;
}

static QuestLog& LogOf(User& user) { return PlayedBy(user).Of<QuestLog>(); }

static Place PlaceOf(const QuestLog& log, int questId) {
    for (const auto& [place, quest] : log.held)
        if (quest.row->quest_id == questId) return place;
    return Place::NONE;
}

ON_FIELD(Join, TellOfQuests) {
    constexpr std::pair<Place, int> firstKeys[] = {
        {Place::MAIN, 33}, {Place::SUB_1, 37}, {Place::SUB_2, 41}, {Place::JOB, 50}};
    const auto& held = LogOf(user).held;
    GSObject& character = *message.GetGSObject("1");
    for (const auto& [place, key] : firstKeys) {
        if (!held.contains(place)) continue;
        const QuestInHand& quest = held.at(place);
        character.PutInt(std::to_string(key), quest.row->quest_id);
        character.PutByte(std::to_string(key + 1), quest.Done() ? 2 : 1);
        character.PutInt(std::to_string(key + 2), quest.counts[0]);
        character.PutInt(std::to_string(key + 3), quest.counts[1]);
    }
}

template <class Count>
static std::shared_ptr<GSArray> QuestSteps(User& user, Count count) {
    const auto steps = std::make_shared<GSArray>();
    if (FirstSteps::Of(user).step != FirstSteps::Done) return nullptr; // no quest has been given yet
    for (auto& [place, quest] : LogOf(user).held) {
        const int number = PlayedBy(user).level >= quest.row->quest_limit_lv ? count(quest) : 0;
        if (!number) continue;
        const auto step = Keys({{"1", static_cast<uint8_t>(place)}, {"2", static_cast<uint8_t>(number)},
                                {"4", quest.row->GetCondition(number).target}, {"5", quest.row->quest_id}});
        if (quest.Done()) step->PutByte("3", 1);
        steps->AddGSObject(step);
    }
    return steps->Size() > 0 ? steps : nullptr;
}

std::shared_ptr<GSArray> CountForQuests(User& user, eQuestCompleteType kind, int target) {
    return QuestSteps(
        user, [=, map = PlayedBy(user).map](QuestInHand& quest) { return quest.Count(kind, target, map); });
}

static std::shared_ptr<GSArray> QuestStepsOfKill(User& user, int monsterId) {
    return QuestSteps(
        user, [=, map = PlayedBy(user).map](QuestInHand& quest) { return quest.CountKill(monsterId, map); });
}

ON_FIELD(Kill, CountKillForQuests) {
    if (const auto steps = QuestStepsOfKill(user, message.GetInt("id"))) message.PutGSArray("q", steps);
}

void CountKillFor(User& companion, int monsterId) {
    if (const auto steps = QuestStepsOfKill(companion, monsterId))
        companion.Send(Protocol::MONSTER_DEATH_INFO, Keys({{"id", monsterId}, {"q", steps}}));
}

COMMAND(QUEST_DAILY_INFO) {
    const QuestLog::Day& today = LogOf(user).Today(user.world);
    const auto groups = std::make_shared<GSArray>();
    for (const auto& [group, times] : today.byGroup)
        groups->AddGSObject(Keys({{"1", PlayedBy(user).cid}, {"2", group}, {"3", times}}));
    reply.PutGSArray("1", groups);
    reply.PutInt("2", today.dailies);
    reply.PutInt("3", today.events);
}

static void CheckTheDaysLimits(User& user, const QuestData& row) {
    QuestLog& log = LogOf(user);
    QuestLog::Day& today = log.Today(user.world);
    const bool isDaily = row.eQuestType() == DAILY;
    int begun = isDaily ? today.dailies : today.events;
    for (const auto& [place, quest] : log.held) {
        if (quest.row->quest_type != row.quest_type) continue;
        if (quest.row->daily_group_id == row.daily_group_id) throw Refused{ResultCode::ALREADY_EXISTS};
        begun += quest.row->relay_seq == 1;
    }
    if (begun >= (isDaily ? DailiesADay : EventsADay)) throw Refused{ResultCode::OVER_DAY_QUEST};
    if (today.byGroup[row.daily_group_id] >= row.daily_max_count) throw Refused{ResultCode::OVER_DAILY_QUEST_COUNT};
}

COMMAND(QUEST_ACCEPT) {
    const QuestData& row = Row(request.GetInt("1"));
    const eQuestType type = row.eQuestType();
    const bool byDay = type == DAILY || type == EVENT;
    QuestLog& log = LogOf(user);
    if ((!byDay && type != SUB && type != JOB) || row.relay_seq > 1) throw Refused{ResultCode::NOT_VALUE};
    if (PlaceOf(log, row.quest_id) != Place::NONE) throw Refused{ResultCode::ALREADY_EXISTS};
    if (PlayedBy(user).level < row.quest_limit_lv) throw Refused{ResultCode::LEVEL_CUT};
    if (byDay) CheckTheDaysLimits(user, row);
    const Place place = type == JOB ? Place::JOB : log.held.contains(Place::SUB_1) ? Place::SUB_2 : Place::SUB_1;
    if (log.held.contains(place)) throw Refused{ResultCode::OVER_SUB_QUEST_COUNT};
    log.Take(place, row.quest_id);
    reply.PutInt("1", row.quest_id);
    reply.PutInt("2", static_cast<int>(place));
}

COMMAND(QUEST_GIVEUP) {
    const int id = request.GetInt("1");
    Place place = PlaceOf(LogOf(user), id);
    if (QuestInHand& hidden = user.account->Of<PortalQuests>().hidden; hidden.row && hidden.row->quest_id == id) {
        hidden = {};
        place = Place::HIDDEN_PORTAL_QUEST;
    }
    if (place == Place::NONE) throw Refused{ResultCode::NOT_EXISTS};
    if (place == Place::MAIN) throw Refused{ResultCode::NOT_VALUE};
    LogOf(user).held.erase(place);
    reply.PutInt("2", static_cast<int>(place));
}

std::vector<GiftData> GiftsOf(QuestData row) {
    row.reward_gold = row.reward_exp = 0;
    return row.GetRewards();
}

void PayReward(User& user, const QuestData& row, GSObject& reply) {
    const std::vector<GiftData> gifts = GiftsOf(row);
    CheckRoom(user, gifts);
    if (const auto goods = Pay(user, gifts); goods->Size() > 0) reply.PutGSArray("qd", goods);
    EarnGold(user, row.reward_gold);
    reply.PutInt("6", row.reward_gold);
    reply.PutInt("7", row.reward_exp);
    GainExp(user, row.reward_exp, reply);
}

COMMAND(QUEST_REWARD) {
    QuestLog& log = LogOf(user);
    const Place place = PlaceOf(log, request.GetInt("1"));
    if (place == Place::NONE) throw Refused{ResultCode::NOT_EXISTS};
    const QuestData& row = *log.held.at(place).row;
    if (!log.held.at(place).Done()) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    if (PlayedBy(user).level < row.quest_limit_lv) throw Refused{ResultCode::LEVEL_CUT};
    PayReward(user, row, reply);

    QuestLog::Day& today = log.Today(user.world);
    if (row.eQuestType() == SUB) Happened(user, Deeds::SideQuest);
    if (row.eQuestType() == DAILY) Happened(user, Deeds::DailyQuest);
    if (row.eQuestType() == SUB) reply.PutInt("mq", DailyMissions::Of(user).Count(DailyMissionType::SubQuest));
    if ((row.eQuestType() == DAILY || row.eQuestType() == EVENT) && row.relay_seq <= 1) {
        today.byGroup[row.daily_group_id]++;
        (row.eQuestType() == DAILY ? today.dailies : today.events)++;
        reply.PutInt("mq", DailyMissions::Of(user).Count(DailyMissionType::DailyQuest));
    }
    log.held.erase(place);
    if (row.next_quest_id) reply.PutInt("1", log.Take(place, row.next_quest_id).row->quest_id);
}

COMMAND(REQUEST_GOTO_CHAR_LIST) { ChooseCharacter(user, 0); }
