#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"

#include <functional>
#include <memory>

class Kit2dSpriteFromTexture;
class Texture;
struct CashShopDropEventData;

/// The events that put more into the draws. The shops show their pictures.
namespace DropEvents {

bool IsRunning(E_GAME_EVENT_TYPE kind);
std::shared_ptr<CashShopDropEventData> Find(E_GAME_EVENT_TYPE kind); // null if none runs
E_GAME_EVENT_TYPE OfFirstProducts(int product);                      // of the first shop
E_GAME_EVENT_TYPE OfLaterProducts(int product);                      // of all others

std::shared_ptr<Texture> Picture(E_GAME_EVENT_TYPE kind); // null before it is on the device
void Keep(const CashShopDropEventData& event, const Texture& picture);
void Show(Kit2dSpriteFromTexture& sprite, std::shared_ptr<Texture> picture);

} // namespace DropEvents
