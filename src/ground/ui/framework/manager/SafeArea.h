#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Where a device says that nothing covers the screen, in pixels. The layouts take theirs from Screen::SafeArea.
struct ISafeAreaImpl {
    virtual ~ISafeAreaImpl() = default;
    virtual Rect GetSafeArea() const = 0;
};
struct iOSSafeAreaImpl : ISafeAreaImpl {
    Rect GetSafeArea() const override;
};
/// The screen less the window's insets, once a listener for them is installed.
struct AndroidSafeAreaImpl : ISafeAreaImpl {
    Rect GetSafeArea() const override;
};

/// What the system's bars and a cutout take off each side, in pixels of the display, which may have others than the
/// screen. It is told from the phone's own thread.
namespace WindowInsetsListener {

struct Insets {
    int left = 0, top = 0, right = 0, bottom = 0;
};
void SetInsets(Insets insets, int displayWidth, int displayHeight);
Insets SafeInset();

} // namespace WindowInsetsListener

/// Lets the game draw behind a cutout.
class AndroidSafeArea : public Component {
public:
    static bool& m_insetsListenerInstalled();
};
