#pragma once
#include "ground/net/AssetbundleQuality.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class Kit2dUIItem;

/// For COMMON_POPUP_SELECT_FX_QUALITY. The back key closes the popup without choosing anything.
struct CommonPopup_Select_FxQuality : UICreateData {
    CommonPopup_Select_FxQuality(int memoryMB, std::function<void(AssetbundleQuality)> onSelect)
        : MemoryMB(memoryMB), onSelect(std::move(onSelect)) {}
    int MemoryMB;
    std::function<void(AssetbundleQuality)> onSelect;
};

/// Asks which quality of pictures and effects to download. The suggestion depends on the device's memory.
class PopupSelectFxQuality : public OrvaneUIPopup {
public:
    Ref<Kit2dUIItem> SelectHigh, SelectMid, SelectLow; // the first child of each is its tick
    Ref<Kit2dUIItem> SelectBtn;
    Ref<CustomTextMesh> MemoryText;

    static std::string ConvertGigaByte(int megaBytes);
    void SetQuality(AssetbundleQuality quality);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override {
        Close();
        return false;
    }
    void NameFields(Fields& f) override;

private:
    std::array<std::pair<Ref<Kit2dUIItem>, AssetbundleQuality>, 3> Choices() const;

    AssetbundleQuality selectedQuality{};
};
