/*
 * Dyes costumes in the inventory's dyeing tab, from trying a colour on a figure to the request and
 * its effects on player, server and other players. A dye and a costume must both be selected
 * before anything is sent. Worn costumes and looks from the book are dyed by different requests,
 * and their colours are read from different places. The figure shows a colour at once, while the
 * player's own character changes only after the server has agreed.
 */
#include "features/costume/dye/Item_DyeingUI.h"
#include "features/costume/dye/Item_Dyeing_InfoUI.h"
#include "features/detail/CommonDetailEvent.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/features/costume/Costumes.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/account/CostumeBookService.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

namespace {

// The tests expect colour 101 from the first dye and 105 from the second.
constexpr int ScarletDye = 3461, SeaDye = 3462;

/// A player who wears a hat and greaves, covered by the look of a robe from the costume book.
struct DyeingTest : FieldTest {
    // Joins with the given dyes, then registers the robe and chooses its look, in this order
    // because only registered looks can be chosen. It ends with the dyeing tab open.
    void Open(std::vector<Hero::Item> dyes) {
        Hero hero{.map = 102, .items = {{Hat, 0, ITEM_POS::C_HELMET}, {Greaves, 0, ITEM_POS::C_PANTS}, {Robe, 0}}};
        for (const auto& dye : dyes) hero.items.push_back(dye);
        Join(hero);
        CostumeBookService book;
        book.RequestRegist(Own().CharItemInfo.GetUserItem(Robe)->m_nNo, {});
        Wait(0.2);
        const auto* robe = ItemDataManager::Instance()->GetItemData(Robe);
        book.RequestChangeCostume(robe->m_nItemAppear, robe->m_nItemType, E_COSTUME_CHANGE_ORDER::Equip, {});
        Wait(8);
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        Tap("Tabs/Dyeing");
        Wait(0.5);
    }
    static ::Ref<Item_Dyeing_InfoUI> Panel() { return Scene::FindAll<Item_Dyeing_InfoUI>().at(0); }
    // The figure's own character data, separate from the player's, so a colour can be tried
    // without owning it.
    static UserCharacterData& Tried() { return Panel()->Object().GetInChildren<FittingModel>()->Wearer(); }
    // With ofBook it reads the look chosen from the book, otherwise the costume that is worn. The
    // hat needs the latter and the robe the former.
    static int16_t Color(const UserCharacterData& wearer, ItemBaseType type, bool ofBook = false) {
        const CostumePart& part = *CostumePart::Of(type);
        return (ofBook ? part.Chosen(wearer) : part.Worn(wearer)).color;
    }
    void TapDye(int id) { Tap(As<Item_Inventory_ListUI>(Scene::FindAll<Item_Inventory_ListUI>().at(0))->GetSlot(id)); }
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
};

// Dyes the worn hat first and then the robe's look, and checks each step on the figure, the player
// and the server.
TEST_F(DyeingTest, DyesColourWornCostumesAndChosenLooks) {
    Open({{ScarletDye, 2}, {SeaDye, 1}});
    FieldBot isa(server, {.name = "Isa", .map = 102});
    const auto& dyeings = Watch(Protocol::REQUEST_USE_ITEM);
    const auto& bookDyeings = Watch(Protocol::REQUEST_COSTUME_DYE);
    Picture("dyeing-notice");
    Wait(3.5);
    EXPECT_FALSE(CanTap("Dye it")) << "no dye is selected";
    // A dye without a costume only leads to a message. The dye stays selected, so tapping the hat
    // next colours it on the figure.
    TapDye(ScarletDye);
    Tap("Dye it");
    Wait(0.3);
    EXPECT_TRUE(Sees(262268));
    Tap("YesButton");
    Wait(0.3);

    Tap("Hat/CommonSlotUI");
    Wait(0.3);
    EXPECT_EQ(Color(Tried(), ItemBaseType::COSTUME_HELMET), 101);
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_HELMET), 0) << "it was only tried on";
    Picture("dyeing");
    // The first tap removes the selected dye, and the second follows too quickly to count. If both
    // counted, the dye would be selected again and the colour would be 101.
    TapDye(ScarletDye);
    TapDye(ScarletDye); // a double tap
    EXPECT_EQ(Color(Tried(), ItemBaseType::COSTUME_HELMET), 0) << "the dye was removed again";
    Wait(0.3);
    TapDye(ScarletDye);
    Tap("Dye it");
    Tap("OK");
    Wait(0.5);
    EXPECT_TRUE(Sees(261528));
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_HELMET), 101);
    // A costume's count stores its colour, so it is 101 after dyeing and not a number of hats.
    EXPECT_EQ(Own().CharItemInfo.GetUserItem(Hat)->m_nItemCount, 101);
    EXPECT_EQ(Count(ScarletDye), 1);

    // Tapping the hat again deselects it, so that the next dye applies to the robe's look alone.
    Tap("Hat/CommonSlotUI");
    Tap("TopLook/CommonSlotUI");
    TapDye(SeaDye);
    Wait(0.3);
    EXPECT_EQ(Color(Tried(), ItemBaseType::COSTUME_UPPER, true), 105);
    EXPECT_EQ(Color(Tried(), ItemBaseType::COSTUME_HELMET), 101) << "only the robe's look is selected";
    Tap("Dye it");
    Tap("OK");
    Wait(0.5);
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_UPPER, true), 105);
    EXPECT_EQ(Count(SeaDye), 0);
    // One request of each kind: using an item for the worn hat, and the book's own request for the
    // look.
    EXPECT_EQ(dyeings.size(), 1u);
    EXPECT_EQ(bookDyeings.size(), 1u);
    OnServer([](::User& user) {
        const OwnedCharacter& character = PlayedBy(user);
        EXPECT_EQ(character.Worn(ITEM_POS::C_HELMET)->count, 101);
        EXPECT_EQ(std::ranges::count(character.items, SeaDye, &OwnedItem::id), 0);
    });
    isa.Settle();
    // The bot joined after the robe's look was chosen, so the two messages it heard belong to the
    // two dyeings.
    EXPECT_EQ(std::ranges::count(isa.heard, Protocol::RESULT_COSTUME_APPEAR_CHANGE, &Bot::Message::command), 2);

    // After reconnecting, the colours must come back from what the server has stored.
    LoseConnection();
    UntilPlaying(102);
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_HELMET), 101);
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_UPPER, true), 105);
}

// Covers two ways to fail: during a motion no request is sent at all, and a refused one costs no
// dye.
TEST_F(DyeingTest, NothingIsDyedDuringAMotionOrAfterARefusal) {
    Open({{ScarletDye, 2}});
    const auto& dyeings = Watch(Protocol::REQUEST_USE_ITEM);
    TapDye(ScarletDye);
    Tap("Bottom/CommonSlotUI");
    Me().playerAnimation->isPlayingMotion = true;
    Tap("Dye it");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(dyeings.empty());
    Me().playerAnimation->isPlayingMotion = false;
    ChangeAnswer(Protocol::REQUEST_USE_ITEM, [](auto&&...) { throw Refused{ResultCode::NOT_VALUE}; });
    // Neither dye nor costume is tapped again, as the blocked attempt left both selected.
    Tap("Dye it");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(dyeings.size(), 1u);
    EXPECT_EQ(Count(ScarletDye), 2);
    EXPECT_EQ(Color(Tried(), ItemBaseType::COSTUME_LOWER), 101) << "the dye is still selected";
    EXPECT_EQ(Color(Own(), ItemBaseType::COSTUME_LOWER), 0);
}

// With no dye in the bag, the tab offers a way to the shop, and following it closes the inventory.
TEST_F(DyeingTest, PlayerWithoutDyesIsSentToTheShop) {
    Open({});
    EXPECT_TRUE(Sees(262507));
    Picture("dyeing-empty");
    Tap(262506);
    Wait(1);
    EXPECT_TRUE(Sees("Mystery Dye"));
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
}

} // namespace
