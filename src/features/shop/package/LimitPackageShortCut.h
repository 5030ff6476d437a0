#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

#include <set>

class CustomTextMesh;

/// A button on the HUD that leads to limited-time packages, and counts down to the end of the first offer.
class LimitPackageShortCut : public Component {
public:
    Ref<CustomTextMesh> _timeText;
    /// Sets the times at which offers end, in server time. Shows the button unless the earliest has passed.
    void SetTimeOut(const std::set<DateTime>& times);
    void OnClicked();
    void Init(); // hidden until the server announces an offer
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void Show(bool on);
    std::set<DateTime> _timeOuts;
};
