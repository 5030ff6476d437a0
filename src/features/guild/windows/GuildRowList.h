#pragma once
#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

/// The rows of a scrolling list. Those that are there are filled anew, so that the list stays where it was scrolled to.
template <class Row>
class GuildRowList {
public:
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Row> slotTemplate;
    std::vector<Ref<Row>> rows;

    template <class Content>
    void Show(const std::vector<Content>& contents, const auto&... more) {
        for (size_t i = 0; i < contents.size(); i++) {
            if (i == rows.size()) rows.push_back(Instantiate(slotTemplate, scrollArea->contentContainer));
            rows[i]->Init(contents[i], more...);
        }
        while (rows.size() > contents.size()) {
            Destroy(Ref(&rows.back()->Object()));
            rows.pop_back();
        }
    }
    void NameFields(Fields& f) {
        f("scrollArea", scrollArea);
        f("slotTemplate", slotTemplate);
    }
};
