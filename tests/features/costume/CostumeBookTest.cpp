/*
 * Checks the rules and requests behind the costume book: registering costumes, choosing a
 * registered look, alarms, changes announced by the server, and the panels that preview a look. A
 * costume must be registered before its look can be chosen. What a character wears and what it has
 * chosen from the book are kept apart, and the checks read one or the other through CostumePart.
 * Requests report to a shared string of plus and minus signs, so one comparison covers both the
 * number of answers and their order.
 */
#include "engine/device/Preferences.h"
#include "features/costume/book/CostumePreviewUI.h"
#include "features/detail/CommonDetail.h"
#include "features/looks/CostumePushes.h"
#include "features/looks/FittingModel.h"
#include "features/looks/NewCostumeBookEquipPopup.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/costume/CostumeBook.h"
#include "tests/features/costume/Costumes.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/account/CostumeBookService.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"

using testing::FieldsAre;
using enum E_COSTUME_CHANGE_ORDER;

namespace {

constexpr int Sword = 2226;
const ItemGameData& Row(int id) { return *ItemDataManager::Instance()->GetItemData(id); }

// The keys are stored on the device, so a changed formula would lose saved alarms; 54456 for look
// 7 and part 23 turns up again in the alarm test. The ranks lie on the edges of their bands: 4 and
// 10 give effect 2, 11 and 100 give 1, while 0 and 101 give none.
TEST(CostumeBookRulesTest, KeysMatchStoredOnesAndRanksSelectTheGlow) {
    EXPECT_EQ(CostumeBookService::AppearKey(7, 23), 54456);
    EXPECT_EQ(CostumeBookService::AppearKey(1201, 23), 1450483107);
    EXPECT_EQ(CostumeBookService::AppearKey(-5, 23), 1393129);
    for (const auto& [rank, effect] : {std::pair(0, 0), {1, 5}, {3, 3}, {4, 2}, {10, 2}, {11, 1}, {100, 1}, {101, 0}})
        EXPECT_EQ(CostumeBookService::GetApplicatedEffectType(rank), effect) << rank;
}

/// A player with costumes in the bag, who wears a dyed cape.
struct CostumeBookTest : FieldTest {
    // The second number of a costume is its count, which holds the dye's colour: the robe has 103,
    // the hat 105 and the cape 102.
    CostumeBookTest() { Join({.map = 102, .items = {{Robe, 103}, {Hat, 105}, {Cape, 102, ITEM_POS::C_CAPE}}}); }
    // Makes a callback that adds "+" for success and "-" for a refusal. It keeps a pointer to the
    // fixture, so it has to be called while the test is still running.
    CostumeBookService::OnAnswer Note() {
        return [this](const auto& answer) { answers += answer ? "+" : "-"; };
    }
    // Works once per item, as the costume leaves the bag when it is registered.
    void Register(int id) {
        service.RequestRegist(Own().CharItemInfo.GetUserItem(id)->m_nNo, Note());
        Wait(0.2);
    }
    // Takes look and part from the item's row instead of the bag. So it still works after the
    // costume was used up, and it can also ask for a look that isn't registered.
    void Change(int id, E_COSTUME_CHANGE_ORDER order) {
        service.RequestChangeCostume(Row(id).m_nItemAppear, Row(id).m_nItemType, order, Note());
        Wait(0.2);
    }
    // Reads the look chosen from the book, which is independent of the costume worn in the same
    // slot.
    static AppearanceValue Chosen(const UserCharacterData& character, ItemBaseType type) {
        return CostumePart::Of(type)->Chosen(character);
    }
    const std::vector<std::string> Covered{"Back", "closeButton", "CommonSlotUI"}; // covered by the preview
    CostumeBookService service;
    std::string answers;
};

// Covers a costume from the bag and one that is being worn, then compares the client's score,
// level and gold with those of the server.
TEST_F(CostumeBookTest, RegisteringUsesUpTheCostumeAndRaisesTheLevel) {
    Register(Robe);
    Register(Cape);
    EXPECT_EQ(answers, "++");
    for (const int id : {Robe, Cape}) EXPECT_FALSE(Own().CharItemInfo.GetUserItem(id)) << id;
    EXPECT_EQ(CostumePart::Of(ITEM_POS::C_CAPE)->Worn(Own()).code, 0) << "the cape was worn, so it had to be taken off";
    const auto account = AccountDataManager::Instance();
    EXPECT_GE(account->GetBeautyScoreLevel(), 1);
    // The server's values are compared with the client's instead of fixed numbers, so the test
    // holds when scores or rewards change in the tables.
    OnServer([&](::User& user) {
        const CostumeBook& book = user.account->Of<CostumeBook>();
        EXPECT_EQ(book.score, account->GetBeautyScore());
        EXPECT_EQ(book.rewardedLevel, account->GetBeautyScoreLevel());
        EXPECT_EQ(PlayedBy(user).gold, Own().Gold());
    });
    EXPECT_TRUE(account->CheckRegisteredCostume(Row(Robe).m_nItemAppear, Row(Robe).m_nItemType));
}

// Follows one look from registering to choosing and removing it, and then tries one that was never
// registered.
TEST_F(CostumeBookTest, ChosenLookReplacesTheWornOneUntilRemoved) {
    Register(Cape);
    std::string heard;
    // Writes each change as "before>after part". Choosing the cape gives "0>32 25" and removing it
    // "32>0 25", where 32 is its look and 25 its part.
    service.OnChangeCostume.Add(nullptr, [&](int16_t before, int16_t after, ItemBaseType part) {
        heard += std::to_string(before) + ">" + std::to_string(after) + " " + std::to_string(int(part)) + " ";
    });
    Change(Cape, Equip);
    // The colour 102 comes from the cape that was registered, so the dye survives although the
    // item is gone.
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_CLOAK).Word(),
              (AppearanceValue{Row(Cape).m_nItemAppear, 102}.Word()));
    Change(Cape, UnEquip);
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_CLOAK).code, 0);
    EXPECT_EQ(heard, "0>32 25 32>0 25 ");
    Change(Hat, Equip); // refused, as the hat isn't in the book
    // One plus each for registering, choosing and removing, then a minus for the hat. The refused
    // change also left no entry in the list of changes above.
    EXPECT_EQ(answers, "+++-");
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_HELMET).code, 0);
}

TEST_F(CostumeBookTest, AlarmsAreSavedOnTheDevice) {
    // The saved text may contain entries that aren't numbers. "abc" is dropped at the next save,
    // and the remaining keys are written in ascending order together with the new one.
    Preferences::SetText("CostumeBook_Alarm", "12,abc,-7");
    service.SetListeningCostumeAlarm(7, ItemBaseType::COSTUME_UPPER, true);
    EXPECT_EQ(Preferences::GetText("CostumeBook_Alarm"), "-7,12,54456");
    EXPECT_TRUE(CostumeBookService::IsListeningAlarmFromCostume(7, ItemBaseType::COSTUME_UPPER));
    service.SetListeningCostumeAlarm(7, ItemBaseType::COSTUME_UPPER, false);
    EXPECT_FALSE(CostumeBookService::IsListeningAlarmFromCostume(7, ItemBaseType::COSTUME_UPPER));
}

// Pushes messages about another player and checks that they change that player's character, and
// nothing of one's own.
TEST_F(CostumeBookTest, OtherPlayersLooksFollowTheServer) {
    const FieldBot isa(server, {.name = "Isa", .map = 102});
    Wait(1);
    std::shared_ptr<UserCharacterData> seen;
    // The scene holds both characters, so the one that isn't the player must be the bot.
    for (const auto& each : Scene::FindAll<PlayerCharacterInit>())
        if (each.Get() != &Me()) seen = each->userCharacterData;
    ASSERT_TRUE(seen);
    const CostumePart& cape = *CostumePart::Of(ITEM_POS::C_CAPE);
    const auto tell = [&](uint8_t slot, AppearanceValue look) {
        Push(Protocol::RESULT_COSTUME_APPEAR_CHANGE, Keys({{"1", seen->CID}, {"2", slot}, {"3", look.Word()}}));
    };
    tell(14, {32, 104});
    EXPECT_EQ(cape.Worn(*seen).Word(), (AppearanceValue{32, 104}.Word()));
    // Look 0 takes the cape off but leaves its colour, so 104 stays and 7 is ignored. The message
    // for slot 16 must not touch the worn cape, or its look would be 32 again.
    tell(14, {0, 7});
    tell(16, {32, 5});
    EXPECT_EQ(cape.Worn(*seen).Word(), (AppearanceValue{0, 104}.Word()));

    const int dia = AccountDataManager::Instance()->Dia();
    int bought = 0;
    CostumePushes::OnBuyAllBeauty().Add(nullptr, [&] { ++bought; });
    const auto buy = [](int cid, uint8_t hair) { return Keys({{"c", cid}, {"ud", 5}, {"3", hair}}); };
    // The message carries another character's id. Their hair becomes 3, but the player's own Dia
    // is unchanged and the event isn't raised.
    Push(Protocol::BUY_ALL_BEAUTY, buy(seen->CID, 3));
    EXPECT_THAT(std::tuple(seen->Hair(), AccountDataManager::Instance()->Dia(), bought), FieldsAre(3, dia, 0));
}

// Shows the same look three times: to try it on and wear it, to take it off, and as a view that
// can't be worn from.
TEST_F(CostumeBookTest, DetailPanelPreviewsAndWearsALook) {
    Register(Robe);
    CostumePreviewUI::ViewSetting setting{.EquipItem = &Row(Robe), .Color = 103};
    // The callback only takes notes. The look itself is changed by the panel, which the checks on
    // the player's character confirm.
    setting.OnClick = [this](auto order, int16_t, uint8_t) { answers += order == Equip ? "wear" : "off"; };
    const auto panel = CommonDetail::Instance();
    // Captures the setting by reference, so the change of ViewType further down applies to the
    // next call.
    const auto show = [&] {
        panel->Show(&Row(Robe), CommonDetailViewSetting(), {}, setting);
        Wait(0.5);
    };
    Wait(8); // until the notices have disappeared
    BattleFieldUI::Instance()->HideBattleFieldContainer();
    show();
    Picture("costume-preview", Covered);
    const auto figure = panel->Object().GetInChildren<FittingModel>();
    EXPECT_EQ(Chosen(figure->Wearer(), ItemBaseType::COSTUME_UPPER).color, 103);
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_UPPER).code, 0) << "it was only tried on";
    Drag("touchArea", {-60, 0});
    Picture("costume-preview-turned", Covered);
    Tap(260049);
    Wait(0.5);
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_UPPER).code, Row(Robe).m_nItemAppear);
    show();
    Tap(260048);
    Wait(0.5);
    // The plus comes from registering the robe. The panel's own requests add only "wear" and
    // "off".
    EXPECT_EQ(answers, "+wearoff");
    EXPECT_EQ(Chosen(Own(), ItemBaseType::COSTUME_UPPER).code, 0);
    setting.ViewType = CostumePreviewUI::PreviewType::Other;
    show();
    Picture("costume-preview-other", Covered);
    EXPECT_FALSE(CanTap(260049));
}

// The outfit is built from its prefab inside a plain popup, because no book window is open here.
TEST_F(CostumeBookTest, OutfitPreviewHidesWornCostumes) {
    const auto window = OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_YES_NORMAL,
                                                       std::make_shared<CommonPopup_Yes_Normal>("Sets"));
    const auto outfit =
        Instantiate(Resources::Load<SceneObject>("Costume/OutfitPreview"), ::Ref<SceneObject>(&window->Object()))
            ->Get<NewCostumeBookEquipPopup>();
    // Gives the outfit the layer of its host and moves it forward, so that it is drawn with the
    // popup and in front of it.
    outfit->Object().SetLayerOfTree(window->Object().layer);
    outfit->Object().SetLocalPosition({0, 0, -20});
    int closed = 0;
    outfit->Init(Own(), [&] { ++closed; });
    const std::vector items{&Row(Hat), &Row(Robe), &Row(1001)};
    outfit->Show(items, "Stargazer");
    Wait(0.5);
    Picture("costume-outfit", {"YesButton"});
    const auto& wearer = outfit->Object().GetInChildren<FittingModel>()->Wearer();
    // The player does wear the cape, but the figure shows only the given pieces, so its worn cape
    // is cleared.
    EXPECT_EQ(CostumePart::Of(ITEM_POS::C_CAPE)->Worn(wearer).code, 0);
    EXPECT_EQ(Chosen(wearer, ItemBaseType::COSTUME_HELMET).code, Row(Hat).m_nItemAppear);
    Tap("closeBtn");
    EXPECT_EQ(closed, 1);
}

} // namespace
