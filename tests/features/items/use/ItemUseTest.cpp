#include "engine/Template.h"
#include "features/items/bag/slots/ItemSlot.h"
#include "features/items/use/gifts/GiftSlot.h"
#include "features/items/use/gifts/GiftTypeSlotData.h"
#include "features/items/use/gifts/TokenSlot.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "tests/support/FieldTest.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre;

namespace {

struct Counting : ItemConsumer {
    void OnReceieve(bool isSuccess, const Reply&, const ResultCode*) override {
        held = OwnCount();
        results.push_back(isSuccess);
        if (malformed) throw FormatError("nonsense");
    }
    void OnExeption() override { exceptions++; }
    int OwnCount() const { return baseItem ? baseItem->m_nItemCount : -1; }
    int held = 0, exceptions = 0;
    bool malformed = false;
    std::vector<bool> results;
};

class ItemUseTest : public FieldTest {
protected:
    static constexpr int Box = 3002, Key = 3005, Seed = 3004;
    ItemUseTest() {
        Join({.items = {{Box, 3}, {Key, 5}, {Seed, 1}}});
        server.Do([](World& world) { world.answers[Protocol::REQUEST_USE_ITEM] = [](auto&&...) {}; });
    }
    CommonSlot::Item Item(int id) { return Own().CharItemInfo.GetUserItem(id); }
    std::shared_ptr<Counting> Handler(int id) {
        const auto handler = std::make_shared<Counting>();
        Item(id)->ItemConsumer = handler;
        handler->Init(Item(id).get());
        return handler;
    }
    void Answer(const ResultCode* code) {
        ChangeAnswer(Protocol::REQUEST_USE_ITEM, [code](auto&, auto&, GSObject& reply) {
            reply.PutInt("1", 3);
            reply.PutByte("0", code->Key);
        });
    }
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
};

TEST_F(ItemUseTest, ItemsAreUsedUpWhenTheReplyArrives) {
    const auto use = Handler(Box);
    int consumed = 0, countThen = 0;
    Own().CharItemInfo.OnConsume.Add(nullptr, [&] {
        consumed++;
        countThen = Count(Box);
    });
    use->Context.Put(ContextType::NEW_NAME, std::string("Rose")).Use();
    Wait(0.1);
    EXPECT_EQ(use->held, 3);
    EXPECT_EQ(countThen, 2);
    std::string name;
    EXPECT_FALSE(use->Context.Get(ContextType::NEW_NAME, name));

    use->Use(Item(Key));
    Wait(0.1);
    use->Use();
    Wait(0.1); // the key isn't used up
    EXPECT_EQ(Count(Key), 3);
    EXPECT_EQ(Count(Box), 0);
    EXPECT_EQ(consumed, 5);
    EXPECT_THAT(use->results, ElementsAre(true, true, true));
    use->Use(); // no box is left
    EXPECT_EQ(use->exceptions, 1);
}

TEST_F(ItemUseTest, RequestKeepsItsOwnKey) {
    const auto use = Handler(Box);
    use->Use(Item(Key));
    use->Use(Item(Seed)); // not sent, as another request is still waiting for its answer
    Wait(0.1);
    EXPECT_EQ(Count(Key), 4);
    EXPECT_EQ(Count(Seed), 1);
    EXPECT_EQ(Count(Box), 2);
}

TEST_F(ItemUseTest, RefusalUsesUpNothingButUnreadableReplyDoes) {
    const auto use = Handler(Box);
    Answer(ResultCode::BUY_LIMITED);
    use->Use();
    WaitFor("still have 3");
    Tap("OK");
    Answer(ResultCode::DUNGEON_TIME_OVER);
    use->Use();
    WaitFor("closed now");
    Tap("OK");
    EXPECT_THAT(use->results, ElementsAre(false, false));
    EXPECT_EQ(Count(Box), 3);

    ExpectError("nonsense");
    Answer(ResultCode::SUCCESS);
    use->malformed = true;
    use->Use();
    Wait(0.1);
    EXPECT_EQ(Count(Box), 2);
    use->ForcedUse(2);
    EXPECT_EQ(Count(Box), 0);
}

class GiftSlotTest : public Playing<SampleWorld> {
protected:
    GiftSlotTest() {
        OrvaneUIManager::Instance()->g_bCanLoad = true;
        SimpleDescribedUI::Instance()->CreateUIResource(false);
    }
};

TEST_F(GiftSlotTest, EachKindOfGiftHasItsOwnSlot) {
    using enum E_GIFT_TYPE;
    AllowError("pet slot");
    const Json json =
        Json::Parse(R"({"like": "Kit/Popup", "$title": 260057, "$width": 560, "OrvaneUIPopup": {}, "children": {
        "Gifts": {"Row": {"space": 14, "padding": [0, 24]}, "children": {
            "A": {"GiftSlot": {}}, "B": {"GiftSlot": {}}, "C": {"GiftSlot": {}}, "D": {"GiftSlot": {}},
            "E": {"GiftSlot": {}}, "F": {"GiftSlot": {}}, "G": {"GiftSlot": {}}}}}})");
    const auto window = Instantiate(::Ref(BuildTemplate(json, "Sample")))->Get<OrvaneUIControl>();
    window->UIType = UIControlType::WINDOW_ITEM;
    window->Init(nullptr, true);
    const std::vector<GiftData> gifts{{ITEM, 1002, 1}, {ITEM, 2001, 1}, {GOLD, 0, 250}, {DIA, 0, 5},
                                      {HP_POTION, 0, 2}, {ITEM_TICKET, 0, 1}, {SKILL_ENCHANTPOINT, 0, 3}};
    const auto slots = Scene::FindAll<GiftSlot>();
    ASSERT_EQ(slots.size(), gifts.size());
    for (size_t i = 0; i < gifts.size(); ++i) slots[i]->Init(gifts[i], true, true);
    Frame(0.1);
    Picture("gift-slots");
    Tap(Target(slots[2]->TokenSlotObj()));
    WaitFor("Gold");

    GiftSlot& slot = *slots[0];
    const auto first = slot.ItemSlotObj();
    EXPECT_EQ(slot.GetName(), "Iron Sword");
    EXPECT_EQ(slot.GetGrade(), 2);
    slot.Init({GOLD, 0, 9});
    EXPECT_FALSE(first->Object().ActiveSelf());
    EXPECT_EQ(slot.GetName(), "Gold");
    EXPECT_EQ(slot.GetGrade(), 1);
    slot.Init({ITEM, 2001, 1});
    EXPECT_EQ(slot.ItemSlotObj(), first);
    slot.Init({FURNI_ITEM, 15001, 1});
    EXPECT_FALSE(first->Object().ActiveSelf());
    EXPECT_EQ(slot.GetName(), "");
}

} // namespace
