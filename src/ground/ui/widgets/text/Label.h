#pragma once
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"

/*
A short way to define a text in a template. It adds a CustomTextMesh and a CommonTextLayout to the node:

    "Title": {"at": [0, 200, -1], "Label": {"id": 262700, "style": "COMMON_TITLE"}},
    "Story": {"at": [-150, 80, -1], "Label": {"size": 16, "anchor": "UpperLeft", "width": 300}}

All other properties come from the style. Without a style, the text is brown and centred, for a light panel.
*/
struct Label {
    NAMED_MEMBER_ENUM(Fit, int, wrap, trim, shrink)

    int id = 0;       // id of the text
    std::string text; // the text itself, instead of an id
    E_COMMON_TEXTLAYOUT_STYLE style = E_COMMON_TEXTLAYOUT_STYLE::NONE;
    float size = 17; // font size in layout pixels
    TextAnchor anchor = TextAnchor::MiddleCenter;
    TextAlignment align = TextAlignment::Center; // by default follows the anchor
    Color color = Color32{68, 52, 17};
    Color bottom;          // second colour for a gradient
    Color outline, shadow; // setting a colour here enables the outline or shadow
    float width = 0;       // in layout pixels; 0: no limit
    float height = 0;      // limit for `shrink`; 0: one line
    Fit fit = Fit::wrap;   // what to do if the text is too wide
    float lineSpacing = 1;

    void NameFields(Fields& f);
};
