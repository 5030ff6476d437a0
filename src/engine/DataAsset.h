#pragma once
#include "engine/Ref.h"

class Fields;

/// A settings object, kept as a JSON file under `assets` and loaded by Resources::Load<T>(path) through the fields it
/// names. Once loaded it lives as long as its bundle: keep a Ref to it.
class DataAsset : public Mortal {
public:
    virtual ~DataAsset() = default;
    virtual void NameFields(Fields& f) = 0;

private:
    friend class Resources;
};
