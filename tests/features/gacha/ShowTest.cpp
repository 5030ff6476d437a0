#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/show/GachaResultUI.h"
#include "features/gacha/show/GachaUIEffect.h"
#include "game/effects/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "tests/support/CoverAll.h"
#include "tests/support/HudWorld.h"

namespace {

using testing::ElementsAre;
using GachaShopService::GachaType;

class ShowTest : public HudWorld {
protected:
    using HudWorld::HudWorld;
    std::vector<std::string> heard;
    std::function<void()> Note(std::string what) {
        return [this, what] { heard.push_back(what); };
    }
    static bool IsOpen(const UIControlType* type) { return bool(OrvaneUIManager::FindUIControlByUIView(type)); }
    void Pull() {
        Drag("LeverTouchArea", {40, 0});
    }
};

TEST_F(ShowTest, OldMachineOpensCapsulesAndShowsASummary) {
    EffectManager::Instance()->CreatePetGachaUI({9001, 9014, 9003}, 9016, {}, Note("done"));
    Wait(0.3);
    Back();
    EXPECT_TRUE(IsOpen(UIControlType::UIEFFECT_POPUP_GACHA));
    Picture("gacha-old-lever");
    Pull();
    Wait(0.6);
    Picture("gacha-old-drop");
    Wait(3);
    Picture("gacha-old-capsule");
    Tap("TouchButton");
    Wait(0.1);
    Picture("gacha-old-burst");
    Wait(0.7);
    Picture("gacha-old-card");
    Tap("SkipButton");
    Wait(1);
    Picture("gacha-old-summary");
    EXPECT_TRUE(heard.empty());
    Tap("TouchButton");
    Wait(0.3);
    EXPECT_THAT(heard, ElementsAre("done"));
    EXPECT_FALSE(IsOpen(UIControlType::UIEFFECT_POPUP_GACHA));
}

std::shared_ptr<GSArray> Rows(std::vector<Record> records) {
    auto rows = std::make_shared<GSArray>();
    for (Record& each : records) rows->AddGSObject(std::move(each));
    return rows;
}
Record Row(E_GIFT_TYPE kind, std::vector<GSObject::Entry> more) {
    const Record row = Keys({{"1", static_cast<uint8_t>(kind)}});
    for (auto& [key, value] : more) row->Put(key, std::move(value));
    return row;
}

TEST_F(ShowTest, RandomBoxOpensOneItemPerTap) {
    const auto found = Rows({Row(E_GIFT_TYPE::DIA, {{"6", 30}}), Row(E_GIFT_TYPE::PET, {{"2", 9014}}),
                             Row(E_GIFT_TYPE::ITEM, {{"m", true}, {"5", 1002}}), Row(E_GIFT_TYPE::MAIL, {})});
    EffectManager::CreateTreasureUI(0, 0, found, Note("done"), eGachaType::RandomBox, -1, false);
    Wait(0.5);
    EXPECT_EQ(Read("CountTMesh"), "3");
    EXPECT_FALSE(Sees("Skip"));
    Picture("box-random");
    for (const char* name : {"Diamond", "Blazefox", "Iron Sword"}) {
        Tap("TouchButton");
        WaitFor(name);
    }
    Tap("TouchButton");
    Wait(0.2);
    EXPECT_TRUE(heard.empty()) << "one touch too many doesn't close it";
    Wait(0.5);
    Tap("TouchButton");
    Wait(0.2);
    EXPECT_THAT(heard, ElementsAre("done"));
}

TEST_F(ShowTest, PackageShowsAllItemsAndEmptyBoxesClose) {
    const auto open = [this](std::shared_ptr<GSArray> rows, eGachaType type, int icon, bool skip) {
        EffectManager::CreateTreasureUI(0, 0, rows, Note("done"), type, icon, skip);
        Wait(0.5);
    };
    using enum eGachaType;
    open(Rows({}), Treasure, -1, false);
    open(nullptr, PackageBox, -1, false);
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("done", "done"));

    std::vector<Record> many;
    for (int i = 1; i <= 11; i++) many.push_back(Row(E_GIFT_TYPE::GOLD, {{"6", i * 1000}}));
    EffectManager::CreateTreasureUI(0, 0, Rows(many), Note("done"), PackageBox, -1, false);
    Back();
    EXPECT_TRUE(IsOpen(UIControlType::UIEFFECT_POPUP_GACHA)) << "the player hasn't seen the prizes yet";
    Wait(0.5);
    Picture("box-package");
    Back();
    Wait(0.2);
    open(Rows({Row(E_GIFT_TYPE::HP_POTION, {{"5", int16_t{5}}})}), RandomBox, 35, true);
    Picture("box-gift");
    Wait(0.6);
    Tap("TouchButton");
    Wait(0.2);
    EXPECT_THAT(heard, ElementsAre("done", "done"));
}

TEST_F(ShowTest, BackKeyClosesTheChestUnlessItIsOpening) {
    EffectManager::CreateTreasureUI(100, 500, Rows({}), Note("done"), eGachaType::Treasure, -1, false);
    Frame(0);
    EXPECT_FALSE(Sees("Tap to go on")) << "a tap has no effect yet";
    Wait(0.5);
    Picture("box-chest");
    Tap("TouchButton");
    Back(); // the chest is just being opened
    EXPECT_TRUE(IsOpen(UIControlType::UIEFFECT_POPUP_GACHA));
    Tap("SkipButton");
    Wait(0.1);
    EXPECT_TRUE(Sees("500"));
    Back();
    Wait(0.2);
    EXPECT_THAT(heard, ElementsAre("done"));
}

/// Draws of the capsule machine, as the shops show them.
class MachineTest : public ShowTest {
protected:
    static GachaResultUITarget Item(int id, int count = 1, bool isBonus = false, bool mark = false,
                                    bool tiers = false) {
        return {*ItemDataManager::Instance()->GetItemData(id), count, isBonus, mark, tiers};
    }
    static GachaResultUITarget Pet(int id, bool isBonus = false, bool tiers = false) {
        return {*PetDataManager::Instance()->GetPetDataByID(id), isBonus, tiers};
    }
    void Show(const GachaResultUI::Targets& targets, GachaType type) {
        const auto window =
            As<GachaResultUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
        window->ShowResult(targets, std::vector(targets.size(), true), type);
        window->OnClose.Add(nullptr, Note("closed"));
        Wait(0.3);
    }
};

TEST_F(MachineTest, ElevenPrizesAreDrawnOpenedAndListed) {
    GachaResultUI::Targets targets;
    for (const int id : {9001, 9002, 9003, 9014, 9011, 9012, 9016, 9013, 9004}) targets.push_back(Pet(id, false, true));
    targets.push_back(Item(3001, 10, false, false, true));
    targets.push_back(Pet(9015, true, true));
    Show(targets, GachaType::Tier_Gacha1);
    Picture("gacha-machine");
    EXPECT_TRUE(Sees("Skip"));
    Drag("touchButton", {-60, 0});
    Wait(0.5);
    Drag("touchButton", {60, 0});
    Wait(3);
    Picture("gacha-machine-balls", {"ballTemplate"}); // the balls roll away
    Wait(6);
    Picture("gacha-capsule");
    Tap("touchButton");
    Picture("gacha-capsule-burst");
    Wait(1.5);
    Picture("gacha-card-pet");
    Back();
    for (int i = 0; i < 10; i++) {
        Tap("touchButton");
        Wait(1.5);
    }
    Picture("gacha-card-bonus");
    Tap("touchButton");
    Wait(1.5);
    Picture("gacha-list");
    EXPECT_TRUE(heard.empty());
    Tap("touchButton");
    Wait(0.5);
    EXPECT_THAT(heard, ElementsAre("closed"));
}

TEST_F(MachineTest, SkippingAtAnyTimeShowsTheList) {
    const GachaResultUI::Targets targets{Item(1002), Item(2201, 1, false, true)};
    for (const double after : {0.0, 0.6, 2.0, 4.5}) {
        Show(targets, GachaType::Premium_Item);
        if (after > 0) {
            Drag("touchButton", {60, 0});
            Wait(after);
        }
        if (after > 4) {
            Tap("touchButton");
            Wait(0.2);
        }
        const Vector2 skip = PlaceOf("Skip");
        TapAt(skip);
        Wait(0.35);
        TapAt(skip); // an impatient player taps twice
        Wait(0.5);
        EXPECT_TRUE(Sees("Iron Sword")) << after;
        EXPECT_FALSE(Sees("A new look")) << "the notice would cover the cards";
        Picture("gacha-skipped-" + std::to_string(int(after * 10)));
        Tap("touchButton");
        Wait(0.5);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("closed")) << after;
    }
}

/// All animations, at ten frames a second.
class AnyShowTest : public MachineTest {
protected:
    using Do = std::function<void()>;
    void Chest(eGachaType type) {
        EffectManager::CreateTreasureUI(9, 500, Rows({}), Note("done"), type, -1, false);
    }
    const std::pair<const char*, Do> shows[4] = {
        {"pets", [this] { EffectManager::Instance()->CreatePetGachaUI({9001, 9014}, 0, {}, Note("done")); }},
        {"chest", [this] { Chest(eGachaType::Treasure); }},
        {"random box", [this] { Chest(eGachaType::RandomBox); }},
        {"machine",
         [this] {
             const auto window =
                 As<GachaResultUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
             window->ShowResult({Pet(9001), Item(1002)}, {}, GachaType::Default);
             window->OnClose.Add(nullptr, Note("done"));
         }},
    };
    void Pass(double seconds) {
        for (double time = 0; time < seconds; time += 0.1) Frame(0.1);
    }
    void PullAndTap() {
        Press({0, -30});
        Move({30, -30});
        Pass(0.2);
        Lift();
    }
    void ExpectOneEnd() {
        Pass(0.5);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("done"));
        EXPECT_TRUE(Kit2dUIManager::Instance()->InputFinalEnabled());
        OrvaneUIManager::Instance()->CloseAllUIWithoutException(); // the back key may have opened a confirmation popup
    }
};

TEST_F(AnyShowTest, EndsOnceWhateverThePlayerTaps) {
    const std::pair<const char*, Do> deeds[] = {
        {"tap",
         [&] {
             TapAt({0, 0});
             TapAt({0, 0});
         }},
        {"skip",
         [&] {
             TapAt({356, 206});
             TapAt({356, 206});
         }},
        {"back", [&] { Back(); }},
        {"all closes", [&] { OrvaneUIManager::Instance()->CloseAllUIWithoutException(); }},
    };
    for (const auto& [show, open] : shows)
        for (const auto& [deed, act] : deeds)
            for (double moment = 0; moment < 5; moment += 0.7) {
                SCOPED_TRACE(Format("{0}, {1} after {2:F1}", show, deed, moment));
                open();
                Pass(0.2);
                PullAndTap();
                Pass(moment);
                act();
                for (int i = 0; i < 60 && heard.empty(); i++) {
                    PullAndTap();
                    Pass(0.3);
                }
                ExpectOneEnd();
            }
}

TEST_F(AnyShowTest, ContinuesAfterAnyInterruption) {
    const std::pair<const char*, Do> disturbances[] = {
        {"others cover it", [this] { CoverAll([this] { Pass(0.5); }); }},
        {"the phone is put aside",
         [] {
             Engine::SetPaused(true);
             Clock::Advance(20);
             Engine::SetPaused(false);
         }},
    };
    for (const auto& [show, open] : shows)
        for (const auto& [what, disturb] : disturbances)
            for (int disturbed = 0, steps = 1; disturbed < steps; disturbed++) {
                SCOPED_TRACE(Format("{0}, {1} at step {2}", show, what, disturbed));
                open();
                Pass(0.2);
                for (steps = 0; steps < 200 && heard.empty(); steps++) {
                    if (steps == disturbed) disturb();
                    PullAndTap();
                }
                ExpectOneEnd();
            }
}

TEST_F(MachineTest, FitsPortraitScreens) {
    UseScreen(720, 1280);
    TurnTo(ScreenWrapper::ScreenMode::Portrait);
    GachaResultUI::Targets targets;
    for (const int id : {9001, 9002, 9003, 9014, 9011, 9012, 9016, 9013, 9004, 9015, 9001}) targets.push_back(Pet(id));
    Show(targets, GachaType::Premium_Pet);
    Picture("gacha-upright-machine");
    const auto show = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_GACHA_RESULT_UI);
    const float fair = show->Object().Find("newBG")->Get<Kit2dSprite>()->GetBounds().Size().y;
    EXPECT_NEAR(fair, Kit2dCamera::OfUI()->ScreenExtents().height, 0.1);
    Drag("touchButton", {60, 0});
    Wait(10);
    Picture("gacha-upright-capsule");
    Tap("touchButton");
    Wait(1.7);
    Picture("gacha-upright-card");
    Tap("Skip");
    Wait(0.5);
    Picture("gacha-upright-list");
    TapAt({0, -600}); // where the player's thumb is
    Wait(0.5);
    EXPECT_FALSE(CanTap("touchButton"));
    std::vector<Record> many;
    for (int i = 1; i <= 11; i++) many.push_back(Row(E_GIFT_TYPE::GOLD, {{"6", i * 1000}}));
    EffectManager::CreateTreasureUI(0, 0, Rows(many), {}, eGachaType::PackageBox, -1, false);
    Wait(0.5);
    Picture("box-upright-package");
}

/// This edition sells draws from the capsule machine, so it shows other received items in the machine, too.
struct RenewalEditionTest : ShowTest {
    RenewalEditionTest() : ShowTest({ProjectType::Marlowe_TH, true}) {}
};
TEST_F(RenewalEditionTest, ReceivedItemsComeOutOfTheMachine) {
    ExpectError("424242");
    EffectManager::Instance()->CreateItemGachaUI({1002, 424242}, 0, {true}, Note("done"));
    Wait(0.3);
    EXPECT_FALSE(Sees("Skip")) << "the unknown item is left out, so there is only one to open";
    Drag("touchButton", {60, 0});
    Wait(5);
    Tap("touchButton");
    Wait(1.2);
    EXPECT_TRUE(Sees("Iron Sword"));
    Tap("touchButton");
    Wait(0.5);
    EXPECT_THAT(heard, ElementsAre("done"));
}

TEST_F(MachineTest, SinglePrizeHasNoSkipButtonOrList) {
    Show({GachaResultUITarget(uint8_t(E_GIFT_TYPE::DIA), 300, false, false)}, GachaType::Default);
    EXPECT_FALSE(Sees("Skip"));
    const auto show = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_GACHA_RESULT_UI);
    const auto mask = show->Object().Find("maskFader/mask")->Get<Kit2dSprite>();
    Drag("touchButton", {60, 0});
    for (int i = 0; i < 150; i++) {
        Frame(1 / 30.f);
        EXPECT_FALSE(mask->Object().ActiveInScene() && mask->Color().r > 0) << "the fade begins with a white flash";
    }
    Tap("touchButton");
    Wait(1.2);
    Picture("gacha-card-token");
    TapAt({0, 20}); // on the drawn item
    Wait(0.5);
    EXPECT_THAT(heard, ElementsAre("closed"));
}

} // namespace
