#pragma once
#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

/// The rows of a scrolling list, each a copy of a template. Other contents fill the rows that are there anew, so that
/// the list stays where it was scrolled to; rows too many hide until they are needed again.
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
    /// For rows that take more than an Init: `fill(row, content)`.
    void Fill(const auto& contents, const auto& fill) {
        size_t filled = 0;
        for (const auto& content : contents) {
            if (filled == rows.size()) Add();
            fill(*rows[filled++], content);
        }
        if (rows.size() > filled) DoubleTap::OnRowsMovedUp(scrollArea->Object());
        while (rows.size() > filled) Drop();
    }
    /// One more at the end, still to be filled.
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

    /// The names that the two have in the window's template.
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
    std::vector<Ref<Row>> hidden; // the next one last, so that all keep their order below each other
};
