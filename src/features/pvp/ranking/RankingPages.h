#pragma once
#include <algorithm>
#include <optional>
#include <vector>

/// The rows of a ranking that the server gives page by page, in their order. Pages count from 0.
template <class Row, int PageSize>
struct RankingPages {
    std::vector<Row> rows;
    int pages = 0; // how many are held
    bool hasNext = true;

    void Add(std::vector<Row> page) {
        rows.insert(rows.end(), std::make_move_iterator(page.begin()), std::make_move_iterator(page.end()));
        pages++;
    }
    /// From the first row of a page up to the one behind its last; nothing for a page that isn't held.
    std::optional<std::pair<int, int>> RangeOf(int page) const {
        if (page < 0 || page >= pages) return {};
        const int held = static_cast<int>(rows.size()), first = page * PageSize;
        return std::pair(std::min(first, held), page == pages - 1 ? held : std::min(first + PageSize, held));
    }
};
