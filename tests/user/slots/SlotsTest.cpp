#include "engine/draw/DrawStats.h"
#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/util/CustomUtilsWindows.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/Sight.h"
#include "user/character/CustomUtilsAttacks.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/OrvaneSlotUIItem.h"

namespace {

class SlotsTest : public Playing<SampleWorld> {
protected:
    SlotsTest() {
        OrvaneUIManager::Instance()->g_bCanLoad = true;
        const Json json = Json::Parse(R"({"like": "Kit/YesPopup", "$width": 540, "$title": 260101, "OrvaneUIPopup": {},
            "children": {"Slots": {"like": "Kit/Grid", "$width": 508, "$height": 280}}})");
        const auto window = Instantiate(Ref(BuildTemplate(json, "Sample")))->Get<OrvaneUIControl>();
        window->UIType = UIControlType::WINDOW_ITEM;
        window->Init(nullptr, true);
        grid = window->Object().Find("Panel/Sheet/Body/Content/Slots/Window/contentContainer");
    }
    Ref<CommonSlot> Add() {
        const auto slot = pool->GetInstance(CommonSlotTemplate());
        slot->SetParent(grid);
        return slot;
    }
    static CommonSlot::Item Make(int id, int16_t count = 1) {
        const auto item = std::make_shared<UserItemData>(ItemDataManager::Instance()->GetItemData(id));
        item->m_nItemCount = count;
        return item;
    }
    const Ref<SlotPoolManager> pool = SlotPoolManager::Instance();
    Ref<SceneObject> grid;
};

TEST_F(SlotsTest, FullGridNeedsFewDrawCallsOnEveryScreen) {
    std::vector<Ref<CommonSlot>> slots;
    for (const int id : {1001, 1002, 1003, 1004, 1005, 1006, 1026, 1201, 1101, 2001, 2002, 2101, 2221, 2223})
        slots.emplace_back(Add())->Init(Make(id));
    for (const int id : {3001, 3002, 3003, 3004, 3005, 4001, 4002}) Add()->Init(Make(id, id % 37));
    for (const int id : {9001, 9002, 9003}) Add()->Init(PetDataManager::Instance()->GetPetDataByID(id));
    for (const auto kind : {E_GIFT_TYPE::GOLD, E_GIFT_TYPE::DIA, E_GIFT_TYPE::EXP})
        Add()->Init(GiftData(kind, 0, 2500));
    Add()->Init(GiftData(E_GIFT_TYPE::ITEM, 4003, 3));
    const auto ground = Make(1002);
    ground->m_nGrindingCount = 5;
    ground->m_bNew = true;
    slots[1]->Init(ground);
    slots[0]->SetSelect(true);
    slots[2]->SetArrow(1);
    slots[3]->SetArrow(-1);
    slots[4]->ShowSlotText({"Other job"});

    Picture("slots");
    EXPECT_LE(drawStats.drawCalls, 25);
    EXPECT_TRUE(Sees("+5") && Sees("2,500") && Sees("LV.1"));
    UseScreen(2340, 1080);
    Picture("slots-wide");
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    Picture("slots-portrait");
}

TEST_F(SlotsTest, MonstersShopGoodsAndCurrenciesHaveTheirIcons) {
    const auto icon = [](Ref<CommonSlot> slot) {
        const auto sprite = slot->m_UIView->m_spriteIcon_TargetItem;
        return sprite->Object().ActiveInScene() ? sprite->SpriteName() : "";
    };
    const auto monster = Add(), costume = Add();
    monster->Init(MonsterDataManager::Instance()->GetMobData(5001), "");
    EXPECT_NE(icon(monster), "");
    const CashShopData good{.drop_list_id = 2221};
    costume->Init(&good);
    EXPECT_NE(icon(costume), "");
    std::set<std::string> icons;
    using enum E_GIFT_TYPE;
    for (const auto kind : {DIA, BLUE_DIA, MILEAGE, GOLD, BUDDY_POINT, PET_TICKET, ITEM_TICKET, EXP, HP_POTION,
                            SKILL_ENCHANTPOINT, GUILD_COIN, GUILD_POINT, PAY_INVEN_EXPAND, MORPH_SEED}) {
        const auto slot = Add();
        slot->Init(GiftData(kind, 0, 20));
        EXPECT_NE(icon(slot), "") << static_cast<int>(kind);
        EXPECT_TRUE(icons.insert(icon(slot)).second) << static_cast<int>(kind);
    }
    int cancelled = 0;
    costume->SetupCancleEvent([&](auto) { cancelled++; });
    Add()->Init_AddSlot(E_SLOT_TYPE::ITEM_ADD, {});
    Picture("slots-kinds");
    Tap("Remove");
    EXPECT_EQ(cancelled, 1);
}

TEST_F(SlotsTest, RefilledSlotForgetsItsOldContentAndCallback) {
    const auto slot = Add();
    const auto item = Make(3001, 7);
    item->m_bNew = true;
    std::vector<std::string> heard;
    slot->Init(item, [&](CommonSlot::Item touched) { heard.push_back(touched->GetName()); });
    Tap("CommonSlotUI");
    EXPECT_FALSE(item->m_bNew);

    slot->Init(GiftData(E_GIFT_TYPE::ITEM, 1001, 1), "Sword", [&](Ref<CommonSlot>) { heard.push_back("gift"); });
    Tap("CommonSlotUI");
    EXPECT_FALSE(Sees("7"));
    EXPECT_TRUE(Sees("Sword"));
    slot->Init_TempSlot();
    Tap("CommonSlotUI");
    EXPECT_THAT(heard, testing::ElementsAre("Potion Pack", "gift"));
}

TEST_F(SlotsTest, CountdownEndsWithItsTextOrWhenRefilled) {
    const auto slot = Add();
    slot->Init(Make(3001));
    slot->StartTimerText("{0} s {9}", 2.5f, "Ready");
    EXPECT_EQ(slot->m_UIView->centerText.text->Text(), "2 s {9}");
    WaitFor("Ready");
    slot->StartTimerText("{0} s", 2, "Ready");
    slot->Init(Make(3002));
    Wait(4);
    EXPECT_FALSE(Sees("Ready"));
}

TEST_F(SlotsTest, PoolReusesSlotsAndNeverReturnsOneTwice) {
    const auto a = Add(), b = Add(), c = Add();
    std::vector shown{a, b, c};
    pool->MemorizeInstanceList(shown);
    pool->RemoveInstance(b);
    pool->RemoveInstance(b);
    EXPECT_EQ(Add(), c);
    pool->RemoveMemorizeList(c);
    EXPECT_FALSE(a->Object().ActiveSelf());
    DestroyNow(Ref(&a->Object()));
    EXPECT_EQ(Add(), b);
    EXPECT_NE(Add(), b);

    pool->RemoveInstance(b);
    pool->ClearSelectPoolList(TypeOf<CommonSlot>());
    Frame();
    EXPECT_TRUE(c && !b);
    pool->ClearAndCreate();
    EXPECT_FALSE(c);
}

TEST_F(SlotsTest, TooltipsStayOnScreenAndCloseAtTheNextTouch) {
    const auto simple = SimpleDescribedUI::Instance();
    const auto described = DescribedUI::Instance();
    simple->CreateUIResource(true);
    described->CreateUIResource(false);
    const auto slot = Add();
    slot->Init(Make(1002), [](Ref<CommonSlot> touched) { touched->ShowToolTip(0); });
    Tap("CommonSlotUI");
    const Rect area = Tooltips::VisibleArea();
    described->ShowDescribed({E_GIFT_TYPE::ITEM, 1001, 5}, {area.x + area.width - 1, area.y + 1, -300}, true);
    Picture("tooltips");
    EXPECT_TRUE(simple->IsOn());
    const auto back = described->Object().GetInChildren<Kit2dSlicedSprite>();
    EXPECT_NEAR(back->Object().Position().y - back->Dimensions().y / 7.5f, area.y, 0.01);

    int closed = 0;
    simple->Show("One", {}, {}, true, [&] { simple->Show("Two", {}, {}, true, [&] { closed++; }); });
    simple->Hide();
    Tap("OK");
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(simple->IsOn() || described->IsOn());

    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    const Rect upright = Tooltips::VisibleArea();
    described->ShowDescribed({E_GIFT_TYPE::ITEM, 1001, 5}, {upright.Right() - 1, upright.y + 1, -300}, true);
    Picture("tooltips-upright"); // checks that nothing is off the screen
    for (const Sight::Text& each : Sight::SeenTexts())
        if (each.mesh->Object().IsBelow(described->Object()))
            EXPECT_TRUE(each.rect.height >= 14 && each.rect.Top() < 200) << each.shown << ": too small or missing";
}

TEST_F(SlotsTest, RowIsFilledWithEmptySlotsAndReportsClicksOnOthers) {
    const auto row = grid->Parent()->Add<OrvaneSlotUIItem>();
    row->scroll = grid->GetInParents<Kit2dUIScrollableArea>();
    std::vector<CommonSlot::Showable> touched;
    row->onSlotClicked = [&](CommonSlot::Showable data) { touched.push_back(data); };
    const CommonSlot::Showable sword = std::make_shared<UserItemSlot>(Make(1001));
    row->Show({sword, sword, sword}, 2);
    EXPECT_EQ(row->showingSlotList.size(), 3u);
    row->Show({sword}, 2);
    EXPECT_EQ(grid->GetAllInChildren<CommonSlot>().size(), 2u);
    for (const int i : {0, 1}) Tap(Target("CommonSlotUI").Nth(i));
    EXPECT_THAT(touched, testing::ElementsAre(sword));
}

TEST_F(SlotsTest, APopupWithATimeLimitCountsDownAndCloses) {
    const auto popup = grid->GetInParents<OrvaneUIControl>();
    std::vector<int> told;
    CustomUtils::SetTimeLimit(popup, 2, [&](int left) { told.push_back(left); });
    Wait(2.6f);
    EXPECT_TRUE(CustomUtils::CheckUIValidate(popup));
    Wait(1);
    EXPECT_THAT(told, testing::ElementsAre(2, 1, 0));
    EXPECT_FALSE(CustomUtils::CheckUIValidate(popup));
}

TEST_F(SlotsTest, RewardsAreReadAndNamed) {
    using enum E_GIFT_TYPE;
    GSObject gold;
    gold.PutByte("1", 9);
    EXPECT_FALSE(CommonUtil::GetGiftDataByGSObject(gold));
    gold.PutInt("6", 1900);
    EXPECT_EQ(CommonUtil::GetGiftDataByGSObject(gold), GiftData(GOLD, 0, 1900));
    const std::pair<GiftData, const char*> cases[] = {
        {{GOLD, 0, 1900}, "Gold x1,900"}, {{ITEM, 3001, 1}, "Potion Pack"}, {{BUFF, 3001, 12}, "Potion Pack x12"}};
    for (const auto& [gift, name] : cases) EXPECT_EQ(CommonUtil::GetGiftDataToNameAndCount(gift), name);
}

TEST(BasicAttacksTest, OnlySomeJobsHaveAFifthAttack) {
    using CustomUtils::GetBasicAttackSkillIDList;
    EXPECT_EQ(GetBasicAttackSkillIDList(JobBaseType::WARLORD, WeaponType::THS), (std::vector{161, 162, 163, 164, 165}));
    EXPECT_EQ(GetBasicAttackSkillIDList(JobBaseType::GUARDIAN, WeaponType::THS).size(), 4u);
    EXPECT_EQ(GetBasicAttackSkillIDList(JobBaseType::GUARDIAN, WeaponType::Knuckle).size(), 5u);
    EXPECT_TRUE(GetBasicAttackSkillIDList(JobBaseType::WARLORD, WeaponType::None).empty());
}

} // namespace
