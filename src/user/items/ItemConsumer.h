#pragma once
#include "engine/Ref.h"
#include "engine/Signal.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/net/RequestGuard.h"

#include <any>
#include <array>

class GSObject;
class ItemConsumer;
class UserItemData;
struct ItemGameData;
struct ResultCode;

enum class ContextType : int { NEW_NAME, SelectedSeq, PuzzleItemConsumerInfo, PuzzleItemConsumerCallback, TypeCount };

/// Extra values for one use, cleared after the reply: `item.ItemConsumer->Context.Put(ContextType::NEW_NAME,
/// name).Use()`
class ItemContext {
public:
    explicit ItemContext(ItemConsumer& consumer) : consumer(consumer) {}
    ItemConsumer& Put(ContextType key, std::any value);
    /// False if nothing was set. A value of another type is returned as an empty value.
    template <class T>
    bool Get(ContextType key, T& value) const {
        const std::any& held = datas.at(static_cast<size_t>(key));
        const T* typed = std::any_cast<T>(&held);
        value = typed ? *typed : T{};
        return held.has_value();
    }
    void Clear() { datas = {}; }

private:
    friend class ItemConsumer;
    ItemConsumer& consumer;
    std::array<std::any, static_cast<size_t>(ContextType::TypeCount)> datas;
};

/// What happens when an item is used. Each owned item has its own consumer, chosen by its type. It checks the
/// conditions, sends the request, applies the reply, and only then uses up the item. Derived classes override single
/// steps.
class ItemConsumer : public Mortal, public std::enable_shared_from_this<ItemConsumer> {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Reply = std::shared_ptr<GSObject>;
    virtual ~ItemConsumer() = default;
    virtual void Init(Ref<UserItemData> item);

    virtual void Use();
    void Use(Item keyItem);             // also uses up another item
    void Use(Item keyItem, int option); // with an option the player has chosen
    void Use(const std::string& value); // with a text that the player has typed
    /// For windows that wait for the result, whether it succeeds or not.
    void Use(RequestGuard& guard, std::function<void(const RequestGuard::Answer&)> toWindow);
    /// Call this if the server has already used up the items.
    void ForcedUse(int16_t count) { Consume(count); }

    // The steps, in order.

    virtual void InitOption() { autoConsume = true; }
    virtual bool CanUse() { return true; } // if this returns false, it has told the player why
    virtual bool ExeptionProcess() { return !baseItem; }
    virtual void OnExeption() {} // called instead of sending the request
    virtual void SendRequest();
    virtual void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) = 0;
    virtual void OnComplete(bool isSuccess) {}
    virtual void OnConsume(bool isSuccess, const ResultCode* code);

    virtual void Consume(int16_t count); // uses up this item and, if there is one, the target item
    void Consume(const Item& item, int16_t count);

    bool autoConsume = true;
    Ref<UserItemData> baseItem;
    Item targetItem; // these three keep their values between uses
    int option = 0;
    std::string strValue;
    Signal<int> OnUseRandomHairItem, OnUseRandomFaceItem; // passes the chosen style
    Signal<> OnError;                                     // no style was chosen
    ItemContext Context{*this};

protected:
    /// Sends a request, unless another use is still waiting for its reply. The reply is handled with the items and
    /// options that were sent, even if the item has changed since. The default command is REQUEST_USE_ITEM.
    void Ask(const Reply& payload, const Protocol* command = nullptr);
    Item Owned() const; // the used item; null if it is only shown

private:
    void Ask(RequestGuard& guard, const Protocol* command, const Reply& payload,
             std::function<void(const RequestGuard::Answer&)> toWindow);
    std::function<void(bool, const Reply&, const ResultCode*)> Answer();
    void ReceieveEvent(bool isSuccess, const Reply& reply, const ResultCode* code);
};

class UnconsumableItemConsumer : public ItemConsumer {
public:
    void Use() override {}
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
};

/// Sets the consumer for a type of item. Put this into the consumer's .cpp:
///     ITEM_CONSUMER(CHEST_BOX, ChestBoxConsumer);
#define ITEM_CONSUMER(type, Consumer) \
    static const bool type##Consumed = AddItemConsumer(ItemType::type, NewItemConsumer<Consumer>)

template <class Consumer>
std::shared_ptr<ItemConsumer> NewItemConsumer(const ItemGameData* data) {
    if constexpr (std::is_constructible_v<Consumer, const ItemGameData*>) return std::make_shared<Consumer>(data);
    else return std::make_shared<Consumer>();
}
bool AddItemConsumer(const ItemType* type, std::shared_ptr<ItemConsumer> (*make)(const ItemGameData* data));
/// Creates the consumer for an item. `data` can be null.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data);
