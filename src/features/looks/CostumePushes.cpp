#include "features/looks/CostumePushes.h"

#include "engine/PerRun.h"
#include "game/character/player/CharacterManager.h"
#include "game/hub/FieldPush.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/CostumePart.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static PerRun<std::shared_ptr<Signal<>>> bought;

Signal<>& CostumePushes::OnBuyAllBeauty() {
    if (!*bought) *bought = std::make_shared<Signal<>>();
    return **bought;
}

// How other players look. A look chosen from the costume book is treated like that of a worn item.

FIELD_PUSH(RESULT_COSTUME_APPEAR_CHANGE, OnReceiveAppearCostumeChange) {
    const RecordReader read("costume change", *push);
    const auto character = CharacterManager::Instance()->GetUserCharacterData(read.Get<int>("1"));
    const CostumePart* part = CostumePart::Of(ITEM_POS{read.Get<uint8_t>("2")});
    if (!character || !part) return;
    const AppearanceValue look = AppearanceValue::Of(read.Get<int>("3"));
    part->Wear(*character, look.code > 0 ? look : AppearanceValue{0, part->Worn(*character).color});
}

FIELD_PUSH(BUY_ALL_BEAUTY, OnReceiveBuyAllBeauty) {
    const RecordReader read("beauty purchase", *push);
    const int cid = read.Get<int>("c"), dia = read.Get<int>("ud");
    const bool face = read.Has("2"), hair = read.Has("3"), color = read.Has("4");
    const auto newFace = read.Get<uint8_t>("2"), newHair = read.Get<uint8_t>("3"), newColor = read.Get<uint8_t>("4");

    const bool isOwn = IsOwnCharacter(cid);
    const auto buyer = isOwn ? FindOwnData() : CharacterManager::Instance()->GetUserCharacterData(cid);
    if (!buyer) return;
    if (isOwn) DeductPrice(PayType::DIA, dia);
    if (face) buyer->SetFace(newFace);
    if (hair) buyer->SetHair(newHair);
    if (color) buyer->SetHair_color(newColor);
    if (isOwn) CostumePushes::OnBuyAllBeauty()();
}
