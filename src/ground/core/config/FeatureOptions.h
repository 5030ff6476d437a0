#pragma once
#include "engine/DataAsset.h"

#include <string>
#include <vector>

/// A numbered feature that can be switched on or off.
class Feature {
public:
    int Number() const { return _number; }
    bool IsUsed() const { return _isUsed; }
    std::string ToString() const; // as JSON
    void NameFields(Fields& f);

private:
    int _number = 0;
    std::string _description; // for human readers
    bool _isUsed = false;
};

class FeatureOptions : public DataAsset {
public:
    /// Whether the feature is in use; false if it isn't listed.
    bool ContainFeature(int featureNumber) const;
    std::string ToString() const;
    void NameFields(Fields& f) override;

private:
    std::vector<Feature> _features;
};
