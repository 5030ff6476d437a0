/*
 * Fills a panel with the bonuses of an item's sockets, one mark and one text line for each, and an
 * icon slot for the group of pieces the item is bound to. Init has to run first, since ShowPuzzle
 * and SlotPos both use the slot it creates. ShowPuzzle combines the levels stored in the item with
 * the group's rows in the tables, which name the option of a socket at a given level.
 */
#include "features/items/improve/puzzle/Item_Detail_PuzzleInfo.h"

#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

COMPONENT(Item_Detail_PuzzleInfo);

static constexpr int EmptyText = 269613;
static constexpr char EmptyMark[] = "c_icon_92", FilledMark[] = "c_icon_93";

// Types 1 to 3 map to consecutive sprites, so type 2 gives 515 + 2 - 1 = 516. Other types give an
// empty icon.
ISlotShowableData::Icon<int> PuzzleSlotData::GetIconStyle() const {
    constexpr int firstSprite = 515; // sprites for weapons, armour and accessories
    const int type = group.puzzleType;
    if (type < 1 || type > 3) return {};
    return {OrvaneUIManager::Instance()->CommonUICollectionData(), firstSprite + type - 1};
}

void Item_Detail_PuzzleInfo::NameFields(Fields& f) {
    f("slotRoot", slotRoot);
    f("slotWidth", slotWidth);
    f("labelIcons", labelIcons);
    f("optionTexts", optionTexts);
}

void Item_Detail_PuzzleInfo::Init() {
    // A repeated call keeps the slot made by the first one.
    if (slot) return;
    slot = Instantiate(CommonSlotTemplate(), slotRoot);
    slot->Object().SetLocalPosition({});
    slot->FitTo(slotWidth);
}

Vector3 Item_Detail_PuzzleInfo::SlotPos() const { return slot->Object().Position(); }

void Item_Detail_PuzzleInfo::ShowPuzzle(std::shared_ptr<UserItemData> item) {
    const auto show = [this](size_t i, const char* mark, const std::string& text) {
        labelIcons[i]->SetSprite(mark);
        optionTexts[i]->SetText(text);
    };
    // Group 0 has no piece bound to it, so the lines get the same placeholder and the tables
    // aren't consulted.
    if (item->m_PuzzleGroupId() == 0) {
        slot->Init_TempSlot();
        for (size_t i = 0; i < optionTexts.size(); ++i)
            show(i, EmptyMark, Format("[AA8FAA8F]{0}[/c]", cText::GetText(EmptyText)));
        return;
    }
    const auto levels = ItemDataManager::Instance()->PuzzleData.All(item->m_PuzzleGroupId());
    if (levels.empty()) return;
    // One index serves the icons, the texts, the item's sockets and the options of a row, so all
    // four must keep the same order.
    for (size_t i = 0; i < optionTexts.size(); ++i) {
        const PuzzleEnchantInfo socket = item->PuzzleEnchantInfos[i];
        const auto row = std::ranges::find(levels, socket.Level, &PuzzleData::PuzzleLevel);
        if (row == levels.end()) continue;
        const OptionGameData& option = *BuffDataManager::Instance()->GetOptionData(row->OptionInfos[i].OptionIndex);
        // A socket that hasn't grown yet still has an option from the row for level 0. Its
        // description is shown without a value.
        if (socket.Level == 0) {
            show(i, EmptyMark, Format("[997F997F]Lv- {0}[/c]", option.desc));
            continue;
        }
        std::string name, value;
        option.GetOptionStr(socket.Accumulation, name, value);
        show(i, FilledMark, Format("[F60FF60F]Lv{0} {1} +{2}[/c]", socket.Level, name, value));
    }
    slot->Init(CommonSlot::Showable(std::make_shared<PuzzleSlotData>(levels[0])),
               [this, name = levels[0].puzzle_name_id](Ref<CommonSlot>) {
                   SimpleDescribedUI::Instance()->Show(cText::GetText(name, "TEXT_ERROR"),
                                                       SlotPos() + Vector3(0, 0, -5),
                                                       SimpleDescribedUI::ShowingAnchor::UpperRight, true);
               });
}
