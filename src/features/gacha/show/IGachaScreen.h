/*
 * Switches a whole screen on or off by activating its root object, which NameFields registers by
 * name.
 */
#pragma once
#include "engine/Fields.h"
#include "engine/SceneObject.h"

/// A screen of the result animation.
class IGachaScreen : public Component {
public:
    void Show() { root->SetActive(true); }
    void Hide() { root->SetActive(false); }
    void NameFields(Fields& f) override { f("root", root); }

private:
    Ref<SceneObject> root;
};
