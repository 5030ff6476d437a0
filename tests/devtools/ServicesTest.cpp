/*
 * Tests two tools for phone services against sample versions of them: the publisher's panel and
 * the search for players nearby. The tests play the service's part by calling its listener or the
 * manager's receiving methods, then compare the log that the tool shows. The nearby test needs a
 * second player on the server, because the invitation names a real character.
 */
#include "devtools/services/SimpleGUI.h"
#include "devtools/services/TestScene.h"
#include "engine/Json.h"
#include "game/friends/NearbyMsgManager.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/account/Belongings.h"
#include "sample/services/SampleNearby.h"
#include "tests/devtools/ToolTest.h"

namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

TEST_F(StageTool, publisher) {
    auto& panel = The<SimpleGUI>();
    EXPECT_EQ(panel.buttonSize, 32);
    EXPECT_EQ(panel.textSize, 36);
    Tap("Init");
    WaitFor("OnInitSuccess");
    EXPECT_EQ(panel.log, "[Init]\nOnInitSuccess");
    Tap("Clear");
    EXPECT_EQ(panel.log, "");

    // Session id and token appear as one star per character: four for abcd, six for secret.
    phone.publisher->listener("onLogin", {"u1", "abcd", "secret"});
    Wait(0.1);
    EXPECT_EQ(panel.log, "OnLogin: userID = u1, sessionID = ****, token = ******");
    Tap("Tracking99");
    EXPECT_THAT(panel.log, testing::EndsWith("\n[Tracking99]"));
    phone.publisher->serverRefusal = "<b>closed</b>"; // is shown as plain text
    Tap("CheckServerServerUnavailable");
    WaitFor("OnCheckServerFail: errorMessage = <b>closed</b>");
    Tap("GetServerList");

    const auto manager = SDKManager::Instance();
    // Starting twice must leave a single component that receives the responses.
    for (int i = 0; i < 2; i++) iOSPW_SampleGUI().OnStart();
    EXPECT_EQ(manager->Object().GetAll<iOSResponseTestMono>().size(), 1u);
}

TEST_F(FieldTool, nearby) {
    auto& scene = The<TestScene>();
    auto& manager = *NearbyMsgManager::Instance();
    const auto log = [&] { return scene.textMessageBar->Text(); };
    const auto phones = std::make_shared<SampleNearby>();
    NearbyMessagesService::Install(phones);
    phones->isAlone = true;
    // A reference, so the later checks also see messages published after this line.
    const auto& published = phones->published;
    manager.ReceiveApiConnectionResult("2"); // the service has failed
    EXPECT_TRUE(scene.iOSFailReceive);
    EXPECT_THAT(log(), HasSubstr("CloseApi..."));
    Tap("YesButton");
    Tap("ClearLog");
    // After the failure the start routine must not write anything to the log.
    scene.Component::StartRoutine(scene.iphoneStartApi());
    EXPECT_EQ(log(), "");

    Tap("InitApi");
    Tap("YesButton");
    Wait(1.5);
    EXPECT_EQ(published.size(), 1u); // only this phone's account was published
    FieldBot isa(server, {.name = "Isa"});
    int uid = 0;
    // The uid is read from the server's world, so the account below matches the player who has
    // joined.
    server.Do([&](World& world) { uid = Belongings::Of(*WhoPlays(world, isa.cid)).uid; });
    const Json account = Json::Map{{"m_nCid", isa.cid}, {"m_nUid", uid}, {"m_nLevel", 12}, {"m_strName", "<b>Isa"}};
    // A found message has its parts on separate lines, and the account follows a byte of value 1
    // as JSON.
    manager.ReceiveFindMessages("0\nisa\n\x01" + account.Dump());
    EXPECT_THAT(log(), HasSubstr("[Nearby-Find]"));
    const std::string list = scene.textUserInterface->Text();
    EXPECT_THAT(list, AllOf(HasSubstr("Players nearby"), HasSubstr("Isa")));
    Tap("ClearLog");
    EXPECT_EQ(log(), "");
    EXPECT_EQ(scene.textUserInterface->Text(), list);

    Type("senderCid/Input", std::to_string(isa.cid));
    Tap("TestInvited");
    EXPECT_THAT(log(), HasSubstr(Format("대상({0}) 으로부터 친구초대를 받았습니다.", isa.cid)));
    // The answer is not sent at once: the count is still 1 here, and the message with m_bAccept
    // follows within 2.5 seconds.
    EXPECT_EQ(published.size(), 1u);
    Wait(2.5);
    EXPECT_THAT(published.back(), HasSubstr("m_bAccept"));
    if (Sees("You have made a friend")) Tap("YesButton"); // the other player accepts or declines at random
}

} // namespace
