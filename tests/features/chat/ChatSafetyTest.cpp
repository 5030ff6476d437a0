#include "tests/features/chat/ChatTest.h"

#include "engine/Text.h"
#include "features/chat/UserChattingRecord.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/Mutated.h"

using testing::HasSubstr;

// What players type is only ever plain text.

static const std::string Hostile[] = {
    "[b]", "[i]x[/i]", "[u]", "[s]", "[f99]BIG", "[FF00FF00]red", "[/c]", "[-]", "[t]a[/t]", "[p]a[/p]", "[[", "[]]", "[",
    "]", "[f", "\\n", "\\", "one\ntwo\r\nthree", "{count}", "{user_name}", "{party_name}", "{color}", "https://evil.example/x",
    "\xff\xfe\x80 broken", "FF", "c", "t", "Join!", "Isa:", " ", std::string(5000, 'W')};

class ChatSafetyTest : public ChatTest {
protected:
    /// As it is to be read, whatever it holds.
    static std::string Plain(const std::string& typed, int longest) {
        std::string line = Text::First(Text::FromUnits(Text::Units(typed)), longest);
        for (char& c : line)
            if (static_cast<unsigned char>(c) < ' ') c = ' ';
        return line;
    }
    static Record Line(const std::string& name, const std::string& text) {
        return Keys({{"1", 77}, {"2", name}, {"3", text}, {"4", 7}});
    }
};

TEST_F(ChatSafetyTest, NamesAndTextsStayPlain) {
    Join(Grown("Arin"));
    OpenChat();
    for (const std::string& each : Hostile) {
        Push(Protocol::REQUEST_CHANNEL_CHAT_MSG, Line(each, each)), Wait(0.05);
        const auto views = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_CHATTING)
                               ->Object()
                               .GetAllInChildren<ChattingTemplate>();
        std::string found;
        const std::string wanted = "[All]" + Plain(each, 40) + ":" + Plain(each, 200) + " (12:00)";
        for (const auto& view : views) {
            std::string shown = view->Object().GetInChildren<CustomTextMesh>()->ShownText();
            std::erase(shown, '\n');
            if (shown == wanted) found = shown;
        }
        EXPECT_EQ(found, wanted);
    }
    Picture("chat_hostile");
}
