#pragma once
#include "engine/SceneObject.h"

#include <any>
#include <typeindex>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class MyUIBounds;

/// A small part in a line layout. It reports all its events to a single handler of its owner.
class OrvaneUIWidget : public Component {
public:
    using WidgetEventHandler = std::function<void(int id, std::type_index type, const std::any& data)>;
    WidgetEventHandler EventHandler;
    int WidgetID = 0; // changes with each Init

    void Init(WidgetEventHandler widgetEventHandler);
    Ref<MyUIBounds> WidgetBounds() const;

protected:
    virtual void InitProcess() {}
};

class ButtonWidget : public OrvaneUIWidget {
public:
    enum class Event : int { ButtonClicked = 0 };
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSprite> buttonSprite;

    void SetSprite(const std::string& spriteName); // also takes the sprite's width
    void SetSpriteColor(Color color);
    static Event ConvertData(const std::any& data) { return std::any_cast<Event>(data); }
    void NameFields(Fields& f) override;

private:
    void InitProcess() override;
    void OnClick();
};

class TextWidget : public OrvaneUIWidget {
public:
    Ref<CustomTextMesh> textMesh;

    void SetText(const std::string& text); // also takes the text's width
    void NameFields(Fields& f) override;
};
