#include "features/events/dice/ConnectRewardBoardCell.h"

#include "game/Window.h"
#include "ground/data/tables/events/ConnectRewardData.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(ConnectRewardBoardCell);

static GiftData GiftOf(const ConnectRewardData& row) {
    return {static_cast<uint8_t>(row.reward_type), row.reward_id, row.reward_size};
}

void ConnectRewardBoardCell::NameFields(Fields& f) {
    f("start", start);
    f("sprite", sprite);
    f("center_tMesh", center_tMesh);
    f("right_tMesh", right_tMesh);
    f("uiItem", uiItem);
}

void ConnectRewardBoardCell::OnWake() { uiItem->OnClick.Add(this, &ConnectRewardBoardCell::OnClick); }

void ConnectRewardBoardCell::Init(const ConnectRewardData& row) {
    data = &row;
    const bool isStart = row.pos == 0;
    start->SetActive(isStart);
    sprite->Object().SetActive(!isStart);
    const GiftData gift = GiftOf(row);
    if (!isStart) CommonUtil::SetGiftDataToSprite(sprite, gift);
    const bool isCounted = !isStart && gift.item_count > 1;
    const bool isThing = gift.Kind() == E_GIFT_TYPE::ITEM || gift.Kind() == E_GIFT_TYPE::PET;
    right_tMesh->SetText(isCounted && isThing ? Format("x{0}", gift.item_count) : "");
    center_tMesh->SetText(isCounted && !isThing ? TextOf(gift.item_count) : "");
}

void ConnectRewardBoardCell::OnClick() {
    if (data && data->pos != 0) DescribedUI::Instance()->ShowDescribed(GiftOf(*data), uiItem->TouchPos(), false);
}
