#pragma once
#include <algorithm>
#include <optional>
#include <vector>

/// The rows of a ranking that the server sends page by page, in order. Pages start at 0.
template <class Row, int PageSize>
struct RankingPages {
    std::vector<Row> rows;
    int pages = 0; // number of loaded pages
    bool hasNext = true;

    void Add(std::vector<Row> page) {
        rows.insert(rows.end(), std::make_move_iterator(page.begin()), std::make_move_iterator(page.end()));
        pages++;
    }
    /// The page's first row and one past its last row; nullopt if the page isn't loaded.
    std::optional<std::pair<int, int>> RangeOf(int page) const {
        if (page < 0 || page >= pages) return {};
        const int held = static_cast<int>(rows.size()), first = page * PageSize;
        return std::pair(std::min(first, held), page == pages - 1 ? held : std::min(first + PageSize, held));
    }
};
