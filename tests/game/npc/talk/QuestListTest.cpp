#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/NpcFunctions.h"
#include "game/npc/talk/TalkStringParser.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "ground/core/time/ServerTime.h"
#include "tests/game/npc/talk/TalkWorld.h"

class QuestListTest : public TalkWorld {
protected:
    static std::shared_ptr<DCharQuest> Running(const QuestData* row) {
        return std::make_shared<DCharQuest>(SUB_1, row, eQuestState::PROCESS, 0, 0);
    }
    /// For example "8111H 8111R 8112M": a header, a row and a masked row.
    static std::string Listed(TalkQuestList list, const std::set<int>& open) {
        list.Prepare(Quests());
        std::string all;
        for (const auto& row : list.Rows(open))
            all += std::to_string(row.quest->Data->quest_id) + "PHRM"[static_cast<int>(row.kind)] + " ";
        return all;
    }
};

TEST_F(QuestListTest, ChainsCanFoldAndFinishedQuestsAreHidden) {
    Join({.level = 5});
    const TalkQuestList second{{Running(Row(8112))}, {Row(8051), Row(8101), Row(8111)}};
    EXPECT_EQ(Listed(second, {}), "8112H 8051P 8101P ");
    EXPECT_EQ(Listed(second, {3}), "8112H 8112R 8113M 8051P 8101P ");

    QuestData over = *Row(8201);
    over.end_date = "2021-01-01 00:00:00";
    const TalkQuestList offers{{}, {Row(8111), Row(8201), &over}};
    EXPECT_EQ(Listed(offers, {3}), "8111H 8111R 8201P ");
    Quests().AddDailyQuestCount(3, 1, eQuestType::DAILY);
    EXPECT_EQ(Listed(offers, {3}), "8201P ");

    NpcQuestData npc(Harl);
    npc.curCompleteQuestList = {Running(Row(8101)), Running(Row(8001))};
    npc.curRequestQuestList = {Running(Row(8051))};
    EXPECT_EQ(Listed({NpcFunctions::QuestListOf(npc, {})->questDataList, {}}, {}), "8001P 8101P 8051P ");
}

TEST_F(QuestListTest, PanelShowsNoNegativeCountsAndRespectsTheDailyLimit) {
    Join({.level = 5});
    const auto panel = CommonTalkQuestUI::Create(OrvaneUIManager::Instance()->uiRoot);
    panel->Object().SetLocalPosition({0, 0, -60});
    std::vector<TalkQuestUIEvent> heard;
    const auto hear = [&](TalkQuestUIEvent event, const std::any&) { heard.push_back(event); };

    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(hear, Running(Row(8112)), true), false);
    Wait(0.1);
    EXPECT_EQ(Read("clearTMesh"), "From level 3｜Today 0 / 1");
    EXPECT_TRUE(CanTap("autoQuestToggleButton"));
    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(hear, Running(Row(8001)), true), false);
    Wait(0.1);
    EXPECT_FALSE(CanTap("autoQuestToggleButton")) << "main quests start automatically";
    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(hear, Running(Row(8201)), true), false);
    Wait(0.1);
    EXPECT_FALSE(Sees("left")) << "it ends only in many years";
    QuestData over = *Row(8201);
    over.end_date = "2021-01-01 00:00:00";
    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(hear, Running(&over), true), false);
    Wait(0.1);
    EXPECT_EQ(Read("remainTMesh"), "0 s left");
    QuestData ending = *Row(8201);
    ending.end_date = ServerTime().AddMinutes(2).ToString("yyyy-MM-dd HH:mm:ss");
    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_Result>(hear, Running(&ending), true), false);
    Wait(5);
    const std::string left = Read("remainTMesh");
    EXPECT_THAT(left, testing::ContainsRegex("1 min 5[0-9] s left"));
    Wait(2);
    EXPECT_NE(Read("remainTMesh"), left) << "the seconds count down";

    const auto& sent = Watch(Protocol::QUEST_ACCEPT);
    const CommonPopup_NpcTalk_Quest_List list(hear, {}, {Row(8101)});
    panel->Init(std::make_shared<CommonPopup_NpcTalk_Quest_List>(list), true);
    Quests().dailyQuestConsumedCount = Quests().consumableDailyQuestCount;
    Tap(Row(8101)->name_id);
    Tap("Continue");
    WaitFor("for today");
    Tap("OK");
    EXPECT_TRUE(sent.empty());
    EXPECT_THAT(heard, testing::ElementsAre(TalkQuestUIEvent::ReqClose));

    Quests().dailyQuestConsumedCount = 0;
    ChangeAnswer(Protocol::QUEST_ACCEPT, [](auto&&...) { throw Refused{ResultCode::OVER_SUB_QUEST_COUNT}; });
    Tap("Continue");
    WaitFor("could not be accepted");
    EXPECT_TRUE(Sees("two quests beside the story"));
    Picture("talk-third-quest");
}

TEST_F(QuestListTest, QuestsRemainingTimeIsInsertedIntoTheLine) {
    Join();
    std::string& endDate = const_cast<QuestData*>(Row(8201))->end_date;
    const auto lineOf = [] {
        TalkStringParser parser;
        parser.Parse("In <remainTime=8201>.", "");
        return parser.GetTalkText();
    };
    for (const auto& [minutes, line] :
         {std::pair{53 * 60., "In 2 d 5 h."}, {65, "In 1 h 5 min."}, {40, "In 40 min 30 s."}, {-1, "In ."}}) {
        endDate = (ServerTime() + TimeSpan::FromMinutes(minutes + 0.5)).ToString("yyyy-MM-dd HH:mm:ss");
        EXPECT_EQ(lineOf(), line);
    }
    endDate = "soon";
    EXPECT_EQ(lineOf(), "");
}

TEST_F(QuestListTest, NameIsShownWithoutMarkup) {
    Join({.name = "<%s>"});
    TalkStringParser parser;
    parser.Parse("Hi <%s>, <shake=1><%s>!<remainTime=7>", "");
    EXPECT_EQ(parser.GetTalkText(), "Hi <%s>, <%s>!");
    EXPECT_EQ(parser.GetTalkTags().size(), 1u);
    parser.Parse("Hi <shake=1", "");
    EXPECT_EQ(parser.GetTalkText(), "");
}
