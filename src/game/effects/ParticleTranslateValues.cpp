#include "game/effects/ParticleTranslateValues.h"

COMPONENT(ParticleTranslateValues);

ParticleTranslateValues::MinMaxCurve::MinMaxCurve(const ::MinMaxCurve& from)
    : constant(from.range.y), constantMax(from.range.y), constantMin(from.range.x), curve(from.curveMax),
      curveMax(from.curveMax), curveMin(from.curve) {}
