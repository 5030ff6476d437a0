#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

class CustomTextMesh;

/// The gold and experience of one kill, floating up. Labels that overlap push each other aside.
class TokenDropEffect : public Component {
public:
    void SetEllyAndExp(int elly, int exp);
    void SetExp(int exp);
    void StartMoving(float time, Vector3 pos); // it hides itself at the end
    /// How far the boxes of two labels overlap from side to side; 0 if they are apart.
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
