#include "features/items/use/CommonDetailPresenter.h"
#include "features/items/use/ItemConsumer.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/user/items/UserItemData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "tests/support/FieldTest.h"

using namespace testing;

namespace {

struct Noting : ItemConsumer {
    void Use() override { uses++; }
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
    int uses = 0;
};

class UseButtonTest : public FieldTest {
protected:
    /// Presses the button for an item of that type, and gives its handler.
    std::shared_ptr<Noting> Press(ItemBaseType type, int value = 0) {
        const auto data = kinds.emplace_back(std::make_shared<ItemGameData>());
        data->m_eItemBaseType = type, data->m_nItemType = static_cast<uint8_t>(type), data->m_nMinValue = value;
        const auto item = std::make_shared<UserItemData>(data.get());
        const auto handler = std::make_shared<Noting>();
        item->ItemConsumer = handler;
        CommonDetailPresenter::UseConsumableItem(item), Wait(0.2);
        return handler;
    }
    std::vector<std::shared_ptr<ItemGameData>> kinds;
};

TEST_F(UseButtonTest, EachKindAsksExplainsOrIsUsed) {
    using enum ItemBaseType;
    Join({.name = "Rowan"}), Wait(5);
    for (const ItemBaseType type : {BUFF_ITEM, RESET_CHARISTIC_ITEM, SKILL_UPGRADE_TICKET, RAND_ITEM, PACK_BOX_ITEM,
                                    BLU_DIA_ITEM, FOOD_ITEM, PORTAL_ITEM})
        EXPECT_EQ(Press(type)->uses, 1) << EnumName(type);
    EXPECT_EQ(Press(SOCIAL_MOTION, 99999)->uses, 1);
    EXPECT_EQ(Press(ITEM_ETC)->uses, 0);

    const std::tuple<ItemBaseType, int, const char*> questions[] = {
        {CALL_NAME, 0, "this title"},
        {MULTIDUNGEON_TICKET, 0, "0 entries"},
        {EVENT_MULTIDUNGEON_TICKET, 0, "0 entries"},
        {HOT_TIME_ITEM, 90'000, "01:30"},
        {MAIN_CHARACTER_CHANGE_ITEM, 0, "Make Rowan"},
    };
    Own().SetMultiDungeonTicket(0), Own().SetEventMultiDungeonTicket(0);
    for (const auto& [type, value, question] : questions) {
        const auto handler = Press(type, value);
        WaitFor(question);
        EXPECT_EQ(handler->uses, 0) << question;
        Tap("OK"), Wait(0.3);
        EXPECT_EQ(handler->uses, 1) << question;
    }
    Own().SetMultiDungeonTicket(2);
    EXPECT_EQ(Press(MULTIDUNGEON_TICKET)->uses, 0);
    WaitFor("still have 2"), Tap("OK"), Wait(0.3);

    Me().playerAnimation->isPlayingMotion = true;
    Press(RAND_HAIR_ITEM);
    WaitFor("social motion");
}

} // namespace
