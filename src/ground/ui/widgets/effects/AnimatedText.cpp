/*
 * Collects pieces of text and works out when each character appears and disappears. Line breaks
 * are pieces of their own, which take no time.
 */
#include "ground/ui/widgets/effects/AnimatedText.h"

#include "engine/Text.h"

static constexpr const char* NewLine = "\n";

void AnimatedText::Add(Style style, std::string text, float delay) {
    style.text = std::move(text);
    style.delayToAppear = delay;
    Add(std::move(style));
}

void AnimatedText::AddNewLine() {
    Add({.text = NewLine});
    lineCount++;
}

AnimatedText::Totals AnimatedText::CalculateTime() const {
    // `lastStart` is when the last character so far begins, `totals` when the slowest one ends.
    // With a delay of 0.5, an interval of 0.1 and an appearing time of 0.3, "abc" begins its last
    // character at 0.7 and ends at 1.
    Totals totals, lastStart;
    for (const Style& piece : styleList) {
        if (piece.text == NewLine) continue;
        const float gaps = Text::Length(piece.text) - 1;
        lastStart.appearing += piece.delayToAppear + piece.timeIntervalToAppear * gaps;
        lastStart.disappearing += timeIntervalToDisappear * gaps;
        totals.appearing = std::max(totals.appearing, lastStart.appearing + piece.appearingTime);
        totals.disappearing = std::max(totals.disappearing, lastStart.disappearing + piece.disappearingTime);
    }
    return totals;
}

bool AnimatedText::SetTotalTime(float totalTime) {
    const float rest = totalTime - TotalAppearingTime() - TotalDisappearingTime();
    if (rest < 0) return false;
    showingTime = rest;
    return true;
}

float AnimatedText::TotalTime() const {
    return showingTime == Never ? Never : TimeToDisappear() + TotalDisappearingTime();
}

std::vector<AnimatedText::AnimData> AnimatedText::GetTextAnimDatas() const {
    std::vector<AnimData> characters;
    int line = 0;
    float clock = 0, offset = 0;
    for (Style piece : styleList) {
        // Takes the text out of this copy, so that the characters' styles don't each carry it.
        const std::string text = std::exchange(piece.text, {});
        if (text == NewLine) {
            line++;
            continue;
        }
        clock += piece.delayToAppear;
        for (const char16_t character : Text::Units(text)) {
            if (character == '\n') {
                line++;
                continue;
            }
            characters.push_back({line, character, piece, clock, offset});
            offset += timeIntervalToDisappear;
            clock += piece.timeIntervalToAppear;
        }
        // Takes back the interval added after the last character, as the next delay counts from
        // that character.
        clock -= piece.timeIntervalToAppear;
    }
    return characters;
}
