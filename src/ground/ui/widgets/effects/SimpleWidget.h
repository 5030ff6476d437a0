#pragma once
#include "ground/ui/framework/windows/OrvaneUIWidget.h"

/// A widget without its own behaviour, for rows that only need to be shown, hidden and laid out.
class SimpleWidget : public OrvaneUIWidget {};
