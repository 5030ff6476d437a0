#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "ground/data/texts/ValueTexts.h"

class CustomTextMesh;

/// Writes into its object's text, in words, how long it is until a moment of the server's clock.
class RemainTimeText : public Component {
public:
    int textId = ValueTexts::TimeLeft;

    void Until(DateTime moment);
    /// For a text that its template doesn't give one.
    static void Keep(CustomTextMesh& text, int textId, DateTime until);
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
