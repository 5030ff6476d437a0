#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

#include <set>

class CustomTextMesh;

/// The button over the field that leads to packages on offer for a limited time, and counts down to the first end.
class LimitPackageShortCut : public Component {
public:
    Ref<CustomTextMesh> _timeText;
    /// More ends, by the server's clock. It shows unless the earliest has passed.
    void SetTimeOut(const std::set<DateTime>& times);
    void OnClicked();
    void Init(); // hides it until there is news
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void Show(bool on);
    std::set<DateTime> _timeOuts;
};
