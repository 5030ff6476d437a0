#pragma once
#include "engine/Ref.h"

class Fields;

/// A settings object, stored as a JSON file under `assets`. Resources::Load<T>(path) loads it and fills the fields
/// listed in its NameFields. It lives as long as its bundle: keep a Ref to it.
class DataAsset : public Mortal {
public:
    virtual ~DataAsset() = default;
    virtual void NameFields(Fields& f) = 0;

private:
    friend class Resources;
};
