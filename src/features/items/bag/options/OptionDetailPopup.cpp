#include "features/items/bag/options/OptionDetailPopup.h"

#include "features/items/bag/options/ObtainableOptions.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIScreen.h"

COMPONENT(OptionDetailPopup);
COMPONENT(OptionDetailSlot);

using TextLocalizerExtensions::GetReplacer;

Window_Option_Detail::Window_Option_Detail(const ItemGameData* data)
    : ScreenRequest(UIScreen::WINDOW_OPTION_DETAIL), data(data) {}

void OptionDetailSlot::NameFields(Fields& f) {
    f("textOption", textOption);
    f("textMin", textMin);
    f("textMax", textMax);
    f("fixedColor", fixedColor);
    f("normalColor", normalColor);
}

void OptionDetailSlot::Init(const OptionDetailSlotData& data) {
    textOption->SetText(GameObjectUtils::ColorForm(data.Name(), data.isFixed ? fixedColor : normalColor));
    textMin->SetText(data.Min());
    textMax->SetText(data.Max());
}

void OptionDetailPopup::NameFields(Fields& f) {
    PanelPopup::NameFields(f);
    f("textOption", textOption);
    f("scrollableArea", scrollableArea);
    f("slotTempalte", slotTempalte);
    f("fixedColor", fixedColor);
    f("normalColor", normalColor);
}

void OptionDetailPopup::SetScreen(const OpenRequest& data) { InitByData(RequestAs<Window_Option_Detail>(data).data); }

/// The number of option lines: fixed ones, and random ones.
static std::string Summary(const ObtainableOptions& options, Color fixedColor, Color normalColor) {
    const bool japan = Project::currentType() == ProjectType::Halden_Japan;
    const auto count = [&](int textId, int lines, Color color) {
        const std::string text = cText::GetText(japan ? ValueTexts::CountInBrackets : textId);
        const std::string filled = japan ? GetReplacer(text).AddValue("{count}", lines).Replace()
                                         : CommonUtil::ReplaceString(text, std::to_string(lines));
        return GameObjectUtils::ColorForm(filled, color);
    };
    const int candidates = options.fixedOptionTableCount, random = options.randOptionCount();
    std::string text = cText::GetText(ImproveTexts::EachPieceGets);
    if (candidates == 1) text += count(ImproveTexts::SureOptions, 1, fixedColor);
    if (candidates > 1) text += count(ImproveTexts::SomeOfThese, options.fixedOptionCount, fixedColor);
    if (!japan && options.fixedOptionCount > 0 && random > 0) text += ", ";
    if (random > 0) text += count(ImproveTexts::SomeOfThese, random, normalColor);
    if (options.totalOptionCount < 1) text += cText::GetText(ThingTexts::None);
    return text;
}

void OptionDetailPopup::InitByData(const ItemGameData* item) {
    const ObtainableOptions options(*item);
    textOption->SetText(Summary(options, fixedColor, normalColor));
    for (const auto& row : std::exchange(slotList, {})) DestroyNow(Ref(&row->Object()));
    for (const OptionDetailSlotData& option : options.optionList) {
        slotList.push_back(Instantiate(slotTempalte, scrollableArea->contentContainer));
        slotList.back()->Init(option);
    }
    scrollableArea->SetValue(0);
}
