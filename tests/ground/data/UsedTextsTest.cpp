#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Files.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "tests/support/ground/SampleWorld.h"

// Every text that the code or a template uses must exist. A use is an enumerator of ClientText, a number passed
// directly to one of the functions below, or any number in the range of the client's own texts.

namespace {

constexpr int firstOwn = 260000, lastOwn = 269999;
const std::set<std::string_view> takingAnId = {"GetText",         "GetTextCode",      "GetTextMessage", "GetcText",
                                               "GetReplacer",     "FilledText",       "Filled",         "TellInField",
                                               "FilledByMinutes",
                                               "GetLanguageByID", "GetDBLanguageByID"};

struct Token {
    std::string_view text;
    int line;
};

/// Splits source code into words, numbers and punctuation, without comments and strings.
std::vector<Token> Tokens(const std::string& source) {
    std::vector<Token> tokens;
    const auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    int line = 1;
    for (const char* at = source.c_str(); *at;) {
        const char* start = at++;
        if (*start == '/' && *at == '/') {
            while (*at && *at != '\n') at++;
        } else if (*start == '/' && *at == '*') {
            while (*at && (at[-1] != '*' || *at != '/')) line += *at++ == '\n';
        } else if (*start == '"' || *start == '\'') {
            while (*at && *at != '\n' && *at != *start) at += *at == '\\' && at[1] ? 2 : 1;
            at += *at == *start;
        } else if (*start == '\n') {
            line++;
        } else if (*start != ' ') {
            while (isWord(*start) && (isWord(*at) || (*start <= '9' && (*at == '.' || *at == '\'')))) at++;
            tokens.push_back({{start, at}, line});
        }
    }
    return tokens;
}

using TextMembers = std::map<std::string, int, std::less<>>;

TextMembers MembersOf(const std::string& enumeration) {
    TextMembers members;
    const auto tokens = Tokens(enumeration);
    int id = 0;
    for (size_t i = 1; i + 2 < tokens.size(); i++)
        if (tokens[i - 1].text == "{" || tokens[i - 1].text == ",") {
            id = tokens[i + 1].text == "=" ? Parse(tokens[i + 2].text) : id + 1;
            members.emplace(tokens[i].text, id);
        }
    return members;
}

/// The text ids used in source code, each with a line that uses it.
std::map<int, int> UsesIn(const std::string& source, const TextMembers& members) {
    std::map<int, int> uses;
    const bool bareMembers = source.find("using enum ClientText") != source.npos;
    const auto tokens = Tokens(source);
    for (size_t i = 3; i + 1 < tokens.size(); i++) {
        const auto& [text, line] = tokens[i];
        if (int id; text[0] >= '1' && text[0] <= '9' && TryParse(text, id)) {
            if (tokens[i + 1].text == "+") continue; // the start of a range of ids
            const bool isArgument = tokens[i - 1].text == "(" && takingAnId.contains(tokens[i - 2].text);
            if (isArgument || (id >= firstOwn && id <= lastOwn)) uses.emplace(id, line);
        } else if (bareMembers || tokens[i - 3].text == "ClientText") {
            if (const auto member = members.find(text); member != members.end()) uses.emplace(member->second, line);
        }
    }
    return uses;
}

/// Returns the lines that show hard-coded Korean texts to the player, whatever the language. Korean is allowed in the
/// log and in internal names.
std::vector<int> KoreanShownIn(const std::string& source) {
    const auto isHangul = [](char c) { return c >= '\xEA' && c <= '\xED'; }; // the first byte of a Hangul character
    std::vector<int> lines;
    std::string statement;
    int line = 0;
    for (const std::string& each : Text::Split(source, "\n")) {
        line++;
        const std::string code = Text::Trim(each.substr(0, each.find("// ")));
        statement += code;
        for (const char* showing : {"SetText(", " YesPopup(", ":YesPopup(", "YesNoPopup(", "Text = \"", "TellInField(",
                                    "WarnInField(", "AskWithPrice("})
            if (const size_t at = statement.find(showing);
                at != statement.npos && std::ranges::any_of(code, isHangul)) {
                lines.push_back(line);
                break;
            }
        if (code.ends_with(';') || code.ends_with('{') || code.ends_with('}')) statement.clear();
    }
    return lines;
}

TEST(UsedTextsTest, UsesAreDistinguishedFromMereMentions) {
    const TextMembers members = MembersOf("enum class ClientText : int {\n A = 7, B, C = 20, D,\n};");
    const std::string source = R"(a b c ClientText::B; f(C, 260001, 12, 260002.5f); // 260003
        /* 260004 */ g('"', "260005 \" 260006", cText::GetText(90011), ClientText::D);)";
    EXPECT_EQ(UsesIn(source, members), (std::map<int, int>{{8, 1}, {21, 2}, {90011, 2}, {260001, 1}}));

    EXPECT_EQ(KoreanShownIn(
                  "name->SetText(\"이름\"); // a\nlog(\"이름\");\nUI::YesPopup(\n  \"이름\");\nx->SetText(a); // 이름\n"
                  "FailedText = \"이름\";\nTellInField(\"이름\");\nWarnInField(\n  \"이름\");\nAskWithPrice(\"이름\", "
                  "5, elly, pay);"),
              (std::vector{1, 4, 6, 7, 9, 10}));
}

TEST(UsedTextsTest, TextsShownToPlayersHaveAnId) {
    std::string shown;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        const std::string path = file.path();
        if (path.starts_with("src/devtools") || !(path.ends_with(".h") || path.ends_with(".cpp"))) continue;
        for (const int line : KoreanShownIn(ReadFile(path))) shown += Format("  {0}:{1}\n", path, line);
    }
    EXPECT_TRUE(shown.empty()) << "These texts are hard-coded, so they are Korean in every language:\n"
                               << shown << "Add them to a text table.";
}

/// The client's own texts take precedence, so a downloaded text with the same id would never be shown.
TEST(UsedTextsTest, EachTextIsInOnlyOneTable) {
    std::map<int, std::string> files;
    for (const char* folder : {"assets/LocalLanguageTable.texts", "sample/data/EMAIN/LanguageData"})
        for (const auto& file : std::filesystem::directory_iterator(folder))
            for (const std::string& line : Text::Split(ReadFile(file.path()), "\n"))
                if (int id; TryParse(Text::Trim(line.substr(0, line.find('|'))), id)) {
                    const auto [other, isNew] = files.emplace(id, file.path());
                    EXPECT_TRUE(isNew) << id << " is defined in " << other->second << " and in " << file.path();
                }
}

TEST_F(SampleWorld, EveryUsedTextExists) {
    std::map<int, std::string> uses;
    for (const ResultCode& code : ResultCode::Rows()) uses.emplace(code.msgID(), "src/ground/net/ResultCode.h");
    for (const Protocol& command : Protocol::Rows())
        if (command.type != eProtocolType::ResOnly) uses.emplace(command.msgID(), "src/ground/net/ProtocolTable.h");
    uses.erase(0);

    const std::set<std::string> lists = {"src/ground/data/texts/ClientText.h", "src/ground/net/ProtocolTable.h"};
    const TextMembers members = MembersOf(ReadFile(*lists.begin()));
    for (const char* top : {"src", "assets", "sample/assets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(top)) {
            const std::string path = file.path();
            if (lists.contains(path) || !(path.ends_with(".h") || path.ends_with(".cpp") || path.ends_with(".json")))
                continue;
            for (const auto& [id, line] : UsesIn(ReadFile(path), members))
                uses.emplace(id, Format("{0}:{1}", path, line));
        }

    ASSERT_GT(uses.size(), 500u);
    std::string missing;
    for (const auto& [id, place] : uses)
        if (cText::GetText(id, "").empty()) missing += Format("  {0}, used at {1}\n", id, place);
    EXPECT_TRUE(missing.empty())
        << "These texts don't exist:\n"
        << missing
        << "Write `id | English | Korean` in sample/data/EMAIN/LanguageData/<feature>.txt, or in "
           "assets/LocalLanguageTable.texts/<feature>.txt if it is shown before the download.";
}

} // namespace
