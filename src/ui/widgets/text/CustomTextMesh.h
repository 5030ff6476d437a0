/*
 * Stores a text that is set by value and moved in, and read back by reference.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The text component of every window.
class CustomTextMesh : public Component {
public:
    const std::string& Text() const { return text; }
    void SetText(std::string newText) {
        text = std::move(newText);
        PENDING("texts with markup");
    }

private:
    std::string text;
};
