/*
 * Offers two ways to the nightmare map and closes at once, with a message, when no season is
 * running. UsePortalItem asks first and uses the item only after a yes, while AutoMove sends the
 * character walking. Both end in CloseAll, which also closes the menu.
 */
#include "features/quests/NightmareNavigatingUI.h"

#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/RemainTimeText.h"
#include "user/character/OwnData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

COMPONENT(NightmareNavigatingUI);

static constexpr int PortalItem = 42082, EntryMap = 32000;
static constexpr int NoSeasonText = 269469, NoItemText = 269467, UseText = 269468, HeldCountText = 269484;

void NightmareNavigatingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("remainTimeText", remainTimeText);
    f("portalItemCountText", portalItemCountText);
    f.Action("UsePortalItem", &NightmareNavigatingUI::UsePortalItem);
    f.Action("AutoMove", &NightmareNavigatingUI::AutoMove);
}

// Counts afresh on each call, so the question in UsePortalItem shows the present number even if
// the window's text is older.
static std::string HeldText() {
    const int held = OwnData().CharItemInfo.GetUserItemCount(PortalItem);
    return "(" + FilledText(HeldCountText, {{"{count}", Format("{0:n0}", held)}}) + ")";
}

void NightmareNavigatingUI::SetScreen(const OpenRequest&) {
    const AccountNightmareInfo& season = AccountDataManager::Instance()->NightmareInfo;
    // Returns before the remaining time is set, since there is no running season to count down.
    if (season.GetNightmareType() == NightmareType::NotInProgress) {
        OrvaneUIManager::YesPopup(NoSeasonText);
        return Close();
    }
    remainTimeText->Until(season.GetNextPeriodTime());
    portalItemCountText->SetText(HeldText());
}

void NightmareNavigatingUI::UsePortalItem() {
    const auto item = OwnData().CharItemInfo.GetUserItem(PortalItem);
    // Without the item only a message appears; the window stays open, so walking can still be
    // chosen.
    if (!item) return OrvaneUIManager::YesPopup(NoItemText);
    const std::string question = FilledText(UseText, {{"{item_name}", item->GetName()}});
    // The answer comes after this method has returned, so the callback keeps its own copy of
    // `item`. Declining uses nothing and leaves the window open.
    OrvaneUIManager::YesNoPopup(question + " " + HeldText(), Bound(this, [this, item] {
                                    item->ItemConsumer->Use();
                                    CloseAll();
                                }));
}

void NightmareNavigatingUI::AutoMove() {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    const auto player = OwnCharacter();
    // An unknown current map counts as being elsewhere, so the walk still starts. On the entry map
    // itself, or without a character, the windows just close.
    if (player && (!here || here->MapIndex != EntryMap))
        player->playerAI->StartAutoMove(std::make_shared<MapNodeXYLeap>(EntryMap), AUTO_TYPE::MOVING);
    CloseAll();
}

void NightmareNavigatingUI::CloseAll() {
    Close();
    CommonUtil::CloseUIByType(UIControlType::BFMenuUI);
}
