#pragma once
#include <limits>
#include <string>
#include <vector>

/// A text for presentations that appears and disappears letter by letter. It consists of pieces with a timing in
/// seconds, and is played by AnimatedTextShower.
class AnimatedText {
public:
    static constexpr float Never = std::numeric_limits<float>::max();
    enum AppearingStyle : int { None = 0, Move = 1, AlphaFading = 2, Scailing = 4 }; // the styles can be combined

    struct Style {
        std::string text{};
        bool shakeText = false;
        float delayToAppear = 0;                       // after the last character of the previous piece
        float appearingTime = 0, disappearingTime = 0; // per character
        int appearingStyle = None;
        float timeIntervalToAppear = 0;
    };
    struct AnimData {
        int line;
        char16_t character;
        Style style; // style of the character's piece, without the text
        float timeToAppear, timeOffsetToDisappear;
    };

    void Add(Style style) { styleList.push_back(std::move(style)); }
    void Add(Style style, std::string text) { Add(style, std::move(text), style.delayToAppear); }
    void Add(Style style, float delay) { Add(style, style.text, delay); }
    void Add(Style style, std::string text, float delay);
    void AddNewLine();
    void Clear() { styleList.clear(); }
    int LineCount() const { return lineCount; } // not reset by Clear

    void SetShowingTime(float seconds) { showingTime = seconds; } // starts when the whole text has appeared
    void ShowPermanently() { showingTime = Never; }
    void SetTimeIntervalToDisappear(float seconds) { timeIntervalToDisappear = seconds; }
    /// Adapts the showing time to a total time. Returns false and changes nothing if appearing and disappearing alone
    /// take longer.
    bool SetTotalTime(float totalTime);

    float TotalAppearingTime() const { return CalculateTime().appearing; }
    float TotalDisappearingTime() const { return CalculateTime().disappearing; }
    float ShowingTime() const { return showingTime; }
    float TotalTime() const;
    float TimeToDisappear() const { return showingTime == Never ? Never : showingTime + TotalAppearingTime(); }
    std::vector<AnimData> GetTextAnimDatas() const;

private:
    struct Totals {
        float appearing = 0, disappearing = 0;
    };
    Totals CalculateTime() const;

    std::vector<Style> styleList;
    float timeIntervalToDisappear = 0, showingTime = Never;
    int lineCount = 1;
};
