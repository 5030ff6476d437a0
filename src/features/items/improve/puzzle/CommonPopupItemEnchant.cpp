#include "features/items/improve/puzzle/CommonPopupItemEnchant.h"

#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/jobs/PowerValueDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "user/items/UserItemData.h"

COMPONENT(CommonPopupItemEnchant);

using enum CommonPopup_ItemEnchant::itemType;
using GameObjectUtils::ColorForm;

static constexpr int EmptySocketText = 261995, NoOptionText = 261996, OwnOptionsText = 262685, OneOfText = 262686,
                     PiecePowerText = 262687, ItemPowerText = 262688;

void CommonPopupItemEnchant::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("titleTMesh", titleTMesh);
    f("warningTMesh", warningTMesh);
    f("nowOptionTMesh", nowOptionTMesh);
    f("changeOptionTMesh", changeOptionTMesh);
    f("battleLine", battleLine);
    f("battleTMesh", battleTMesh);
    f("arrowSprite", arrowSprite);
    f.Action("OnClickOK", &CommonPopupItemEnchant::OnClickOK);
}

std::string CommonPopupItemEnchant::OptionNow() const {
    std::string now;
    if (request->type == puzzle && request->preItem) now = request->preItem->m_ItemRandOption->GetOptionString(false);
    if (request->type == weapen && request->preItem && request->option) now = request->option->GetOptionString(false);
    return now.empty() ? cText::GetText(request->type == puzzle ? EmptySocketText : NoOptionText) : now;
}

std::string CommonPopupItemEnchant::OptionsThen() const {
    if (request->type == puzzle) return request->item->m_Data->m_ItemRandOption->GetOptionString(false);
    std::vector<std::string> lines;
    for (const BasicOptionData& line : request->item->m_BasicOptionDataList)
        if (line.IsValidOption() && line.option && !line.option->isError)
            lines.push_back(ColorForm(line.option->GetOptionString(line.m_nValue, false), HexColor::Detail_Blue));
    if (lines.empty())
        return request->preItem ? cText::GetText(OwnOptionsText)
                                : ColorForm(cText::GetText(NoOptionText), HexColor::Detail_Blue);
    std::string all = lines[0];
    for (size_t i = 1; i < lines.size(); ++i) all += "\n" + lines[i];
    if (lines.size() == 1) return all;
    return FilledText(OneOfText, {{ReplacingValueType::OPTION_NAME, all}});
}

int CommonPopupItemEnchant::PowerChange() const {
    const auto powerOf = [this](const ItemGameData* item) -> int {
        if (!item) return 0;
        if (request->type == weapen) return item->m_nAverValue / 10;
        const OptionGameData& option = *item->m_ItemRandOption;
        return static_cast<int>(PowerValueDataManager::Instance()->GetRateByOptionType(option.optionType) *
                                static_cast<float>(option.optionDefaultValue));
    };
    return powerOf(request->item->m_Data) - powerOf(request->preItem);
}

void CommonPopupItemEnchant::SetScreen(const OpenRequest& data) {
    RequestAs<Request>(data);
    request = std::static_pointer_cast<Request>(data);
    titleTMesh->SetText(request->item->m_Data->m_strName);
    warningTMesh->Object().SetActive(request->type == puzzle && request->preItem); // not for an empty socket
    nowOptionTMesh->SetText(OptionNow());
    changeOptionTMesh->SetText(OptionsThen());
    const int change = PowerChange();
    battleLine->SetActive(change != 0);
    battleTMesh->SetText(FilledText(request->type == puzzle ? PiecePowerText : ItemPowerText,
                                    {{ReplacingValueType::VALUE, FormatNumber(change, "n0")}}));
    GameObjectUtils::SetArrowIcon(arrowSprite, change > 0);
}

void CommonPopupItemEnchant::OnClickOK() {
    const auto agreed = request->OnClick;
    if (agreed) agreed();
    Close();
}
