/*
 * Opens each registered window type in turn for a joined player and checks that it either stays
 * open without logging an error or is refused with exactly one.
 */
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/LoggedErrors.h"

using testing::IsEmpty;
using testing::SizeIs;

namespace {

class EveryWindowTest : public FieldTest {};

/// Tables and guides name windows by number, so each row may be opened without more.
TEST_F(EveryWindowTest, OpensWithoutMoreOrIsRefusedWithOneLine) {
    Join(Veteran());
    LoggedErrors errors;
    for (const UIControlType& type : UIControlType::GetAll()) {
        SCOPED_TRACE(type.ToString());
        Ref<OrvaneUIControl> window;
        EXPECT_NO_THROW(window = OrvaneUIManager::OpenUIControl(&type));
        const bool opened = bool(window);
        Wait(0.2);
        // An opened window must still be alive after 0.2 seconds; a refused one gives false on
        // both sides.
        EXPECT_EQ(opened, bool(window) && !window->isDestroyed()) << "closed at once";
        if (opened) EXPECT_THAT(errors.Take(), IsEmpty());
        else EXPECT_THAT(errors.Take(), SizeIs(1));
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
    }
}

} // namespace
