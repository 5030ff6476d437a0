#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

struct NpcTalkData;

/// A markup tag in a line of talk, such as "<fadeFX=1.5,t=1>".
struct CommonTalkTag {
    enum class TagType : int {
        PlayerName, FontSize, FontType, FrontMask, MidMask, BackMask, FadeFX, FlashFX, ShakeNPC, ShakeScreen, Img,
        Scene, BGM, SFX, RemoveNPC, RemainTime,
    };
    TagType tagType;
    std::string_view Value, start_tag, end_tag = ">";
    static const std::span<const CommonTalkTag> talkTagArr; // all tags, in the order in which they are searched for
};

struct TagInfo {
    const CommonTalkTag* tag = nullptr;
    float value = 0; // 0 if strValue isn't a number
    std::string strValue;
    int filter = -1; // the "t" value: when to play the tag

    static int Whole(float value); // truncates; 0 if it doesn't fit into an int
};

/// Splits a line of talk into its text, its tags, and the talkers who enter and leave.
class TalkStringParser {
public:
    std::vector<int> InitialTalkerIDList, ExitTalkerIDList;
    float ExitAnimationInterval = 0;

    void Parse(const NpcTalkData& talkData);
    // a malformed tag empties the text that contains it, or ends the reading of `tags`
    void Parse(std::string text, const std::string& tags);
    void Clear();                                          // clears everything except the text
    static std::string GetTalk(const NpcTalkData& talkData);

    const std::string& GetTalkText() const { return talkStr; }
    std::vector<TagInfo> GetTalkTags() const { return tagList; }
    std::vector<int> GetExitTalkerIDs() const { return ExitTalkerIDList; }
    /// The steps of typing the text, each one character longer. Colour codes are never split.
    std::vector<std::string> GetSpanningText() const { return GetSpanningText(talkStr); }
    static std::vector<std::string> GetSpanningText(const std::string& text);
    /// The remaining time of a quest, as text. Empty text if it is over or unknown; no value if its end isn't a valid
    /// date.
    static std::optional<std::string> TimeLeftOf(int questID);

private:
    std::string ParseTag(std::string text);
    std::string ParseTag2(std::string text, const CommonTalkTag& tag, size_t& from);
    void ParseInitExit(const std::string& tags);
    std::string talkStr;
    std::vector<TagInfo> tagList;
};
