#include "engine/draw/Uncovered.h"

#include "engine/Rects.h"

static constexpr int Bits = 64;

void Uncovered::Reset(const Rect& all) {
    screen = rest = all;
    wordsInRow = static_cast<size_t>(all.width) / Bits + 1;
    hiddenPixels.assign(wordsInRow * static_cast<size_t>(std::max(all.height, 0.f)), 0);
}

Uncovered::Words Uncovered::WordsOf(const Rect& part) const {
    const auto from = static_cast<size_t>(part.x - screen.x), last = static_cast<size_t>(part.Right() - screen.x) - 1;
    return {from / Bits, last / Bits, ~uint64_t{0} << (from % Bits), ~uint64_t{0} >> (Bits - 1 - last % Bits)};
}

bool Uncovered::IsHidden(const Rect& all) const {
    const Rect part = Overlap(all, rest);
    if (!HasArea(part)) return true;
    const Words words = WordsOf(part);
    for (float y = part.y; y < part.Top(); y++)
        for (size_t i = words.first; i <= words.last; i++)
            if (~Row(y)[i] & words.BitsIn(i)) return false;
    return true;
}

void Uncovered::Cover(const Rect& part) {
    const Rect hidden = Overlap(part, rest);
    if (!HasArea(hidden)) return;
    const Words words = WordsOf(hidden);
    for (float y = hidden.y; y < hidden.Top(); y++)
        for (size_t i = words.first; i <= words.last; i++) Row(y)[i] |= words.BitsIn(i);
    // `rest` shrinks if everything along one of its edges is hidden now.
    const Rect before = rest;
    for (const float step : {64.f, 8.f, 1.f}) {
        const auto isHidden = [&](const Rect& edge) {
            return HasArea(edge) && rest.width >= edge.width && rest.height >= edge.height && IsHidden(edge);
        };
        if (hidden.y == before.y)
            while (isHidden({rest.x, rest.y, rest.width, step}))
                rest = {rest.x, rest.y + step, rest.width, rest.height - step};
        if (hidden.Top() == before.Top())
            while (isHidden({rest.x, rest.Top() - step, rest.width, step})) rest.height -= step;
        if (hidden.x == before.x)
            while (isHidden({rest.x, rest.y, step, rest.height}))
                rest = {rest.x + step, rest.y, rest.width - step, rest.height};
        if (hidden.Right() == before.Right())
            while (isHidden({rest.Right() - step, rest.y, step, rest.height})) rest.width -= step;
    }
}
