#pragma once
#include "user/slots/ISlotShowableData.h"

/// Shows only the frame and the icon of other contents.
class SkinProfileSlot : public ISlotShowableData {
public:
    explicit SkinProfileSlot(std::shared_ptr<ISlotShowableData> listSlotData) : listSlotData(std::move(listSlotData)) {}
    std::optional<std::string> GetBackgroundStyle() const override { return listSlotData->GetBackgroundStyle(); }
    Icon<int> GetIconStyle() const override { return listSlotData->GetIconStyle(); }

private:
    std::shared_ptr<ISlotShowableData> listSlotData;
};
