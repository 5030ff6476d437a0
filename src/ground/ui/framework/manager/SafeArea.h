#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// The part of the screen that the device reports as uncovered, in pixels. Layouts use Screen::SafeArea instead.
struct ISafeAreaImpl {
    virtual ~ISafeAreaImpl() = default;
    virtual Rect GetSafeArea() const = 0;
};
struct iOSSafeAreaImpl : ISafeAreaImpl {
    Rect GetSafeArea() const override;
};
/// The screen minus the window insets, once their listener is installed.
struct AndroidSafeAreaImpl : ISafeAreaImpl {
    Rect GetSafeArea() const override;
};

/// How much the system bars and the camera cutout cover at each side. Measured in pixels of the display, whose
/// resolution may differ from the screen's. The phone reports it on its own thread.
namespace WindowInsetsListener {

struct Insets {
    int left = 0, top = 0, right = 0, bottom = 0;
};
void SetInsets(Insets insets, int displayWidth, int displayHeight);
Insets SafeInset();

} // namespace WindowInsetsListener

/// Keeps whether the phone reports its window insets. The component itself does nothing.
class AndroidSafeArea : public Component {
public:
    static bool& m_insetsListenerInstalled();
};
