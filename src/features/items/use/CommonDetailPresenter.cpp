#include "features/items/use/CommonDetailPresenter.h"

#include "features/dungeon/DungeonResetItemConsumer.h"
#include "features/growth/identity/GenderConvertUI.h"
#include "features/growth/identity/NameChangePopup.h"
#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/improve/changers/OptionChangerUI.h"
#include "features/items/improve/grinding/ResetGridingItemPopup.h"
#include "features/items/use/chest/Item_TreasureBoxUI.h"
#include "features/items/use/choice/SelectableListUI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/Window_Random_Item.h"

using Item = std::shared_ptr<UserItemData>;

static constexpr int TitleText = 260498, HotTimeText = 262863, MainCharacterText = 269376, KnownMotionText = 264134;

namespace {

void Use(const Item& item) { item->ItemConsumer->Use(); }
void AskFirst(const Item& item, const std::string& question) {
    OrvaneUIManager::YesNoPopup(question, [item] { Use(item); });
}

void UseTitle(const Item& item) { AskFirst(item, cText::GetText(TitleText)); }

void Roll(const Item& item, RandomItem kind) {
    if (IsKeptByMotion()) return;
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANDOM_ITEM,
                                   std::make_shared<Window_Random_Item>(kind, item, 0, false));
}
void RollFace(const Item& item) { Roll(item, RandomItem::Face); }
void RollHair(const Item& item) { Roll(item, RandomItem::Hair); }

void UseHotTime(const Item& item) {
    AskFirst(item, TimeWords::FilledByMinutes(HotTimeText, TimeSpan::FromMilliseconds(item->m_Data->m_nMinValue)));
}

void ChangeMainCharacter(const Item& item) {
    AskFirst(item, FilledText(MainCharacterText, {{ReplacingValueType::USER_NAME, OwnData().Name()}}));
}

void LearnMotion(const Item& item) {
    if (SocialMotionDataManager::Instance()->HasSocialMotion(item->m_Data->m_nMinValue)) TellInField(KnownMotionText);
    else Use(item);
}

void WriteMegaphone(const Item& item) {
    const auto request = std::make_shared<CreateData>(UIControlType::MEGAPHONE_UI);
    request->Put("MEGAPHONE_ITEM", item);
    OrvaneUIManager::OpenUIControl(request);
}

/// Called before opening a full-screen window, or one with its own details.
void CloseDetails() {
    const auto bag = As<ItemUI>(OrvaneUIManager::FindTopUIControlByUIView(UIControlType::WINDOW_ITEM));
    if (bag) bag->InventoryUI()->TurnOnDetailView(false);
}

void ChooseReward(const Item& item) {
    CloseDetails();
    SelectableListData::RequestChoiceList(item);
}
void OpenGacha(const Item&) {
    CloseDetails();
    OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType());
}

void OpenBox(const Item& item) { OrvaneUIManager::OpenUIControl(std::make_shared<Window_Item_TreasureBox>(item)); }
void ResetGrinding(const Item& item) {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RESET_GRIDING_ITEM,
                                   std::make_shared<Window_Item_Reset_Griding>(item));
}
void ChangeOptions(const Item& item) {
    OrvaneUIManager::OpenUIControl(std::make_shared<GamePopup_OptionChangerUI>(item));
}
void ChangeGender(const Item& item) {
    OrvaneUIManager::OpenUIControl(UIControlType::GenderConvertUI,
                                   std::make_shared<GamePopup_GenderConvertUI>(item, OwnData().Gender));
}
/// Doesn't use up the item if the hero has a free name change.
void ChangeName(const Item& item) {
    const bool isFree = CharacterManager::Instance()->IsAvailableFreeNameChange();
    OrvaneUIManager::OpenUIControl(std::make_shared<Popup_Name_Change>(!isFree, isFree ? nullptr : item->ItemConsumer));
}

using Type = ItemType;
struct PressRow {
    const ItemType* type;
    void (*press)(const Item&);
};
const std::vector<PressRow>& Rows() {
    static const std::vector<PressRow> rows{
        {Type::CHEST_BOX, OpenBox},
        {Type::CALL_NAME, UseTitle},
        {Type::RESET_DAY_DUNGEON_ITEM, DungeonResetItemConsumer::Offer},
        {Type::RESET_INF_DUNGEON_ITEM, DungeonResetItemConsumer::Offer},
        {Type::MULTIDUNGEON_TICKET, DungeonResetItemConsumer::Offer},
        {Type::EVENT_MULTIDUNGEON_TICKET, DungeonResetItemConsumer::Offer},
        {Type::RESET_GRIDING_ITEM, ResetGrinding},
        {Type::RAND_FACE_ITEM, RollFace},
        {Type::RAND_HAIR_ITEM, RollHair},
        {Type::HOT_TIME_ITEM, UseHotTime},
        {Type::CHANGE_OPTION_ITEM, ChangeOptions},
        {Type::CHANGE_SPECIFIC_OPTION, ChangeOptions},
        {Type::PUZZLE_OPTION_INIT, ChangeOptions},
        {Type::PUZZLE_TOTAL_INIT, ChangeOptions},
        {Type::MAIN_CHARACTER_CHANGE_ITEM, ChangeMainCharacter},
        {Type::GENDER_CHANGE_ITEM, ChangeGender},
        {Type::CHANGE_NAME_ITEM, ChangeName},
        {Type::SELECTABLE_TICKET_ITEM, ChooseReward},
        {Type::SOCIAL_MOTION, LearnMotion},
        {Type::BUFF_ITEM, Use},
        {Type::RESET_CHARISTIC_ITEM, Use},
        {Type::SKILL_POINT_ITEM, Use},
        {Type::RAND_ITEM, Use},
        {Type::PACK_BOX_ITEM, Use},
        {Type::BLU_DIA_ITEM, Use},
        {Type::FOOD_ITEM, Use},
        {Type::PORTAL_ITEM, Use},
        {Type::MEGAPHONE_ITEM, WriteMegaphone},
        {Type::GACHA_ITEM, OpenGacha},
    };
    return rows;
}

} // namespace

void CommonDetailPresenter::UseConsumableItem(const Item& targetItem) {
    if (!targetItem || !targetItem->m_Data) return;
    const auto row = std::ranges::find(Rows(), targetItem->m_Data->m_eItemType(), &PressRow::type);
    if (row != Rows().end()) row->press(targetItem);
}
