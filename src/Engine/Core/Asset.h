#pragma once

#include "EngineObject.h"

namespace Engine {

/// What is loaded from the content and shared: sprites, textures, materials, sounds, data assets. Its name is the last
/// part of its path.
class Asset : public EngineObject {
    DESCRIBED_CLASS(Asset, EngineObject);

public:
    /// Empty for assets made at run time.
    const std::string& Path() const { return _path; }
    void SetPath(std::string path);

    /// Does a piece of the work that its first use would have to do; false when nothing is left. Loads that have time
    /// call it.
    virtual bool WarmUp() { return false; }

private:
    std::string _path;
};

/// A record of settings without a scene object, written as a template file: style sheets, configurations.
class DataAsset : public Asset {
    DESCRIBED_CLASS(DataAsset, Asset);

protected:
    friend class Copier;
    friend class TemplateBuilder;

    /// After the file or a copy has filled the fields.
    virtual void OnRestored() { }
};

/// A new asset with the same saved fields, which belongs to the world until it is destroyed.
DataAsset& CopyAsset(const DataAsset& original);
template <std::derived_from<DataAsset> T> T& Copy(const T& original)
{
    return static_cast<T&>(CopyAsset(original));
}

} // namespace Engine
