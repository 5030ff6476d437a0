#include "tests/features/chat/ChatTest.h"

using testing::HasSubstr;

TEST_F(ChatTest, ALyingScreensWindow) {
    Join(Grown("Arin"));
    Isa(), Wait(0.5);
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Hello, [f99]Arin[/f]!");
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, "I stand beside you.");
    Picture("chat_mini");
    OpenChat(), Picture("chat");
    Send("Hello, Isa!");
    EXPECT_EQ(HeardBy(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG), "Hello, Isa!|");
    Picture("chat_sent");
}
