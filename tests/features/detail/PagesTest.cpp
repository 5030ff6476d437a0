#include "features/items/improve/puzzle/Item_Detail_Equipment_Puzzle.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"

namespace {

class DetailPagesTest : public DetailWorld<PlayingCharacter> {
protected:
    void Show(const Item& item, bool showUsage = false) {
        CommonDetailViewSetting setting;
        setting.showUsage = showUsage;
        Panel().Show(item, setting, {});
    }
    /// Returns an item whose table row is changed by `change`.
    Item Changed(int id, const std::function<void(ItemGameData&)>& change) {
        const Item item = Own(id);
        ItemGameData& kind = kinds.emplace_back(*item->m_Data);
        change(kind);
        item->m_Data = &kind;
        return item;
    }
    std::list<ItemGameData> kinds;
};

TEST_F(DetailPagesTest, EquipmentIsComparedWithTheWornPiece) {
    const Item worn = Wear(Sword);
    Wear(Mail);
    const struct {
        Item item;
        const char* text;
    } cases[] = {
        {worn, "Attack 100 ~ 150"},
        {Own(Sword), "Attack 100 ~ 150"},
        {Own(Greatsword), "Attack 90 ~ 90 (35"},
        {Changed(Greatsword, [](auto& kind) { kind.m_nMinValue = kind.m_nMaxValue = kind.m_nAverValue = 1300; }),
         "Attack 1,300 ~ 1,300 (1,175"},
        {Changed(Mail,
                 [](auto& kind) {
                     kind.m_nMinValue = 10;
                     kind.DisableEnchant = true;
                 }),
         "Defence Can't be enchanted 10 (70"},
        {Changed(Mail,
                 [](auto& kind) {
                     kind.m_nMinValue = 10;
                     kind.m_eItemBaseType = ItemBaseType::PET_EQUIP_ITEM;
                 }),
         "Defence 10"},
    };
    for (const auto& each : cases) {
        Show(each.item);
        const bool compares = std::string_view(each.text).find('(') != std::string_view::npos;
        const std::string text = Read("m_textMain");
        EXPECT_EQ(compares ? text.substr(0, std::string_view(each.text).size()) : text, each.text);
        EXPECT_EQ(Part("m_spriteArrow").ActiveSelf(), compares);
    }
}

TEST_F(DetailPagesTest, ShowsTheInsertedStoneWithoutSocketEnchanting) {
    CustomConfig::SetFeatureOptions({});
    Change(OrvaneDataManager::itemDataManager, "UPDATE ItemData SET group_id = 77 WHERE item_id = 3003;");
    const Item sword = Own(Sword);
    sword->SetPuzzleGroupId(77);
    Show(sword);
    EXPECT_EQ(Read("m_textPuzzleOption"), "Attack 5");
    EXPECT_TRUE(Part("Filled").ActiveInScene());
    Picture("detail_stone");
    Panel().Show(Own(Sword), {}, Noting());
    EXPECT_FALSE(Sees("Attack 5"));
    EXPECT_TRUE(Part("Empty").ActiveInScene());

    Tap("Sockets");
    const auto sockets = Panel().Object().GetInChildren<Item_Detail_Equipment_Puzzle>(true);
    EXPECT_TRUE(sockets->Object().ActiveInScene());
    sockets->onUserReqEquip(sword, Own(Piece));
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].specificEventType, CommonDetailEvent::ItemPuzzleEquip);
    EXPECT_EQ(std::any_cast<CDEventEquipPuzzle>(events[0].userData).itemData, sword);
}

TEST_F(DetailPagesTest, ExpiredOptionDisappears) {
    const DateTime end = ServerTime().AddDays(15.0 / 86400);
    Change(OrvaneDataManager::optionDataManager,
           Insert("OptionData", "option_id, desc_id, option_type, option_default_value, time_type, time_date",
                  "(9101, 102001, 9, 77, 1, '" + end.ToString("yyyy-MM-dd HH:mm:ss") + "')"));
    const Item sword = Own(Sword);
    sword->m_BasicOptionDataList[0].m_nOptionIndex = Strength;
    sword->m_BasicOptionDataList[2].m_nOptionIndex = 9101;
    sword->Init();
    Show(sword, true);
    EXPECT_THAT(Read("m_textPuzzle"), testing::HasSubstr("Attack 77"));
    Picture("detail_timed_option");
    Wait(9);
    Wait(17);
    EXPECT_EQ(Read("m_textPuzzle").find("77"), std::string::npos);
    EXPECT_THAT(Read("m_textPuzzle"), testing::HasSubstr("1,200"));
}

TEST_F(DetailPagesTest, SetBonusesCountOnlyWornPieces) {
    const auto color = [&](const char* bonus) { return Part(bonus).Get<CustomTextMesh>()->FontColorTop(); };
    const Color inEffect = Color32{238, 90, 103}, notInEffect = Color32{210, 165, 163};
    const Item cap = Wear(2001);
    cap->IsSetOptionOn = true;
    Own(2002);
    Show(cap);
    EXPECT_TRUE(Part("setTabNewIcon").ActiveSelf());
    EXPECT_EQ(Part("m_textName").Get<CustomTextMesh>()->FontColorTop(), (Color{0, 1, 0, 1}));
    Tap("Set");
    EXPECT_FALSE(cap->IsSetOptionOn);
    EXPECT_FALSE(Part("setTabNewIcon").ActiveSelf());
    EXPECT_EQ(color("Bonus0"), notInEffect);
    Picture("detail_set");

    Wear(1001);
    Show(cap); // opens the first tab again
    EXPECT_TRUE(Sees("Defence"));
    Tap("Set");
    EXPECT_EQ(color("Bonus0"), inEffect);
    EXPECT_EQ(color("Bonus1"), notInEffect);

    Show(Own(1002));
    EXPECT_EQ(Part("m_textName").Get<CustomTextMesh>()->FontColorTop(), Color{});
    Tap("Set");
    EXPECT_TRUE(Sees("no set"));
    EXPECT_FALSE(Part("SetExistGO").ActiveSelf());
}

TEST_F(DetailPagesTest, CostumeShowsItsPointsAndItsSet) {
    Show(Changed(2201, [](ItemGameData& hat) { hat.m_nSetTableId = 1; }));
    EXPECT_EQ(Read("decoPointText"), "10 ~ 15");
    Tap("Set");
    EXPECT_TRUE(Sees("2 pieces"));
    Picture("detail_costume_set");

    constexpr int ears = 2261, coat = 2262;
    Own(coat);
    Show(Wear(ears));
    Tap("Set");
    const auto isMarked = [](const auto& slot) { return slot->m_UIView->m_equip->Object().ActiveSelf(); };
    EXPECT_EQ(std::ranges::count_if(Part("itemDetailCostumeSet").GetAllInChildren<CommonSlot>(), isMarked), 1);
    Picture("detail_costume_set_worn");
}

TEST_F(DetailPagesTest, FoodShowsTheHealthLevelItLeadsTo) {
    const struct {
        int exp, gain;
        const char *level, *count;
    } cases[] = {
        {0, 30, "Health level 0", "0/100 + 30"},    {150, 50, "Health level 1", "50/200 + 50"},
        {0, 100, "Health level 1", "0/200 + 100"},  {150, 300, "Health level 2", "0/400 + 300"},
        {650, 100, "Health level 3", "MAX"},        {900, 10, "Health level 3", "MAX"},
    };
    for (const auto& each : cases) {
        me->HealthEXP = each.exp;
        Show(Changed(4001, [&](auto& kind) {
            kind.m_eItemBaseType = ItemBaseType::FOOD_ITEM;
            kind.m_nMinValue = each.gain;
        }));
        EXPECT_EQ(Read("levelText"), each.level);
        EXPECT_EQ(Read("expCountText"), each.count);
    }
    Picture("detail_food");
    Show(Own(4001));
    EXPECT_FALSE(Part("healthView").ActiveSelf());
}

TEST_F(DetailPagesTest, HotTimeItemShowsItsDuration) {
    for (const auto& [milliseconds, text] :
         {std::pair{90'000, "1 min 30 s"}, {5'400'000, "1 h 30 min"}, {59'999, "1 min"}}) {
        Show(Changed(4001, [&](auto& kind) {
            kind.m_eItemBaseType = ItemBaseType::HOT_TIME_ITEM;
            kind.m_nMinValue = milliseconds;
        }));
        EXPECT_THAT(Read("textHotTimeInfo"), testing::HasSubstr(text));
    }
    Picture("detail_hot_time");
}

} // namespace
