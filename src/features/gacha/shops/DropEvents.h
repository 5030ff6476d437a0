#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"

#include <functional>
#include <memory>

class Kit2dSpriteFromTexture;
class Texture;
struct CashShopDropEventData;

/// Events that add prizes to the gacha draws. The shops show their pictures.
namespace DropEvents {

bool IsRunning(E_GAME_EVENT_TYPE kind);
std::shared_ptr<CashShopDropEventData> Find(E_GAME_EVENT_TYPE kind); // null if there is no current event
// the event that can add prizes to a product of the first gacha shop
E_GAME_EVENT_TYPE OfFirstProducts(int product);
// the event that can add prizes to a product of any other gacha shop
E_GAME_EVENT_TYPE OfLaterProducts(int product);

std::shared_ptr<Texture> Picture(E_GAME_EVENT_TYPE kind); // null until the picture has been downloaded
void Keep(const CashShopDropEventData& event, const Texture& picture);
void Show(Kit2dSpriteFromTexture& sprite, std::shared_ptr<Texture> picture);

} // namespace DropEvents
