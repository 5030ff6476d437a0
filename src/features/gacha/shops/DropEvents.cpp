#include "features/gacha/shops/DropEvents.h"

#include "engine/Format.h"
#include "game/events/EventImageCache.h"
#include "game/events/EventManager.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

std::shared_ptr<CashShopDropEventData> DropEvents::Find(E_GAME_EVENT_TYPE kind) {
    const auto& lists = EventManager::Instance()->EventDataList;
    const auto found = lists.find(kind);
    if (found == lists.end() || found->second.empty()) return nullptr;
    return std::dynamic_pointer_cast<CashShopDropEventData>(found->second.front());
}
bool DropEvents::IsRunning(E_GAME_EVENT_TYPE kind) { return Find(kind) != nullptr; }

E_GAME_EVENT_TYPE DropEvents::OfFirstProducts(int product) {
    using enum E_GAME_EVENT_TYPE;
    switch (product) {
    case 1:
    case 2: return CashShopPetDrop;
    case 5:
    case 149: return CashShopItemDrop;
    case 4001:
    case 4002: return CashShopCostumeDrop;
    default: return Default;
    }
}

E_GAME_EVENT_TYPE DropEvents::OfLaterProducts(int product) {
    using enum E_GAME_EVENT_TYPE;
    switch (product) {
    case 4005:
    case 4006: return CashShopPetDrop;
    case 4007:
    case 4008: return CashShopItemDrop;
    case 4009:
    case 4010: return CashShopCostumeDrop;
    default: return Default;
    }
}

static std::string KeyOf(const EventData& event) { return Format("{0}_{1}", event.eventName, event.seq); }

std::shared_ptr<Texture> DropEvents::Picture(E_GAME_EVENT_TYPE kind) {
    const auto event = Find(kind);
    return event ? EventImageCache::LoadImage(kind, EventManager::Instance()->curEventVer, KeyOf(*event)) : nullptr;
}
void DropEvents::Keep(const CashShopDropEventData& event, const Texture& picture) {
    EventImageCache::SaveImage(event.eventType, EventManager::Instance()->curEventVer, KeyOf(event), picture);
}
void DropEvents::Show(Kit2dSpriteFromTexture& sprite, std::shared_ptr<Texture> picture) {
    sprite.Object().SetActive(true);
    sprite.Create({.pixelsPerMeter = 7.5f}, std::move(picture), SpriteAnchor::MiddleCenter);
}
