#pragma once
#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

/// The rows of a scrolling list, which are copies of a template. Show reuses the existing rows for new contents, so the
/// list keeps its scroll position. Rows that aren't needed are hidden and used again later.
///     RowList<LetterRow> letters;      // a window's member; letters.NameFields(f) in its NameFields
///     letters.Show(mailbox, onTouch);  // calls each row's Init(letter, onTouch)
template <class Row>
class RowList {
public:
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Row> slotTemplate;
    std::vector<Ref<Row>> rows;

    void Show(const auto& contents, const auto&... more) {
        Fill(contents, [&](Row& row, const auto& content) { row.Init(content, more...); });
    }
    /// For rows that need more than a call of Init: `fill(row, content)`.
    void Fill(const auto& contents, const auto& fill) {
        size_t filled = 0;
        for (const auto& content : contents) {
            if (filled == rows.size()) Add();
            fill(*rows[filled++], content);
        }
        if (rows.size() > filled) DoubleTap::OnRowsMovedUp(scrollArea->Object());
        while (rows.size() > filled) Drop();
    }
    /// Adds an empty row at the end, which the caller must fill.
    Row& Add() {
        if (hidden.empty()) return *rows.emplace_back(Instantiate(slotTemplate, scrollArea->contentContainer));
        rows.push_back(hidden.back());
        hidden.pop_back();
        rows.back()->Object().SetActive(true);
        return *rows.back();
    }
    void Clear() {
        while (!rows.empty()) Drop();
    }

    /// `area` and `row` are the names of the two fields in the window's template.
    void NameFields(Fields& f, const char* area = "scrollArea", const char* row = "slotTemplate") {
        f(area, scrollArea);
        f(row, slotTemplate);
    }

private:
    void Drop() {
        rows.back()->Object().SetActive(false);
        hidden.push_back(rows.back());
        rows.pop_back();
    }
    std::vector<Ref<Row>> hidden; // the next row to use is last, which keeps the rows' order
};
