/*
 * Joins a game in a chosen edition with a simulated phone; the phone is created after the
 * FieldTest part and destroyed before it.
 */
#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/FieldTest.h"

/// A phone with simulated versions of all external services.
class PhoneTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    explicit PhoneTest(ProjectType edition) : FieldTest(Start{edition}) {}
    SamplePhone phone;

    static bool IsOpen(const UIControlType* type) { return bool(OrvaneUIManager::FindUIControlByUIView(type)); }
};
