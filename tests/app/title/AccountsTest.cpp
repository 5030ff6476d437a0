/*
 * Tests accounts that are linked to a guest, from the rules for what is typed to the saved
 * credentials. The first two tests call the checks and number conversions directly; the others
 * open the real windows over a game with a server. Replies and callbacks are noted in "heard",
 * which the tests compare after the messages have settled. Linking comes first in the tests that
 * need it, since only a linked address can have its password changed.
 */
#include "app/title/intro/popups/InputPopupLineSpace.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/OtherLogins.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/Player.h"
#include "user/requests/AccountInputRequests.h"
#include "user/services/EmailSN.h"
#include "user/services/SocialNetworkManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Kind = ePlatformType;
namespace Providers = SocialNetworkManager;

namespace {

TEST(AccountLines, AreCheckedByTheirPatterns) {
    using enum eInputPopupErrorType;
    // Accepted forms include a quoted name that contains "@" itself, a numeric address in brackets
    // and letters outside ASCII.
    for (const char* id : {"a@b.cd", "A.b+c@x-1.y_z.COM", "\"a@b\"@c.de", "a@[1.22.255.0]", "a한b@c.de"})
        EXPECT_EQ(InputPopupLineSpace::CheckID(id), NONE) << id;
    for (const char* id :
         {"a", "@b.cd", "a@b.c", "a@bcd", "a..b@c.de", ".a@c.de", "a_@c.de", "a@b..cd", "a@-b.cd", "a@b.c_d", "a@b.cd-",
          "a@b@c.de", "\"\"@c.de", "\"a\\\"@c.de", "a@[1.2.3]", "a@[1.2.3.4444]", "a@[", "a@"})
        EXPECT_EQ(InputPopupLineSpace::CheckID(id), WRONG_PATTERN_ID) << id;
    // "a b" has no "@" either, yet the blank is what gets reported, so it's looked for before the
    // pattern. Line breaks and the wide blank U+3000 count as well.
    for (const char* id : {"a b", "a@b.cd\n", "a\u3000b@c.de"})
        EXPECT_EQ(InputPopupLineSpace::CheckID(id), WHITE_SPACE_ID) << id;
    EXPECT_EQ(InputPopupLineSpace::CheckID(""), IS_EMPTY_ID);

    // Needs both letters and digits and nothing else: "abc1234" fails with 7 characters, while
    // "abcd1234" passes with 8. A blank has its own error, ahead of the pattern's.
    const std::pair<const char*, eInputPopupErrorType> passwords[] = {
        {"abcd1234", NONE}, {"", IS_EMPTY_PW}, {"abcd 1234", WHITE_SPACE_PW}, {"abcdefgh", WRONG_PATTERN_PW},
        {"12345678", WRONG_PATTERN_PW}, {"abc1234", WRONG_PATTERN_PW}, {"abcd1234!", WRONG_PATTERN_PW}};
    for (const auto& [password, error] : passwords)
        EXPECT_EQ(InputPopupLineSpace::CheckPW(password), error) << password;
}

TEST(LinkedKinds, AreDigitsOfOneNumber) {
    using namespace SocialNetworkUtils;
    // Four kinds are given but just two digits are set, so not every kind leaves a mark in the
    // number.
    EXPECT_EQ(SeralizeSdkList({Kind::LINE, Kind::EMAIL, Kind::POLL_WORTH, Kind::NONE}), 1'000'100);
    // Nine ones give back six kinds: the remaining places belong to none and are skipped.
    EXPECT_THAT(DeserializeSdkList(111'111'111), ElementsAre(Kind::TWITTER, Kind::EMAIL, Kind::GAME_CENTER,
                                                             Kind::GOOGLE_PLAY, Kind::FACE_BOOK, Kind::LINE));
    // A kind given twice is lost when read back, so callers must pass each one once.
    EXPECT_THAT(DeserializeSdkList(SeralizeSdkList({Kind::LINE, Kind::LINE})), ElementsAre());
}

class AccountsTest : public Playing<OnlineTest> {
protected:
    // Returns before the answer is there. A test has to let the messages settle before it looks at
    // what was heard.
    void Link(const std::string& address) {
        Providers::LinkSocialNetwork(Kind::EMAIL, address, "willow123", [this](bool success, auto&&...) {
            heard.push_back(success ? "linked" : "refused");
        });
    }
    // Fills in the window as a player would and returns the message given to the callback. The
    // callback writes to a local variable, so the answer must arrive during the wait; without one
    // the result is empty.
    std::string ChangePassword(const std::string& address, const std::string& password,
                               const std::string& newPassword) {
        std::string told;
        static_cast<EmailSN&>(*Providers::GetSocialNetwork(Kind::EMAIL))
            .RequestChangePassword([&](bool, const std::string& message) { told = message; });
        Type("idInputSpace/inputText", address);
        Type("curPwInputSpace/inputText", password);
        Type("newPwInputSpace/inputText", newPassword);
        Type("newPwReInputSpace/inputText", newPassword);
        Tap("commitBtn_OnEnable");
        Wait(0.2);
        return told;
    }
};

TEST_F(AccountsTest, GuestCanLinkAnEmailAndChangeItsPassword) {
    EnterField();
    Link("rowan@orvane.example");
    Tap("OK");
    Link("isa@orvane.example");
    Settle();
    // The first address is refused and its message closed with OK; a second try with another
    // address must still work.
    EXPECT_THAT(Heard(), ElementsAre("refused", "linked"));
    EXPECT_EQ(Providers::userIdx(), 1'000'000);

    const std::string loginPassword = User().LoginPW();
    // Goes from an address that isn't linked, through a password wrong in its last digit and a new
    // password equal to the old one, to a valid change. The first three must change nothing, as
    // the last still needs the old password.
    EXPECT_EQ(ChangePassword("other@orvane.example", "willow123", "birch1234"), Text(262569));
    EXPECT_EQ(ChangePassword("isa@orvane.example", "willow124", "birch1234"), Text(262568));
    EXPECT_EQ(ChangePassword("isa@orvane.example", "willow123", "willow123"), Text(262572));
    EXPECT_EQ(ChangePassword("isa@orvane.example", "willow123", "birch1234"), Text(262567));
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(Kind::EMAIL).secret, "birch1234");
    EXPECT_NE(User().LoginPW(), loginPassword);
    // The new password can be read back through the saved credentials, but it must not stand as
    // plain text in a file of this folder.
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.is_regular_file()) EXPECT_EQ(ReadFile(file.path()).find("birch1234"), std::string::npos) << file;

    Providers::Init(false);
    Providers::Init(true); // nothing is registered any more
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(Kind::EMAIL).secret, "");
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(Kind::EMAIL).key, "");
}

TEST_F(AccountsTest, RepliesAfterInitAreIgnored) {
    EnterField();
    Link("isa@orvane.example");
    // Resets everything while the answer to the link is still on its way. When it arrives, it must
    // neither call back nor bring the old account's state back.
    Providers::Init(true);
    Settle();
    EXPECT_THAT(Heard(), ElementsAre());
    EXPECT_TRUE(Providers::GetSocialNetworks().empty());
    EXPECT_EQ(Providers::userIdx(), 0);
}

TEST_F(AccountsTest, SignUpRequiresThePasswordTwice) {
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_CREATE_ACCOUNT,
                                   std::make_shared<CommonPopup_Input_CreateAccount>(
                                       [this](auto id, auto password) { heard = {id, password}; }));
    Type("idInputSpace/inputText", "isa@orvane.example");
    Type("pwInputSpace/inputText", "willow123");
    // The button waits for the repeated password and stays locked while that field is empty.
    EXPECT_FALSE(CanTap("commitBtn_OnEnable"));
    // One character is missing at the end, which must be reported while typing, before the button
    // is tapped.
    Type("pwReInputSpace/inputText", "willow12");
    EXPECT_TRUE(Sees(Text(263063)));
    Wait(0.4);
    Picture("title_sign_up");
    Type("pwReInputSpace/inputText", "willow123");
    Tap("commitBtn_OnEnable");
    EXPECT_THAT(Heard(), ElementsAre("isa@orvane.example", "willow123"));
}

TEST_F(AccountsTest, AccountKeysAreShown) {
    const auto request = std::make_shared<CreateData>(UIControlType::ACCOUNT_KEY_INFO_POPUP);
    // The window takes its values by these names, and the text expected below contains both.
    request->Put("AccountKey", "AB12CD34");
    request->Put("AccountPassKey", "secret");
    OrvaneUIManager::OpenUIControl(request);
    WaitFor("Account key: AB12CD34 Pass key: secret");
    Picture("title_keys");
}

} // namespace
