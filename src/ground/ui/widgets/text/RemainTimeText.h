#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "ground/data/texts/ValueTexts.h"

class CustomTextMesh;

/// Shows in its object's text, in words, how much time is left until a certain server time.
class RemainTimeText : public Component {
public:
    int textId = ValueTexts::TimeLeft;

    void Until(DateTime moment);
    /// Adds the component to a text whose template doesn't have one.
    static void Keep(CustomTextMesh& text, int textId, DateTime until);
    /// The start of the server's next day.
    static DateTime NextDay();

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<CustomTextMesh> text;
    DateTime end;
    std::string shown;
    bool isRunning = false;
};
