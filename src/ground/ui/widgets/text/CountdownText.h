#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

#include <functional>
#include <string>

class CustomTextMesh;

/// Writes into its object's text how long it is until a moment of the server's clock (Kit/Countdown).
///     left->Until(sale.end, [this] { Refresh(); });
class CountdownText : public Component {
public:
    int textId = 0; // of a text around the "{time}"; 0 for the time alone

    void Until(DateTime end, std::function<void()> whenOver = {});
    void Last(TimeSpan span, std::function<void()> whenOver = {});
    void Stop() { running = false; } // the text stays
    TimeSpan Left() const;           // never below zero

    /// "2 d 3 h", "3:07:09", "7:09".
    static std::string Show(TimeSpan left);

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void Write();
    Ref<CustomTextMesh> text;
    DateTime end;
    std::function<void()> whenOver;
    int64_t shownSecond = -1;
    bool running = false;
};
