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

/// What one use takes along; the answer empties it. `item.ItemConsumer->Context.Put(ContextType::NEW_NAME, name).Use()`
class ItemContext {
public:
    explicit ItemContext(ItemConsumer& consumer) : consumer(consumer) {}
    ItemConsumer& Put(ContextType key, std::any value);
    /// False for an empty slot. What is of another type gives an empty value.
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

/// What using an item does. Each owned item has one, chosen by its type: it checks, asks the server,
/// applies the answer, and only then uses the item up. A kind of item replaces single steps.
class ItemConsumer : public Mortal, public std::enable_shared_from_this<ItemConsumer> {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Reply = std::shared_ptr<GSObject>;
    virtual ~ItemConsumer() = default;
    virtual void Init(Ref<UserItemData> item);

    virtual void Use();
    void Use(Item keyItem);             // together with another item, which is used up too
    void Use(Item keyItem, int option); // with a choice
    void Use(const std::string& value); // with a text
    /// For a window that waits for the outcome, whatever that is.
    void Use(RequestGuard& guard, std::function<void(const RequestGuard::Answer&)> toWindow);
    /// The server has taken them already.
    void ForcedUse(int16_t count) { Consume(count); }

    // The steps.

    virtual void InitOption() { autoConsume = true; }
    virtual bool CanUse() { return true; } // if not, it says why
    virtual bool ExeptionProcess() { return !baseItem; }
    virtual void OnExeption() {} // in place of the request
    virtual void SendRequest();
    virtual void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) = 0;
    virtual void OnComplete(bool isSuccess) {}
    virtual void OnConsume(bool isSuccess, const ResultCode* code);

    virtual void Consume(int16_t count); // of both items
    void Consume(const Item& item, int16_t count);

    bool autoConsume = true;
    Ref<UserItemData> baseItem;
    Item targetItem; // these three stay from one use to the next
    int option = 0;
    std::string strValue;
    Signal<int> OnUseRandomHairItem, OnUseRandomFaceItem; // with the style that was drawn
    Signal<> OnError;                                     // nothing was drawn
    ItemContext Context{*this};

protected:
    /// Sends the request, unless another use is out. The answer comes back to this use, with the items and choices that
    /// were sent, whatever has become of the item since. No command: REQUEST_USE_ITEM.
    void Ask(const Reply& payload, const Protocol* command = nullptr);
    Item Owned() const; // the used item; null for one that is only shown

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

/// What using an item of a type does, in its consumer's own .cpp:
///     ITEM_CONSUMER(CHEST_BOX, ChestBoxConsumer);
#define ITEM_CONSUMER(type, Consumer) \
    static const bool type##Consumed = AddItemConsumer(ItemType::type, NewItemConsumer<Consumer>)

template <class Consumer>
std::shared_ptr<ItemConsumer> NewItemConsumer(const ItemGameData* data) {
    if constexpr (std::is_constructible_v<Consumer, const ItemGameData*>) return std::make_shared<Consumer>(data);
    else return std::make_shared<Consumer>();
}
bool AddItemConsumer(const ItemType* type, std::shared_ptr<ItemConsumer> (*make)(const ItemGameData* data));
/// A new one for an item of that record, which may be null.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data);
