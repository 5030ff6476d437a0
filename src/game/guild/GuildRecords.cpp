#include "engine/Format.h"
#include "game/guild/GuildManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"

#include <charconv>

// A guild.

void GuildData::SetGuildEmblem(const ::GuildEmblem& emblem) { GuildInfo.emblem = emblem.GetShort(); }

GuildData GuildData::Read(const GSObject& record) {
    GuildData guild;
    ::GuildInfo& info = guild.GuildInfo;
    RecordReader("guild", record)("1", info.id)("2", info.name)("3", info.emblem)("4", info.master_name)(
        "5", info.member_count)("6", info.introduction)("7", info.level)("8", info.exp_point)("mc", info.masterCid)(
        "mu", info.masterUid);
    info.attr = guild.GuildEmblem().type;
    return guild;
}

void GuildData::ReadOwn(const GSObject& record) {
    ::GuildInfo& info = GuildInfo;
    RecordReader("own guild", record)("1", info.id)("2", info.name)("3", info.emblem)("4", info.master_name)(
        "5", info.member_count)("6", info.introduction)("7", info.notice)("8", info.level)("9", info.exp_point)(
        "10", info.day_dt)("11", info.day_accure_donate)("12", useable_accrue_donate)("14", info.shop_level)(
        "15", info.shop_exp_point)("17", info.masterUid)("18", info.masterCid);
    info.attr = GuildEmblem().type;
}

// Members and applicants.

GuildMember GuildMember::Read(const GSObject& record) {
    GuildMember m;
    const RecordReader read("guild member", record);
    read("2", m.uid)("3", m.cid)("4", m.name)("5", m.job)("6", m.gender)("7", m.level)("8", m.emblem);
    m.position = eGuildPosition{read.Get<uint8_t>("9")};
    read("a", m.point)("b", m.donate_point)("c", m.donate_dia)("d", m.login_time)("e", m.connect)("f", m.powerScore);
    read("g", m.isAttended)("11", m.CropsExp);
    return m;
}

std::string GuildMember::ToString() const { return Format("cid : {0}, uid : {1}, name : {2}", cid, uid, name); }

GuildRequestData GuildRequestData::Read(const GSObject& record) {
    GuildRequestData request;
    const RecordReader read("request to join", record);
    read("1", request.seq)("2", request.guildId)("3", request.guildName);
    request.emblem = GuildEmblem(static_cast<int16_t>(read.Get<int>("5")));
    return request;
}

ApproveData ApproveData::Read(const GSObject& record) {
    ApproveData a;
    RecordReader("applicant", record)("1", a.sequence)("2", a.uid)("3", a.cid)("4", a.name)("5", a.job)("6", a.gender)(
        "7", a.level);
    return a;
}

// Posts. The server creates some of them itself, as numbers instead of text.

// News about one member, such as joining.
static constexpr struct {
    int kind, text;
} NewsOfOne[] = {{30141, 269602}, {30142, 269603}, {30143, 269604}, {30144, 269605}};
static constexpr int NewsOfTwoTexts = 30146, NewsOfTwoTextsText = 269606;

static std::string TextOfNumber(std::string_view number) {
    int id = 0;
    std::from_chars(number.data(), number.data() + number.size(), id);
    return cText::GetText(id);
}

static std::string ParseMsg(std::string_view encoded) {
    static constexpr std::string_view separator = "<;>";
    const size_t end = encoded.find(separator);
    const std::string_view second = end == encoded.npos ? "" : encoded.substr(end + separator.size());
    return FilledText(NewsOfTwoTextsText,
                      {{ReplacingValueType::VALUE, TextOfNumber(encoded.substr(0, end))},
                       {ReplacingValueType::VALUE2, TextOfNumber(second.substr(0, second.find(separator)))}});
}

GuildBoardData GuildBoardData::Read(const GSObject& record) {
    GuildBoardData post;
    const RecordReader read("post", record);
    read("3", post.time)("4", post.seq)("ci", post.cid)("ui", post.uid);
    const int kind = read.Get<int>("5");
    if (kind < 1) read("1", post.name)("2", post.msg);
    if (kind == NewsOfTwoTexts) {
        read("1", post.name);
        post.msg = ParseMsg(read.Get<std::string>("2"));
    }
    for (const auto& news : NewsOfOne) {
        if (news.kind != kind) continue;
        read("2", post.name);
        post.msg = FilledText(news.text, {{ReplacingValueType::USER_NAME, post.name}});
    }
    return post;
}
