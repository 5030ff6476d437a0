#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

struct NpcTalkData;

/// A kind of markup in a line of talk: "<fadeFX=1.5,t=1>".
struct CommonTalkTag {
    enum class TagType : int {
        PlayerName, FontSize, FontType, FrontMask, MidMask, BackMask, FadeFX, FlashFX, ShakeNPC, ShakeScreen, Img,
        Scene, BGM, SFX, RemoveNPC, RemainTime,
    };
    TagType tagType;
    std::string_view Value, start_tag, end_tag = ">";
    static const std::span<const CommonTalkTag> talkTagArr; // in the order in which they are looked for
};

struct TagInfo {
    const CommonTalkTag* tag = nullptr;
    float value = 0; // 0 if strValue is no number
    std::string strValue;
    int filter = -1; // the timing slot

    static int Whole(float value); // cut off; 0 for what no int holds
};

/// Takes a line of talk apart: its text, its tags, and who enters and leaves.
class TalkStringParser {
public:
    std::vector<int> InitialTalkerIDList, ExitTalkerIDList;
    float ExitAnimationInterval = 0;

    void Parse(const NpcTalkData& talkData);
    void Parse(std::string text, const std::string& tags); // a malformed tag empties the text it stands in
    void Clear();                                          // all but the text
    static std::string GetTalk(const NpcTalkData& talkData);

    const std::string& GetTalkText() const { return talkStr; }
    std::vector<TagInfo> GetTalkTags() const { return tagList; }
    std::vector<int> GetExitTalkerIDs() const { return ExitTalkerIDList; }
    /// The text as it is typed, a character at a time. A colour code never shows in part.
    std::vector<std::string> GetSpanningText() const { return GetSpanningText(talkStr); }
    static std::vector<std::string> GetSpanningText(const std::string& text);
    /// How long a quest still runs, in words. Empty if it is over or unknown; nothing if its end is no date.
    static std::optional<std::string> TimeLeftOf(int questID);

private:
    std::string ParseTag(std::string text);
    std::string ParseTag2(std::string text, const CommonTalkTag& tag, size_t& from);
    void ParseInitExit(const std::string& tags);
    std::string talkStr;
    std::vector<TagInfo> tagList;
};
