#pragma once
#include "ground/ui/framework/windows/OrvaneUIWidget.h"

/// A row that is only shown, hidden and laid out.
class SimpleWidget : public OrvaneUIWidget {};
