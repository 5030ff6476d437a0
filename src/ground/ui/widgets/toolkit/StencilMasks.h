#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <span>

class MeshRenderer;

/// An unseen shape that marks its pixels with a value. What is drawn after it with a stencil shader and that "_Stencil"
/// shows only there. (To cut a list to a rectangle, ClipRect is simpler.)
class StencilMask : public Component {
public:
    unsigned char stencilValue = 0;

    void UpdateMaterialProp(); // after a change of the value; a material that it didn't make stays as it is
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
    void Reshape(Vector3 dCenter, Vector3 dSize); // by so much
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
