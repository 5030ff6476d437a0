#include "features/items/use/ItemConsumers.h"

#include "features/dungeon/DungeonResetItemConsumer.h"
#include "features/events/hottime/HotTimeItemConsumer.h"
#include "features/events/titles/CallNameItemConsumer.h"
#include "features/growth/identity/IdentityItems.h"
#include "features/items/improve/changers/ChangerConsumers.h"
#include "features/items/improve/puzzle/PuzzleItemConsumer.h"
#include "features/items/use/PortalItemConsumer.h"
#include "features/items/use/consumers/Boxes.h"
#include "features/items/use/consumers/MegaphoneItemConsumer.h"
#include "features/items/use/consumers/Potions.h"
#include "features/items/use/consumers/SelectableTicketItem.h"
#include "features/social/motion/SocialMotionItemConsumer.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "user/items/ItemSockets.h"

template <class Consumer>
static std::shared_ptr<ItemConsumer> Make(const ItemGameData* data) {
    if constexpr (std::is_constructible_v<Consumer, const ItemGameData*>) return std::make_shared<Consumer>(data);
    else return std::make_shared<Consumer>();
}

static std::shared_ptr<ItemConsumer> MakeConsumer(const ItemGameData* data) {
    static const std::pair<const ItemType*, decltype(&Make<ItemConsumer>)> consumers[] = {
        {ItemType::ITEM_PUZZLE, Make<PuzzleItemConsumer>},
        {ItemType::CHEST_BOX, Make<ChestBoxConsumer>},
        {ItemType::CALL_NAME, Make<CallNameItemConsumer>},
        {ItemType::SOCIAL_MOTION, Make<SocialMotionItemConsumer>},
        {ItemType::BUFF_ITEM, Make<BuffItemConsumer>},
        {ItemType::RESET_DAY_DUNGEON_ITEM, Make<DungeonResetItemConsumer>},
        {ItemType::RESET_INF_DUNGEON_ITEM, Make<DungeonResetItemConsumer>},
        {ItemType::RESET_GRIDING_ITEM, Make<GrindingResetItemConsumer>},
        {ItemType::RESET_CHARISTIC_ITEM, Make<SkilTreeResetItemConsumer>},
        {ItemType::RAND_HAIR_ITEM, Make<RandomHairItemConsumer>},
        {ItemType::RAND_FACE_ITEM, Make<RandomFaceItemConsumer>},
        {ItemType::MULTIDUNGEON_TICKET, Make<DungeonResetItemConsumer>},
        {ItemType::SELECTABLE_TICKET_ITEM, Make<SelectableTicketItem>},
        {ItemType::EVENT_MULTIDUNGEON_TICKET, Make<DungeonResetItemConsumer>},
        {ItemType::SKILL_POINT_ITEM, Make<SkillEnchantItemConsumer>},
        {ItemType::HOT_TIME_ITEM, Make<HotTimeItemConsumer>},
        {ItemType::CHANGE_OPTION_ITEM, Make<OptionChangerConsumer>},
        {ItemType::CHANGE_SPECIFIC_OPTION, Make<SpecificOptionChangerConsumer>},
        {ItemType::CHANGE_NAME_ITEM, Make<CharacterNameChangeItem>},
        {ItemType::RAND_ITEM, Make<RandomBoxConsumer>},
        {ItemType::PACK_BOX_ITEM, Make<PackageBoxConsumer>},
        {ItemType::BLU_DIA_ITEM, Make<BluDiaEarnedItem>},
        {ItemType::FOOD_ITEM, Make<FoodItemConsumer>},
        {ItemType::MAIN_CHARACTER_CHANGE_ITEM, Make<MainCharacterChangeItem>},
        {ItemType::GENDER_CHANGE_ITEM, Make<GenderChangeItem>},
        {ItemType::PORTAL_ITEM, Make<PortalItemConsumer>},
        {ItemType::PUZZLE_TOTAL_INIT, Make<PuzzleTotalInitItemConsumer>},
        {ItemType::PUZZLE_OPTION_INIT, Make<PuzzleOptionInitItemConsumer>},
        {ItemType::MEGAPHONE_ITEM, Make<MegaphoneItemConsumer>},
    };
    const ItemType* type = data && data->IsConsume() ? data->m_eItemType() : nullptr;
    if (type != ItemType::ITEM_PUZZLE || UsesSocketEnchant())
        for (const auto& [usedType, make] : consumers)
            if (usedType == type) return make(data);
    return Make<UnconsumableItemConsumer>(data);
}

static const bool makesConsumers = MakeItemConsumer.Is(MakeConsumer);
