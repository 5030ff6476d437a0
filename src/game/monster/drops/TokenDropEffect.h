#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

class CustomTextMesh;

/// The gold and experience from one kill, floating upwards. Overlapping labels push each other aside.
class TokenDropEffect : public Component {
public:
    void SetEllyAndExp(int elly, int exp);
    void SetExp(int exp);
    void StartMoving(float time, Vector3 pos); // the label hides itself at the end
    /// The horizontal overlap of two labels, or 0 if they are apart.
    static float GetPenerationX(const TokenDropEffect& a, const TokenDropEffect& b);

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void Separate();
    void Place();

    Ref<SceneObject> root, ellyRoot, expRoot;
    Ref<CustomTextMesh> ellyText, expText;
    AnimationCurve moveCurve, scaleCurve;
    float width = 1, height = 1;
    float elapsedTime = 0, moveTime = 1;
    Vector3 from;
};
