#include "features/items/use/result/ResultUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"

class ResultTest : public FieldTest {};

TEST_F(ResultTest, BoxContentsAreShownUntilConfirmed) {
    Join({.items = {{1002}}});
    Wait(5);
    int closed = 0;
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Common_Result_ItemTreasureBox>(
        stTreasureBoxResultData{.m_ItemData = Own().CharItemInfo.GetUserItem(1002), .m_bFull = true},
        [&] { closed++; }));
    WaitFor("Iron Sword");
    EXPECT_TRUE(Sees("waits in your mailbox"));
    Picture("box-result");
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Sees("Iron Sword"));
    EXPECT_EQ(closed, 1);
}
