#include "sample/server/events/Achievements.h"

#include "engine/DateTime.h"
#include "ground/core/time/ServerTime.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Veteran.h"
#include "user/account/Gains.h"

using Category = eAchieveCategoryType;

static const auto& Rows() { return SampleTable<&AchieveData::achieve_id>().Rows(); }

static std::vector<int> GroupsOf(Category category) {
    std::set<int> groups;
    for (const AchieveData& row : Rows())
        if (Category{row.achieve_category} == category) groups.insert(row.group_id);
    return {groups.begin(), groups.end()};
}

static const AchieveData* Find(Category category, int group, int AchieveData::*member, int value) {
    for (const AchieveData& row : Rows())
        if (Category{row.achieve_category} == category && row.group_id == group && row.*member == value) return &row;
    return nullptr;
}

/// The number of the current day, week (from Monday) or month.
static int64_t NumberOf(Category period, DateTime now) {
    const int64_t day = now.Ticks() / TimeSpan::PerDay; // day 0 was a Monday
    return period == Category::Daily ? day : period == Category::Weekly ? day / 7 : now.Year() * 12 + now.Month();
}

Achievements& Achievements::Of(User& user) {
    Achievements& own = user.account->Of<Achievements>();
    own.Begin(user.world);
    return own;
}

void Achievements::Begin(const World& world) {
    const DateTime now = CommonUtil::LongToDateTime(world.Now());
    for (size_t i = 0; i < periods.size(); i++) {
        Period& period = periods[i];
        const Category category = AchieveRecord::Periods[i].category;
        const int64_t number = NumberOf(category, now);
        if (!period.first) period.first = period.told = number;
        else if (period.current == number) continue;
        const std::vector<int> groups = GroupsOf(category);
        period.current = number;
        period.group = groups.empty() ? 0 : groups[(number - *period.first) % groups.size()];
        period.reached.clear();
    }
}

void Achievements::Count(const Deed& deed, int count) {
    const auto raise = [&](int& reached) {
        if (reached == Claimed) return;
        if (deed.how == Deed::Add) reached = Sum(reached, count);
        else if (deed.how == Deed::Set || reached < count) reached = count;
    };
    for (const int key : deed.achievements) {
        if (!key) continue;
        if (key >= AchieveRecord::FirstLasting) raise(lasting[key].reached);
        for (size_t i = 0; i < periods.size(); i++)
            if (const auto* row =
                    Find(AchieveRecord::Periods[i].category, periods[i].group, &AchieveData::contents_type, key))
                raise(periods[i].reached[row->group_seq]);
    }
}

void Achievements::Claim(int id, const std::function<void(const AchieveData&)>& pay) {
    const AchieveData* row = SampleTable<&AchieveData::achieve_id>().Find(id);
    const auto claim = [&](int group, int reached) {
        if (row->group_id != group || reached < row->count) throw Refused{ResultCode::NOT_EXISTS};
        pay(*row);
    };
    if (row && Category{row->achieve_category} == Category::Always) {
        Lasting& content = lasting[row->contents_type];
        claim(content.step, content.reached);
        content.step++;
        return;
    }
    for (size_t i = 0; row && i < periods.size(); i++) {
        if (Category{row->achieve_category} != AchieveRecord::Periods[i].category) continue;
        int& reached = periods[i].reached[row->group_seq];
        claim(periods[i].group, reached);
        reached = Claimed;
        return;
    }
    throw Refused{ResultCode::NOT_EXISTS};
}

int Achievements::Reached(int lastingContent) const {
    const auto found = lasting.find(lastingContent);
    return found == lasting.end() ? 0 : found->second.reached;
}

std::shared_ptr<ByteArray> Achievements::Record() {
    const auto record = std::make_shared<ByteArray>();
    record->WriteInt(0);
    for (size_t i = 0; i < periods.size(); i++) {
        periods[i].told = periods[i].current;
        record->WriteByte(static_cast<uint8_t>(periods[i].group));
        for (int place = 1; place <= AchieveRecord::Periods[i].places; place++) {
            const auto found = periods[i].reached.find(place);
            record->WriteInt(found == periods[i].reached.end() ? 0 : found->second);
        }
    }
    const auto of = [&](int key) {
        const auto found = lasting.find(key);
        return found == lasting.end() ? Lasting{} : found->second;
    };
    for (int i = 0; i < AchieveRecord::Steps; i++)
        record->WriteByte(static_cast<uint8_t>(of(AchieveRecord::FirstLasting + i).step));
    for (const auto& content : AchieveRecord::Reached) {
        const int reached = of(content.key).reached;
        if (content.bytes == 1) record->WriteByte(static_cast<uint8_t>(std::min(reached, 255)));
        else if (content.bytes == 2) record->WriteShort(static_cast<int16_t>(std::min(reached, 32767)));
        else record->WriteInt(reached);
    }
    return record;
}

void Achievements::TellOfNewGroups(GSObject& message) {
    for (size_t i = 0; i < periods.size(); i++)
        if (std::exchange(periods[i].told, periods[i].current) != periods[i].current)
            message.PutByte(AchieveRecord::Periods[i].key, static_cast<uint8_t>(periods[i].group));
}

COMMAND(ACHIEVE_REWARD) {
    Achievements::Of(user).Claim(request.GetInt("1"), [&](const AchieveData& row) {
        reply.PutGSObject("2", Pay(user, {{row.gift_type, row.gift, row.item_count}})->GetGSObject(0));
    });
}

// The hero's level counts as if the hero had gained all levels during this period.
VETERAN(CountLevels) { Achievements::Of(user).Count(Deeds::LevelUp, hero.level); }
