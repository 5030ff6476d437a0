#include "sample/server/dungeon/PartyRuns.h"

#include "features/dungeon/party/DungeonMember.h"
#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/account/Texts.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/Titles.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Revival.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/items/Wearing.h"
#include "sample/server/quests/DailyMissions.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/social/Friendships.h"

namespace {

struct Runs {
    using NotSaved = void;
    int opened = 0;
    std::map<int, std::shared_ptr<PartyRun>> open;
};

constexpr double KeptFor = 60, FindsHisFeet = 5, WaitsForLate = 30, LooksAtResult = 60; // seconds

const DungeonData* DungeonOf(int id) { return SampleTable<&DungeonData::dungeon_id>().Find(id); }

/// The crop that the user's guild is harvesting; null if there is none.
ServerCrop* HarvestOf(User& user) {
    ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid);
    return guild && guild->crop && guild->crop->isHarvest ? &*guild->crop : nullptr;
}

struct OfARun {}; // marks rooms that belong to a run

std::shared_ptr<Room> RoomFor(World& world, const DungeonData& stage, int channel) {
    const auto room = Room::Open(world, stage.map_index, channel);
    room->tellsOfMembers = false;
    room->Of<OfARun>();
    return room;
}

/// The keys and positions of the living monsters.
std::shared_ptr<ByteArray> Positions(Room& room) {
    const auto positions = std::make_shared<ByteArray>();
    for (const auto& [key, monster] : Monsters::Of(room).all) {
        if (monster.hp <= 0) continue;
        positions->WriteInt(key);
        positions->WriteShort(static_cast<int16_t>(monster.x));
        positions->WriteShort(static_cast<int16_t>(-monster.y));
    }
    return positions;
}

} // namespace

// Finding runs

PartyRun* PartyRun::Find(User& user) {
    for (const auto& [key, run] : user.world.Of<Runs>().open)
        if (std::ranges::count(run->Members(), &user)) return run.get();
    return nullptr;
}

PartyRun& PartyRun::Of(User& user) {
    PartyRun* run = Find(user);
    if (!run) throw Refused{ResultCode::NOT_IN_PROGRESS};
    return *run;
}

std::shared_ptr<PartyRun> PartyRun::Find(World& world, int key) {
    const auto& open = world.Of<Runs>().open;
    const auto found = open.find(key);
    return found == open.end() ? nullptr : found->second;
}

std::shared_ptr<PartyRun> PartyRun::Open(User& user, const DungeonData& dungeon, bool isPublic) {
    Runs& runs = user.world.Of<Runs>();
    const int key = ++runs.opened;
    const auto run = std::make_shared<PartyRun>(user.world, key, ChannelOf(user), dungeon);
    run->isPublic = isPublic;
    run->room = RoomFor(user.world, dungeon, run->channel);
    return runs.open[key] = run;
}

std::shared_ptr<PartyRun> PartyRun::FindOpen(User& user, const DungeonData& dungeon) {
    const bool isHarvest = dungeon.DungeonType() == DungeonData::Type::CropDungeon; // only for the user's own guild
    const ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid);
    for (const auto& [key, run] : user.world.Of<Runs>().open)
        if (&run->dungeon == &dungeon && run->isPublic && !run->isPlaying && run->channel == ChannelOf(user) &&
            run->PlaceOf(0) >= 0 && (!isHarvest || guild == Guilds::In(user.world).Of(run->Leader())))
            return run;
    return nullptr;
}

const DungeonData& PartyRun::Enterable(User& user, int dungeonId) {
    const DungeonData* dungeon = DungeonOf(dungeonId);
    if (!dungeon || !dungeon->isStartStageData() || !dungeon->isUsableData()) throw Refused{ResultCode::NOT_EXISTS};
    if (PlayedBy(user).hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (PlayedBy(user).level < dungeon->level_limit) throw Refused{ResultCode::LEVEL_CUT};
    if (!HasEntriesFor(user, *dungeon)) throw Refused{ResultCode::DAILY_TRY_LIMIT};
    if (Find(user)) throw Refused{ResultCode::ALREADY_EXISTS};
    return *dungeon;
}

bool PartyRun::HasEntriesFor(User& user, const DungeonData& dungeon) {
    if (dungeon.DungeonType() != DungeonData::Type::CropDungeon) return PartyTickets::Of(user).Allow(dungeon);
    const ServerCrop* crop = HarvestOf(user);
    return !crop || !crop->broughtInBy.contains(PlayedBy(user).cid);
}

// Members

std::vector<User*> PartyRun::Members() const {
    std::vector<User*> members;
    for (const int cid : places)
        if (User* member = cid > 0 ? WhoPlays(world, cid) : nullptr) members.push_back(member);
    return members;
}

int PartyRun::PlaceOf(int cid) const {
    const auto end = places.begin() + std::min<int>(dungeon.max_user_count, Places);
    const auto found = std::find(places.begin(), end, cid);
    return found == end ? -1 : static_cast<int>(found - places.begin());
}

void PartyRun::Tell(const Protocol* command, const Record& message, const User* except) const {
    for (User* member : Members())
        if (member != except) member->Send(command, message);
}

void PartyRun::Join(User& user) {
    const int cid = PlayedBy(user).cid;
    const int kept = PlaceOf(-cid), place = kept >= 0 ? kept : PlaceOf(0);
    const bool leadsAgain = IsKeptFor(cid) && cid == lostLeader;
    if (leadsAgain) leaderPlace = place;
    const auto others = std::make_shared<GSArray>();
    for (User* member : Members()) others->AddGSObject(Room::Described(*member));
    places.at(place) = cid;
    if (places[leaderPlace] <= 0) { // everyone had lost the connection, and this is the first to return
        if (!lostLeader) lostLeader = -places[leaderPlace];
        leaderPlace = place;
    }
    lost.erase(cid);
    keptSince.erase(cid);
    PlayedBy(user).hp = PlayedBy(user).MaxHp(); // the client also restores its health, now and after the result
    Room::Enter(user, room, DungeonMember::StartX(room->map.base_x, place), room->map.base_y);

    const std::vector<int> slots(places.begin(), places.end());
    const Record described =
        Keys({{"1", room->id}, {"2", others}, {"3", leaderPlace}, {"4", room->channel}, {"5", room->UpTime()},
              {"6", room->seed}, {"7", room->map.Map}, {"8", slots}, {"9", isPublic}});
    if (isPlaying) described->PutLong("b", world.Now() - begunAt);
    user.Send(Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO, described);
    Tell(Protocol::RESULT_ENTER_DUNGEONMAP, Keys({{"1", Room::Described(user)}, {"2", slots}, {"3", isPublic}}), &user);
    if (leadsAgain) TellOfExit(0, false); // reports no exit, only the new leader
    for (const int each : ready) user.Send(Protocol::DUNGEON_READY_CLIENT, Keys({{"1", each}}));
    if (!isPlaying) CountAsReady(cid, WaitsForLate);
}

void PartyRun::GoOut(User& user) {
    if (PartyRun* run = Find(user)) return run->Leave(user);
    if (!Room::Of(user).Kept<OfARun>()) throw Refused{ResultCode::NOT_IN_PROGRESS};
}

void PartyRun::Leave(User& user) {
    const auto keep = Find(world, key);
    const int cid = PlayedBy(user).cid, place = PlaceOf(cid);
    if (place < 0) return;
    places[place] = 0;
    ready.erase(cid);
    loaded.erase(cid);
    asleep.erase(cid);
    picks.erase(cid);
    const auto members = Members();
    const bool wasCutOff = !user.inGame;
    // members may share a router, and lose the connection together
    const bool wereAllCutOff = members.empty() && wasCutOff && isPlaying && !lost.empty();
    if (members.empty() && !wereAllCutOff) {
        world.Of<Runs>().open.erase(key);
        return;
    }
    if (wasCutOff) {
        places[place] = -cid;
        lost.insert(cid);
        KeepPlace(cid);
    }
    if (wereAllCutOff) return;
    if (cid == lostLeader) lostLeader = 0; // the leader returned too late, and another one has taken over
    if (place == leaderPlace) {
        lostLeader = wasCutOff ? cid : 0;
        leaderPlace = PlaceOf(PlayedBy(*members.front()).cid);
    }
    TellOfExit(cid, wasCutOff);
    if (isPlaying && !isUnderWay && !loaded.empty()) BeginOrWait(); // this may have been the last missing member
}

/// Clients ignore whether the member may return, but simulated players then wait.
void PartyRun::TellOfExit(int cid, bool isKept) const {
    const Record exit = Keys({{"1", cid}, {"2", leaderPlace}});
    if (isKept) exit->PutBool("k", true);
    Tell(Protocol::RESULT_EXIT_DUNGEONMAP, exit);
}

void PartyRun::KeepPlace(int cid) {
    const long long since = keptSince[cid] = world.Now();
    world.After(KeptFor, this, [this, cid, since] {
        const auto kept = keptSince.find(cid);
        if (kept != keptSince.end() && kept->second == since && TakeBack(cid))
            Tell(Protocol::RESULT_DUNGEON_INVITE_REJECT, Keys({{"1", cid}}));
    });
}

bool PartyRun::Reserve(int place, int cid) {
    if (place >= std::min<int>(dungeon.max_user_count, Places)) return false;
    const int holder = places[place];
    if (holder > 0 || (holder < 0 && !IsKeptFor(-holder))) return false;
    for (const int before : {-holder, cid}) TakeBack(before);
    places[place] = -cid;
    KeepPlace(cid);
    return true;
}

void PartyRun::Invite(User& guest, int hostCid) {
    const Known host = FindCharacter(world, hostCid);
    if (!host) return;
    const Record invitation =
        Keys({{"2", hostCid}, {"3", host.character->name}, {"4", key}, {"5", dungeon.dungeon_id}});
    if (ChannelOf(guest) != channel) {
        invitation->PutString("6", host.account->id);
        invitation->PutInt("7", channel);
    }
    guest.Send(Protocol::RESULT_DUNGEON_REQUEST_FRIEND, invitation);
}

void PartyRun::CallBack(User& user) {
    const auto members = Members();
    const int cid = PlayedBy(user).cid;
    // any other member, in case all have lost the connection
    const auto other = std::ranges::find_if(lost, [cid](int each) { return each != cid; });
    if (!IsKeptFor(cid) || !HasEntriesFor(user, dungeon)) return;
    Invite(user, !members.empty() ? PlayedBy(*members.front()).cid : other != lost.end() ? *other : 0);
}

bool PartyRun::TakeBack(int cid) {
    const int place = cid > 0 ? PlaceOf(-cid) : -1;
    if (place < 0) return false;
    places[place] = 0;
    lost.erase(cid);
    keptSince.erase(cid);
    if (lost.empty() && Members().empty()) {
        world.After(0, {}, [keep = Find(world, key)] {}); // keeps the run alive until the caller has finished
        world.Of<Runs>().open.erase(key);
    }
    return true;
}

void PartyRun::SetReady(User& user) {
    if (isPlaying) return LetCatchUp(user);
    const int cid = PlayedBy(user).cid;
    asleep.erase(cid);
    ready.insert(cid);
    Tell(Protocol::DUNGEON_READY_CLIENT, Keys({{"1", cid}}));
}

void PartyRun::CountAsReady(int cid, double inSeconds) {
    world.After(inSeconds, this, [this, cid, before = runs] {
        User* member = PlaceOf(cid) >= 0 ? WhoPlays(world, cid) : nullptr;
        if (!member || isPlaying || runs != before || ready.contains(cid)) return;
        if (!HasEntriesFor(*member, dungeon)) {
            if (Members().size() > 1) Leave(*member); // the client still shows the result, and leaves later
            return;
        }
        SetReady(*member);
        asleep.insert(cid);
    });
}

// Stages

void PartyRun::Start() {
    for (User* member : Members()) {
        if (!ready.contains(PlayedBy(*member).cid) || (IsHarvest() && !HasEntriesFor(*member, dungeon)))
            throw Refused{ResultCode::DUNGEON_NOT_START_CONDITION};
        PlayedBy(*member).Of<RunDeeds>() = {};
    }
    for (User* member : Members())
        if (!IsHarvest()) Happened(*member, Deeds::PartyDungeonEntry);
    for (int& place : places) place = std::max(place, 0); // removes those who were invited but didn't come
    isPlaying = true;
    begunAt = world.Now();
    runs++;
    lost.clear();
    keptSince.clear();
    ready.clear();
    picks.clear();
    LoadStage(dungeon);
}

void PartyRun::GoOn() {
    const DungeonData* next = isCleared ? DungeonOf(stage->next_dungeon_id) : nullptr;
    if (!next) return;
    for (User* member : Members())
        if (PlayedBy(*member).hp <= 0) ReviveOnTheSpot(*member); // so that no one is left behind
    LoadStage(*next);
}

void PartyRun::LoadStage(const DungeonData& next) {
    stage = &next;
    isCleared = isUnderWay = false;
    loaded.clear();
    room = RoomFor(world, next, channel);
    for (User* member : Members()) {
        const int place = PlaceOf(PlayedBy(*member).cid);
        Room::Enter(*member, room, DungeonMember::StartX(room->map.base_x, place), room->map.base_y);
    }
    Tell(Protocol::RESULT_DUNGEON_LOAD, Keys({{"z", Positions(*room)}}));
}

void PartyRun::LetCatchUp(User& user) {
    if (stage != &dungeon) user.Send(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, Keys({{"1", stage->dungeon_id}}));
    user.Send(Protocol::RESULT_DUNGEON_LOAD, Keys({{"z", Positions(*room)}}));
}

void PartyRun::HasLoaded(User& user, int map) {
    asleep.erase(PlayedBy(user).cid);
    if (map != stage->map_index) return;
    if (isUnderWay) { // the member returned, or loaded too slowly
        user.Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({}));
        TellOfMonsters(user);
        WakeMonsters(); // monsters pause while the room is empty
        ShowWhereAllAre(user);
        if (isCleared) user.Send(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, Keys({{"1", stage->next_dungeon_id}}));
        return;
    }
    if (loaded.empty()) // the first member starts to wait
        world.After(WaitsForLate, this, [this, awaited = room->id] {
            if (isPlaying && !isUnderWay && room->id == awaited && !loaded.empty()) BeginStage();
        });
    loaded.insert(PlayedBy(user).cid);
    BeginOrWait(&user);
}

/// The client starts the stage with all monsters at full health, so this sends the dead and hurt ones.
void PartyRun::TellOfMonsters(User& user) const {
    DamageList news;
    const auto wounds = std::make_shared<GSArray>();
    for (const auto& [key, monster] : Monsters::Of(*room).all) {
        const Combatant each{AttackPacketType::Monster, key};
        const int lost = monster.kind.base_hp - monster.hp;
        if (monster.hp <= 0)
            news.Add(AttackPacketType::Damage, each, lost, static_cast<int16_t>(eDamageCondition::Dead));
        else if (lost > 0) wounds->AddByteArray(LifeRecord(each, monster.hp, -lost));
        if (const auto buffs = monster.buffs.Record(world.Now(), each)) news.entries->AddByteArray(buffs);
    }
    const auto records = std::make_shared<GSArray>();
    records->AddGSObject(Keys({{"2", news.entries}, {"4", int16_t{}}}));
    user.Send(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"1", records}, {"2", wounds}}));
}

std::vector<int> PartyRun::Awaited() const {
    std::vector<int> awaited;
    for (User* member : Members()) {
        const int cid = PlayedBy(*member).cid;
        if (!loaded.contains(cid) && !asleep.contains(cid)) awaited.push_back(cid);
    }
    return awaited;
}

static Record WaitFor(int state) { return Keys({{"0", ResultCode::OTHER_LOAD_WAIT->Key}, {"1", state}}); }

void PartyRun::BeginOrWait(const User* asked) {
    constexpr int othersStillLoad = -2;
    const auto awaited = Awaited();
    if (awaited.empty()) return BeginStage(asked);
    const Record wait = WaitFor(othersStillLoad);
    wait->PutIntArray("2", awaited);
    for (User* member : Members())
        if (loaded.contains(PlayedBy(*member).cid)) member->Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, wait);
}

/// Members who load more slowly follow later.
void PartyRun::BeginStage(const User* asked) {
    constexpr int goAhead = 0;
    isUnderWay = true;
    if (stage == &dungeon) begunAt = world.Now();
    for (User* member : Members()) {
        const int cid = PlayedBy(*member).cid;
        if (!loaded.contains(cid)) asleep.insert(cid);
        else member->Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, member == asked ? Keys({}) : WaitFor(goAhead));
    }
    loaded.clear();
    WakeMonsters();
}

void PartyRun::WakeMonsters() {
    for (auto& [each, monster] : Monsters::Of(*room).all)
        if (monster.hp > 0 && !monster.target) MonsterMind::Wake(*room, monster);
}

int PartyRun::MostFrom(const User& member) const {
    int most = 0;
    if (!IsPlayer(member))
        for (User* each : Members())
            if (IsPlayer(*each)) most = std::max(most, Figures(PlayedBy(*each)).attack);
    return most ? most : std::numeric_limits<int>::max();
}

void PartyRun::SomethingDied() {
    const auto lives = [](const auto& each) { return each.second.hp > 0; };
    if (isCleared || !isPlaying || std::ranges::any_of(Monsters::Of(*room).all, lives)) return;
    isCleared = true;
    if (stage->next_dungeon_id) Tell(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, Keys({{"1", stage->next_dungeon_id}}));
    else Finish();
}

// The end of a run

Record PartyRun::ResultOf(User& user) const {
    OwnedCharacter& own = PlayedBy(user);
    const RunDeeds& deeds = own.Of<RunDeeds>();
    const Record row = Keys({{"c", own.cid}, {"d", deeds.damage}, {"f", deeds.kills}});
    for (const MakeData& recipe : SampleTable<&MakeData::make_id>().All(dungeon.primary_reward_list)) {
        const auto gifts = recipe.ToGiftDataList();
        if (recipe.make_type != MakeData::DungeonReward || gifts.empty()) continue;
        const GiftData gift = PrizeFor(own, gifts[(own.cid + deeds.kills) % gifts.size()]);
        row->PutGSObject("1", Pay(user, {gift})->GetGSObject(0));
    }
    if (dungeon.event_drop_item_id > 0)
        row->PutGSObject("2", Pay(user, {{E_GIFT_TYPE::ITEM, dungeon.event_drop_item_id,
                                          dungeon.event_drop_item_count}})->GetGSObject(0));

    int& bonuses = PartyExtras::Of(user).bonuses;
    const bool hasBonus = dungeon.DungeonType() == DungeonData::Type::MultiDungeon && bonuses > 0;
    const auto raised = [&](int amount) {
        return hasBonus ? amount + amount * Basis(BasisType::MULTI_DUNGEON_BONUS_PER) / 1000 : amount;
    };
    if (hasBonus) row->PutByte("mb", static_cast<uint8_t>(--bonuses));
    EarnGold(user, raised(dungeon.get_gold));
    row->PutInt("e", raised(dungeon.get_exp));
    GainExp(user, raised(dungeon.get_exp), *row);
    constexpr int harvestGuest = 301;
    if (IsHarvest()) {
        own.Of<Titles>().Grant(harvestGuest);
        if (ServerCrop* crop = HarvestOf(user)) crop->broughtInBy.insert(own.cid);
    } else {
        row->PutInt("mq", DailyMissions::Of(user).Count(DailyMissionType::MultDungeon));
    }
    if (dungeon.DungeonType() == DungeonData::Type::MultiDungeon) Happened(user, Deeds::PartyDungeonClear);
    if (IsPlayer(user) && PartyTickets::AreAskedFor(dungeon)) PartyTickets::Of(user).For(dungeon.DungeonType())--;
    return row;
}

void PartyRun::Finish() {
    const auto rows = std::make_shared<GSArray>();
    for (User* member : Members()) {
        rows->AddGSObject(ResultOf(*member));
        CountAsReady(PlayedBy(*member).cid, LooksAtResult);
        PlayedBy(*member).hp = PlayedBy(*member).MaxHp();
    }
    isPlaying = isPublic = false;
    stage = &dungeon;
    Tell(Protocol::RESULT_DUNGEONROOM_ENDSTAGE, Keys({{"2", rows}}));
}

void PartyRun::Pick(User& user, int card) {
    const int cid = PlayedBy(user).cid;
    for (const auto& [who, which] : picks)
        if (which == card || who == cid) throw Refused{ResultCode::OTHER_ALREADY_CHOICE};
    picks[cid] = card;
    Tell(Protocol::REQUEST_CHOICE_DUNGEON_REWARD, Keys({{"1", cid}, {"2", static_cast<uint8_t>(card)}}), &user);
}

ON_FIELD(Kill, CountForTheRun) {
    PartyRun* run = PartyRun::Find(user);
    if (!run || !run->isPlaying) return;
    PlayedBy(user).Of<RunDeeds>().kills++;
    for (User* member : run->Members()) // the kill counts for everyone's quests
        if (member != &user) CountKillFor(*member, message.GetInt("id"));
    user.world.After(0, run, [run] { run->SomethingDied(); }); // after everyone has been told of the death
}

ON_FIELD(PutAway, LeaveTheRun) {
    if (PartyRun* run = PartyRun::Find(user)) run->Leave(user);
}

ON_FIELD(Join, CallHimBack) {
    World& world = user.world;
    const int cid = PlayedBy(user).cid;
    for (const auto& [key, run] : world.Of<Runs>().open)
        if (run->IsKeptFor(cid)) {
            run->KeepPlace(cid); // also while the invitation is unanswered
            world.After(FindsHisFeet, run.get(), [&world, run = run.get(), cid] {
                if (User* back = WhoPlays(world, cid)) run->CallBack(*back);
            });
        }
}

/// A run can't start while someone is still invited. So the place of an invited player who leaves is freed, unless the
/// player may just be switching channels to join.
ON_FIELD(PutAway, FreeThePlaceOfOneWhoHasGone) {
    constexpr double changeOfChannel = 30; // seconds
    World& world = user.world;
    const int cid = PlayedBy(user).cid;
    for (const auto& [key, run] : world.Of<Runs>().open)
        if (run->PlaceOf(-cid) >= 0 && !run->IsKeptFor(cid))
            world.After(user.account->isSentOver ? changeOfChannel : 0, run.get(), [&world, run = run.get(), cid] {
                if (!WhoPlays(world, cid) && run->TakeBack(cid))
                    run->Tell(Protocol::RESULT_DUNGEON_INVITE_REJECT, Keys({{"1", cid}}));
            });
}
