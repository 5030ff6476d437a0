#include "game/events/AccountGuideAchieveInfo.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"
#include "user/character/UserCharacterData.h"

namespace {

using Type = UIControlType;

using Asked = std::pair<const Protocol*, std::shared_ptr<GSObject>>;

struct Card {
    int quest;
    const Type* leadsTo; // null if it leads to the meadow instead of a window
    /// The request that completes the card, sent by a hero who has just reached its level. Empty if opening the window
    /// is enough, or if the tutorial or another player completes it.
    std::function<Asked(::User&)> deed = {};
};

std::function<Asked(::User&)> HandIn(int quest) {
    return [=](::User& user) {
        PlayedBy(user).Of<QuestLog>().Take(eQuestPositionType::SUB_1, quest).counts = {99, 99};
        return Asked(Protocol::QUEST_REWARD, Keys({{"1", quest}}));
    };
}

const Card cards[] = {
    {8501, Type::WINDOW_ITEM},
    {8502, Type::WINDOW_ITEM,
     [](::User& user) {
         const int64_t worn = PlayedBy(user).items.front().serial, fed = PlayedBy(user).Give(user.world, 1002).serial;
         const auto asked = Keys({{"1", worn}});
         asked->PutLongArray("2", {fed});
         return Asked(Protocol::REQUEST_ITEM_ENCHANT, asked);
     }},
    {8503, Type::COMMON_TALK_UI2},
    {8504, nullptr},
    {8505, Type::NAME_CHANGE_POPUP},
    {8506, Type::FOURTH_GACHASHOP},
    {8507, Type::GAME_POPUP_FRIEND,
     [](::User& user) {
         const int friendly = Hero{.name = "Isa"}.AddTo(user);
         user.world.Of<Friendships>().Begin(PlayedBy(user).cid, friendly);
         return Asked(Protocol::FRIEND_POINT_SEND, Keys({{"2", friendly}}));
     }},
    {8508, Type::WINDOW_GUILD_NONE_PARTICIPANT},
    {8509, Type::WINDOW_PET},
    {8510, Type::GAME_POPUP_QUEST, HandIn(8051)},
    {8511, Type::WINDOW_ITEM},
    {8512, Type::WINDOW_SKILLTREE,
     [](::User&) { return Asked(Protocol::CHARACTERISTIC_UPDATE, Keys({{"1", 102}})); }},
    {8513, Type::COMMON_TALK_UI2, HandIn(8101)},
    {8514, Type::GAME_POPUP_ACHIEVEMENT},
    {8515, Type::WINDOW_SKILLTREE,
     [](::User&) { return Asked(Protocol::CHARACTERISTIC_ACTIVE, Keys({{"1", 121}})); }},
    {8516, Type::WINDOW_PET,
     [](::User& user) {
         constexpr int bell = 5101, pip = 9001;
         const int64_t pet = Belongings::Of(user).GivePet(user.world, pip).serial;
         const int64_t found = PlayedBy(user).Give(user.world, bell).serial;
         return Asked(Protocol::REQUEST_PET_WEAPON_EQUIP, Keys({{"1", pet}, {"2", found}}));
     }},
    {8517, Type::WINDOW_EXP_DUNGEON,
     [](::User&) { return Asked(Protocol::EG_DUNGEON_START, Keys({{"1", 4001}})); }},
    {8518, Type::COMMON_TALK_UI2},
};

class GuideCardsTest : public FieldTest, public testing::WithParamInterface<Card> {
protected:
    static const QuestData& Row() {
        return *QuestDataManager::Instance()->GetQuestData_ByQuestID(GetParam().quest);
    }
};

TEST_P(GuideCardsTest, OpensAWindowWhereItCanBeCompleted) {
    Join({.level = static_cast<int16_t>(Row().quest_limit_lv), .gold = 1000});
    Wait(4);
    OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_GUIDE_ACHIEVE);
    Wait(0.5);
    const std::string title = cText::GetText(Row().name_id);
    while (!Sees(title) && CanTap("rightBtn")) {
        Tap("rightBtn");
        Wait(0.2);
    }
    Tap(Target("Try it").Beside(title));
    const auto opened = [] {
        const auto top = OrvaneUIManager::GetTopUIControlByUIView();
        return top ? top->UIType : nullptr;
    };
    if (const UIControlType* window = GetParam().leadsTo) {
        for (double walked = 0; opened() != window && walked < 10; walked += 0.5) Wait(0.5);
        EXPECT_EQ(opened(), window);
    } else UntilPlaying(102);
    if (!GetParam().deed) return;

    Asked asked;
    OnServer([&](::User& user) { asked = GetParam().deed(user); });
    asked.first->Send(asked.second);
    Wait(0.5);
    const auto& goals = GuideAchieveInfo().GetUserGQInfoList();
    const auto goal = std::ranges::find(goals, &Row(), [](const auto& each) { return each->Data; });
    EXPECT_EQ((*goal)->State, eGuideAchieveState::Complete) << title;
}

INSTANTIATE_TEST_SUITE_P(, GuideCardsTest, testing::ValuesIn(cards),
                         [](const auto& test) { return std::to_string(test.param.quest); });

class GuideTableTest : public SampleWorld {};
TEST_F(GuideTableTest, EveryCardHasATest) {
    std::vector<int> rows, tried;
    for (const QuestData* row :
         QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::GUIDE_ACHIEVE_DATA}))
        rows.push_back(row->quest_id);
    for (const Card& card : cards) tried.push_back(card.quest);
    EXPECT_THAT(rows, testing::UnorderedElementsAreArray(tried));
}

} // namespace
