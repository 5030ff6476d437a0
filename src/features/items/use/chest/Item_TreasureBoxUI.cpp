#include "features/items/use/chest/Item_TreasureBoxUI.h"

#include "engine/Fields.h"
#include "ground/data/tables/items/BoxDropDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(Item_TreasureBoxUI);

static constexpr int BoxCountText = 262663;

Window_Item_TreasureBox::Window_Item_TreasureBox(std::shared_ptr<UserItemData> item)
    : ScreenRequest(UIScreen::GAME_POPUP_TRESUREBOX), item(std::move(item)) {}

void Item_TreasureBoxUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("openButtons", openButtons);
    f("descButtons", descButtons);
    f("counts", counts);
    f("keys", keys);
    f("box", box);
    f("keyHaveEnoughColor", keyHaveEnoughColor);
    f("keyHaveNotEnoughColor", keyHaveNotEnoughColor);
}

void Item_TreasureBoxUI::OnWake() {
    for (int grade = 1; grade <= Grades; ++grade) {
        openButtons.at(grade - 1)->OnClick.Add(this, [this, grade] { Open(grade); });
        descButtons.at(grade - 1)->OnClick.Add(this, [this, grade] { OrvaneUIManager::YesPopup(GetDropDesc(grade)); });
    }
    Follow(this, [] { return OwnBagState(); }, &Item_TreasureBoxUI::GoOn);
}

void Item_TreasureBoxUI::SetScreen(const OpenRequest& data) {
    boxItem = RequestAs<Window_Item_TreasureBox>(data).item;
    ReleaseSlots(slots);
    const auto show = [this](const Ref<SceneObject>& place, const ItemGameData* item) {
        SlotIn(slots.emplace_back(), place).Init(item);
    };
    show(box, boxItem->m_Data);
    for (int grade = 1; grade <= Grades; ++grade)
        show(keys.at(grade - 1), ItemDataManager::Instance()->GetItemData(GetKeyId(grade), [] {}));
    Repaint();
}

int Item_TreasureBoxUI::GetKeyId(int grade) {
    const auto keys = ItemDataManager::Instance()->GetItemByTypeAndGroup(ItemBaseType::CHEST_KEY, grade);
    return keys.empty() ? -1 : keys.front()->m_nId;
}

void Item_TreasureBoxUI::Repaint() {
    for (int grade = 1; grade <= Grades; ++grade) {
        const int count = OwnData().CharItemInfo.GetUserItemCount(GetKeyId(grade));
        CustomTextMesh& text = *counts.at(grade - 1);
        text.SetColor(count ? keyHaveEnoughColor : keyHaveNotEnoughColor);
        text.SetText(FilledText(BoxCountText, {{ReplacingValueType::COUNT, count}}));
    }
}

std::string Item_TreasureBoxUI::GetDropDesc(int grade) const {
    const auto* drop = BoxDropDataManager::Instance()->GetDataByBoxAndKey(boxItem->m_Data->m_nItemUpgradeId, grade);
    return drop ? cText::GetText(drop->lid) : "";
}

void Item_TreasureBoxUI::GoOn() {
    const CharacterItemInfo& bag = OwnData().CharItemInfo;
    if (!bag.GetUserItemByTempKey(boxItem->m_nNo)) { // this stack of boxes is used up, but there may be another stack
        const auto next = bag.GetUserItem(boxItem->m_nItemId());
        if (!next) return CloseIfNotDestoried();
        boxItem = next;
    }
    Repaint();
}

void Item_TreasureBoxUI::Open(int grade) {
    const auto key = OwnData().CharItemInfo.GetUserItem(GetKeyId(grade));
    if (key) boxItem->ItemConsumer->Use(key);
    else OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_KEY);
}

void Item_TreasureBoxUI::OnDestroy() {
    ReleaseSlots(slots);
    OrvaneUIControl::OnDestroy();
}
