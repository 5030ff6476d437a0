#pragma once
#include "engine/particles/ParticleSystem.h"

/// Records how a change of an effect's scale was applied to its particles.
class ParticleTranslateValues : public Component {
public:
    struct MinMaxCurve {
        float constant = 0, constantMax = 0, constantMin = 0;
        AnimationCurve curve, curveMax, curveMin;
        float curveMultiplier = 1, curveScalar = 1;

        MinMaxCurve() = default;
        explicit MinMaxCurve(const ::MinMaxCurve& from);
    };
    struct SizeModule {
        bool separateAxes = false;
        MinMaxCurve size, x, y, z;
        float sizeMultiplier = 1, xMultiplier = 1, yMultiplier = 1, zMultiplier = 1;
    };
    struct UpdateResult {
        Ref<ParticleSystem> target;
        Vector3 prevTransformScale, newTransformScale;
        SizeModule prevSizeModule, newSizeModule;
    };
    std::string currentVersion = "1";
    std::vector<UpdateResult> log;
};
