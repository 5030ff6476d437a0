#pragma once
#include "features/items/use/ItemConsumer.h"

struct ItemGameData;

/// A new handler for an item of that record, which may be null.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data);

// None of these can be used yet. Each moves to a file of its own when it can.
class UnconsumableItemConsumer : public ItemConsumer {};
class PuzzleItemConsumer : public ItemConsumer {};
class ChestBoxConsumer : public ItemConsumer {};
class CallNameItemConsumer : public ItemConsumer {};
class SocialMotionItemConsumer : public ItemConsumer {};
class BuffItemConsumer : public ItemConsumer {};
class DayDungeonItemConsumer : public ItemConsumer {};
class InfiniteTowerResetItemConsumer : public ItemConsumer {};
class GrindingResetItemConsumer : public ItemConsumer {};
class SkilTreeResetItemConsumer : public ItemConsumer {};
class RandomHairItemConsumer : public ItemConsumer {};
class RandomFaceItemConsumer : public ItemConsumer {};
class MultiDungeonResetItemConsumer : public ItemConsumer {};
class SelectableTicketItem : public ItemConsumer {};
class EventMultiDungeonResetItemConsumer : public ItemConsumer {};
class SkillEnchantItemConsumer : public ItemConsumer {};
class HotTimeItemConsumer : public ItemConsumer {};
class OptionChangerConsumer : public ItemConsumer {};
class SpecificOptionChangerConsumer : public ItemConsumer {};
class CharacterNameChangeItem : public ItemConsumer {};
class RandomBoxConsumer : public ItemConsumer {};
class PackageBoxConsumer : public ItemConsumer {};
class BluDiaEarnedItem : public ItemConsumer {};
class FoodItemConsumer : public ItemConsumer {};
class MainCharacterChangeItem : public ItemConsumer {};
class GenderChangeItem : public ItemConsumer {};
class PuzzleTotalInitItemConsumer : public ItemConsumer {};
class PuzzleOptionInitItemConsumer : public ItemConsumer {};
class MegaphoneItemConsumer : public ItemConsumer {};
