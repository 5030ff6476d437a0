/*
 * Fills a monster's slot from its row in the book and shows how far its registration has come.
 * Init sets the fixed parts and ends with SetRegisterable, which can be called again by itself
 * when the count or the cards change. The row is kept as a pointer and not owned, so it must
 * outlive the slot.
 */
#include "features/events/books/MonsterBookSlotTemplate.h"

#include "features/events/books/MonsterBookCounts.h"
#include "game/Window.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/monsters/MonsterBookData.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "user/items/CharacterItemInfo.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(MonsterBookSlotTemplate);

static constexpr int RegisterText = 260039, ProgressText = 262917;

void MonsterBookSlotTemplate::NameFields(Fields& f) {
    f("background", background);
    f("iconGO", iconGO);
    f("nameTMesh", nameTMesh);
    f("mapTMesh", mapTMesh);
    f("registerableTMesh", registerableTMesh);
    f("registerableGO", registerableGO);
    f("maxRegisterGO", maxRegisterGO);
    f.Action("Touch", &MonsterBookSlotTemplate::Touch);
}

void MonsterBookSlotTemplate::Init(const MonsterBookData& row, const MAPDATA* map,
                                   std::function<void(MonsterBookSlotTemplate&)> touch) {
    data = &row;
    onTouch = std::move(touch);
    const MonsterGameData* monster = MonsterDataManager::Instance()->GetMobData(row.monster_id);
    SlotIn(icon, iconGO).Init(monster, "");
    icon->FitTo(62);
    nameTMesh->SetText(monster->name);
    mapTMesh->SetText(map ? map->Name : "");
    SetRegisterable();
}

void MonsterBookSlotTemplate::SetRegisterable() {
    const int count = MonsterBookCount(*data), most = data->sucess_max;
    // A count above the maximum also counts as complete. With 3 of 5 the progress text shows both
    // numbers; from 5 on, the fixed text replaces it.
    const bool isComplete = count >= most;
    background->SetSprite(isComplete ? "c_window_93" : "c_window_71");
    registerableTMesh->SetText(isComplete ? cText::GetText(RegisterText)
                                          : FilledText(ProgressText, {{"{count}", count}, {"{max_count}", most}}));
    maxRegisterGO->SetActive(isComplete);
    // The number of cards needed depends on how often the monster has been registered, so it is
    // asked for again each time.
    registerableGO->SetActive(!isComplete &&
                              OwnData().CharItemInfo.GetUserItemCount(data->need_item_id) >= data->Cards(count));
}

void MonsterBookSlotTemplate::Touch() {
    // Empty until Init, and calling an empty function would throw.
    if (onTouch) onTouch(*this);
}

void MonsterBookSlotTemplate::OnDestroy() { ReleaseSlot(icon); }
