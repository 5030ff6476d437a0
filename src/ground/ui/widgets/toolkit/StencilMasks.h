#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <span>

class MeshRenderer;

/// An invisible shape that marks its pixels in the stencil buffer. Objects drawn later with a stencil shader and the
/// same "_Stencil" value are visible only there. (To clip a list to a rectangle, ClipRect is simpler.)
class StencilMask : public Component {
public:
    unsigned char stencilValue = 0;

    void UpdateMaterialProp(); // after changing the value; affects only materials made by this class
    virtual void UpdateMesh() = 0;
    void NameFields(Fields& f) override;

protected:
    void SetShape(std::span<const Vector3> vertices, std::span<const int> triangles);

private:
    Ref<MeshRenderer> meshRenderer;
    bool isMaterialInstanciated = false;
};

class MyUIStencilMask : public StencilMask {
public:
    Vector3 center, size{1, 1, 1};

    Bounds bound() const { return {center, size / 2}; }
    void Reshape(Vector3 dCenter, Vector3 dSize); // changes centre and size by these amounts
    void UpdateMesh() override;
    void NameFields(Fields& f) override;
    void OnWake() override { UpdateMesh(); }
};

class MyUICircleStencilMask : public StencilMask {
public:
    float radius = 1;

    void Reshape(float newRadius);
    void UpdateMesh() override;
    void NameFields(Fields& f) override;
    void OnStart() override { UpdateMesh(); }
};
