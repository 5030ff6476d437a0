#include "features/items/use/panel/CommonDetail.h"
#include "ground/core/config/CustomConfig.h"
#include "game/user/pets/UserPetData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/slots/CommonSlot.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/user/PlayingCharacter.h"
#include "tests/support/Player.h"

class CommonDetailTest : public Playing<PlayingCharacter> {
protected:
    CommonDetailTest() {
        CustomConfig::Init();
        OrvaneUIManager::Instance()->g_bCanLoad = true;
    }
    enum class Do { Sell, Lock, Wear, Buy };
    static CommonDetail& Panel() { return *OrvaneUIManager::Instance()->CommonDetail(); }
    CommonDetailHandler Noting() {
        return [this](const CommonDetailEvent& e) { events.push_back(e); };
    }
    std::vector<CommonDetailEvent> events;
};

TEST_F(CommonDetailTest, ShowsAnItemWithTheCallersButtonsAndTellsWhichWasTouched) {
    CommonDetailViewSetting setting;
    EXPECT_EQ(setting.AddButton(false, setting.Icon, false, "c_icon_107", Do::Sell), 0);
    EXPECT_EQ(setting.AddButton(true, setting.Text, true, "Wear", Do::Wear), 1);
    EXPECT_EQ(setting.AddButton(false, setting.Icon, true, "c_icon_34", Do::Lock), 2);
    Panel().Show(Own(1002), setting, Noting());
    Picture("detail_equipment");
    Tap("Wear");
    Tap(Panel().GetButtonHandle(0).UIItem); // it only looks disabled
    ASSERT_EQ(events.size(), 2u);
    EXPECT_TRUE(events[0].IsButton(Do::Wear));
    EXPECT_TRUE(events[1].IsButton(Do::Sell));
    EXPECT_TRUE(Panel().IsShowing());
    Tap("closeButton");
    EXPECT_FALSE(Panel().IsShowing());
    EXPECT_EQ(events.back().eventType, CommonDetailEvent::Close);
}

TEST_F(CommonDetailTest, Kinds) {
    for (const auto& [id, name] : std::map<int, std::string>{{2001, "set"}, {3005, "food"}, {3003, "stone"}, {2201, "costume"}, {4001, "material"}}) {
        Panel().Show(Own(id), {}, {});
        Picture("detail_" + name);
        if (id == 2001) Tap("Set"), Picture("detail_set_page");
    }
    for (int id : {9001, 9002}) {
        const auto pet = std::make_shared<UserPetData>(1, *OrvaneDataManager::petDataManager->GetPetDataByID(id));
        pet->tradeFlag = 1;
        Panel().Show(pet, {}, {});
        Picture("detail_pet" + std::to_string(id));
    }
}
