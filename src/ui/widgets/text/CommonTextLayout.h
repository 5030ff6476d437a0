#pragma once
#include "engine/Fields.h"
#include "ui/widgets/text/CustomTextMesh.h"

/// Gives a text mesh its style and its text.
class CommonTextLayout : public Component {
public:
    Ref<CustomTextMesh> g_TextMesh;

    void SetText(std::string text) { g_TextMesh->SetText(std::move(text)); }
    void NameFields(Fields& f) override { f("g_TextMesh", g_TextMesh); }
    void OnStart() override { PENDING("text styles"); }
};
