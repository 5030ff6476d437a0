/*
 * Lets the player pick a download quality, starting from the one suggested for the device's
 * memory. A click on a choice only moves the tick and changes selectedQuality; the confirm button
 * hands that value to the caller and closes the popup.
 */
#include "app/settings/PopupSelectFxQuality.h"

#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(PopupSelectFxQuality);

void PopupSelectFxQuality::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("SelectHigh", SelectHigh);
    f("SelectMid", SelectMid);
    f("SelectLow", SelectLow);
    f("SelectBtn", SelectBtn);
    f("MemoryText", MemoryText);
}

// Init and SetQuality both walk this list, so button and quality are paired in one place.
std::array<std::pair<Ref<Kit2dUIItem>, AssetbundleQuality>, 3> PopupSelectFxQuality::Choices() const {
    using enum AssetbundleQuality;
    return {{{SelectHigh, High}, {SelectMid, Mid}, {SelectLow, Low}}};
}

// Dividing by a double keeps the fraction: 1536 becomes 1.50 GB.
std::string PopupSelectFxQuality::ConvertGigaByte(int megaBytes) { return Format("{0:F2} GB", megaBytes / 1024.0); }

void PopupSelectFxQuality::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    const auto& uiData = RequestAs<CommonPopup_Select_FxQuality>(data);
    MemoryText->SetText(ConvertGigaByte(uiData.MemoryMB));
    SetQuality(AssetbundleQualityConfig::DecideByMemory(uiData.MemoryMB));
    for (const auto& [button, quality] : Choices())
        dis.Add(OnClickAsObservable(button).Subscribe(this, [this, quality] { SetQuality(quality); }));
    // onSelect is copied into the handler, as uiData is a reference to a request that may be gone
    // by the time of the click.
    dis.Add(OnClickAsObservable(SelectBtn).Subscribe(this, [this, onSelect = uiData.onSelect] {
        onSelect(selectedQuality);
        Close();
    }));
    ShowUI();
}

void PopupSelectFxQuality::SetQuality(AssetbundleQuality quality) {
    selectedQuality = quality;
    for (const auto& [button, own] : Choices()) button->Object().Child(0)->SetActive(own == quality);
}
