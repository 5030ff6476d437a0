#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"

#include <functional>
#include <string>

class CustomTextMesh;

/// Shows in its object's text how much time is left until a certain server time (Kit/Countdown).
///     left->Until(sale.end, [this] { Refresh(); });
class CountdownText : public Component {
public:
    int textId = 0; // id of a text that contains "{time}"; 0: only the time

    void Until(DateTime end, std::function<void()> whenOver = {});
    void Last(TimeSpan span, std::function<void()> whenOver = {});
    void Stop() { running = false; } // stops counting, but keeps the text
    TimeSpan Left() const;           // never negative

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
