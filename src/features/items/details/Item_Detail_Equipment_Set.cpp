#include "features/items/details/Item_Detail_Equipment_Set.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"

static constexpr int NoSetText = 261484;
static constexpr int SetNameText = 262660;
static constexpr int SetPiecesText = 262661;

COMPONENT(Item_Detail_Equipment_Set);

using Item = std::shared_ptr<UserItemData>;

static constexpr Color32 SET_03{238, 90, 103}, SET_04{210, 165, 163}; // active and inactive bonuses
static constexpr float SlotWidth = 56;                                // in pixels

void Item_Detail_Equipment_Set::NameFields(Fields& f) {
    f("m_trCommonSlotPos", m_trCommonSlotPos);
    f("SetDetailOptionName", SetDetailOptionName);
    f("SetOption", SetOption);
    f("SetExistGO", SetExistGO);
}

int Item_Detail_Equipment_Set::CalculateSetCount(int setID) {
    const auto worn = std::ranges::count_if(OwnData().CharItemInfo.UserItemList(), [=](const Item& item) {
        return item->IsEquipped() && item->m_Data && item->m_Data->m_nSetTableId == setID;
    });
    return worn < 2 ? 0 : static_cast<int>(worn);
}

void Item_Detail_Equipment_Set::Init(Item data) {
    const int setID = data->m_Data->m_nSetTableId;
    SetExistGO->SetActive(setID > 0);
    if (setID < 1) return SetDetailOptionName->SetText(cText::GetText(NoSetText));
    data->IsSetOptionOn = false; // removes the "new" mark
    ShowPieces(*data->m_Data);
    ShowBonuses(*data->m_Data);
}

Ref<CommonSlot> Item_Detail_Equipment_Set::Slot(size_t place) {
    m_CommonSlotList.resize(m_trCommonSlotPos.size());
    auto& slot = m_CommonSlotList[place];
    if (!slot) {
        slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
        slot->SetParent(m_trCommonSlotPos[place]);
        slot->Object().SetLocalPosition({});
    }
    return slot;
}

void Item_Detail_Equipment_Set::Release() { SlotPoolManager::Instance()->RemoveInstanceList(m_CommonSlotList); }

static void ShowDescription(Ref<CommonSlot> slot) {
    const int id = slot->m_Data_Item->m_nItemId();
    DescribedUI::Instance()->ShowDescribed(GiftType::ITEM, id, 1, slot->Object().Position(), true);
}

/// Returns the equipped item, or else one that the player owns, or else null.
static Item OwnOf(const std::vector<const ItemGameData*>& kinds) {
    Item own;
    for (const Item& item : OwnData().CharItemInfo.UserItemList()) {
        if (std::ranges::find(kinds, item->m_Data) == kinds.end()) continue;
        if (item->IsEquipped()) return item;
        if (!own) own = item;
    }
    return own;
}

// Items of the same type share a slot, since only one of them can be equipped.
void Item_Detail_Equipment_Set::ShowPieces(const ItemGameData& item) {
    std::vector<std::vector<const ItemGameData*>> groups;
    for (const ItemGameData* each : ItemDataManager::Instance()->GetItemListBySetID(item.m_nSetTableId)) {
        const auto sameType = [&](const auto& group) { return group.front()->m_nItemType == each->m_nItemType; };
        const auto group = std::ranges::find_if(groups, sameType);
        if (group == groups.end()) groups.push_back({each});
        else group->push_back(each);
    }
    for (size_t i = 0; i < m_trCommonSlotPos.size(); i++) {
        m_trCommonSlotPos[i]->SetActive(i < groups.size());
        if (i >= groups.size()) continue;
        const Item own = OwnOf(groups[i]);
        const auto slot = Slot(i);
        const auto alike = std::ranges::find(groups[i], item.m_nItemGrade, &ItemGameData::m_nItemGrade);
        if (own) slot->Init(own, ShowDescription);
        else slot->Init(item.IsCostume() && alike != groups[i].end() ? *alike : groups[i].front(), ShowDescription);
        if (own && item.IsCostume())
            slot->Show(std::make_shared<UserItemSlot>(own, UserItemSlot::ViewSetting{.showEquiped = true}));
        slot->FitTo(SlotWidth);
        slot->SetMask(!own);
    }
}

void Item_Detail_Equipment_Set::ShowBonuses(const ItemGameData& item) {
    constexpr int noOption = 100; // some costume sets have no bonus
    const auto tables = BuffDataManager::Instance();
    const auto stored = tables->GetSetTableData(item.m_nSetTableId);
    std::vector<SetTableData> rows(stored.begin(), stored.end());
    const std::string name = rows.empty() ? "" : rows[0].set_name;
    if (item.IsCostume()) std::erase_if(rows, [](const auto& row) { return row.set_option_index == noOption; });
    SetDetailOptionName->SetText(rows.empty() ? name : FilledText(SetNameText, {{"{set_name}", name}}));

    const int worn = CalculateSetCount(item.m_nSetTableId);
    for (size_t i = 0; i < SetOption.size(); i++) {
        if (i >= rows.size()) {
            SetOption[i]->SetText("");
            continue;
        }
        SetOption[i]->SetText(
            FilledText(SetPiecesText,
                       {{"{set_count}", rows[i].set_count},
                        {"{option_name}", tables->GetOptionData(rows[i].set_option_index)->GetOptionString(false)}}));
        SetOption[i]->SetColor(worn >= rows[i].set_count ? SET_03 : SET_04);
    }
}
