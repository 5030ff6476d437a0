#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

class CustomTextMesh;

/// Writes into its object's text how many days, hours and minutes are left until a moment of the server's clock.
class RemainTimeText : public Component {
public:
    int textId = 262716;

    void Until(DateTime moment);
    /// When the server's next day begins.
    static DateTime NextDay();

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<CustomTextMesh> text;
    DateTime end;
    std::string shown;
    bool isRunning = false;
};
