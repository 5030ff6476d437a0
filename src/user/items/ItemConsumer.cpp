/*
 * Picks a consumer for an item and carries one use from request to reply. Use checks the
 * conditions and ends in Ask, which takes a snapshot through Answer and hands the request to a
 * RequestGuard. The reply goes back through the snapshot to ReceieveEvent, which runs the steps
 * that derived classes override and finally takes the pieces from the bag. The snapshot matters
 * because the bag, the item and even its consumer can change while the request is under way.
 */
#include "user/items/ItemConsumer.h"

#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemSockets.h"
#include "user/items/UserItemData.h"

// The consumer for each item type.

static auto& ConsumerMakers() {
    // Created on the first call, so ITEM_CONSUMER can register from any .cpp, whatever the order
    // in which static variables are initialised.
    static std::map<const ItemType*, std::shared_ptr<ItemConsumer> (*)(const ItemGameData*)> makers;
    return makers;
}

bool AddItemConsumer(const ItemType* type, std::shared_ptr<ItemConsumer> (*make)(const ItemGameData*)) {
    // The first maker for a type stays; a second one is ignored and gives false.
    return ConsumerMakers().emplace(type, make).second;
}

// Null data, items that can't be consumed, types without a maker and puzzle pieces without socket
// enchanting get the consumer that does nothing. UserItemData can therefore call Init on the
// result without a check.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data) {
    const ItemType* type = data && data->IsConsume() ? data->m_eItemType() : nullptr;
    const auto maker = ConsumerMakers().find(type);
    const bool isUsed = type != ItemType::ITEM_PUZZLE || UsesSocketEnchant();
    if (maker == ConsumerMakers().end() || !isUsed) return std::make_shared<UnconsumableItemConsumer>();
    return maker->second(data);
}

// Using an item.

static CharacterItemInfo* Bag() {
    const auto own = FindOwnData();
    return own ? &own->CharItemInfo : nullptr;
}

ItemConsumer& ItemContext::Put(ContextType key, std::any value) {
    datas.at(static_cast<size_t>(key)) = std::move(value);
    return consumer;
}

// The item is set before InitOption, so an override can read baseItem there.
void ItemConsumer::Init(Ref<UserItemData> item) {
    baseItem = item;
    Context.Clear();
    InitOption();
}

void ItemConsumer::Use() {
    if (!CanUse()) return Debugs::Log("아이템 사용 조건이 충족되지 않음.");
    // The base version of ExeptionProcess stops here if baseItem is null. An override must keep
    // that check if it uses the default SendRequest, which reads the serial number from baseItem.
    if (ExeptionProcess()) return OnExeption();
    SendRequest();
}

void ItemConsumer::Use(Item keyItem) {
    targetItem = std::move(keyItem);
    Use();
}

void ItemConsumer::Use(Item keyItem, int option) {
    this->option = option;
    Use(std::move(keyItem));
}

void ItemConsumer::Use(const std::string& value) {
    strValue = value;
    Use();
}

// Sends REQUEST_USE_ITEM directly, without ExeptionProcess or an overridden SendRequest, so
// baseItem must be set. If CanUse refuses, the window still gets an answer, NotSent.
void ItemConsumer::Use(RequestGuard& guard, std::function<void(const RequestGuard::Answer&)> toWindow) {
    if (!CanUse()) return toWindow({RequestGuard::Outcome::NotSent});
    Ask(guard, Protocol::REQUEST_USE_ITEM, Keys({{"1", baseItem->m_nNo}}), std::move(toWindow));
}

void ItemConsumer::SendRequest() { Ask(Keys({{"1", baseItem->m_nNo}})); }

// Shared by the consumers, so a use of one item also holds back uses of others. Uses with a
// window's own guard don't count here.
static PerRun<RequestGuard> usesInTurn;

void ItemConsumer::Ask(const Record& payload, const Protocol* command) {
    Ask(*usesInTurn, command ? command : Protocol::REQUEST_USE_ITEM, payload, {});
}

void ItemConsumer::Ask(RequestGuard& guard, const Protocol* command, const Record& payload,
                       std::function<void(const RequestGuard::Answer&)> toWindow) {
    // Taken before sending, so the snapshot has the values that belong to this request.
    const auto apply = Answer();
    guard.Ask(command, payload, [apply](const Record& reply) { apply(true, reply, ResultCode::SUCCESS); },
              [apply, toWindow = std::move(toWindow)](const RequestGuard::Answer& answer) {
                  // A refusal with a reply runs the same steps with isSuccess false. Without a
                  // reply no step runs, and only the window hears of it.
                  if (!answer && answer.reply) apply(false, answer.reply, answer.code);
                  if (toWindow) toWindow(answer);
              });
}

// baseItem is a Ref, while the bag works with shared pointers, so the entry is found again by
// serial number.
ItemConsumer::Item ItemConsumer::Owned() const {
    CharacterItemInfo* bag = Bag();
    return bag && baseItem ? bag->GetUserItemByTempKey(baseItem->m_nNo) : nullptr;
}

std::function<void(bool, const ItemConsumer::Reply&, const ResultCode*)> ItemConsumer::Answer() {
    // Keeps copies: receiving an item may replace this consumer, and the used item is removed with its last piece.
    // The context is moved, as it may hold the used item, which would otherwise never be freed if no reply came.
    return [self = shared_from_this(), item = Owned(), target = targetItem, option = option, value = strValue,
            datas = std::exchange(Context.datas, {})](bool isSuccess, const Reply& reply, const ResultCode* code) {
        // The steps read these members, so the values that were sent must be back before
        // ReceieveEvent. The captured item isn't read; it keeps an owned item alive until the
        // steps are done.
        self->targetItem = target;
        self->option = option;
        self->strValue = value;
        self->Context.datas = datas;
        self->ReceieveEvent(isSuccess, reply, code);
    };
}

void ItemConsumer::ReceieveEvent(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (code == ResultCode::BUY_LIMITED) {
        OrvaneUIManager::YesPopup(
            FilledText(RefusalTexts::UseOthersFirst, {{ReplacingValueType::COUNT, reply->GetInt("1")}}));
    } else if (code == ResultCode::DUNGEON_TIME_OVER) {
        OrvaneUIManager::YesPopup(RefusalTexts::DungeonClosed);
    }
    // The item has been used up on the server, even if the reply can't be read.
    CatchAndLog("the use of an item", [&] { OnReceieve(isSuccess, reply, code); });
    OnComplete(isSuccess);
    OnConsume(isSuccess, code);
    // Last, as the steps above can still read the context.
    Context.Clear();
}

void ItemConsumer::OnConsume(bool isSuccess, const ResultCode*) {
    if (isSuccess && autoConsume) Consume(1);
}

// Takes the same count from both: Consume(1) uses one piece of this item and one of the target.
void ItemConsumer::Consume(int16_t count) {
    Consume(Owned(), count);
    Consume(targetItem, count);
}

void ItemConsumer::Consume(const Item& item, int16_t count) {
    if (CharacterItemInfo* bag = Bag(); bag && item) bag->UseConsumableItem(item, count);
}
