/*
 * Each frame, the button adds up the player's motion items, shows the total and covers itself
 * while no motion can be played. A tap sends a request for one item from the first stack, or
 * offers a walk to the seller if there is none. The count and the next item are rebuilt from the
 * user's item list each time, so nothing here subtracts a used item.
 */
#include "features/social/motion/SocialMotionSlotUI.h"

#include "game/Window.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"

COMPONENT(SocialMotionSlotUI);

static constexpr int Seller = 2204, TextGoThere = 263794;

void SocialMotionSlotUI::NameFields(Fields& f) {
    f("btnSocialMotionSlot", btnSocialMotionSlot);
    f("textCount", textCount);
    f("mask", mask);
}

void SocialMotionSlotUI::OnWake() { btnSocialMotionSlot->Init(this, &SocialMotionSlotUI::OnClickSlot); }

bool SocialMotionSlotUI::CantUse() const {
    const auto own = OwnCharacter();
    return !isRequesting.IsOpen() || !SocialMotionManager::Instance()->isTouchAvaliable(false) ||
           !own->playerSocialMotion->CanPlaySocialMotion();
}

// Resets both results first, so that missing data gives a count of 0 and no next item. Stacks of 3
// and 5 give 8, with the first stack as the next item.
void SocialMotionSlotUI::CalculateData() {
    count = 0;
    nextItem = nullptr;
    const auto own = FindOwnData();
    if (!own) return;
    for (const auto& stack : own->CharItemInfo.GetUserItemListByType(ItemType::MOTION_ITEM)) {
        count += stack->m_nItemCount;
        if (!nextItem) nextItem = stack;
    }
}

void SocialMotionSlotUI::OnFrame() {
    const int before = count;
    CalculateData();
    // An empty text is also filled, since a first count of 0 equals the initial value and wouldn't
    // pass as a change.
    if (count != before || textCount->Text().empty()) textCount->SetText(std::to_string(count));
    mask->SetActive(CantUse());
}

void SocialMotionSlotUI::OnClickSlot() {
    if (CantUse()) return;
    // Looks again at the moment of the tap, since the stack found in the last frame may be gone.
    CalculateData();
    if (!nextItem) return AskToWalk();
    // The server sends its reply to all players on the map. That message plays the motion and uses up the item.
    isRequesting.Ask(Protocol::REQUEST_SNS_MOTION,
                     Keys({{"1", static_cast<int16_t>(nextItem->m_Data->m_nMinValue)}, {"2", nextItem->GetSequence()}}),
                     {});
}

void SocialMotionSlotUI::AskToWalk() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map) return;
    // The answer comes later, so the map index is copied and the character is looked up again
    // then.
    OrvaneUIManager::YesNoPopup(cText::GetText(TextGoThere), [mapIndex = map->MapIndex] {
        if (const auto own = OwnCharacter())
            own->playerAI->StartAutoMove(std::make_shared<MapNodeEventLeap>(mapIndex, eMAPEVENTType::NPC, Seller),
                                         AUTO_TYPE::MOVING);
    });
}
