#include "game/npc/NpcAutoUI.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "game/npc/NPCManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/data/tables/npcs/NpcKind.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(NpcAutoUI);

using Npcs = std::vector<NpcAutoSlot::SlotData>;

/// The map's visible NPCs, in descending order of their numbers.
static Npcs GetStageNPCs() {
    Npcs npcs;
    for (const auto& npc : NPCManager::Instance()->GetNpcControlList())
        if (const auto& event = npc->MapEvtData;
            event && event->isExistObjectImg && event->evtSubType == eEventSubType::EXEC_USER)
            npcs.push_back({npc->npcNo, npc->NpcDat});
    std::ranges::sort(npcs, std::greater(), &NpcAutoSlot::SlotData::EventID);
    return npcs;
}

/// One NPC of each kind, most important first. Tailors are left out if there is a smith, whose entry looks the same.
static Npcs OneOfEachKind() {
    const auto kindOf = [](const NpcAutoSlot::SlotData& npc) { return npc.NPCDatas->type; };
    Npcs kinds;
    for (const auto& npc : GetStageNPCs())
        if (!std::ranges::count(kinds, kindOf(npc), kindOf)) kinds.push_back(npc);
    if (std::ranges::count(kinds, eNPCEventType::CRAFT_EQUIP, kindOf))
        std::erase_if(kinds, [&](const auto& npc) { return kindOf(npc) == eNPCEventType::CRAFT_COSTUME; });
    std::ranges::stable_sort(kinds, std::greater(), [&](const auto& npc) { return NpcKind::Of(kindOf(npc)).priority; });
    return kinds;
}

static int MapIndex() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }

void NpcAutoUI::OnWake() {
    BackKeyCloses::AddTo(*subPopup, [this] { HideDetailPopup(); });
}

void NpcAutoUI::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    HideDetailPopup();
}

void NpcAutoUI::SetScreen(const OpenRequest&) {
    for (const Slot& slot : std::exchange(SlotList, {})) DestroyNow(Ref(&slot->Object()));
    for (const auto& npc : OneOfEachKind())
        SlotList.emplace_back(Instantiate(mainTemplate, scrollArea->contentContainer))
            ->Init(npc, MapIndex(), Bound(this, [this](Slot slot) { ShowDetailPopup(slot); }));
}

void NpcAutoUI::ShowDetailPopup(Slot slot) {
    const eNPCEventType kind = slot->Data.NPCDatas->type;
    for (const Slot& each : std::exchange(DetailSlotList, {})) DestroyNow(Ref(&each->Object()));
    subPopup->SetActive(true);
    subTitleTMesh->SetText(cText::GetText(NpcKind::Of(kind).nameId));
    Slot lookedFor;
    for (const auto& npc : GetStageNPCs()) {
        if (npc.NPCDatas->type != kind) continue;
        const Slot entry = DetailSlotList.emplace_back(Instantiate(subTemplate, scrollAreaDetail->contentContainer));
        entry->Init(npc, MapIndex(), Bound(this, [this](Slot) { Close(); }));
        if (npc.EventID == FindNPCNum) lookedFor = entry;
    }
    const bool noChoice = DetailSlotList.size() == 1;
    OnSetPetRoom(noChoice ? nullptr : lookedFor);
    if (noChoice) DetailSlotList[0]->BtnClickEvent();
}

void NpcAutoUI::HideDetailPopup() { subPopup->SetActive(false); }

void NpcAutoUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollArea", scrollArea);
    f("scrollAreaDetail", scrollAreaDetail);
    f("mainTemplate", mainTemplate);
    f("subTemplate", subTemplate);
    f("subPopup", subPopup);
    f("subTitleTMesh", subTitleTMesh);
    f.Action("HideDetailPopup", &NpcAutoUI::HideDetailPopup);
}
