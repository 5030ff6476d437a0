/*
 * Builds a page of skill slots from table rows and the packed levels. Init stores the rows, makes
 * the slots and calls Refresh, which unpacks the levels, gives each slot its row and needs, and
 * draws the lines. A click goes through ClickedSlot to the window's popup, whose callback raises
 * the slot's level; the slot's signal then leads to OnPressLvUp. GetNewData packs the levels
 * again. Refresh copies OnCheckRemainPoint to the slots, so the window must set it before that.
 */
#include "features/growth/characteristics/CharacteristicPage.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(CharacteristicPage);

void CharacteristicPage::NameFields(Fields& f) {
    f.Optional("Title", Title);
    f("VBars", VBars);
    f("HBars", HBars);
    f("EmptySlots", EmptySlots);
    f("slotTemplate", slotTemplate);
    f("scrollArea", scrollArea);
}

void CharacteristicPage::Init(int64_t levels, Rows rows) {
    pageData = std::move(rows);
    if (pageData.empty()) return;
    pageNum = pageData.front()->page;
    if (Title) Title->SetText(Constants::GetCharacteristicPageName(JobBaseType{pageData.front()->job}, pageNum));
    CreateSlots();
    Refresh(levels);
}

void CharacteristicPage::CreateSlots() {
    for (const auto& old : std::exchange(slotDataList, {})) Destroy(&old->Object());
    for (const CharacteristicData* row : pageData) {
        // The first-level row stands for the whole position, so a skill with five rows gets one
        // slot. Cells beyond the grid are skipped.
        if (row->level != 1 || row->ui_pos_x >= EmptySlots.size()) continue;
        const auto slot = slotDataList.emplace_back(Instantiate(slotTemplate, EmptySlots[row->ui_pos_x]));
        slot->Object().SetActive(true);
        slot->Object().SetLocalPosition({});
        slot->Pos = row->pos;
        slot->OnClicked = Bound(this, [this](Ref<CharacteristicSlot> clicked, CharacteristicSlot::Apply apply) {
            ClickedSlot(clicked, apply);
        });
    }
}

/// If the table has no row for that level, returns the position's highest one below it.
const CharacteristicData* CharacteristicPage::RowOf(int pos, int level) const {
    const CharacteristicData* best = nullptr;
    // With rows for levels 1 to 3, level 5 gives row 3, and level 0 gives row 1, so an unlearned
    // skill still has data.
    for (const CharacteristicData* row : pageData)
        if (row->pos == pos && row->level <= std::max(level, 1) && (!best || row->level > best->level)) best = row;
    return best;
}

Ref<CharacteristicSlot> CharacteristicPage::SlotAt(int pos) const {
    const auto found = std::ranges::find(slotDataList, pos, [](const auto& slot) { return int{slot->Pos}; });
    return found == slotDataList.end() ? nullptr : *found;
}

void CharacteristicPage::Refresh(int64_t levels) {
    posData = levels;
    currPageUsedPoint = 0;
    float length = 0;
    for (const auto& bars : {VBars, HBars})
        for (const auto& bar : bars) bar->SetActive(false);
    for (const auto& slot : slotDataList) {
        slot->Lv = GetSkillLevel(levels, slot->Pos);
        slot->OnCheckRemainPoint = OnCheckRemainPoint;
        // Drops the handlers of the last Refresh, which would otherwise count each level-up twice.
        slot->OnAfterLvUp.Clear();
        slot->OnAfterLvUp.Add(this, [this] {
            currPageUsedPoint++;
            if (OnPressLvUp) OnPressLvUp();
        });
        currPageUsedPoint = static_cast<uint8_t>(currPageUsedPoint + slot->Lv);
        slot->Data = RowOf(slot->Pos, slot->Lv);
        length += slot->Data->pos;
    }
    scrollArea->SetContentLength(length);
    // This is a second loop because Init reads the levels of other slots and adds handlers to
    // their signals, which the first loop would still overwrite or clear.
    for (const auto& slot : slotDataList) {
        AddLines(*slot);
        const auto need = [&](int pos) { return pos == NoNeed ? nullptr : SlotAt(pos); };
        slot->Init(need(slot->Data->need_characteristic_pos1), need(slot->Data->need_characteristic_pos2));
    }
    // Slots can share bars, and Init paints a slot's bars as not learned, so the learned ones are
    // painted after all of them.
    RefreshSlotLine();
}

void CharacteristicPage::RefreshSlotLine() {
    for (const auto& slot : slotDataList)
        if (slot->Lv != 0) slot->RefreshLine(true);
}

void CharacteristicPage::ClickedSlot(Ref<CharacteristicSlot> slot, const CharacteristicSlot::Apply& apply) {
    if (ShowPopup) ShowPopup(slot, apply);
}

int64_t CharacteristicPage::GetNewData() const {
    // Starts from zero because Set only adds bits; a position without a slot stays 0.
    PackedLevels levels;
    for (int pos = 0; pos < PackedLevels::Positions; pos++)
        if (const auto slot = SlotAt(pos)) levels.Set(pos, slot->Lv);
    return levels.word;
}

/// Draws a line from each required slot: down, across just above this slot, and down into it. Requirements that aren't
/// higher up get no line.
void CharacteristicPage::AddLines(CharacteristicSlot& slot) const {
    slot.connectionLine.clear();
    const int x = slot.Data->ui_pos_x % Columns, y = slot.Data->ui_pos_x / Columns;
    const auto add = [&](const std::vector<Ref<SceneObject>>& bars, int index) {
        if (index < 0 || index >= std::ssize(bars)) return;
        bars[index]->SetActive(true);
        slot.connectionLine.push_back(bars[index]);
    };
    for (const int pos : {slot.Data->need_characteristic_pos1, slot.Data->need_characteristic_pos2}) {
        const CharacteristicData* need = pos == NoNeed ? nullptr : RowOf(pos, 1);
        if (!need) continue;
        const int nx = need->ui_pos_x % Columns, ny = need->ui_pos_x / Columns;
        if (ny >= y || y >= RowsOfGrid) continue;
        // A slot in cell 12 (x = 2, y = 2) that needs cell 1 (nx = 1, ny = 0) lights VBars 19,
        // then HBars 5, then VBars 8 to 10. Since ny < y, y is at least 1 here and y - 1 isn't
        // negative.
        add(VBars, 8 * x + 2 * y - 1);
        for (int column = std::min(x, nx); column < std::max(x, nx); column++) add(HBars, 4 * (y - 1) + column);
        for (int k = 0; k <= 2 * (y - ny) - 2; k++) add(VBars, 8 * nx + 2 * ny + k);
    }
}
