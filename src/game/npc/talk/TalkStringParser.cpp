#include "game/npc/talk/TalkStringParser.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/npcs/NpcTalkData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/cText.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

#include <algorithm>
#include <cmath>
#include <sstream>

using enum CommonTalkTag::TagType;

static constexpr CommonTalkTag rows[] = {
    {PlayerName, "플레이어 이름", "<%s"},
    {FontSize, "폰트 사이즈", "<size="},
    {FontType, "폰트 종류", "<font="},
    {FrontMask, "대화창 까지 가리는 마스크", "<frontMask="},
    {MidMask, "대화창을 제외하고 모두 가리는 마스크", "<midMask="},
    {BackMask, "뒷 배경만 가리는 마스크", "<backMask="},
    {FadeFX, "페이드 효과", "<fadeFX="},
    {FlashFX, "플래시 효과", "<flashFX="},
    {ShakeNPC, "npc 흔들림 효과", "<shakeNpc="},
    {ShakeScreen, "화면 흔들림 효과", "<shake="},
    {Img, "이미지 삽입", "<img="},
    {CommonTalkTag::TagType::Scene, "시나리오 모드", "<scene"},
    {BGM, "bgm 재생", "<bgm="},
    {SFX, "sfx 재생", "<sfx="},
    {RemoveNPC, "npc 제거", "<removeNpc="},
    {RemainTime, "남은 시간", "<remainTime="},
};
const std::span<const CommonTalkTag> CommonTalkTag::talkTagArr = rows;

static float NumberIn(std::string_view text) {
    float value = 0;
    return TryParse(text, value) ? value : 0;
}

/// Placeholder for the player's name, inserted after parsing, as a name must not be treated as markup.
static constexpr const char* NameMark = "\x01";

int TagInfo::Whole(float value) { return std::fabs(value) < 2e9f ? static_cast<int>(value) : 0; }

std::optional<std::string> TalkStringParser::TimeLeftOf(int questID) {
    const auto quest = QuestDataManager::Instance()->GetQuestData_ByQuestID(questID);
    if (!quest) return "";
    DateTime end;
    if (!DateTime::TryParse(quest->end_date, end)) return std::nullopt;
    const TimeSpan left = end - ServerTime();
    if (left.TotalMinutes() < 0) return "";
    return TimeWords::Lasting(left);
}

static std::vector<std::string> ListAfter(const std::string& tags, std::string_view opening) {
    std::vector<std::string> pieces;
    const size_t start = tags.find(opening), end = tags.find('>', start);
    if (end == tags.npos) return pieces;
    std::istringstream list(tags.substr(start + opening.size(), end - start - opening.size()));
    for (std::string piece; std::getline(list, piece, ',');) pieces.push_back(piece);
    return pieces;
}

static size_t ColorCodeLength(std::string_view rest) {
    if (rest.starts_with("[/c]")) return 4;
    const auto plain = [](unsigned char each) { return std::isalnum(each); };
    return rest.size() >= 10 && rest[0] == '[' && rest[9] == ']' && std::ranges::all_of(rest.substr(1, 8), plain) ? 10
                                                                                                                  : 0;
}

std::string TalkStringParser::GetTalk(const NpcTalkData& talkData) {
    return talkData.Message_id ? cText::GetText(talkData.Message_id) : "";
}

void TalkStringParser::Clear() {
    tagList.clear();
    InitialTalkerIDList.clear();
    ExitTalkerIDList.clear();
    ExitAnimationInterval = 0;
}

void TalkStringParser::Parse(const NpcTalkData& talkData) { Parse(GetTalk(talkData), talkData.Tags); }

void TalkStringParser::Parse(std::string text, const std::string& tags) {
    Clear();
    talkStr = ParseTag(std::move(text));
    const auto character = FindOwnData();
    talkStr = Text::Replace(talkStr, NameMark, character ? character->Name() : "");
    ParseInitExit(tags);
    ParseTag(tags);
}

std::string TalkStringParser::ParseTag(std::string text) {
    for (const CommonTalkTag& tag : rows)
        for (size_t from = 0; text.find(tag.start_tag, from) != text.npos;)
            text = ParseTag2(std::move(text), tag, from);
    return text;
}

std::string TalkStringParser::ParseTag2(std::string text, const CommonTalkTag& tag, size_t& from) {
    const size_t start = text.find(tag.start_tag, from), inner = start + tag.start_tag.size();
    const size_t end = text.find(tag.end_tag, inner);
    if (end == text.npos) return "";
    TagInfo info{&tag, 0, text.substr(inner, end - inner)};
    if (const size_t suffix = info.strValue.find(",t="); suffix != text.npos) {
        if (suffix + 3 == info.strValue.size()) return "";
        info.filter = static_cast<int>(NumberIn(info.strValue.substr(suffix + 3, 1)));
        info.strValue.resize(suffix);
    }
    info.value = NumberIn(info.strValue);

    std::optional<std::string> inserted = "";
    if (tag.tagType == RemainTime) inserted = TimeLeftOf(TagInfo::Whole(info.value));
    else if (tag.tagType == PlayerName) inserted = NameMark;
    else tagList.push_back(std::move(info));
    // continue after the inserted text, which isn't searched
    if (inserted && !inserted->empty()) from = start + inserted->size();
    return inserted ? text.replace(start, end + 1 - start, *inserted) : "";
}

void TalkStringParser::ParseInitExit(const std::string& tags) {
    int id = 0;
    for (const std::string& piece : ListAfter(tags, "<init="))
        if (TryParse(piece, id)) InitialTalkerIDList.push_back(id);
    for (const std::string& piece : ListAfter(tags, "<exit=")) {
        if (piece.starts_with('t')) ExitAnimationInterval = piece.size() > 2 ? NumberIn(piece.substr(2)) : 0;
        else if (TryParse(piece, id)) ExitTalkerIDList.push_back(id);
    }
}

std::vector<std::string> TalkStringParser::GetSpanningText(const std::string& text) {
    std::vector<std::string> prefixes;
    for (size_t at = 0; at < text.size();) {
        if (const size_t code = ColorCodeLength(std::string_view(text).substr(at))) {
            at += code;
            continue;
        }
        do at++;
        while (at < text.size() && (text[at] & 0xc0) == 0x80); // skip the remaining bytes of a UTF-8 character
        prefixes.push_back(text.substr(0, at));
    }
    return prefixes;
}
